/** All tools of one editor. The only place that knows their classes. */
import type { EditorController } from '../EditorController'
import type { ToolId } from '../state/toolTable'
import { ArcTool } from './ArcTool'
import { CameraTool } from './CameraTool'
import { EraserTool } from './EraserTool'
import { LineTool } from './LineTool'
import { MoveTool } from './MoveTool'
import { NetworkTool } from './NetworkTool'
import { OffsetTool } from './OffsetTool'
import { OpeningTool } from './OpeningTool'
import { PaintTool } from './PaintTool'
import { PlaceTool } from './PlaceTool'
import { PushPullTool } from './PushPullTool'
import { RectangleTool } from './RectangleTool'
import { RegularPolygonTool } from './RegularPolygonTool'
import { RotateTool } from './RotateTool'
import { ScaleTool } from './ScaleTool'
import { SelectTool } from './SelectTool'
import { TapeTool } from './TapeTool'
import type { EditorTool } from './tool'
import { WallTool } from './WallTool'

export const createEditorTools = (editor: EditorController) => ({
  select: new SelectTool(editor),
  line: new LineTool(editor),
  rectangle: new RectangleTool(editor),
  circle: new RegularPolygonTool(editor, 'circle', 24),
  polygon: new RegularPolygonTool(editor, 'polygon', 6),
  arc: new ArcTool(editor),
  pushpull: new PushPullTool(editor),
  move: new MoveTool(editor),
  rotate: new RotateTool(editor),
  scale: new ScaleTool(editor),
  offset: new OffsetTool(editor),
  eraser: new EraserTool(editor),
  paint: new PaintTool(editor),
  tape: new TapeTool(editor),
  orbit: new CameraTool(editor, 'orbit'),
  pan: new CameraTool(editor, 'pan'),
  wall: new WallTool(editor),
  opening: new OpeningTool(editor),
  network: new NetworkTool(editor),
  place: new PlaceTool(editor),
})

/** Ids without a tool are still to come. */
export type EditorTools = ReturnType<typeof createEditorTools> & { readonly [Id in ToolId]?: EditorTool }
