/** Where things go that stand outside already, and what becomes of them there. */
import { expect, test } from 'vitest'
import { ask } from './testing/ask'
import { type Box, OUTSIDE, THINGS } from './testing/outside'
import { HOUSE } from './testing/scenes'

/** The middle of each thing that was moved, once it is there. */
async function placesAfter(prompt: string, language: string) {
  // The scene goes in without a history, so each sentence is judged by itself. Nothing is applied
  // to OUTSIDE here: the moves come back as data, and the places are worked out below from where
  // the things stood before.
  const { actions } = await ask(prompt, language, { context: OUTSIDE })
  // Keyed by target, so when two actions hit the same thing the later one replaces the earlier and
  // the two shifts are not added up. A prompt that is answered with two moves of one thing
  // therefore belongs in CHANGED, where the whole list is compared.
  return Object.fromEntries(
    actions.map(({ type, target, by }) => {
      // A box is [x0, y0, x1, y1], its low corner and then its high one. The exclamation mark
      // exists for the compiler alone: a target that THINGS does not hold, or an action without a
      // target, throws on reading the box and fails the test.
      const [x0, y0, x1, y1] = THINGS[target as string]!.box // only these stand there
      // NaN makes every action that is no move fail, since no comparison with NaN holds, while its
      // target still shows up among the keys. Where the shift has a third number, the height, it
      // is dropped here.
      const [dx, dy] = type === 'move' ? (by as [number, number]) : [NaN, NaN]
      // Half the sum of the two edges is the middle, and the shift is added to it. The shed's box
      // [-8, 12, -5, 14.5] has its middle at (-6.5, 13.25), so a shift of [2, 0] would give (-4.5,
      // 13.25). x grows to the right and y towards the back, away from the street.
      return [target, { x: (x0 + x1) / 2 + dx, y: (y0 + y1) / 2 + dy }]
    }),
  )
}

