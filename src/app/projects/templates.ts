/** The ways to begin a new project that the editor can carry out, in their order. Texts are read at each display. */
import { House, type LucideIcon, MapPinned, PencilRuler, Plus, Trees } from 'lucide-react'
import type { ProjectTemplateId } from '../../store/types'
import { tAppProjects } from '../texts/appProjects'

interface ProjectTemplate {
  id: ProjectTemplateId
  readonly title: string
  readonly text: string
  readonly defaultName: string
  Icon: LucideIcon
}

type TextKey = Parameters<typeof tAppProjects>[0]

const template = (
  id: ProjectTemplateId,
  Icon: LucideIcon,
  title: TextKey,
  text: TextKey,
  name: TextKey,
): ProjectTemplate => ({
  id,
  Icon,
  get title() {
    return tAppProjects(title)
  },
  get text() {
    return tAppProjects(text)
  },
  get defaultName() {
    return tAppProjects(name)
  },
})

export const PROJECT_TEMPLATES: readonly ProjectTemplate[] = [
  template('vierge', Plus, 'tplBlank', 'tplBlankText', 'newProject'),
  template('maison', House, 'tplHouse', 'tplHouseText', 'myHouse'),
  template('esquisse', PencilRuler, 'tplSketch', 'tplSketchText', 'myHouse'),
  template('parcelle', MapPinned, 'tplPlot', 'tplPlotText', 'myPlot'),
  template('terrain', Trees, 'tplGarden', 'tplGardenText', 'myPlot'),
]
