/**
 * Every shortcut of the editor, as the sheet lists them. Keys are written once, with the Mac's signs; a key that
 * is a word, or holds one, is named by its text.
 */
import { tEditorShortcuts } from '../../texts/shortcuts'

type TextKey = Parameters<typeof tEditorShortcuts>[0]
type Row = readonly [action: TextKey, keys: string]

const GROUPS: readonly (readonly [title: TextKey, rows: readonly Row[]])[] = [
  [
    'gTools',
    [
      ['select', 'kSpace'],
      ['rectangle', 'R'],
      ['pushPull', 'P'],
      ['move', 'M'],
      ['rotate', 'Q'],
      ['eraser', 'E'],
      ['paint', 'B'],
      ['tape', 'T'],
      ['orbitPan', 'O / H'],
      ['wall', 'W'],
      ['opening', 'D'],
      ['aiWand', 'I'],
      ['lineExpert', 'L'],
      ['circleExpert', 'C'],
      ['polygonExpert', 'N'],
      ['arcExpert', 'A'],
      ['scaleExpert', 'S'],
      ['offsetExpert', 'F'],
      ['mepExpert', 'K'],
    ],
  ],
  [
    'gDrawing',
    [
      ['lockAxis', '→ ← ↑'],
      ['unlockAxis', '↓'],
      ['keepInference', 'kShiftHeld'],
      ['noSnap', 'kAltHeld'],
      ['typeValue', 'kDigitsEnter'],
      ['rectDims', 'kDimsEnter'],
      ['repeat', 'kRepeat'],
      ['sides', '12s'],
      ['copyToggle', 'kCmdOrAlt'],
      ['newVolume', 'kCmdOrAlt'],
      ['repeatDistance', 'kDoubleClick'],
      ['cancelOp', 'kEsc'],
      ['finishWalls', 'kEnterDouble'],
      ['removeLastPoint', '⌘Z'],
      ['openingOffset', 'kDigitsEnter'],
      ['rotatePlacing', '← / →'],
      ['abandonPlacing', 'kEscOrUndo'],
    ],
  ],
  [
    'gNavigation',
    [
      ['orbit', 'kWheelHeld'],
      ['pan', 'kShiftWheelHeld'],
      ['panRight', 'kRightDrag'],
      ['recenter', 'kWheelDouble'],
      ['zoomMouse', 'kWheel'],
      ['panMouse', 'kShiftWheel'],
      ['orbitTrackpad', 'kTwoFingers'],
      ['panTrackpad', 'kShiftTwoFingers'],
      ['zoomTrackpad', 'kPinch'],
      ['zoomExtents', '⇧Z'],
    ],
  ],
  [
    'gEdit',
    [
      ['aiArchitect', '⌘K'],
      ['simpleExpert', '⇧⌘M'],
      ['undoRedo', '⌘Z / ⇧⌘Z'],
      ['selectAll', '⌘A'],
      ['group', 'kGroup'],
      ['component', '⇧G'],
      ['delete', '⌫'],
      ['xray', 'X'],
      ['contextMenu', 'kRightClick'],
    ],
  ],
  [
    'gFile',
    [
      ['newProject', '⌘N'],
      ['open', '⌘O'],
      ['save', '⌘S'],
      ['saveAs', '⇧⌘S'],
      ['import3d', '⌘I'],
      ['export', '⌘E'],
      ['home', '⇧⌘H'],
      ['settings', '⌘,'],
      ['shortcuts', '⌘/'],
    ],
  ],
  [
    'gPresentation',
    [
      ['presEnterExit', 'kPresEnter'],
      ['presFree', '0'],
      ['presShots', 'kShots'],
      ['presPlay', 'kSpace'],
    ],
  ],
]

/** Shortcuts of parts that are still to come. Whoever adds such a part takes its rows out of here. */
const TO_COME: ReadonlySet<TextKey> = new Set([
  'aiWand',
  'aiArchitect',
  'import3d',
  'export',
  'presEnterExit',
  'presFree',
  'presShots',
  'presPlay',
])

interface ShortcutGroup {
  title: string
  items: { label: string; keys: string }[]
}

/** In the language of the moment. */
export const shortcutGroups = (): ShortcutGroup[] =>
  GROUPS.map(([title, rows]) => ({
    title: tEditorShortcuts(title),
    items: rows
      .filter(([action]) => !TO_COME.has(action))
      .map(([action, keys]) => ({ label: tEditorShortcuts(action), keys: tEditorShortcuts.dyn(keys) })),
  })).filter(({ items }) => items.length > 0)
