import type { LanguageModel } from './architect/model/languageModel'
import type { EmailedCodes } from './codes'
import type { Passwords } from './passwords'
import type { Sessions } from './sessions'
import type { Store } from './store'

/** What every family of routes is given. */
export interface Service {
  store: Store
  sessions: Sessions
  codes: EmailedCodes
  passwords: Passwords
  model: LanguageModel | null
  now: () => number // milliseconds since 1970
}
