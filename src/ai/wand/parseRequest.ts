/**
 * What a request means for the element that was picked with the wand. Null when the service has to answer: it is
 * better to ask than to do something that was not said.
 */
import type { WandTarget } from '../../arch/edits/wandTarget'
import type { OpeningStyle } from '../../arch/walls/openingStyles'
import { tAiWand } from '../../i18n/texts/aiWand'
import { stripNegatedClauses } from '../language/clauses'
import { materialFromText } from '../language/materialWords'
import { normalizeRequestText } from '../language/normalize'
import { explainWithoutChange } from '../language/screening'
import { words } from '../language/words'
import {
  type OpeningPlacement,
  parseRequestNumbers,
  placementFromText,
  type RequestNumbers,
} from './requestNumbers'

export type WandRequest =
  | { type: 'explain'; message: string } // changes nothing
  | { type: 'add-roof-window'; width?: number; height?: number; count: number }
  | { type: 'remove-opening'; style?: OpeningStyle }
  | { type: 'remove-element' }
  | ({ type: 'edit-opening' } & OpeningEdit)
  | { type: 'wall-thickness'; thickness: number }
  | { type: 'wall-thickness'; delta: number }
  | { type: 'wall-offset'; distance: number; toward: string } // "out", "in", "click" or a compass word as typed
  | AddOpening
  | { type: 'paint'; material: string; both: boolean; part?: 'roof' }

interface AddOpening {
  type: 'add-opening'
  style: OpeningStyle
  count: number
  where: OpeningPlacement
  width?: number
  height?: number
  sill?: number
  material?: string
}

/** Metres. Without an amount, the runner knows by how much. */
export interface SizeChange {
  sign: 1 | -1
  amount?: number
}

export interface OpeningEdit {
  style?: OpeningStyle
  width?: number
  height?: number
  sill?: number
  dw?: SizeChange
  dh?: SizeChange
  dx?: number // along the wall
  move?: OpeningPlacement
}

const ROOF_WINDOW = words(
  'velux; fenetre(s) de toit|toiture; chassis de toit|toiture; tabatiere(s); skylight(s); roof window(s)',
)
const REMOVE = words(
  'supprim…; enlev…; retir…; effac…; rebouch…; bouch…; condamn…; vire…; demoli…; detrui…; delete; remove; erase;' +
    'get rid; fill it|in|the; close it|up; brick|block|wall|board [w] up; take [w] out|away; knock [w] down',
)
const REPLACE = words('remplac…; replac…')
/** "Transforme-la en porte": another style for the opening that was picked. */
const TURN_INTO = words(
  'make it|this|that a|an; turn|change it|this|that into|to; transforme-la|le en; transform… [w3] en; change-la|le en; ouvre|ouvrir|open',
)
const WIDER = words('plus large(s); elargi…; agrandi…; plus grand…; wider; widen; bigger; larger; enlarge')
const NARROWER = words(
  'moins large(s); plus etroit…; retreci…; redui…; plus petit…; narrower; smaller; shrink; reduce',
)
const TALLER = words('plus haut…; rehauss…; taller; higher')
const SHORTER = words('moins haut…; plus bas|basse; shorter; lower')
const WIDTH_BY = words('plus|moins large(s) de; elargi…|retreci…|wider|narrower de|by')
const HEIGHT_BY = words('plus|moins haut… de; rehauss…|taller|shorter|higher|lower de|by')
const MOVE = words(
  'deplac…; decal…; bouge…; gliss…; pouss…; recul…; avanc…; move; shift; slide; offset; push; pull',
)
const THICKNESS = words('epaissi…; plus epais…; epaisseur; thicker; thicken; thickness; thick')
const THICKNESS_NOUN = words('epaisseur; thickness; thick')
const THICKER_BY = words('de plus; more; plus epais…; epaissi… de; thicker by')
const WALL = words('mur(s); cloison(s); paroi(s); wall(s)')
const HOUSE = words('maison(s); villa(s); batiment; house; home')
const BOTH_SIDES = words('deux cotes; entier; tout le mur; both sides; whole wall')
const NEW_HOUSE = words('un|une|1|nouvelle|autre|another|new [w] maison|villa|house')
const ADD = words('ajout…; perce…; cree…; fais|fait; mets|met; nouvelle; add; new')
const PLAIN_ADD = words('ajout…; add')
const EXTEND = words('agrandi…; etend…; rallong…; sureleve…; etage; extension; enlarge; extend; bigger')

const PARTS = {
  roof: words('toit(s); toiture(s); couverture(s); roof(s)'),
  floor: words('sol(s); plafond(s); floor(s); ceiling(s)'),
  wall: words('mur(s); facade(s); cloison(s); wall(s)'),
}
type Part = keyof typeof PARTS

