/**
 * The one object behind the 3D editor. Tools, panels and generators reach the open document and the
 * view through it. It is built once and lives as long as the editor screen; opening another document
 * replaces only its model.
 *
 * It stays thin: what it does stands in the files beside it, as functions that take the controller.
 */
import { Vector3 } from 'three'
import type { ComponentDocument } from '../model/assembly/componentDocument'
import { Model } from '../model/document/model'
import type { Instance, ModelChange } from '../model/document/records'
import { invertMat4, type Mat4, transformDirection, transformPoint } from '../model/geometry/mat4'
import type { Vec3 } from '../model/geometry/vec3'
import { keepBrush } from './commands/brush'
import * as editing from './commands/editing'
import * as framing from './commands/framing'
import * as history from './commands/history'
import * as insertion from './commands/insertion'
import * as contexts from './contexts'
import * as documents from './document'
import { bindKeyboard } from './input/keyboardInput'
import { PointerInput } from './input/pointerInput'
import type {
  DocumentInfo,
  EditorToast,
  HighlightSet,
  InferenceResult,
  InstancePath,
  SaveState,
  SelectionSummary,
  ToolPointer,
} from './records'
import * as selecting from './selection'
import { createEditorStore, type DisplayUnit, type EditorUiState } from './state/editorStore'
import { readXrayOpacity, storeEditorMode, storeXrayOpacity } from './state/preferences'
import type { ToolOptions } from './state/toolOptions'
import { type EditorMode, isToolAllowed, type ToolId, XRAY_NEUTRAL_TOOLS } from './state/toolTable'
import { DEFAULT_VIEW_STYLE, mergeViewStyle, type ViewStyle } from './state/viewStyle'
import { tEditorCore } from './texts/core'
import * as thumbnails from './thumbnails'
import { createEditorTools, type EditorTools } from './tools/registry'
import type { EditorTool } from './tools/tool'
import { CameraNavigator, type ViewName } from './view/CameraNavigator'
import { EditorViewport, type GpuRendererFactory } from './view/EditorViewport'
import { InferenceEngine } from './view/InferenceEngine'
import { INFERENCE_KINDS } from './view/inferenceKinds'
import { OverlayDrawer } from './view/OverlayDrawer'
import { SceneRenderer } from './view/SceneRenderer'
import { XrayMode } from './xray/XrayMode'

export interface EditorOptions {
  appVersion: string
  /** Opens the context menu; page coordinates. */
  onContextMenu(x: number, y: number): void
  /** A model of the community gallery, or null when it cannot be had. */
  downloadComponent?(itemId: string): Promise<ComponentDocument | null>
  /** Draws the view; tests pass one that needs no graphics card. */
  createGpuRenderer?: GpuRendererFactory
}

export class EditorController {
  readonly store = createEditorStore()
  readonly xray = new XrayMode(
    () => this.store.getState().style,
    (style) => this.applyViewStyle(style),
  )
  readonly viewport: EditorViewport
  readonly camera: CameraNavigator
  readonly renderer: SceneRenderer
  readonly inference: InferenceEngine
  readonly overlay: OverlayDrawer
  readonly tools: EditorTools

  model = new Model()
  activeTool: EditorTool
  contextPath: InstancePath = []
  readonly selection = { faces: new Set<string>(), edges: new Set<string>(), instances: new Set<string>() }
  docInfo: DocumentInfo = { name: tEditorCore('untitled'), createdAt: new Date().toISOString(), path: null }
  sketchDraft: object | null = null
  /** False while the editor's screen is hidden; the keyboard then belongs to others. */
  active = true
  savedRevision = 0
  docRevision = 0
  savedDocRevision = 0

  private unsubscribeModel: () => void
  private readonly input: PointerInput
  private readonly unbindKeyboard: () => void
  private toastId = 0
  private disposed = false

