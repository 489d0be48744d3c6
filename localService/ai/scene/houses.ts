/** Which houses stand there. */
import type { Scene, SceneObject } from './scene'

export const hasHouse = ({ objects, target }: Scene) =>
  target?.kind === 'house' || objects.some(({ isHouse }) => isHouse)

/** Whether a request without a thing of its own may be about the house: nothing was picked with the wand. */
export const hasUnpickedHouse = ({ objects, target }: Scene) =>
  target === null && objects.some(({ isHouse }) => isHouse)

/** A garage that stands alone has no rooms. */
export const homesIn = ({ objects }: Scene) => objects.filter(({ rooms }) => rooms.length > 0)

/** The one that is meant wherever a room or a window is named. */
export function onlyHome(scene: Scene): SceneObject | null {
  const [home, ...others] = homesIn(scene)
  return home && others.length === 0 && scene.target === null ? home : null
}
