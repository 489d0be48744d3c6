/**
 * Names in a model are French words and stay so in its file. This is how they are shown: in English the
 * known ones are translated, with the numbers and letters behind them; everything else, such as a name
 * that the user typed, comes back as it is.
 */
import { currentLanguage } from '../language'
import { MESSAGE_REGISTRY, registerMessages } from '../messages'
import { curlApostrophes } from '../typography'
import { translateCompound } from './compoundNames'
import { ARCH_NAME_TABLE } from './tables/arch'
import { AI_NAME_TABLE, API_NAME_TABLE, APP_NAME_TABLE } from './tables/objects'
import { EDITOR_NAME_TABLE, MODEL_NAME_TABLE, ROOM_NAME_TABLE } from './tables/rooms'

const NAMESPACE = 'names.'

const TABLES = {
  ai: AI_NAME_TABLE,
  api: API_NAME_TABLE,
  app: APP_NAME_TABLE,
  arch: ARCH_NAME_TABLE,
  editor: EDITOR_NAME_TABLE,
  model: MODEL_NAME_TABLE,
  rooms: ROOM_NAME_TABLE,
}

for (const [name, english] of Object.entries<Record<string, string>>(TABLES)) {
  const french = Object.fromEntries(Object.keys(english).map((stored) => [stored, stored]))
  registerMessages(NAMESPACE + name, french, english)
}

/** A number in parentheses, a number, also of a part, or one capital letter, behind the shortest name that leaves it. */
const NAME_AND_SUFFIX = /^(.+?)(\s*(?:\(\d+\)|(?:- )?\d+|[A-Z]))$/s

export function localizeName(name: unknown): string {
  const stored = String(name ?? '')
  const trimmed = stored.trim()
  if (currentLanguage() === 'fr' || !trimmed) return curlApostrophes(stored)
  return translateStoredName(trimmed) ?? translateCompound(trimmed, translateNameList) ?? stored
}

/** Behind the name of a room that was built in several rectangles. */
const NAME_AND_PART = /^(.+) \(partie (\d+)\)$/s

const straighten = (name: string) => name.replaceAll('’', "'")
const curl = (name: string) => name.replaceAll("'", '’')

function translateStoredName(name: string): string | null {
  const whole = findEnglishName(name) ?? findEnglishName(straighten(name)) ?? findEnglishName(curl(name))
  if (whole !== null) return whole
  const [, room, part] = NAME_AND_PART.exec(name) ?? []
  const roomName = room ? translateStoredName(room) : null
  if (roomName !== null) return `${roomName} (part ${part})`
  const [, stem, suffix] = NAME_AND_SUFFIX.exec(name) ?? []
  if (!stem) return null
  const english = findEnglishName(stem) ?? findEnglishName(straighten(stem))
  return english === null ? null : english + suffix
}

/** "Chambre 1, Salle de bain… / Cuisine": lists within lists, of which some may be cut short. */
const translateNameList = (text: string): string =>
  text
    .split(' / ')
    .map((part) => {
      const cut = part.endsWith('…')
      const names = (cut ? part.slice(0, -1) : part).split(', ')
      return names.map((name) => translateStoredName(name) ?? name).join(', ') + (cut ? '…' : '')
    })
    .join(' / ')

/** Reads the registry at each call: modules that load later may bring names of their own. */
function findEnglishName(name: string): string | null {
  for (const { ns, en } of MESSAGE_REGISTRY.values()) {
    if (!ns.startsWith(NAMESPACE) || !Object.hasOwn(en, name)) continue
    const entry = en[name]
    if (entry) return typeof entry === 'string' ? entry : entry.one
  }
  return null
}
