/** What a request only speaks of, or names to tell what another thing is like, is not built, planted or painted. */
import { expect, test } from 'vitest'
import { ask } from './testing/ask'
import { EMPTY, GARDEN, HOUSE, withRooms } from './testing/scenes'

/**
 * An entry pairs a French and an English prompt that must lead to the same kinds of action in the
 * same scene. The two need not be translations: under “just one more takes none away” they say the
 * same, while under “what somebody does, or a leaf, is told” one speaks of leaves in the water and
 * the other of a mother picking flowers, yet both may yield only the bench. An empty `types` means
 * that the prompt must bring no action at all, as for “Less hedge”, where a second hedge would be
 * the mistake.
 */
const CASES = [
  {
    name: 'who is sick of a thing loses that, and no house',
    fr: 'Marre de tailler ces haies chaque année. Arrache tout',
    en: 'Fed up with the hedges growing so fast. Pull everything out',
    context: GARDEN,
    types: ['delete'],
  },
  {
    name: 'nor does who is sick of a colour lose anything',
    fr: 'Marre du marron. Banc blanc',
    en: 'Fed up with brown. Bench white',
    context: GARDEN,
    types: ['paint'],
  },
  {
    name: 'who comes home asks for no house, and ages are no areas',
    fr: 'Une allée jusqu’à la porte, je rentre à la maison tard',
    en: 'My wife and I, we’re 68 and 73. A path to the front door, we come home late',
    context: HOUSE,
    types: ['path'],
  },
  {
    name: 'who loves water wants no plumbing',
    fr: 'Mon petit-fils adore l’eau, mettez une barrière autour de la piscine',
    en: 'My grandson loves water, put a barrier round the pool',
    context: GARDEN,
    types: ['fence'],
  },
  {
    name: 'what somebody does, or a leaf, is told',
    fr: 'Le feuillage se reflétera dans l’eau, ajoute un banc',
    en: 'My mother picks flowers every morning, add a bench',
    context: HOUSE,
    types: ['object'],
  },
  {
    name: 'neither is what others did with theirs',
    fr: 'Mon voisin a remplacé sa haie par un mur, ajoute un banc',
    en: 'We are allergic to birch, add a bench',
    context: HOUSE,
    types: ['object'],
  },
  {
    name: 'a view of the garden is no new garden',
    fr: 'La fenêtre de la cuisine plus grande, j’aime voir le jardin',
    en: 'A bigger kitchen window please, we garden a lot',
    context: withRooms('kitchen'),
    types: ['opening'],
  },
  {
    name: 'who has an electric car asks for no other, and for no wiring',
    fr: 'On a une voiture électrique, ajoute un carport',
    en: 'We have an electric car, add a carport',
    context: HOUSE,
    types: ['object'],
  },
  {
    name: 'a house that is to come later is not built now',
    fr: 'Une haie autour du terrain, la maison on fait après',
    en: 'Before we build the house I want a hedge along the street',
    context: EMPTY,
    types: ['hedge'],
  },
  {
    name: 'the house that somebody lives in is no new one',
    fr: 'On habite une vieille maison, ajoute une haie au fond',
    en: 'We live in a cottage, add a hedge at the back',
    context: HOUSE,
    types: ['hedge'],
  },
  {
    name: 'a house that is named twice is one house',
    fr: 'Une maison en bois style chalet',
    en: 'House at the back, a normal one, 120 m²',
    context: EMPTY,
    types: ['house', 'camera'],
  },
  {
    name: 'the sound of water is no plumbing',
    fr: 'Le bruit de l’eau me calme, ajoute un banc',
    en: 'I love the sound of water, add a bench',
    context: HOUSE,
    types: ['object'],
  },
  {
    name: 'neither is a plant that needs little of it',
    fr: 'Un olivier qui demande peu d’eau',
    en: 'An olive tree that needs little water',
    context: HOUSE,
    types: ['plant'],
  },
  {
    name: 'a colour that is called after a fruit is no tree',
    fr: 'La porte d’entrée rouge cerise',
    en: 'A cherry red front door',
    context: HOUSE,
    types: ['paint'],
  },
  {
    name: 'flowers beside the front door leave its colour',
    fr: 'Des rosiers rouges près de la porte d’entrée',
    en: 'Red roses by the front door',
    context: HOUSE,
    types: ['plant'],
  },
  {
    name: 'the roof of the shed is not that of the house',
    fr: 'Peins le toit de l’abri en noir',
    en: 'Paint the roof of the shed black',
    context: HOUSE,
    types: [],
  },
  {
    name: 'just one more takes none away',
    fr: 'Juste encore un olivier',
    en: 'Just one more olive tree',
    context: GARDEN,
    types: ['plant'],
  },
  {
    name: 'what is wanted no more is taken away, and what comes there stays',
    fr: 'Plus de piscine, juste de l’herbe',
    en: 'No more pool, just grass there',
    context: GARDEN,
    types: ['delete', 'lawn'],
  },
  {
    name: 'what was sold, planted long ago or is driven all day is not wanted',
    fr: 'On a vendu la grande maison, mon grand-père avait planté un tilleul, ajoute un banc',
    en: 'We sold the big house, my husband drives a truck, add a bench',
    context: EMPTY,
    types: ['object'],
  },
  {
    name: 'what is said of a house that comes instead is not painted on the old one',
    fr: 'À la place de cette maison je voudrais une maison en pierre',
    en: 'Swap the present house for a stone one with a slate roof',
    context: HOUSE,
    types: ['delete', 'house', 'camera'],
  },
  {
    name: 'a house of others is not built',
    fr: 'On vient de vendre notre maison, commence par une clôture',
    en: 'A fence like the one around my parents’ house',
    context: EMPTY,
    types: ['fence'],
  },
  {
    name: 'to water the trees takes no pipes, and some green no paint',
    fr: 'Un peu de vert autour de la maison',
    en: 'Water the olive trees',
    context: HOUSE,
    types: [],
  },
  {
    name: 'less of a thing is no second one',
    fr: 'Moins de haie',
    en: 'Less hedge',
    context: GARDEN,
    types: [],
  },
  {
    name: 'a copy that is given its place is one thing',
    fr: 'Copie le banc et mets l’autre en face',
    en: 'Copy the bench and put the second one across from it',
    context: GARDEN,
    types: ['object'],
  },
  {
    name: 'a house for animals is none, and has no fence of its own',
    fr: 'Mettre une petite maison pour les poules au fond du jardin, avec grillage',
    en: 'A little house for the chickens with a fence',
    context: GARDEN,
    types: [],
  },
  {
    name: 'a house for bikes is a shed',
    fr: 'Une petite maison pour ranger nos vélos',
    en: 'A little house to keep our bikes in',
    context: HOUSE,
    types: ['object'],
  },
  {
    name: 'a house whose place is still to be chosen is not built for what can’t be had',
    fr: 'Un terrain de tennis d’abord, je déciderai ensuite où va la maison',
    en: 'Put a tennis court down first, then I shall decide where the house goes',
    context: EMPTY,
    types: [],
  },
  {
    name: 'a pool that has to go is not built again',
    fr: 'Qui a mis une piscine ici ? Je n’ai rien demandé. À dégager.',
    en: 'There’s a pool I never asked for, get rid of it please',
    context: GARDEN,
    types: ['delete'],
  },
  {
    name: 'an outdoor shower that can’t be had takes no pipes',
    fr: 'Une douche dehors avec de l’eau chaude',
    en: 'Outdoor shower with hot and cold water',
    context: HOUSE,
    types: [],
  },
  {
    name: 'what a carport stands opposite to is not built',
    fr: 'Carport pour deux voitures, 6 x 5,5 m, accolé à la maison du côté opposé au garage',
    en: 'A carport on the side opposite the garage',
    context: HOUSE,
    types: ['object'],
  },
]