/** Where it has to stand then. */
const MOVED: { fr: string; en: string; places: Record<string, Box> }[] = [
  {
    fr: 'Le banc est au bout du monde, mamie n’ira jamais',
    en: 'That bench is miles away, gran will never get there',
    places: { bench: [-2, 8, 8, 13] },
  },
  {
    fr: 'Mets le banc sous le chêne',
    en: 'Put the bench under the oak',
    places: { bench: [-9, 22, -3, 28] },
  },
  {
    fr: 'Déplace l’abri dans le coin derrière à droite',
    en: 'Move the shed to the back right corner',
    places: { shed: [22, 24, 30, 30] },
  },
  {
    fr: 'Mets l’abri dans l’autre coin',
    en: 'Move the shed to the other corner',
    places: { shed: [22, 24, 30, 30] },
  },
  {
    fr: 'Personne ne s’assoit jamais sur ce banc, mettez-le sous le chêne',
    en: 'We never sit on that bench, put it under the oak',
    places: { bench: [-9, 22, -3, 28] },
  },
  {
    fr: 'Le banc, tu me le mets sous le chêne',
    en: 'The bench has to go under the oak',
    places: { bench: [-9, 22, -3, 28] },
  },
  {
    fr: 'Banc 2 m plus loin de la maison',
    en: 'Bench 2 m further from the house',
    places: { bench: [2, 21, 4, 23] },
  },
  {
    fr: 'Il faudrait que le banc parte de 2 m vers la gauche',
    en: 'Bench 2 m to the left',
    places: { bench: [0, 19, 1, 21] },
  },
  {
    fr: 'Mets le banc plus près de la rue',
    en: 'The bench spoils the view, move it closer to the street',
    places: { bench: [-10, -10, 30, -7] },
  },
  {
    fr: 'Déplace les deux oliviers près de l’abri',
    en: 'Both olive trees should stand by the shed',
    places: { olive: [-10, 8, 0, 20], olive2: [-10, 8, 0, 20] },
  },
  {
    fr: 'Rapproche la table de la porte', // the one on that side of the house
    en: 'Move the table closer to the door',
    places: { table: [7, 9, 11, 12] },
  },
  {
    fr: 'Mets la table sur la terrasse',
    en: 'The table belongs on the terrace, move it onto the terrace',
    places: { table: [0, 9, 6, 12] },
  },
  {
    fr: 'Mets l’olivier du fond à côté de l’abri',
    en: 'Move the olive tree behind the house next to the shed',
    places: { olive2: [-10, 8, 0, 18] },
  },
  {
    fr: 'Échange l’abri et le potager',
    en: 'Swap the shed and the vegetable patch',
    places: { shed: [14, 18, 19, 21], bed: [-8, 12, -4.5, 15.5] },
  },
  {
    fr: 'Mets l’abri derrière la maison et le banc là où était l’abri',
    en: 'The shed should go behind the house, and the bench where the shed was',
    places: { shed: [-1, 9, 13, 25], bench: [-8, 12, -5, 14.5] },
  },
  {
    fr: 'Le banc est un peu près de la table, recule-le d’un mètre',
    en: 'The bench is a bit close to the table, move it back a metre',
    places: { bench: [1, 19, 2.3, 21] },
  },
  {
    fr: 'Mets le banc et la table sur la terrasse',
    en: 'The bench and the table should be on the terrace',
    places: { bench: [0, 9, 6, 12], table: [0, 9, 6, 12] },
  },
  {
    fr: 'Aligne les 2 oliviers le long de la haie du fond',
    en: 'Line the olive trees up along the back hedge',
    places: { olive: [-10, 25, 30, 30], olive2: [-10, 25, 30, 30] },
  },
  {
    fr: 'Le chêne est trop près de la maison, déplace-le de 1 m vers le fond',
    en: 'The oak is too close to the house, move it 1 m to the back',
    places: { oak: [-9, 24, -3, 28] },
  },
  {
    fr: 'Ça fait trois jours que je le demande : la cabane est trop près de la maison. Au moins 9 mètres.',
    en: 'Whoever put the shed there has never seen a fire. It wants to be at least 9 m from the house.',
    places: { shed: [-10, 14, 0, 24] },
  },
  {
    fr: 'le banc est trop loin pour elle, mets-le contre la maison',
    en: 'Nobody uses the bench over there. Tuck it against the house wall',
    places: { bench: [-2, 0, 14, 13] },
  },
  {
    fr: 'cabane : de l’autre côté du jardin',
    en: 'shed: other side of garden',
    places: { shed: [20, 8, 30, 18] },
  },
  {
    fr: 'Mettez l’abri à droite', // of the garden, and not beside the house
    en: 'Put the shed on the right',
    places: { shed: [22, 11, 30, 16] },
  },
  {
    fr: 'Le banc est trop près du potager. Mettez-le au fond à côté du chêne',
    en: 'The bench is too close to the vegetable patch. Put it at the back, next to the oak',
    places: { bench: [-10, 20, 0, 30] },
  },
  {
    fr: 'L’abri devrait aller de l’autre côté, il est trop près du chêne',
    en: 'The shed should go on the other side, it’s too close to the oak',
    places: { shed: [20, 8, 30, 18] },
  },
  {
    fr: 'On aimerait lire sous le chêne, déplacez le banc',
    en: 'We want to read under the oak, move the bench there',
    places: { bench: [-9, 22, -3, 28] },
  },
  {
    fr: 'Le potager à gauche plutôt qu’à droite',
    en: 'The vegetable patch on the left instead of on the right',
    places: { bed: [-10, 0, 0, 30] },
  },
  {
    fr: 'La table à l’ombre s’il vous plaît',
    en: 'Could the table go somewhere in the shade?',
    places: { table: [-9, 22, -3, 28] },
  },
  {
    fr: 'Table sous le chêne', // none is new
    en: 'Table under the oak',
    places: { table: [-9, 22, -3, 28] },
  },
  {
    fr: 'Mets la table de l’autre côté du potager',
    en: 'Put the table on the other side of the vegetable patch',
    places: { table: [20, 17, 28, 24] },
  },
  {
    fr: 'Le potager manque de soleil, il faudrait qu’il passe à gauche',
    en: 'The vegetable patch gets no sun, so it has to go over to the left hand side',
    places: { bed: [-10, 0, 0, 30] },
  },
  {
    fr: 'Pourquoi le banc est si loin du chêne ? Plus près !',
    en: 'Why is the bench so far away from the oak? Closer!',
    places: { bench: [-10, 18, 0, 30] },
  },
  {
    fr: 'Il faudrait au moins 6 m entre la table et le potager',
    en: 'There should be at least 6 m between the table and the vegetable patch',
    places: { bed: [18, 10, 30, 26] },
  },
  {
    fr: 'On se cogne à l’abri, tu peux lui trouver une autre place ?',
    en: 'We keep bumping into the shed, can you find a better place for it?',
    places: { shed: [20, 8, 30, 18] },
  },
  {
    fr: 'La table ferait mieux d’être 2 m à gauche, le banc suit bien sûr',
    en: 'Shift the table 2 m to the left, the bench comes along of course',
    places: { table: [6.9, 20, 7.1, 21], bench: [0.7, 20, 0.9, 21] },
  },
]
// One test for each row, named after the English sentence. Both languages have to reach the same
// places, so a new row needs a range that suits both wordings, even where they are no literal
// translations of each other.
for (const { fr, en, places } of MOVED) {
  test(`moved: ${en}`, async () => {
    // The keys fr and en serve as the language codes handed to ask. French runs first, and when it
    // fails the English sentence of that row is not tried any more.
    for (const [language, prompt] of Object.entries({ fr, en })) {
      const after = await placesAfter(prompt, language)
      // Exactly the listed things may be touched: one that is moved besides fails here, and so
      // does one that is left where it was. Sorting takes the order of the actions out of it. This
      // check has to come before the loop, which reads after[ref] without asking whether it is
      // there.
      expect(Object.keys(after).sort()).toEqual(Object.keys(places).sort())
      for (const [ref, [x0, y0, x1, y1]] of Object.entries(places)) {
        // The range holds for the middle of the thing and not for its whole outline, with both
        // ends included. A wide range leaves the exact spot open. A narrow one pins down a measure
        // that was told: a table 2 m to the left must end between 6.9 and 7.1, which still leaves
        // room for rounding.
        expect(after[ref]!.x).toBeGreaterThanOrEqual(x0)
        expect(after[ref]!.x).toBeLessThanOrEqual(x1)
        expect(after[ref]!.y).toBeGreaterThanOrEqual(y0)
        expect(after[ref]!.y).toBeLessThanOrEqual(y1)
      }
    }
  })
}

