/** The tabs of the side panel, in their order. A new tab is a row here and a component. */
import { Component, Info, ListTree, type LucideIcon, SlidersHorizontal, SwatchBook } from 'lucide-react'
import type { ComponentType } from 'react'
import type { EditorController } from '../../../editor/EditorController'
import { tEditorPanel } from '../../texts/panel'
import { MaterialsPanel } from '../materials/MaterialsPanel'
import { ComponentsTab } from './ComponentsTab'
import { InfoTab } from './InfoTab'
import { OutlinerTab } from './OutlinerTab'
import { StyleTab } from './StyleTab'

export type TabId = 'info' | 'materials' | 'components' | 'outliner' | 'style'

interface Tab {
  readonly id: TabId
  readonly label: string
  icon: LucideIcon
  expertOnly: boolean
  Content: ComponentType<{ editor: EditorController }>
}

const tab = (
  id: TabId,
  label: Parameters<typeof tEditorPanel>[0],
  icon: LucideIcon,
  Content: Tab['Content'],
  expertOnly = false,
): Tab => ({
  id,
  get label() {
    return tEditorPanel(label)
  },
  icon,
  expertOnly,
  Content,
})

export const SIDE_PANEL_TABS: readonly [Tab, ...Tab[]] = [
  tab('info', 'tabInfo', Info, InfoTab),
  tab('materials', 'tabMaterials', SwatchBook, MaterialsPanel),
  tab('components', 'tabComponents', Component, ComponentsTab),
  tab('outliner', 'tabOutliner', ListTree, OutlinerTab, true),
  tab('style', 'tabStyle', SlidersHorizontal, StyleTab),
]