// Whatever is not `name`, `context` or `types` falls into `said`, so its keys are taken for
// languages and its values for prompts. For the first entry that leaves `{ fr: 'Marre de
// tailler…', en: 'Fed up with…' }`. A new field on an entry, say a note, has to be taken out here
// by name as well, or it would be asked as a prompt in a language called “note”. The entry's name
// becomes the title of its test, which is all that tells a reader which rule was broken.
for (const { name, context, types, ...said } of CASES)
  test(name, async () => {
    // String keys come back in the order in which they were written, so French is asked before
    // English. Both run inside one test, and a failed expectation throws: when the French prompt
    // goes wrong, the English one is not asked in that run, and may still fail once the French is
    // mended.
    for (const [language, prompt] of Object.entries(said)) {
      // Both languages are given the same `context` object, and many entries share GARDEN or HOUSE
      // too. The prompts therefore count on the scene staying as it was: a change made to it in
      // place while one is answered would be met by the next.
      const { actions } = await ask(prompt, language, { context })
      // Only the types are compared, but their number and order count. For “Copy the bench and put
      // the second one across from it”, `['object']` passes and `['object', 'object']` fails; for
      // a new house, `['camera', 'house']` fails where `['house', 'camera']` is expected. Colour,
      // count, place and target go unchecked, so a bench painted in the wrong colour would still
      // pass as `['paint']`; such details need a test that looks at the fields.
      expect(actions.map(({ type }: { type: string }) => type)).toEqual(types)
    }
  })
