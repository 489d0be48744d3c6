import { MODEL_EXTENSIONS } from '../../shared/files'
import { mainWindow } from '../services/appWindow'
import { tIpc } from '../services/locales/ipc'
import { readModelFile } from '../services/modelFiles'
import { shell } from '../shell'
import { handle } from './channel'

export function registerImportsChannels() {
  handle('import:pick-model', async () => {
    const file = await shell().pickFile(mainWindow.get(), {
      title: tIpc('importTitle'),
      button: tIpc('importButton'),
      filters: [
        { name: tIpc('models3d'), extensions: MODEL_EXTENSIONS },
        { name: 'Collada (SketchUp, Revit, Archicad)', extensions: ['dae'] },
        { name: 'Wavefront OBJ', extensions: ['obj'] },
        { name: 'glTF', extensions: ['gltf', 'glb'] },
        { name: tIpc('stl3mf'), extensions: ['stl', '3mf'] },
        { name: 'FBX / 3DS / PLY', extensions: ['fbx', '3ds', 'ply'] },
        { name: 'SketchUp', extensions: ['skp'] },
      ],
    })
    return { ok: true, data: file ? await readModelFile(file) : null }
  })
}
