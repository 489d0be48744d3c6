/** Whole houses: building one from its programme, in a free place or in the place of another. */
import { buildHouseModel } from '../../arch/house/build/buildHouseModel'
import { readHouseProgram } from '../../arch/house/readHouse'
import type { HouseProgram } from '../../arch/house/records'
import { generateHouseServices } from '../../arch/services/generateHouseServices'
import type { MepReport } from '../../arch/services/report'
import { type Mat4, multiplyMat4, translationXYZ } from '../../geometry/mat4'
import { round2 } from '../../geometry/plan/planGrid'
import { localizeName } from '../../i18n/names/localizeName'
import { deleteInstance } from '../../model/assembly/instances'
import { ROOT_ID } from '../../model/document/model'
import { siteHouseProgram } from '../../site/siting/siteHouse'
import { seatedAs } from '../../site/terrain/plinth'
import { type SeatResult, seatHouse } from '../../site/terrain/seating'
import { describeSeat } from '../../site/terrain/seatText'
import type { EditorController } from '../EditorController'
import { errorText } from '../errorText'
import { selectInstances } from '../selection'
import { tEditorCore } from '../texts/core'
import { frameBox } from './framing'
import { formatMepSummary } from './services'

export interface BuildHouseOptions {
  replace?: string | null // the house that goes; a new one is built when there is none
  mep?: boolean // with electrics and plumbing
}

/** Kept free between a new house and everything else. */
const GAP = 4

/** Null for anything but a generated house. */
export function houseProgramOf({ model }: EditorController, instanceId: string) {
  return readHouseProgram(model, instanceId)
}

/** To the right of everything, in whole metres. */
export function suggestHouseOrigin(editor: EditorController): [number, number] {
  const box = frameBox(editor)
  return box ? [Math.ceil(box.max.x + GAP), Math.floor(box.min.y)] : [0, 0]
}

/** False when nothing was built; the user has been told why. Services that fail don't cost the house. */
export function buildHouse(
  editor: EditorController,
  program: HouseProgram,
  { replace = null, mep = false }: BuildHouseOptions = {},
  generateServices = generateHouseServices,
): boolean {
  const { model } = editor
  editor.exitContext(editor.contextPath.length)
  editor.setTool('select')
  const replaced = replace === null ? null : findPlace(editor, replace, program)
  const mode =
    replace !== null && replaced ? seatedAs(model, model.instance(replace).definitionId) : undefined
  const build = (withServices: boolean) =>
    model.transact(tEditorCore(replaced ? 'actRebuiltHouse' : 'actNewHouse'), () => {
      if (replace !== null && replaced) deleteInstance(model, replace)
      const sited = siteHouseProgram(model, program).program
      const house = buildHouseModel(model, ROOT_ID, replaced ? { ...sited, origin: program.origin } : sited)
      if (replaced) model.updateInstance(house.id, { transform: replaced })
      const report = withServices ? generateServices(model, house.id, { electric: true, water: true }) : null
      return { house, report, seat: seatHouse(model, house.id, { mode }) }
    })

  let servicesError: string | null = null
  let built: ReturnType<typeof build>
  try {
    try {
      built = build(mep)
    } catch (failure) {
      if (!mep) throw failure
      servicesError = errorText(failure)
      built = build(false)
    }
  } catch (failure) {
    editor.toast(tEditorCore('buildFailed', { error: errorText(failure) }), 'error')
    return false
  }
  selectInstances(editor, [built.house.id])
  editor.zoomSelection()
  tellBuilt(editor, program.name, built, servicesError)
  return true
}

/** Where the new house stands so that what is unchanged stays put, also when the old one was turned. */
function findPlace({ model }: EditorController, houseId: string, { origin }: HouseProgram): Mat4 | null {
  const old = readHouseProgram(model, houseId)
  if (!old) return null
  // Origins are rounded: without rounding their difference too, the house would creep at each rebuild.
  const [dx, dy] = [round2(origin[0] - old.origin[0]), round2(origin[1] - old.origin[1])]
  return multiplyMat4(model.instance(houseId).transform, translationXYZ(dx, dy))
}

function tellBuilt(
  editor: EditorController,
  name: string,
  { report, seat }: { report: MepReport | null; seat: SeatResult | null },
  servicesError: string | null,
) {
  const site = seat ? ` · ${describeSeat(seat)}` : ''
  if (servicesError !== null) {
    editor.toast(tEditorCore('houseBuiltNoMep', { error: servicesError }), 'error')
  } else if (report) {
    const seeNetworks = { label: tEditorCore('seeNetworks'), run: () => editor.xray.enter() }
    editor.toast(
      tEditorCore('houseBuiltMep', { mep: formatMepSummary(report), site }),
      'success',
      seeNetworks,
    )
  } else {
    editor.toast(tEditorCore('houseBuilt', { name: localizeName(name), site }), 'success')
  }
}
