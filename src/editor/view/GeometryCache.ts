/** The buffers of the definitions in view, each made when it is first needed. */
import type { Definition } from '../../model/document/records'
import { buildDefinitionGeometry, type DefinitionGeometry, uvSignature } from './definitionGeometry'
import type { RenderMaterialCache } from './RenderMaterialCache'

export class GeometryCache {
  private readonly geometries = new Map<string, DefinitionGeometry>()
  private softEdges = false

  constructor(private readonly materials: RenderMaterialCache) {}

  of({ id, mesh }: Pick<Definition, 'id' | 'mesh'>): DefinitionGeometry {
    let geometry = this.geometries.get(id)
    if (!geometry) {
      geometry = buildDefinitionGeometry(mesh, this.materials, this.softEdges)
      this.geometries.set(id, geometry)
    }
    return geometry
  }

  /** Switches soft edges on or off, for which all buffers are rebuilt. */
  drawSoftEdges(on: boolean) {
    this.softEdges = on
    this.clear()
  }

  /** Definitions with a photograph that has changed its place since it was baked into their buffers. */
  withMovedPhotographs(): string[] {
    return [...this.geometries]
      .filter(([, { uvSig, frontMats }]) => uvSig !== uvSignature(frontMats, this.materials))
      .map(([id]) => id)
  }

  release(ids: Iterable<string>) {
    for (const id of ids) {
      this.geometries.get(id)?.dispose()
      this.geometries.delete(id)
    }
  }

  clear() {
    this.release([...this.geometries.keys()])
  }
}
