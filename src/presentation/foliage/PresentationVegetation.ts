import type { Group } from 'three'

/** Every plant and hedge of the garden, drawn in a few instanced calls. */
export declare class PresentationVegetation {
  readonly group: Group
  dispose(): void
}
