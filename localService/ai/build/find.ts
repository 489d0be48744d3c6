/** Which object of the model a wish speaks of. */
import type { Language } from '../../../shared/language'
import { Lexicon, stemOf } from '../language/lexicon'
import { readTokens } from '../language/tokens'
import { unknownWords, type Wish } from '../language/wishes'
import { nameOf, quote } from '../names'
import type { Scene, SceneObject } from '../scene'
import { PLANTS } from '../words/garden'
import { HOUSE_PARTS, HOUSES } from '../words/houses'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { OPENINGS } from '../words/objects'
import { AMOUNTS, ARTICLES } from '../words/verbs'

export type Found =
  | { refs: string[]; names: string[]; isHouse: boolean }
  | { problem: 'notFound' | 'which' | 'partOfHouse'; names: string[] }

const AMOUNT_WORDS = new Lexicon(AMOUNTS)
const ARTICLE_WORDS = new Lexicon(ARTICLES)
const SELECTION = new Set(['selection', 'selectionne', 'selectionnee', 'selected'])
const POINTING = new Set([
  'le',
  'la',
  'les',
  'ca',
  'cela',
  'ceci',
  'it',
  'this',
  'them',
  'that',
  'these',
  'ce',
  'cette',
  'cet',
  'ces',
])
const PLURALS = new Set(['les', 'mes', 'nos', 'ces', 'tes', 'vos', 'these', 'those', 'them', 'des'])
const MOST_NAMED = 4
const NOT_TREES: readonly Noun[] = ['arbuste', 'lavande', 'graminee', 'fleuri']

export function findObjects(wish: Wish, scene: Scene, language: Language): Found {
  const { noun, tokens } = wish
  const isPointing =
    noun === null && tokens.some(({ text }) => POINTING.has(text)) && unknownWords(tokens).length === 0
  if (scene.target && (isPointing || isPicked(noun, scene))) {
    return { refs: ['target'], names: [scene.target.label], isHouse: scene.target.kind === 'house' }
  }
  const isSelection = tokens.some(({ text }) => SELECTION.has(text))
  if (scene.selection.length > 0 && (isSelection || isPointing)) return found(scene.selection, language)

  const named = scene.objects.filter((object) => isNamed(object, wish))
  const objects = named.length > 0 ? named : scene.objects.filter((object) => isCalled(object, noun))
  if (objects.length === 0) {
    const isOfHouse = isIn(HOUSE_PARTS, noun) || noun === 'terrace' || (noun === 'pool' && scene.hasHousePool)
    const hasHouse = scene.objects.some(({ isHouse }) => isHouse)
    return {
      problem: hasHouse && isOfHouse ? 'partOfHouse' : 'notFound',
      names: [whatIsMeant(wish, language)],
    }
  }
  const wanted = wish.count && wish.count > 1 ? wish.count : isPlural(wish) ? objects.length : 1
  if (objects.length <= wanted) return found(objects, language)
  return {
    problem: 'which',
    names: objects.slice(0, MOST_NAMED).map((object) => quote(titleOf(object, language), language)),
  }
}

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

function isPlural({ tokens, noun }: Wish): boolean {
  if (tokens.some(({ text }) => PLURALS.has(text)) || AMOUNT_WORDS.find(tokens)?.id === 'all') return true
  const isFrench = tokens.some((_, i) => ['la', 'le', 'l', 'ma', 'mon'].includes(tokens[i]!.text))
  return (
    !isFrench &&
    noun !== null &&
    tokens.some(
      ({ text }, i) =>
        !ARTICLE_WORDS.matchAt(tokens, i) &&
        /[^s]s$/.test(text) &&
        stemOf(text) !== text &&
        !SINGULAR_S.has(text),
    )
  )
}

const SINGULAR_S = new Set(['cypres', 'cypress', 'services', 'electrics'])

export const whatIsMeant = ({ noun, tokens }: Wish, language: Language): string =>
  noun ? nameOf(NOUNS[noun], language) : quote(tokens.map(({ text }) => text).join(' '), language)

/** French names are stored in the model; English answers translate those that are words of ours. */
export function titleOf({ name, noun }: SceneObject, language: Language): string {
  const [, word = name, number = ''] = /^(.*?)( \d+)?$/.exec(name) ?? []
  const isOurs = noun && stemOf(nameOf(NOUNS[noun], 'fr').toLowerCase()) === stemOf(word.toLowerCase())
  if (language === 'fr' || !isOurs) return name
  const translated = nameOf(NOUNS[noun], 'en')
  return translated.charAt(0).toUpperCase() + translated.slice(1) + number
}
