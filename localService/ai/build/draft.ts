/** An answer in the making: what is to be done, and what is to be said about it. */
import { formatNumber, type Language } from '../../../shared/language'
import type { Token } from '../language/tokens'
import { leftAside, limitsIn, readRequest } from '../language/vocabulary'
import { quote } from '../names'
import type { Scene, SceneObject } from '../scene/scene'
import { type Names, say, type TextKey } from '../texts'
import type { Noun } from '../words/nouns'
import { type Action, inOrder, isOfGarden } from './actions'
import type { Objects } from './find'
import { passedOver } from './passedOver'

export interface Reply {
  actions: Action[]
  message: string
  model: string
  question?: string // asked of what the actions make
}

const MODEL = 'local-planner'

/** An answer that only tells. */
export const saying = (message: string): Reply => ({ actions: [], message, model: MODEL })

export class Draft {
  readonly actions: Action[] = []
  spokenOf: Objects | null = null // what "it" means from now on
  partSpokenOf: Noun | null = null // the same of a house
  spared: readonly string[] | null = [] // what the request says to leave alone; null where that is not clear
  isOfOwnPart = false // the house's pool or terrace is to be what only one by itself can be
  keepsRemovals = false // what comes instead is there already
  private lastResort = ''
  private readonly houses: string[] = []
  private readonly items = new Set<string>()
  private readonly removals = new Map<string, readonly Action[]>() // by their items
  private readonly missing = new Set<string>()
  private aside: string[] = []
  private readonly notes = new Map<string, { isWeak: boolean }>() // by their sentences
  private readonly byHand = new Set<string>() // changes of a house that are told in one sentence

  constructor(
    readonly language: Language,
    private readonly scene: Scene,
  ) {}

  build(houses: readonly Action[], wishes: string) {
    this.actions.push(...houses)
    this.houses.push(wishes)
  }

  ask(asked: readonly Action[], item: string) {
    const isSettled = (ref: unknown) =>
      this.removes(`${ref}`) || this.actions.some(({ type, target }) => CHANGING.has(type) && target === ref)
    const actions = asked.filter(({ type, target }) => type !== 'delete' || !isSettled(target))
    if (actions.length === 0 && asked.length > 0) return // it goes already, or was changed and stays
    if (actions.some(({ type }) => !this.isKnown(type))) return this.lack(item)
    const isLand = ({ ref, noun }: SceneObject) =>
      noun === 'land' && actions.some(({ target }) => target === ref)
    if (this.scene.objects.some(isLand)) return // "it’s a corner plot"
    if (this.items.has(item) && actions.every(({ type }) => ONCE.has(type))) return // "wider and taller" is once larger
    this.keep(actions.filter(({ type }) => CHANGING.has(type)).map(({ target }) => target))
    this.actions.push(...actions)
    this.items.add(item)
    if (actions.length > 0 && actions.every(({ type }) => type === 'delete')) this.removals.set(item, actions)
  }

  /** "Take the table off the terrace and put it under a tree" moves it, and "sick of this fence, paint it" paints it. */
  private keep(changed: readonly unknown[]) {
    for (const [item, removed] of this.removals) {
      if (!removed.every(({ target }) => changed.includes(target))) continue
      for (const action of removed) this.actions.splice(this.actions.indexOf(action), 1)
      this.removals.delete(item)
      this.items.delete(item)
    }
  }

  private isKnown(type: string) {
    const feature = type === 'object' ? 'object' : isOfGarden(type) ? 'garden' : null
    return feature === null || this.scene.features.includes(feature)
  }

  /** Says that this can't be done here. */
  lack(what: string, otherwise = '…') {
    this.missing.add(SILENCING.test(what) ? otherwise : what)
  }

  /** What the answer made nothing of; alone it makes no answer. */
  nameRest(tokens: readonly Token[]) {
    const { language } = this
    for (const { said, built, isMost, unit } of limitsIn(tokens)) {
      const limit = built.map((value) => formatNumber(value, 1, language)).join(' × ')
      const names = {
        said: quote(said, language),
        limit: [limit, unit && UNIT_NAMES[unit]].filter(Boolean).join(' '),
      }
      this.missing.add(say(isMost ? 'atMost' : 'atLeast', language, names))
    }
    if (this.actions.length > 0)
      for (const token of passedOver(tokens, this.soFar(), this.scene)) token.isUsed = false
    this.aside = leftAside(tokens).filter(
      (words) => !SILENCING.test(words) && !this.missing.has(quote(words, language)),
    )
  }

  private soFar() {
    const sentences = [...this.houses, ...this.items, ...this.missing, ...this.notes.keys()]
    return { actions: this.actions, told: readRequest(sentences.join('. '), this.language) }
  }

