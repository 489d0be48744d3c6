/** Which object of the model a wish speaks of. */
import type { Language } from '../../../shared/language'
import { Lexicon, stemOf } from '../language/lexicon'
import { isPlural } from '../language/nouns'
import { readTokens, type Token, written } from '../language/tokens'
import { unknownWords } from '../language/vocabulary'
import type { Wish } from '../language/wishes'
import { nameOf, quote } from '../names'
import type { Scene, SceneObject } from '../scene/scene'
import { PLANTS } from '../words/garden'
import { HOUSE_PARTS, HOUSES } from '../words/houses'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { OPENINGS } from '../words/objects'
import { AMOUNTS } from '../words/verbs'

export interface Objects {
  refs: string[]
  names: string[]
  isHouse: boolean
}

export type Found = Objects | { problem: 'notFound' | 'which' | 'partOfHouse'; names: string[] }

const AMOUNT_WORDS = new Lexicon(AMOUNTS)
const SELECTION = new Set(['selection', 'selectionne', 'selectionnee', 'selected'])
const POINTING = new Set('le la les ca cela ceci ce cette cet ces it this them that these'.split(' '))
const PLURALS = new Set(['les', 'mes', 'nos', 'ces', 'tes', 'vos', 'these', 'those', 'them', 'des'])
const SINGULARS = new Set('le la l un une 1 ma mon notre'.split(' '))
const MOST_NAMED = 4
const NOT_TREES: readonly Noun[] = ['arbuste', 'lavande', 'graminee', 'fleuri']

/** `earlier` is what the request spoke of before: "move the bench and paint it blue". */
export function findObjects(
  wish: Wish,
  scene: Scene,
  language: Language,
  earlier: Objects | null = null,
): Found {
  const { noun, tokens } = wish
  const isPointing =
    noun === null && tokens.some(({ text }) => POINTING.has(text)) && unknownWords(tokens).length === 0
  if (scene.target && (isPointing || isPicked(noun, scene))) {
    return { refs: ['target'], names: [scene.target.label], isHouse: scene.target.kind === 'house' }
  }
  const isSelection = tokens.some(({ text }) => SELECTION.has(text))
  if (isPointing && earlier) return earlier
  if (scene.selection.length > 0 && (isSelection || isPointing)) return found(scene.selection, language)

  if (noun === null && isEverything(tokens))
    return found(
      scene.objects.filter((object) => object.noun !== 'land'),
      language,
    )

  const objects = objectsMeant(wish, scene)
  if (objects.length === 0) {
    const isOfHouse =
      isIn(HOUSE_PARTS, noun) ||
      (noun === 'terrace' && scene.site.terraces.length > 0) ||
      (noun === 'pool' && scene.site.pools.length > 0)
    const hasHouse = scene.objects.some(({ isHouse }) => isHouse)
    return {
      problem: hasHouse && isOfHouse ? 'partOfHouse' : 'notFound',
      names: [whatIsMeant(wish, language)],
    }
  }
  const wanted = wish.count && wish.count > 1 ? wish.count : areSeveral(wish) ? objects.length : 1
  if (objects.length <= wanted) return found(objects, language)
  return {
    problem: 'which',
    names: objects.slice(0, MOST_NAMED).map((object) => quote(titleOf(object, language), language)),
  }
}

/** A name given by the user says more than a noun. */
function objectsMeant(wish: Wish, { objects }: Scene): SceneObject[] {
  const named = objects.filter((object) => isNamed(object, wish))
  return named.length > 0 ? named : objects.filter((object) => isCalled(object, wish.noun))
}

export const objectsCalled = (wish: Wish, scene: Scene) => objectsMeant(wish, scene).map(({ ref }) => ref)

/** "Supprime tout"; not "tout sauf la maison". */
const isEverything = (tokens: readonly Token[]) =>
  tokens.some(({ text }) => EVERYTHING.has(text)) &&
  tokens.every(({ text }) => EVERYTHING.has(text) || POINTING.has(text))

const EVERYTHING = new Set(['tout', 'everything', 'all'])

const found = (objects: readonly SceneObject[], language: Language): Found => ({
  refs: objects.map(({ ref }) => ref),
  names: objects.map((object) => titleOf(object, language)),
  isHouse: objects.some(({ isHouse }) => isHouse),
})

/** Whether the noun fits what the wand has picked. */
function isPicked(noun: Noun | null, { target }: Scene): boolean {
  if (target?.kind === 'house') return isIn(HOUSES, noun)
  if (target?.kind === 'wall') return noun === 'facade'
  if (target?.kind === 'roof') return noun === 'roof'
  if (target?.kind === 'opening') return isIn(OPENINGS, noun)
  return false
}

const isCalled = ({ noun: own }: SceneObject, noun: Noun | null) =>
  noun !== null && own !== null && (own === noun || isKindOf(own, noun))

/** An oak is a tree, a villa is a house, a vegetable patch is a bed. */
const isKindOf = (own: Noun, noun: Noun) =>
  (noun === 'feuillu' && isIn(PLANTS, own) && !NOT_TREES.includes(own)) ||
  (isIn(HOUSES, own) && isIn(HOUSES, noun)) ||
  (own === 'shrubs' && noun === 'flowers')

/** "Supprime Cube rouge": the object's whole name stands in the wish. */
function isNamed({ name }: SceneObject, { tokens, noun }: Wish): boolean {
  const words = readTokens(name).map(({ text }) => stemOf(text))
  if (words.length === 0 || (noun && words.length === 1)) return false // its noun says as much
  return tokens.some((_, i) => words.every((word, k) => stemOf(tokens[i + k]?.text ?? '') === word))
}

function areSeveral({ tokens, word }: Wish): boolean {
  if (tokens.some(({ text }) => PLURALS.has(text)) || AMOUNT_WORDS.find(tokens)?.id === 'all') return true
  if (tokens.some(({ text }) => SINGULARS.has(text))) return false
  return isPlural(word) // "the olive trees"
}

/** As the user called it. */
export const whatIsMeant = ({ word, tokens }: Wish, language: Language): string =>
  word.length > 0
    ? written(word).toLowerCase()
    : quote(written(withoutPointing(unknownWords(tokens))), language)

const withoutPointing = (tokens: readonly Token[]) => tokens.filter(({ text }) => !POINTING.has(text))

/** French names are stored in the model; English answers translate those that are words of ours. */
export function titleOf({ name, noun }: SceneObject, language: Language): string {
  const [, word = name, number = ''] = /^(.*?)( \d+)?$/.exec(name) ?? []
  const isOurs = noun && stemOf(nameOf(NOUNS[noun], 'fr').toLowerCase()) === stemOf(word.toLowerCase())
  if (language === 'fr' || !isOurs) return name
  const translated = nameOf(NOUNS[noun], 'en')
  return translated.charAt(0).toUpperCase() + translated.slice(1) + number
}
