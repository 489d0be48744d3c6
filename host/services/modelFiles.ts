/**
 * Reads a 3D model that the user chose, with the files it refers to: material libraries, buffers,
 * textures. A model may come from anyone, so a reference only ever reaches files of an expected type
 * inside the model's own folder; links that lead out of it are followed and refused.
 */
import fs from 'node:fs/promises'
import path from 'node:path'
import {
  COMPANION_EXTENSIONS,
  MAX_MODEL_BYTES,
  MAX_MODEL_TOTAL_BYTES,
  MODEL_EXTENSIONS,
  type ModelFileResult,
} from '../../shared/files'
import { isRecord } from '../../shared/isRecord'
import { insideFolder } from './fileNames'
import { decodeEntities } from './geo/xml'
import { tFiles } from './locales/files'

const MAX_COMPANIONS = 200
const LONGEST_PATH = 250
const WITH_COMPANIONS = ['obj', 'gltf', 'dae', 'fbx', '3ds']

export async function readModelFile(file: string): Promise<ModelFileResult> {
  const format = extensionOf(file)
  if (!MODEL_EXTENSIONS.some((known) => known === format)) throw new Error(tFiles('unsupportedFormat'))
  const name = path.basename(file)
  if (format === 'skp') return { name, data: new Uint8Array(), companions: [] } // a closed format: the page explains

  const stat = await fs.stat(file)
  if (!stat.isFile()) throw new Error(tFiles('fileNotFound'))
  if (stat.size > MAX_MODEL_BYTES) throw new Error(tFiles('modelTooLarge'))
  const data = await fs.readFile(file)
  const companions = WITH_COMPANIONS.includes(format)
    ? await readCompanions(path.dirname(file), format, data)
    : []
  return { name, data, companions }
}

async function readCompanions(folder: string, format: string, model: Buffer) {
  const companions: ModelFileResult['companions'] = []
  const seen = new Set<string>()
  const texts = [{ format, folder, data: model }]
  let total = model.length
  for (let text = texts.shift(); text; text = texts.shift()) {
    for (const reference of companionRefs(text.format, text.data.toString('utf8'))) {
      if (companions.length >= MAX_COMPANIONS) break
      const file = await resolveCompanion(folder, reference, text.folder)
      if (!file || seen.has(file)) continue
      const { size } = await fs.stat(file)
      if (total + size > MAX_MODEL_TOTAL_BYTES) continue // later, smaller ones may still fit
      const data = await fs.readFile(file)
      seen.add(file)
      total += data.length
      companions.push({ path: reference, data })
      if (extensionOf(file) === 'mtl') texts.push({ format: 'mtl', folder: path.dirname(file), data })
    }
  }
  return companions
}

/** The files that a model's text names, as it writes them. */
export function companionRefs(format: string, text: string): string[] {
  const references = REFERENCES[format]?.(text) ?? []
  return [...new Set(references)].filter((one) => one && !/^(?:data|blob|https?):/i.test(one))
}

const REFERENCES: Record<string, (text: string) => string[]> = {
  // one name with spaces in it, or several libraries on a line: both readings are tried
  obj: (text) => restsOfLines(text, /^[ \t]*mtllib[ \t]+(.+)$/gm).flatMap((rest) => [rest, ...words(rest)]),
  // scales and other options come before the name
  mtl: (text) =>
    restsOfLines(text, /^[ \t]*(?:map_\w+|bump|disp|decal|refl|norm)[ \t]+(.+)$/gim).flatMap((rest) => [
      rest,
      words(rest).at(-1) ?? '',
    ]),
  gltf: gltfReferences,
  dae: colladaReferences,
  fbx: pictureNames,
  '3ds': pictureNames,
}

const restsOfLines = (text: string, line: RegExp) =>
  [...text.matchAll(line)].map((match) => (match[1] ?? '').trim())

const words = (text: string) => text.split(/\s+/)

/**
 * Binary formats: whatever reads like the path of a picture. Endings are found first, since a search for
 * whole paths would start again at every byte.
 */
function pictureNames(text: string): string[] {
  return [...text.matchAll(/\.(?:png|jpe?g|webp|gif|bmp|tga)(?!\w)/gi)].map((ending) => {
    const end = ending.index + ending[0].length
    return /[^\p{Cc}"<>|*?]*$/u.exec(text.slice(Math.max(0, end - LONGEST_PATH), end))?.[0] ?? ''
  })
}

function gltfReferences(text: string): string[] {
  let document: unknown
  try {
    document = JSON.parse(text)
  } catch {
    return [] // the page's reader says what is wrong with it
  }
  if (!isRecord(document)) return []
  return [document.buffers, document.images]
    .flatMap((list) => (Array.isArray(list) ? list : []))
    .flatMap((entry) => (isRecord(entry) && typeof entry.uri === 'string' ? [entry.uri] : []))
}

/** `<init_from>name</init_from>`; since version 1.5 the name stands in a `<ref>` of its own. */
function colladaReferences(text: string): string[] {
  return text
    .split('<init_from>')
    .slice(1)
    .flatMap((piece) => {
      const end = piece.indexOf('</init_from>')
      if (end < 0) return []
      const content = piece.slice(0, end).trim()
      return [decodeEntities(/^<ref>([^<]*)<\/ref>$/.exec(content)?.[1] ?? content)]
    })
}

/** The real path of a file that a model names, or null. `from` is the folder of the text that names it. */
async function resolveCompanion(folder: string, reference: string, from = folder): Promise<string | null> {
  const wanted = cleanReference(reference)
  const base = wanted.split('/').at(-1) ?? ''
  if (!base) return null
  const realFolder = await fs.realpath(folder).catch(() => null)
  if (!realFolder) return null

  const inside = (file: string) => insideFolder(folder, file) || insideFolder(realFolder, file)
  const near = from !== folder && inside(from) ? from : folder
  const folders = [...new Set([near, folder])]
  const absolute = /^(?:\/|[a-z]:\/)/i.test(wanted)
  for (const place of folders) {
    for (const candidate of absolute ? [base] : [wanted, base]) {
      const file = path.resolve(place, candidate)
      const found = inside(file) && (await realCompanion(realFolder, file))
      if (found) return found
    }
  }
  // made on a system that ignores case
  for (const place of folders) {
    const entries = await fs.readdir(place).catch(() => [])
    const entry = entries.find((name) => name.toLowerCase() === base.toLowerCase())
    const found = entry && (await realCompanion(realFolder, path.join(place, entry)))
    if (found) return found
  }
  return null
}

function cleanReference(reference: string) {
  let text = reference.trim()
  try {
    text = decodeURIComponent(text)
  } catch {
    // a lone "%" in a file name
  }
  return text
    .replace(/^file:\/*/i, '/')
    .replaceAll('\\', '/')
    .replace(/[?#].*$/s, '')
}

async function realCompanion(realFolder: string, file: string): Promise<string | null> {
  if (!isCompanion(file)) return null
  try {
    const real = await fs.realpath(file)
    const allowed = insideFolder(realFolder, real) && isCompanion(real) && (await fs.stat(real)).isFile()
    return allowed ? real : null
  } catch {
    return null // not there: the next candidate may be
  }
}

const extensionOf = (file: string) => path.extname(file).slice(1).toLowerCase()

const isCompanion = (file: string) => COMPANION_EXTENSIONS.some((known) => known === extensionOf(file))
