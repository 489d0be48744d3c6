import type { Texture } from 'three'

export interface FoliageAtlas {
  texture: Texture
  hedge: Texture
  cell(kind: string, index: number): [uMin: number, vMin: number, uMax: number, vMax: number]
}
