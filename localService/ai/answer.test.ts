/** What the service answers to sentences, in both languages, over its own address. */
import { randomUUID } from 'node:crypto'
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type RunningService, startService } from '../server'
import type { Action } from './build/actions'
import { EMPTY, GARDEN, HEDGED, HOUSE, PICKED_HOUSE, PICKED_WALL, PICKED_WINDOW } from './testing/scenes'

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
    fr: 'Un chêne de 12 m', // no dozens
    en: 'A 12 m oak',
    actions: [{ type: 'plant', species: 'chene', count: 1, height: 12 }],
  },
  {
    fr: 'Une pisciiine de 50 m² et une pergola de 12 m²',
    en: 'A poool of 50 m² and a 12 m² pergola',
    actions: [
      { type: 'pool', size: [10, 5] },
      { type: 'object', kind: 'pergola', width: 4, depth: 3 },
    ],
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
  {
    fr: 'Un jardin avec 3 oliviers, un potager et sans haie',
    en: 'A garden with 3 olive trees, a vegetable patch and no hedge',
    actions: [
      { type: 'plant', species: 'olivier', count: 3 },
      { type: 'garden', vegetable: true, hedge: false },
    ],
  },
  {
    fr: 'Villa avec une piscine ronde de 6 m',
    en: 'Villa with a 6 m round pool',
    actions: [house({ style: 'villa', pool: false }), { type: 'pool', shape: 'round', size: [6, 6] }, VIEW],
  },
  {
    fr: '4 chambres dont une au rez-de-chaussée, 150 m², sans garage',
    en: '4 bedrooms, one of them on the ground floor, 150 m², no garage',
    actions: [
      house({ style: 'maison', area: 150, levels: 2, bedrooms: 3, office: true, garage: false }),
      VIEW,
    ],
  },
  {
    fr: 'Une haie de 1m80 autour du terrain et une clôture avec un portail',
    en: 'A 1.8 m hedge around the plot and a fence with a gate',
    actions: [
      { type: 'hedge', along: 'boundary', height: 1.8 },
      { type: 'fence', gate: true },
    ],
  },
  {
    fr: 'Une terrasse devant la maison et une autre derrière',
    en: 'A terrace in front of the house and another one behind',
    actions: [
      { type: 'terrace', side: 'front' },
      { type: 'terrace', side: 'back' },
    ],
  },
  {
    fr: 'Une terase en bois et une picsine de 8 x 4',
    en: 'A timber terace and an 8 x 4 swiming pool',
    actions: [
      { type: 'terrace', material: 'bois' },
      { type: 'pool', size: [8, 4] },
    ],
  },
  {
    fr: 'Supprime les oliviers',
    en: 'Remove the olive trees',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'delete', target: 'i3' },
    ],
  },
  {
    fr: 'Supprime tous les arbres sauf le chêne',
    en: 'Remove all the trees except the oak',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'delete', target: 'i3' },
    ],
  },
  {
    fr: 'Supprime tout sauf la maison et la haie',
    en: 'Remove everything except the house and the hedge',
    context: GARDEN,
    actions: ['i2', 'i3', 'i4', 'i5', 'i6', 'i7'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Je n’aime pas la haie, enlève-la',
    en: 'I don’t like the hedge, take it away',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i1' }],
  },
  {
    fr: 'Enlève la haie mais pas la piscine',
    en: 'Take out the hedge but not the pool',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i1' }],
  },
  {
    fr: 'Remplace la piscine par un potager',
    en: 'Replace the pool with a vegetable patch',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i5' },
      { type: 'bed', kind: 'vegetables' },
    ],
  },
  {
    fr: 'Déplace le banc de 2 m vers le nord et peins-le en bleu',
    en: 'Move the bench 2 m north and paint it blue',
    context: GARDEN,
    actions: [
      { type: 'move', target: 'i6', by: [0, 2, 0] },
      { type: 'paint', target: 'i6', material: 'bleu' },
    ],
  },
  {
    fr: 'Les arbres sont moches, enlève-les',
    en: 'The trees are ugly, remove them',
    context: GARDEN,
    actions: ['i2', 'i3', 'i4'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Mets le banc sur la terrasse',
    en: 'Move the bench to the terrace',
    context: { ...GARDEN, site: { ...GARDEN.site, ground: 'flat' } },
    actions: [{ type: 'move', target: 'i6', by: [1, 9.4, 0.05] }],
  },
  {
    fr: 'Mets la piscine derrière la maison',
    en: 'Move the pool behind the house',
    context: GARDEN,
    actions: [{ type: 'move', target: 'i5', by: [6.5, 10, 0] }],
  },
  {
    fr: 'Remplace les oliviers par des palmiers', // as many, and where those stood
    en: 'Replace the olive trees with palm trees',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'delete', target: 'i3' },
      {
        type: 'plant',
        species: 'palmier',
        count: 2,
        positions: [
          [0.5, 0.5],
          [0.5, 0.5],
        ],
      },
    ],
  },
  {
    fr: 'Plante deux oliviers et un chêne devant la maison',
    en: 'Plant two olive trees and an oak in front of the house',
    context: HOUSE,
    actions: [
      { type: 'plant', species: 'olivier', count: 2, side: 'front' },
      { type: 'plant', species: 'chene', count: 1, side: 'front' },
    ],
  },
  {
    fr: 'Un abri de jardin à droite de la maison',
    en: 'A garden shed on the right of the house',
    context: GARDEN,
    actions: [{ type: 'object', kind: 'shed', position: [14.5, 4.5] }], // the ground there is the application's
  },
  {
    fr: 'Double la taille du banc',
    en: 'Make the bench twice as big',
    context: GARDEN,
    actions: [{ type: 'scale', target: 'i6', factor: 2 }],
  },
  {
    fr: 'Tourne le cube rouge de 90° dans le sens horaire',
    en: 'Rotate cube rouge 90° clockwise',
    context: GARDEN,
    actions: [{ type: 'rotate', target: 'i7', angle: -90 }],
  },
  {
    fr: 'Supprime la sélection',
    en: 'Remove the selection',
    context: { ...GARDEN, selection: GARDEN.objects.slice(2, 3) },
    actions: [{ type: 'delete', target: 'i2' }],
  },
  {
    fr: 'Remplace-la par une porte',
    en: 'Replace it with a door',
    context: PICKED_WINDOW,
    actions: [
      { type: 'delete', target: 'target' },
      {
        type: 'opening',
        target: 'target',
        kind: 'door',
        position: 2,
        width: 0.9,
        height: 2.15,
        name: 'porte',
      },
    ],
  },
  {
    fr: 'Une terrasse de 12 m² en carrelage derrière et une autre en bois devant',
    en: 'A 12 m² tiled terrace behind and another in wood in front',
    actions: [
      { type: 'terrace', material: 'carrelage', area: 12, side: 'back' },
      { type: 'terrace', material: 'bois', side: 'front' },
    ],
  },
  {
    fr: 'Deux maisons, une de 100 m² et l’autre de quatre-vingt-dix mètres carrés',
    en: 'Two houses, one of 100 m² and the other of ninety square metres',
    actions: [house({ style: 'maison', area: 100 }), house({ style: 'maison', area: 90 }), VIEW],
  },
  {
    fr: 'Pourrais-tu planter quatre pieds de lavande et un abri à 3 m de la piscine ?',
    en: 'Could you plant 4 lavender bushes, and a shed 3 m from the pool?',
    context: GARDEN,
    actions: [
      { type: 'plant', species: 'lavande', count: 4 },
      { type: 'object', kind: 'shed' },
    ],
  },
  {
    fr: 'Coupe la haie à 1 m',
    en: 'Cut the hedge down to 1 metre',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i1', height: 1 }],
  },
  {
    fr: 'Je voudrais une piscine plus grande',
    en: 'A bigger pool',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', factor: 1.25 }],
  },
  {
    fr: 'Copie la maison à côté', // outside the hedge
    en: 'Copy the house next to it',
    context: HEDGED,
    actions: [{ type: 'copy', target: 'h1', by: [19, 0, 0] }],
  },
  {
    fr: 'Plus de piscine, à la place un potager',
    en: 'I don’t want the pool any more, a vegetable patch instead',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i5' },
      { type: 'bed', kind: 'vegetables' },
    ],
  },
  {
    fr: 'Les arbres cachent la lumière. Enlève-les tous !', // not everything
    en: 'The trees block the light. Take them all out!',
    context: GARDEN,
    actions: ['i2', 'i3', 'i4'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Repeins l’extérieur de la maison en blanc et le toit en ardoise',
    en: 'Paint the house white and the roof slate',
    context: HOUSE,
    actions: [
      { type: 'paint', target: 'h1', part: 'facade', material: 'enduit-blanc' },
      { type: 'paint', target: 'h1', part: 'roof', material: 'ardoise' },
    ],
  },
  {
    fr: 'En pierre à l’extérieur et blanc à l’intérieur',
    en: 'Stone outside and white inside',
    context: PICKED_WALL,
    actions: [
      { type: 'paint', target: 'target', side: 'outside', material: 'pierre' },
      { type: 'paint', target: 'target', side: 'inside', material: 'blanc' },
    ],
  },
  {
    fr: 'Ajoute un garage double',
    en: 'Add a double garage',
    context: HOUSE,
    actions: [{ type: 'garage', cars: 2 }],
  },
  {
    fr: 'Un abri au fond du jardin et une allée jusqu’à lui',
    en: 'A shed at the bottom of the garden and a path to it',
    actions: [
      { type: 'object', kind: 'shed' },
      { type: 'path', to: 'Abri de jardin' },
    ],
  },
  { fr: 'Vue de dessus', en: 'Top view', actions: [{ type: 'camera', view: 'top', fit: true }] },
]

