/**
 * What can be painted, by name: the entry of the painters' threads.
 */
import { resolveTexturePlacement } from '../../src/model/materials/placement'
import { resolveMaterial } from '../../src/model/materials/resolve'
import { TEXTURE_CATALOG } from '../../src/model/materials/tables/textures'
import { SET_IDS, writeSet } from './paintSet'

export const NAMES: readonly string[] = SET_IDS

export async function paintByName(name: string, folder: string): Promise<void> {
  const set = SET_IDS.find((id) => id === name)
  if (set) return writeSet(set, folder)
  throw new Error(`No such picture: ${name}`)
}

/** Tells whoever opens the folder where its pictures come from. */
export function licenceText(): string {
  return [
    'Images des matériaux de Tavelin',
    '',
    'Toutes les images de ce dossier sont peintes par un programme du projet (scripts/textures).',
    'Aucune photographie ni image d’une autre source n’y entre ; elles suivent la licence du projet.',
    '',
    'All pictures of this folder are painted by a program of the project (scripts/textures). No photograph',
    'and no picture from elsewhere went into them; they come under the licence of the project.',
    '',
    ...TEXTURE_CATALOG.map(({ id, fr, source }) => `${id} : ${fr} (${source.site})`),
    'vegetation : feuilles et rameaux (Tavelin)',
    '',
  ].join('\n')
}

/** What a 3D view needs to show a set as the application does. */
export function previewOf(name: string) {
  const placement = resolveTexturePlacement(resolveMaterial(null, name))
  if (!placement) return null
  const { def, tint } = placement
  return { id: def.id, tile: def.size[0], roughness: def.roughness, metalness: def.metalness ?? 0, tint }
}
