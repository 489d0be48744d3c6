// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import {
  type BridgeMethods,
  createFakeHost,
  FAKE_ACCOUNT,
  FAKE_SETTINGS,
  FAKE_USER,
  type FakeHost,
  succeed,
} from '../../bridge/fake'
import { setLanguage } from '../../i18n/language'
import { appStore } from '../../store/appStore'
import { getWheelNavigation } from '../../store/wheelNavigation'
import { AccountSection } from '../account/AccountSection'
import { SignInScreen } from '../auth/SignInScreen'
import { ProjectsSection } from '../projects/ProjectsSection'
import { SettingsSection } from '../settings/SettingsSection'
import { SupportSection } from '../support/SupportSection'

const INITIAL = appStore.getState()
let host: FakeHost

const settle = () => act(async () => {})
const press = async (name: string | RegExp) => {
  fireEvent.click(screen.getByRole('button', { name }))
  await settle()
}
const type = (label: string | RegExp, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } })

async function show(Section: () => React.ReactNode, methods: BridgeMethods = {}) {
  host = createFakeHost(methods)
  window.tavelin = host.bridge
  render(<Section />)
  await settle()
}

const toasts = () => appStore.getState().toasts.map(({ message }) => message)

beforeEach(() => appStore.setState({ ...INITIAL, user: FAKE_USER }, true))
afterEach(() => {
  cleanup()
  setLanguage('fr')
  vi.useRealTimers()
})

test('signing in with a password, from the keyboard', async () => {
  await show(SignInScreen, { auth: { login: () => succeed({ user: FAKE_USER }) } })
  await press('Utiliser un mot de passe')
  const email = screen.getByLabelText('E-mail')
  expect(document.activeElement).toBe(email)
  type('E-mail', 'ana@exemple.fr')
  type('Mot de passe', 'une phrase')
  fireEvent.submit(email)
  await settle()
  expect(host.callsOf('auth.login')).toEqual([['ana@exemple.fr', 'une phrase']])
  expect(appStore.getState()).toMatchObject({ screen: 'home', user: FAKE_USER })
})

describe('projects', () => {
  const project = {
    path: '/Villa.tavelin',
    name: 'Villa',
    updatedAt: '2026-03-01T10:00:00Z',
    thumbnail: null,
    sizeBytes: 1,
  }

  test('a new project needs a name that every disk takes', async () => {
    await show(ProjectsSection)
    await press(/^Projet vierge/)
    type('Nom du projet', 'a/b')
    await press('Créer')
    expect(appStore.getState().openRequest).toBeNull()
    type(/^Nom du projet/, ' ')
    await press('Créer')
    expect(appStore.getState().openRequest).toEqual({
      kind: 'new',
      name: 'Nouveau projet',
      template: 'vierge',
    })
  })

  test('the menu of a card renames, and the dialog stays while the name is refused', async () => {
    await show(ProjectsSection, {
      projects: {
        list: () => succeed([project]),
        rename: async () => ({ ok: false, error: 'Un projet porte déjà ce nom' }),
      },
    })
    await press('Actions')
    fireEvent.click(screen.getByRole('menuitem', { name: 'Renommer' }))
    type('Nouveau nom', 'Chalet')
    await press('Renommer')
    expect(screen.getByRole('dialog').textContent).toContain('Un projet porte déjà ce nom')
    expect(screen.queryByRole('menu')).toBeNull()
  })

  test('after a renaming the keyboard is on the card of the new name', async () => {
    let file = project
    await show(ProjectsSection, {
      projects: {
        list: () => succeed([file]),
        rename: (_path, name) => {
          file = { ...project, path: `/${name}.tavelin`, name }
          return succeed(file.path)
        },
      },
    })
    await press('Actions')
    fireEvent.click(screen.getByRole('menuitem', { name: 'Renommer' }))
    type('Nouveau nom', 'Chalet')
    await press('Renommer')
    expect(document.activeElement).toBe(screen.getByRole('button', { name: /^Chalet/ }))
  })

  test('a cloud copy that arrives after the user has signed out opens nothing', async () => {
    let arrive = () => {}
    const copy = { ...project, id: 'p_abcdefgh', uploadedAt: project.updatedAt }
    await show(ProjectsSection, {
      cloud: {
        list: () => succeed({ items: [copy], usedBytes: 1, quotaBytes: 0 }),
        download: () =>
          new Promise((resolve) => {
            arrive = () => resolve({ ok: true, data: project.path })
          }),
      },
    })
    appStore.setState({ screen: 'home' })
    await press(/^Villa/)
    expect(host.callsOf('cloud.download')).toEqual([[copy.id]])
    await act(() => appStore.getState().logout())
    arrive()
    await settle()
    expect(appStore.getState()).toMatchObject({ screen: 'auth', openRequest: null })
  })

  test('without the cloud, nothing speaks of it', async () => {
    const list = async () => ({ ok: false as const, error: 'Hors ligne', code: 'OFFLINE' })
    await show(ProjectsSection, { projects: { list: () => succeed([project]) }, cloud: { list } })
    await press('Actions')
    expect(document.body.textContent).not.toMatch(/cloud/i)
  })
})

