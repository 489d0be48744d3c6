/** "Turn the bench to the pool and put a table in front": what points at a thing or a side gets its name, before wishes are read. */
import type { Language } from '../../../../shared/language'
import { findNouns, isPlainNumber, isPlural } from '../../language/nouns'
import { takePlace } from '../../language/places'
import { IN_DEPTH } from '../../language/places/place'
import { isMark, jointAt } from '../../language/segments/joints'
import { inserted, type Token, textOf } from '../../language/tokens'
import { readRequest } from '../../language/vocabulary'
import { readWishes, type Wish } from '../../language/wishes'
import { isLine } from '../../language/wishes/wish'
import type { Scene } from '../../scene/scene'
import { GARDEN, PLANTS } from '../../words/garden'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { MISSING, OBJECTS } from '../../words/objects'
import { isCalled } from '../find'
import { lastSaid } from './lastSaid'

/** Words that say nothing of a place without the thing that was spoken of. */
const POINTING =
  /^(?:(?:in front|on the (?:left|right|other side)) of (?:it|them|that)|(?:behind|beside|around|round|near|by|under|(?:next|close|closer) to) (?:it|them|that)|in front|behind|beside|alongside|underneath|(?:devant|derriere|a cote|pres|autour|au bout|en face)(?: (?:de |d )?(?:lui|elle|eux|elles))?|a (?:sa|leur) (?:gauche|droite))(?= |$)/
const PRONOUN = /^(?:it|them|that|lui|elle|eux|elles|sa|leur)$/
/** "In front of the house", "behind us", "au bout du chemin" name it themselves. */
const ENDS =
  /^(?:and|with|to|so|for|please|pls|too|as|et|avec|pour|aussi|stp|svp|s|afin|puis|then|plante|plant)$/

const THINGS = { ...GARDEN, ...PLANTS, ...OBJECTS }
/** "A terrace, and a pool behind it" is laid out as one. */
const GROUNDS = { terrace: 1, patio: 1, pool: 1 }
const SPREAD_OUT = { hedge: 1, fence: 1, lawn: 1, garden: 1, land: 1, path: 1 }

export function withPointedAt(
  tokens: readonly Token[],
  scene: Scene,
  history: readonly string[],
  language: Language,
): readonly Token[] {
  const said: Token[] = []
  for (let i = 0; i < tokens.length; i++) {
    const side = sideMeant(tokens, i, said, history, language)
    if (side) {
      said.push(...side.words.split(' ').map((text) => inserted(text, tokens[i]!)))
      i += side.length - 1
      continue
    }
    const [words = ''] = POINTING.exec(textOf(tokens.slice(i, i + 6))) ?? []
    const pointing = words ? tokens.slice(i, i + words.split(' ').length) : []
    const next = tokens[i + pointing.length]
    const relation = pointing.filter(({ text }) => !PRONOUN.test(text))
    const isPointing =
      relation.length < pointing.length ||
      (words && next?.text !== ':' && (isMark(next) || ENDS.test(next!.text)))
    const last =
      isPointing && tokens[i - 1]?.text !== 'de' ? thingMeant(said, scene, history, language) : undefined
    const isInList = /^(?:devant|derriere)$/.test(words) && IN_LIST.test(textOf(said))
    const thing = (isInList && last && standsBy(last)) || last
    const isContrast = // "three cherry trees in front and two behind", "roses in front of the house and lavender behind it"
      thing?.place?.side !== undefined &&
      thing.article !== 'definite' &&
      IN_DEPTH.includes(thing.place.side) &&
      (relation.length === pointing.length || (pointing.at(-1)!.text === 'it' && isPlural(thing.word)))
    const isListed = thing?.article !== 'definite' && isInList // « une pergola et un barbecue derrière »
    const isNewGround = thing && thing.article !== 'definite' && isIn(GROUNDS, thing.noun)
    if (!thing || isContrast || isListed || (isNewGround && relation.length < pointing.length)) {
      said.push(tokens[i]!)
      continue
    }
    const article = thing.article === 'definite' ? ['the'] : ['the', 'newest']
    const link = /^(?:de|of|to)$/.test(relation.at(-1)!.text) ? [] : ['of']
    const name = [...link, ...article, ...thing.word.map(({ text }) => text)]
    said.push(...relation, ...name.map((text) => inserted(text, next ?? tokens[i]!)))
    i += pointing.length - 1
  }
  return said
}

