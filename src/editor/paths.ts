import type { Ignored, InstancePath } from './records'

/** Whether `path` leads to the object at `outer` or to something inside it. */
export const isWithin = (path: InstancePath, outer: InstancePath) => outer.every((id, i) => path[i] === id)

export const isIgnored = (ignored: Ignored | undefined, path: InstancePath, id: string) =>
  ignored !== undefined && (ignored.has(id) || path.some((object) => ignored.has(object)))
