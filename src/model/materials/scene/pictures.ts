import { ImageBitmapLoader, Texture } from 'three'

/**
 * Loads a picture as a texture. Unlike a plain image it is decoded beside the page, not within the frame that first
 * shows it, which would then take a second.
 */
export function loadPicture(url: string, onLoad: () => void, onError?: () => void): Texture {
  const texture = new Texture()
  texture.flipY = false // done while decoding: it can't be done later
  const loader = new ImageBitmapLoader().setOptions({ imageOrientation: 'flipY', premultiplyAlpha: 'none' })
  const finish = (picture: ImageBitmap) => {
    texture.image = picture
    texture.needsUpdate = true
    onLoad()
  }
  loader.load(url, finish, undefined, onError)
  return texture
}
