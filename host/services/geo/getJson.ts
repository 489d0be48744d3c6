import { tFiles } from '../locales/files'
import { type RequestOptions, type RequestPolicy, request } from './network'

const POLICY: RequestPolicy = {
  retries: 3,
  busyWaitMs: 1200,
  reconnectMs: null,
  slow: 'geoSlow',
  offline: 'offline',
  unavailable: 'geoUnavailable',
}

/** JSON of a French or worldwide service. */
export async function getJson(url: string, options: RequestOptions = {}): Promise<unknown> {
  const headers = { Accept: 'application/json', ...options.headers }
  const text = await request(url, (response) => response.text(), { ...options, headers }, POLICY)
  try {
    return JSON.parse(text)
  } catch {
    throw new Error(tFiles('badResponse'))
  }
}