/**
 * Halving an area takes the root of one half on both sides: 0.707 × 0.707 is 0.5, so a patch of 5
 * by 3 m goes from 15 m² to 7.5 m². The second argument allows a difference below 0.005, so the
 * factor may be rounded.
 */
const HALF = expect.closeTo(Math.SQRT1_2, 2) // of the ground that it covers

/**
 * Shifts and factors are given as x, y, height. A factor is the wanted measure divided by the
 * present one: the shed is 3 by 2.5 m, so 4 by 3 gives 4 / 3 = 1.333 and 3 / 2.5 = 1.2. Where the
 * prompt claims 3 m and wants 4, the 1.6 is 4 / 2.5, from the side as it stands and not from the
 * claim. To turn its back on the oak, the bench at (2.8, 20.3) looks at the oak's mirror point: 2
 * × 2.8 + 6 = 11.6 and 2 × 20.3 − 25 = 15.6.
 */
const CHANGED: { prompt: string; actions: object[] }[] = [
  {
    prompt: 'Line the shed up with the bench', // it goes along with none
    actions: [{ type: 'move', target: 'shed', by: [0, 7.05, 0] }],
  },
  {
    prompt: 'The bench isn’t in line with the house. Can you fix that?',
    actions: [{ type: 'move', target: 'bench', by: [3.2, 0, 0] }],
  },
  {
    prompt: 'The bench needs to go back another metre',
    actions: [{ type: 'move', target: 'bench', by: [0, 1, 0] }],
  },
  {
    prompt: 'Shift the shed 2 m to the right and 1 m back',
    actions: [
      { type: 'move', target: 'shed', by: [2, 0, 0] },
      { type: 'move', target: 'shed', by: [0, 1, 0] },
    ],
  },
  {
    prompt: 'Half the vegetable patch would be plenty',
    actions: [{ type: 'scale', target: 'bed', factor: [HALF, HALF, 1] }],
  },
  {
    prompt: 'The shed is tiny, double it', // its floor
    actions: [{ type: 'scale', target: 'shed', factor: [1.41, 1.41, 1] }],
  },
  {
    prompt: 'The table should go the other way round, we keep bumping into it', // half a turn would change nothing
    actions: [{ type: 'rotate', target: 'table', angle: 90 }],
  },
  {
    prompt: 'I’d like the shed door to face the oak',
    actions: [{ type: 'rotate', target: 'shed', towards: [-6, 25] }],
  },
  {
    prompt: 'Could the table run lengthways instead of across?',
    actions: [{ type: 'rotate', target: 'table', angle: 90 }],
  },
  {
    prompt: 'The bench with its back to the oak please',
    actions: [{ type: 'rotate', target: 'bench', towards: [expect.closeTo(11.6), expect.closeTo(15.6)] }],
  },
  {
    prompt: 'Can the two olive trees stand further apart?',
    actions: [
      { type: 'move', target: 'olive', by: [0, -5, 0] },
      { type: 'move', target: 'olive2', by: [0, 5, 0] },
    ],
  },
  {
    prompt: 'The bench should face the oak',
    actions: [{ type: 'rotate', target: 'bench', towards: [-6, 25] }],
  },
  {
    prompt: 'Turn the bench so that we can watch the birds in the oak',
    actions: [{ type: 'rotate', target: 'bench', towards: [-6, 25] }],
  },
  {
    prompt: 'The shed is too small for the mower and three bikes, make it 4 by 3 metres',
    actions: [{ type: 'scale', target: 'shed', factor: [1.333, 1.2, 1] }],
  },
  { prompt: 'We’ve decided against the oak. Take it out.', actions: [{ type: 'delete', target: 'oak' }] },
  {
    prompt: 'Shed: 50 cm higher, flat roof',
    actions: [{ type: 'scale', target: 'shed', factor: [1, 1, 1.217] }],
  },
  {
    prompt: 'The olive trees stand without order. Please arrange them in one line with 4 m distance',
    actions: [
      { type: 'move', target: 'olive', by: [4.5, 4.5, 0] },
      { type: 'move', target: 'olive2', by: [4.5, -11.5, 0] },
    ],
  },
  {
    prompt: 'Make place for 2 cars next to the house',
    actions: [
      {
        type: 'path',
        name: 'Stationnement',
        parking: { depth: 5.5 },
        count: 2,
        width: 5.4,
      },
    ],
  },
  {
    prompt: 'My sister visits a lot, I want her to be able to park next to the house', // of no car is anything said
    actions: [expect.objectContaining({ type: 'path', name: 'Stationnement', width: 2.7 })],
  },
  {
    prompt: 'I want to be able to park two cars out front', // and asks for none
    actions: [expect.objectContaining({ type: 'path', name: 'Stationnement', width: 5.4, side: 'front' })],
  },
  {
    prompt: 'The vegetable patch isn’t big enough, add another one beside it', // the first stays as it is
    actions: [
      expect.objectContaining({
        type: 'bed',
        points: [
          [20, 18],
          [25.4, 18],
          [25.4, 21],
          [20, 21],
        ],
      }),
    ],
  },
  {
    prompt: 'We roast at the table, some shade please',
    actions: [expect.objectContaining({ type: 'object', kind: 'parasol' })],
  },
  {
    prompt: 'I can’t stand looking at that shed. Bushes in front of it please',
    actions: [{ type: 'plant', species: 'arbuste', count: 3, near: 'shed' }],
  },
  {
    prompt: 'Two more benches and a path from the house',
    actions: [
      { type: 'object', kind: 'bench', count: 2 },
      { type: 'path', to: 'Banc' },
    ],
  },
  {
    prompt: 'A row of bamboo on the left to hide the neighbours', // all along it, and taller than they are
    actions: [
      {
        ...{ type: 'plant', species: 'arbuste', count: 30, height: 2.2 },
        ...{ side: 'left', near: 'boundary', row: true },
      },
    ],
  },
  {
    prompt:
      'Everyone next door can look straight at us. The neighbours on the left, I mean. Something tall there?',
    actions: [{ type: 'hedge', along: 'left', height: 2.2 }],
  },
  {
    prompt: 'A flower bed with roses behind the house', // they grow in it
    actions: [{ type: 'bed', kind: 'flowers', species: 'fleuri', side: 'back' }],
  },
  { prompt: 'The shed in brick, not wood', actions: [{ type: 'paint', target: 'shed', material: 'brique' }] },
  { prompt: 'Remove the bench, we do not like it', actions: [{ type: 'delete', target: 'bench' }] },
  { prompt: 'Move the bench 6 m to the right', actions: [{ type: 'move', target: 'bench', by: [6, 1, 0] }] }, // past the table
  {
    prompt: 'Shed, bench: all white', // none is new
    actions: ['shed', 'bench'].map((target) => ({ type: 'paint', target, material: 'blanc' })),
  },
  {
    prompt: 'The bench and the shed in white',
    actions: ['bench', 'shed'].map((target) => ({ type: 'paint', target, material: 'blanc' })),
  },
  {
    prompt: 'The shed is 3 m wide, I need 4',
    actions: [{ type: 'scale', target: 'shed', factor: [1, 1.6, 1] }],
  },
  {
    prompt: 'The shed is too tight for my wood lathe, make it 4 x 3 with a window', // and of no other wood
    actions: [{ type: 'scale', target: 'shed', factor: [1.333, 1.2, 1] }],
  },
  {
    prompt: 'Remove the bench from there and move it 1 m back', // it goes nowhere else
    actions: [{ type: 'move', target: 'bench', by: [0, 1, 0] }],
  },
  {
    prompt: 'Paint the table red, and the bench too so they go together',
    actions: ['table', 'bench'].map((target) => ({ type: 'paint', target, material: 'rouge' })),
  },
  {
    prompt: 'Make the shed grey. Same for the bench',
    actions: ['shed', 'bench'].map((target) => ({ type: 'paint', target, material: 'gris' })),
  },
  {
    prompt: 'The vegetable patch should be 6 m long and 2 m wide',
    actions: [{ type: 'scale', target: 'bed', factor: [1.2, 0.667, 1] }],
  },
  {
    prompt: 'The shed hides the bench. Get rid of it',
    actions: [{ type: 'delete', target: 'shed' }],
  },
  {
    prompt: 'Make the bench 2 m long and tell me what it costs',
    actions: [{ type: 'scale', target: 'bench', factor: [1.25, 1, 1] }],
  },
  { prompt: 'Bench white', actions: [{ type: 'paint', target: 'bench', material: 'blanc' }] },
  {
    prompt: 'Turn the bench towards the house',
    actions: [{ type: 'rotate', target: 'bench', towards: [6, 4.5] }],
  },
  {
    prompt: 'Paint the shed white and put roses in front', // of the shed
    actions: [
      { type: 'paint', target: 'shed', material: 'blanc' },
      { type: 'plant', species: 'fleuri', count: 5, near: 'shed' },
    ],
  },
  {
    prompt: 'A bench under the oak with lavender next to it', // and not by the old bench
    actions: [
      { type: 'object', kind: 'bench', near: 'oak' },
      { type: 'plant', species: 'lavande', count: 5, near: 'Banc' },
    ],
  },
  {
    prompt: 'I want the shed as long as the vegetable patch',
    actions: [{ type: 'scale', target: 'shed', factor: [1.667, 1, 1] }],
  },
]
// Unlike the rows above, these are asked in English alone and compare the actions themselves, of
// whatever type, instead of the places that come of them.
for (const { prompt, actions } of CHANGED) {
  test(`changed: ${prompt}`, async () => {
    // The whole list has to match, in its order: “Shed, bench” paints the shed first, “The bench
    // and the shed” the bench. Plain numbers must be equal to the last digit, so a change in how
    // factors are rounded breaks many rows at once. Fields beyond the listed ones fail too, except
    // where a row uses objectContaining, which looks at the named ones and lets others pass.
    expect((await ask(prompt, 'en', { context: OUTSIDE })).actions).toEqual(actions)
  })
}

