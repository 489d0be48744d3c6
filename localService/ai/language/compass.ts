/** "The north boundary", "côté est", "dans le coin nord-ouest": which side of the plot that is depends on its front. */
import { takeVerb } from './takeVerb'
import type { Token } from './tokens'

export type CompassPoint = 'north' | 'south' | 'east' | 'west'
type StraightSide = 'front' | 'back' | 'left' | 'right'

const POINTS = new Map<string, CompassPoint>([
  ...(['north', 'south', 'east', 'west'] as const).map((point): [string, CompassPoint] => [point, point]),
  ...([
    ['nord', 'north'],
    ['sud', 'south'],
    ['est', 'east'],
    ['ouest', 'west'],
  ] as const),
])
const DIAGONAL = /^(north|south)(east|west)(?:ern)?$/

/** What English names after the direction, and French before it. */
const EDGE = /^(?:sides?|boundary|border|edge|fence|hedge|limit|perimeter|corner|end)$/
const BORD = /^(?:cote|limite|bord|bordure|cloture|haie|coin|angle|partie)$/
const CORNER = /^(?:cote|coin|angle)$/
const OF_HOUSE = /^(?:facades?|murs?|walls?|toits?|roofs?|fenetres?|windows?|pein.*|paint.*)$/

/** French as it is said after "côté". */
const BESIDE_COTE: Readonly<Record<StraightSide, string>> = {
  front: 'rue',
  back: 'jardin',
  left: 'gauche',
  right: 'droit',
}
const FRENCH: Readonly<Record<StraightSide, string>> = {
  front: 'avant',
  back: 'fond',
  left: 'gauche',
  right: 'droit',
}

/** "Celle de l’est", "celui du nord". */
const ONE_OF = /\bcel(?:le|ui) (?:de l|du|au|a l)$/
const ONE_AT: Readonly<Record<StraightSide, string>> = {
  front: 'devant',
  back: 'fond',
  left: 'gauche',
  right: 'droite',
}

/** The same request with "left", "back" and so on in their place. What is said of a house is left to its own readers. */
export function withSides(
  tokens: readonly Token[],
  sideTowards: (point: CompassPoint) => StraightSide,
): Token[] {
  if (tokens.some(({ text }) => OF_HOUSE.test(text)) && !tokens.some(isOfLine)) return [...tokens]
  const parts = tokens.flatMap((token): Token[] => {
    const [, first, second] = DIAGONAL.exec(token.text) ?? []
    if (!first || !second) return [token]
    token.text = first
    return [token, { source: token.source, start: token.end, end: token.end, text: second, isUsed: true }]
  })
  return parts.map((token, i) => {
    const point = POINTS.get(token.text)
    if (!point) return token
    const isPoint = (at: number) => POINTS.has(parts[at]?.text ?? '')
    const before = parts[isPoint(i - 1) ? i - 2 : i - 1]?.text ?? ''
    const after = parts[isPoint(i + 1) ? i + 2 : i + 1]?.text ?? ''
    const isVerb = !CORNER.test(before) && /^\p{L}/u.test(after) && !isOfLine(token, i, parts)
    if (token.text === 'est' && isVerb) return token // "la haie est basse"
    const side = sideTowards(point)
    if (BORD.test(before)) token.text = before === 'cote' ? BESIDE_COTE[side] : FRENCH[side]
    else if (EDGE.test(after) || (before === 'the' && /^(?:1|ones)$/.test(after))) token.text = side
    else if (
      ONE_OF.test(
        parts
          .slice(Math.max(i - 3, 0), i)
          .map(({ text }) => text)
          .join(' '),
      )
    )
      token.text = ONE_AT[side]
    return token
  })
}

/** "Replace the north hedge by a wall", "remplace la haie est par un mur". */
function isOfLine({ text }: Token, i: number, all: readonly Token[]): boolean {
  if (!POINTS.has(text)) return false
  const isLine = /^(?:haie|cloture)$/.test(all[i - 1]?.text ?? '')
  if (text === 'est') return isLine && takeVerb(all.slice(Math.max(i - 3, 0), i - 2)).said !== null
  return isLine || /^(?:hedge|fence)$/.test(all[i + 1]?.text ?? '')
}

/** "Six firs to the north", "terrasse plein sud", where the house is yet to come; left, behind and so on in their place. */
export function withPlainSides(
  tokens: readonly Token[],
  sideTowards: (point: CompassPoint) => StraightSide,
): Token[] {
  const sided: Token[] = []
  for (const [i, token] of tokens.entries()) {
    const point = POINTS.get(token.text)
    if (!point) {
      sided.push(token)
      continue
    }
    const start = tokens.slice(0, i).findLastIndex(isEndOfPart) + 1
    const isAlone = i === tokens.length - 1 || isEndOfPart(tokens[i + 1]!)
    const isOfHouse = tokens.slice(start, i).some(({ text }) => OF_HOUSE.test(text) || OF_ROOMS.test(text))
    const isRegion = /^(?:dans|in|du|from)$/.test(tokens[i - 2]?.text ?? '') // "comme dans le nord"
    const isFacing = FACING_ALONE.test(
      tokens
        .slice(start, i)
        .map(({ text }) => text)
        .join(' '),
    )
    if (!isAlone || isOfHouse || isRegion || isFacing || i === start) {
      sided.push(token)
      continue
    }
    while (sided.length > 0 && BEFORE_POINT.test(sided.at(-1)!.text)) sided.pop()
    const words = PLAIN_SIDES[sideTowards(point)]
    sided.push(...words.slice(0, -1).map((text) => ({ ...token, text, isUsed: true })))
    sided.push(Object.assign(token, { text: words.at(-1)! }))
  }
  return sided
}

/** "Face it south", "a house facing south": no thing is to stand there. */
const FACING_ALONE =
  /(?:^|house|home|maison|villa|should|must|doit) ?(?:be )?(?:fac(?:e|es|ing)|orient\w*|expos\w*|tourn\w*)(?: (?:it|due|the|to|full|plein|au|vers|le))*$/

const PLAIN_SIDES: Readonly<Record<StraightSide, readonly string[]>> = {
  front: ['devant'],
  back: ['derriere'],
  left: ['a', 'gauche'],
  right: ['a', 'droite'],
}
const BEFORE_POINT = /^(?:au|a|plein|plain|cote|vers|to|the|on|due|full|facing|towards?)$/
const OF_ROOMS =
  /^(?:bai|chambre|bedroom|salon|sejour|living|kitchen|cuisine|bureau|office|atelier|panneau|panel|glass|glaz|vitr|verr)/
const isEndOfPart = ({ text }: Token) => /^(?:[^a-z0-9]+|et|and|with|avec|puis|then)$/.test(text)
