/** "Turn the bench towards the pool", "tourne l’abri pour que la porte regarde la maison". */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import type { Match } from '../../language/lexicon'
import { articleBefore, findNouns } from '../../language/nouns'
import { isPlaced, SIDE_OF_LINE, takePlace } from '../../language/places'
import { isMark } from '../../language/segments/joints'
import { takeVerb } from '../../language/takeVerb'
import { type Token, textOf } from '../../language/tokens'
import { nameOf } from '../../names'
import type { Rect } from '../../scene/fields'
import { middle } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn, NOUNS, type Noun } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import type { Verb } from '../../words/verbs'
import type { Draft } from '../draft'
import { asObjects, isCalled } from '../find'
import { edgeFrom, streetFrom } from '../rearrange/anchors'
import { thingsCalled } from '../rearrange/things'
import { wishFor } from '../rearrange/wishFor'
import { sideOf } from '../sides'
import { type Edit, hasTwoFronts, turn } from './edits'
import { clauseBefore } from './replacedBy'

const TURNING =
  /^(?:tourne[rz]?|tournee?s|oriente[rz]?|orientee?s|pivote[rz]?|retourne[rz]?|turn|rotate|spin|swivel|point|face)$/
const WANTED =
  /\b(?:can|could|should|must|make|have|let|want|devrai\w*|doi\w*|pourrai\w*|faudrait|faut|voudrai\w*|aimerai\w*)\b/ // "could the bench face the pool"
const FACING =
  /^(?:vers|towards?|to|faces?|facing|regarde\w*|look\w*|donne|see|watch|voir|voie|surveill\w*|admirer)$/ // "so that we can watch the pool"

const TURNED = /^(?:other way a?round|quarter (?:of a )?turn|half (?:a )?turn)\b/
const NOT = /^(?:not|pas|t)$/
const ASKS_NOTHING: readonly (Verb | null)[] = [null, 'make', 'turn', 'keep'] // "we keep bumping into it", "we can't get past"
export const isJoint = (token: Token) => isMark(token) || /^(?:and|et|then|puis)$/.test(token.text)

/** "The table the other way round, we bump into it", "tournez la table": false where more is asked for. */
export function turnRound(draft: Draft, scene: Scene, tokens: readonly Token[]): boolean {
  const isSaid = ({ unit }: Token, i: number) => unit === '°' || TURNED.test(textOf(tokens.slice(i, i + 4)))
  const way = tokens.findIndex(isSaid)
  const at = way < 0 ? tokens.findIndex(({ text }) => TURNING.test(text)) : way
  const start = clauseBefore(tokens, Math.max(at, 0), 0)
  const stop = tokens.findIndex((token, i) => i > at && isJoint(token))
  const clause = tokens.slice(start, stop < 0 ? tokens.length : stop)
  const rest = tokens.filter((token) => !clause.includes(token))
  const [own] = findNouns(clause)
  const isGoal =
    sideSaid(clause) || (own && clause.slice(at - start, own.from).some(({ text }) => FACING.test(text))) // "turn them towards the pool"
  const named = own ?? findNouns(tokens.slice(0, start)).at(-1)
  const [thing, ...others] = named ? thingsCalled(named.id, scene) : []
  const isNew = findNouns(tokens).some(({ from }) => articleBefore(tokens, from) === 'indefinite')
  const isClear = way >= 0 || (hasTwoFronts(thing?.noun ?? null) && !isPlaced(takePlace(clause).place))
  const isMore = !ASKS_NOTHING.includes(takeVerb(rest).said) || isNew
  if (at < 0 || scene.target || !thing || others.length > 0 || isMore || !isClear || isGoal) return false
  const said = wishFor(thing, { verb: 'turn', tokens: clause, place: {}, where: [] })
  const edit = turn(asObjects([thing], draft.language), said, scene, draft.language)
  if (typeof edit === 'string' || clause.some(({ text }) => NOT.test(text))) return false
  draft.ask(edit.actions, edit.said)
  mark(tokens)
  return true
}

/** "The bench should face the pool". */
export const isToFace = (tokens: readonly Token[]) =>
  tokens.some(({ text }, i) => /^(?:face|regarder)$/.test(text) && WANTED.test(textOf(tokens.slice(0, i))))

