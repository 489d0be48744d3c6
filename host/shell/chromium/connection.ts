/** The host's end of one connection to the page: calls come in, answers and events go out. */
import type { WebSocket } from 'ws'
import { createDecoder, encode } from '../wire'
import type { Incoming, Outgoing } from './protocol'

export type Answerer = (channel: string, args: unknown[]) => unknown

export class Connection {
  /** `beforeEach` runs before each answer and event, so that what it sends arrives first. */
  constructor(
    private readonly socket: WebSocket,
    private readonly answer: Answerer,
    private readonly beforeEach: () => void = () => {},
  ) {
    const decode = createDecoder((message) => this.receive(message as Outgoing))
    socket.on('message', (data) => decode(data as Buffer))
    socket.on('error', () => socket.terminate()) // an invalid WebSocket frame
  }

  isOpen() {
    return this.socket.readyState === this.socket.OPEN
  }

  emit(event: string, ...payload: unknown[]) {
    this.beforeEach()
    this.send({ event, payload })
  }

  send(message: Incoming) {
    if (this.isOpen()) for (const part of encode(message)) this.socket.send(part)
  }

  private async receive({ id, channel, args }: Outgoing) {
    try {
      const answer = await this.answer(channel, args)
      this.beforeEach()
      this.send({ id, answer })
    } catch (error) {
      this.send({ id, refused: error instanceof Error ? error.message : String(error) })
    }
  }
}
