/** The words of questions, apart from those of requests: "long" asks for a length in one, and tells it in the other. */
import { indexOf } from '../language/phraseIndex'
import { meant, type Phrase } from '../language/phrases'
import type { Table } from '../language/tables'
import { THING_WORDS, THINGS } from '../things'
import { OWN_NAMES } from '../things/whatStands'
import { PAINTS } from '../words/materials'
import { RELATIONS } from '../words/places'
import { ROOMS_BY_USE, STOREYS } from '../words/rooms'
import { WISHES } from '../words/sentence'
import * as TOPICS from './topics'
import * as WORDS from './words'

const { NOUN_NAMES: _, ...TABLES } = WORDS // they have articles

/** Parts of a house have nouns of their own here. */
const OUTSIDE: Table = Object.fromEntries(Object.entries(THING_WORDS).filter(([id]) => !THINGS[id]!.partOf))

/** The thing outside that a phrase names: one of the user's own names comes from the table of all things. */
export const thingOutside = (phrase: Phrase) =>
  meant(phrase, OUTSIDE) ?? (meant(phrase, OWN_NAMES) && meant(phrase, THING_WORDS))

export const questionWordsIn = indexOf(() => [
  ...Object.values(TABLES),
  ...[TOPICS.TOOL_WORDS, TOPICS.UNSAFE, TOPICS.HOW],
  ...[OUTSIDE, ROOMS_BY_USE, STOREYS, WISHES, RELATIONS, PAINTS],
])
