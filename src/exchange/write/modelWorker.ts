/** Where models are written to files, so that the window stays alive: a large one takes seconds. */
import { setLanguage } from '../../i18n/language'
import { fetchTextureBytes } from '../../model/materials/textureFiles'
import { readProjectDocument } from '../../model/project/read'
import { exportCollada } from './collada'
import type { TextureBytesSource } from './format'
import { buildGlb } from './glb'
import { writeObj } from './obj'
import { writeStl } from './stl'
import type { ModelRequest, WrittenModel } from './writeModel'

addEventListener('message', async ({ data }: MessageEvent<ModelRequest>) => {
  try {
    postMessage({ written: await write(data) })
  } catch (failure) {
    postMessage({ failure }) // what is thrown here would never reach the page
  }
})

async function write({ format, project, language, page }: ModelRequest): Promise<WrittenModel> {
  setLanguage(language)
  const { model, info } = readProjectDocument(project)
  const textures: TextureBytesSource = (id, map) => fetchTextureBytes(id, map, page)
  if (format === 'stl') return { data: writeStl({ model }) }
  if (format === 'glb') return { data: await buildGlb(model, info.name, textures) }
  const write = format === 'obj' ? writeObj : exportCollada
  const { text: data, companions } = await write({ model, docInfo: info }, textures)
  return { data, companions }
}
