import { SITE_BASE_URL } from '../../shared/site'

export const SITE_URL = SITE_BASE_URL

/** Nobody answers there: the application works offline. */
const NOWHERE = 'http://127.0.0.1:9'

/**
 * Every route of the service is appended to this address unchanged. `npm start` opens the application while the local
 * service still starts, and sends the address once it is known.
 */
export const apiBase: Promise<string> = findAddress().then((address) => address.replace(/\/$/, ''))

async function findAddress(): Promise<string> {
  const named = process.env.TAVELIN_API_URL?.trim()
  if (named !== 'announced') return named || `${SITE_URL}/api`
  return new Promise((resolve) => {
    process.once('message', (address) => {
      resolve(String(address))
      process.disconnect()
    })
    process.once('disconnect', () => resolve(NOWHERE)) // the service could not start
  })
}
