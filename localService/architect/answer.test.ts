import { afterEach, expect, test } from 'vitest'
import { answer } from './answer'
import type { AiRequest } from './request'
import { neverEnds, type Play, refuses, says, startModelServer } from './testing/modelServer'

const REQUEST: AiRequest = {
  prompt: 'plant an oak and surprise me',
  mode: 'build',
  context: { units: 'm', objects: [], selection: [], features: ['object', 'garden'] },
  history: [],
}
const OAK = { type: 'plant', species: 'chene' }
const GOOD = { actions: [OAK], message: 'An oak stands in the garden.' }

const open: { close(): void }[] = []
afterEach(() => {
  for (const one of open.splice(0)) one.close()
})

async function playing(...plays: Play[]) {
  const server = await startModelServer(...plays)
  open.push(server)
  return server
}

const signal = new AbortController().signal

const SOUND: { name: string; content: unknown; actions?: object[]; message?: string }[] = [
  { name: 'the record alone', content: JSON.stringify(GOOD) },
  {
    name: 'in a code fence, after some words',
    content: `Sure {smiling}!\n\`\`\`json\n${JSON.stringify(GOOD, null, 2)}\n\`\`\`\nEnjoy.`,
  },
  {
    name: 'after thoughts with a draft',
    content: `<think>{"actions": [], "message": "?"}</think>${JSON.stringify(GOOD)}`,
  },
  { name: 'in parts', content: [{ type: 'text', text: JSON.stringify(GOOD) }] },
  {
    name: 'a comma too many and a raw line break',
    content: '{"actions": [{"type": "plant", "species": "chene",},], "message": "An oak\nstands."}',
    message: 'An oak\nstands.',
  },
  {
    name: 'wrapped as the call of a tool',
    content: JSON.stringify({ name: 'answer', arguments: JSON.stringify(GOOD) }),
  },
  {
    name: 'with actions as calls of tools',
    content: JSON.stringify({ ...GOOD, actions: [{ name: 'plant', arguments: { species: 'chene' } }] }),
  },
  { name: 'without a message', content: JSON.stringify({ actions: [OAK] }), message: 'Here it is.' },
  {
    name: 'with an action that is none, which then fails by itself',
    content: JSON.stringify({ ...GOOD, actions: ['plant', OAK] }),
    actions: [{ type: '?' }, OAK],
  },
  { name: 'only a message', content: '{"message": "Which oak?"}', actions: [], message: 'Which oak?' },
]
test.each(SOUND)(
  'an answer is read: $name',
  async ({ content, actions = GOOD.actions, message = GOOD.message }) => {
    const { model } = await playing(says(content))
    expect(await answer(REQUEST, 'en', { model, signal })).toEqual({ actions, message, model: 'tiny' })
  },
)

const FAULTS: { name: string; play: Play; says: string }[] = [
  { name: 'a wrong key', play: refuses(401, 'Incorrect API key: secret'), says: 'refuses the key' },
  { name: 'no credit', play: refuses(402), says: 'out of credit' },
  { name: 'no credit, told as being busy', play: refuses(429, 'insufficient_quota'), says: 'out of credit' },
  { name: 'an unknown name', play: refuses(404, 'model not found'), says: 'doesn’t know' },
  { name: 'too many requests', play: refuses(429), says: 'is busy' },
  { name: 'a fault of its own', play: refuses(500), says: 'couldn’t answer' },
  {
    name: 'a fault with a status of success',
    play: (response) => response.end('{"error": {"code": 402}}'),
    says: 'out of credit',
  },
  {
    name: 'an address that leads elsewhere',
    play: refuses(307, '', { location: 'http://127.0.0.1:1/' }),
    says: 'couldn’t answer',
  },
  { name: 'no connection', play: (response) => response.destroy(), says: 'can’t be reached' },
  { name: 'a page instead of an answer', play: (response) => response.end('<html>'), says: 'unreadable' },
  {
    name: 'an answer that breaks off',
    play: says('{"actions": [{"type": "delete", "target": "m1"}], "mess'),
    says: 'unreadable',
  },
  { name: 'words that claim what no action does', play: says('I have planted an oak.'), says: 'unreadable' },
  { name: 'an endless answer', play: neverEnds, says: 'unreadable' },
]
test.each(FAULTS)('the plain reader answers after $name', async ({ play, says: reason }) => {
  const { model } = await playing(play)
  const plain = await answer(REQUEST, 'en', { model: null, signal })
  expect(plain.actions).toMatchObject([OAK])
  const reply = await answer(REQUEST, 'en', { model, signal })
  expect(reply).toEqual({ ...plain, message: expect.stringMatching(`^The .*${reason}.* ${plain.message}`) })
})

test('a plain request needs no language model', async () => {
  const { model, asked } = await playing(says(JSON.stringify(GOOD)))
  const reply = await answer({ ...REQUEST, prompt: 'plant an oak' }, 'en', { model, signal })
  expect(reply).toMatchObject({ actions: [OAK], model: 'local-planner' })
  expect(asked).toHaveLength(0)
})

test('in advice mode nothing is to be done, whatever the model says', async () => {
  const { model } = await playing(says(JSON.stringify(GOOD)), says('Your house has 120 m².'))
  const advice = { ...REQUEST, mode: 'ask' as const }
  expect(await answer(advice, 'en', { model, signal })).toMatchObject({ actions: [], message: GOOD.message })
  expect(await answer(advice, 'en', { model, signal })).toMatchObject({
    actions: [],
    message: 'Your house has 120 m².',
  })
})

test('the model gets its first answer back with what came of it', async () => {
  const { model, asked } = await playing(says(JSON.stringify(GOOD)), refuses(500))
  const results = [{ action: 'plant', done: false, note: 'no room' }]
  const again: AiRequest = {
    ...REQUEST,
    answered: { actions: [{ type: 'plant' }], message: 'Done.' },
    results,
  }
  expect(await answer(again, 'en', { model, signal })).toMatchObject(GOOD)
  expect(JSON.parse(asked[0]!.body.messages.at(-1)!.content)).toMatchObject({
    request: REQUEST.prompt,
    answered: again.answered,
    results,
  })
  expect(await answer(again, 'en', { model, signal })).toMatchObject(again.answered!) // it has failed
  expect(await answer(again, 'en', { model: null, signal })).toMatchObject(again.answered!)
})

test('the address of the plot stays here', async () => {
  const { model, asked } = await playing(says(JSON.stringify(GOOD)))
  const plot = {
    ref: 'm1',
    name: 'Terrain 1 rue Haute',
    kind: 'group',
    description: 'Terrain réel : 1 rue Haute (1 rue Haute, 05000 Gap), 800 m²',
  }
  const context = { objects: [plot], selection: [plot] }
  await answer({ ...REQUEST, context }, 'en', { model, signal })
  expect(JSON.stringify(asked[0]?.body)).toContain('m1')
  expect(JSON.stringify(asked[0]?.body)).not.toMatch(/rue Haute|Gap/)
})