  /** Throws when the page cannot draw with WebGL 2. */
  constructor(
    readonly container: HTMLElement,
    readonly options: EditorOptions,
  ) {
    this.viewport = new EditorViewport(container, options.createGpuRenderer)
    this.camera = new CameraNavigator(this.viewport)
    this.renderer = new SceneRenderer(this.model, this.viewport)
    this.inference = new InferenceEngine(this.viewport, this.renderer)
    this.overlay = new OverlayDrawer(this.viewport)
    this.unsubscribeModel = this.model.subscribe((change) => this.onModelChange(change))
    this.tools = createEditorTools(this)
    this.activeTool = this.tools.select
    this.activeTool.activate?.()
    this.input = new PointerInput(this)
    this.unbindKeyboard = bindKeyboard(this)
    this.viewport.onContextChange((lost) =>
      lost
        ? this.toast(tEditorCore('contextLost'), 'error')
        : this.toast(tEditorCore('contextBack'), 'success'),
    )
    this.applyViewStyle({ ...DEFAULT_VIEW_STYLE, xrayOpacity: readXrayOpacity() })
    this.camera.fit(null, 'iso', false)
    this.syncUi()
    this.store.setState({ ready: true, hint: this.activeTool.hint() })
  }

  dispose() {
    this.disposed = true
    this.unbindKeyboard()
    this.activeTool.deactivate?.()
    this.unsubscribeModel()
    this.overlay.dispose()
    this.renderer.dispose()
    this.camera.dispose()
    this.viewport.dispose()
  }

  // The document

  newDocument(name?: string) {
    documents.newDocument(this, name)
  }

  /** Throws the reader's own error, with the open document untouched, when the data cannot be read. */
  loadDocument(data: unknown, path: string | null): { migrated: boolean } {
    return documents.loadDocument(this, data, path)
  }

  serialize(withThumbnail = true) {
    return documents.serialize(this, withThumbnail)
  }

  get saveState(): SaveState {
    return { model: this.model.revision, doc: this.docRevision }
  }

  get isDirty() {
    return this.model.revision !== this.savedRevision || this.docRevision !== this.savedDocRevision
  }

  /** `state` is the one taken before the write, so that edits made meanwhile stay unsaved. */
  markSaved(path: string, state = this.saveState) {
    documents.markSaved(this, path, state)
  }

  rename(name: string) {
    documents.rename(this, name)
  }

  relocate(path: string, name?: string) {
    documents.relocate(this, path, name)
  }

  setSketchDraft(payload: object | null) {
    if (JSON.stringify(payload) === JSON.stringify(this.sketchDraft)) return
    this.sketchDraft = payload
    this.touchDocument()
  }

  markUnsaved() {
    this.touchDocument()
  }

  /** Counts a change that is not in the model. */
  touchDocument() {
    this.docRevision++
    this.store.setState({ dirty: true })
  }

  thumbnail(size = 512) {
    return thumbnails.thumbnail(this, size)
  }

  captureThumbnail(path?: InstancePath, size = 512) {
    return thumbnails.captureThumbnail(this, path, size)
  }

  /** The renderer follows the model first: what the controller publishes is read from the drawn scene. */
  attachModel(model: Model) {
    this.unsubscribeModel()
    const before = this.model
    this.model = model
    keepBrush(this, before)
    this.renderer.setModel(model)
    this.unsubscribeModel = model.subscribe((change) => this.onModelChange(change))
    this.contextPath = []
    this.clearSelection()
    this.activeTool.cancel?.()
  }

  private onModelChange(_change: ModelChange) {
    contexts.dropLostContext(this)
    selecting.dropLostSelection(this)
    this.renderer.setHighlight('selection', this.highlightSet())
    this.renderer.setHighlight('hover') // it may mark what is gone; the next pointer move brings it back
    this.syncUi()
  }

  /** Publishes what panels show of the document, the history and the selection. */
  syncUi() {
    if (this.disposed) return
    const { model } = this
    this.store.setState({
      canUndo: model.canUndo,
      canRedo: model.canRedo,
      undoLabel: model.undoLabel,
      redoLabel: model.redoLabel,
      dirty: this.isDirty,
      docName: this.docInfo.name,
      docPath: this.docInfo.path,
      stats: model.stats(),
      selection: this.selectionSummary(),
      context: contexts.breadcrumb(this),
    })
  }

  // The group being edited, and its own coordinates

