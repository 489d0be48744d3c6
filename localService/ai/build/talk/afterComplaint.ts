/**
 * "That wooden terrace is lethal when wet. Stone please", "the back is so plain. A big glass door there": what is said
 * against something as it is, and a look or an opening that is wished for, as one plain wish. Where nothing is named
 * before a look, it is that of what the last answer made or changed.
 */
import type { Language } from '../../../../shared/language'
import { asksForNothing } from '../../../../shared/reasons'
import { Lexicon } from '../../language/lexicon'
import { articleBefore, findNounAt, findNouns, isPlural } from '../../language/nouns'
import { isPlaced, takePlace } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { type Token, textOf, written } from '../../language/tokens'
import { hasDetail, readRequest, unknownWords } from '../../language/vocabulary'
import { nameOf } from '../../names'
import type { Scene } from '../../scene/scene'
import { COATS, FINISHED_PARTS, SHADES, SOFTENERS, TEXTURES, TONES, TOO_MUCH } from '../../words/finishes'
import { PLANTS } from '../../words/garden'
import { COLOURS, FACADES, PATH_MATERIALS, ROOFINGS, TERRACE_MATERIALS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import * as SAID from '../../words/telling'
import type { Verb } from '../../words/verbs'
import { isCalled } from '../find'
import { readPhrases, type Subject } from '../house/finishes/phrases'
import { NAMED_AS } from '../house/finishes/planFinish'
import { hasPlace } from '../house/finishes/subjects'

const SURFACES = [COLOURS, FACADES, ROOFINGS, PATH_MATERIALS, TERRACE_MATERIALS]
const LOOKS = new Lexicon<string>(COATS, SHADES, TONES, ...SURFACES)
const PARTS = new Lexicon<string>(FINISHED_PARTS)
const TOO = new Lexicon<string>(TOO_MUCH)
const SOFT = new Lexicon<string>(SOFTENERS, TEXTURES)
const OPENED = { ...OPENINGS, glazing: 1 }
const STAYING = { lawn: 1, hedge: 1, garden: 1, ...PLANTS } // whatever is wished for comes in their place
const PAINTING = new Set<Verb | null>([null, 'make', 'paint', 'change'])

export function withComplaintAnswered(prompt: string, scene: Scene, language: Language): string {
  const clauses = prompt.replace(SAID.PLEASE, '').split(SAID.CLAUSE).filter(Boolean)
  if (scene.target || scene.objects.every(({ noun }) => noun === 'land') || clauses.length < 2) return prompt
  if (/^(?:c[’']est|it[’']s) (?:plus |\w+er\b)/i.test(clauses.at(-1)!)) return prompt // "with a bend, it's softer" tells why
  const read = clauses.map((clause) => readRequest(clause, language))
  const isTold = read.map((tokens, i) => isComplaint(clauses[i]!, tokens, language))
  const isKept = SAID.IN_IT.test(clauses.at(-1)!) && lookAlone(read.at(-1)!) !== null // "away with that white door, I want it in wood"
  if (isKept && takeVerb(read.at(-2)!).said === 'remove') isTold[read.length - 2] = true
  const told = read.slice(0, -1)
  const things = told.flatMap((clause) => thingsIn(clause, scene, language))
  const first = isTold.indexOf(false)
  const [it, others] =
    first > 0 ? read.slice(0, first).flatMap((clause) => thingsIn(clause, scene, language)) : []
  if (it && !others && first < told.length && SAID.IT_BECOMES.test(clauses[first]!))
    return clauses.slice(first).join(' ').replace(SAID.IT_BECOMES, `$1 ${it} `) // "make it a double one, and red"
  const isBeside = (tokens: readonly Token[], i: number) =>
    takeVerb(tokens).said === null && // "the gate, the fence and…", « la terrasse bois, dans dix ans elle… »
    (!LOOKS.find(tokens) || (isTold[i + 1] === true && SAID.OF_IT.test(textOf(read[i + 1]!))))
  if (!isTold.slice(0, -1).includes(true) || !told.every((tokens, i) => isTold[i] || isBeside(tokens, i)))
    return prompt
  const [last = '', ...more] = clauses.at(-1)!.split(/(?= (?:with|avec) )/i)
  const wish = readRequest(last, language)
  const look = lookAlone(wish)
  const [own, another] = look ? [] : thingsIn(wish, scene, language)
  if (own && !another && LOOKS.find(wish) && told.some((clause) => LOOKS.find(clause)))
    return last + more.join('') // "the wood won't last, put stone on the terrace"
  const isSentence = told.some((clause) => /^(?:j|je|on|nous|i|we) /.test(textOf(clause)))
  const isLine = (tokens: readonly Token[]) => findNouns(tokens).some(({ id }) => id === 'fence')
  if (!look && own && !another && things.length === 1 && told.some(isLine) && isLine(wish) && !isSentence)
    return `${things[0]} ${language === 'fr' ? 'en' : 'as'} ${last}` // "fence rotten, brick wall"
  if (!look) return openingThere(last, told, language) ?? prompt
  const isOfIt = scene.selection.length > 0 && scene.selection.every(({ isHouse }) => !isHouse)
  const headed = told.filter((_, i) => /: *$/.test(clauses[i]!)) // "windows: white is boring"
  const named = told.some(isOfOldLook)
    ? headed.flatMap((clause) => thingsIn(clause, scene, language))
    : things
  const isOfPlace = (one: Subject) => one.parts.length > 0 && (one.sides.length > 0 || one.storey !== null) // "the back wall"
  const isElse = (clause: Token[]) =>
    findNouns(clause).some(({ id }) => isIn(STAYING, id)) || readPhrases(clause).phrases.some(isOfPlace)
  if (told.some(isElse)) return prompt
  if (named.length === 0 && !isOfIt)
    return told.some((clause) => LOOKS.find(clause)) ? last + more.join('') : prompt // "too dark, that wood"
  const isFrench = language === 'fr'
  const meant = wish.some(({ text }) => SAID.ALL.test(text)) ? named : named.slice(0, 1)
  return `${meant.join(isFrench ? ' et ' : ' and ') || (isFrench ? 'peins-le' : 'paint it')} ${isFrench ? 'en' : 'in'} ${look}${more.join('')}`
}

/** "A big glass door there", in the room or on the side that was complained of. */
function openingThere(said: string, told: readonly Token[][], language: Language): string | null {
  const one = said.replace(SAID.THERE, '').replace(SAID.DOORS, 'a $1door').trim()
  const wish = readRequest(one, language)
  const [noun, another] = findNouns(wish)
  const isNew = noun && !another && isIn(OPENED, noun.id) && articleBefore(wish, noun.from) !== 'definite'
  const isThere = isPlaced(takePlace(wish).place) || readPhrases(wish).phrases.some(hasPlace)
  const [room] = told.flatMap((clause) => readPhrases(clause).phrases.flatMap(({ rooms }) => rooms))
  const isBehind = told.some((clause) => SAID.TO_BACK.test(textOf(clause)))
  if (!isNew || isThere || !(room || isBehind) || wish.some(({ text }) => /^(?:or|ou)$/.test(text)))
    return null
  const [inside, behind] = language === 'fr' ? ['dans', 'derrière'] : ['in the', 'at the back']
  return [one, room && `${inside} ${written(room.word)}`, isBehind && behind].filter(Boolean).join(' ')
}

/** "Stone please", "passe-le en rouille": null where more is said. */
function lookAlone(tokens: readonly Token[]): string | null {
  const looks = LOOKS.findAll(tokens)
  const [from, to] = [looks[0]?.from ?? 0, looks.at(-1)?.to ?? 0]
  const soft = SOFT.findAll(tokens)
  const isSaid = ({ text }: Token, i: number) =>
    (from <= i && i < to) || SAID.ALL.test(text) || soft.some((one) => one.from <= i && i < one.to)
  const others = tokens.filter((token, i) => !isSaid(token, i))
  const { said, own } = takeVerb(others)
  const isMore =
    findNouns(others).length + unknownWords(own).length > 0 ||
    findNouns(tokens).some((noun) => isIn(PLANTS, noun.id) && isPlural(tokens.slice(noun.from, noun.to))) || // "roses there"
    isPlaced(takePlace(tokens).place) || // "put it under the oak"
    others.some(({ value, unit }) => unit !== undefined || (value ?? 1) > 1)
  return to > 0 && !isMore && PAINTING.has(said) && !TOO.find(tokens) ? written(tokens.slice(from, to)) : null
}

/** A sentence in which nothing is asked for. */
export function isComplaint(clause: string, tokens: readonly Token[], language: Language): boolean {
  if (/^(?:why|pourquoi) |^(?:ça|it|they) (?!in |en )\p{L}+\W*$/iu.test(clause)) return true // "ça rouille" names no colour
  const { said, doing } = takeVerb(tokens)
  const isNew = findNouns(tokens).some(
    ({ from }) => articleBefore(tokens, from) === 'indefinite' && tokens[from - 1]?.text !== 'des', // "le gras des grillades"
  )
  if (SAID.WISHES.test(clause)) return false
  if (asksForNothing(clause)) return true
  if (isNew || /^(?:remove|cut|replace)$/.test(said ?? '') || doing[0] === tokens[0]) return false
  const nouns = findNouns(tokens)
  const isOfIt = (token: Token) => !nouns.some(({ from, to }) => tokens.slice(from, to).includes(token))
  const isDescribed = !said && !hasDetail(tokens) && nouns.length < 2 && unknownWords(tokens).some(isOfIt) // "gate: rusty", "fence rotten"
  return (
    !lookAlone(tokens) &&
    (isDescribed || SAID.TELLS[language].test(textOf(tokens)) || TOO.find(tokens) !== null)
  )
}

/** "Gravel will end up in the hall", "l’écru se perd sur la terrasse"; but "the white of the walls". */
function isOfOldLook(tokens: readonly Token[]): boolean {
  const look = LOOKS.find(tokens)
  if (!look || look.from > 1 || PARTS.matchAt(tokens, look.from) || findNounAt(tokens, look.to)) return false
  return !/^(?:of|on|de|du|des|d|sur)$/.test(tokens[look.to]?.text ?? '')
}

/** The parts of the house, the rooms and the things in the garden that are spoken of, by their plain names. */
function thingsIn(tokens: readonly Token[], { objects }: Scene, language: Language): string[] {
  const { phrases, others } = readPhrases(tokens)
  const parts = phrases.flatMap(({ parts, rooms }) => {
    const room = rooms[0] ? [written(rooms[0].word)] : []
    const names = parts.map((part) => nameOf(FINISHED_PARTS[NAMED_AS[part] ?? part], language))
    if (names.length === 0) return room
    return names.map((name) => (language === 'fr' ? [name, ...room] : [...room, name]).join(' '))
  })
  const things = findNouns(others).filter(({ id }) =>
    objects.some((one) => (id === 'gate' ? one.gates : isCalled(one, id))),
  )
  const names = [...things.map(({ from, to }) => written(others.slice(from, to))), ...parts]
  return names.map((name) => `${language === 'fr' ? 'le' : 'the'} ${name}`)
}
