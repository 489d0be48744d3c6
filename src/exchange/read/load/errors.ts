/** What the user reads when a file can't be imported. */
import { IMPORT_FORMATS, type ImportFormatId } from '../formats'
import { tEditorImport } from '../texts'

/** Its message is a sentence for the user already. */
export class ImportRefused extends Error {}

/** Readers speak English only: a message with accents was written for the user. */
const ACCENTS = /[àâçéèêëîïôûùü]/i
const MISSING_BUFFER = /fetch|buffer|failed to load|typed array|out of bounds/i

/** `missing`: the files that the reader asked for and did not get. */
export function importErrorMessage(
  format: ImportFormatId,
  failure: unknown,
  missing: readonly string[],
): string {
  const message = failure instanceof Error ? failure.message : String(failure)
  if (failure instanceof ImportRefused || ACCENTS.test(message)) return message
  if (/draco/i.test(message)) return tEditorImport('draco')
  if (/meshopt/i.test(message)) return tEditorImport('meshopt')
  if (/fbx version not supported|unknown format/i.test(message)) return tEditorImport('fbxVersion')
  const buffers = missing.filter((name) => /\.bin$/i.test(name))
  if (format === 'gltf' && (buffers.length > 0 || MISSING_BUFFER.test(message))) {
    return tEditorImport('gltfMissing', { list: buffers.join(', ') || tEditorImport('binData') })
  }
  console.warn(`[import] ${format} :`, failure)
  return tEditorImport('damaged', { format: IMPORT_FORMATS[format].label })
}
