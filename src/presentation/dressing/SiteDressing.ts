import type { Group } from 'three'

/** What a photograph of the house would show and the model does not hold. */
export declare class SiteDressing {
  readonly group: Group
  setNight(level: number): void
  dispose(): void
}
