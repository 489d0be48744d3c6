import { afterEach, expect, test } from 'vitest'
import { isQuestion, partQuestions } from '../../../shared/isQuestion'
import { asWritten } from '../../../shared/typed'
import { words } from '../../../shared/words'
import { setLanguage } from '../../i18n/language'
import { tAiExec } from '../../i18n/texts/aiExec'
import { catalogMaterial } from '../../model/materials/catalog'
import { splitClauses, stripNegatedClauses } from './clauses'
import { materialFromText } from './materialWords'
import { normalizeRequestText } from './normalize'
import {
  answerHouseRequest,
  asksForHouseRemoval,
  asksForRemoval,
  classifyHouseRequest,
  explainWithoutChange,
  withEarlier,
} from './screening'
import {
  correctedBy,
  stepBackIn,
  stepsSaid,
  undoesNamed,
  wishAfterStepBack,
  withoutPart,
  withoutThat,
} from './stepBack'

afterEach(() => setLanguage('fr'))

test('word lists match whole words, endings and gaps', () => {
  const list = words('brique(s) blanche(s)|peinte(s); supprim…; ne [w2] pas')
  const found = ['une brique peinte', 'supprime-le', 'ne touche pas', 'ne le touche pas', 'ne pas']
  expect(found.filter((text) => !list.test(text))).toEqual([])
  expect(['briques', 'unne pas', 'ne a b c pas'].filter((text) => list.test(text))).toEqual([])
})

test.each([
  ['fr', 'jai demande une cloture a gauche', "j'ai demandé une clôture à gauche"],
  ['fr', 'il y a un chene a cote de lentree', "il y a un chêne à côté de l'entrée"],
  ['fr', 'Enlève la haie, Madame a dit oui', 'Enlève la haie, Madame a dit oui'],
  ['fr', 'Repeins la porte de garage en gris anthracite', 'Repeins la porte de garage en gris anthracite'],
  ['fr', 'le chene est enorme vire le un petit erable', 'le chêne est énorme, vire le, un petit érable'],
  [
    'en',
    'dig up the patch its too much work put a bench there',
    "dig up the patch, it's too much work, put a bench there",
  ],
  ['en', 'the previous owners put a hedge along the back', 'the previous owners put a hedge along the back'],
  ['fr', 'un paysagiste va venir enlever la haie', 'un paysagiste va venir enlever la haie'],
  ['en', 'we want a white house with a gate i can close', 'we want a white house with a gate i can close'],
  ['en', 'remvoe the pool', 'remove the pool'],
  ['fr', 'colé la table contre le mur, sa sera mieu', 'collez la table contre le mur, ça sera mieux'],
  ['fr', 'le chien et dans sa niche a sa place', 'le chien et dans sa niche à sa place'],
  ['fr', 'tourné le vers lentrée', "tournez-le vers l'entrée"],
  ['fr', 'jaime massoir deor', "j'aime m'assoir dehors"],
  ['fr', 'un abri de 2 metre, faut le metre au fon', 'un abri de 2 mètre, faut le mettre au fond'],
] as const)('typed on a phone (%s): %s', (language, typed, written) => {
  expect(asWritten(typed, language)).toBe(written)
})

test.each([
  ['en', 'The pergola, which I rather like, had better be white.', 'The pergola should be white.'],
  ['en', 'While I am fond of the parasol, it should be blue.', 'the parasol should be blue.'],
  ['en', 'The bench, which should be blue, is old.', 'The bench, which should be blue, is old.'],
  ['fr', 'Le portail, que je trouve triste, gagnerait à être peint.', 'Le portail doit être peint.'],
] as const)('main clause (%s): %s', (language, typed, written) => {
  expect(asWritten(typed, language, true)).toBe(written)
})

test('numbers and accents are read in one way', () => {
  expect(normalizeRequestText('Une fenêtre de 1,20×2,15 m  à l’étage !')).toBe(
    'une fenetre de 1.20 x 2.15 m a l etage',
  )
  expect(normalizeRequestText('*2x1* (#A1B2C3)')).toBe('x 2 x 1 x #a1b2c3')
  expect(splitClauses('1,5 m, puis 2 m').map(({ text }) => text.trim())).toEqual(['1,5 m', '', '2 m'])
})

