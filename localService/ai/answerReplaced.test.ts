/** However it is said, one thing gives way to another: the old one goes, the new one stands there, and that is all. */
import { expect, test } from 'vitest'
import type { Action } from './build/actions'
import { ask } from './testing/ask'
import { OUTSIDE, THINGS } from './testing/outside'

/** What goes, and what comes there. */
const REPLACED: readonly (readonly ['fr' | 'en', string, string[], string])[] = [
  ['en', 'The shed should be a pergola', ['shed'], 'pergola'],
  ['en', 'Could you switch the vegetable patch for a pergola?', ['bed'], 'pergola'],
  ['en', 'Put a birch where the bench is', ['bench'], 'bouleau'],
  ['en', 'The shed has had its day. Put a barbecue there instead.', ['shed'], 'bbq'],
  ['en', 'Take the oak out, a pergola in its place please', ['oak'], 'pergola'],
  ['en', 'Instead of the shed I’d like a pergola', ['shed'], 'pergola'],
  ['en', 'The olive that’s closest to the road, could that be a hawthorn instead?', ['olive'], 'feuillu'],
  ['en', 'Swap the olive nearest the table for a crab apple', ['olive2'], 'fruitier'],
  ['en', 'Rip out the olives and whack in two gum trees, same spots', ['olive', 'olive2'], 'feuillu'],
  ['en', 'The oak drops acorns all over the table. Swap it for a birch', ['oak'], 'bouleau'],
  ['en', 'The oak rains leaves on the vegetable patch. Put a birch there instead', ['oak'], 'bouleau'],
  ['en', 'Make the oak a cherry tree', ['oak'], 'fruitier'],
  ['en', 'Where the oak is I need a pergola', ['oak'], 'pergola'],
  ['en', 'Substitute a birch for the oak', ['oak'], 'bouleau'],
  ['en', 'Swap the olive nearest the oak for a birch. Olives sulk here.', ['olive2'], 'bouleau'],
  ['en', 'Replace the back olive tree with a birch', ['olive2'], 'bouleau'],
  ['en', 'I’m tired of the oak, plant something that blooms', ['oak'], 'fruitier'],
  ['en', 'I’d love the oak to be a birch', ['oak'], 'bouleau'],
  ['en', 'The oak, no. A birch would be nice', ['oak'], 'bouleau'],
  ['en', 'Oak trees in a garden this size? Replace them with a birch', ['oak'], 'bouleau'],
  ['fr', 'Le chêne salit tout, un bouleau serait mieux', ['oak'], 'bouleau'],
  [
    'en',
    'Both olive trees died last winter. Something hardier in their place',
    ['olive', 'olive2'],
    'bouleau',
  ],
  ['fr', 'Le chêne fait de l’ombre sur le potager, enlevez-le, un érable à la place', ['oak'], 'feuillu'],
  ['fr', 'C’est quoi ce cabanon ?? J’en veux pas. Mettez un barbecue à la place', ['shed'], 'bbq'],
  ['en', 'A wooden bench instead of that old one', ['bench'], 'bench'],
  ['fr', 'Un banc en pierre au lieu de celui-là', ['bench'], 'bench'],
  ['fr', 'Remplacez les oliviers par quelque chose qui supporte le froid', ['olive', 'olive2'], 'bouleau'],
  ['fr', 'Le banc, ça pourrait être trois cerisiers plutôt ?', ['bench'], 'fruitier'],
  [
    'fr',
    'Le chêne est énorme. Remplacez-le par un arbre plus petit, un olivier par exemple',
    ['oak'],
    'olivier',
  ],
  ['en', 'Olives never last up here, put two birches there instead', ['olive', 'olive2'], 'bouleau'],
  ['fr', 'Les oliviers gèlent chaque hiver, mettez autre chose', ['olive', 'olive2'], 'bouleau'],
  ['en', 'Swap the oak for a plum tree, or a birch if you haven’t got plums', ['oak'], 'fruitier'],
  ['en', 'The oak is huge and sheds onto the table, replace it with a maple', ['oak'], 'feuillu'],
  [
    'en',
    'I never cared for olive trees. Take them out and plant two birches there',
    ['olive', 'olive2'],
    'bouleau',
  ],
  ['fr', 'Le chêne n’a rien à faire là, mettez des bouleaux à la place', ['oak'], 'bouleau'],
  ['en', 'Replace those olive trees, anything that takes the cold', ['olive', 'olive2'], 'bouleau'],
  ['en', 'Could the shed make way for a pergola?', ['shed'], 'pergola'],
  ['en', 'Nobody sits on the bench any more, I’d love a barbecue in that spot', ['bench'], 'bbq'],
  ['fr', 'Les oliviers, j’en ai marre, ce sera plutôt deux bouleaux', ['olive', 'olive2'], 'bouleau'],
  ['fr', 'Les oliviers ont gelé cet hiver. Mettez des bouleaux à la place', ['olive', 'olive2'], 'bouleau'],
  ['fr', 'Le cabanon ne sert plus à rien, je verrais bien une pergola à cet endroit', ['shed'], 'pergola'],
  ['fr', 'Marre du chêne, plantez un bouleau à la place', ['oak'], 'bouleau'],
  [
    'fr',
    'Le chêne nous cache le soleil, abattez-le et plantez un petit arbre, un érable',
    ['oak'],
    'feuillu',
  ],
  ['fr', 'Échange le cabanon contre une pergola', ['shed'], 'pergola'],
  ['fr', 'Le potager demande trop de travail, je préférerais un barbecue', ['bed'], 'bbq'],
  ['fr', 'J’enlèverais l’abri, et à cet endroit je mettrais une pergola', ['shed'], 'pergola'],
  ['en', 'olive trees? in Norway? birches please', ['olive', 'olive2'], 'bouleau'],
  ['fr', 'des oliviers en Auvergne, quelle idée ! Plantez deux bouleaux', ['olive', 'olive2'], 'bouleau'],
  [
    'fr',
    'marre des glands du chêne sur la table, coupe le et plante un truc qui fleurit',
    ['oak'],
    'fruitier',
  ],
  ['en', 'The oak stays, olives go, put a birch in each spot', ['olive', 'olive2'], 'bouleau'],
  ['en', 'The two olives look daft next to a brick house, put birches', ['olive', 'olive2'], 'bouleau'],
  ['en', 'Shed never gets used, put a pergola there', ['shed'], 'pergola'],
  ['fr', 'Je ne vais jamais au fond : à la place du banc, un barbecue', ['bench'], 'bbq'],
  ['fr', 'Mets un bouleau là où il y a le potager', ['bed'], 'bouleau'],
  ['fr', 'Vire le chêne, une pergola au même endroit', ['oak'], 'pergola'],
  ['fr', 'Enlève l’abri et mets un barbecue dans ce coin', ['shed'], 'bbq'],
  [
    'fr',
    'Je voudrais que l’olivier le plus proche de la rue soit remplacé par un magnolia',
    ['olive'],
    'feuillu',
  ],
]
// Each row becomes one test. The third column has to be written in sorted order, because the
// deleted refs are sorted before they are compared: ['olive', 'olive2'] can match, ['olive2',
// 'olive'] never would. The last column is either a kind of object or a species, whichever the new
// thing carries.
for (const [language, prompt, gone, kind] of REPLACED) {
  test(`replaced: ${prompt}`, async () => {
    const { actions } = await ask(prompt, language, { context: OUTSIDE })
    // A replacement is no action of its own. It arrives as deletions plus one action that makes
    // the new thing, so the list is split by type here and again below.
    const removed = actions.filter(({ type }) => type === 'delete').map(({ target }) => target)
    // The deletions may come in any order, hence the sorting. A thing taken too many, one
    // forgotten or the same ref deleted twice makes the two lists differ.
    expect(removed.toSorted()).toEqual(gone)
    // Two new birches are still a single action that holds both, so one action is all that may be
    // left once the deletions are set aside. Whatever follows it lands in `more` and fails the
    // test.
    const [made, ...more] = actions.filter(({ type }) => type !== 'delete')
    expect(more).toEqual([])
    // When nothing was made, `made` is undefined and taking it apart throws, so a bare removal
    // fails here. The cast only satisfies the type checker and tests nothing.
    const { kind: own, species, position, positions } = made as Action
    // Objects name themselves by `kind`, plants by `species`. A pergola is thus found through the
    // first and a 'bouleau' through the second.
    expect(own ?? species).toBe(kind)
    // A single object has a `position`, plants have a list of `positions`, of which only the first
    // is looked at. An action with neither throws on this line, so a new thing that was given no
    // place cannot pass. Further coordinates after x and y are ignored.
    const [x, y] = (position ?? (positions as unknown[])[0]) as [number, number]
    // The box is two opposite corners, x0, y0 and x1, y1. Where several things go, the first ref
    // in the sorted list is the measure: for both olives the first new tree has to stand by
    // 'olive', not by 'olive2'.
    const [x0, y0, x1, y1] = THINGS[gone[0]!]!.box
    // Half the sum of the corners is the middle of the old thing, and the new one must lie less
    // than 3 from it in a straight line. Being off by 2 both ways gives about 2.83 and passes;
    // being off by 3 one way already fails.
    expect(Math.hypot(x - (x0 + x1) / 2, y - (y0 + y1) / 2)).toBeLessThan(3)
  })
}

