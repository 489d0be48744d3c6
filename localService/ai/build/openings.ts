/** Doors and windows of the wall that the wand has picked. */
import { lengthIn, sizeIn } from '../language/details'
import type { Wish } from '../language/wishes'
import { nameOf, withCount } from '../names'
import type { PickedOpening, PickedWall, Scene } from '../scene/scene'
import { OPENINGS } from '../words/objects'
import type { Action } from './actions'
import type { Draft } from './draft'

/**
 * Turns a wish for doors or windows into opening actions for the picked wall. Each opening takes
 * its kind and sill from a table, and its width and height too unless the wish gives them. It goes
 * where the replaced opening was, or in the middle of the widest gap. Each cut is added to the
 * scene's wall before the next is placed, so the wall in the scene changes along the way.
 */
export type Opening = keyof typeof OPENINGS

/** `name` also tells the application which style is meant. */
const SIZES: Readonly<
  Record<Opening, { kind: 'door' | 'window' | 'hole'; width: number; height: number; sill: number }>
> = {
  garageDoor: { kind: 'door', width: 2.4, height: 2, sill: 0 },
  entranceDoor: { kind: 'door', width: 1, height: 2.15, sill: 0 },
  frenchWindow: { kind: 'window', width: 1.2, height: 2.15, sill: 0 },
  bay: { kind: 'window', width: 2.4, height: 2.15, sill: 0 },
  velux: { kind: 'window', width: 0.78, height: 0.98, sill: 0.9 },
  window: { kind: 'window', width: 1.2, height: 1.25, sill: 0.9 },
  door: { kind: 'door', width: 0.9, height: 2.15, sill: 0 },
  hole: { kind: 'hole', width: 0.9, height: 2.15, sill: 0 },
}

/** Kept free beside other openings and the ends of the wall. */
const MARGIN = 0.15

export function addOpening(draft: Draft, { target }: Scene, wish: Wish, opening: Opening) {
  const what = nameOf(OPENINGS[opening], draft.language)
  // A velux gets the same note as a missing wall, so it never reaches cutOpening.
  if (!target?.wall || opening === 'velux') return draft.note('useWand')
  // Past this line a picked opening means a replacement, and cutOpening takes over its position.
  if (target.opening && wish.joint !== 'by') return draft.note('replaceOpening', { what })
  const cuts: Action[] = []
  for (let n = 0; n < Math.min(wish.count ?? 1, MOST_OPENINGS); n++) {
    const cut = cutOpening(opening, wish, target.wall, target.opening)
    if (!cut) draft.note('noRoomInWall', { what })
    // Cuts that already found room are kept: if the third of three doesn't fit, the note is given
    // and two are still asked for.
    if (!cut) break
    // Without this the next free position would be the same one again.
    target.wall.openings.push(cut)
    cuts.push(cut)
  }
  if (cuts.length > 0)
    draft.ask(cuts, cuts.length > 1 ? withCount(cuts.length, OPENINGS[opening], draft.language) : what)
}

const MOST_OPENINGS = 6

/** In place of the old one, or in the widest free part of the wall; null when there is no room. */
function cutOpening(opening: Opening, wish: Wish, wall: PickedWall, old: PickedOpening | null) {
  const usual = SIZES[opening]
  // A pair of sides comes first; else only a width is looked for, and the height stays the usual
  // one.
  const [saidWidth, saidHeight] = sizeIn(wish) ?? [lengthIn(wish, 'width'), undefined]
  const width = inMetres(saidWidth ?? usual.width)
  const height = inMetres(saidHeight ?? usual.height)
  const position = old?.position ?? freePosition(width, wall)
  if (position === null) return null
  // French whatever the draft's language, since the application reads the style from it.
  const name = nameOf(OPENINGS[opening], 'fr')
  return {
    type: 'opening',
    target: 'target',
    kind: usual.kind,
    position,
    width,
    height,
    sill: usual.sill,
    name,
  }
}

/** "120 x 215" is in centimetres. */
const inMetres = (side: number) => (side >= 20 ? side / 100 : side)

/**
 * In a wall of 5 m with a 1 m opening centred at 1, the gaps are 0 to 0.5 and 1.5 to 5; a 1.2 m
 * window needs 1.5 m and is centred at 3.25.
 */
function freePosition(width: number, { length, openings }: PickedWall): number | null {
  const taken = openings.map(({ position, width }) => [position - width / 2, position + width / 2] as const)
  // The infinite outer edges make both ends of the wall bound a gap, so a wall without openings is
  // one gap.
  const edges = [
    [-Infinity, 0] as const,
    ...taken.toSorted((a, b) => a[0] - b[0]),
    [length, Infinity] as const,
  ]
  const gaps = edges.slice(1).map((next, i) => ({ from: edges[i]![1], to: next[0] }))
  // Of equally wide gaps the first along the wall is kept.
  const widest = gaps.reduce((best, gap) => (gap.to - gap.from > best.to - best.from ? gap : best))
  if (widest.to - widest.from < width + 2 * MARGIN) return null
  return Math.round(((widest.from + widest.to) / 2) * 100) / 100
}
