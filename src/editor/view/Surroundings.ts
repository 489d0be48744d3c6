/**
 * What glass, metal and glazed tiles of the model reflect: the gradient of the sky above a plain of one colour.
 * The texture stays the same for the life of the view, so materials need not hear of another sky.
 */
import { DataTexture, EquirectangularReflectionMapping, LinearFilter, SRGBColorSpace } from 'three'
import { hexToRgb } from '../../model/materials/color'
import { type Sky, skyPixel } from './skyPresets'

const WIDTH = 256 // pixels all around; fewer blur the horizon in a window
const HEIGHT = WIDTH / 2
/** Height on the unit sphere from which on the sky has the colour of its zenith. */
const ZENITH_FROM = 0.8
const SHADES = 255

export class Surroundings extends DataTexture {
  private readonly pixels: Uint8Array
  private painted: Sky | null = null

  constructor() {
    const pixels = new Uint8Array(WIDTH * HEIGHT * 4)
    super(pixels, WIDTH, HEIGHT)
    this.pixels = pixels
    this.mapping = EquirectangularReflectionMapping
    this.colorSpace = SRGBColorSpace
    this.magFilter = this.minFilter = LinearFilter
  }

  paint(sky: Sky) {
    if (sky === this.painted) return
    this.painted = sky
    const ground = [...hexToRgb(sky.hemisphereGround).map((channel) => Math.round(channel * 255)), 255]
    const heights = Array.from({ length: SHADES + 1 }, (_, i) => skyPixel(sky, i / SHADES))
    for (let row = 0; row < HEIGHT; row++) {
      const latitude = ((row + 0.5) / HEIGHT - 0.5) * Math.PI // its poles lie on the Y axis, and the zenith does not
      for (let column = 0; column < WIDTH; column++) {
        const longitude = ((column + 0.5) / WIDTH - 0.5) * 2 * Math.PI
        const up = Math.cos(latitude) * Math.sin(longitude)
        const pixel = up < 0 ? ground : heights[Math.round(Math.min(1, up / ZENITH_FROM) * SHADES)]
        if (pixel) this.pixels.set(pixel, (row * WIDTH + column) * 4)
      }
    }
    this.dispose() // together with the blurred copies that rough surfaces read
    this.needsUpdate = true
  }
}
