/**
 * The conversation with the virtual architect, for as long as its box is open.
 *
 * One request runs at a time, as a turn. An answer counts only while its turn lasts and the document it was asked
 * for is open: whoever cancels, closes the box or opens another project ends the turn, and what comes later is
 * dropped. So every exchange ends, whatever the service does.
 */
import { createStore } from 'zustand/vanilla'
import type { ApiResult } from '../../../shared/bridge/results'
import type { BuildingRecord } from '../../../shared/geo'
import { isQuestion } from '../../../shared/isQuestion'
import { isRecord } from '../../../shared/isRecord'
import type { AiReply, AiRequest } from '../../../shared/tavelin-api'
import { asWritten } from '../../../shared/typed'
import { revalidateWandTarget } from '../../arch/edits/resolveTarget'
import type { WandTarget } from '../../arch/edits/wandTarget'
import type { Loss } from '../../arch/rebuild/carryOver'
import { trackEvent } from '../../bridge/telemetry'
import type { TavelinBridge } from '../../bridge/types'
import { wasCutOff } from '../../bridge/wasCutOff'
import type { EditorController } from '../../editor/EditorController'
import { errorText } from '../../editor/errorText'
import { selectInstances } from '../../editor/selection'
import { getWandTarget, setWandTarget } from '../../editor/state/wandStore'
import { currentLanguage } from '../../i18n/language'
import { quoteName } from '../../i18n/quoteName'
import { tAiExec } from '../../i18n/texts/aiExec'
import { afterPaint } from '../../kit/afterPaint'
import { formatShortcut } from '../../kit/shortcut'
import type { Model } from '../../model/document/model'
import { existingContentBounds } from '../../site/siting/footprints'
import { executeActions, lossesOfActions } from '../actions/execute'
import { type AiAction, emptyExecutionReport } from '../actions/types'
import { type AiContext, type AiObject, buildAiContext } from '../context/sceneContext'
import { asksForRemoval, explainWithoutChange, isSmallTalk, withEarlier } from '../language/screening'
import {
  correctedBy,
  isOutcry,
  stepBackIn,
  stepsSaid,
  undoesNamed,
  wishAfterStepBack,
  withoutPart,
  withoutThat,
} from '../language/stepBack'
import { replicaSiteDecision } from '../replica/build'
import { isReplicaRequest } from '../replica/request'
import { runReplica } from '../replica/run'
import { pickReplicaBuilding } from '../replica/search'
import { tryLocalAiAnswer } from './localAnswer'
import type { AiExchange, AiMode, Ending } from './records'
import { replyEnding } from './reply'
import { tAiBox } from './texts'
import { undoLabelOf } from './undoLabel'

const READING_MS = 1500
const HISTORY_EXCHANGES = 4
/** The service asks which one is meant, or how much. */
const ASKS_BACK = /\?/
const LINES_OF_EXCHANGE = 2 // the request and its answer
const MOST_REDONE = 3 // requests
const MOVED = 1 // metres
const FEWEST_IN_GARDEN = 6 // things, where a whole one was laid out

export type AiBridge = Pick<TavelinBridge['ai'], 'command' | 'cancel'>

export interface AiClock {
  now(): number // milliseconds
  /** Answers how to call it off. */
  after(delayMs: number, run: () => void): () => void
  /** Once the page shows what was just set. */
  painted(): Promise<void>
}

const WINDOW_CLOCK: AiClock = {
  now: () => Date.now(),
  after(delayMs, run) {
    const timer = setTimeout(run, delayMs)
    return () => clearTimeout(timer)
  },
  painted: () => new Promise((resolve) => afterPaint(resolve)),
}

/** What is being answered. The picked element is the one of the moment when the user asked. */
interface Turn {
  readonly exchange: AiExchange
  readonly target: WandTarget | null
  readonly revision: number // of the model at that moment
}

interface SentRequest extends Turn {
  readonly request: AiRequest
  readonly scene: AiContext
}

