import { SITE_BASE_URL } from '../../shared/site'

export const SITE_URL = SITE_BASE_URL

/** Every route of the service is appended to this address unchanged. */
export const API_BASE = (process.env.TAVELIN_API_URL?.trim() || `${SITE_URL}/api`).replace(/\/$/, '')