describe('account', () => {
  test('a name is saved trimmed, and only when it differs', async () => {
    await show(AccountSection)
    const save = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Enregistrer' })
    type('Prénom', 'Ana ')
    expect(save().disabled).toBe(false)
    type('Prénom', 'Ana')
    expect(save().disabled).toBe(true)
    type('Prénom', ' Zoé ')
    await press('Enregistrer')
    expect(host.callsOf('account.update')).toEqual([[{ firstName: 'Zoé', lastName: 'Morel' }]])
    type('Prénom', 'Ana ')
    save().focus()
    await press('Enregistrer')
    expect(save().disabled).toBe(true)
    expect(document.activeElement).toBe(screen.getByLabelText('Prénom'))
  })

  test('an account without a password is not asked for one', async () => {
    await show(AccountSection, { account: { get: () => succeed({ ...FAKE_ACCOUNT, passwordSet: false }) } })
    await press('Mot de passe')
    expect(screen.queryByLabelText('Mot de passe actuel')).toBeNull()
    expect(screen.getByLabelText('Nouveau mot de passe')).toBeTruthy()
  })

  test('the newsletter is asked about once', async () => {
    const newsletter = { asked: false, subscribed: false, consentAt: null }
    await show(AccountSection, { account: { get: () => succeed({ ...FAKE_ACCOUNT, newsletter }) } })
    await press('Non merci')
    expect(host.callsOf('account.setNewsletter')).toEqual([[false, 'prompt']])
    expect(screen.queryByRole('button', { name: 'Non merci' })).toBeNull()
    expect(document.activeElement).toBe(
      screen.getByRole('switch', { name: 'Nouveautés et offres par e-mail' }),
    )
  })

  test.each([
    { language: 'en', word: ' delete ', password: 'secret', allowed: true },
    { language: 'en', word: 'Supprimer', password: 'secret', allowed: true },
    { language: 'fr', word: 'delete', password: 'secret', allowed: false },
    { language: 'fr', word: 'SUPPRIMER', password: '', allowed: false },
    { language: 'fr', word: 'SUPPRIMER', password: null, allowed: true },
  ] as const)(
    'deletion with "$word", password $password ($language)',
    async ({ language, word, password, allowed }) => {
      setLanguage(language)
      await show(AccountSection, {
        account: { get: () => succeed({ ...FAKE_ACCOUNT, passwordSet: password !== null }) },
      })
      await press(/Supprimer mon compte…|Delete my account…/)
      if (password !== null) type(/^(Mot de passe|Password)$/, password)
      type(/^(Tapez|Type)/, word)
      await press(/Supprimer définitivement|Delete permanently/)
      expect(host.callsOf('account.deleteAccount')).toEqual(
        allowed ? [[{ confirm: 'SUPPRIMER', ...(password && { password }) }]] : [],
      )
      if (allowed) expect(appStore.getState()).toMatchObject({ user: null, screen: 'auth' })
    },
  )

  test('a short new password is refused here, a wrong current one by the service', async () => {
    await show(AccountSection, {
      account: { changePassword: async () => ({ ok: false, error: 'Mot de passe incorrect.' }) },
    })
    await press('Mot de passe')
    type('Nouveau mot de passe', '1234567')
    await press('Changer')
    expect(host.callsOf('account.changePassword')).toEqual([])
    type(/^Nouveau mot de passe/, '12345678')
    await press('Changer')
    expect(screen.getByRole('dialog').textContent).toContain('Mot de passe incorrect.')
  })
})

