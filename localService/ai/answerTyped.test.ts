/** What the service makes of typing errors, of words from one region, and of numbers that are no figures. */
import { expect, test } from 'vitest'
import { ask, testBuilt, testNamed } from './testing/ask'
import { GARDEN } from './testing/scenes'

const bench = (count: number) => ({ type: 'object', kind: 'bench', count })

testBuilt([
  {
    fr: 'un barbeuk sur la terasse steuplé',
    en: 'a barbacue on teh terrase plz',
    actions: [{ type: 'object', kind: 'bbq', near: 'terrace', on: true }],
  },
  { fr: 'deux non trois bancs', en: 'two no three benches', actions: [bench(3)] },
  {
    fr: 'une lavadne un barbecue et deux bancs', // slips are mended before a list is parted
    en: 'a lavneder a barbecue and two bnechs',
    actions: [{ type: 'plant', species: 'lavande', count: 1 }, { type: 'object', kind: 'bbq' }, bench(2)],
  },
  { fr: 'une paire de bnacs', en: 'a pair of bnechs', actions: [bench(2)] },
  {
    fr: 'une demi-douzaine de lavandes',
    en: 'half a dozen lavendars',
    actions: [{ type: 'plant', species: 'lavande', count: 6 }],
  },
  {
    fr: 'Je veux planter des fraisiers et des carottes', // in one bed
    en: 'I want to grow strawberries and carrots',
    actions: [{ type: 'bed', kind: 'vegetables' }],
  },
  {
    fr: 'Allons-y pour une haie', // "allons" is right, and no "allonge"
    en: 'Stop dithering, a hedge',
    actions: [{ type: 'hedge' }],
  },
])

testBuilt([
  {
    fr: 'Le bassin est trop court, passe-le à 10 x 4 m', // where there is a pool, and no pond
    en: 'The pool is too short, make it ten long and four wide',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', length: 10, width: 4 }],
  },
  {
    fr: 'Fais la piscine moins grande', // and don't remove it
    en: 'Make the pool less big',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', factor: 0.8 }],
  },
])

test('“car” is no French reason after an adjective, and a sports car is one', async () => {
  const { actions } = await ask('park a red sports car on the drive', 'en', { context: GARDEN })
  expect(actions).toMatchObject([{ type: 'object', kind: 'car', material: 'rouge' }])
  expect(actions[0]?.count ?? 1).toBe(1)
})

test('“varnish” is no slip of “vanish”', async () => {
  const { actions } = await ask('Varnish the bench', 'en', { context: GARDEN })
  expect(actions.filter(({ type }) => type === 'delete')).toEqual([])
})

testNamed([
  {
    prompt: 'Un banc et une voile d’ombrage',
    built: { type: 'object', kind: 'bench' },
    said: 'Non prévu ici : voile d’ombrage.',
  },
])
