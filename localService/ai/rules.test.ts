/*
 * Holds the reader of requests to rules that must be true of any input, not to fixed answers for
 * chosen sentences. Prompts and house descriptions are drawn from a seeded generator, so a failure
 * comes back with the same text at the next run. One test goes from a brief to a sentence and
 * back; the others send prompts through answer and check its message and actions. The order of
 * draws matters: one more call to next changes everything generated after it.
 */
import { expect, test } from 'vitest'
import { answer } from './answer'
import type { Brief } from './build/newHouse/brief/brief'
import { takeNewHouses } from './build/newHouse/newHouse'
import { sayHouse } from './build/newHouse/sayHouse'
import { phrasesOf } from './language/lexicon'
import { readRequest } from './language/vocabulary'
import { readWishes } from './language/wishes'
import { EMPTY, GARDEN, HOUSE, PICKED_HOUSE, PICKED_WALL, PICKED_WINDOW } from './testing/scenes'
import { TEXTS } from './texts'
import { POOL_KINDS } from './words/garden'
import { LOOKS, ROOF_STYLES, SHAPES } from './words/houses'
import * as materials from './words/materials'
import { NOUNS } from './words/nouns'
import { RELATIONS } from './words/places'
import { JOINTS, REFUSALS, VERBS } from './words/verbs'

/** The same numbers at each run. */
function randomFrom(seed: number) {
  // Stays a whole number below 2 ** 31, so next gives 0 or more but less than 1 and pick stays
  // inside its list. Seed 7 first becomes 1282168116, which gives about 0.597; of two items, pick
  // then takes index 1.
  let state = seed
  const next = () => {
    state = (state * 1_103_515_245 + 12_345) % 2 ** 31
    return state / 2 ** 31
  }
  const pick = <T>(items: readonly T[]): T => items[Math.floor(next() * items.length)]!
  return { next, pick }
}

test('a house said in words is read back as the same house', () => {
  const { next, pick } = randomFrom(7)
  // The fields come as a function so that their own draws are made only when the group is chosen,
  // about four times in ten.
  const sometimes = <T extends object>(fields: () => T) => (next() < 0.4 ? fields() : {})
  const key = <T extends object>(table: T) => pick(Object.keys(table)) as keyof T
  const flag = () => next() < 0.5
  for (let n = 0; n < 600; n++) {
    const brief: Brief = {
      style: pick(['maison', 'villa']),
      ...sometimes(() => ({ area: 60 + Math.floor(next() * 200) })),
      ...sometimes(() => ({ levels: pick([1, 2]), size: pick(['large', 'small']) })),
      ...sometimes(() => ({ bedrooms: 1 + Math.floor(next() * 7), bathrooms: pick([1, 2, 3]) })),
      ...sometimes(() => ({ suite: flag(), office: flag(), laundry: flag(), cellar: flag() })),
      ...sometimes(() => ({ openKitchen: flag(), attic: flag(), carport: flag() })),
      ...sometimes(() => ({ garage: true, garageCars: 2 })),
      ...sometimes(() => ({ pool: true, poolKind: key(POOL_KINDS), poolSize: [8, 3.5] })),
      ...sometimes(() => ({
        terrace: true,
        terraceArea: 30,
        terraceMaterial: pick(['bois', 'pierre', 'carrelage', 'beton']),
      })),
      ...sometimes(() => ({ terrace: true, terraceCover: pick(['covered', 'pergola']) })),
      ...sometimes(() => ({ roof: key(ROOF_STYLES), roofMaterial: key(materials.ROOFINGS) })),
      ...sometimes(() => ({ facade: key(materials.FACADES), facadeColor: key(materials.COLOURS) })),
      ...sometimes(() => ({
        joinery: key(materials.JOINERY_COLOURS),
        shutters: key(materials.SHUTTER_COLOURS),
      })),
      ...sometimes(() => ({ shape: pick(['L', 'U', 'T', 'patio']), glazing: 'large' })),
    }
    for (const language of ['fr', 'en'] as const) {
      const said = sayHouse(brief, language)
      const tokens = readRequest(said, language)
      // Whatever the reader could not fit into the house ends up in rest, so an empty rest shows
      // that the whole sentence was understood.
      const { houses, rest } = takeNewHouses(readWishes(tokens), { tokens, hasHouse: true })
      expect(
        houses.map((house) => house.brief),
        said,
      ).toEqual([brief])
      expect(rest, said).toEqual([])
    }
  }
})

const CONTEXTS = [EMPTY, HOUSE, GARDEN, PICKED_HOUSE, PICKED_WALL, PICKED_WINDOW]
const OTHER_LANGUAGE = { fr: 'en', en: 'fr' } as const

/** One after the other, each goes on where the last one ended. */
const SALADS = randomFrom(2)

