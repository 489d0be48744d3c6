import type { Material } from 'three'
import type { PlanRing } from '../../site/scene/records'
import type { LookTextureSet } from '../textures/bake'

export interface PartLookInfo {
  type: string | null
  role: string | null
  side: 'front' | 'back'
  name: string | null
}

export declare class PresentationMaterialLibrary {
  forEditMaterial(material: Material, part: PartLookInfo): Material
  look(name: string, color?: string): Material
  tex(recipe: string): LookTextureSet
  setLawn(polygons: PlanRing[]): void
  dispose(): void
}
