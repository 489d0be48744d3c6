/**
 * Keeps the 3D view in step with the document model, and answers what the pointer meets there.
 *
 * Buffers belong to definitions, placements are only matrices: moving an object rebuilds no buffer, and
 * a thousand copies of a window are drawn like one.
 */
import { Box3, type Matrix4, type Ray, Vector3 } from 'three'
import type { Model } from '../../model/document/model'
import type { ModelChange } from '../../model/document/records'
import { setTextureAnisotropy } from '../../model/materials/scene/textureSets'
import { isWithin } from '../paths'
import type { FaceHit, HighlightLayer, HighlightSet, InstancePath } from '../records'
import { clampXrayOpacity, type ViewStyle } from '../state/viewStyle'
import { buildDefinitionGeometry, type DefinitionGeometry, uvSignature } from './definitionGeometry'
import type { EditorViewport } from './EditorViewport'
import { createPickable, FacePicker, type Pickable } from './FacePicker'
import { Highlights } from './Highlights'
import { RenderMaterialCache } from './RenderMaterialCache'
import { SceneBatches } from './SceneBatches'
import { isDrawn, type SceneNode, SceneTree } from './SceneTree'
import type { PlacedEdges } from './ScreenEdges'
import { usedMaterialIds } from './usedMaterials'

const PRUNE_DELAY_MS = 2000
const MIN_RADIUS = 10
const EMPTY_RADIUS = 20

type RendererStyle = Pick<ViewStyle, 'faces' | 'edges' | 'xrayOpacity'>

export class SceneRenderer {
  /** Around all drawn faces, in the world; empty for a model of lines only. */
  readonly bounds: Box3
  private style: RendererStyle = { faces: 'shaded', edges: true, xrayOpacity: 0.22 }
  private contextPath: InstancePath = []
  private readonly geometries = new Map<string, DefinitionGeometry>()
  private readonly materials: RenderMaterialCache
  private readonly batches: SceneBatches
  private readonly highlights: Highlights
  private tree: SceneTree
  private readonly pickables = new Map<SceneNode, Pickable>()
  private picker: FacePicker | null = null // made when a pick first needs it
  private edges: readonly PlacedEdges[] | null = null
  private unsubscribe: () => void
  private pruneTimer: ReturnType<typeof setTimeout> | undefined

  constructor(
    private model: Model,
    private readonly viewport: EditorViewport,
  ) {
    this.bounds = viewport.sceneBounds
    setTextureAnisotropy(viewport.renderer.capabilities.getMaxAnisotropy())
    this.materials = new RenderMaterialCache(model, () => viewport.requestRender())
    this.batches = new SceneBatches(viewport.modelRoot, this.materials, (node) =>
      this.geometry(node.definition.id),
    )
    this.highlights = new Highlights(viewport.scene)
    this.tree = new SceneTree(model)
    this.unsubscribe = model.subscribe((change) => this.onModelChange(change))
    this.rebuild()
  }

  dispose() {
    this.unsubscribe()
    clearTimeout(this.pruneTimer)
    this.batches.dispose()
    this.highlights.dispose()
    this.releaseGeometries()
    this.materials.dispose()
  }

  setModel(model: Model) {
    this.unsubscribe()
    this.model = model
    this.unsubscribe = model.subscribe((change) => this.onModelChange(change))
    this.batches.clear()
    this.releaseGeometries()
    this.materials.setModel(model)
    this.contextPath = []
    this.tree = new SceneTree(model)
    this.rebuild()
  }

  /** Everything outside the group being edited is drawn faded. */
  setContext(path: InstancePath) {
    this.contextPath = [...path]
    this.follow()
  }

  setStyle(patch: Partial<RendererStyle>) {
    const before = this.style
    this.style = { ...before, ...patch }
    this.style.xrayOpacity = clampXrayOpacity(this.style.xrayOpacity)
    const { faces, edges, xrayOpacity } = this.style
    this.materials.setGlassOpacity(xrayOpacity)
    this.batches.setXrayOpacity(xrayOpacity)
    if (faces !== before.faces) this.materials.setStyle(faces)
    if (faces !== before.faces || edges !== before.edges) this.rebuild()
    else this.viewport.requestRender()
  }

  /** The buffers of a definition, made when they are first needed. */
  geometry(defId: string): DefinitionGeometry {
    let geometry = this.geometries.get(defId)
    if (!geometry) {
      geometry = buildDefinitionGeometry(this.model.def(defId).mesh, this.materials)
      this.geometries.set(defId, geometry)
    }
    return geometry
  }

  private onModelChange({ geometry, structure, materials }: ModelChange) {
    if (structure || materials) this.schedulePrune()
    const rebuilt = new Set(geometry)
    if (materials) {
      this.materials.clear()
      for (const [id, buffers] of this.geometries) {
        if (buffers.uvSig !== uvSignature(buffers.frontMats, this.materials)) rebuilt.add(id)
      }
    }
    const touched = rebuilt.size ? this.tree.nodes.filter(({ definition }) => rebuilt.has(definition.id)) : []
    for (const node of touched) this.forget(node)
    this.batches.flush() // lets go of the buffers before they are released
    for (const id of rebuilt) {
      this.geometries.get(id)?.dispose()
      this.geometries.delete(id)
    }
    if (materials) this.batches.renewMaterials()
    this.follow(touched)
  }

