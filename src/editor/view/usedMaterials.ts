import { type Model, ROOT_ID } from '../../model/document/model'

/** Ids of all materials on faces and objects that are placed somewhere, hidden ones included. */
export function usedMaterialIds(model: Model): Set<string> {
  const used = new Set<string>()
  const add = (id: string | null) => id && used.add(id)
  const seen = new Set<string>()
  const visit = (id: string) => {
    const definition = model.definitions.get(id)
    if (!definition || seen.has(id)) return
    seen.add(id)
    for (const material of definition.mesh.pack().materials) add(material)
    for (const instance of definition.instances.values()) {
      add(instance.material)
      visit(instance.definitionId)
    }
  }
  visit(ROOT_ID)
  return used
}