export class AiConversation {
  readonly store = createStore<{ exchanges: readonly AiExchange[] }>(() => ({ exchanges: [] }))
  private turn: Turn | null = null
  private readonly sent = new Map<string, SentRequest>() // by exchange
  private idleAt: number | null = null // the model’s revision, when the last request changed nothing

  constructor(
    private readonly editor: EditorController,
    private readonly bridge: AiBridge | null,
    private readonly clock: AiClock = WINDOW_CLOCK,
  ) {}

  /** False when nothing can be sent now: the text then stays where it was typed. */
  submitAiRequest(text: string, mode: AiMode): boolean {
    const typed = text.trim()
    if (!typed || this.turn || !this.bridge) return false
    const { model } = this.editor
    const isBare = existingContentBounds(model) === null
    const prompt = asWritten(typed, currentLanguage(), isBare, this.lastRequest()?.prompt)
    const exchange: AiExchange = { id: crypto.randomUUID(), typed, prompt, mode, model, status: 'pending' }
    const turn = { exchange, target: getWandTarget(this.editor), revision: model.revision }
    this.store.setState(({ exchanges }) => ({ exchanges: [...exchanges, exchange] }))
    void this.take(turn, () => this.answer(turn))
    return true
  }

  /** Once the answer is being built, it is too late. */
  async cancelAiRequest(id: string): Promise<void> {
    const { requestId, phase } = this.find(id) ?? {}
    if (!this.bridge || this.turn?.exchange.id !== id || !requestId || phase === 'build') return
    this.end(id, cancelled())
    const answer = await this.bridge.cancel(requestId).catch(() => null) // it is cancelled here all the same
    if (answer?.ok && answer.data.state === 'done')
      this.update(id, { message: tAiBox('cancelledLate'), late: true })
  }

  /** Applies an answer that was complete before it was cancelled: asked again, the service sends the same one. */
  applyLateReply(id: string): void {
    const sent = this.sent.get(id)
    if (!sent || this.turn || !this.find(id)?.late) return
    if (sent.exchange.model !== this.editor.model) {
      this.update(id, { ...cancelled(), late: false })
      return
    }
    this.update(id, {
      status: 'pending',
      phase: 'compose',
      message: '',
      late: false,
      startedAt: this.clock.now(),
    })
    const turn = { ...sent }
    void this.take(turn, () => this.request(turn, sent.request, { retries: 0 }))
  }

  /** A question that was asked where things are built. */
  isUnanswered = ({ mode, message }: AiExchange) =>
    mode === 'build' && message === tAiExec('noChangeQuestion')

  /** Only what the architect did last, and only while nothing was changed since. */
  canUndoAi(exchange: AiExchange): boolean {
    return this.store.getState().exchanges.at(-1)?.id === exchange.id && this.isUntouched(exchange)
  }

  private isUntouched = ({ status, model, revision }: AiExchange) =>
    status === 'done' && model === this.editor.model && revision === model.revision

  undoAi(exchange: AiExchange): void {
    this.keepPick(() => {
      this.editor.cancelOperation() // or the active tool would take back a step of its own
      if (!this.canUndoAi(exchange)) return
      this.editor.undo()
      this.update(exchange.id, { revision: undefined })
    })
  }

  /** What the wand has picked stays picked, though its tool is told to stop. */
  private keepPick(work: () => void) {
    const target = getWandTarget(this.editor)
    work()
    setWandTarget(this.editor, target && revalidateWandTarget(this.editor.model, target))
  }

  /** To be called when the box opens. Answers how to close it: what still comes is then dropped. */
  open(): () => void {
    const stopListening = this.editor.store.subscribe(() => {
      const id = this.turn?.exchange.id
      if (id && this.turn?.exchange.model !== this.editor.model) this.end(id, cancelled()) // another document
    })
    return () => {
      stopListening()
      this.turn = null
    }
  }

  private find = (id: string) => this.store.getState().exchanges.find((exchange) => exchange.id === id)

  private update(id: string, change: Partial<AiExchange>) {
    this.store.setState(({ exchanges }) => ({
      exchanges: exchanges.map((exchange) => (exchange.id === id ? { ...exchange, ...change } : exchange)),
    }))
  }

