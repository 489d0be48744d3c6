/** Doors and windows of the wall that the wand has picked. */
import { countWithin, lengthIn, mark, markAll, productIn, saidLengthIn } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber } from '../../language/nouns'
import type { Wish } from '../../language/wishes'
import { nameOf, withCount } from '../../names'
import { hasHouse } from '../../scene/houses'
import type { PickedOpening, PickedWall, Scene } from '../../scene/scene'
import { PAINTS } from '../../words/materials'
import { OPENINGS } from '../../words/objects'
import type { Action } from '../actions'
import type { Draft } from '../draft'
import { sizedAs, TALL_WORDS, WIDE_WORDS } from '../sizeWords'

const PAINT_WORDS = new Lexicon(PAINTS)

export type Opening = keyof typeof OPENINGS

/** The application tells the style by the name, and knows how high each one stands. */
const SIZES: Readonly<Record<Opening, { kind: 'door' | 'window' | 'hole'; width: number; height: number }>> =
  {
    garageDoor: { kind: 'door', width: 2.4, height: 2 },
    entranceDoor: { kind: 'door', width: 1, height: 2.15 },
    frenchWindow: { kind: 'window', width: 1.2, height: 2.15 },
    bay: { kind: 'window', width: 2.4, height: 2.15 },
    velux: { kind: 'window', width: 0.78, height: 0.98 },
    window: { kind: 'window', width: 1.2, height: 1.25 },
    door: { kind: 'door', width: 0.9, height: 2.15 },
    hole: { kind: 'hole', width: 0.9, height: 2.1 },
  }

/** Free beside other openings and the ends of the wall. */
const MARGIN = 0.15
const MOST_OPENINGS = 6
const ALIKE = new Set(['comme', 'pareil', 'pareille', 'meme', 'identique', 'same', 'like', 'matching'])

/**
 * Runs its refusals first and returns on each with a note; only then does it cut. Each cut is also
 * written into the picked wall, so scene.target.wall.openings changes here, not only the draft.
 */
export function addOpening(draft: Draft, scene: Scene, wish: Wish, opening: Opening) {
  const { target } = scene
  const what = nameOf(OPENINGS[opening], draft.language)
  mark(wish.word)
  const isAboutOld = wish.verb === null && wish.article !== 'indefinite' && PAINT_WORDS.find(wish.tokens) // "fenêtres en alu"
  if (target?.kind === 'wall' && (isAboutOld || draft.hasNote('pickOpening')))
    return draft.note('pickOpening')
  // A roof window never gets cut here, even with a wall picked, and without a picked wall there is
  // nothing to cut into. The whole wish is still marked before the note goes out.
  if (!target?.wall || opening === 'velux') {
    markAll(wish)
    return draft.note(opening === 'velux' ? 'pickRoof' : hasHouse(scene) ? 'whichWall' : 'useWand')
  }
  // An opening that is already picked blocks a new one unless the wish replaces it or the draft
  // already removes the target.
  const isReplaced = wish.joint === 'by' || draft.removes('target')
  if (target.opening && !isReplaced) return draft.note('replaceOpening', { what })
  const cuts: Action[] = []
  const count = countWithin(wish, MOST_OPENINGS) ?? 1
  for (let n = 0; n < count; n++) {
    const cut = cutOpening(opening, wish, target.wall, target.opening)
    if (!cut) draft.note('noRoomInWall', { what })
    if (!cut) break
    // Pushed before the next round, because freePosition reads this list: without it a second
    // window would get the same place as the first. The sill of 0 holds only where the cut brings
    // none of its own.
    target.wall.openings.push({ sill: 0, ...cut })
    cuts.push(cut)
  }
  // May be fewer than were wished: when the wall fills up, the loop stops with a note, and the
  // cuts made so far are still asked for.
  const item = cuts.length > 1 ? withCount(cuts.length, OPENINGS[opening], draft.language) : what
  if (cuts.length > 0) draft.ask(cuts, item)
}

