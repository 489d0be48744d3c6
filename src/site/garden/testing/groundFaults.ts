/** Whether what a garden holds lies on its ground. */
import { transformPoint } from '../../../geometry/mat4'
import type { Model } from '../../../model/document/model'
import { definitionTypeOf } from '../../../model/document/partMeta'
import type { Instance } from '../../../model/document/records'
import { groundHeightAt } from '../../terrain/lookup'
import { isGardenType } from '../elements'

export const gardenElementsIn = (model: Model): Instance[] =>
  [...model.root.instances.values()].filter(({ definitionId }) =>
    isGardenType(definitionTypeOf(model, definitionId)),
  )

/** Nothing of it shows above the ground, or all of it hovers. */
export function groundFaults(model: Model, things = thingsOutside(model)): string[] {
  return things.flatMap(({ name, definitionId, transform }) => {
    const above = [...model.def(definitionId).mesh.points()].flatMap((point) => {
      const { x, y, z } = transformPoint(transform, point)
      const ground = groundHeightAt(model, x, y)
      return ground === null ? [] : [z - ground]
    })
    const isBuried = Math.max(...above) < 0.02
    return isBuried || Math.min(...above) > 0.1 ? [`${name} ${isBuried ? 'is buried' : 'hovers'}`] : []
  })
}

const thingsOutside = (model: Model) => [
  ...gardenElementsIn(model),
  ...[...model.root.instances.values()].filter(
    ({ definitionId }) => definitionTypeOf(model, definitionId) === 'free-object',
  ),
]
