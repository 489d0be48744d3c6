import { beforeEach, describe, expect, type Mock, test, vi } from 'vitest'
import type { ApiResult } from '../../../shared/bridge/results'
import type { ProjectListEntry } from '../../../shared/files'
import { type BridgeMethods, createFakeHost, type FakeHost, succeed } from '../../bridge/fake'
import { setLanguage } from '../../i18n/language'
import { applyTypography } from '../../i18n/typography'
import type { OpenEditor } from '../../store/types'
import { formatSize, nameProblem } from './labels'
import { createProjectsFlow, matchesSearch, type ProjectsFlow, type ProjectsWorld } from './projectsFlow'

const VILLA: ProjectListEntry = {
  path: '/home/ana/Tavelin/Villa.tavelin',
  name: 'Villa Éole',
  updatedAt: '2026-03-01T10:00:00.000Z',
  thumbnail: null,
  sizeBytes: 1000,
}
const COPY = {
  id: 'p_abcdefgh',
  name: 'Villa',
  thumbnail: null,
  uploadedAt: VILLA.updatedAt,
  sizeBytes: 1000,
}
const CLOUD = { items: [COPY], usedBytes: 1000, quotaBytes: 5000 }
const fail = async (error: string, code?: string): Promise<ApiResult<never>> => ({
  ok: false,
  error,
  ...(code && { code }),
})

let host: FakeHost
let flow: ProjectsFlow
let steps: string[]
let open: Mock<ProjectsWorld['open']>
let toast: Mock<ProjectsWorld['toast']>
let editor: Pick<OpenEditor, 'docInfo' | 'newDocument' | 'relocate'>

function start(methods: BridgeMethods = {}) {
  host = createFakeHost({
    projects: { list: () => succeed([VILLA]), ...methods.projects },
    cloud: { list: () => succeed(CLOUD), links: () => succeed({ [VILLA.path]: COPY.id }), ...methods.cloud },
  })
  steps = []
  open = vi.fn(() => void steps.push('open'))
  toast = vi.fn()
  editor = {
    docInfo: { name: 'Villa', path: VILLA.path.toUpperCase() },
    newDocument: vi.fn(),
    relocate: vi.fn(),
  }
  flow = createProjectsFlow({
    bridge: host.bridge,
    open,
    toast,
    editor: () => editor as OpenEditor,
    flushEditor: async () => steps.push('save'),
  })
}
const state = () => flow.store.getState()

beforeEach(() => start())

describe('lists', () => {
  test('a failure keeps the projects shown before and hides the cloud', async () => {
    let unreachable = false
    start({
      projects: { list: () => (unreachable ? fail('Dossier illisible') : succeed([VILLA])) },
      cloud: { list: () => (unreachable ? fail('Hors ligne', 'OFFLINE') : succeed(CLOUD)) },
    })
    await flow.reload()
    expect(state()).toMatchObject({ projects: [VILLA], cloud: CLOUD, links: { [VILLA.path]: COPY.id } })
    unreachable = true
    await flow.reload()
    expect(state()).toMatchObject({ projects: [VILLA], listError: 'Dossier illisible', cloud: null })
  })

  test('two projects of one name go by their files, as a copy retrieved from the cloud does', async () => {
    const copy = { ...VILLA, path: '/home/ana/Tavelin/Villa Éole (cloud).tavelin' }
    const other = { ...VILLA, path: '/home/ana/Tavelin/Mas.tavelin', name: 'Mas de Zoé' }
    start({ projects: { list: () => succeed([copy, VILLA, other]) } })
    await flow.reload()
    expect(state().projects?.map(({ name }) => name)).toEqual(['Villa Éole (cloud)', 'Villa', 'Mas de Zoé'])
  })

  test('searching ignores letter case and blanks around', () => {
    expect(['', '  ', ' éole ', 'VILLA'].map((query) => matchesSearch(VILLA, query))).toEqual(
      Array(4).fill(true),
    )
    expect(matchesSearch(VILLA, 'chalet')).toBe(false)
  })
})

describe('cloud', () => {
  test.each([
    { name: 'sent', answer: () => succeed({ id: COPY.id, uploadedAt: '' }), tone: 'success' },
    { name: 'put off by the user', answer: () => fail('Choix reporté', 'CANCELLED'), tone: 'info' },
    { name: 'too large', answer: () => fail('Trop volumineux', 'QUOTA'), tone: 'error' },
  ])('$name: one toast, and the lists are read again', async ({ answer, tone }) => {
    start({ cloud: { upload: answer } })
    const sending = flow.sendToCloud(VILLA)
    expect(state().busyKey).toBe(VILLA.path)
    await sending
    expect(toast).toHaveBeenCalledExactlyOnceWith(expect.any(String), tone)
    expect(state()).toMatchObject({ busyKey: null, projects: [VILLA] })
  })

  test('the open document is saved before a copy is fetched over its file', async () => {
    start({
      cloud: {
        download() {
          steps.push('download')
          return succeed(VILLA.path)
        },
      },
    })
    await flow.openCloudCopy(COPY)
    expect(steps).toEqual(['save', 'download', 'open'])
    expect(open).toHaveBeenCalledWith({ kind: 'file', path: VILLA.path })
  })
})

describe('the project that is open in the editor', () => {
  test('goes with its file to the bin', async () => {
    await flow.trash(VILLA)
    expect(editor.newDocument).toHaveBeenCalledWith('Sans titre')
    await flow.trash({ ...VILLA, path: '/elsewhere.tavelin' })
    expect(editor.newDocument).toHaveBeenCalledOnce()
  })

  test('stays when the bin refuses it', async () => {
    start({ projects: { trash: () => fail('Accès refusé') } })
    await flow.trash(VILLA)
    expect(editor.newDocument).not.toHaveBeenCalled()
    expect(toast).toHaveBeenCalledWith('Accès refusé', 'error')
  })

  test('follows its new name; a refusal is told beside the field', async () => {
    start({
      projects: { rename: (_path, name) => (name.trim() ? succeed('/new.tavelin') : fail('Nom invalide')) },
    })
    expect(await flow.rename(VILLA, ' Chalet ')).toBeNull()
    expect(editor.relocate).toHaveBeenCalledWith('/new.tavelin', 'Chalet')
    expect(await flow.rename(VILLA, ' ')).toBe('Nom invalide')
  })
})

test('sizes and names', () => {
  const sizes = [0, 5000, 1.5 * 1024 ** 2, 1024 ** 3]
  expect(sizes.map(formatSize)).toEqual(['0 Mo', '0,1 Mo', '1,5 Mo', '1 Go'].map(applyTypography))
  expect(['Villa', 'a:b', 'a|b', 'a\\b'].map((name) => nameProblem(name) === null)).toEqual([
    true,
    false,
    false,
    false,
  ])
  setLanguage('en')
  expect(formatSize(5000)).toBe('0.1 MB')
  setLanguage('fr')
})
