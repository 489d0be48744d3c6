/** Reads the usage of a room from its French name. */
import type { RoomUsage } from '../catalogue/usages'

/** Names without accents, in lower case. The first row that matches decides. */
export const ROOM_NAME_KEYWORDS: readonly (readonly [RegExp, RoomUsage])[] = [
  [/escalier|tremie/, 'stairs'],
  [/bain|sdb/, 'bathroom'],
  [/salle d.?eau|douche/, 'shower'],
  [/\bwc\b|toilette/, 'wc'],
  [/chambre|suite|dortoir/, 'bedroom'],
  [/cuisine|kitchen/, 'kitchen'],
  [/salle a manger|repas|dining/, 'dining'],
  [/sejour|salon|living|pieces? de vie/, 'living'],
  [/entree|hall|vestibule/, 'entry'],
  [/couloir|degagement|palier|circulation/, 'corridor'],
  [/garage/, 'garage'],
  [/buanderie|lingerie/, 'laundry'],
  [/bureau|office/, 'office'],
  [/technique|chaufferie/, 'technical'],
  [/rangement|placard|dressing|cellier|debarras|stockage/, 'storage'],
]

export function usageFromRoomName(name: string): RoomUsage {
  const plain = name
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
  return ROOM_NAME_KEYWORDS.find(([words]) => words.test(plain))?.[1] ?? 'living'
}