  forgetNotes(...keys: TextKey[]) {
    if (keys.length === 0) this.notes.clear()
    if (keys.length === 0 || keys.includes('rebuild')) this.byHand.clear()
    for (const key of keys) this.notes.delete(say(key, this.language))
  }

  get hasHouse() {
    return this.houses.length > 0
  }

  get isEmpty() {
    return this.actions.length + this.missing.size + this.notes.size + this.byHand.size === 0
  }

  /** Nothing can come instead, so what was to be replaced stays. */
  withdrawLoneRemovals(instead: readonly string[]) {
    const isRemoval = ({ type, except }: Action) =>
      type === 'delete' || (type === 'resize' && except !== undefined)
    if (this.keepsRemovals || !this.actions.every(isRemoval)) return
    this.actions.length = 0
    this.items.clear()
    if (this.notes.size + this.byHand.size + this.missing.size > 0) return
    for (const words of instead) this.lack(quote(words, this.language))
    if (instead.length === 0) this.note('replaceWithWhat')
  }

  removes(ref: string) {
    return this.actions.some(({ type, target }) => type === 'delete' && target === ref)
  }

  moves(target: unknown) {
    return this.actions.some((action) => action.type === 'move' && action.target === target)
  }

  hasNote(key: TextKey) {
    return key === 'rebuild' ? this.byHand.size > 0 : this.notes.has(say(key, this.language))
  }

  /** What follows in the request may say more. */
  noteIfNothingElse(key: TextKey, names?: Names) {
    this.lastResort = say(key, this.language, sayable(names))
  }

  note(key: TextKey, names: Names = {}) {
    const gaps = sayable(names)
    if (key === 'rebuild') this.byHand.add(`${gaps.what}`)
    else this.notes.set(say(key, this.language, gaps), { isWeak: isWeak(key, `${gaps.what}`) })
  }

  reply(): Reply {
    const { language } = this
    const joined = (parts: Iterable<string>) => [...parts].join(', ')
    const isDone = this.actions.length > 0
    const aside = isDone || this.missing.size > 0 ? this.aside : []
    const sentences = [
      ...this.houses.map((wishes) => say('house', language, { wishes })),
      ...(this.items.size > 0 ? [say('items', language, { list: joined(this.items) })] : []),
      ...(this.missing.size > 0 ? [say('limits', language, { list: joined(this.missing) })] : []),
      ...(aside.length > 0
        ? [say('aside', language, { list: joined(aside.map((words) => quote(words, language))) })]
        : []),
      ...this.sayByHand(isDone),
    ]
    const notes = [...this.notes]
    const strong = notes.filter(([, { isWeak }]) => !isWeak)
    const hasOthers = !isDone && sentences.length + strong.length > 0
    sentences.push(...(hasOthers ? strong : notes).map(([sentence]) => sentence))
    const message = sentences.join(' ') || this.lastResort || say('unknown', language)
    const view = this.houses.length > 0 ? [{ type: 'camera', view: 'iso', fit: true }] : []
    const actions = inOrder([...this.actions, ...view]).slice(0, MOST_ACTIONS)
    return { actions, message, model: MODEL }
  }

  /** Where nothing is done, it is plain what "that" is, and its scattered words say less. */
  private sayByHand(isDone: boolean): string[] {
    const { language, byHand, missing } = this
    const told = isDone
      ? [...byHand]
      : [...byHand].filter((words) => missing.size === 0 || words.includes(' ', 2))
    if (told.length === 0) return []
    if (!isDone && told.length > 1) return [say('rebuildThat', language)]
    return [say('rebuild', language, { what: told.join(', ') })]
  }
}

const CHANGING = new Set<unknown>(['move', 'paint', 'resize', 'scale', 'rotate'])
const ONCE = new Set<unknown>(['scale', 'resize', 'copy'])

/** It helps only where there is nothing better to say: that a word is not found, or which wall is meant. */
const isWeak = (key: TextKey, what: string) =>
  key === 'useWand' || key === 'whichWall' || key === 'unclear' || (key === 'notFound' && /[«“]/.test(what))

const UNIT_NAMES = { m: 'm', m2: 'm²', '°': '°', '%': '%' }

/** With these in a message, the application leaves out its note on the buildings that stay. */
const SILENCING = /conserv|kept/i

const sayable = (names: Names = {}): Names =>
  Object.fromEntries(
    Object.entries(names).map(([gap, name]) => [gap, SILENCING.test(`${name}`) ? '…' : name]),
  )

/** The application runs no more. */
const MOST_ACTIONS = 80
