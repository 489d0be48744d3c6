/**
 * The one picture that all leaves of the photographic view come from, composed when it is first needed and kept
 * as long as the application runs.
 */
import { RepeatWrapping, SRGBColorSpace, Texture } from 'three'
import {
  ATLAS_CELL_SIZE,
  ATLAS_CELLS,
  ATLAS_SIZE,
  type AtlasCell,
  atlasCell,
  type CellRect,
} from './atlasCells'
import { createCanvas, loadLeafSet } from './leafSet'
import { HEDGE_SIDE, type LeafSets, paintAtlasCell, paintHedgeTexture } from './paintCells'

export interface FoliageAtlas {
  texture: Texture
  hedge: Texture // repeats in both directions
  cell(kind: AtlasCell, index: number): CellRect
}

const HEDGE_TILE = 0.62 // metres

let kept: Promise<FoliageAtlas> | null = null

/** A failure reaches the caller; the next call tries again. */
export function loadFoliageAtlas(anisotropy = 8): Promise<FoliageAtlas> {
  kept ??= composeAtlas(anisotropy).catch((error: unknown) => {
    kept = null
    throw error
  })
  return kept
}

async function composeAtlas(anisotropy: number): Promise<FoliageAtlas> {
  const [olivier, feuillu, arbuste, conifere] = await Promise.all([
    loadLeafSet('olivier'),
    loadLeafSet('feuillu'),
    loadLeafSet('arbuste'),
    loadLeafSet('conifere'),
  ])
  const texture = pictureTexture(paintAtlas({ olivier, feuillu, arbuste, conifere }), anisotropy)
  const { canvas, context } = createCanvas(HEDGE_SIDE)
  paintHedgeTexture(context, arbuste)
  const hedge = pictureTexture(canvas, anisotropy)
  hedge.wrapS = RepeatWrapping
  hedge.wrapT = RepeatWrapping
  hedge.repeat.setScalar(1 / HEDGE_TILE)
  return { texture, hedge, cell: atlasCell }
}

function pictureTexture(image: HTMLCanvasElement | ImageData, anisotropy: number): Texture {
  const texture = new Texture(image)
  texture.colorSpace = SRGBColorSpace
  texture.anisotropy = anisotropy
  texture.needsUpdate = true
  return texture
}

function paintAtlas(sets: LeafSets): ImageData {
  const { canvas, context } = createCanvas(ATLAS_SIZE)
  for (const [kind, cells] of Object.entries(ATLAS_CELLS)) {
    cells.forEach(([column, row], index) => {
      context.save()
      context.translate(column * ATLAS_CELL_SIZE, row * ATLAS_CELL_SIZE)
      context.beginPath()
      context.rect(0, 0, ATLAS_CELL_SIZE, ATLAS_CELL_SIZE)
      context.clip()
      paintAtlasCell(context, kind as AtlasCell, index, sets)
      context.restore()
    })
  }
  return withColorsCarriedOn(canvas, context)
}

/**
 * Gives what is transparent the colour of the leaves nearby. Else it would be black, and distant trees would turn
 * dark with it, where the graphics card averages the picture.
 */
function withColorsCarriedOn(canvas: HTMLCanvasElement, context: CanvasRenderingContext2D): ImageData {
  const picture = context.getImageData(0, 0, canvas.width, canvas.height)
  const filled = createCanvas(canvas.width)
  filled.context.imageSmoothingQuality = 'high'
  // small copies blur the leaves into their surroundings: the coarsest first, the sharp ones over it
  for (let side = 16; side < canvas.width; side *= 4) {
    const small = createCanvas(side)
    small.context.imageSmoothingQuality = 'high'
    small.context.drawImage(canvas, 0, 0, side, side)
    // laid over itself until hardly any of it is transparent
    for (let k = 0; k < 5; k++) small.context.drawImage(small.canvas, 0, 0)
    filled.context.drawImage(small.canvas, 0, 0, canvas.width, canvas.width)
  }
  filled.context.drawImage(canvas, 0, 0)
  const colors = filled.context.getImageData(0, 0, canvas.width, canvas.height).data
  const { data } = picture
  for (let i = 0; i < data.length; i += 4) {
    if (data[i + 3] === 255) continue
    for (let c = 0; c < 3; c++) data[i + c] = colors[i + c]!
  }
  return picture
}
