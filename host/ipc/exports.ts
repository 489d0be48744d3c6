import { mainWindow } from '../services/appWindow'
import { saveExport } from '../services/exports'
import { handle } from './channel'

export function registerExportsChannels() {
  handle('export:save', (_sender, kind, suggestedName, data, companions) =>
    saveExport(mainWindow.get(), { kind, suggestedName, data, companions }),
  )
}
