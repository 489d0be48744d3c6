/** "Face it south", "une maison orientée plein sud": where a house looks follows from its street, and the answer says so. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Token } from '../../language/tokens'
import { nameOf } from '../../names'
import type { Scene } from '../../scene/scene'
import { frontOf } from '../../scene/site'
import { COMPASS } from '../../words/places'
import type { Draft } from '../draft'
import { sideTowards } from '../sides'

const { north, south, east, west } = COMPASS
const POINTS = new Lexicon({ north, south, east, west })
const FACING = /^(?:fac(?:e|es|ing)|orient\w*|expos\w*|tourn\w*|looking|plein)$/
/** Words between it and the direction: more tell of something else that looks there. */
const BETWEEN = 3

export function facingSaid(tokens: readonly Token[]): readonly Token[] {
  const at = tokens.findIndex(({ text }) => FACING.test(text))
  const point = at < 0 ? null : POINTS.find(tokens, at)
  return point && point.from - at <= BETWEEN ? tokens.slice(at, point.to) : []
}

export function nameFacing(draft: Draft, tokens: readonly Token[], { site }: Scene) {
  const said = facingSaid(tokens)
  if (said.length === 0) return
  mark(said)
  const pointOn = (side: string) =>
    (['north', 'south', 'east', 'west'] as const).find(
      (point) => sideTowards(point, frontOf(site), site) === side,
    )!
  const [front, back] = [pointOn('front'), pointOn('back')].map((point) =>
    nameOf(COMPASS[point], draft.language),
  )
  draft.note('facing', { front: front!, back: back! })
}
