/**
 * One texture set from its name to its four files.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import sharp from 'sharp'
import { hexToRgb } from '../../src/model/materials/color'
import { TEXTURE_CATALOG, type TextureId, textureById } from '../../src/model/materials/tables/textures'
import { finishPainting, type PaintedSet, type Picture } from './finish'
import { Painting } from './painting'
import { RECIPES } from './recipes/index'

const SIDE = 2048 // painted at twice the side of the files

export const SET_IDS = Object.keys(RECIPES) as TextureId[]

interface FileRules {
  budget: number // kilobytes
  chromaSubsampling: string
}

/** Colours bear coarser hues; pictures of numbers need every channel. */
const FILES: Record<keyof PaintedSet, FileRules> = {
  couleur: { budget: 300, chromaSubsampling: '4:2:0' },
  normale: { budget: 350, chromaSubsampling: '4:4:4' },
  arm: { budget: 150, chromaSubsampling: '4:4:4' },
  vignette: { budget: 10, chromaSubsampling: '4:2:0' },
}

export function paintSet(id: TextureId, side = SIDE): PaintedSet {
  const record = textureById(id)!
  const painting = new Painting(side, record.size[0], TEXTURE_CATALOG.indexOf(record) + 1)
  RECIPES[id](painting)
  return finishPainting(painting, { average: hexToRgb(record.average), roughness: record.roughness })
}

export async function writeSet(id: TextureId, folder: string): Promise<void> {
  const set = paintSet(id)
  mkdirSync(join(folder, id), { recursive: true })
  const maps = Object.keys(FILES) as (keyof PaintedSet)[]
  await Promise.all(
    maps.map(async (map) => {
      const file = await encodePicture(set[map], FILES[map])
      writeFileSync(join(folder, id, `${map}.jpg`), file)
    }),
  )
}

/**
 * Smooth surfaces are light and show every block, so they are kept finer than rough ones: the weight at
 * a middling quality tells which one to take.
 */
async function encodePicture({ side, pixels }: Picture, { budget, chromaSubsampling }: FileRules) {
  const picture = sharp(pixels, { raw: { width: side, height: side, channels: 3 } })
  const encode = (quality: number) =>
    picture.clone().jpeg({ mozjpeg: true, quality, chromaSubsampling }).toBuffer()
  const middling = await encode(82)
  const share = middling.length / 1024 / budget
  if (share > 1) return encode(share > 1.2 ? 70 : 76)
  return share < 0.6 ? encode(93) : middling
}
