/** Marks what is selected, pointed at, or meant by the virtual architect, on top of the model. */
import {
  type Box3,
  BufferGeometry,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
} from 'three'
import { transformPoint } from '../../geometry/mat4'
import type { Vec3 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import type { HighlightLayer, HighlightSet, InstancePath } from '../records'
import { BOX_EDGES, boxCorner } from './boxCorners'
import { trianglesOf } from './definitionGeometry'
import { disposeChildren } from './disposeObjects'
import { RENDER_ORDER } from './EditorViewport'
import { createThickLines } from './lines'

const COLORS: Record<HighlightLayer, string> = { selection: '#2d8cff', hover: '#f27b3c', ai: '#a855f7' }
const BOX_MARGIN = 0.005
const LINE_WIDTH = 2 // pixels

export class Highlights {
  private readonly groups = { selection: new Group(), hover: new Group(), ai: new Group() }

  constructor(scene: Object3D) {
    scene.add(...Object.values(this.groups))
  }

  dispose() {
    for (const group of Object.values(this.groups)) {
      disposeChildren(group)
      group.removeFromParent()
    }
  }

  isShown(layer: HighlightLayer): boolean {
    return this.groups[layer].children.length > 0
  }

  /** Skips what no longer exists. False when nothing is marked now and nothing was before. */
  draw(
    layer: HighlightLayer,
    set: Partial<HighlightSet> | undefined,
    model: Model,
    boundsOf: (path: InstancePath) => Box3 | null,
  ): boolean {
    const group = this.groups[layer]
    const wasEmpty = group.children.length === 0
    disposeChildren(group)
    if (!set) return !wasEmpty
    const color = COLORS[layer]
    const isHover = layer === 'hover'
    const triangles = faceTriangles(model, set)
    if (triangles.length) {
      const material = new MeshBasicMaterial({
        color,
        transparent: true,
        opacity: isHover ? 0.16 : 0.32,
        side: DoubleSide,
        toneMapped: false,
        depthWrite: false,
        polygonOffset: true,
        polygonOffsetFactor: -2,
        polygonOffsetUnits: -2,
      })
      group.add(new Mesh(geometryOf(triangles), material))
    }
    const lines = edgeLines(model, set)
    if (lines.length) group.add(createThickLines(lines, 'highlight', { color, linewidth: LINE_WIDTH }))
    for (const path of set.instances ?? []) {
      const bounds = boundsOf(path)
      if (bounds) group.add(boxOutline(bounds, color, isHover ? 0.6 : 0.95))
    }
    return !wasEmpty || group.children.length > 0
  }
}

function boxOutline(bounds: Box3, color: string, opacity: number): Object3D {
  const box = bounds.clone().expandByScalar(BOX_MARGIN)
  const sides = BOX_EDGES.flat().map((corner) => boxCorner(box, corner))
  const look = { color, linewidth: LINE_WIDTH, transparent: true, opacity, depthTest: false }
  const outline = createThickLines(sides, 'highlight', look)
  outline.renderOrder = RENDER_ORDER.highlightBoxes
  return outline
}

function faceTriangles(model: Model, { faces = [] }: Partial<HighlightSet>): number[] {
  const points: number[] = []
  for (const { path, ids } of faces) {
    const { mesh } = model.pathDefinition(path)
    const matrix = model.pathMatrix(path)
    for (const id of ids) {
      const face = mesh.faces.get(id)
      const triangles = face && trianglesOf(mesh, face)
      if (!triangles) continue
      const world = triangles.positions.map((p) => transformPoint(matrix, p))
      for (const i of triangles.indices) {
        const p = world[i]
        if (p) points.push(p.x, p.y, p.z)
      }
    }
  }
  return points
}

/** The named edges, and the outlines of the named faces. */
function edgeLines(model: Model, { faces = [], edges = [] }: Partial<HighlightSet>): Vec3[] {
  const points: Vec3[] = []
  const add = (path: InstancePath, ids: Iterable<string>) => {
    const { mesh } = model.pathDefinition(path)
    const matrix = model.pathMatrix(path)
    for (const id of new Set(ids)) {
      const edge = mesh.edges.get(id)
      if (!edge || edge.hidden) continue
      for (const end of [edge.a, edge.b]) points.push(transformPoint(matrix, mesh.pos(end)))
    }
  }
  for (const { path, ids } of edges) add(path, ids)
  for (const { path, ids } of faces) {
    const { mesh } = model.pathDefinition(path)
    add(
      path,
      ids.filter((id) => mesh.faces.has(id)).flatMap((id) => mesh.faceEdges(id)),
    )
  }
  return points
}

const geometryOf = (points: number[]) =>
  new BufferGeometry().setAttribute('position', new Float32BufferAttribute(points, 3))
