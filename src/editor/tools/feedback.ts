/** Colours and marks that all tools share. */
import type { EditorController } from '../EditorController'
import type { InferenceKind, InferenceResult, ToolPointer } from '../records'
import { INFERENCE_KINDS } from '../view/inferenceKinds'

export const PREVIEW_COLOR = '#2d8cff'
export const OUTLINE_COLOR = '#111111'
export const GUIDE_COLOR = '#7f8a9b'
export const CLOSING_COLOR = '#2f9e44'
export const REFUSED_COLOR = '#d2372b'
export const MEASURE_COLOR = '#e8601c'

/** A press and release less than this many pixels apart are a click. */
export const DRAG_PX = 6

const DIRECTION_KINDS: ReadonlySet<InferenceKind> = new Set([
  'axis-x',
  'axis-y',
  'axis-z',
  'parallel',
  'perpendicular',
])

/** A rubber band takes the colour of the direction it follows. */
export const inferenceLineColor = ({ kind }: InferenceResult) =>
  DIRECTION_KINDS.has(kind) ? INFERENCE_KINDS[kind].color : OUTLINE_COLOR

export function showInferenceMarker(
  editor: EditorController,
  inference: InferenceResult,
  { x, y }: Pick<ToolPointer, 'x' | 'y'>,
) {
  const { kind, point } = inference
  if (kind !== 'free' && kind !== 'ground') editor.overlay.marker(point, INFERENCE_KINDS[kind].color)
  editor.showInference(kind === 'free' ? null : inference, x, y)
}
