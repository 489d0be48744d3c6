/** A request about things that stand in the garden, thing by thing: what is wished of each, whatever is told beside it. */

import { mark } from '../../language/details'
import { isPlainNumber } from '../../language/nouns'
import { cutIntoSegments } from '../../language/segments'
import { type Token, textOf } from '../../language/tokens'
import { PRONOUNS } from '../../language/wishes'
import type { Scene, SceneObject } from '../../scene/scene'
import { ROW } from '../changes/moveInRow'
import { readSaying, type Saying } from './saying'
import { SUBJECT } from './steering'
import { isPlant, nearestTo, thingsCalled, thingsSelected } from './things'

export interface Change {
  thing: SceneObject
  sayings: Saying[]
}

/** Null where something else is asked for too, or it is not clear what is meant. */
export function changesIn(tokens: readonly Token[], scene: Scene): Change[] | null {
  const changes: Change[] = []
  const selected = thingsSelected(scene)
  let spokenOf: readonly SceneObject[] = selected.length === 1 ? selected : []
  let listed: readonly SceneObject[] = [] // "the table and the bench in black"
  const add = (things: readonly SceneObject[], saying: Saying) => {
    for (const thing of new Map(things.map((one) => [one.ref, one])).values()) {
      const known = changes.find((change) => change.thing.ref === thing.ref)
      if (known) known.sayings.push(saying)
      else changes.push({ thing, sayings: [saying] })
    }
  }
  let group: readonly SceneObject[] = [] // of which one goes here and one there
  const told: Saying[] = []
  let isNamed = false
  for (const segment of cutIntoSegments(tokens)) {
    const saying = readSaying(segment, scene, spokenOf)
    if (!saying) return null
    const { things, asks, isTold, isOfOther } = saying
    if ((things.length > 0 ? things : spokenOf).length > 1 && ROW.test(textOf(segment.tokens))) return null // they go together
    isNamed ||= things.length > 0
    if (isOfOther && saying.joint !== 'with') spokenOf = listed = []
    if (saying.part || saying.edge) {
      add(spokenOf, saying)
      continue
    }
    if (asks && saying.isOneOfThem && (things.length > 1 || group.length > 0)) {
      if (things.length > 1) group = things
      const one = nearestTo(saying.place, group, scene)
      if (!one) return null
      group = group.filter((thing) => thing !== one)
      add([one], saying)
      mark(saying.own)
      continue
    }
    if (saying.place.isAlike) return null // "closer to each other"
    if (asks && things.length > 1) return null // they go or change together
    if (!asks) {
      told.push(saying)
      const needed = things.length === 0 ? measureNeeded(saying, told.at(-2)) : null
      if (needed) add(spokenOf, needed)
      const [met, ...more] = saying.place.thing ? thingsCalled(saying.place.thing, scene) : []
      if (met && more.length === 0 && spokenOf.length === 0) {
        spokenOf = [met] // "the kids trip over the bench, move it elsewhere"
        isNamed = true
      }
      if (things.length === 0) continue
      listed = isTold ? [] : [...listed, ...things]
      spokenOf = things
      if (isTold) add(things, saying)
      continue
    }
    const isOfAll = things.length === 0 || saying.joint === 'and' || isAdded(segment.tokens[0])
    const meant = [...(isOfAll ? listed : []), ...things]
    if (meant.length === 0) meant.push(...spokenOf)
    if (meant.length === 0 && changes.length === 1 && !segment.tokens.some(({ text }) => PRONOUNS.has(text)))
      meant.push(changes[0]!.thing) // "the oak is too close, its roots …, 4 m further back"
    if (meant.length === 0) return null
    add(meant, saying)
    spokenOf = meant
    if (things.length > 0) listed = []
  }
  const asked = changes.filter(({ sayings }) => sayings.some(({ asks, part }) => asks || part))
  const isClear =
    isNamed || asked.every(({ sayings }) => sayings.every((saying) => saying.part ?? isFurtherAway(saying)))
  if (asked.length === 0 || !isClear || asked.some((change) => mayBeNew(change, asked.length))) return null
  for (const { own, where, things, refused } of told)
    if (refused || things.length > 0 || own.some(({ text }) => SUBJECT.test(text)) || where.length > 0)
      mark(own)
  return asked
}

/** "Table + bench in white". */
const isAdded = (first: Token | undefined) =>
  first !== undefined && /[+&]\s*$/.test(first.source.slice(0, first.start))

/** "The shed is 3 m wide, I need 4". */
function measureNeeded(saying: Saying, now: Saying | undefined): Saying | null {
  const [number, ...others] = saying.own.filter(isPlainNumber)
  const measure = now?.own.find(({ unit }) => unit === 'm')
  if (!number || others.length > 0 || !now || !measure || saying.verb !== 'make') return null
  const own = now.own.map((token) => (token === measure ? { ...number, unit: 'm' as const } : token))
  mark([number, ...now.own])
  return { ...now, own, verb: 'change', asks: true, isTold: false, isOfSize: true }
}

/** "Put this one 4 m further away"; all else that is said of "it" alone goes on from the last request. */
const isFurtherAway = ({ own }: Saying) =>
  own.some(({ unit }) => unit === 'm') && own.some(({ text }) => /^(?:away|loin|further|farther)$/.test(text))

const COMPARED = /\b(?:further|farther|closer|nearer|plus (?:loin|pres|proche))\b/

/** "Olive tree by the pool" may wish for another one; "bench by the pool" means the one that is there. */
const mayBeNew = ({ thing, sayings: [first] }: Change, count: number) =>
  first!.isBare && count === 1 && isPlant(thing) && !COMPARED.test(textOf(first!.own))