/** "Duplique-la": one more of the same size in the same wall. */
export function copyOpening(draft: Draft, { target }: Scene, wish: Wish) {
  const wall = target?.wall
  const opening = target?.opening
  if (!wall || !opening) return
  const { kind, width, height, sill } = opening
  const cuts: Action[] = []
  for (let n = 0; n < Math.min(wish.tokens.find(isPlainNumber)?.value ?? 1, MOST_OPENINGS); n++) {
    const position = freePosition(width, wall, wish)
    if (position === null) break
    // The copy counts as taken at once, so that the next one looks for another gap.
    wall.openings.push({ ...opening, position })
    cuts.push({ type: 'opening', target: 'target', kind, position, width, height, sill, name: target.label })
  }
  const times = cuts.length > 1 ? ` × ${cuts.length}` : ''
  if (cuts.length > 0) return draft.ask(cuts, target.label.toLowerCase() + times)
  draft.note('noRoomInWall', { what: target.label.toLowerCase() })
}

/** Null when the wall has no room. */
function cutOpening(opening: Opening, wish: Wish, wall: PickedWall, old: PickedOpening | null) {
  const { kind, ...usual } = SIZES[opening]
  // Words of size change only the plain window; other kinds keep their usual measure.
  const sized = (side: number, words: typeof WIDE_WORDS) =>
    (opening === 'window' ? sizedAs(wish, side, words) : undefined) ?? side
  const isAlike = wish.tokens.some(({ text }) => ALIKE.has(text))
  const alike = isAlike ? wall.openings.find((other) => other.kind === kind) : undefined // "like the one beside it"
  const both = productIn(wish)
  // Small numbers are left out here, so the 2 of "2 windows" can't pass for a width, while 90
  // becomes 0.9 m below.
  const bare = wish.tokens.find((token) => isPlainNumber(token) && token.value! >= 20) // "une porte de 90"
  const said = both?.said ?? [lengthIn(wish, 'width') ?? bare, saidLengthIn(wish, 'height')]
  const [saidWidth, saidHeight] = both?.sides ?? said.map((token) => token?.value)
  mark(said.filter((token) => token !== undefined))
  // First what was said, then the size of the opening it should resemble, then the usual one.
  // Sizes already in metres pass through unchanged, being under 20.
  const width = inMetres(saidWidth ?? alike?.width ?? sized(usual.width, WIDE_WORDS))
  const height = inMetres(saidHeight ?? alike?.height ?? sized(usual.height, TALL_WORDS))
  // A replacement keeps the centre of the old opening, and its new width isn't measured against
  // the neighbours.
  const position = old?.position ?? freePosition(width, wall, wish)
  if (position === null) return null
  const sill = alike && { sill: alike.sill }
  return {
    type: 'opening',
    target: 'target',
    kind,
    position,
    width,
    height,
    ...sill,
    name: nameOf(OPENINGS[opening], 'fr'),
  }
}

/** "120 x 215" is in centimetres. */
export const inMetres = (side: number) => (side >= 20 ? side / 100 : side)

/** On the side that is named, else where the wall was picked, else in its widest free part. */
function freePosition(width: number, { length, openings, at }: PickedWall, { place }: Wish): number | null {
  // Positions are centres: 1.2 wide at 2 takes up 1.4 to 2.6.
  const taken = openings
    .map(({ position, width }) => ({ from: position - width / 2, to: position + width / 2 }))
    .toSorted((a, b) => a.from - b.from)
  const ends = [...taken.map(({ from }) => from), length]
  // One gap more than there are openings. With that window in a wall of 5, the gaps are 0.15 to
  // 1.25 and 2.75 to 4.85, so another of 1.2 fits only the second.
  const gaps = [{ to: 0 }, ...taken].map(({ to }, i) => ({ from: to + MARGIN, to: ends[i]! - MARGIN }))
  const isMeant = ({ from, to }: (typeof gaps)[number]) =>
    to - from >= width && (!place.side || from + to < length === (place.side === 'left'))
  // Widest first, which makes fitting[0] the fallback.
  const fitting = gaps.filter(isMeant).toSorted((a, b) => b.to - b.from - (a.to - a.from))
  const picked = place.side
    ? undefined
    : fitting.find(({ from, to }) => at !== null && from <= at && at <= to)
  const gap = picked ?? fitting[0]
  if (!gap) return null
  const wished = picked ? at! : (gap.from + gap.to) / 2
  // Keeps both edges inside the gap, then rounds to centimetres: in the gap from 2.75 to 4.85, a
  // pick at 3 moves a 1.2 window's centre to 3.35.
  return Math.round(Math.min(Math.max(wished, gap.from + width / 2), gap.to - width / 2) * 100) / 100
}
