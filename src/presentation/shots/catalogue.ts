/** The camera moves that the user chooses from. */
import { tPresentation } from '../texts'
import type { ShotId } from './paths'

type Text = Parameters<typeof tPresentation>[0]

interface CameraShot {
  readonly id: ShotId
  readonly label: string // read at each use: it follows the language
  readonly hint: string
}

const shot = (id: ShotId, text: Text, hint: Text): CameraShot => ({
  id,
  get label() {
    return tPresentation(text)
  },
  get hint() {
    return tPresentation(hint)
  },
})

export const CAMERA_SHOTS: readonly CameraShot[] = [
  shot('facade', 'shotFacade', 'shotFacadeHint'),
  shot('jardin', 'shotJardin', 'shotJardinHint'),
  shot('terrasse', 'shotTerrasse', 'shotTerrasseHint'),
  shot('tour', 'shotTour', 'shotTourHint'),
  shot('arrivee', 'shotArrivee', 'shotArriveeHint'),
  shot('drone', 'shotDrone', 'shotDroneHint'),
  shot('plongee', 'shotPlongee', 'shotPlongeeHint'),
]