  private forget(node: SceneNode) {
    this.batches.remove(node)
    this.pickables.delete(node)
  }

  /** Files every node anew: another style changes how all of them are drawn. */
  private rebuild() {
    this.batches.clear()
    this.pickables.clear()
    this.follow(this.tree.nodes)
  }

  /** Brings the scene up to the model; `touched` are nodes to draw anew although their record is the same. */
  private follow(touched: readonly SceneNode[] = []) {
    const xray = this.style.faces === 'xray'
    const { changed, removed } = this.tree.update(this.model, { context: this.contextPath, xray })
    const gone = new Set(removed)
    for (const node of removed) this.forget(node)
    for (const node of new Set([...changed, ...touched])) if (!gone.has(node)) this.show(node)
    this.batches.flush()
    this.picker = null
    this.edges = null
    this.measure()
    this.viewport.requestShadows()
  }

  private show(node: SceneNode) {
    this.batches.put(node, this.style)
    this.updatePickable(node)
  }

  private updatePickable(node: SceneNode) {
    const { faces } = this.style
    const isGlass = faces === 'xray' && node.xray !== 'network'
    const pickable =
      faces === 'wireframe' || !isDrawn(node)
        ? null
        : createPickable(node, this.geometry(node.definition.id), isGlass)
    if (pickable) this.pickables.set(node, pickable)
    else this.pickables.delete(node)
  }

  private measure() {
    this.bounds.makeEmpty()
    for (const { box } of this.pickables.values()) this.bounds.union(box)
    this.viewport.sceneRadius = this.bounds.isEmpty()
      ? EMPTY_RADIUS
      : Math.max(MIN_RADIUS, this.bounds.getSize(new Vector3()).length() * 0.75)
  }

  /** Around the faces of one object and all it holds, as shown; null when it has none. */
  instanceBounds(path: InstancePath): Box3 | null {
    return this.boxAround(path, (node) => this.pickables.get(node)?.box ?? null)
  }

  /** What is made of lines only, or shown so, can be selected too. */
  private boxToMark(path: InstancePath): Box3 | null {
    return (
      this.instanceBounds(path) ??
      this.boxAround(path, ({ definition, shown }) => {
        const corners = this.geometry(definition.id).edgeBundle()?.corners ?? []
        return new Box3().setFromPoints(corners.map((p) => new Vector3().copy(p).applyMatrix4(shown)))
      })
    )
  }

  private boxAround(path: InstancePath, boxOf: (node: SceneNode) => Box3 | null): Box3 | null {
    const box = new Box3()
    const add = (node: SceneNode) => {
      const own = boxOf(node)
      if (own) box.union(own)
      for (const child of node.children.values()) add(child)
    }
    const node = this.tree.find(path)
    if (node) add(node)
    return box.isEmpty() ? null : box
  }

  /**
   * Shows an object moved by `matrix`, in the coordinates of the group that holds it, without touching
   * the model. Null puts it back.
   */
  previewTransform(path: InstancePath, matrix: Matrix4 | null) {
    const node = this.tree.find(path)
    if (!node || (!matrix && !node.preview)) return
    for (const moved of this.tree.movePreview(node, matrix)) {
      this.batches.put(moved, this.style) // a mirroring preview changes batches
      this.updatePickable(moved)
    }
    this.batches.flush()
    this.picker = null
    this.viewport.requestShadows()
  }

  /** Draws one object alone; null draws everything again. */
  isolate(path: InstancePath | null) {
    this.batches.markAll()
    this.batches.flush((node) => !path || isWithin(node.path, path))
    this.viewport.requestShadows()
  }

  pickFace(ray: Ray, ignore: InstancePath | null = null): FaceHit | null {
    this.picker ??= new FacePicker(this.tree.nodes.flatMap((node) => this.pickables.get(node) ?? []))
    return this.picker.pick(ray, ignore)
  }

  /**
   * Every edge that can be snapped to, objects with faces first. Taken from the model, never from a
   * preview: an object being moved must not snap to itself on its way.
   */
  worldEdges(): readonly PlacedEdges[] {
    if (!this.edges) {
      const hasFaces = (node: SceneNode) => this.pickables.has(node)
      const { nodes } = this.tree
      const ordered = [...nodes.filter(hasFaces), ...nodes.filter((node) => !hasFaces(node))]
      this.edges = ordered.flatMap(({ path, definition, placed }) => {
        const bundle = this.geometry(definition.id).edgeBundle()
        return bundle ? [{ path, defId: definition.id, bundle, placed }] : []
      })
    }
    return this.edges
  }

  setHighlight(layer: HighlightLayer, set?: Partial<HighlightSet>) {
    const drew = this.highlights.draw(layer, set, this.model, (path) => this.boxToMark(path))
    if (drew) this.viewport.requestRender()
  }

  /** Photographs that nothing uses any more go a moment later, when an undo is less likely to want them. */
  private schedulePrune() {
    if (!this.materials.imageCount) return
    clearTimeout(this.pruneTimer)
    this.pruneTimer = setTimeout(() => {
      if (!this.materials.prune(usedMaterialIds(this.model))) return
      this.batches.renewMaterials()
      this.viewport.requestRender()
    }, PRUNE_DELAY_MS)
  }

  private releaseGeometries() {
    for (const geometry of this.geometries.values()) geometry.dispose()
    this.geometries.clear()
  }
}
