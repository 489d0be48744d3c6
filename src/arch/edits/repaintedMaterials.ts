/** What the papers of a house call its façades, roof, windows and shutters by, once somebody has painted them. */
import type { Model } from '../../model/document/model'
import { definitionTypeOf, partsOfType } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { faceArea } from '../../model/faces/queries'
import type { FaceRecord } from '../../model/mesh/records'
import { facadeMaterial } from '../house/build/buildHouseModel'
import type { HouseProgram } from '../house/records'
import { wallFrontFaces, wallRecordOf } from '../walls/wallQueries'
import { isGlass } from './leafMaterial'

/** Ids of the materials with the largest area; null where that is what the house was built with. */
export interface RepaintedMaterials {
  facade: string | null
  roof: string | null
  joinery: string | null
  shutters: string | null
}

export function repaintedMaterials(
  model: Model,
  houseDef: string,
  program: HouseProgram,
): RepaintedMaterials {
  const {
    design,
    roof: { style, material },
  } = program
  const built = facadeMaterial({ materials: model.materials, upsertMaterial() {} }, program)
  const partsOf = (definitionId: string, type: string) => partsOfType(model, definitionId, type)
  const onLevels = (type: string) =>
    partsOf(houseDef, 'house-level').flatMap(({ definitionId }) => partsOf(definitionId, type))
  const walls = onLevels('wall').filter(({ id }) => wallRecordOf(model, id)?.role === 'exterior')
  // the gravel of a flat roof lies on it as a part of its own, beside the slopes of a pitched one
  const coverings = onLevels('roof').map((roof) => partsOf(roof.definitionId, 'roof-finish')[0] ?? roof)
  const isSlope = ({ definitionId }: Instance) => definitionTypeOf(model, definitionId) === 'roof'
  const roofs = style === 'flat' ? coverings : coverings.filter(isSlope)
  const facade = largestMaterial(model, walls, ({ definitionId }) =>
    wallFrontFaces(model.def(definitionId).mesh),
  )
  const facesWhere = (isCounted: (face: FaceRecord) => boolean) => (part: Instance) =>
    [...model.def(part.definitionId).mesh.faces.values()].filter(isCounted)
  const roof = largestMaterial(
    model,
    roofs,
    facesWhere(({ normal }) => normal.z > 0.05),
  )
  const inWalls = (type: string) => walls.flatMap(({ definitionId }) => partsOf(definitionId, type))
  const frames = facesWhere((face) => !isGlass(face.material))
  const joinery = largestMaterial(model, inWalls('glazing'), frames)
  const shutters = largestMaterial(model, inWalls('shutters'), frames)
  const flatFinish = material === 'gazon' ? 'gazon' : 'gravier'
  return {
    facade: facade === built ? null : facade,
    joinery: joinery === design?.joinery ? null : joinery,
    shutters: shutters === design?.shutters ? null : shutters,
    roof: roof === (style === 'flat' ? flatFinish : material || 'tuile') ? null : roof,
  }
}

function largestMaterial(
  model: Model,
  parts: readonly Instance[],
  facesOf: (part: Instance) => readonly FaceRecord[],
): string | null {
  const areas = new Map<string | null, number>()
  for (const part of parts) {
    const { mesh } = model.def(part.definitionId)
    for (const { id, material } of facesOf(part)) {
      const shown = material ?? part.material
      areas.set(shown, (areas.get(shown) ?? 0) + faceArea(mesh, id))
    }
  }
  return [...areas].sort(([, a], [, b]) => b - a)[0]?.[0] ?? null
}
