/** What the right click offers for the selection, or for the whole model when nothing is selected. */
import {
  recentreSelectedTextures,
  rotateSelectedTextures,
  selectionHasTexturedMaterial,
} from '../../editor/commands/textures'
import type { EditorController } from '../../editor/EditorController'
import { tEditorContext as t } from '../texts/context'

interface MenuItem {
  label: string
  shortcut?: string
  run: () => void
  disabled?: boolean
  danger?: boolean
}

export interface MenuOptions {
  onPublish?: (() => void) | undefined
}

/** Groups of items, each with a rule between it and the next. Read once, when the menu opens. */
export function contextMenuGroups(editor: EditorController, options: MenuOptions = {}): MenuItem[][] {
  const closing: MenuItem[] = editor.contextPath.length
    ? [{ label: t('closeGroup'), shortcut: t('esc'), run: () => editor.exitContext() }]
    : []
  const groups = editor.hasSelection ? selectionGroups(editor, options) : modelGroups(editor)
  return [...groups, closing].filter((group) => group.length > 0)
}

const when = (condition: unknown, item: MenuItem): MenuItem[] => (condition ? [item] : [])

function selectionGroups(editor: EditorController, { onPublish }: MenuOptions): MenuItem[][] {
  const { mode, selection } = editor.store.getState()
  const { faces, instances } = editor.selection
  const isExpert = mode === 'expert'
  const single = selection.single?.kind === 'instance' ? selection.single : null
  const isTextured = selectionHasTexturedMaterial(editor)
  return [
    single
      ? [
          {
            label: t('editGroup'),
            shortcut: t('doubleClick'),
            disabled: single.locked,
            run: () => editor.enterInstance(single.id),
          },
          { label: t('explode'), run: () => editor.explodeSelection() },
          ...when(isExpert && single.definitionKind === 'component' && single.instancesOfDefinition > 1, {
            label: t('makeUnique'),
            run: () => editor.makeUniqueSelection(),
          }),
          { label: t(single.locked ? 'unlock' : 'lock'), run: () => editor.toggleLockSelection() },
        ]
      : [],
    [
      { label: t('group'), shortcut: 'G', run: () => editor.groupSelection('group') },
      ...when(isExpert, {
        label: t('component'),
        shortcut: '⇧G',
        run: () => editor.groupSelection('component'),
      }),
      ...when(instances.size, { label: t('hide'), run: () => editor.hideSelection() }),
      ...when(isExpert && faces.size, { label: t('reverseFaces'), run: () => editor.reverseSelectedFaces() }),
      {
        label: t('paint'),
        shortcut: 'B',
        run: () => editor.paintSelection(editor.store.getState().paintMaterial),
      },
    ],
    [
      ...when(isTextured, { label: t('textureRotate'), run: () => rotateSelectedTextures(editor) }),
      ...when(isTextured && faces.size, {
        label: t('textureRecenter'),
        run: () => recentreSelectedTextures(editor),
      }),
    ],
    [
      { label: t('zoomSelection'), run: () => editor.zoomSelection() },
      ...(isExpert && onPublish ? [{ label: t('publish'), run: onPublish }] : []),
    ],
    [{ label: t('delete'), shortcut: '⌫', danger: true, run: () => editor.deleteSelection() }],
  ]
}

const modelGroups = (editor: EditorController): MenuItem[][] => [
  [
    { label: t('selectAll'), shortcut: '⌘A', run: () => editor.selectAll() },
    { label: t('unhideAll'), run: () => editor.unhideAll() },
    { label: t('zoomExtents'), shortcut: '⇧Z', run: () => editor.zoomExtents() },
  ],
  [
    { label: t('viewIso'), run: () => editor.setView('iso') },
    { label: t('viewTop'), run: () => editor.setView('top') },
    { label: t('viewFront'), run: () => editor.setView('front') },
    { label: t('viewRight'), run: () => editor.setView('right') },
  ],
]
