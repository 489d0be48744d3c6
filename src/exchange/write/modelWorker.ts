/** Where models are written to files, so that the window stays alive: a large one takes seconds. */
import type { ModelFormat } from '../../../shared/files'
import { setLanguage } from '../../i18n/language'
import type { Model } from '../../model/document/model'
import { fetchTextureBytes } from '../../model/materials/textureFiles'
import { readProjectDocument } from '../../model/project/read'
import { exportCollada } from './collada'
import type { TextureBytesSource } from './format'
import { buildGlb } from './glb'
import { type TextExport, writeObj } from './obj'
import { writeStl } from './stl'
import type { ModelRequest, WrittenModel } from './writeModel'

type Writer = (
  source: { model: Model; docInfo: { name: string } },
  textures: TextureBytesSource,
) => WrittenModel | Promise<WrittenModel>

const WRITERS: Record<ModelFormat, Writer> = {
  obj: async (source, textures) => textFile(await writeObj(source, textures)),
  stl: (source) => ({ data: writeStl(source) }),
  glb: async ({ model, docInfo }, textures) => ({ data: await buildGlb(model, docInfo.name, textures) }),
  dae: async (source, textures) => textFile(await exportCollada(source, textures)),
}

const textFile = ({ text, companions }: TextExport): WrittenModel => ({ data: text, companions })

addEventListener('message', async ({ data }: MessageEvent<ModelRequest>) => {
  try {
    postMessage({ written: await write(data) })
  } catch (failure) {
    postMessage({ failure }) // what is thrown here would never reach the page
  }
})

async function write({ format, project, language, page }: ModelRequest): Promise<WrittenModel> {
  setLanguage(language)
  const { model, info: docInfo } = readProjectDocument(project)
  return WRITERS[format]({ model, docInfo }, (id, map) => fetchTextureBytes(id, map, page))
}
