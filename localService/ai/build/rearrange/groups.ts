/** Things that stand together move and go together: "the dining set", "the pool and the loungers", "…, the parasol comes along". */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import { articleBefore, findNouns } from '../../language/nouns'
import { takePlace } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { type Token, textOf } from '../../language/tokens'
import { nameOf } from '../../names'
import { distance } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { GOES_ALONG, GROUP_WORDS } from '../../words/groups'
import { LINED_UP } from '../../words/moving'
import { NOUNS } from '../../words/nouns'
import { patternOf } from './plainMoves'
import { isPlant, thingsCalled, thingsSelected } from './things'

/** "In that corner" is a place. */
const WHERE = '(?<!\\p{L})(?:in|into|at|on|onto|by|near|to|from|for|behind|dans|de|à|vers|pour|sur|près de) '

const TOGETHER = 2.5 // metres between them at most
const SAID = 8 // where the request says that they go along
/**
 * A thing without a noun is tested as the string "undefined", which matches none of these.
 */
const COMPANY = /^(?:lounger|parasol|chair|bench)$/

/** Names what such words mean here, so that no later reader has to know them. */
export function withGroupsNamed(prompt: string, scene: Scene, language: Language): string {
  const { made, dining, around } = GROUP_WORDS[language]
  // Where several pools or tables stand in the scene, only the first one found of each gathers
  // company around it.
  const [pool] = thingsCalled('pool', scene)
  const [table] = thingsCalled('table', scene)
  const selected = thingsSelected(scene)
  const by = (one: SceneObject | undefined) =>
    one ? scene.objects.filter((other) => COMPANY.test(`${other.noun}`) && gap(one, other) < TOGETHER) : []
  // The nested lookbehind leaves the words alone right after a preposition, but only after a whole
  // one: the "in" that ends "begin" holds nothing back. With no things to name, the text stays as
  // it is.
  const named = (words: string, things: readonly SceneObject[]) => (text: string) =>
    things.length === 0
      ? text
      : text.replace(patternOf(`(?<!\\p{L})(?<!${WHERE})(?:${words})(?!\\p{L})`), namesOf(things, language))
  // Each step rewrites what the step before it wrote. For the dining words a selection that holds
  // a table counts whole; otherwise the first table and its near company stand in.
  return [
    named(around, by(/pool|piscine/i.test(prompt) ? pool : table)),
    named(
      dining,
      selected.some(({ noun }) => noun === 'table') ? selected : table ? [table, ...by(table)] : [],
    ),
    named(made, selected),
  ].reduce((text, name) => name(text), prompt)
}

/**
 * Things are gathered by noun in the order first met, so one table and two chairs give two names,
 * not three. In French the count alone picks the article, "le" for one and "les" for more.
 */
function namesOf(things: readonly SceneObject[], language: Language): string {
  const nouns = [...new Set(things.flatMap(({ noun }) => noun ?? []))]
  const names = nouns.map((noun) => {
    const count = things.filter((one) => one.noun === noun).length
    const article = language === 'en' ? 'the' : count > 1 ? 'les' : 'le'
    return `${article} ${nameOf(NOUNS[noun], language, count)}`
  })
  return names.join(language === 'fr' ? ' et ' : ' and ')
}

/**
 * Infinity fails every "nearer than" test, so a thing is never its own company and one without a
 * plan never joins by distance.
 */
const gap = (one: SceneObject, other: SceneObject) =>
  one !== other && one.plan && other.plan ? distance(one.plan, other.plan) : Infinity

const ALONG = /^(?:with|along|avec|sui\w+|sans|forgetting|follows?|vien\w+)$/

/** "Move the pool to the right, the loungers come along": the pool stands for all of them. */
export function withGroups(tokens: readonly Token[], scene: Scene): readonly Token[] {
  const places = takePlace(tokens).where.flatMap((phrase) => phrase.tokens)
  const { said } = takeVerb(tokens)
  if (LINED_UP.test(textOf(tokens))) return tokens // "line the shed up with the pool"
  if (scene.target || !(said === 'move' || (said === 'make' && places.length > 0))) return tokens
  // Tokens are compared by identity, so a noun inside a place phrase is left out: it says where to
  // go, not what goes. The first noun that passes leads the group.
  const [first, ...others] = findNouns(tokens).filter(
    ({ id, from, to }) =>
      !tokens.slice(from, to).some((token) => places.includes(token)) &&
      !isPlant({ noun: id }) &&
      (articleBefore(tokens, from) === 'definite' || GOES_ALONG.before.test(tokens[from - 1]?.text ?? '')) &&
      thingsCalled(id, scene).length > 0,
  )
  if (!first || others.length === 0) return tokens
  const group = thingsCalled(first.id, scene)
  const dropped = new Set<Token>()
  for (const { id, from, to } of others) {
    // Widens the noun's span over the linking words on both sides, so that they are dropped
    // together with it.
    let [start, end] = [from, to]
    while (GOES_ALONG.before.test(tokens[start - 1]?.text ?? '')) start--
    while (GOES_ALONG.after.test(tokens[end]?.text ?? '')) end++
    const isSaid = tokens.slice(start, end).some(({ text }) => ALONG.test(text))
    // The group grows as the loop runs, so order matters. With loungers 2 m from the pool and a
    // parasol 2 m from a lounger but 4 m from the pool, the parasol joins only if the loungers
    // were named before it.
    const things = thingsCalled(id, scene).filter((one) =>
      group.some((other) => one === other || gap(one, other) < (isSaid ? SAID : TOGETHER)),
    )
    const isOwnWish =
      places.includes(tokens[end]!) && places.some((token) => token.start < tokens[from]!.start) // "the table to the back, the bench to the front"
    // Without a linking word before the noun, or with a place of its own, the whole request goes
    // back untouched. Nothing has been marked yet, even if earlier nouns had joined the group.
    if (start === from || isOwnWish) return tokens
    // Nothing of that name is near enough: its words stay in the request for later readers.
    if (things.length === 0) continue
    group.push(...things.filter((one) => !group.includes(one)))
    for (const token of tokens.slice(start, end)) dropped.add(token)
  }
  mark([...dropped])
  const refs = group.map(({ ref }) => ref)
  // The last token of the leading noun carries the refs of the whole group, on a copy, so the
  // token passed in is not changed. A group of one gets no refs.
  const last = tokens[first.to - 1]!
  return tokens
    .filter((token) => !dropped.has(token))
    .map((token) => (token === last && refs.length > 1 ? { ...token, refs } : token))
}
