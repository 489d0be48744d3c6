/** What a subject tells of its things: their words, and what can be done to them. */
import type { ActionOf, ActionType } from '../../../../shared/actions/table'
import type { Scene, Side } from '../../scene/readScene'
import type { Words } from '../language/tables'
import type { TextKey } from '../texts'
import type { Doing } from '../words/verbs'
import type { Details, Said } from './details'
import type { Standing } from './standing'

export interface Thing {
  words: Words
  isA?: string // "tree" of an oak: who says that may mean it
  /** A request that makes one: it is offered where one was not understood. */
  example: Words
  /** A thing that lacks a row here can't do it. */
  can: Partial<Record<Doing, Ability>>
}

export type Action = { [Type in ActionType]: ActionOf<Type> }[ActionType]

/** The actions for what was said; a question, where it leaves something open; null where it can't be done so. */
export type Outcome = readonly Action[] | { ask: TextKey } | null

/** What was read in a clause: a detail that is never looked at counts as not understood. */
type Values = Readonly<Record<string, unknown>>

export interface Where {
  scene: Scene
  /** "The hedge on the left": of one that has other sides too, only this is meant. */
  readonly side: Side | undefined
}

export type Ability = { details: Details } & (
  | { isChange: false; act(said: Values): Outcome }
  | { isChange: true; act(said: Values, it: Standing, where: Where): Outcome }
)

export const making = <D extends Details>(details: D, act: (said: Said<D>) => Outcome): Ability => ({
  details,
  isChange: false,
  act: (said) => act(said as Said<D>), // read by these details
})

/** Of something that stands there. */
export const changing = <D extends Details>(
  details: D,
  act: (said: Said<D>, it: Standing, where: Where) => Outcome,
): Ability => ({
  details,
  isChange: true,
  act: (said, it, where) => act(said as Said<D>, it, where), // read by these details
})