/** Without what says that one thing outside is to look at another; none are left where nothing else is asked for. */
export function turnTowards(draft: Draft, scene: Scene, tokens: readonly Token[]): readonly Token[] {
  const isAsked = isToFace(tokens)
  const verb = tokens.findIndex(({ text }) => TURNING.test(text) || (isAsked && WANTED.test(text)))
  const facing = tokens.findIndex(({ text }, i) => i > verb && FACING.test(text))
  const isDenied = tokens.slice(Math.max(verb, 0), Math.max(facing, 0)).some(({ text }) => NOT.test(text))
  if (verb < 0 || facing < 0 || scene.target || isDenied) return tokens
  if (isAsked && tokens.slice(verb, facing).some(isJoint)) return tokens // "by the pool, and face it"
  const nouns = findNouns(tokens)
  const start = clauseBefore(tokens, verb, 0) - 1
  const isMeant = ({ from }: Match<Noun>) => from < facing && from > (isAsked ? start : verb) // "the bench should face the pool"
  const named = nouns.find(isMeant)?.id
  const isOfIt = named === undefined || isIn(OPENINGS, named) // "so that its door faces the street"
  const called = isOfIt
    ? scene.selection
    : scene.objects.filter((one) => !one.isHouse && isCalled(one, named))
  const isStreet = tokens.slice(facing).some(({ text }) => /^(?:street|road|rue|route)$/.test(text))
  const seen = nouns.find(({ from }) => from > facing)?.id
  const side = tokens.slice(facing).find(({ text }) => SIDE_OF_LINE.has(text))
  const isSide = !seen && /^(?:back|rear|fond)$/.test(side?.text ?? '') // "towards the back"; "to the left" is a quarter turn
  const goal = isStreet ? 'land' : seen === 'water' ? 'pool' : seen === 'lawn' || isSide ? 'garden' : seen
  const [thing, ...others] = called
  const areAlike = isOfIt && others.every(({ noun }) => noun === thing!.noun) // "can they face the house"
  if (!thing?.plan || thing.isHouse || !(others.length === 0 || areAlike) || !goal) return tokens
  const isEdge = goal === 'hedge' || goal === 'fence'
  const there = isStreet
    ? streetFrom(thing, scene.site)
    : isEdge || goal === 'garden'
      ? edgeFrom(
          thing,
          isEdge || isSide ? SIDE_OF_LINE.get(side?.text ?? '') : sideOf(thing.plan, scene.site),
          scene.site,
        )
      : rectOf(goal, scene)
  if (!there) return tokens
  const { language } = draft
  const isOther = (i: number) => takeVerb(tokens.slice(i + 1, i + 3)).said !== null // "… to the pool and put a table there"
  const end = tokens.findIndex((token, i) => i > facing && (isMark(token) || (isJoint(token) && isOther(i))))
  const rest = [...tokens.slice(0, Math.max(start, 0)), ...(end < 0 ? [] : tokens.slice(end))]
  const isAll = takeVerb(rest).said === null && !rest.some(({ unit }) => unit)
  mark(isAll ? tokens : tokens.filter((token) => !rest.includes(token)))
  const name = isStreet ? (language === 'fr' ? 'rue' : 'street') : nameOf(NOUNS[goal], language)
  for (const one of called) {
    const turn = turnTo(one, there, name, language, sideSaid(tokens))
    if (typeof turn === 'string') draft.note(turn, { what: asObjects([one], language).names.join(', ') })
    else draft.ask(turn.actions, turn.said)
  }
  return isAll ? [] : rest
}

/** `name`: of what it is to look at. */
export function turnTo(
  thing: SceneObject,
  there: Rect,
  name: string,
  language: Language,
  side: 'short' | 'long' | null = null, // that is to face it
): Edit | 'isSoAlready' {
  const centre = middle(there)
  const turn =
    thing.noun === 'pool' || side
      ? sidewaysTurn(thing, thing.plan!, centre, side === 'short')
      : { towards: centre }
  const { names } = asObjects([thing], language)
  const said = `${language === 'fr' ? 'tourner' : 'turn'} ${names.join(', ')} (→ ${name})`
  return turn ? { actions: [{ type: 'rotate', target: thing.ref, ...turn }], said } : 'isSoAlready'
}

function rectOf(noun: Noun, { site, objects }: Scene): Rect | null {
  if (noun === 'terrace' || noun === 'pool') return site[`${noun}s`].at(-1)?.rect ?? null
  const isOfHouse = isIn(HOUSES, noun) || isIn(HOUSE_PARTS, noun) || isIn(OPENINGS, noun)
  return isOfHouse ? (site.home?.rect ?? null) : (objects.find((one) => isCalled(one, noun))?.plan ?? null)
}

const SHORT_SIDE =
  /\b(?:(?:short|narrow)\w* (?:side|end|edge)|(?:petit|court|etroit) (?:cote|bord)|largeur)\b/

/** "Parallel to the hedge" is told so. */
export const sideSaid = (tokens: readonly Token[]) =>
  SHORT_SIDE.test(textOf(tokens))
    ? 'short'
    : /\b(?:long side|grand cote)\b/.test(textOf(tokens))
      ? 'long'
      : null

/** A pool shows its long side, unless told; null where it does. */
function sidewaysTurn(
  { size }: SceneObject,
  [x0, y0, x1, y1]: Rect,
  [x, y]: readonly [number, number],
  isShort: boolean,
) {
  const [dx, dy] = [x - (x0 + x1) / 2, y - (y0 + y1) / 2]
  const [along, across] = size ?? [x1 - x0, y1 - y0]
  return (Math.abs(dy) > Math.abs(dx) === along > across) !== isShort ? null : { angle: 90 }
}