/**
 * The second sentence often lacks its verb or its object and takes it from the first: “And the
 * shed” deletes after a removal, but paints red after a wish for red. The turn of -180 takes back
 * the 90 degrees of before and goes 90 further the other way. An empty list is a full expectation:
 * a single action of any kind fails the row.
 */
const AFTERWARDS: { before: string; prompt: string; actions: object[] }[] = [
  {
    before: 'Rotate the table 90 degrees',
    prompt: 'No, the other way',
    actions: [{ type: 'rotate', target: 'table', angle: -180 }],
  },
  {
    before: 'Paint the table red',
    prompt: 'Nah, blue',
    actions: [{ type: 'paint', target: 'table', material: 'bleu' }],
  },
  { before: 'Move the table back', prompt: 'Plant something by the shed', actions: [] },
  { before: 'A greenhouse by the shed', prompt: 'A bit bigger, 4x2.5', actions: [] }, // not the table
  { before: 'A bird bath on the lawn', prompt: 'Nearer the kitchen window', actions: [] }, // and no new window
  {
    before: 'A table by the shed',
    prompt: 'Make it big enough for the camper van', // which can't be had: the table stays
    actions: [],
  },
  {
    before: 'Remove the oak',
    prompt: 'The shed as well',
    actions: [{ type: 'delete', target: 'shed' }],
  },
  {
    before: 'Shift the bench 1 m back',
    prompt: 'Another 50 cm',
    actions: [{ type: 'move', target: 'bench', by: [0, 0.5, 0] }],
  },
  { before: 'Remove the oak', prompt: 'And the shed', actions: [{ type: 'delete', target: 'shed' }] },
  {
    before: 'The bench should be red',
    prompt: 'And the shed',
    actions: [{ type: 'paint', target: 'shed', material: 'rouge' }],
  },
]
for (const { before, prompt, actions } of AFTERWARDS) {
  test(`after “${before}”: ${prompt}`, async () => {
    // The first answer is really asked for, so the history holds the wording that ask gives today,
    // and a change to its messages can change the second answer. Its actions are not checked here.
    const { message } = await ask(before, 'en', { context: OUTSIDE })
    // Older turns come first. The new prompt is not part of the history but is passed by itself in
    // the call below.
    const history = [
      { role: 'user', content: before },
      { role: 'assistant', content: message },
    ]
    // The scene is still the untouched OUTSIDE: the actions of the first answer have not been
    // carried out in it. What was done before is known to this call through the two messages
    // alone.
    expect((await ask(prompt, 'en', { context: OUTSIDE, history })).actions).toEqual(actions)
  })
}

