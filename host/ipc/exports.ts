import { saveExport } from '../services/exports'
import { handle } from './channel'

export function registerExportsChannels() {
  handle('export:save', (_sender, kind, suggestedName, data, companions) =>
    saveExport({ kind, suggestedName, data, companions }),
  )
}
