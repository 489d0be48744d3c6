/** The ground that the house stands on: how large it is, and how steep. */
import { formatNumber, type Language } from '../../../shared/language'
import { groundBeside } from '../build/outside/spots/freeGround'
import { type StraightSide, sidesOf } from '../build/sides'
import { findNouns } from '../language/nouns'
import { SIDE_OF_LINE, takePlace } from '../language/places'
import { type Token, textOf } from '../language/tokens'
import { readRequest } from '../language/vocabulary'
import { capitalized, metres, nameOf, sides } from '../names'
import type { Point } from '../scene/fields'
import {
  areaOf,
  boundsOf,
  extentOf,
  grown,
  isInside,
  lengthAround,
  middle,
  reachTowards,
  stepFrom,
} from '../scene/plan'
import type { Scene } from '../scene/scene'
import { frontOf, type Home } from '../scene/site'
import { standing } from '../scene/standing'
import { fillIn } from '../texts'
import { HOUSES } from '../words/houses'
import { isIn, type Noun } from '../words/nouns'
import { COMPASS } from '../words/places'
import { HOUSE_ON_PLOT as SAID } from '../words/planning'
import { sayWhetherSo } from './limits'
import { sayRoomFor } from './roomFor'
import { openArea } from './sizes'
import { ADVICE } from './texts'
import { sayView } from './whereabouts'

/**
 * Turns what the site knows of its parcel into sentences: its size, the ground still free, the
 * house that would fit, and the slope. Each exported function picks a text from ADVICE and fills
 * it with figures worked out in metres and square metres. sayPlot and saySlope answer whatever was
 * asked, with the no-terrain text where the terrain isn't real. sayFreeGround and sayHouseOnPlot
 * first test the wording and give null when the question isn't theirs, so a caller can try
 * something else.
 */
export function sayPlot({ site }: Scene, language: Language, asked: readonly Token[] = []): string {
  const { isRealTerrain, parcel } = site
  if (!isRealTerrain) return fillIn(ADVICE.noTerrain, language)
  const [x, y] = extentOf(boundsOf(parcel))
  // Width runs along the street front, so the extents swap when the front looks along x. A parcel
  // of 20 by 30 with front [1, 0] is told as 30 wide and 20 deep.
  const [width, depth] = Math.abs(frontOf(site)[0]) > 0.5 ? [y, x] : [x, y]
  const isDeep = asked.some(({ text }) => /^(?:deep\w*|depth|profond\w*|long\w*)$/.test(text))
  // A length is compared first, and the area is tried when that yields an empty text. With both
  // empty, the plain description stands alone.
  const yes =
    sayWhetherSo(isDeep ? depth : width, asked, language) ||
    sayWhetherSo(areaOf(parcel), asked, language, 'm2')
  return (
    yes +
    fillIn(ADVICE.plot, language, {
      area: formatNumber(areaOf(parcel), 0, language),
      width: metres(width, language),
      depth: metres(depth, language),
      around: formatNumber(lengthAround(parcel), 0, language),
    })
  )
}

/**
 * Tested last in sayFreeGround: the answers about boundaries, a side of the house or the lawn
 * don't need such a word.
 */
const LEFT = /\b(?:left|remain\w*|reste\w*|restera\w*|libres?|free|mow|tondre|build on|construire)\b/
const GROUND =
  /\b(?:gardens?|yard|plot|land|ground|grass|lawn|pelouse|gazon|space|room|boundar\w+|jardin|terrain|herbe|place|espace|gap|passage|strip|limites?|voisins?|neighbou?rs?|m2|metres?|tondre|mow)\b/
const ASKS_HOW_MUCH =
  /\b(?:how (?:much|big|long|deep|wide|far|many)|much|combien|quelle|beaucoup|comment|what|surface|superficie|area|size)\b/
const MAY_BUILD = /\b(?:may|allowed|can|peux|peut|puis|pouvons|droit)\b.*\b(?:build|construire|batir)\b/
const EDGES = /\b(?:boundar\w+|edges?|border|limites?|bords?|voisins?|neighbou?rs?)\b/
/**
 * Nouns that may occur in a question about free ground. Any other one makes it a question about
 * that thing, and sayFreeGround steps back.
 */
const OF_GROUND: readonly Noun[] = ['garden', 'land', 'lawn', 'house', 'usualRoom']

/** "How much garden is left behind the house?", "what can I build on if I stay 3 m away from the boundaries?" */
export function sayFreeGround(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const { parcel, isRealTerrain, home, builtArea } = scene.site
  const text = textOf(tokens)
  // Nouns from this word on are left out of the check below, so "without the pool" doesn't turn
  // the question into one about the pool.
  const without = tokens.findIndex(({ text }) => /^(?:sans|hors|without|except|excluding)$/.test(text)) // "… the pool"
  const isOfOthers = findNouns(without < 0 ? tokens : tokens.slice(0, without)).some(
    ({ id }) => !OF_GROUND.includes(id),
  )
  if (!isRealTerrain || isOfOthers || !GROUND.test(text) || !ASKS_HOW_MUCH.test(text)) return null
  const told = (square: number) => formatNumber(square, 0, language)
  const kept = tokens.find(({ unit }) => unit === 'm')?.value
  const isToEdge = EDGES.test(text)
  // A distance together with a word for the boundary asks what remains inside that margin. A
  // distance of 0 counts as none and falls through to the answers below.
  if (kept && isToEdge) {
    const area = told(openArea(boundsOf(parcel), scene, kept))
    return fillIn(ADVICE.buildable, language, { kept: metres(kept, language), area })
  }
  // A side named with the boundary, used when takePlace finds no side of its own.
  const ofEdge = isToEdge && tokens.flatMap((token) => SIDE_OF_LINE.get(token.text) ?? [])[0]
  const { side = ofEdge } = takePlace(tokens).place
  // "Around" has no single depth to tell, and without a house there is nothing to be beside. Both
  // go on to the lawn and the free ground.
  if (side && side !== 'around' && home)
    return fillIn(ADVICE.besideHouse, language, {
      side: capitalized(sayView(side, scene.site, language)),
      depth: metres(depthBeside(side, home, parcel), language),
      area: told(openArea(groundBeside(side, boundsOf(parcel), scene.site), scene)),
    })
  const lawn = findNouns(tokens).some(({ id }) => id === 'lawn') && standing('lawn', scene)?.plan
  if (lawn) return fillIn(ADVICE.green, language, { area: told(openArea(lawn, scene)) })
  // With nothing built, the whole parcel would be "left", which sayPlot already tells; null leaves
  // the question open.
  if (!LEFT.test(text) || builtArea === 0) return null
  const left = fillIn(ADVICE.freeGround, language, { area: told(areaOf(parcel) - builtArea) })
  return MAY_BUILD.test(text) ? `${left} ${fillIn(ADVICE.buildingRules, language)}` : left
}

