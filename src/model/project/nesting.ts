/**
 * Which definitions of a file hold which others, checked before a model is built of them.
 *
 * A few lines of a damaged file can name more objects than any machine can show. They are refused here,
 * since everything that walks the document later would never come to an end.
 */
import { tModel } from '../document/messages'
import { MOST_OBJECTS } from '../document/model'
import { ProjectFormatError } from './errors'
import { type JsonObject, refuse, requiredList, requiredObject } from './values'

/** Far deeper than anyone builds, and shallow enough for recursive functions. */
const DEEPEST_NESTING = 1000

interface Content {
  levels: number
  objects: number // in it, with each placement counted
}

/** Sorts the definitions of a file so that each comes before all that it holds. */
export function holdersFirst(definitions: readonly JsonObject[]): JsonObject[] {
  const byId = new Map(definitions.map((definition) => [definition.id, definition]))
  const contents = new Map<JsonObject, Content | null>() // null while a definition is being visited
  const contentOf = (definition: JsonObject, level: number): Content => {
    const known = contents.get(definition)
    if (known) return known
    if (level > DEEPEST_NESTING) refuse()
    if (known === null) throw new ProjectFormatError(tModel('componentCycle'))
    contents.set(definition, null)
    const content = { levels: 1, objects: 0 }
    for (const instance of requiredList(definition.i)) {
      const placed = byId.get(requiredObject(instance).d)
      if (!placed) continue
      const { levels, objects } = contentOf(placed, level + 1)
      content.levels = Math.max(content.levels, levels + 1)
      content.objects += objects + 1
    }
    if (content.levels > DEEPEST_NESTING) refuse()
    if (content.objects > MOST_OBJECTS)
      throw new ProjectFormatError(tModel('tooManyObjects', { count: MOST_OBJECTS }))
    contents.delete(definition) // inserted again, so that the map runs in order of completion
    contents.set(definition, content)
    return content
  }
  for (const definition of definitions) contentOf(definition, 0)
  return [...contents.keys()].reverse()
}
