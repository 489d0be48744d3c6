/**
 * Puts the nodes of the scene tree on screen. Nodes that share definition and look form a batch, which is
 * one object of the 3D library for their front faces, one for their back faces and one for their edges.
 */
import {
  type Group,
  type InstancedMesh,
  LineBasicMaterial,
  type LineBasicMaterialParameters,
  type Material,
} from 'three'
import { type FaceStyle, XRAY_OPACITY_DEFAULT } from '../state/viewStyle'
import type { FaceMaterial } from './definitionGeometry'
import { RENDER_ORDER } from './EditorViewport'
import type { GeometryCache } from './GeometryCache'
import { createInstancedFaces, InstancedLines, writeMatrices } from './InstancedObjects'
import { drawNearer } from './lines'
import type { RenderMaterialCache } from './RenderMaterialCache'
import { isDrawn, type SceneNode } from './SceneTree'
import type { XrayClass } from './xrayClasses'

interface BatchStyle {
  faces: FaceStyle
  edges: boolean
  xrayOpacity: number
}

interface Batch {
  key: string
  object: InstancedMesh | InstancedLines
  members: Set<SceneNode>
  mirrored: boolean
  materials: () => Material | Material[]
}

/** What the batches of one node have in common. */
interface Look {
  key: string
  isXray: boolean
  glass: Exclude<XrayClass, 'network'> | null
}

const edgeMaterial = (look: LineBasicMaterialParameters) => drawNearer(new LineBasicMaterial(look), 'edge')

export const glassEdgeOpacity = (xrayOpacity: number) => Math.round((0.24 - 0.12 * xrayOpacity) * 100) / 100

export class SceneBatches {
  private readonly batches = new Map<string, Batch>()
  private readonly batchesOf = new Map<SceneNode, Batch[]>()
  private readonly stale = new Set<Batch>()
  private readonly edgeLines = edgeMaterial({ color: '#1d232b' })
  private readonly fadedLines = edgeMaterial({ color: '#1d232b', transparent: true, opacity: 0.18 })
  private readonly glassLines = edgeMaterial({
    color: '#34404d',
    transparent: true,
    opacity: glassEdgeOpacity(XRAY_OPACITY_DEFAULT),
    depthWrite: false,
  })

  constructor(
    private readonly root: Group,
    private readonly materials: RenderMaterialCache,
    private readonly geometries: GeometryCache,
  ) {}

  /** Assigns a new or changed node to the batches that it belongs to now. */
  put(node: SceneNode, style: BatchStyle) {
    const keep = this.batchesOf.get(node) ?? []
    const wanted = isDrawn(node) ? this.batchesFor(node, style) : []
    for (const batch of keep) if (!wanted.includes(batch)) this.leave(node, batch)
    for (const batch of wanted) {
      batch.members.add(node)
      this.stale.add(batch)
    }
    this.batchesOf.set(node, wanted)
  }

  remove(node: SceneNode) {
    for (const batch of this.batchesOf.get(node) ?? []) this.leave(node, batch)
    this.batchesOf.delete(node)
  }

  private leave(node: SceneNode, batch: Batch) {
    batch.members.delete(node)
    this.stale.add(batch)
  }

  /** Uploads what has changed since the last call to the graphics card. */
  flush(isShown: (node: SceneNode) => boolean = () => true) {
    for (const batch of this.stale) {
      if (!batch.members.size) this.drop(batch)
      else {
        const matrices = [...batch.members].filter(isShown).map(({ shown }) => shown)
        writeMatrices(batch.object, matrices, batch.mirrored)
      }
    }
    this.stale.clear()
  }

  /** To be called after materials were dropped from the cache. */
  renewMaterials() {
    for (const batch of this.batches.values()) batch.object.material = batch.materials()
  }

  setXrayOpacity(opacity: number) {
    this.glassLines.opacity = glassEdgeOpacity(opacity)
  }

  markAll() {
    for (const batch of this.batches.values()) this.stale.add(batch)
  }

  clear() {
    for (const batch of this.batches.values()) batch.members.clear()
    this.markAll()
    this.flush()
    this.batchesOf.clear()
  }

  dispose() {
    this.clear()
    for (const material of [this.edgeLines, this.fadedLines, this.glassLines]) material.dispose()
  }

  private drop(batch: Batch) {
    this.batches.delete(batch.key)
    batch.object.removeFromParent()
    batch.object.dispose()
  }

  private batchesFor(node: SceneNode, style: BatchStyle): Batch[] {
    const isXray = style.faces === 'xray'
    const glass = isXray && node.xray !== 'network' ? node.xray : null
    const look: Look = {
      key: `${node.definition.id}|${node.faded ? 1 : 0}|${glass ?? ''}`,
      isXray,
      glass,
    }
    const found = style.faces === 'wireframe' ? [] : this.faceBatches(node, look)
    const edges = style.edges || style.faces === 'wireframe' ? this.edgeBatch(node, look) : null
    return edges ? [...found, edges] : found
  }

  private faceBatches(node: SceneNode, { key, isXray, glass }: Look): Batch[] {
    const { front, back, frontMats, backMats } = this.geometries.of(node.definition)
    if (!front || !back) return []
    const { faded, material } = node
    const mirrored = node.shown.determinant() < 0
    const materialOf = (id: FaceMaterial, side: 'front' | 'back') =>
      glass
        ? this.materials.glass(id, side, { ground: glass === 'ground', faded })
        : this.materials.face(id, side, faded)
    const sides = [
      {
        side: 'front',
        buffers: front,
        inherited: frontMats.includes(null) ? material : null,
        materials: () => frontMats.map((id) => materialOf(id ?? material, 'front')),
      },
      // A back without material keeps the default colour, whatever the object was painted with.
      {
        side: 'back',
        buffers: back,
        inherited: null,
        materials: () => backMats.map((id) => materialOf(id, 'back')),
      },
    ]
    return sides.map(({ side, buffers, inherited, materials }) =>
      this.batch(`${side}|${key}|${inherited ?? ''}|${mirrored ? 1 : 0}`, mirrored, materials, () => {
        const faces = createInstancedFaces(buffers, materials())
        faces.userData = { defId: node.definition.id, side }
        faces.castShadow = side === 'front' && !faded && !isXray
        faces.receiveShadow = !glass
        if (isXray) faces.renderOrder = RENDER_ORDER[glass ?? 'networks']
        return faces
      }),
    )
  }

  private edgeBatch(node: SceneNode, { key, glass }: Look): Batch | null {
    const { edges } = this.geometries.of(node.definition)
    if (!edges) return null
    const material = () => (glass ? this.glassLines : node.faded ? this.fadedLines : this.edgeLines)
    return this.batch(`edges|${key}`, false, material, () => {
      const lines = new InstancedLines(edges, material())
      if (glass) lines.renderOrder = RENDER_ORDER.edges
      return lines
    })
  }

  private batch(
    key: string,
    mirrored: boolean,
    materials: Batch['materials'],
    create: () => Batch['object'],
  ): Batch {
    let batch = this.batches.get(key)
    if (!batch) {
      batch = { key, object: create(), members: new Set(), mirrored, materials }
      this.batches.set(key, batch)
      this.root.add(batch.object)
    }
    return batch
  }
}
