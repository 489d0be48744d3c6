/** What the application is told to check of the place of things that are made or moved. */
import { expect, test } from 'vitest'
import { answer } from '../../answer'
import { OUTSIDE } from '../../testing/outside'

/**
 * Each row pairs a French prompt with an English one that must give the same relation, though the
 * two need not be literal translations: "au-dessus du banc" stands beside "on the bench", and both
 * expect `over`. `of` lists refs in the order the answer gives them, so a path from the shed to
 * the vegetable patch has its destination first: `bed`, then `shed`. A row without `of`, as for
 * the two ends of the bench, leaves the anchors unchecked.
 */
const PLACES: { fr: string; en: string; relation: string; of?: unknown[]; more?: object }[] = [
  { fr: 'Un banc sous le chêne', en: 'A bench under the oak', relation: 'under', of: ['oak'] },
  { fr: 'Une table à l’ombre', en: 'A table in the shade', relation: 'under', of: ['oak'] },
  { fr: 'Mets le banc sous le chêne', en: 'Put the bench under the oak', relation: 'under', of: ['oak'] },
  {
    fr: 'Un parasol au-dessus de la table',
    en: 'A parasol over the table',
    relation: 'over',
    of: ['table'],
  },
  {
    fr: 'Un rosier à côté de chaque olivier',
    en: 'A rose next to each olive tree',
    relation: 'each',
    of: ['olive', 'olive2'],
  },
  {
    fr: 'Un arbuste de chaque côté du banc',
    en: 'A shrub on each side of the bench',
    relation: 'bothSides',
    of: ['bench'],
  },
  { fr: 'Un arbuste à chaque bout du banc', en: 'A shrub at each end of the bench', relation: 'ends' },
  {
    fr: 'Un parasol au-dessus du banc',
    en: 'A parasol on the bench',
    relation: 'over',
    of: ['bench'],
  },
  {
    fr: 'Un banc contre la clôture du fond',
    en: 'A bench against the back fence',
    relation: 'edge',
    more: { side: 'back', isClose: true },
  },
  { fr: 'Un autre banc en face', en: 'Another bench opposite', relation: 'facing', of: ['bench'] },
  {
    fr: 'Un banc à gauche de la porte d’entrée',
    en: 'A bench to the left of the front door',
    relation: 'beyond',
    of: ['entrance'],
    more: { side: 'left' },
  },
  {
    fr: 'Un massif au pied du chêne',
    en: 'A flower bed at the foot of the old oak',
    relation: 'under',
    of: ['oak'],
  },
  {
    fr: 'De la lavande au pied des deux oliviers',
    en: 'Some lavender at the foot of the olive trees',
    relation: 'under',
    of: ['olive', 'olive2'],
  },
  {
    fr: 'Un parasol sur la moitié gauche de la terrasse',
    en: 'A parasol over the left half of the terrace',
    relation: 'half',
    of: ['terrace'],
    more: { side: 'left' },
  },
  { fr: 'Un banc à mi-chemin de l’allée', en: 'A bench halfway along the path', relation: 'halfway' },
  {
    fr: 'Un pommier au bout de la terrasse',
    en: 'An apple tree at the end of the terrace',
    relation: 'ends',
  },
  {
    fr: 'Une table, mais pas collée à la maison',
    en: 'A table, but not too close to the house',
    relation: 'apart',
  },
  {
    fr: 'Un barbecue à 3 m de la maison au minimum',
    en: 'A barbecue, no closer than 3 m to the house',
    relation: 'apart',
    of: ['house'],
    more: { distance: 3 },
  },
  {
    fr: 'Un banc là-bas, près de la clôture du fond',
    en: 'A bench back by the fence',
    relation: 'edge',
    more: { side: 'back' },
  },
  { fr: 'Un banc face au chêne', en: 'A bench opposite the oak', relation: 'facing', of: ['oak'] },
  {
    fr: 'Un chemin de l’abri au potager',
    en: 'A path from the shed to the vegetable patch',
    relation: 'joins',
    of: ['bed', 'shed'],
  },
]

for (const { fr, en, relation, of, more } of PLACES) {
  test(`place to check: ${fr}`, () => {
    // Both languages run inside one test that bears the French name, so a failure of the English
    // prompt is reported under the French sentence.
    for (const [language, prompt] of Object.entries({ fr, en })) {
      const request = { prompt, mode: 'build', context: OUTSIDE } as const
      const { actions } = answer({ ...request, history: [] }, language as 'fr' | 'en')
      expect(actions).toHaveLength(1)
      // The outer array is matched whole, so a second relation fails the test even when the
      // expected one is there. `objectContaining` lets `what` and `where` through unchecked, along
      // with fields such as `isClose` that a row doesn't mention.
      expect(actions[0]!.asked).toEqual([expect.objectContaining({ relation, ...(of && { of }), ...more })])
    }
  })
}

test('where the shed was, nothing is to be beside it', () => {
  const prompt = 'Move the shed to the back right corner, the bench can go where the shed was'
  const { actions } = answer({ prompt, mode: 'build', context: OUTSIDE, history: [] }, 'en')
  // The sentence moves two things, so the bench's action is picked by target, not by position. The
  // match covers the whole action: an `asked` list on it would fail here, which is how the test
  // shows that no relation to the shed is left. `closeTo` with one digit accepts a difference
  // below 0.05.
  expect(actions.find(({ target }) => target === 'bench')).toEqual({
    ...{ type: 'move', target: 'bench' },
    by: [expect.closeTo(-9.3, 1), expect.closeTo(-7.05, 1), 0],
  })
})
