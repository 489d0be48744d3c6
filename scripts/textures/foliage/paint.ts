/**
 * The pictures that the presentation makes its trees, shrubs and hedges of: cut leaves side by side,
 * one picture of their colours and one of their opacity.
 */
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import sharp from 'sharp'
import { type LeafFolder, paintLeaves } from './leaf'
import { arrange, type Cutting, type Sheet } from './sheet'
import { paintSprays } from './spray'

interface Plan {
  side: number
  columns: number
  cuttings: () => Cutting[]
}

const leaves = (folder: LeafFolder, columns: number): Plan => ({
  side: 1024,
  columns,
  cuttings: () => paintLeaves(folder),
})

const PLANS = {
  olivier: leaves('olivier', 7),
  feuillu: leaves('feuillu', 5),
  arbuste: leaves('arbuste', 5),
  conifere: { side: 2048, columns: 2, cuttings: paintSprays },
} satisfies Record<string, Plan>

export const FOLDERS = Object.keys(PLANS) as (keyof typeof PLANS)[]

export async function paintFolder(name: keyof typeof PLANS, folder: string): Promise<void> {
  const { side, columns, cuttings } = PLANS[name]
  const sheet = arrange(cuttings(), side, columns)
  mkdirSync(folder, { recursive: true })
  await writeSheet(sheet, folder)
}

async function writeSheet({ side, color, opacity }: Sheet, folder: string) {
  await sharp(color, { raw: { width: side, height: side, channels: 3 } })
    .jpeg({ mozjpeg: true, quality: 86 })
    .toFile(join(folder, 'couleur.jpg'))
  await sharp(opacity, { raw: { width: side, height: side, channels: 1 } })
    .jpeg({ mozjpeg: true, quality: 82 })
    .toFile(join(folder, 'opacite.jpg'))
}
