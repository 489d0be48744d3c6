/** Where hedges and fences run: along sides of the plot, all round it, or round a thing. */
import { SIDES, type Side } from '../../scene/readScene'
import { type Detail, ownSide, place, type Said, within } from '../grammar/details'
import { meant } from '../language/phrases'
import { BESIDE, EXCEPT } from '../words/lines'

/** "On the sides"; a single one could be either. */
export const beside: Detail<true> = {
  tables: [BESIDE],
  read: (part) => {
    const isPair = part.place?.relation === 'bothSides' && part.place.near === undefined
    return isPair || (meant(part, BESIDE) && /s$/.test(part.text)) ? true : undefined
  },
}

/** "Along the back" is the back. */
const alone: Detail<true> = {
  read: ({ place }) => (place?.relation === 'along' && place.near === undefined ? true : undefined),
}

/** Up to three sides. */
export const COURSE = {
  ...{ side: ownSide, second: ownSide, third: ownSide, beside },
  ...{ course: place('along', 'around'), alone },
  except: within(EXCEPT, { side: ownSide }),
}

/** The plot itself, by any name. */
const PLOT: ReadonlySet<string | undefined> = new Set([undefined, 'boundary', 'garden', 'house'])

/** Null where no line can run. */
export function courseOf({ side, second, third, beside, course, alone: _, except }: Said<typeof COURSE>) {
  const said = [side, second, third, ...(beside ? (['left', 'right'] as const) : [])].flatMap(
    (one) => one ?? [],
  )
  const isAlongStreet = course?.relation === 'along' && course.near === 'street'
  const sides: Side[] = isAlongStreet ? ['front', ...said] : said
  const isOfPlot = isAlongStreet || PLOT.has(course?.near)
  if (except) {
    const without = except.side
    return without && isOfPlot && sides.length === 0
      ? { along: 'boundary' as const, except: [without] }
      : null
  }
  if (!isOfPlot) return course!.relation === 'around' && sides.length === 0 ? { around: course!.near } : null
  const [one, ...others] = sides
  if (!one) return { along: 'boundary' as const }
  return others.length === 0
    ? { along: one }
    : { along: 'boundary' as const, except: SIDES.filter((side) => !sides.includes(side)) }
}