const QUESTIONS = [
  'Il y a une cave ?',
  'Would a fig tree survive the winter here, do you think?',
  'Pourquoi cette fenêtre est-elle si petite ?',
  'how much does it cost',
  'Tu peux combien ?',
  'La porte est ouverte ?',
  'Tu sais combien fait le salon ?',
  'Elle fait quelle largeur, la terrasse ?',
  'I got rid of the wrong one, how can I restore it?',
  'My son has two cars. Is there room for a carport?',
  'Chez mon frère elle fait 6 m, la nôtre est plus longue ?',
  'À notre âge, étage ou plain-pied, que nous conseillez-vous ?',
  'Shed dimensions? It’s for the insurer',
  'Our terrier climbs, is the garden fenced?',
  'If the shed stood a metre further back, could I still get past with the mower?',
]
const REQUESTS = [
  'Can we do a 6 ft fence out front?',
  'Puis-je vous demander une clôture ?',
  'Et si le chêne passait à gauche ?',
  'Un abri réglerait ça, non ?',
  'Why is there a car, take it out',
  'Serait-il possible d’avoir une pergola ?',
  'Could we have a pool?',
  'Pourrais-tu planter un chêne et me dire combien mesure la maison ?',
  'Peux-tu ajouter une fenêtre ?',
  'Ajoute une fenêtre',
  'Could you paint it?',
  'Auriez-vous l’amabilité de planter des rosiers ?',
  'Vous savez remplacer trois chaises par un banc ?',
  'Si on enlevait la table, ce serait plus joli ?',
  '1 panier de basket devant le garage c possible ?',
  'What if it was half the size?',
  'Is the table too far from the door? If so bring it closer',
  'C’est quoi ce portail ridicule, je voudrais 4 m',
  'Would it look nicer in brick? Show me',
  'Qu’est-ce que c’est triste à gauche !',
  'Widen the path to 2 m and tell me how much gravel that takes',
  'The fence is too low, is it possible to raise it?',
  'If there’s room, could we have a bench?',
  '',
]
test('polite requests are no questions', () => {
  expect(QUESTIONS.filter((text) => !isQuestion(text))).toEqual([])
  expect(REQUESTS.filter(isQuestion)).toEqual([])
})

test('what is asked is parted from what is to be done', () => {
  for (const [text, before, wish, after] of [
    ['How high is the hedge? I want it at 2 m', 'How high is the hedge?', 'I want it at 2 m', ''],
    ['plante deux pins, ça fait combien d’arbres ?', '', 'plante deux pins', 'ça fait combien d’arbres ?'],
    [
      'Shutters blue, shed white. How big is the pool?',
      '',
      'Shutters blue, shed white.',
      'How big is the pool?',
    ],
    [
      'Ça fait combien de m² ? Sinon, un banc sous le chêne',
      'Ça fait combien de m² ?',
      'un banc sous le chêne',
      '',
    ],
    ['How far is the hedge? We were told 3 m at least', null],
    ['Why is it so bare? Plant something', null],
    ['Is there room for a pool, a shed and a bench?', null],
  ] as const)
    expect(partQuestions(text), text).toEqual(
      before === null ? null : expect.objectContaining({ before, wish, after }),
    )
})

const SCREENED: [text: string, answer: Parameters<typeof tAiExec>[0] | null][] = [
  ['Ne supprime pas le mur', 'noChangeNegation'],
  ['pas de fenêtre, merci', 'noChangeNegation'],
  ['Don’t touch anything, please', 'noChangeNegation'],
  ['Ne supprime pas la fenêtre, la porte', 'noChangeEllipsis'],
  ['pas la fenêtre, la porte', null],
  ['Ajoute une fenêtre, mais ne touche pas au toit', null],
  ['Ajoute une fenêtre sans toucher au toit', null],
  ['Une maison avec 3 chambres dont une grande', null],
  ['dont touch the roof', 'noChangeNegation'],
  ['Je ne veux pas que les voisins nous voient', null], // something is to be done
  ['Pas d’étage, pas plus de 90 m²', null],
  ['Not so big', null],
  ['No, 4 x 3', null],
  ['Supprime ce qui ne va pas', null],
  ['Bungalow, 11 m by 9, slate roof. Do not add a garage, I have one.', null], // it is described
  ['Des cyprès contre la haie de gauche, pour ne pas faire d’ombre', null],
  ['combien de chambres', 'noChangeQuestion'],
  ['Je ne vois plus la maison', null], // nothing is forbidden
  ['Est-il possible d’ajouter un banc ?', null],
  ['Why is the oak so near? Move it to the back', null],
  ['Je n’aime pas la couleur du toit. Plus rouge ?', null],
  ['What would it look like with a black roof?', null], // it is tried out
  ['Replace the lawn with something I don’t have to mow', null],
]
for (const [text, answer] of SCREENED) {
  test(`said: ${text}`, () => {
    expect(explainWithoutChange(text)).toBe(answer && tAiExec(answer))
  })
}

