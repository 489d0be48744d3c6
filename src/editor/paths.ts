import type { InstancePath } from './records'

/** Whether `path` leads to the object at `outer` or to something inside it. */
export const isWithin = (path: InstancePath, outer: InstancePath) => outer.every((id, i) => path[i] === id)
