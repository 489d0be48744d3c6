/**
 * Six-digit codes sent by e-mail, each bound to its address and purpose.
 *
 * There is no mail server here: a message is a text file in the private outbox, which goes when its
 * code is used, replaced or out of date. The console names the file, never the code.
 */
import { createHmac, randomInt, timingSafeEqual } from 'node:crypto'
import { rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { Failure, RateLimited, type Sentence } from './failures'
import { type EmailedCode, newId, type Store } from './store'

const MINUTE = 60_000
const VALID = 10 * MINUTE
const ATTEMPTS = 5
const PAUSE = 25_000 // the application offers to send again after 30 s
const PER_HOUR = 6

const MESSAGES = {
  signIn: {
    fr: 'Votre code de connexion à Tavelin : {code}\nIl est valable 10 minutes.',
    en: 'Your Tavelin login code: {code}\nIt is valid for 10 minutes.',
  },
  reset: {
    fr: 'Votre code pour choisir un nouveau mot de passe Tavelin : {code}\nIl est valable 10 minutes.',
    en: 'Your code to choose a new Tavelin password: {code}\nIt is valid for 10 minutes.',
  },
} satisfies Record<string, Sentence>

const NO_ACCOUNT: Sentence = {
  fr: 'Un nouveau mot de passe Tavelin a été demandé pour cette adresse, qui n’a pas de compte.',
  en: 'A new Tavelin password was requested for this address, which has no account.',
}

/** Times to come are left out: they were noted while the clock was ahead. */
const withinAnHour = (times: readonly number[], now: number) =>
  times.filter((at) => at > now - 60 * MINUTE && at <= now)

type CodePurpose = keyof typeof MESSAGES

interface CodeRequest {
  purpose: CodePurpose
  email: string
  language: keyof Sentence
  account?: boolean // false: the address is told that it has none; the asker cannot tell
}

export class EmailedCodes {
  constructor(
    private readonly store: Store,
    private readonly now: () => number,
  ) {}

  send({ purpose, email, language, account = true }: CodeRequest): Promise<void> {
    const id = this.keyed(purpose, email)
    return this.store.turns.run(id, async () => {
      const now = this.now()
      const former = this.store.codes.get(id)
      const sentAt = withinAnHour(former?.sentAt ?? [], now)
      const free = Math.max(
        (sentAt.at(-1) ?? 0) + PAUSE,
        sentAt.length < PER_HOUR ? 0 : sentAt[0]! + 60 * MINUTE,
      )
      if (free > now) throw new RateLimited(Math.ceil((free - now) / 1000))

      const code = String(randomInt(1_000_000)).padStart(6, '0')
      const words = (account ? MESSAGES[purpose] : NO_ACCOUNT)[language].replace('{code}', code)
      const message = `${newId()}.txt`
      // in this order, a stop in between leaves no message that nobody would delete
      if (former) await this.deleteMessage(former)
      await this.store.codes.save({
        id,
        hash: this.keyed(id, code),
        expiresAt: now + VALID,
        sentAt: [...sentAt, now],
        attempts: 0,
        used: false,
        message,
      })
      await writeFile(this.messagePath(message), `${email}\n\n${words}\n`, { mode: 0o600, flag: 'wx' })
      console.log(`E-mail written: ${this.messagePath(message)}`)
    })
  }

  /** Takes the code, which serves once; throws when it is not the one that was sent. */
  use(purpose: CodePurpose, email: string, code: unknown): Promise<void> {
    const id = this.keyed(purpose, email)
    return this.store.turns.run(id, async () => {
      const sent = this.store.codes.get(id)
      if (!sent || sent.expiresAt <= this.now() || sent.attempts >= ATTEMPTS)
        throw new Failure('CODE_EXPIRED')
      const given = this.keyed(id, typeof code === 'string' ? code : '')
      const right = !sent.used && timingSafeEqual(Buffer.from(given), Buffer.from(sent.hash))
      await this.store.codes.save(
        right ? { ...sent, used: true, message: null } : { ...sent, attempts: sent.attempts + 1 },
      )
      if (!right) throw new Failure('BAD_CODE')
      await this.deleteMessage(sent)
    })
  }

  /** Deletes expired codes and their messages. */
  async sweep() {
    const now = this.now()
    for (const { id } of this.store.codes.all()) {
      await this.store.turns.run(id, async () => {
        const code = this.store.codes.get(id)
        if (!code || code.expiresAt > now) return
        await this.deleteMessage(code)
        if (withinAnHour(code.sentAt, now).length === 0) await this.store.codes.remove(id)
        else if (code.message) await this.store.codes.save({ ...code, message: null })
      })
    }
  }

  async forget(email: string) {
    for (const purpose of Object.keys(MESSAGES) as CodePurpose[]) {
      const code = this.store.codes.get(this.keyed(purpose, email))
      if (!code) continue
      await this.deleteMessage(code)
      await this.store.codes.remove(code.id)
    }
  }

  private async deleteMessage({ message }: EmailedCode) {
    if (message) await rm(this.messagePath(message), { force: true })
  }

  private messagePath(name: string) {
    return join(this.store.outbox, name)
  }

  private keyed(subject: string, value: string) {
    return createHmac('sha256', this.store.key).update(`${subject}\n${value}`).digest('hex')
  }
}