  get context() {
    return this.model.pathDefinition(this.contextPath)
  }

  get contextMatrix(): Mat4 {
    return this.model.pathMatrix(this.contextPath)
  }

  private get inverseContextMatrix(): Mat4 {
    const matrix = this.contextMatrix
    return invertMat4(matrix) ?? matrix
  }

  toLocal(point: Vec3): Vec3 {
    return transformPoint(this.inverseContextMatrix, point)
  }

  toLocalDirection(vector: Vec3): Vec3 {
    return transformDirection(this.inverseContextMatrix, vector)
  }

  toWorld(point: Vec3): Vector3 {
    const { x, y, z } = transformPoint(this.contextMatrix, point)
    return new Vector3(x, y, z)
  }

  enterInstance(id: string) {
    contexts.enterInstance(this, id)
  }

  exitContext(levels = 1) {
    contexts.exitContext(this, levels)
  }

  setContextPath(path: InstancePath) {
    contexts.setContextPath(this, path)
  }

  // Selection

  get hasSelection() {
    const { faces, edges, instances } = this.selection
    return faces.size + edges.size + instances.size > 0
  }

  clearSelection() {
    selecting.emptySelection(this)
    this.selectionChanged()
  }

  /** To be called after the sets were changed. */
  selectionChanged() {
    this.renderer.setHighlight('selection', this.highlightSet())
    this.store.setState({ selection: this.selectionSummary() })
  }

  highlightSet(): HighlightSet {
    return selecting.highlightSet(this)
  }

  selectionSummary(): SelectionSummary {
    return selecting.selectionSummary(this)
  }

  selectAll() {
    selecting.selectAll(this)
  }

  // Tools and input

  get tool() {
    return this.activeTool
  }

  /** Where the pointer was last seen. */
  get pointer(): ToolPointer | null {
    return this.input.lastPointer
  }

  setTool(id: ToolId) {
    const next = (this.tools as Partial<Record<string, EditorTool>>)[id]
    if (!next || next === this.activeTool) return
    this.activeTool.deactivate?.()
    this.overlay.clear()
    this.renderer.setHighlight('hover')
    this.activeTool = next
    next.activate?.()
    this.viewport.canvas.style.cursor = next.cursor ?? 'default'
    this.store.setState({
      tool: id,
      hint: next.hint(),
      vcbLabel: '',
      vcbValue: '',
      vcbTyping: '',
      inference: null,
    })
    const tellsXray = id === 'network' || !XRAY_NEUTRAL_TOOLS.has(id)
    if (tellsXray && this.xray.toolChanged(id) === 'entered') this.toastXray()
  }

  /** Drops what the active tool is doing and what was typed for it. */
  cancelOperation() {
    this.activeTool.cancel?.()
    this.store.setState({ vcbTyping: '' })
  }

  /** Looks at `point` from where the camera stood to its old target. */
  centerOn(point: Vec3) {
    const { camera } = this.viewport
    const to = new Vector3(point.x, point.y, point.z)
    this.camera.animateTo(to.clone().add(camera.position).sub(this.camera.target), to, 0.35)
  }

  setMode(mode: EditorMode) {
    const { mode: current, tool } = this.store.getState()
    if (mode === current) return
    storeEditorMode(mode)
    this.store.setState({ mode })
    if (!isToolAllowed(mode, tool)) this.setTool('select')
  }

  toggleMode() {
    const mode = this.store.getState().mode === 'simple' ? 'expert' : 'simple'
    this.setMode(mode)
    this.toast(tEditorCore(mode === 'expert' ? 'modeExpert' : 'modeSimple'))
  }

  // What the interface shows

  setHint(hint: string) {
    this.store.setState({ hint })
  }

  setVcb(vcbLabel: string, vcbValue: string) {
    this.store.setState({ vcbLabel, vcbValue })
  }

  showTooltip(text: string, x = 0, y = 0, color = '#2d8cff') {
    this.store.setState({ inference: text ? { label: text, x, y, color } : null })
  }

  showInference(result: InferenceResult | null, x: number, y: number) {
    this.showTooltip(result?.label ?? '', x, y, result ? INFERENCE_KINDS[result.kind].color : undefined)
  }