test('what must not be done is left out, also when it names a removal', () => {
  expect(stripNegatedClauses('Ajoute une fenêtre, mais ne supprime pas le toit')).toBe('Ajoute une fenêtre')
  const removals = [
    'enlève le banc',
    'take out the tree',
    'coupe la haie',
    'coupe le grand chêne',
    'Coupez ce vieux sapin',
    'replace it',
    'arrache les arbustes',
    'cut the old tree down',
    'The hedge is ugly. Take it out!',
    'ne garde qu’un olivier',
    'un arbre là où est l’abri',
    'keep only one olive tree',
    'one olive tree less',
    'I don’t want the hedge any more',
    'Plus de piscine, un potager',
    'non, plutôt un olivier',
    'three birches in place of the oak',
    'I’d like the fence to be metal',
    'I’m bored of the olive trees, put a cherry tree',
    'I hate that bench',
    'J’aime pas ces sapins, mettez plutôt trois bouleaux',
    'Our fence looks awful. Can we have a metal one?',
    'La clôture est moche, on en voudrait une en métal',
    'I don’t like our fence. Could we have a stone wall?',
  ]
  const others = [
    'The fence is ugly, paint it white and add a bench',
    'I don’t like the fence so close to a tree',
    'coupe la haie à 1 m',
    'cut the hedge down to 4 feet',
    'plus d’arbres',
    'Ajoute un banc, sans rien supprimer',
    'une vue en coupe',
    'ne touche pas au mur',
    'no bench',
    'Fence? Nah.',
    'leave the bench where it is',
    'there should be a bench by the pool',
    'no privacy without a hedge',
    'I hate that tall hedge, could you trim it',
    '',
  ]
  expect(removals.filter((text) => !asksForRemoval(text))).toEqual([])
  expect(others.filter(asksForRemoval)).toEqual([])
})

test('a house goes only by name, or with everything where nothing else is spoken of', () => {
  expect(
    ['Demolish the house', 'Supprime tout', 'Delete everything'].filter(asksForHouseRemoval),
  ).toHaveLength(3)
  const others = [
    'Marre des haies, arrache tout',
    'The trees are a pain, pull everything out',
    'Remove the bench',
  ]
  expect(others.filter(asksForHouseRemoval)).toEqual([])
})

const HOUSES: [text: string, kind: ReturnType<typeof classifyHouseRequest>][] = [
  ['Agrandis ma maison', 'grow'],
  ['agrandis-la un peu', 'grow'],
  ['make my house bigger', 'grow'],
  ['modifie ma maison', 'vague'],
  ['modifie ma maison comme tu le sens vraiment', null],
  ['agrandis ma fenêtre', null],
  ['ajoute une maison', null],
  ['Remplace ma maison par une maison de 150 m²', null],
]
for (const [text, kind] of HOUSES) {
  test(`about the house: ${text}`, () => {
    expect(classifyHouseRequest(text)).toBe(kind)
  })
}

test('“it” is the house only where nothing was spoken of before', () => {
  for (const text of ['rallonge-la de 2 m', 'extend it a bit'])
    expect([classifyHouseRequest(text), classifyHouseRequest(text, { goesOn: true })]).toEqual(['grow', null])
})

test('the answer names the house', () => {
  expect(answerHouseRequest('vague', 'Villa')).toContain('« Villa »')
  expect(answerHouseRequest('grow', null)).toContain('votre maison')
})

const MATERIALS: Record<string, string | null> = {
  'enduit blanc': 'enduit',
  'enduit bleu': 'bleu',
  'tuiles foncees': 'tuile-anthracite',
  blanc: 'blanc',
  'peins en ral 7016': 'ral-7016',
  'bardage gris': 'bardage-grise',
  bardage: 'bardage-clin',
  'brique blanche': 'brique-blanche',
  'metal roofing': 'bac-acier',
  'carrelage noir': 'gres-anthracite',
  tiles: 'carrelage',
  '#a1b2c3': '#a1b2c3',
  tomettes: 'terre-cuite',
  'cor-ten': 'corten',
  'une fenetre': null,
}
test('materials and colours are known by their names', () => {
  const found = Object.keys(MATERIALS).map((text) => [text, materialFromText(text)])
  expect(Object.fromEntries(found)).toEqual(MATERIALS)
  expect(materialFromText('terre cuite')).toMatch(/^enduit-/)
  const ids = Object.values(MATERIALS).filter((id) => id && !id.startsWith('#'))
  expect(ids.filter((id) => !catalogMaterial(id!))).toEqual([])
})

