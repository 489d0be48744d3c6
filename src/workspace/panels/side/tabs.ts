/** The tabs of the side panel, in their order. A new tab is a row here and a component. */
import {
  Calculator,
  Component,
  Info,
  Layers,
  ListTree,
  type LucideIcon,
  Plug,
  SlidersHorizontal,
  SwatchBook,
} from 'lucide-react'
import type { ComponentType } from 'react'
import type { EditorProps } from '../../editorProps'
import { tEditorPanel } from '../../texts/panel'
import { FixturesPanel } from '../arch/FixturesPanel'
import { LayersPanel } from '../arch/LayersPanel'
import { TakeOffPanel } from '../arch/TakeOffPanel'
import { MaterialsPanel } from '../materials/MaterialsPanel'
import { ComponentsTab } from './ComponentsTab'
import { InfoTab } from './InfoTab'
import { OutlinerTab } from './OutlinerTab'
import { StyleTab } from './StyleTab'

export type TabId =
  'info' | 'materials' | 'components' | 'fixtures' | 'outliner' | 'tags' | 'quantities' | 'style'

interface Tab {
  readonly id: TabId
  readonly label: string
  icon: LucideIcon
  expertOnly: boolean
  Content: ComponentType<EditorProps>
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
  tab('fixtures', 'tabFixtures', Plug, FixturesPanel, true),
  tab('outliner', 'tabOutliner', ListTree, OutlinerTab, true),
  tab('tags', 'tabTags', Layers, LayersPanel, true),
  tab('quantities', 'tabQuantities', Calculator, TakeOffPanel, true),
  tab('style', 'tabStyle', SlidersHorizontal, StyleTab),
]
