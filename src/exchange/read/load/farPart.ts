/** In the file's units: farther out, the short numbers that are drawn no longer tell a millimetre from the next. */
const FAR = 10_000

/** Of the first coordinate along an axis: what all of them can do without. */
export const farPartOf = (first: number): number => (Math.abs(first) > FAR ? Math.round(first) : 0)
