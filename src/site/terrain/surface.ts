/** How the ground looks: the aerial photo, grass, or the plain grey of a model. */
import type { Model } from '../../model/document/model'
import { findPart } from '../../model/document/partMeta'
import type { MaterialRecord } from '../../model/document/records'
import { tAiSite } from '../texts'
import { findTerrain, requireTerrain, type Terrain, updateTerrainRecord } from './lookup'

type Preset = Pick<MaterialRecord, 'color' | 'roughness' | 'pattern' | 'patternScale' | 'texture'>

const SURFACE_PRESETS = {
  photo: { color: '#ffffff', roughness: 0.96, pattern: 'none', patternScale: 1 },
  herbe: {
    color: '#5b662f',
    roughness: 1,
    pattern: 'grass',
    patternScale: 2,
    texture: { id: 'gazon' },
  },
  maquette: { color: '#d4d1ca', roughness: 0.95, pattern: 'none', patternScale: 1 },
} satisfies Record<string, Preset>

export type SurfaceMode = keyof typeof SURFACE_PRESETS

/** Steeper faces than this belong to the sides of the block. */
export const FACING_UP = 0.05

/** The photo stays in the material, hidden or shown. Without one, its mode gives grass. */
export function applySurfacePreset(material: MaterialRecord, mode: SurfaceMode): MaterialRecord {
  const { texture: _, ...plain } = material
  const showsPhoto = mode === 'photo' && material.image !== undefined
  const preset = SURFACE_PRESETS[mode === 'photo' && !showsPhoto ? 'herbe' : mode]
  const photo = material.image === undefined ? {} : { imageHidden: !showsPhoto }
  return { ...plain, ...preset, opacity: 1, metalness: 0, ...photo }
}

function surfaceModeOf(material: MaterialRecord | null | undefined, id: string | null): SurfaceMode {
  if (!material) return id === 'pelouse' ? 'herbe' : 'maquette'
  if (material.image && !material.imageHidden) return 'photo'
  return material.pattern === 'grass' ? 'herbe' : 'maquette'
}

export function terrainSurfaceMaterial(model: Model, { inst, meta }: Terrain): string | null {
  if (meta.surfaceMaterial && model.materials.has(meta.surfaceMaterial)) return meta.surfaceMaterial
  const relief = findPart(model, inst.definitionId, 'terrain-relief')
  const faces = relief ? [...relief.def.mesh.faces.values()] : []
  return faces.find(({ normal, material }) => normal.z > FACING_UP && material)?.material ?? null
}

export function terrainSurfaceState(model: Model): { mode: SurfaceMode; hasPhoto: boolean } | null {
  const terrain = findTerrain(model)
  if (!terrain) return null
  const id = terrainSurfaceMaterial(model, terrain)
  const material = id === null ? null : model.materials.get(id)
  return { mode: surfaceModeOf(material, id), hasPhoto: Boolean(material?.image) }
}

/** False when the ground looks like that already. */
export function applyTerrainSurface(model: Model, mode: SurfaceMode): boolean {
  const surface = tAiSite(`surface.${mode}`)
  return model.transact(tAiSite('surfaceUndo', { surface }), () => {
    const terrain = requireTerrain(model)
    const { inst, meta } = terrain
    const id = terrainSurfaceMaterial(model, terrain)
    const known = id === null ? undefined : model.materials.get(id)
    if (known && surfaceModeOf(known, id) === mode) return false
    const own = known ?? groundMaterial(inst.definitionId, tAiSite('ground'))
    model.upsertMaterial(applySurfacePreset(own, mode))
    const mesh = known ? null : findPart(model, inst.definitionId, 'terrain-relief')?.def.mesh
    for (const face of [...(mesh?.faces.values() ?? [])]) {
      if (face.normal.z > FACING_UP && face.material === id) mesh!.setFace(face.id, { material: own.id })
    }
    if (meta.surfaceMaterial !== own.id) updateTerrainRecord(model, terrain, { surfaceMaterial: own.id })
    return true
  })
}

/** The plain material of a terrain without photo. */
export function groundMaterial(terrainDefinitionId: string, name: string): MaterialRecord {
  const id = `terrain-sol-${terrainDefinitionId}`
  return { id, name, category: 'Terrain', opacity: 1, metalness: 0, ...SURFACE_PRESETS.maquette }
}
