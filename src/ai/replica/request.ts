/** Whether the user asks for a house like the one that stands on the plot. */

import { stripNegatedClauses } from '../language/clauses'
import { normalizeRequestText } from '../language/normalize'
import { wholeWords, words } from '../language/words'

const LETTERS_BETWEEN = 60
const inTurn = (first: string, then: string) =>
  `${wholeWords(first)}.{0,${LETTERS_BETWEEN}}${wholeWords(then)}`

const REPLICA = new RegExp(
  [
    inTurn(
      'comme…; identique…; pareil…; meme…; similaire…; semblable…; reprodui…; copie…; refai…; recree…;' +
        'replique…; modelise…; redessine…',
      'existe…; existant…; deja…; actuel…; present…; sur la|le|ma|mon parcelle…|terrain…',
    ),
    inTurn(
      'like…; same as; identical to; similar to; copy…; replicate…; reproduce…; rebuild…; recreate…; redo…; model…',
      'existing; already there|here; already on the|my plot|land|site; current…; that s there; thats there;' +
        'on the|my plot|land|site',
    ),
    // "remplace ma maison par celle qui existe", as the architect itself advises
    inTurn(
      'remplac… [w2] maison; replac… [w2] house',
      'celle [w2] existe|existante; existing one; one that exists',
    ),
  ].join('|'),
)

export const isReplicaRequest = (text: string): boolean => REPLICA.test(normalizeRequestText(text))

const NETWORK = 'reseau…|raccord…|electri…|plomberie|plumbing|services|wiring'
const NETWORKS = words(`${NETWORK}; hook up`)
const REFUSED = words(`sans|without|no [w] ${NETWORK}`)

export function asksForNetworks(text: string): boolean {
  const request = normalizeRequestText(stripNegatedClauses(text))
  return NETWORKS.test(request) && !REFUSED.test(request)
}