test('what can’t be had stays meant, and nothing else is changed for it', async () => {
  // Written by hand, unlike the histories above, because the refusal itself is the starting point.
  // The same sentence is expected again below, so both have to be changed together.
  const history = [
    { role: 'user', content: 'Add a greenhouse' },
    { role: 'assistant', content: 'Not available here: greenhouse.' },
  ]
  // The bench is selected on purpose: it is the tempting wrong answer to “it”. The spread makes a
  // new context and leaves OUTSIDE as it is for the other tests. If no object had the ref bench,
  // the selection would be empty and the test would prove much less.
  const context = { ...OUTSIDE, selection: OUTSIDE.objects.filter(({ ref }) => ref === 'bench') }
  // Each sentence starts from the same history, so they do not build on one another. toMatchObject
  // passes over further fields of the answer, but an empty array still matches nothing except an
  // empty array.
  for (const prompt of [
    'Bit bigger',
    'Further from the terrace',
    'Nearer the window',
    'Paint it white',
    'Remove it',
  ])
    expect(await ask(prompt, 'en', { context, history })).toMatchObject({
      actions: [],
      message: 'Not available here: greenhouse.',
    })
  // The counterpart: once a thing is named that does stand there, the refused greenhouse must not
  // hold it up. One action is all that is checked, not which one.
  expect((await ask('Paint the shed white', 'en', { context, history })).actions).toHaveLength(1)
})

