/** The host's end of one connection to the page: calls come in, answers and events go out. */
import type { WebSocket } from 'ws'
import { decode, encode } from '../wire'
import type { Incoming, Outgoing } from './page/connection'

export type Answerer = (channel: string, args: unknown[]) => unknown

export class Connection {
  /** `beforeEach` runs before each answer and event, so that what it sends arrives first. */
  constructor(
    private readonly socket: WebSocket,
    private readonly answer: Answerer,
    private readonly beforeEach: () => void = () => {},
  ) {
    socket.on('message', (data) => this.receive(data as Buffer))
    socket.on('error', () => socket.terminate()) // a message that is none of ours
  }

  isOpen() {
    return this.socket.readyState === this.socket.OPEN
  }

  emit(event: string, ...payload: unknown[]) {
    this.beforeEach()
    this.send({ event, payload })
  }

  send(message: Incoming) {
    if (this.isOpen()) this.socket.send(encode(message))
  }

  private async receive(data: Buffer) {
    const { id, channel, args } = decode(data) as Outgoing
    try {
      const answer = await this.answer(channel, args)
      this.beforeEach()
      this.send({ id, answer })
    } catch (error) {
      this.send({ id, refused: error instanceof Error ? error.message : String(error) })
    }
  }
}