/** "How large a house fits here, 4 m from the boundaries?", "would 150 m² leave a garden?": asked before one is drawn. */
export function sayHouseOnPlot(
  all: readonly Token[],
  scene: Scene,
  language: Language,
  question: string | null = null, // in a request that wishes for something too
): string | null {
  const { isRealTerrain, parcel, home } = scene.site
  // With a separate question, the wording, nouns and area are read from that part alone. The
  // margin and the test for an order still look at the whole request.
  const tokens = question ? readRequest(question, language) : all
  const [text, nouns] = [textOf(tokens), findNouns(tokens).map(({ id }) => id)]
  const isOfHouse = nouns.some((id) => isIn(HOUSES, id) || id === 'storeys') || SAID.building.test(text)
  const said = tokens.find(({ unit }) => unit === 'm2')?.value
  // A stated area asks what it would leave over; without one, the question must be about the
  // largest house. A bedroom next to an area rules the first kind out.
  const isAsked = said ? SAID.leaving.test(text) && !nouns.includes('bedroom') : SAID.largest.test(text)
  const isMeant = isOfHouse && isAsked && SAID.asked.test(text) && !SAID.ordered.test(textOf(all))
  if (home || !isRealTerrain || !isMeant) return null
  // Three metres unless a distance is given; a stated 0 is kept, since ?? replaces missing values
  // alone.
  const kept = all.find(({ unit }) => unit === 'm')?.value ?? 3 // metres
  const area = said ?? openArea(boundsOf(parcel), scene, kept)
  const told = (square: number) => formatNumber(Math.max(square, 0), 0, language)
  const plot = areaOf(parcel)
  // On a plot of 500 m², a house of 150 m² gives left 350 and more 425, the latter taking off half
  // the area. An area beyond the plot is told as 0 by the clamp in told.
  const left = { left: told(plot - area), more: told(plot - area / 2), whole: told(plot), built: told(area) }
  if (said)
    return `${sayRoomFor(tokens, scene, language) ?? ''} ${fillIn(ADVICE.houseLeaves, language, left)}`.trim()
  const size = sides(extentOf(grown(boundsOf(parcel), -kept)), language)
  // A quarter of the plot, unless the margins allow less: 600 m² gives 150, or 130 if no more than
  // that is open. The garden left over is reckoned from this figure, not from the largest possible
  // house.
  const usual = Math.min(area, plot * USUAL_SHARE)
  return fillIn(ADVICE.largestHouse, language, {
    ...{ kept: metres(kept, language), size, built: told(area) },
    ...{ usual: told(usual), left: told(plot - usual) },
  })
}

const USUAL_SHARE = 0.25 // of a plot is built on

/** From the middle of that wall straight to the edge of the plot, in decimetres. */
function depthBeside(side: StraightSide, { rect, front }: Home, parcel: readonly Point[]): number {
  const way = sidesOf(front)[side]
  // Half the house's extent in that direction leads from its middle to the wall, where the walk
  // begins.
  const wall = Math.abs(reachTowards(way, extentOf(rect))) / 2
  let depth = 0
  // Walks outwards a centimetre at a time until the point leaves the parcel, so a slanting edge is
  // met where this one line crosses it. A wall already outside gives 0.
  while (isInside(stepFrom(middle(rect), way, wall + depth), parcel)) depth += 0.01
  // The value stays in metres, rounded to one decimal: 7.24 becomes 7.2.
  return Math.round(depth * 10) / 10
}

export function saySlope({ site: { isRealTerrain, slope } }: Scene, language: Language): string {
  if (!isRealTerrain) return fillIn(ADVICE.noTerrain, language)
  // A missing slope, or one of zero, is told as flat ground.
  if (!slope) return fillIn(ADVICE.flat, language)
  return fillIn(ADVICE.slope, language, {
    percent: formatNumber(slope.percent, 1, language),
    towards: direction(slope.towards, language),
  })
}

/** The application tells directions in French: "Sud-ouest". */
function direction(towards: string, language: Language): string {
  const french = towards.toLowerCase()
  // The article is cut from the French name before comparing, so "l’ouest" matches "ouest".
  const words = Object.values(COMPASS).find((names) => nameOf(names, 'fr').replace('l’', '') === french)
  // A direction that COMPASS doesn't hold is told in lower-case French, even in an English answer.
  return words && language === 'en' ? nameOf(words, language) : french
}
