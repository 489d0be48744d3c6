/** Baths, toilets, sinks…: those that stand in a house or, before it has plumbing, those that it will get. */
import { servicesOfHouse } from '../../arch/edits/houseServices'
import { isHouseInstance } from '../../arch/house/readHouse'
import type { HouseLayout } from '../../arch/house/records'
import { ARCH_LAYERS } from '../../arch/layers'
import { fixtureSpecOf, isFixtureKind } from '../../arch/services/catalogue/fixtures'
import { previewHouseFixtures } from '../../arch/services/previewHouseFixtures'
import { IDENTITY_MAT4, invertMat4, type Mat4, multiplyMat4, placementMat4 } from '../../geometry/mat4'
import { isInsideRect } from '../../geometry/plan/rects'
import { type Model, ROOT_ID } from '../../model/document/model'
import { readPartMetaOf } from '../../model/document/partMeta'
import { isShown } from '../../model/document/queries'
import { levelAt } from '../house/outline'
import type { PlanFixture } from '../records'

/** Null for a house without plumbing. */
export function standingFixtures(
  model: Model,
  houseId: string,
  toWorld: Mat4,
  layout: HouseLayout,
): PlanFixture[] | null {
  if (!servicesOfHouse(model, houseId)?.water) return null
  // what people add themselves stands beside the house in the model, not in it
  const fixturesIn = (definitionId: string, toHouse: Mat4): PlanFixture[] =>
    [...model.def(definitionId).instances.values()].flatMap((instance) => {
      const isOtherHouse = instance.id !== houseId && isHouseInstance(model, instance.id)
      if (isOtherHouse || !isShown(model, instance)) return []
      const transform = multiplyMat4(toHouse, instance.transform)
      const meta = readPartMetaOf(model, instance.definitionId)
      if (meta?.type !== 'fixture') return fixturesIn(instance.definitionId, transform)
      const kind = String(meta.kind)
      const isDrawn = isFixtureKind(kind) && fixtureSpecOf(kind).layer === ARCH_LAYERS.furniture.id
      return isDrawn ? [{ kind, transform }] : []
    })
  return fixturesIn(ROOT_ID, invertMat4(toWorld) ?? IDENTITY_MAT4).filter(({ transform }) =>
    levelAt(layout, transform[14])?.rooms.some(({ rect }) =>
      isInsideRect([transform[12], transform[13]], rect),
    ),
  )
}

/** Where the plumbing will put them; none where it can't. */
export function plannedFixtures(layout: HouseLayout): PlanFixture[] {
  try {
    return previewHouseFixtures(layout.program, layout).fixtures.map(({ kind, at, rotation }) => ({
      kind,
      transform: placementMat4(at, rotation),
    }))
  } catch {
    return []
  }
}