/** What each kind of target is itself: a request that names another part is not about it. */
const PART_OF_TARGET: Partial<Record<WandTarget['kind'], Part>> = {
  wall: 'wall',
  roof: 'roof',
  room: 'floor',
}

/** In the order in which they are looked for. */
const STYLES = [
  [
    'garage',
    'porte(s) de|du garage; porte(s) garage; garage door(s); porte(s) sectionnelle(s)|basculante(s)|enroulable(s); porte de box',
  ],
  ['entrance', 'porte(s) d entree; porte principale; front door(s); entrance; entry door(s)'],
  ['french-window', 'porte(s) fenetre(s); porte(s)-fenetre(s); french window(s)|door(s); patio door(s)'],
  ['bay', 'baie(s); bay window(s); sliding [w] door(s); picture window(s); glass wall(s)'],
  ['window', 'fenetr…; window(s); hublot(s)'],
  ['door', 'porte(s); door(s)'],
  ['hole', 'trou(s); ouverture(s); passage(s); percement(s); hole(s); opening(s); doorway(s); arch|arches'],
] as const satisfies readonly (readonly [OpeningStyle, string])[]
const STYLE_PATTERNS = STYLES.map(([style, names]) => ({ style, pattern: words(names) }))

export function openingStyleFromText(text: string): OpeningStyle | null {
  return STYLE_PATTERNS.find(({ pattern }) => pattern.test(text))?.style ?? null
}

/** A request as it is read: its words, and what they name. */
interface Reading {
  text: string // normalised
  kind: WandTarget['kind']
  onWall: boolean
  style: OpeningStyle | null
  numbers: RequestNumbers
  resizes: boolean
  moves: boolean
}

export function parseWandRequest(typed: string, { kind }: Pick<WandTarget, 'kind'>): WandRequest | null {
  const refusal = explainWithoutChange(typed)
  if (refusal) return explain(refusal)
  const text = normalizeRequestText(stripNegatedClauses(typed))
  if (!text || NEW_HOUSE.test(text)) return null
  const numbers = parseRequestNumbers(text)
  if (ROOF_WINDOW.test(text)) {
    if (kind !== 'roof') return explain(tAiWand('veluxNeedsRoof'))
    const size = { ...within('width', numbers.width, 0.4, 2), ...within('height', numbers.height, 0.5, 2.5) }
    return { type: 'add-roof-window', ...size, count: numbers.count ?? 1 }
  }

  const style = openingStyleFromText(text)
  if (style && (REPLACE.test(text) || (kind === 'opening' && TURN_INTO.test(text)))) return null
  const place = placementFromText(text, numbers)
  const reading: Reading = {
    text,
    kind,
    onWall: kind === 'wall' || kind === 'opening',
    style,
    numbers,
    resizes: [WIDER, NARROWER, TALLER, SHORTER].some((pattern) => pattern.test(text)),
    moves: MOVE.test(text) || (!style && place.kind !== 'click'),
  }
  if (REMOVE.test(text)) return removal(reading)
  if (isEdit(reading)) return editOpening(reading, place)
  const change = kind === 'wall' && !style ? wallChange(reading) : null
  if (change) return change
  if (style) return addOpening(reading, style, place)
  return paint(reading) ?? (HOUSE.test(text) && EXTEND.test(text) ? explain(tAiWand('cannotExtend')) : null)
}

const explain = (message: string): WandRequest => ({ type: 'explain', message })

/** A number that can't be meant is left to the runner's own choice. */
function within<Key extends string>(
  key: Key,
  value: number | undefined,
  min: number,
  max: number,
): { [K in Key]?: number } {
  const isMeant = value !== undefined && value >= min && value <= max
  return (isMeant ? { [key]: value } : {}) as { [K in Key]?: number }
}

/** "Retire 10 cm d’épaisseur" takes off a length, not the wall. */
function removal({ text, kind, style, numbers }: Reading): WandRequest | null {
  const takesLength = numbers.amount ?? numbers.width ?? numbers.height
  if (takesLength !== undefined || THICKNESS.test(text)) return null
  if (kind === 'opening') {
    return WALL.test(text) && !style ? { type: 'remove-element' } : { type: 'remove-opening' }
  }
  return kind === 'wall' && style ? { type: 'remove-opening', style } : { type: 'remove-element' }
}

function isEdit({ text, kind, onWall, style, numbers, resizes, moves }: Reading): boolean {
  if (!onWall) return false
  const isAbout = kind === 'opening' || (style !== null && (resizes || moves) && !ADD.test(text))
  const { width, height, sill } = numbers
  const isMeasured = kind === 'opening' && (width ?? height ?? sill) !== undefined && !PLAIN_ADD.test(text)
  return isAbout && (resizes || moves || isMeasured)
}

