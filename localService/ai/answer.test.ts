/** What the service answers to sentences, in both languages, over its own address. */
import { randomUUID } from 'node:crypto'
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type RunningService, startService } from '../server'
import type { Action } from './build/actions'
import { EMPTY, HOUSE, PICKED_HOUSE } from './testing/scenes'

let folder: string
let service: RunningService
let token: string

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'tavelin-architect-'))
  service = await startService({ folder })
  const email = 'ana@exemple.fr'
  await post('/auth/email-code', { email })
  const [message = ''] = await readdir(join(folder, 'outbox'))
  const code = /\d{6}/.exec(await readFile(join(folder, 'outbox', message), 'utf8'))?.[0]
  token = (await post('/auth/email-code/verify', { email, code })).token
})

afterAll(async () => {
  await service.close()
  await rm(folder, { recursive: true })
})

async function post(route: string, body: object, language = 'fr') {
  const headers = {
    'Content-Type': 'application/json',
    'Accept-Language': language,
    ...(token && { Authorization: `Bearer ${token}` }),
  }
  const answer = await fetch(service.address + route, { method: 'POST', headers, body: JSON.stringify(body) })
  return JSON.parse((await answer.text()) || 'null')
}

interface Asked {
  context?: object | undefined
  mode?: 'build' | 'ask'
  history?: object[]
}

async function ask(prompt: string, language: string, asked: Asked = {}) {
  const { context = EMPTY, mode = 'build', history = [] } = asked
  const request = { prompt, mode, schemaVersion: 2, requestId: randomUUID(), context, history }
  return (await post('/ai/command', request, language)) as {
    actions: Action[]
    message: string
    model: string
  }
}

const house = (brief: object) => ({ type: 'house', brief })
const VIEW = { type: 'camera', view: 'iso', fit: true }

const BUILT: { fr: string; en: string; context?: object; actions: object[] }[] = [
  {
    fr: 'Une maison de 120 m² à étage avec 4 chambres, un garage et une piscine',
    en: 'A 120 m2 two-storey house with 4 bedrooms, a garage and a pool',
    actions: [house({ style: 'maison', area: 120, levels: 2, bedrooms: 4, garage: true, pool: true }), VIEW],
  },
  {
    fr: 'Une maison de plain-pied de 120 m² avec un toit à deux pans',
    en: 'A 120 m² single-storey house with a gable roof',
    actions: [house({ style: 'maison', area: 120, levels: 1, roof: 'gable' }), VIEW],
  },
  {
    fr: 'Fais-moi une villa avec piscine et jardin',
    en: 'Build me a villa with a pool and a garden',
    actions: [house({ style: 'villa', pool: true }), { type: 'garden' }, VIEW],
  },
  {
    fr: 'Fais-moi une villa moderne avec piscine et jardin',
    en: 'Build me a modern villa with a pool and a garden',
    actions: [house({ style: 'villa', look: 'moderne', pool: true }), { type: 'garden' }, VIEW],
  },
  {
    fr: 'Fais-moi un beau jardin avec piscine',
    en: 'Build me a beautiful garden with a pool',
    actions: [{ type: 'garden', pool: true }],
  },
  {
    fr: 'Ajoute une piscine ronde de 5 m avec une plage en bois',
    en: 'Add a 5 m round pool with a timber deck',
    actions: [{ type: 'pool', shape: 'round', size: [5, 5], deckMaterial: 'bois' }],
  },
  {
    fr: 'Plante 3 oliviers devant la maison',
    en: 'Plant 3 olive trees in front of the house',
    actions: [{ type: 'plant', species: 'olivier', count: 3, side: 'front' }],
  },
  {
    fr: 'Une haie de lauriers le long de la limite',
    en: 'A laurel hedge along the boundary',
    actions: [{ type: 'hedge', species: 'laurier', along: 'boundary' }],
  },
  {
    fr: 'Un potager et un barbecue au fond du jardin',
    en: 'A vegetable patch and a barbecue at the back of the garden',
    actions: [
      { type: 'bed', kind: 'vegetables' },
      { type: 'object', kind: 'bbq' },
    ],
  },
  {
    fr: 'Une terrasse en bois de 30 m² côté jardin',
    en: 'A 30 m² timber terrace on the garden side',
    actions: [{ type: 'terrace', material: 'bois', area: 30, side: 'back' }],
  },
  {
    fr: 'Fais un jardin autour',
    en: 'Make a garden around it',
    context: PICKED_HOUSE,
    actions: [{ type: 'garden', target: 'target' }],
  },
  {
    fr: 'Fais les raccords électricité et eau',
    en: 'Hook up the electrics and water',
    context: PICKED_HOUSE,
    actions: [{ type: 'mep', target: 'target' }],
  },
  {
    fr: 'Remplace ma maison par une maison de 150 m² à étage',
    en: 'Replace my house with a 150 m² two-storey house',
    context: HOUSE,
    actions: [{ type: 'delete', target: 'h1' }, house({ style: 'maison', area: 150, levels: 2 }), VIEW],
  },
]

for (const { fr, en, context, actions } of BUILT) {
  test(`built: ${fr}`, async () => {
    expect((await ask(fr, 'fr', { context })).actions).toEqual(actions)
    expect((await ask(en, 'en', { context })).actions).toEqual(actions)
  })
}
