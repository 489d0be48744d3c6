/** Sketches to start from, planned by the house generator. */
import { planHouse } from '../../house/planner/planHouse'
import type { HouseBrief } from '../../house/records'
import type { Sketch, SketchStyle } from '../types'
import { programToSketch } from './fromProgram'
import { houseStyleOf } from './styles'

/** Their labels and descriptions are the texts `template.<id>` and `template.<id>.text`. */
export const SKETCH_TEMPLATES = [
  { id: 'maison-3', brief: { bedrooms: 3, area: 110, levels: 1, garage: false, terrace: true, pool: false } },
  {
    id: 'plain-pied-l',
    brief: { shape: 'L', bedrooms: 4, area: 150, levels: 1, garage: false, terrace: true, pool: false },
  },
  { id: 'etage', brief: { levels: 2, area: 130, bedrooms: 3, garage: false, terrace: true, pool: false } },
] as const satisfies readonly { id: string; brief: HouseBrief }[]

/** An unknown id gives the first template. Throws what the planner throws. */
export function sketchFromTemplate(templateId: string, { keep: _, ...style }: SketchStyle): Sketch {
  const template = SKETCH_TEMPLATES.find(({ id }) => id === templateId) ?? SKETCH_TEMPLATES[0]
  const { look, roof } = style
  const program = planHouse({ ...template.brief, style: houseStyleOf(style), look, roof })
  return { ...programToSketch(program), name: '', style }
}
