/** What a made-up service is asked, and how it answers. */
import type { GeoBox, LonLat } from '../../shared/geo'
import type { Plot } from './landscape'

export interface Question {
  path: string
  /** A query value, or the empty text; of a repeated name all values. Names count in any case. */
  get(name: string): string
  body: string
  /** Whether a place lies in the service's own land; the worldwide ones cover all. */
  covers(place: LonLat): boolean
}

export const ownPlots = ({ covers }: Question, plots: (Plot | null)[]) =>
  plots.filter((plot) => plot !== null).filter(({ door }) => covers(door))

export interface Reply {
  type: string
  body: string | Buffer
}

/** A record is sent as JSON; null is "not found". */
export type Answer = object | Reply | null
export type Service = (question: Question) => Answer | Promise<Answer>

/** By host and beginning of the path. The longest beginning wins. */
export type Services = Record<string, Service>

/** The box of a query, whose corner comes with its latitude or its longitude first. */
export function readBox(text: string, order: 'latitude first' | 'longitude first'): GeoBox {
  const [a = 0, b = 0, c = 0, d = 0] = text.split(',').map(Number)
  return order === 'latitude first' ? { s: a, w: b, n: c, e: d } : { w: a, s: b, e: c, n: d }
}