  updateToolOptions(change: (options: ToolOptions) => ToolOptions) {
    this.store.setState({ toolOptions: change(this.store.getState().toolOptions) })
    this.setHint(this.activeTool.hint())
    if (this.pointer && this.activeTool.id !== 'select') this.activeTool.pointerMove?.(this.pointer)
  }

  toast(message: string, tone: EditorToast['tone'] = 'info', action?: EditorToast['action']) {
    this.store.setState({ toast: { id: ++this.toastId, message, tone, action } })
  }

  applyViewStyle(style: ViewStyle) {
    this.viewport.applyStyle(style)
    const shown = mergeViewStyle(style, {})
    this.renderer.setStyle({ faces: shown.faces, edges: shown.edges, xrayOpacity: shown.xrayOpacity })
    this.store.setState({ style: shown })
  }

  /** The opacity alone is the user's own taste: it does not make the document unsaved. */
  updateViewStyle(patch: Partial<ViewStyle>) {
    if (patch.faces !== undefined) this.xray.forget()
    const style = mergeViewStyle(this.store.getState().style, patch)
    if (patch.xrayOpacity !== undefined) storeXrayOpacity(style.xrayOpacity)
    this.applyViewStyle(style)
    if (Object.keys(patch).some((key) => key !== 'xrayOpacity')) this.touchDocument()
  }

  toggleXray() {
    this.xray.toggle()
  }

  toastXray() {
    this.toast(tEditorCore('xrayOn'), 'info', { label: tEditorCore('xrayBack'), run: () => this.xray.exit() })
  }

  get units(): DisplayUnit {
    return this.store.getState().units
  }

  setUnits(units: DisplayUnit, { fromSettings = false } = {}) {
    if (units === this.units) return
    this.store.setState({ units })
    if (!fromSettings) this.touchDocument()
  }

  // Commands on the selection

  deleteSelection() {
    editing.deleteSelection(this)
  }

  groupSelection(kind: 'group' | 'component' = 'group', name?: string) {
    editing.groupSelection(this, kind, name)
  }

  explodeSelection() {
    editing.explodeSelection(this)
  }

  makeUniqueSelection() {
    editing.makeUniqueSelection(this)
  }

  hideSelection() {
    editing.hideSelection(this)
  }

  unhideAll() {
    editing.unhideAll(this)
  }

  toggleLockSelection() {
    editing.toggleLockSelection(this)
  }

  renameInstance(id: string, name: string) {
    this.model.transact(tEditorCore('actRename'), () => this.model.updateInstance(id, { name }))
  }

  renameDefinition(id: string, name: string) {
    this.model.transact(tEditorCore('actRename'), () => this.model.updateDefinition(id, { name }))
  }

  reverseSelectedFaces() {
    editing.reverseSelectedFaces(this)
  }

  paintSelection(materialId: string | null, side: 'front' | 'back' = 'front') {
    editing.paintSelection(this, materialId, side)
  }

  setTag(ids: Iterable<string>, tagId: string | null) {
    editing.updateInstances(this, tEditorCore('actTag'), ids, { tagId })
  }

  // Objects brought in, and the place tool that sets them down

  insertComponent(data: ComponentDocument | null, options: insertion.InsertOptions = {}): string | null {
    return insertion.insertComponent(this, data, options)
  }

  insertWorkshopItem(item: { id: string; title: string }): Promise<boolean> {
    return insertion.insertWorkshopItem(this, item)
  }

  startPlacing(instanceId: string, options: { lift?: number } = {}) {
    this.setTool('place')
    this.tools.place.start(instanceId, options)
  }

  rotatePlacement(degrees: number) {
    if (this.activeTool === this.tools.place) this.tools.place.rotate(degrees)
  }

  // History and framing

  undo() {
    history.undo(this)
  }

  redo() {
    history.redo(this)
  }

  zoomExtents() {
    framing.zoomExtents(this)
  }

  zoomSelection() {
    framing.zoomSelection(this)
  }

  setView(view: ViewName) {
    framing.setView(this, view)
  }
}

export type { EditorUiState, Instance }
