/** How long and deep a terrace is to be, where both or one of them is said. */
import { mark, saidLengthIn, sidesWithin, sizeIn, within } from '../../language/details'
import type { Wish } from '../../language/wishes'
import type { Site } from '../../scene/site'

export const terraceSizeIn = (wish: Wish, site: Site): [number, number] | undefined =>
  sidesWithin(sizeIn(wish), 1, 40) ?? alongHouse(wish, site) ?? oneSideOf(wish)

/** "3 m deep", "5 m wide": the other side is the usual one. */
function oneSideOf(wish: Wish): [number, number] | undefined {
  const width = within(saidLengthIn(wish, 'width'), 1, 40)
  const depth = within(saidLengthIn(wish, 'length'), 1, 40)
  return width || depth ? [width ?? USUAL_TERRACE[0], depth ?? USUAL_TERRACE[1]] : undefined
}

const USUAL_TERRACE = [6.4, 3.8] as const

/** "Sur toute la largeur de la maison", "along the whole back of the house". */
function alongHouse(wish: Wish, { home }: Site): [number, number] | undefined {
  const { tokens, where } = wish
  const words = [...tokens, ...where.flatMap((phrase) => phrase.tokens)].toSorted((a, b) => a.start - b.start)
  const from = words.findIndex(({ text }) => /^(?:toute?|whole|full|entire)$/.test(text))
  const to = words.findIndex(({ text }, i) => i > from && WHOLE_SIDE.test(text))
  if (!home || from < 0 || to < 0 || to > from + 2) return undefined
  mark(
    words.filter(({ text }, i) => i >= from || /^(?:sur|along|across|wide|large|long|grande?)$/.test(text)),
  )
  const [x0, y0, x1, y1] = home.rect
  return [
    Math.round((home.front[0] === 0 ? x1 - x0 : y1 - y0) * 10) / 10,
    within(saidLengthIn(wish, 'length'), 1, 40) ?? TERRACE_DEPTH,
  ]
}

const WHOLE_SIDE = /^(?:largeur|longueur|facade|arriere|width|length|back|rear)$/
const TERRACE_DEPTH = 3.5