// Two olives go but the wording asks for “a birch”, so the number comes from what is wished for
// and not from how many places become free.
test('replaced: “the olive trees with a birch” plants one', async () => {
  const { actions } = await ask('Replace the olive trees with a birch', 'en', { context: OUTSIDE })
  // The new plant is expected as the last action, after the deletions. Only the named fields are
  // compared, so a position may be there as well.
  expect(actions.at(-1)).toMatchObject({ species: 'bouleau', count: 1 })
})

// The opposite case: one shed goes and two trees come. “A couple of” has to be read as the number
// 2, and not as one tree for one shed.
test('replaced: “the shed with a couple of birches” plants two', async () => {
  const { actions } = await ask('Replace the shed with a couple of birches', 'en', { context: OUTSIDE })
  expect(actions.at(-1)).toMatchObject({ species: 'bouleau', count: 2 })
})

// Grass is the one thing asked for here that must not lead to an action. The three wordings name
// it as a thing to put down, as something to do, and as something that happens by itself.
for (const [language, prompt] of [
  ['fr', 'Enlève le cabanon, mets du gazon à la place'],
  ['en', 'Take the shed down and turf it over'],
  ['en', 'Get rid of the shed and let the grass grow back'],
] as const)
  test(`replaced: a lawn closes by itself, and nothing is said of it: ${prompt}`, async () => {
    // The scene is given a lawn of its own, so that the service has something it could wrongly
    // delete, change or mention.
    const lawn = { ref: 'lawn', name: 'Pelouse', kind: 'group' }
    // A new object with a new list is built, so the shared OUTSIDE stays untouched for the other
    // tests.
    const context = { ...OUTSIDE, objects: [...OUTSIDE.objects, lawn] }
    const { actions, message } = await ask(prompt, language, { context })
    // An array in toMatchObject must have the same length, so this allows the one deletion and
    // nothing else, while that deletion may carry more fields than the two named.
    expect(actions).toMatchObject([{ type: 'delete', target: 'shed' }])
    // Both languages are checked whatever the prompt's language is, because the object's own name,
    // “Pelouse”, could turn up in an English reply too.
    expect(message).not.toMatch(/pelouse|lawn/i)
  })

