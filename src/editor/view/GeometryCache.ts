/** The geometry of the definitions in view, each made when it is first needed. */
import { entryOf } from '../../../shared/remember'
import type { Definition } from '../../model/document/records'
import { buildDefinitionGeometry, type DefinitionGeometry, uvSignature } from './definitionGeometry'
import type { RenderMaterialCache } from './RenderMaterialCache'

export class GeometryCache {
  private readonly geometries = new Map<string, DefinitionGeometry>()
  private softEdges = false

  constructor(private readonly materials: RenderMaterialCache) {}

  of({ id, mesh }: Pick<Definition, 'id' | 'mesh'>): DefinitionGeometry {
    return entryOf(this.geometries, id, () => buildDefinitionGeometry(mesh, this.materials, this.softEdges))
  }

  /** Switches soft edges on or off, for which everything is made anew. */
  drawSoftEdges(on: boolean) {
    this.softEdges = on
    this.clear()
  }

  /** Definitions with a photograph that has changed its place since it was baked in. */
  withMovedPhotographs(): string[] {
    return [...this.geometries]
      .filter(([, { uvSig, surfaces }]) => uvSig !== uvSignature(surfaces, this.materials))
      .map(([id]) => id)
  }

  forget(ids: Iterable<string>) {
    for (const id of ids) this.geometries.delete(id)
  }

  clear() {
    this.geometries.clear()
  }
}
