/** Signing in: by password, by a code sent by e-mail, with a new account or a new password. */
import type { FastifyInstance } from 'fastify'
import type { SignInProviders } from '../../shared/tavelin-api'
import { Failure, languageOf, RateLimited } from '../failures'
import { email, fieldsOf, newPassword, text } from '../fields'
import type { PasswordHash } from '../passwords'
import type { Service } from '../service'
import { type Account, newId } from '../store'

const PROVIDERS: Required<SignInProviders> = { password: true, emailCode: true, google: false, apple: false }

export function authRoutes(app: FastifyInstance, { store, sessions, codes, passwords, now }: Service) {
  const failedLogIns = new FailedLogIns(now)

  const accountOf = (address: string) => store.accounts.all().find((account) => account.email === address)

  /** Null when the address has an account already, also one that is being made at this moment. */
  function createAccount(
    wanted: Pick<Account, 'email' | 'firstName' | 'lastName' | 'password'>,
    news: boolean,
  ) {
    return store.turns.run(wanted.email, async () => {
      if (accountOf(wanted.email)) return null
      const createdAt = new Date(now()).toISOString()
      const newsletter = { asked: news, subscribed: news, consentAt: news ? createdAt : null }
      return store.accounts.save({ id: newId(), ...wanted, createdAt, newsletter, sessions: {} })
    })
  }

  function refuseSuspended(account: Account) {
    if (account.suspended) throw new Failure('SUSPENDED')
  }

  app.get('/auth/providers', async () => PROVIDERS)

  app.post('/auth/login', async (request) => {
    const fields = fieldsOf(request)
    const address = typeof fields.email === 'string' ? fields.email.trim().toLowerCase() : ''
    const password = typeof fields.password === 'string' ? fields.password : ''
    failedLogIns.count(address)
    const account = accountOf(address)
    if (!(await passwords.matches(password, account?.password)) || !account)
      throw new Failure('BAD_CREDENTIALS')
    failedLogIns.forget(address)
    refuseSuspended(account)
    return sessions.open(account.id, { edit: (current) => sameAs(account.password, current) })
  })

  app.post('/auth/register', async (request) => {
    const fields = fieldsOf(request)
    const wanted = {
      email: email(fields),
      firstName: text(fields, 'firstName', { min: 1, max: 60 }),
      lastName: text(fields, 'lastName', { min: 1, max: 60 }),
    }
    const password = await passwords.hash(newPassword(fields, 'password'))
    const account = await createAccount({ ...wanted, password }, fields.newsletter === true)
    if (!account) throw new Failure('EMAIL_TAKEN')
    return sessions.open(account.id)
  })

  app.post('/auth/email-code', async (request) => {
    await codes.send({
      purpose: 'signIn',
      email: email(fieldsOf(request)),
      language: languageOf(request),
    })
    return {}
  })

  app.post('/auth/email-code/verify', async (request) => {
    const fields = fieldsOf(request)
    const address = email(fields)
    const names = {
      firstName: text(fields, 'firstName', { max: 60 }),
      lastName: text(fields, 'lastName', { max: 60 }),
    }
    await codes.use('signIn', address, fields.code)
    const news = fields.newsletter === true
    const created = await createAccount({ email: address, ...names, password: null }, news)
    const account = created ?? accountOf(address)
    if (!account) throw new Failure('CODE_EXPIRED') // deleted at this very moment
    refuseSuspended(account)
    const subscribe = (current: Account): Account =>
      news && !current.newsletter.subscribed
        ? {
            ...current,
            newsletter: { asked: true, subscribed: true, consentAt: new Date(now()).toISOString() },
          }
        : current
    return { ...(await sessions.open(account.id, { edit: subscribe })), created: created !== null }
  })

  app.post('/auth/password/forgot', async (request) => {
    const address = email(fieldsOf(request))
    await codes.send({
      purpose: 'reset',
      email: address,
      language: languageOf(request),
      account: accountOf(address) !== undefined,
    })
    return {}
  })

  app.post('/auth/password/reset', async (request) => {
    const fields = fieldsOf(request)
    const address = email(fields)
    const chosen = newPassword(fields, 'password')
    await codes.use('reset', address, fields.code)
    const account = accountOf(address)
    if (!account) throw new Failure('BAD_CODE')
    refuseSuspended(account)
    const password = await passwords.hash(chosen)
    failedLogIns.forget(address)
    return sessions.open(account.id, { endOthers: true, edit: (current) => ({ ...current, password }) })
  })

  app.post('/auth/refresh', async (request) => {
    const { id, account } = sessions.of(request)
    return sessions.open(account.id, { session: id })
  })

  // A browser sign-in needs a provider that knows this service's public address: it has none.
  const notOffered = async () => {
    throw new Failure('NOT_OFFERED')
  }
  app.post('/auth/oauth/start', notOffered)
  app.get('/auth/oauth/poll', notOffered)
  app.post('/auth/oauth/claim', notOffered)
}

/** Checking a password takes a while, and it may have been changed in the meantime. */
function sameAs(checked: PasswordHash | null, current: Account) {
  if (current.password?.hash !== checked?.hash) throw new Failure('BAD_CREDENTIALS')
  return current
}

/** Ten wrong passwords for one address in a quarter of an hour, then a pause. */
class FailedLogIns {
  private readonly byAddress = new Map<string, number[]>()

  constructor(private readonly now: () => number) {}

  /** Counts each attempt as failed until `forget` says otherwise, so that many at once count too. */
  count(address: string) {
    const now = this.now()
    const since = now - 15 * 60_000
    for (const [each, times] of this.byAddress) {
      const recent = times.filter((at) => at > since && at <= now) // the clock may have been ahead
      if (recent.length > 0) this.byAddress.set(each, recent)
      else this.byAddress.delete(each)
    }
    const times = this.byAddress.get(address) ?? []
    if (times.length >= 10) throw new RateLimited(Math.ceil((times[0]! - since) / 1000))
    this.byAddress.set(address, [...times, now])
  }

  forget(address: string) {
    this.byAddress.delete(address)
  }
}