/**
 * The inner spread keeps the other fields of the site. Without it the new site would consist of
 * its ground and nothing else.
 */
const ON_PLOT = { ...OUTSIDE, site: { ...OUTSIDE.site, ground: 'terrain' } }
/**
 * The last entry is a piece of the answer and not all of it, compared letter by letter, so one
 * that begins with a full stop has to follow an earlier sentence. The 8.9 m between bench and shed
 * lie between their outlines: from middle to middle, (2.8, 20.3) to (-6.5, 13.25), it would be
 * about 11.7 m.
 */
const ASKED: [prompt: string, language: string, said: string][] = [
  [
    'What have I got in the garden?',
    'en',
    'Outside: 1 bench, 1 table, 1 garden shed, 1 vegetable patch, 1 oak, 2 olive trees, 1 terrace.',
  ],
  ['Y a-t-il la place pour un abri derrière la maison ?', 'fr', 'Oui, il y a la place'],
  ['Can we build a summer house for 20 000 euros?', 'en', 'I don’t know any prices'],
  ['Is there room for a pool of 30 x 20 m?', 'en', 'No, I find no free space there'],
  ['The neighbours can see us in the pool, what can I do?', 'en', 'A taller hedge, a fence or trees'],
  ['How long is the yard behind the house?', 'en', '21 m from the house to the boundary, about 797 m² free'],
  ['On garde 5 m avec les voisins, il reste quelle surface ?', 'fr', 'À 5 m des limites'],
  ['Ça tiendrait, un bassin devant la maison ?', 'fr', 'Oui, il y a la place : Bassin'],
  ['Where would a pool of 12 x 6 m go?', 'en', '. Left side, right side, street side.'],
  ['Tu placerais où un barbecue ?', 'fr', 'Le mieux : juste à côté de la terrasse'],
  ['Can we sit twelve people on the terrace?', 'en', 'No. The terrace is enough for about 9'],
  ['J’ai tout viré par erreur, comment je récupère ça ?', 'fr', 'Ctrl+Z'],
  ['C’est nu derrière l’abri, vous planteriez quoi ?', 'fr', 'un banc derrière l’abri'],
  ['What is next to the shed?', 'en', 'Next to it: none.'],
  ['Is the bench touching the shed?', 'en', 'No. Bench – Garden shed: 8.9 m.'],
]
for (const [prompt, language, said] of ASKED) {
  test(`asked: ${prompt}`, async () => {
    // Here the mode is set to ask, and the words are what counts. Whether actions come along with
    // them is not looked at.
    expect((await ask(prompt, language, { context: ON_PLOT, mode: 'ask' })).message).toContain(said)
  })
}