describe('settings', () => {
  test('a change shows once the host has stored it', async () => {
    await show(SettingsSection)
    await press('Pavé tactile')
    expect(host.callsOf('settings.update')).toEqual([[{ wheelNavigation: 'trackpad' }]])
    expect(getWheelNavigation()).toBe('trackpad')
    expect(document.body.textContent).toContain('pincer')
    await press('10')
    expect(document.body.textContent).toContain('toutes les 10 minutes')
  })

  test('a refused change leaves everything as it was', async () => {
    const update = async () => ({ ok: false as const, error: 'Disque plein' })
    await show(SettingsSection, { settings: { get: () => succeed(FAKE_SETTINGS), update } })
    await press('mm')
    expect(screen.getByRole('button', { name: 'cm' }).getAttribute('aria-pressed')).toBe('true')
    expect(toasts()).toContain('Disque plein')
  })

  test('the language changes at once, here as well', async () => {
    let language: 'fr' | 'en' = 'fr'
    await show(SettingsSection, {
      i18n: { lang: () => language },
      settings: {
        get: () => succeed(FAKE_SETTINGS),
        update(patch) {
          language = 'en'
          return succeed({ ...FAKE_SETTINGS, ...patch })
        },
      },
    })
    await press('English')
    expect(screen.getByRole('heading', { level: 1 }).textContent).toBe('Preferences')
  })
})

describe('support', () => {
  const message = {
    from: 'user',
    message: 'Comment changer les tuiles ?',
    at: '2026-03-01T10:00:00Z',
  } as const
  const ticket = {
    id: 't1',
    subject: 'Toit',
    status: 'open',
    category: 'shipping', // unknown here
    updatedAt: message.at,
    messages: [message],
  } as const

  test('Enter twice sends a reply once, and what is typed meanwhile stays', async () => {
    let arrive = (_answer: { ok: true; data: null }) => {}
    const reply = () =>
      new Promise<{ ok: true; data: null }>((resolve) => {
        arrive = resolve
      })
    const closed = { ...ticket, id: 't2', subject: 'Garage', status: 'closed' } as const
    const items = [
      { ...ticket, messages: [...ticket.messages] },
      { ...closed, messages: [] },
    ]
    await show(SupportSection, { support: { list: () => succeed({ items }), reply } })
    await press(/^Garage/)
    expect(screen.queryByLabelText('Votre réponse')).toBeNull()
    await press(/^Toit/)
    expect(screen.getByRole('region', { name: 'Toit' }).textContent).toContain('Autre')
    const field = screen.getByLabelText<HTMLInputElement>('Votre réponse')
    type('Votre réponse', '  ')
    fireEvent.submit(field)
    type('Votre réponse', ' Merci ')
    fireEvent.submit(field)
    fireEvent.submit(field)
    expect(host.callsOf('support.reply')).toEqual([['t1', 'Merci']])
    type('Votre réponse', 'Encore ceci')
    await act(async () => arrive({ ok: true, data: null }))
    expect(field.value).toBe('Encore ceci')
    fireEvent.submit(field)
    arrive({ ok: true, data: null })
    for (let i = 0; i < 20; i += 1) await Promise.resolve() // the answer is here, and nothing drawn since
    fireEvent.submit(field)
    await settle()
    expect(host.callsOf('support.reply')).toHaveLength(2)
    expect(field.value).toBe('')
  })

  test('a request needs a few words, and one refused by the service keeps them', async () => {
    const create = async () => ({ ok: false as const, error: 'Trop de demandes.' })
    await show(SupportSection, { support: { create } })
    await press('Nouvelle demande')
    type('Sujet', 'Le toit')
    type('Message', 'Trop peu ')
    await press('Envoyer')
    expect(host.callsOf('support.create')).toEqual([])
    type(/^Message/, ' Dix lettres ')
    await press('Envoyer')
    expect(host.callsOf('support.create')).toEqual([['Le toit', 'Dix lettres', 'question']])
    expect(screen.getByRole('alert').textContent).toBe('Trop de demandes.')
    await press('Annuler')
    await press('Nouvelle demande')
    expect(screen.getByLabelText<HTMLInputElement>('Sujet').value).toBe('Le toit')
  })
})
