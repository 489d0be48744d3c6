/** Where models are written to files, so that the window stays alive: a large one takes seconds. */
import type { ModelFormat } from '../../../shared/files'
import { setLanguage } from '../../i18n/language'
import type { Model } from '../../model/document/model'
import { fetchTextureBytes } from '../../model/materials/textureFiles'
import { readProjectDocument } from '../../model/project/read'
import type { ProjectDocument } from '../../model/project/write'
import { exportCollada } from './collada'
import type { TextureBytesSource } from './format'
import { buildGlb } from './glb'
import { type TextExport, writeObj } from './obj'
import { writeStl } from './stl'
import type { ModelRequest, WrittenModel } from './writeModel'

type Writer = (
  source: { model: Model; docInfo: { name: string } },
  textures: TextureBytesSource,
) => WrittenBytes | Promise<WrittenBytes>

type WrittenBytes = WrittenModel & { data: Uint8Array<ArrayBuffer> }

const WRITERS: Record<ModelFormat, Writer> = {
  obj: async (source, textures) => textFile(await writeObj(source, textures)),
  stl: (source) => ({ data: writeStl(source) }),
  glb: async ({ model, docInfo }, textures) => ({ data: await buildGlb(model, docInfo.name, textures) }),
  dae: async (source, textures) => textFile(await exportCollada(source, textures)),
}

const textFile = ({ text, companions }: TextExport) => ({ data: new TextEncoder().encode(text), companions })

const definitions: ProjectDocument['definitions'] = []

addEventListener('message', async ({ data }: MessageEvent<ModelRequest | typeof definitions>) => {
  if (Array.isArray(data)) return void definitions.push(...data)
  try {
    const written = await write(data)
    postMessage({ written }, { transfer: [written.data.buffer] }) // a copy would hold up the page
  } catch (failure) {
    postMessage({ failure }) // what is thrown here would never reach the page
  }
})

async function write({ format, project, language, page }: ModelRequest): Promise<WrittenBytes> {
  setLanguage(language)
  const { model, info: docInfo } = readProjectDocument({ ...project, definitions })
  return WRITERS[format]({ model, docInfo }, (id, map) => fetchTextureBytes(id, map, page))
}
