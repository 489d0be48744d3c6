/**
 * What the page may load by itself. All network traffic goes through the host; only the pictures of
 * the parcel map come straight from the public map servers.
 */
import { MAP_IMAGE_ORIGINS } from '../../../shared/geodataHosts.ts'

export function contentPolicy({ development }: { development: boolean }): string {
  // The development server sends inline scripts and keeps a socket open for changed modules.
  const scripts = development ? "'self' 'unsafe-inline'" : "'self'"
  const connections = development ? "'self' ws: data: blob:" : "'self' data: blob:"
  return [
    "default-src 'none'",
    `script-src ${scripts}`,
    "style-src 'self' 'unsafe-inline'",
    "font-src 'self' data:",
    `img-src 'self' data: blob: ${MAP_IMAGE_ORIGINS.join(' ')}`,
    `connect-src ${connections}`,
    "worker-src 'self' blob:",
    "object-src 'none'",
    "frame-src 'none'",
    "form-action 'none'",
    "base-uri 'none'",
  ].join('; ')
}
