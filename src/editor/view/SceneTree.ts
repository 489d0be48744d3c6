/**
 * The placed objects of a model as the view needs them: one node for every placement of a definition,
 * with its world matrix and what decides its look. After a change only nodes that differ are reported,
 * so that moving one object among thousands costs next to nothing.
 */
import { Matrix4 } from 'three'
import type { Model } from '../../model/document/model'
import { isShown } from '../../model/document/queries'
import type { Definition, Instance } from '../../model/document/records'
import { isWithin } from '../paths'
import type { InstancePath } from '../records'
import { type XrayClass, xrayClassOf } from './xrayClasses'

export interface SceneNode {
  readonly path: InstancePath
  readonly definition: Definition
  instance: Instance | null // null for the root
  children: Map<string, SceneNode>
  material: string | null // for faces that have none
  faded: boolean // outside the group being edited
  xray: XrayClass
  placed: Matrix4 // in the world, as the model says
  shown: Matrix4 // the same, moved by a running preview
  preview: Matrix4 | null // in the parent's coordinates, applied after the object's own transform
}

/** Deeper nesting is not drawn, though its edges can be snapped to. */
const MAX_DEPTH = 32

export const isDrawn = ({ path }: SceneNode) => path.length <= MAX_DEPTH

interface TreeOptions {
  context: InstancePath
  xray: boolean
}

interface TreeChanges {
  changed: SceneNode[]
  removed: SceneNode[]
}

export class SceneTree {
  readonly root: SceneNode
  /** Every node, each before its children. */
  nodes: SceneNode[] = []

  constructor(model: Model) {
    this.root = createNode([], model.root)
  }

  /** Follows the model and tells what differs from before. */
  update(model: Model, options: TreeOptions): TreeChanges {
    const changes: TreeChanges = { changed: [], removed: [] }
    const isNew = this.nodes.length === 0
    this.nodes = []
    this.visit(model, this.root, options, changes, isNew, false)
    return changes
  }

  find(path: InstancePath): SceneNode | null {
    let node: SceneNode | undefined = this.root
    for (const id of path) node = node?.children.get(id)
    return node ?? null
  }

  /** An object and all that it holds; nothing when it is not in view. */
  within(path: InstancePath): SceneNode[] {
    const found = [this.find(path)].filter((node) => node !== null)
    for (const node of found) for (const child of node.children.values()) found.push(child)
    return found
  }

  /** Shows an object elsewhere without touching the model; null ends it. */
  movePreview(node: SceneNode, preview: Matrix4 | null): SceneNode[] {
    node.preview = preview
    const moved: SceneNode[] = []
    const parent = this.find(node.path.slice(0, -1))
    if (parent) updateShown(node, parent, moved)
    return moved
  }

  private visit(
    model: Model,
    node: SceneNode,
    options: TreeOptions,
    changes: TreeChanges,
    differs: boolean,
    parentMoved: boolean,
  ) {
    this.nodes.push(node)
    const faded = !isWithin(node.path, options.context)
    if (faded !== node.faded) {
      node.faded = faded
      differs = true
    }
    if (differs) changes.changed.push(node)

    const { instances } = node.definition
    if (!instances.size && !node.children.size) return
    const before = node.children
    node.children = new Map()
    for (const instance of instances.values()) {
      if (!isShown(model, instance)) continue
      const definition = model.def(instance.definitionId)
      let child = before.get(instance.id)
      if (child && child.definition !== definition) child = undefined
      const isNew = !child
      child ??= createNode([...node.path, instance.id], definition)
      if (!isNew) before.delete(instance.id)
      node.children.set(instance.id, child)

      const moved = parentMoved || isNew || child.instance !== instance
      child.instance = instance
      if (moved) {
        child.placed = new Matrix4().fromArray(instance.transform).premultiply(node.placed)
        setShown(child, node)
      }
      const material = instance.material ?? node.material
      const xray = options.xray ? xrayClassOf(instance, definition, node.xray) : node.xray
      const looksOther = material !== child.material || xray !== child.xray
      child.material = material
      child.xray = xray
      this.visit(model, child, options, changes, moved || looksOther, moved)
    }
    for (const gone of before.values()) removeNode(gone, changes)
  }
}

function createNode(path: InstancePath, definition: Definition): SceneNode {
  const identity = new Matrix4()
  return {
    path,
    definition,
    instance: null,
    children: new Map(),
    material: null,
    faded: false,
    xray: 'glass',
    placed: identity,
    shown: identity,
    preview: null,
  }
}

function removeNode(node: SceneNode, changes: TreeChanges) {
  changes.removed.push(node)
  for (const child of node.children.values()) removeNode(child, changes)
}

function setShown(node: SceneNode, parent: SceneNode) {
  if (!node.preview && parent.shown === parent.placed) {
    node.shown = node.placed
    return
  }
  const shown = new Matrix4().fromArray(node.instance?.transform ?? [])
  if (node.preview) shown.premultiply(node.preview)
  node.shown = shown.premultiply(parent.shown)
}

function updateShown(node: SceneNode, parent: SceneNode, moved: SceneNode[]) {
  setShown(node, parent)
  moved.push(node)
  for (const child of node.children.values()) updateShown(child, node, moved)
}
