/** The real terrain, as the parcel picker hands it over. */
import type { TerrainResult } from '../../../shared/geo'
import { formatUiNumber } from '../../i18n/format'
import { deleteInstance } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { aspectPhrase } from '../../site/phrases'
import { buildTerrainModel } from '../../site/terrain/build'
import { findTerrain } from '../../site/terrain/lookup'
import { settleHouses } from '../../site/terrain/settleHouses'
import { computeTerrainStats } from '../../site/terrain/stats'
import type { SurfaceMode } from '../../site/terrain/surface'
import type { EditorController } from '../EditorController'
import { errorText } from '../errorText'
import { tEditorCore as t } from '../texts/core'

/** Takes the place of the terrain that there was. False when nothing was built; the user has been told why. */
export function buildRealTerrain(
  editor: EditorController,
  result: TerrainResult & { surface?: SurfaceMode },
): boolean {
  const { model } = editor
  editor.exitContext(editor.contextPath.length)
  editor.setTool('select')
  let seated = 0
  try {
    model.transact(t('actTerrain'), () => {
      removeTerrain(model)
      buildTerrainModel(model, result, { surface: result.surface })
      seated = settleHouses(model)
    })
  } catch (failure) {
    editor.toast(t('terrainFailed', { error: errorText(failure) }), 'error')
    return false
  }
  editor.clearSelection()
  editor.zoomExtents()
  editor.toast(t('terrainCreated', { details: describeTerrain(result, seated) }), 'success')
  return true
}

function removeTerrain(model: Model) {
  const terrain = findTerrain(model)
  if (!terrain) return
  const { surfaceMaterial } = terrain.meta
  deleteInstance(model, terrain.inst.id)
  if (surfaceMaterial) model.removeMaterial(surfaceMaterial) // its photo would stay in the file
}

function describeTerrain(result: TerrainResult, seated: number): string {
  const { parcelArea, drop, slopeMean, aspect } = computeTerrainStats(result)
  const towards = aspect === 'Plat' ? '' : ` ${aspectPhrase(aspect)}`
  const count = result.buildings.length
  return [
    parcelArea > 0 && `${formatUiNumber(parcelArea)} m²`,
    t('drop', { value: formatUiNumber(drop, 1) }),
    t('slope', { value: formatUiNumber(slopeMean, 1), towards }),
    count > 0 && t('buildings', { count }),
    seated > 0 && t('seatedHouses', { count: seated }),
  ]
    .filter(Boolean)
    .join(' · ')
}