  private end(id: string, ending: Ending) {
    const { revision } = this.editor.model
    this.idleAt = this.turn?.revision === revision ? revision : null
    this.turn = null
    this.update(id, { phase: undefined, ...ending })
  }

  private async take(turn: Turn, work: () => Promise<Ending>) {
    this.turn = turn
    const ending = await work().catch((failure): Ending => ({ status: 'error', message: errorText(failure) }))
    if (this.turn === turn) this.end(turn.exchange.id, ending)
  }

  private isOpen(turn: Turn) {
    return this.turn === turn && this.editor.model === turn.exchange.model
  }

  private async answer(turn: Turn): Promise<Ending> {
    const { mode, prompt, model } = turn.exchange
    if (mode === 'ask') return this.send(turn)
    const spared = this.withoutThat(prompt)
    if (spared) return this.send(turn, spared)
    const steppedBack = this.stepBack(prompt)
    if (steppedBack) return steppedBack
    const changed = this.putBackFor(prompt)
    if (changed) {
      const { revision } = model
      const ending = await this.send(turn, changed.wish, this.history().slice(0, -LINES_OF_EXCHANGE))
      if (changed.isCorrected && !ending.report?.applied) {
        if (this.editor.model === model && model.revision === revision) this.travel('redo') // nothing better came of it
        return ending
      }
      return { ...ending, message: `${changed.said} ${ending.message}` }
    }
    const redone = this.undoNamed(prompt)
    if (redone?.again) {
      const ending = await this.send(turn, redone.again)
      const said = tAiBox('undoneSeveral', { labels: quoteName(redone.label) })
      return { ...ending, message: `${said} ${ending.message}` }
    }
    if (redone) return undone(redone.label)
    const goingOn = this.lastRequest()?.report?.applied ? withoutMark(prompt) : null
    if (goingOn) return this.send(turn, goingOn)
    const wantsReplica = isReplicaRequest(prompt)
    const known = wantsReplica && !turn.target ? explain(prompt) : this.answerHere(turn)
    if (known) return known
    const building = wantsReplica ? pickReplicaBuilding(model) : null
    return building ? this.copyBuilding(turn, building) : this.send(turn)
  }

  /** The removal before this one is taken back, and what it answers is to be done instead. */
  private withoutThat(prompt: string): string | null {
    const before = this.lastRequest()
    const instead = before && this.isUntouched(before) ? withoutThat(prompt, before.prompt) : null
    if (instead) this.travel('undo')
    return instead
  }

  /** "Put it back, but further away", "1 m is enough": what stands there again is selected, and the rest is asked of it. */
  private putBackFor(prompt: string): { wish: string; said: string; isCorrected: boolean } | null {
    const before = this.lastRequest()
    if (!before || !this.isUntouched(before)) return null
    const hasMade = before.report?.created !== 0
    const hasMadeGarden = (before.report?.created ?? 0) >= FEWEST_IN_GARDEN && !builtHouse(before)
    const corrected = correctedBy(prompt, before.prompt, { hasMade, hasMadeGarden })
    const wish = corrected ?? wishAfterStepBack(prompt, before.prompt, { hasMade })
    if (!wish || this.editor.model.undoLabel === null) return null
    const said = tAiBox('undoneSeveral', { labels: quoteName(this.editor.model.undoLabel) })
    this.travel('undo')
    return { wish, said, isCorrected: corrected !== null }
  }

  private lastRequest = () =>
    this.store
      .getState()
      .exchanges.slice(0, -1)
      .findLast((exchange) => !isSmallTalk(exchange.prompt) && !isOutcry(exchange.prompt))

