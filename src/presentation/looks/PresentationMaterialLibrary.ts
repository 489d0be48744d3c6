import type { Material, Texture } from 'three'
import type { MaterialSource } from '../../model/materials/resolve'
import type { PlanRing } from '../../site/scene/records'
import type { PresentationUniforms } from '../shaders/uniforms'
import type { LookTextureSet } from '../textures/bake'
import type { PartLookInfo } from './classify'
import type { PresentationLook } from './table'

export declare class PresentationMaterialLibrary {
  constructor(
    model: MaterialSource,
    uniforms: PresentationUniforms,
    anisotropy?: number,
    onReady?: () => void,
  )
  forEditMaterial(material: Material, part: PartLookInfo): Material
  look(name: PresentationLook, color?: string): Material
  tex(recipe: string): LookTextureSet
  setLawn(polygons: PlanRing[]): void
  setReflections(map: Texture | null): void
  dispose(): void
}