/** What goes of several, and no more. */
const TAKEN: readonly (readonly ['fr' | 'en', string, string[]])[] = [
  ['fr', 'Ne garde que le banc et le chêne dans le jardin', ['bed', 'olive', 'olive2', 'shed', 'table']],
  ['fr', 'Le chêne abîme le potager, il faut l’enlever', ['oak']],
  ['en', 'Keep the oak and get rid of all the other trees', ['olive', 'olive2']],
  [
    'fr',
    'On garde le banc et le chêne, le reste du jardin on enlève',
    ['bed', 'olive', 'olive2', 'shed', 'table'],
  ],
  ['en', 'One of the olives can go', ['olive2']],
  ['en', 'Remove the olive tree at the front', ['olive']], // the other stands further back, and neither before the house
  ['en', 'No bench', []], // says only what is not wanted
  ['en', 'Bench? Nah.', []],
  ['en', 'Too much clutter: bench, shed and veg bed can all go', ['bed', 'bench', 'shed']],
  ['fr', 'Le cabanon, poubelle', ['shed']],
  ['en', 'Bench out', ['bench']],
  ['en', 'We could live without the shed after all', ['shed']],
  ['fr', 'On abandonne le potager', ['bed']],
  ['fr', 'Plus besoin du cabanon', ['shed']],
  ['en', 'We couldn’t live without the shed', []],
  ['fr', 'On en a marre de ce cabanon, virez-le', ['shed']],
  ['en', 'Keep the bench, the rest can go', ['bed', 'oak', 'olive', 'olive2', 'shed', 'table']],
  ['fr', 'Supprime tout le jardin sauf le chêne', ['bed', 'bench', 'olive', 'olive2', 'shed', 'table']],
  ['en', 'No privacy without a shed', []],
  ['en', 'The garden would be brighter without the oak, can we try that?', ['oak']],
  ['en', 'The shed is no longer needed', ['shed']],
  ['fr', 'Le cabanon, on n’en a plus l’utilité', ['shed']],
  ['en', 'Remove the big tree', ['oak']],
  ['en', 'The oak has been dead for 3 years, chop it down', ['oak']],
  ['en', 'I don’t want the oak cut down', []],
  ['fr', 'Débarrassez le potager de ce banc', ['bench']],
  ['en', 'Remove the olives but not the one by the oak', ['olive']],
  ['en', 'I only want one olive tree', ['olive2']],
  ['en', 'Every olive has to go, the big tree can stay', ['olive', 'olive2']],
  ['en', 'Knock it down to one olive tree', ['olive2']],
  ['en', 'Remove the trees on the left', ['oak']],
  ['en', 'Keep the olive tree in front, remove the other one', ['olive2']],
  ['en', 'Remove all but one olive tree', ['olive2']],
  ['fr', 'Garde un olivier, supprime l’autre', ['olive2']],
  ['fr', 'Ne garde qu’un olivier', ['olive2']],
  ['fr', 'Un olivier de moins', ['olive2']],
  ['fr', 'Enlève un des deux oliviers', ['olive2']],
  ['fr', 'On garde le chêne, les oliviers partent', ['olive', 'olive2']],
  ['fr', 'L’abri et le banc partent, le potager reste', ['bench', 'shed']],
  ['fr', 'Retire un des arbres, celui qui est le plus près de la rue', ['olive']],
  ['fr', 'Vire les oliviers on est dans le nord ils vont geler', ['olive', 'olive2']],
  ['fr', 'Supprimez le potager et le cabanon, j’ai pas le temps', ['bed', 'shed']],
  ['fr', 'Enlève tous les arbres, le chêne on n’y touche pas', ['olive', 'olive2']],
  ['fr', 'Supprime les arbres mais pas le grand', ['olive', 'olive2']],
]
// As above, the expected refs must stand in sorted order. Where the wording leaves open which
// olive goes, as in “One of the olives can go”, the rows settle on 'olive2'; words such as “at the
// front” can turn that round to 'olive'.
for (const [language, prompt, gone] of TAKEN) {
  test(`taken away: ${prompt}`, async () => {
    const { actions } = await ask(prompt, language, { context: OUTSIDE })
    // One 'delete' is expected for each ref, so both the number and the type of the actions are
    // fixed. For an empty list, as with “No bench”, this means that nothing at all may be done.
    expect(actions.map(({ type }) => type)).toEqual(gone.map(() => 'delete'))
    // The line before has settled how many there are; this one settles which. With three refs
    // expected, the same one deleted twice would pass there and fail here.
    expect(actions.map(({ target }) => target).toSorted()).toEqual(gone)
  })
}
