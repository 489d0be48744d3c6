/**
 * One answer a request, however often it is sent: a broken connection makes the application ask again, and
 * a cancel may come before, during or after the answer.
 */
import { Failure } from '../failures'

type Exchange<Answer> =
  | { state: 'running' | 'done'; since: number; answer: Promise<Answer> }
  | { state: 'cancelled' | 'cancelledEarly'; since: number } // early: before the request had come

export type CancelState = 'done' | 'cancelled' | 'unknown'

const KEPT_FOR_MS = 10 * 60_000

export class Exchanges<Answer> {
  private readonly exchanges = new Map<string, Exchange<Answer>>()

  constructor(private readonly now: () => number) {}

  /** `key` names the user and the request. */
  async answer(key: string, work: () => Answer): Promise<Answer> {
    this.forgetOld()
    const known = this.exchanges.get(key)
    if (known && 'answer' in known) return known.answer
    if (known) {
      this.exchanges.set(key, { state: 'cancelled', since: known.since })
      throw new Failure('CANCELLED')
    }
    const answer = this.work(key, work)
    this.exchanges.set(key, { state: 'running', since: this.now(), answer })
    return answer
  }

  cancel(key: string): CancelState {
    this.forgetOld()
    const known = this.exchanges.get(key)
    if (!known) this.exchanges.set(key, { state: 'cancelledEarly', since: this.now() })
    if (!known || known.state === 'cancelledEarly') return 'unknown'
    if (known.state === 'done') return 'done'
    this.exchanges.set(key, { state: 'cancelled', since: known.since })
    return 'cancelled'
  }

  private async work(key: string, work: () => Answer): Promise<Answer> {
    await new Promise(setImmediate) // a cancel that is already here goes first
    if (this.exchanges.get(key)?.state === 'cancelled') throw new Failure('CANCELLED')
    try {
      const answer = work()
      const exchange = this.exchanges.get(key)
      if (exchange) exchange.state = 'done'
      return answer
    } catch (error) {
      this.exchanges.delete(key) // may be asked again
      throw error
    }
  }

  private forgetOld() {
    for (const [key, { since }] of this.exchanges) {
      if (this.now() - since <= KEPT_FOR_MS) return // the others came later
      this.exchanges.delete(key)
    }
  }
}