test.each([1, 2, 3, 4])(
  '2,500 strings and salads of words, part %i: always an answer in the user’s language, and nothing is removed unasked',
  () => {
    const { next, pick } = SALADS
    // The verbs and joints that can ask for a removal are left out here, so any delete action
    // below is unasked. Refusals stay in: a "no" beside a thing must not delete it either.
    const { remove, cut, replace, ...harmless } = VERBS
    const { insteadOf, noMore, ...joints } = JOINTS
    const tables = [
      NOUNS,
      harmless,
      joints,
      REFUSALS,
      RELATIONS,
      LOOKS,
      SHAPES,
      materials.PAINTS,
      materials.ROOFINGS,
    ]
    const words = tables.flatMap((table) =>
      Object.values(table)
        .flatMap(phrasesOf)
        .map((phrase) => phrase.join(' ')),
    )
    const glue = [
      'la',
      'les',
      'un',
      'the',
      'a',
      'de',
      'it',
      'tout',
      '3',
      '12 m',
      '120 m²',
      '8 x 4',
      ',',
      '.',
      '?',
      '\n',
    ]
    // Array.from splits by code point, which keeps the emoji whole and lets the combining accent
    // land after any character.
    const characters = Array.from('aeiou  bcdéèç0123456789.,;:!?()&+×*€²\'’"-_/\\{}<>$%\u{1F3E0}\u0301\n\t')
    // Openings of the program's own texts, cut before the first placeholder because what fills it
    // varies. Those of five characters or fewer are dropped, since they could turn up in the other
    // language by chance.
    const starts = (language: 'fr' | 'en') =>
      Object.values(TEXTS)
        .map((text) => text[language].slice(0, 14).split('{')[0]!)
        .filter((start) => start.length > 5)

    for (let n = 0; n < 2500; n++) {
      const length = 1 + Math.floor(next() * 14)
      // Two prompts in three are salads of 1 to 14 pieces joined by spaces; the third is a run of
      // 8 to 112 single characters.
      const isSalad = n % 3 > 0
      const piece = () => (isSalad ? pick(next() < 0.6 ? words : glue) : pick(characters))
      const prompt = Array.from({ length: isSalad ? length : length * 8 }, piece).join(isSalad ? ' ' : '')
      const language = pick(['fr', 'en'] as const)
      const mode = next() < 0.8 ? 'build' : 'ask'
      const { actions, message } = answer({ prompt, mode, context: pick(CONTEXTS), history: [] }, language)
      expect(message.length, prompt).toBeGreaterThan(10)
      // Catches placeholders left unfilled, such as {name}, and missing values that were written
      // into the text.
      expect(message, prompt).not.toMatch(/\{\w+\}|undefined|NaN|conserv|kept/)
      // A quoted prompt may hold words of the other language, which would fail the next check. The
      // two patterns match the marks that quote puts around a text.
      const own = message.replace(/« .*? »|“.*?”/g, '') // without what the user wrote
      expect(
        starts(OTHER_LANGUAGE[language]).filter((start) => own.includes(start)),
        prompt,
      ).toEqual([])
      expect(
        actions.filter(({ type }) => type === 'delete'),
        prompt,
      ).toEqual([])
      expect(actions.length).toBeLessThanOrEqual(80)
    }
  },
)

test('what is removed was named, and never what the request leaves alone', () => {
  const { next, pick } = randomFrom(5)
  const verbs = ['supprime', 'enlève', 'coupe', 'remplace', 'remove', 'take out', 'replace', 'get rid of']
  const steering = [
    'la',
    'les',
    'the',
    'tous',
    'sauf',
    'except',
    'et',
    'and',
    'par',
    'with',
    'sans',
    'à gauche',
    '2',
    ',',
  ]
  const things = [
    'haie',
    'olivier',
    'oliviers',
    'trees',
    'pool',
    'piscine',
    'banc',
    'chêne',
    'cube rouge',
    'terrasse',
    'garage',
    'toit',
    'fenêtre',
    'spa',
    'truc',
  ]
  // For each object that may be deleted, the words of which at least one must stand in the prompt.
  // "Trees" covers the olive trees and the oak alike.
  const named: Record<string, RegExp> = {
    i1: /haie/,
    i2: /olivier|trees/,
    i3: /olivier|trees/,
    i4: /chêne|trees/,
    i5: /piscine|pool/,
    i6: /banc/,
    i7: /cube rouge/,
  }
  let removals = 0
  for (let n = 0; n < 2000; n++) {
    const words = Array.from({ length: 2 + Math.floor(next() * 7) }, () =>
      pick(next() < 0.5 ? things : steering),
    )
    const prompt = `${pick(verbs)} ${words.join(' ')}`
    const { actions } = answer({ prompt, mode: 'build', context: GARDEN, history: [] }, 'fr')
    for (const { target } of actions.filter(({ type }) => type === 'delete')) {
      removals++
      // A target without an entry falls back to a pattern that no prompt built from these lists
      // can match, so deleting anything else fails the test.
      expect(prompt).toMatch(named[String(target)] ?? /never the house/)
    }
  }
  // Without this the test would also pass if nothing were ever deleted.
  expect(removals).toBeGreaterThan(200)
})

test('the longest request is answered at once, and a context of any form is read', () => {
  // The phrase has 52 characters, so 80 of them make 4160, cut to the 4000 that readAiRequest
  // accepts. The history is filled to its limit of four as well.
  const prompt = 'une maison de 120 m² avec 4 chambres et une piscine '.repeat(80).slice(0, 4000)
  const start = performance.now()
  answer({ prompt, mode: 'build', context: GARDEN, history: [prompt, prompt, prompt, prompt] }, 'fr')
  expect(performance.now() - start).toBeLessThan(1000)

  // The context is typed unknown and reaches answer unchecked, so null entries, wrong types and
  // missing fields must be read without throwing. None of these holds a hedge, hence no action.
  const odd = [
    null,
    7,
    'x',
    [],
    { objects: [null, {}, { ref: 1 }], site: { houses: [{}, 3], garden: 'x' }, target: {} },
  ]
  for (const context of [
    ...odd,
    { target: { kind: 'wall', wall: { openings: [null, { position: 'x' }] } } },
  ]) {
    const { actions } = answer({ prompt: 'supprime la haie', mode: 'build', context, history: [] }, 'fr')
    expect(actions).toEqual([])
  }
})