test('several things that are too near go away', async () => {
  for (const [language, prompt] of [
    ['fr', 'Les oliviers sont-ils trop près de la maison ? Si oui, déplace-les'],
    ['en', 'The olive trees are too close to the house, shift them'],
  ] as const) {
    // The French sentence is a question with a condition, the English one a plain statement, and
    // both must lead to the moves themselves and not just to an answer.
    const { actions } = await ask(prompt, language, { context: OUTSIDE })
    // Each tree gets a direction of its own, one to the right and one to the back, rather than one
    // shift for both.
    expect(actions).toEqual([
      { type: 'move', target: 'olive', by: [2, 0, 0] },
      { type: 'move', target: 'olive2', by: [0, 2, 0] },
    ])
  }
})

test('a measure that is told changes alone', async () => {
  const of = async (prompt: string) => (await ask(prompt, 'en', { context: OUTSIDE })).actions
  // The third factor stays 1: length and width were told, so the height must not grow along with
  // them.
  expect(await of('Make the shed 4 x 3 m')).toEqual([
    { type: 'scale', target: 'shed', factor: [1.333, 1.2, 1] },
  ])
  // An area is spread evenly over both sides: 60 m² over the present 5 × 3 = 15 m² is 4, and its
  // root gives 2 for each. Putting the 4 on both sides would make 240 m².
  expect(await of('Make the vegetable patch 60 m²')).toEqual([
    { type: 'scale', target: 'bed', factor: [2, 2, 1] },
  ])
})

test('“in the corner” is that of the terrace on which it stands', async () => {
  // Everything but the place is taken over from the selected table, so the ref stays the one that
  // is expected as target. The new box is 2 by 1 m.
  const table = { ...OUTSIDE.selection[0]!, bbox: { min: [2, 9.5, 0.1], max: [4, 10.5, 0.9] } }
  // The table has to be in both lists with the same box, because the prompts say just “it” and
  // leave the selection to tell what is meant. The objects are replaced and not added to, so the
  // table's old place does not come in as well.
  const context = { ...OUTSIDE, objects: [...HOUSE.objects, table], selection: [table] }
  for (const [language, prompt] of [
    ['fr', 'Mets-la dans le coin'],
    ['en', 'Tuck it into the corner'],
  ] as const) {
    const { actions } = await ask(prompt, language, { context })
    // The terrace reaches from 0 to 6 in x and from 9 to 12 in y. The shift brings the table's
    // left edge from 2 to 0.1 and its back edge from 10.5 to 11.9, which leaves 0.1 m to both
    // sides of the back left corner. The corner of the garden would lie far beyond that.
    expect(actions).toEqual([{ type: 'move', target: 'table', by: [-1.9, 1.4, 0] }])
  }
})

test('what is to be hidden and isn’t there moves nothing else', async () => {
  // Empty also means that no fence is put up by itself: without the bins there is nothing that it
  // could stand in front of.
  for (const [language, prompt] of [
    ['fr', 'Cache les poubelles derrière une clôture'],
    ['en', 'Hide the bins behind a fence'],
  ] as const)
    expect((await ask(prompt, language, { context: OUTSIDE })).actions).toEqual([])
})