  /** Null for a request that takes nothing back. */
  private stepBack(prompt: string): Ending | null {
    const { model } = this.editor
    const before = this.lastRequest()
    const kind = stepBackIn(prompt, before?.prompt, { builtHouse: builtHouse(before) })
    if (!kind) return null
    const steps = stepsSaid(prompt)
    if (steps > 1) return this.undoSeveral(steps)
    const hasUndone = !before || before.report?.applied || stepBackIn(before.prompt) // or else it was refused
    if (kind === 'removal' && model.redoLabel !== null && hasUndone) return this.travel('redo')
    if (kind === 'step') {
      const wasRefused =
        before?.mode === 'build' &&
        !(before.report?.applied && this.store.getState().exchanges.some(this.isUntouched)) && // or the camera was moved
        this.idleAt === model.revision &&
        !stepBackIn(before.prompt)
      return wasRefused && model.undoLabel !== null ? stepLeft(model.undoLabel) : this.travel('undo')
    }
    const isMeant =
      before &&
      this.isUntouched(before) &&
      (kind === 'answer' || before.report?.created === 0 || asksForRemoval(before.prompt))
    return isMeant ? this.travel('undo') : null
  }

  /**
   * "Undo the roof": the request that it names is taken back, with those after it, which are answered to be done again.
   * Null where it names none, or where the user has changed something since.
   */
  private undoNamed(prompt: string): { label: string; again: string } | null {
    const { model } = this.editor
    const changes = this.store.getState().exchanges.filter(({ revision }) => revision !== undefined)
    const at = changes.findLastIndex((exchange) => undoesNamed(prompt, exchange.prompt))
    const meant = at < 0 ? [] : changes.slice(at)
    if (meant.length === 0 || meant.length > MOST_REDONE || !this.isUntouched(meant.at(-1)!)) return null
    for (const [i, exchange] of meant.toReversed().entries()) {
      if (model.undoLabel === undoLabelOf(exchange.prompt)) this.travel('undo')
      else {
        for (let undone = i; undone > 0; undone--) this.travel('redo')
        return null
      }
    }
    const [named, ...later] = meant.map((exchange) => exchange.prompt)
    const again = [withoutPart(prompt, named!), ...later].filter(Boolean).join('. ')
    return { label: undoLabelOf(named!), again }
  }

  /** Of the last requests, those that changed something. */
  private undoSeveral(count: number): Ending {
    const asked = this.store.getState().exchanges.slice(0, -1).slice(-count)
    const changes = asked.filter(({ revision }) => revision !== undefined).length
    const labels: string[] = []
    for (let left = changes || count; left > 0 && this.editor.model.undoLabel !== null; left--) {
      labels.push(this.editor.model.undoLabel)
      this.travel('undo')
    }
    if (labels.length === 0) return { status: 'done', message: tAiBox('nothingToUndo') }
    return { status: 'done', message: tAiBox('undoneSeveral', { labels: labels.map(quoteName).join(', ') }) }
  }

  private travel(way: 'undo' | 'redo'): Ending {
    const { model } = this.editor
    const label = way === 'undo' ? model.undoLabel : model.redoLabel
    if (label === null) return { status: 'done', message: tAiBox('nothingToUndo') }
    this.keepPick(() => {
      this.editor.cancelOperation()
      const stood = new Set(model.root.instances.keys())
      model[way]()
      const back = Array.from(model.root.instances.keys()).filter((id) => !stood.has(id))
      if (back.length > 0) selectInstances(this.editor, back) // "put it back", then "a bit smaller"
    })
    return way === 'undo' ? undone(label) : { status: 'done', message: tAiBox('redone', { label }) }
  }

  /** Null when the service has to answer. */
  private answerHere({ exchange, target }: Turn): Ending | null {
    const { prompt, model } = exchange
    const before = model.revision
    const answer = tryLocalAiAnswer(model, prompt, target, { goesOn: this.lastRequest() !== undefined })
    if (!answer) return null
    const { message, report } = answer
    if (answer.target !== undefined) setWandTarget(this.editor, answer.target)
    if (report.applied === 0) return { status: report.errors.length > 0 ? 'error' : 'done', message }
    return { status: 'done', message, report, ...changeSince(model, before) }
  }

