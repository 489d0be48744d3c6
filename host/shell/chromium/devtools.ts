/**
 * Control of the browser over its debugging pipe: JSON messages, each ended by a zero byte. No port is
 * open, so no other program of the computer can join in.
 */
import type { Readable, Writable } from 'node:stream'
import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping.js'
import { entryOf } from '../../../shared/remember'

type Commands = ProtocolMapping.Commands
type Events = ProtocolMapping.Events
type Listener = (params: unknown, sessionId: string | undefined) => void

interface Message {
  id?: number
  method?: string
  params?: unknown
  result?: unknown
  error?: { message: string }
  sessionId?: string
}

export class DevTools {
  private lastId = 0
  private chunks: Buffer[] = []
  private readonly calls = new Map<number, { done(result: unknown): void; fail(error: Error): void }>()
  private readonly listeners = new Map<string, Set<Listener>>()

  constructor(
    private readonly toBrowser: Writable,
    fromBrowser: Readable,
  ) {
    fromBrowser.on('data', (chunk: Buffer) => this.receive(chunk))
    fromBrowser.on('close', () => this.end())
    toBrowser.on('error', () => {}) // the browser has ended, which `close` of the other pipe reports
  }

  /** To the browser, or to a page in its session. */
  send<M extends keyof Commands>(
    sessionId: string | undefined,
    method: M,
    params?: Commands[M]['paramsType'][0],
  ): Promise<Commands[M]['returnType']> {
    const id = ++this.lastId
    return new Promise((done, fail) => {
      this.calls.set(id, { done: done as (result: unknown) => void, fail })
      this.toBrowser.write(`${JSON.stringify({ id, method, params, sessionId })}\0`)
    })
  }

  on<E extends keyof Events>(
    event: E,
    listener: (params: Events[E][0], sessionId: string | undefined) => void,
  ) {
    entryOf(this.listeners, event, () => new Set()).add(listener as Listener)
  }

  /** Chunks are joined only once a message is whole: large ones come in thousands of pieces. */
  private receive(chunk: Buffer) {
    let start = 0
    for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0, start)) {
      this.chunks.push(chunk.subarray(start, end))
      this.dispatch(JSON.parse(Buffer.concat(this.chunks).toString()))
      this.chunks = []
      start = end + 1
    }
    if (start < chunk.length) this.chunks.push(chunk.subarray(start))
  }

  private dispatch({ id, method, params, result, error, sessionId }: Message) {
    if (id === undefined) {
      for (const listener of this.listeners.get(method ?? '') ?? []) listener(params, sessionId)
      return
    }
    const call = this.calls.get(id)
    this.calls.delete(id)
    if (error) call?.fail(new Error(error.message))
    else call?.done(result)
  }

  private end() {
    for (const call of this.calls.values()) call.fail(new Error('The browser has ended.'))
    this.calls.clear()
  }
}