test('after “no, the other one” the one that was removed comes back', () => {
  setLanguage('en')
  expect(wishAfterStepBack('No, the other one', 'cut the left olive tree')).toBe('remove the other one')
  expect(wishAfterStepBack('No, the other one', 'add an olive tree')).toBeNull()
  expect(
    wishAfterStepBack('Put the bench back, a shed by the pool instead', 'a shed where the bench is'),
  ).toBe('a shed by the pool')
  expect(wishAfterStepBack('go back to white', 'make the house green')).toBeNull()
})

test('what was meant, and what is enough, are put into the request before', () => {
  setLanguage('en')
  for (const [text, before, wish] of [
    ['Sorry, I meant the table', 'paint the bench blue', 'paint the bench blue, I meant the table'],
    ['too high, 20 cm would do', 'raise the hedge', 'raise the hedge by 20 cm'],
    ['20 cm is not enough', 'raise the hedge', null],
    ['a 1 m fence will do', 'lower the hedge', null],
    ['1 m is enough', 'move the shed back', 'move the shed back by 1 m'],
    ['1.8 m is enough', 'make the hedge higher', null],
    ['not that much, one metre is enough', 'make the terrace bigger', 'make the terrace bigger by one metre'],
    ['I meant at the back', 'plant a tree', null],
    ['only upstairs', 'green shutters', 'green shutters, only upstairs'],
    ['only the bench', 'paint the benches', null],
  ] as const)
    expect(correctedBy(text, before), text).toBe(wish)
  expect(correctedBy('8 m is enough', 'a pool', { hasMade: true })).toBeNull()
  const hasMadeGarden = true
  const again = 'do the  garden, more rustic'
  expect(correctedBy('no, more rustic', 'do the modern garden', { hasMadeGarden })).toBe(again)
  expect(correctedBy('a bench in the modern garden', 'do the modern garden', { hasMadeGarden })).toBeNull()
  expect(correctedBy('a rustic house', 'do the modern garden', { hasMadeGarden })).toBeNull()
  expect(correctedBy('a bench in the modern garden', 'do the modern garden', { hasMadeGarden })).toBeNull()
})

test('of a side of the hedge only that side comes back lower', () => {
  const before = 'take out the hedge at the back'
  expect(wishAfterStepBack('it is so windy now. Put it back, but lower', before)).toBe(
    'the hedge at the back lower',
  )
})

test('who keeps the bench gives up no tree that came in its place', () => {
  const before = 'un cerisier à la place du banc'
  expect(
    wishAfterStepBack('le banc je le garde, mets-le sous le cerisier', before, { hasMade: true }),
  ).toBeNull()
})

test('what is put back may be changed in the same request', () => {
  for (const [text, wish] of [
    ['Non, remettez-la mais plus loin, à 4 ou 5 mètres', 'plus loin, à 4 ou 5 mètres'],
    ['put the pool back and take out the bench', 'take out the bench'],
    ['remets la piscine plus petite', 'plus petite'],
    ['remets-la à droite', 'à droite'],
    ['we need it, put it back but in the other corner', 'in the other corner'],
    ['remets un banc', null],
    ['remets la piscine', null],
  ] as const)
    expect(wishAfterStepBack(text, 'remove the pool / enlève la piscine'), text).toBe(wish)
})

test('the reason beside a removal is no part of it', () => {
  const before = 'La piscine aussi, je ne m’en sers plus'
  expect(stepBackIn('Oh que ça fait vide... Remettez la piscine un instant', before)).toBe('removal')
  expect(stepBackIn('Finalement je préférais le banc, remettez-le', 'Bonjour, enlevez le banc')).toBe(
    'removal',
  )
})

test('what was liked better comes back, and what is said after it is done then', () => {
  expect(stepBackIn('I preferred the grass after all', 'swap the lawn in front for gravel')).toBe('answer')
  expect(stepBackIn('the shed was better on the left', 'paint the shed red')).toBeNull()
  const wish = wishAfterStepBack(
    'Wood was nicer. The shed could be green.',
    'lay tiles on the wooden terrace',
  )
  expect(wish).toBe('The shed could be green.')
})

