/** What the channels keep for the life of the process. An entry is removed by the call that made it. */
import type { PendingOAuth } from '../services/oauth'

/** Request id -> handle of the AI request in flight. */
export const aiAborts = new Map<string, AbortController>()

/** Build id -> handle of the terrain build in flight, at most one. */
export const terrainBuilds = new Map<string, AbortController>()

/** Thumbnail route -> data URL. */
export const thumbs = new Map<string, string>()

let browserSignIn: PendingOAuth | null = null

/** The sign-in in progress in the system browser, at most one. */
export const pendingOAuth = {
  get: () => browserSignIn,
  set(next: PendingOAuth | null) {
    browserSignIn = next
  },
}
