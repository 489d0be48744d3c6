/** "Face it south", "the front door on the right": where a house looks follows from its street, and the answer says so. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { type Token, textOf } from '../../language/tokens'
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

/** "The front door on the right hand side of the house", "le salon côté jardin". */
const PART_FACING =
  /\b(?:(?:front|main) door|entrance|(?:living|dining) room|lounge|kitchen|(?:porte d )?entree|salon|sejour|cuisine)(?: (?!and|et|with|avec|in|de)\w+){0,3}? (?:fac\w+|look\w*|overlook\w*|on the|at the|to the|towards?|cote|donn\w+|a|sur|vers|regard\w*|orient\w*)(?: (?:the|la|le|l|on|onto|sur|cote))* (?:left|right|back|side|rear|street|road|garden|gauche|droite|rue|route|jardin|arriere|cote|est|east|west|ouest|north|nord|south|sud)(?: hand)?(?: side)?(?: of the house| de la maison)?\b|\b(?:le dos a la|(?:its|the) back to the) (?:rue|route|street|road)\b/

export function facingSaid(tokens: readonly Token[]): readonly Token[] {
  const at = tokens.findIndex(({ text }) => FACING.test(text))
  const point = at < 0 ? null : POINTS.find(tokens, at)
  if (point && point.from - at <= BETWEEN) return tokens.slice(at, point.to)
  const said = PART_FACING.exec(textOf(tokens))
  const from = said ? textOf(tokens).slice(0, said.index).split(' ').length - 1 : 0
  return said ? tokens.slice(from, from + said[0].split(' ').length) : []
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
