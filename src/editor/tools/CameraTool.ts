/** Orbit and pan with the left button. The middle button does the same in every tool. */
import { Vector3 } from 'three'
import type { EditorController } from '../EditorController'
import type { ToolPointer } from '../records'
import { tEditorTools } from '../texts/tools'
import type { EditorTool } from './tool'

const KINDS = {
  orbit: { cursor: 'grab', hint: 'orbitHint' },
  pan: { cursor: 'move', hint: 'panHint' },
} as const

export class CameraTool implements EditorTool {
  readonly cursor: string
  private last: { x: number; y: number; pivot: Vector3 } | null = null

  constructor(
    private readonly editor: EditorController,
    readonly id: keyof typeof KINDS,
  ) {
    this.cursor = KINDS[id].cursor
  }

  hint() {
    return tEditorTools(KINDS[this.id].hint)
  }

  deactivate() {
    this.last = null
  }

  pointerDown({ x, y }: ToolPointer) {
    const { renderer, viewport, camera } = this.editor
    const { x: px, y: py, z: pz } = renderer.pickFace(viewport.ray(x, y))?.point ?? camera.target
    this.last = { x, y, pivot: new Vector3(px, py, pz) }
  }

  pointerMove({ x, y, shift }: ToolPointer) {
    if (!this.last) return
    const { pivot } = this.last
    const { camera } = this.editor
    const [dx, dy] = [x - this.last.x, y - this.last.y]
    if (this.id === 'orbit' && !shift) camera.orbit(dx, dy, pivot)
    else camera.pan(dx, dy, pivot)
    this.last = { x, y, pivot }
  }

  pointerUp() {
    this.last = null
  }
}