for (const { fr, en, context, actions } of BUILT) {
  test(`built: ${fr}`, async () => {
    expect((await ask(fr, 'fr', { context })).actions).toEqual(actions)
    expect((await ask(en, 'en', { context })).actions).toEqual(actions)
  })
}

/** Nothing is done; the answer says why, or asks. */
const SAID: { name: string; fr: [string, string]; en: [string, string]; asked?: Asked }[] = [
  { name: 'thanks', fr: ['Merci !', 'Avec plaisir'], en: ['Thanks, great!', 'You’re welcome'] },
  {
    name: 'one wall of a house is painted with the wand',
    fr: ['Peins le mur de la cuisine en blanc', 'baguette IA'],
    en: ['Paint the back wall white', 'AI wand'],
    asked: { context: HOUSE },
  },
  {
    name: 'a window needs a picked wall',
    fr: ['Ajoute une fenêtre', 'Cliquez d’abord le mur'],
    en: ['Add a window', 'First click the wall'],
    asked: { context: HOUSE },
  },
  {
    name: 'a storey needs the house built anew',
    fr: ['Ajoute un étage', 'remplace ma maison par'],
    en: ['Add a storey', 'replace my house with'],
    asked: { context: HOUSE },
  },
  {
    name: 'services need a house',
    fr: ['Fais l’électricité', 'Il faut d’abord une maison'],
    en: ['Do the wiring', 'A house is needed first'],
  },
  {
    name: 'one of several',
    fr: ['Supprime l’olivier', 'De quel objet s’agit-il ? « Olivier », « Olivier 2 »'],
    en: ['Remove the olive tree', 'Which one? “Olive tree”, “Olive tree 2”'],
    asked: { context: GARDEN },
  },
  {
    name: 'a name alone answers that question, and is no wish',
    fr: ['Villa', '« supprime Villa »'],
    en: ['the villa', '“remove Villa”'],
    asked: {
      context: HOUSE,
      history: [
        { role: 'user', content: 'supprime la maison' },
        { role: 'assistant', content: 'De quel objet s’agit-il ? « Villa », « Maison »' },
      ],
    },
  },
  {
    name: 'not there',
    fr: ['Supprime le spa', 'Je ne trouve pas de spa dans la maquette.'],
    en: ['Remove the shed', 'I can’t find a shed in the model.'],
    asked: { context: GARDEN },
  },
  {
    name: 'the paint of a house is not the house',
    fr: ['Enlève la peinture de la maison', 'Je ne trouve pas'],
    en: ['Remove the dust of the house', 'I can’t find'],
    asked: { context: GARDEN },
  },
  {
    name: 'part of the house',
    fr: ['Supprime le garage', 'fait partie de la maison'],
    en: ['Remove the garage', 'part of the house'],
    asked: { context: HOUSE },
  },
  {
    name: 'a larger terrace or pool of the house is drawn',
    fr: ['Une terrasse plus grande', '« Reprendre la maison »'],
    en: ['A bigger pool', '“Load the house”'],
    asked: { context: HEDGED },
  },
  {
    name: 'where to',
    fr: ['Déplace le banc', 'De combien'],
    en: ['Move the bench', 'How far'],
    asked: { context: GARDEN },
  },
  {
    name: 'a pool that is too small is no wish for another',
    fr: ['La piscine est trop petite', 'Piscine'],
    en: ['The pool is too small', 'Pool'],
    asked: { context: GARDEN },
  },
  {
    name: 'centimetres off a wall take no wall away',
    fr: ['Retire 10 cm d’épaisseur', 'épaisseur 20 cm'],
    en: ['Take off 10 cm', 'thickness 20 cm'],
    asked: { context: PICKED_WALL },
  },
  {
    name: 'only what not to do',
    fr: ['Ne supprime pas la haie', 'ce qu’il ne faut pas faire'],
    en: ['Don’t remove the hedge', 'what not to do'],
    asked: { context: GARDEN },
  },
  {
    name: 'no replacement, no removal',
    fr: ['Remplace la haie par un balcon', 'Non prévu ici : balcon.'],
    en: ['Replace the hedge with a balcony', 'Not available here: balcony.'],
    asked: { context: GARDEN },
  },
  {
    name: 'a second thought about a house',
    fr: ['Plutôt en ardoise', '« remplace ma maison par une maison de 120 m², 4 chambres, toit en ardoise »'],
    en: ['With a pool instead', '“replace my house with a 120 m² house, 4 bedrooms, pool”'],
    asked: {
      context: HOUSE,
      history: [
        { role: 'user', content: 'une maison de 120 m² avec 4 chambres' },
        { role: 'assistant', content: '' },
      ],
    },
  },
  {
    name: 'one of two is not both',
    fr: ['Supprime le chêne ou le bouleau', 'De quel objet s’agit-il ? chêne, bouleau'],
    en: ['Remove the oak or the birch', 'Which one? oak, birch'],
  },
  {
    name: 'what is done to a terrace builds none',
    fr: ['Éclaire la terrasse le soir', 'Je ne trouve pas de terrasse'],
    en: ['Sweep the terrace', 'I can’t find'],
  },
  {
    name: 'fewer are not more',
    fr: ['Moins d’arbres', 'Je ne trouve pas d’arbres'],
    en: ['Fewer trees', 'I can’t find'],
  },
  {
    name: 'not understood',
    fr: ['Chante-moi une chanson', 'Je n’ai pas compris'],
    en: ['Sing me a song', 'I didn’t understand'],
  },
  {
    name: 'advice: rooms',
    fr: ['Combien de chambres a ma maison ?', '2 niveaux, 11 pièces, dont 4 chambres'],
    en: ['How many bedrooms are there?', '2 storeys, 11 rooms, including 4 bedrooms'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'advice: the plot',
    fr: ['Quelle est la surface du terrain ?', '600 m²'],
    en: ['How big is the plot?', '600 m²'],
    asked: { context: GARDEN, mode: 'ask' },
  },
  {
    name: 'advice: a slope',
    fr: ['Le terrain est-il en pente ?', '3,3 %'],
    en: ['Is the plot steep?', '3.3%, facing south'],
    asked: { context: GARDEN, mode: 'ask' },
  },
  {
    name: 'advice: services',
    fr: ['La maison a-t-elle l’électricité ?', 'réseaux : électricité'],
    en: ['Is the house wired? Which services?', 'services: electrics'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'advice: the picked wall',
    fr: ['Quelle est la longueur de ce mur ?', '6 m de long'],
    en: ['How long is this wall?', '6 m long'],
    asked: { context: PICKED_WALL, mode: 'ask' },
  },
  {
    name: 'advice: which tool',
    fr: ['Comment changer la couleur du toit ?', 'touche I'],
    en: ['How do I add a window?', 'key I'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'advice: what is not safe to answer',
    fr: ['Faut-il un permis pour une piscine ?', 'voyez la mairie'],
    en: ['How much does a pool cost?', 'ask the town planning office'],
    asked: { context: HOUSE, mode: 'ask' },
  },
]

for (const { name, fr, en, asked } of SAID) {
  test(`said: ${name}`, async () => {
    for (const [language, [prompt, part]] of Object.entries({ fr, en })) {
      const { actions, message } = await ask(prompt, language, asked)
      expect(message).toContain(part)
      expect(actions).toEqual([])
    }
  })
}

/** What is built keeps to the limits, and the answer names them, and every word that it made nothing of. */
const NAMED: { prompt: string; language?: 'en'; context?: object; built: object; said: string }[] = [
  {
    prompt: 'Une clôture de 10 m de haut',
    built: { type: 'fence', height: 4 },
    said: 'Non prévu ici : « 10 m » (au plus 4 m).',
  },
  {
    prompt: 'A 2,000 sq ft house with 25 bedrooms',
    language: 'en',
    built: house({ style: 'maison', area: 185.8, bedrooms: 8 }),
    said: '“25 bedrooms” (8 at most)',
  },
  {
    prompt: 'Une maison avec un garage pour 4 voitures',
    built: house({ style: 'maison', garage: true, garageCars: 2 }),
    said: '« 4 voitures » (au plus 2)',
  },
  {
    prompt: 'Une piscine chauffée de 8 x 4 avec un plongeoir',
    built: { type: 'pool', size: [8, 4] },
    said: 'Laissé de côté : « chauffée », « plongeoir ».',
  },
  {
    prompt: 'Un muret de 2 m de haut devant',
    built: { type: 'fence', style: 'muret', along: 'front', height: 0.9 },
    said: '« 2 m » (au plus 0,9 m)',
  },
  {
    prompt: 'Plante 3 cyprès tous les 3 m',
    built: { type: 'plant', species: 'cypres', count: 3 },
    said: 'Laissé de côté : « 3 m ».',
  },
  {
    prompt: 'A pool of 50 m², 1.5 m deep',
    language: 'en',
    built: { type: 'pool', size: [10, 5] },
    said: 'Left aside: “1.5 m”.',
  },
  {
    prompt: '10 lavenders along the path',
    language: 'en',
    context: HOUSE,
    built: { type: 'plant', species: 'lavande', count: 10 },
    said: 'Left aside: “along the path”.',
  },
  {
    prompt: 'plant 2.5 m of hedge because my neighbours are nosy',
    language: 'en',
    built: { type: 'hedge' },
    said: 'Left aside: “2.5 m”.',
  },
  {
    prompt: 'Plante un saule et mets une table pour manger dehors',
    built: { type: 'plant', species: 'feuillu', count: 1 },
    said: 'C’est noté : arbre, table.',
  },
]
for (const { prompt, language = 'fr', context, built, said } of NAMED) {
  test(`named: ${prompt}`, async () => {
    const { actions, message } = await ask(prompt, language, { context })
    expect(actions[0]).toEqual(built)
    expect(message).toContain(said)
  })
}

const talk = (...requests: string[]) => requests.map((content) => ({ role: 'user', content }))

test('a second thought takes the place of what was just made', async () => {
  const history = talk('plante un chêne')
  const { actions } = await ask('non, plutôt un palmier', 'fr', { context: GARDEN, history })
  expect(actions).toEqual([
    { type: 'delete', target: 'i4' },
    { type: 'plant', species: 'palmier', count: 1, positions: [[0.5, 0.5]] },
  ])
  expect((await ask('two more', 'en', { context: GARDEN, history: talk('add an oak') })).actions).toEqual([
    { type: 'plant', species: 'chene', count: 2 },
  ])
})

test('nothing is removed while it is not clear what stays', async () => {
  const unclear = await ask('supprime les arbres sauf celui de mamie', 'fr', { context: GARDEN })
  expect(unclear.actions).toEqual([])
  expect(unclear.message).toContain('Que faut-il garder ?')
})

test('what can’t be drawn is named beside what can', async () => {
  const { actions, message } = await ask('Une maison de 3 étages avec un balcon et un ascenseur', 'fr')
  expect(actions[0]).toEqual(house({ style: 'maison', levels: 2 }))
  expect(message).toContain('Non prévu ici : balcon, ascenseur, plus de 2 niveaux.')
})

test('an application that knows no garden is sent none', async () => {
  const { actions, message } = await ask('une piscine et un banc', 'fr', {
    context: { ...EMPTY, features: ['object'] },
  })
  expect(actions).toEqual([{ type: 'object', kind: 'bench' }])
  expect(message).toContain('Non prévu ici : piscine.')
})

test('a photo is not read, and not called “no house”', async () => {
  expect(await post('/ai/image', { requestId: randomUUID() })).toMatchObject({
    code: 'NOT_OFFERED',
    error: expect.stringContaining('Esquisse'),
  })
})
