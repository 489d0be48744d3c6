/** Paints the pictures that foliage is made of, from single leaves. Runs in a worker: nothing here may touch the page. */
import { ATLAS_CELL_SIZE, ATLAS_CELLS, ATLAS_SIZE, type AtlasCell } from './atlasCells'
import { type Canvas, createCanvas, loadLeafSet } from './leafSet'
import { HEDGE_SIDE, type LeafSets, paintAtlasCell, paintHedgeTexture } from './paintCells'

export interface FoliagePictures {
  leaves: ImageData // the atlas
  hedge: ImageData
}

/** `base` is the address of the page, beside which the pictures of leaves lie. */
export async function paintFoliage(base: string): Promise<FoliagePictures> {
  const [olivier, feuillu, arbuste, conifere] = await Promise.all([
    loadLeafSet('olivier', base),
    loadLeafSet('feuillu', base),
    loadLeafSet('arbuste', base),
    loadLeafSet('conifere', base),
  ])
  const { context } = createCanvas(HEDGE_SIDE)
  paintHedgeTexture(context, arbuste)
  return {
    leaves: paintAtlas({ olivier, feuillu, arbuste, conifere }),
    hedge: context.getImageData(0, 0, HEDGE_SIDE, HEDGE_SIDE),
  }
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
function withColorsCarriedOn(canvas: OffscreenCanvas, context: Canvas): ImageData {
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
