/** A house and what stands round it, each thing in a place of its own. */
import { HOUSE } from './scenes'

/**
 * A rectangle on the ground in metres, the corner with the smaller x and y first and the opposite
 * corner last. The order matters because OUTSIDE copies the first two numbers into bbox.min and
 * the last two into bbox.max without sorting them, so swapped corners would give a box whose min
 * lies above its max. Height is not part of it: each entry of THINGS carries its own, and the
 * solid box starts at z = 0. The bench, [2, 20, 3.6, 20.6], is thus 1.6 m long, 0.6 m deep and,
 * with its height, 0.9 m tall.
 */
export type Box = [x0: number, y0: number, x1: number, y1: number]

/** Behind the house, which looks towards smaller y, on a plot of 40 × 40 m. */
export const THINGS: Readonly<Record<string, { name: string; type?: string; box: Box; height: number }>> = {
  bench: { name: 'Banc', box: [2, 20, 3.6, 20.6], height: 0.9 },
  table: { name: 'Table de jardin', box: [8, 20, 10, 21], height: 0.8 },
  shed: { name: 'Abri de jardin', box: [-8, 12, -5, 14.5], height: 2.3 },
  bed: { name: 'Potager', type: 'bed', box: [14, 18, 19, 21], height: 0.5 },
  oak: { name: 'Chêne', type: 'plant', box: [-9, 22, -3, 28], height: 9 },
  olive: { name: 'Olivier', type: 'plant', box: [22, 2, 25, 5], height: 4 },
  olive2: { name: 'Olivier', type: 'plant', box: [22, 22, 25, 25], height: 4 },
}
/**
 * The plot runs from -10 to 30 on both axes. With the house on [0, 0, 12, 9] this leaves 10 m in
 * front of the entrance, 21 m behind the house, 10 m on the side of smaller x and 18 m on the
 * other. Each box in THINGS lies inside these limits, and a new one should too if it is to stand
 * on the parcel. OUTSIDE derives the four parcel corners from this box, so a change here moves the
 * boundary but not the things.
 */
const PLOT: Box = [-10, -10, 30, 30]

/**
 * Each thing becomes an object, but only one with a type also enters site.garden: the bed, the oak
 * and the two olive trees do, while bench, table and shed are known from objects alone. Both olive
 * trees have the same name, so only ref tells them apart. The house stays first in objects because
 * HOUSE.objects is spread before the things. The selection repeats the table's box by hand and has
 * to be changed together with THINGS.table. The parcel lists its four corners in order round the
 * plot, without repeating the first. Each garden rect is the very array held in THINGS, not a
 * copy.
 */
export const OUTSIDE = {
  ...HOUSE,
  objects: [
    ...HOUSE.objects,
    ...Object.entries(THINGS).map(([ref, { name, box, height }]) => ({
      ref,
      name,
      kind: 'group',
      bbox: { min: [box[0], box[1], 0], max: [box[2], box[3], height] },
    })),
  ],
  selection: [
    { ref: 'table', name: 'Table de jardin', kind: 'group', bbox: { min: [8, 20, 0], max: [10, 21, 0.8] } },
  ],
  site: {
    ...HOUSE.site,
    parcel: [
      [PLOT[0], PLOT[1]],
      [PLOT[2], PLOT[1]],
      [PLOT[2], PLOT[3]],
      [PLOT[0], PLOT[3]],
    ],
    garden: Object.entries(THINGS).flatMap(([ref, { name, type, box }]) =>
      type ? [{ ref, type, name, rect: box }] : [],
    ),
  },
}