  private async copyBuilding(turn: Turn, building: BuildingRecord): Promise<Ending> {
    const { id, prompt, model } = turn.exchange
    const { refuse, remove } = replicaSiteDecision(model, building, prompt)
    if (refuse !== null) return { status: 'done', message: refuse }
    this.update(id, { phase: 'build' })
    await this.clock.painted()
    if (!this.isOpen(turn)) return cancelled()
    const message = runReplica(this.editor, building, prompt, remove)
    const report = { ...emptyExecutionReport(), applied: 1, created: 1 }
    return { status: 'done', message, report, revision: model.revision }
  }

  private send(turn: Turn, prompt = turn.exchange.prompt, history = this.history()): Promise<Ending> {
    const { id, mode } = turn.exchange
    const scene = buildAiContext(this.editor, turn.target)
    const request: AiRequest = {
      prompt,
      mode,
      schemaVersion: 2,
      requestId: crypto.randomUUID(),
      context: {
        ...scene,
        made: this.madeEarlier(),
        gone: this.goneSince(scene),
        houses: this.housesAsked(),
      },
      history,
    }
    this.sent.set(id, { ...turn, request, scene })
    this.update(id, { requestId: request.requestId, startedAt: this.clock.now(), phase: 'read' })
    return this.request(turn, request, { retries: 1 })
  }

  /** What the answers of this conversation made, and still stands. */
  private madeEarlier(): string[] {
    const made = this.store.getState().exchanges.flatMap(({ report }) => report?.made ?? [])
    return made.filter((id) => this.editor.model.root.instances.has(id))
  }

  /** What the last request took away, or elsewhere: "put a bench there instead" is said of its place. */
  private goneSince(now: AiContext): AiObject[] {
    const { id = '', report } = this.lastRequest() ?? {}
    const { scene, exchange } = this.sent.get(id) ?? {}
    if (!scene || exchange?.model !== this.editor.model) return []
    const lines = report?.goneLines ?? {} // maybe one side of a hedge that stands
    return scene.objects
      .filter(({ ref, bbox }) => {
        const there = now.objects.find((object) => object.ref === ref)?.bbox.min
        const isMoved = there && Math.hypot(there[0] - bbox.min[0], there[1] - bbox.min[1]) > MOVED
        return !there || isMoved || ref in lines
      })
      .map((object) => ({ ...object, bbox: scene.alongHouse?.boxes[object.ref] ?? object.bbox }))
  }

  /** How the houses of this conversation were asked for, by their ids: a change to one leaves all else as it was. */
  private housesAsked(): Record<string, AiAction> {
    return Object.assign({}, ...this.store.getState().exchanges.map(({ report }) => report?.houses))
  }

  /** Other documents are left out: "make it bigger" must not mean a house of another project. */
  private history(): AiRequest['history'] {
    return this.store
      .getState()
      .exchanges.filter((exchange) => exchange.model === this.editor.model && isOver(exchange))
      .slice(-HISTORY_EXCHANGES)
      .flatMap(({ prompt, message = '' }) => [
        { role: 'user', content: prompt },
        { role: 'assistant', content: message },
      ])
  }

  private async request(turn: Turn, request: AiRequest, { retries }: { retries: number }): Promise<Ending> {
    const { id } = turn.exchange
    const stopReading = this.clock.after(READING_MS, () => {
      if (this.turn === turn && this.find(id)?.phase === 'read') this.update(id, { phase: 'compose' })
    })
    try {
      let answer = await this.ask(request)
      for (let left = retries; left > 0 && this.isOpen(turn) && wasCutOff(answer); left--)
        answer = await this.ask(request)
      if (!this.isOpen(turn)) return cancelled()
      if (answer.ok)
        return await this.answerAfter(turn, answer.data, await this.applyAiReply(turn, answer.data))
      return answer.code === 'CANCELLED' ? cancelled() : { status: 'error', message: answer.error }
    } finally {
      stopReading()
    }
  }