const IN_LIST = /\bet (?:des|du|de la|\d+) \w+$/

type Named = Partial<Wish> & Pick<Wish, 'noun' | 'word'>

/** « Un massif autour du banc et un arbuste derrière »: the bench. */
function standsBy({ where = [], article }: Named): Named | undefined {
  const place = article === 'definite' ? [] : where.flatMap((phrase) => phrase.tokens)
  const [noun] = findNouns(place)
  const isThing = noun && isIn(THINGS, noun.id) && !isIn(SPREAD_OUT, noun.id)
  return isThing ? { noun: noun.id, word: place.slice(noun.from, noun.to), article: 'definite' } : undefined
}

/** The last that was named, changed or made, if something can stand beside it. */
function thingMeant(said: readonly Token[], scene: Scene, history: readonly string[], language: Language) {
  const end = said.findLastIndex((token, i) => isMark(token) || jointAt(said, i, false) !== null)
  const before = said.slice(0, Math.max(end, 0)) // what is to stand there is named between
  const isSelected = ({ noun }: Wish) => noun && scene.selection.some((one) => isCalled(one, noun))
  const wishes = readWishes(before)
  if (wishes.some(({ noun }) => isIn(HOUSES, noun))) return undefined // "a house with a carport and some trees around"
  const [seen] = findNouns(before) // "all we see is that shed" wishes for nothing
  const last: Named | undefined =
    wishes.findLast(({ noun }) => noun !== null) ??
    (seen
      ? { noun: seen.id, word: before.slice(seen.from, seen.to), article: 'definite' }
      : lastSaid(history, language).findLast(isSelected))
  const isThere = last && isIn(THINGS, last.noun) && !isIn(MISSING, last.noun) && !isIn(SPREAD_OUT, last.noun)
  const isSame = findNouns(said.slice(before.length)).some(({ id }) => id === last?.noun) // "no, the olive trees behind"
  const isOneOfThem =
    said.slice(before.length).every((token) => isMark(token) || isPlainNumber(token)) && end > 0 // "benches, one in front"
  const isGone = last?.refused || last?.verb === 'remove' || last?.verb === 'cut'
  return isThere && !isSame && !isOneOfThem && !isGone ? last : undefined
}

/** "On that side", after "the people on the right", and "flowers instead" of the hedge on the left. */
function sideMeant(
  tokens: readonly Token[],
  at: number,
  said: readonly Token[],
  history: readonly string[],
  language: Language,
) {
  const text = textOf(tokens.slice(at, at + 5))
  const [that] = THAT_SIDE.exec(text) ?? []
  const [instead] = INSTEAD.exec(text) ?? []
  if (!that && !instead) return null
  const line = instead ? readWishes(said).find((wish) => isLine(wish) && wish.verb === 'remove') : undefined
  const isOtherLine = instead && findNouns(said).filter(({ id }) => isLine({ noun: id })).length > 1
  const isSide = ({ place: { side } }: Pick<Wish, 'place'>) => side && side !== 'around'
  const place = instead
    ? line?.place
    : [
        ...takePlace([...readRequest(history.at(-1) ?? '', language)]).where,
        ...takePlace(said).where,
      ].findLast(isSide)?.place
  const side = isOtherLine || place?.side === 'around' ? undefined : place?.side
  return side
    ? {
        words: `${that?.endsWith('way') ? 'towards' : 'along'} the ${side}`,
        length: (that ?? instead)!.split(' ').length,
      }
    : null
}
const THAT_SIDE =
  /^(?:(?:on|along|from) (?:that|the same) side|that way|(?:de|sur) ce cote(?: la)?|du meme cote)(?= |$)/
const INSTEAD = /^(?:a (?:la|sa) place(?! d)|instead(?! of)|in its place)(?= |$)/
