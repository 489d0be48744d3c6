/** "The north boundary", "côté est", "dans le coin nord-ouest": which side of the plot that is depends on its front. */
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
  if (tokens.some(({ text }) => OF_HOUSE.test(text))) return [...tokens]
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
    if (token.text === 'est' && !CORNER.test(before) && /^\p{L}/u.test(after)) return token // "la haie est basse"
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
