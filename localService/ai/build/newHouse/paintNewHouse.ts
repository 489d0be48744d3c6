/** Colours and materials that a brief can't hold, on the house that the same answer builds. */
import { mark, pick } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import { ROOMS } from '../../words/houses'
import { FACADES, PAINTS, ROOFINGS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import type { Draft } from '../draft'
import { onStorey } from '../house/floors'
import { COLOUR_WORDS, FACADE, JOINERY, PARTS, paintPart } from '../house/paintedParts'
import type { StoreyWalls } from './wallsByStorey'

const METALS = new Lexicon({ aluminium: PAINTS.aluminium, acier: PAINTS.acier })
/**
 * Open at its end, so that "interieure" and "interieurs" match as well.
 */
const INSIDE = /^(?:interieur|inside|interior|dedans)/

/** "Stone below, timber above". */
export function paintStoreys(draft: Draft, target: string, storeys: readonly StoreyWalls[]) {
  for (const { storey, walls, said } of storeys) {
    // Only the words of this storey's walls are read, so the two materials can't mix. Where
    // nothing comes of them, they stay unmarked.
    const painted = paintPart(FACADE, { tokens: walls }, draft.language)
    if (!painted) continue
    mark(said)
    draft.ask(
      painted.actions.map((action) => ({ ...action, storey, target })),
      painted.item.replace(/\)$/, `${onStorey({ storey }, draft.language)})`),
    )
  }
}

/** A green front door, blue tiles, white bricks. */
export function paintNewHouse(draft: Draft, target: string, wishes: readonly Wish[]) {
  for (const { noun, refused, tokens } of wishes) {
    const part = noun && !refused ? PARTS[noun] : undefined
    if (!part || tokens.some(({ text }) => INSIDE.test(text))) continue
    const isJoinery = part.materials === JOINERY.materials
    // A new list of the same token objects: what is marked later shows in both lists.
    const left = { tokens: tokens.filter(({ isUsed, isLeft }) => !isUsed && !isLeft) }
    const hasColour = COLOUR_WORDS.find(left.tokens) !== null
    if (hasColour && COLOUR_WORDS.findAll(tokens).some(({ from }) => tokens[from]!.isUsed)) continue // "black and white"
    // Joinery goes on without a free colour, for a metal may still be named; other parts need a
    // colour that nothing has used.
    if (isJoinery && !hasColour && COLOUR_WORDS.find(tokens))
      pick(left, METALS) // "alu gris" has its colour
    else if (!isJoinery && !hasColour) continue
    // Walls and roofs have their materials from the brief. The tables are compared by identity, so
    // a copy of one would slip through.
    const materials = part.materials.filter((table) => table !== FACADES && table !== ROOFINGS)
    // All of these were free when the list was made, so this drops what has been used since, such
    // as a metal just picked.
    const unused = { tokens: left.tokens.filter(({ isUsed }) => !isUsed) }
    const painted = paintPart({ ...part, materials }, unused, draft.language)
    if (!painted) continue
    draft.ask(
      painted.actions.map((action) => ({ ...action, target })),
      painted.item,
    )
  }
}

const DOORS = { door: 'door', frenchWindow: 'french-window' } as const

/** "An office with its own door", "a French window in the kitchen". */
export function openNewHouse(draft: Draft, target: string, wishes: readonly Wish[]) {
  // A room named as the door's own place goes before the room of the wish just ahead, which counts
  // only when joined by "with". With neither, nothing is marked or asked.
  for (const [i, { noun, refused, place, joint, ...said }] of wishes.entries()) {
    if (refused || !isIn(DOORS, noun)) continue
    const before = wishes[i - 1]
    const ofRoom = joint === 'with' && before && isIn(ROOMS, before.noun) ? before : undefined
    const room = place.room ?? ofRoom?.noun
    if (!room) continue
    mark([...said.word, ...said.tokens.filter(({ text }) => LEADING_OUT.test(text))])
    mark(said.where.flatMap(({ tokens }) => tokens))
    // "2 bedrooms with a door" asks for one in each; a room that the door names itself never does.
    const each = !place.room && (ofRoom?.count ?? 1) > 1 && { each: true }
    const item = nameOf(OPENINGS[noun], draft.language)
    const action = { type: 'opening', target, room, style: DOORS[noun], ...each }
    draft.ask([action], isIn(ROOMS, room) ? `${item} (${nameOf(ROOMS[room], draft.language)})` : item)
  }
}
/**
 * Only these words beside the door are marked as understood; others in its tokens are left as they
 * were.
 */
const LEADING_OUT =
  /^(?:own|its|their|sa|propre|qui|donne|dehors|exterieure?|outside|separate|independante?|part|to|the|garden|jardin)$/
