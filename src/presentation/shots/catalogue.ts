/** The camera moves that the user chooses from. */
import { withTexts } from '../../i18n/messages'
import { tPresentation } from '../texts'
import type { ShotId } from './paths'

type Text = Parameters<typeof tPresentation>[0]

const shot = (id: ShotId, label: Text, hint: Text) => withTexts({ id }, tPresentation, { label, hint })

export const CAMERA_SHOTS = [
  shot('facade', 'shotFacade', 'shotFacadeHint'),
  shot('jardin', 'shotJardin', 'shotJardinHint'),
  shot('terrasse', 'shotTerrasse', 'shotTerrasseHint'),
  shot('tour', 'shotTour', 'shotTourHint'),
  shot('arrivee', 'shotArrivee', 'shotArriveeHint'),
  shot('drone', 'shotDrone', 'shotDroneHint'),
  shot('plongee', 'shotPlongee', 'shotPlongeeHint'),
]
