import type { Texture } from 'three'

export interface LookTextureSet {
  map: Texture
  normalMap: Texture
  normalScale: number
}