const STEPS_BACK: Record<string, string[]> = {
  step: [
    'hmm not sure about that, undo',
    'mouais, pas convaincu, annule',
    'annule',
    'Non, annule ça stp',
    'annule la dernière action',
    'Reviens en arrière',
    'annule ce que tu as fait',
    'undo',
    'Undo that, please',
    'undo the last step',
    'can you undo what you just did',
    'undo both',
    'my wife hates it, undo that',
    'euh attendez, je préférais avant, annulez',
    'on revient à l’étape d’avant',
    'bad idea cancel it',
    'efface la dernière modif',
  ],
  answer: [
    'euh non, remets comme avant',
    'Finalement non',
    'yuck, put it back how it was',
    'omg no, put it back how it was',
    'that hides the whole view, put it back to how it was',
    'on n’a plus de place pour jouer, remets comme avant',
    'never mind',
    'laisse tomber',
  ],
  removal: [
    'oh no, put it back, everybody can see us now',
    'attends, ma mère adore cet arbre. on le garde',
    'ah non garde-la finalement',
    'remets la piscine',
    'oh no, bring it back',
    'keep it after all',
  ],
  null: [
    'annule la piscine',
    'undo the pool',
    'i want the oak back',
    'add a pool and undo that, it is ugly',
    'un banc',
    '',
    'n’annule pas le toit',
    'non',
    'remets un banc',
    'put the bench back by the pool',
    'oublie la haie, mets une clôture',
    'go back to 4',
    'we fancy a bench, put it back by the pool',
  ],
}
const SPARED: [text: string, before: string, instead: string | null][] = [
  [
    'ah non, garde quand même le potager',
    'Enlève la piscine et le potager.',
    'Enlève la piscine et le potager, sauf le potager',
  ],
  [
    'remets le banc, mais sous le chêne',
    'enlève le banc et agrandis la terrasse',
    'enlève le banc et agrandis la terrasse, sauf le banc. Mets le banc sous le chêne',
  ],
  ['non pas le chêne', 'supprime tous les arbres', 'supprime tous les arbres, sauf le chene'],
  [
    'leave the one on the left actually',
    'fell the two olives',
    'fell the two olives, leave the one on the left actually',
  ],
  ['remets juste un olivier', 'supprime tous les arbres', null],
  ['remets la piscine', 'enlève la piscine', null],
  ['garde le potager', 'ajoute une piscine et un potager', null],
]
test('one of several things that were removed is spared after all', () => {
  for (const [text, before, instead] of SPARED) expect(withoutThat(text, before), text).toBe(instead)
})

test('several steps, or a part of one, are taken back', () => {
  expect(['undo both', 'annule les trois dernières', 'undo that'].map(stepsSaid)).toEqual([2, 3, 1])
  const before = 'make the roof blue and the walls white'
  expect(withoutPart('undo the roof', before)).toBe('make the walls white')
  expect(withoutPart('undo the roof', 'make the roof blue')).toBe('')
  expect(undoesNamed('annule juste le toit', 'toit rouge')).toBe(true)
  expect(undoesNamed('undo the bench', before)).toBe(false)
  const sad = 'mouais c’est triste, remets la façade comme avant'
  expect([
    undoesNamed(sad, 'toit bleu et murs beiges'),
    withoutPart(sad, 'toit bleu et murs beiges'),
  ]).toEqual([true, 'toit bleu'])
})

test('only a whole sentence about what was done takes it back', () => {
  for (const [kind, sentences] of Object.entries(STEPS_BACK))
    for (const text of sentences) expect(String(stepBackIn(text, 'enlève la piscine')), text).toBe(kind)
  expect(stepBackIn('pas d’étage finalement', 'une maison à étage')).toBeNull()
  expect(stepBackIn('pas de garage finalement', 'trois chambres, garage', { builtHouse: true })).toBeNull()
  expect(stepBackIn('non, remets-le où il était', 'mets le banc devant')).toBe('answer')
  expect(stepBackIn('no, leave them', 'take the oaks out')).toBe('removal')
  expect(stepBackIn('leave it', 'move the bench to the left')).toBeNull()
})

test('“and the shed” after a removal asks for another one, “and paint the shed” does not', () => {
  const earlier = ['remove the bench', 'and the oak']
  expect(asksForRemoval(withEarlier('and the shed', earlier))).toBe(true)
  expect(asksForRemoval(withEarlier('la haie aussi', ['enlève le banc']))).toBe(true)
  expect(asksForRemoval(withEarlier('and paint the shed', earlier))).toBe(false)
  expect(asksForRemoval(withEarlier('a shed', earlier))).toBe(false)
})