  /** "Plant three birches. How many trees is that?": what was asked of the result is answered once it stands. */
  private async answerAfter(turn: Turn, { question }: AiReply, ending: Ending): Promise<Ending> {
    const { request } = this.sent.get(turn.exchange.id) ?? {}
    if (!request || !question || ending.status === 'cancelled') return ending
    const [requestId, context] = [crypto.randomUUID(), buildAiContext(this.editor, turn.target)]
    const history = [...request.history, { role: 'user' as const, content: request.prompt }]
    const answer = await this.ask({ ...request, requestId, context, history, mode: 'ask', prompt: question })
    return { ...ending, message: `${ending.message} ${answer.ok ? answer.data.message : answer.error}` }
  }

  private ask(request: AiRequest): Promise<ApiResult<AiReply>> {
    if (!this.bridge) throw new Error(tAiBox('unreadable'))
    return this.bridge.command(request)
  }

  private async applyAiReply(turn: Turn, reply: unknown): Promise<Ending> {
    if (!isReply(reply)) return { status: 'error', message: tAiBox('unreadable') }
    const { exchange, target } = turn
    const { id, mode, prompt, model } = exchange
    if (mode === 'ask' || reply.actions.length === 0) return { status: 'done', message: reply.message }
    this.update(id, { phase: 'build' })
    await this.clock.painted()
    if (!this.isOpen(turn)) return cancelled()
    const earlier = this.store.getState().exchanges.slice(0, -1)
    const options = {
      prompt: withEarlier(
        this.sent.get(id)?.request.prompt ?? prompt,
        earlier.map((exchange) => exchange.prompt),
        { isAnswer: ASKS_BACK.test(earlier.at(-1)?.message ?? '') },
      ),
      justMade: earlier.findLast(({ report }) => report && report.made.length > 0)?.report?.made,
      madeEarlier: this.madeEarlier(),
      goneLines: this.lastRequest()?.report?.goneLines,
      target: target && revalidateWandTarget(model, target),
    }
    const losses = lossesOfActions(this.editor, reply.actions, options)
    if (losses.length > 0 && !((await this.confirm(losses)) && this.isOpen(turn))) return cancelled()
    const before = model.revision
    const report = executeActions(this.editor, reply.actions, undoLabelOf(prompt), options)
    if (report.applied > 0 && reply.actions.some((action) => action?.type === 'house'))
      trackEvent('house_built', { source: 'ai' })
    return { ...replyEnding(reply, report), ...changeSince(model, before) }
  }

  private confirm(losses: readonly Loss[]): Promise<boolean> {
    return new Promise((answer) => this.editor.openDialog('rebuild', { losses, answer }))
  }
}

/** Also where nothing came of it: "turn the bench", which stands so already, then "put it under the oak". */
const isOver = ({ status, report }: AiExchange) => status === 'done' || report !== undefined

const undone = (label: string): Ending => ({
  status: 'done',
  message: tAiBox('undone', { label, keys: formatShortcut('⇧⌘Z') }),
})

/** What was refused can't be taken back, and the step before it may be a whole day's work. */
const stepLeft = (label: string): Ending => ({
  status: 'done',
  message: tAiBox('stepLeft', { label, keys: formatShortcut('⌘Z') }),
})

const builtHouse = (exchange?: AiExchange) => Object.keys(exchange?.report?.houses ?? {}).length > 0

const cancelled = (): Ending => ({ status: 'cancelled', message: tAiBox('cancelled') })

function explain(prompt: string): Ending | null {
  const message = explainWithoutChange(prompt)
  return message === null ? null : { status: 'done', message }
}

/** "And the table?", after a bench that was moved; null for a real question. */
function withoutMark(prompt: string): string | null {
  const [, said] = /^((?:et|and)\s.+?)\s*\?+$/i.exec(prompt) ?? []
  return said && !isQuestion(said) ? said : null
}

/** A camera that moved, or a selection, is no change that could be undone. */
const changeSince = ({ revision }: Model, before: number) => (revision > before ? { revision } : {})

const isReply = (reply: unknown): reply is AiReply =>
  isRecord(reply) && Array.isArray(reply.actions) && typeof reply.message === 'string'
