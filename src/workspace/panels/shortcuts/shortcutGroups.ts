/**
 * Every shortcut of the editor, as the sheet lists them. Keys are written once, with the Mac's signs; a key that
 * is a word, or holds one, is named by its text.
 */
import type { ToolId } from '../../../editor/tools/toolTable'
import type { Command } from '../../commands/command'
import { COMMANDS } from '../../commands/commandTable'
import { tEditorShortcuts } from '../../texts/shortcuts'
import { TOOL_TABLE } from '../toolbar/toolBarTable'

export type ShortcutText = Parameters<typeof tEditorShortcuts>[0]
type SheetPlace = NonNullable<Command['shortcutSheet']>
type Row = readonly [action: ShortcutText, keys: string]

const tool = (action: ShortcutText, ...ids: ToolId[]): Row => [
  action,
  ids.map((id) => TOOL_TABLE.get(id)?.key).join(' / '),
]

const commands = (group: SheetPlace['group']): Row[] =>
  COMMANDS.flatMap(({ shortcutSheet: place, shortcut = '' }) =>
    place?.group === group ? [[place.text, place.keys ?? shortcut]] : [],
  )

const groups = (): [title: ShortcutText, rows: readonly Row[]][] => [
  [
    'gTools',
    [
      tool('select', 'select'),
      tool('rectangle', 'rectangle'),
      tool('pushPull', 'pushpull'),
      tool('move', 'move'),
      tool('rotate', 'rotate'),
      tool('eraser', 'eraser'),
      tool('paint', 'paint'),
      tool('tape', 'tape'),
      tool('orbitPan', 'orbit', 'pan'),
      tool('wall', 'wall'),
      tool('opening', 'opening'),
      tool('aiWand', 'aiwand'),
      tool('lineExpert', 'line'),
      tool('circleExpert', 'circle'),
      tool('polygonExpert', 'polygon'),
      tool('arcExpert', 'arc'),
      tool('scaleExpert', 'scale'),
      tool('offsetExpert', 'offset'),
      tool('mepExpert', 'network'),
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
      ...commands('gNavigation'),
    ],
  ],
  ['gEdit', [...commands('gEdit'), ['contextMenu', 'kRightClick']]],
  ['gFile', commands('gFile')],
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

interface ShortcutGroup {
  title: string
  items: { label: string; keys: string }[]
}

/** In the language of the moment. */
export const shortcutGroups = (): ShortcutGroup[] =>
  groups().map(([title, rows]) => ({
    title: tEditorShortcuts(title),
    items: rows.map(([action, keys]) => ({
      label: tEditorShortcuts(action),
      keys: tEditorShortcuts.dyn(keys),
    })),
  }))
