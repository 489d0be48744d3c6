/** The tree of groups and components as a flat list, every placement with its content below it. */
import type { Model } from '../../../model/document/model'

export interface OutlinerRow {
  id: string
  parentPath: readonly string[]
  name: string // as stored
  isComponent: boolean
  hasChildren: boolean
  hidden: boolean
  locked: boolean
}

export function outlinerRows(model: Model): OutlinerRow[] {
  const rows: OutlinerRow[] = []
  const visit = (definitionId: string, parentPath: readonly string[]) => {
    for (const instance of model.def(definitionId).instances.values()) {
      const { id, name, hidden, locked } = instance
      const definition = model.def(instance.definitionId)
      rows.push({
        id,
        parentPath,
        name: name || definition.name,
        isComponent: definition.kind === 'component',
        hasChildren: definition.instances.size > 0,
        hidden,
        locked,
      })
      if (definition.instances.size) visit(definition.id, [...parentPath, id])
    }
  }
  visit(model.root.id, [])
  return rows
}