function editOpening(
  { text, style, numbers, resizes, moves }: Reading,
  place: OpeningPlacement,
): WandRequest | null {
  const widthBy = WIDTH_BY.test(text)
  const heightBy = HEIGHT_BY.test(text)
  const edit: OpeningEdit = {
    ...within('width', widthBy ? undefined : numbers.width, 0.3, 12),
    ...within('height', heightBy ? undefined : numbers.height, 0.3, 4),
    ...within('sill', numbers.sill, 0, 3),
  }
  const amount = moves ? undefined : numbers.amount
  const change = (sign: 1 | -1, by: number | undefined, most: number): SizeChange => ({
    sign,
    ...within('amount', by ?? amount, 0.01, most),
  })
  if (edit.width === undefined) {
    if (WIDER.test(text)) edit.dw = change(1, widthBy ? numbers.width : undefined, 10)
    if (NARROWER.test(text)) edit.dw = change(-1, widthBy ? numbers.width : undefined, 10)
  }
  if (edit.height === undefined) {
    if (TALLER.test(text)) edit.dh = change(1, heightBy ? numbers.height : undefined, 4)
    if (SHORTER.test(text)) edit.dh = change(-1, heightBy ? numbers.height : undefined, 4)
  }
  if (moves && place.kind !== 'click') {
    const isSide = place.kind === 'left' || place.kind === 'right'
    if (isSide && numbers.amount !== undefined && !resizes) {
      edit.dx = place.kind === 'left' ? -numbers.amount : numbers.amount
    } else edit.move = place
  }
  if (Object.keys(edit).length === 0) return null
  return { type: 'edit-opening', ...(style && { style }), ...edit }
}

const OUTWARDS = words('exterieur; dehors; outward(s); outside; out')
const INWARDS = words('interieur; dedans; inward(s); inside; in')
const COMPASS = /(?<![a-z0-9])(?:nord|sud|est|ouest|north|south|east|west)(?![a-z0-9])/
const IT = words('le; it')

/** Of a wall that was picked: its thickness, or its place. */
function wallChange({ text, numbers, moves }: Reading): WandRequest | null {
  if (THICKNESS.test(text)) {
    const { thickness } = within('thickness', numbers.width ?? numbers.amount, 0.01, 1)
    return THICKNESS_NOUN.test(text) && !THICKER_BY.test(text) && thickness !== undefined
      ? { type: 'wall-thickness', thickness }
      : { type: 'wall-thickness', delta: thickness ?? 0.1 }
  }
  if (!moves || !(WALL.test(text) || IT.test(text) || numbers.amount !== undefined)) return null
  const { distance } = within('distance', numbers.amount, 0.01, 50)
  if (distance === undefined) return explain(tAiWand('offsetHowMuch'))
  const toward = OUTWARDS.test(text)
    ? 'out'
    : INWARDS.test(text)
      ? 'in'
      : (COMPASS.exec(text)?.[0] ?? 'click')
  return { type: 'wall-offset', distance, toward }
}

const DOUBLE = words('double')
const LARGE = words('grande; large; big; wide')

function addOpening(
  { text, kind, onWall, numbers }: Reading,
  style: OpeningStyle,
  where: OpeningPlacement,
): WandRequest {
  if (!onWall) {
    const advice = tAiWand(kind === 'roof' ? 'onRoofAskVelux' : 'clickWallItself')
    return explain(tAiWand('needsWall', { style: tAiWand(`style.${style}`), where: advice }))
  }
  const { width, height, sill, amount, count = 1 } = numbers
  const request: AddOpening = {
    type: 'add-opening',
    style,
    count,
    where,
    ...within('width', width ?? (height === undefined ? amount : undefined), 0.3, 12),
    ...within('height', height, 0.3, 4),
    ...within('sill', sill, 0, 3),
  }
  if (style === 'garage' && request.width === undefined) {
    if (DOUBLE.test(text)) request.width = 4.8
    else if (LARGE.test(text)) request.width = 3
  }
  const material = materialFromText(text.replace(/baies? vitrees?|vitrage/g, ' '))
  if (material && material !== 'verre') request.material = material
  return request
}

function paint({ text, kind }: Reading): WandRequest | null {
  const found = materialFromText(text)
  if (!found) return null
  const named = (Object.keys(PARTS) as Part[]).filter((part) => PARTS[part].test(text))
  const own = PART_OF_TARGET[kind]
  if (named.length > 1 || (own && named.some((part) => part !== own))) return null
  const material = kind === 'roof' && found === 'carrelage' ? 'tuile' : found
  const isRoof = kind === 'house' && named[0] === 'roof'
  return { type: 'paint', material, both: BOTH_SIDES.test(text), ...(isRoof && { part: 'roof' }) }
}
