import { isRecord } from '../../../shared/isRecord'
import { featuresOf } from './features'
import { inParallel } from './inParallel'

interface WfsFeatures {
  features: unknown[]
  matched: number // by the service, as far as it says
  truncated: boolean // more than `max` match
}

/** Every page of a feature request, at most `max` features. `fetchPage` gives the service's answer. */
export async function wfsAllPages(
  fetchPage: (start: number, count: number) => Promise<unknown>,
  { page = 500, max = 4000, parallel = 3 } = {},
): Promise<WfsFeatures> {
  const answer = await fetchPage(0, page)
  const features = featuresOf(answer)
  const total = isRecord(answer) ? Number.parseInt(String(answer.numberMatched), 10) : Number.NaN
  if (total >= 0) {
    const wanted = Math.min(max, total)
    const starts: number[] = []
    for (let start = features.length; start < wanted; start += page) starts.push(start)
    const pages: unknown[][] = []
    await inParallel([...starts.entries()], parallel, async ([i, start]) => {
      pages[i] = featuresOf(await fetchPage(start, Math.min(page, wanted - start)))
    })
    features.push(...pages.flat())
  } else {
    let isFull = features.length === page
    while (isFull && features.length < max) {
      const next = featuresOf(await fetchPage(features.length, page))
      features.push(...next)
      isFull = next.length === page
    }
  }

  const seen = new Set<unknown>()
  const distinct = features.filter((feature) => {
    const id = isRecord(feature) ? feature.id : null
    return id == null || (!seen.has(id) && seen.add(id))
  })
  return {
    features: distinct.slice(0, max),
    matched: total >= 0 ? total : distinct.length,
    truncated: (total >= 0 ? total : features.length) > max,
  }
}
