/** What the steps that make wishes pass on to each other. */

import type { Noun } from '../../words/nouns'
import type { Verb } from '../../words/verbs'
import { articleBefore, type Named } from '../nouns'
import type { Place, PlacePhrase } from '../places'
import type { Joint } from '../segments'
import type { Token } from '../tokens'

export interface Wish extends Omit<Named, 'noun'> {
  noun: Noun | null // null for words that belong to nothing known
  place: Place
  where: PlacePhrase[] // the words that said so
  verb: Verb | null
  doing: Token[] // the words of the verb
  refused: boolean
  joint: Joint
  isLacking?: true // said to be missing where it is wanted
  parts: Wish[] // what it comes with: the deck of a pool, the chairs of a table
}

/** One part of a request as it was read: what is to be done there, with what, and where. */
export interface Part {
  joint: Joint
  refused: boolean
  isFirst: boolean // of its sentence
  isOfParts: boolean // "of which 2 small and one large"
  said: Verb | null
  verb: Verb | null // the one that was said, or else it goes on from the part before
  doing: Token[]
  own: Token[] // the words besides the verb and the place
  nouns: Named[]
  place: Place
  where: PlacePhrase[]
}

/** What a wish takes over from the part that makes it. */
export const fromPart = ({ place, where, doing, verb, refused, joint }: Part) => ({
  ...{ place, where, doing, verb, refused, joint },
  parts: [],
})

export const PRONOUNS = new Set(['it', 'them', 'la', 'le', 'les'])

export const nothingNamed = (tokens: Token[]) => ({
  noun: null,
  word: [],
  tokens,
  mentions: [],
  article: articleBefore(tokens, Math.min(1, tokens.length)) ?? articleBefore(tokens, tokens.length), // "a workshop on the ground floor"
  count: null,
  counted: null,
})

export const isLine = ({ noun }: Pick<Wish, 'noun'>) => noun === 'hedge' || noun === 'fence'

/** "The hedge feels like a prison. Can we have a fence instead?" */
export const comesInstead = ({ text }: Token, i: number, { length }: readonly Token[]) =>
  text === 'instead' || (text === 'place' && i === length - 1)
