/** The action that gives a house another roof: it is built anew from its plan, with what was changed by hand. */
import { normalizeProgramRoof } from '../../arch/house/program/normalizeHouseProgram'
import { readHouseProgram } from '../../arch/house/readHouse'
import { tAiExec } from '../../i18n/texts/aiExec'
import { buildHouseOnSite } from '../../site/siting/buildHouseOnSite'
import { siteNotes } from '../../site/siting/siteNotes'
import { isFiniteNumber } from './fields'
import type { ActionHandler } from './run'

export const runRoofAction: ActionHandler = (run, { target, style, pitch, steeper }) => {
  const { model } = run
  const [id] = run.resolveToChange(target)
  const program = id === undefined ? null : readHouseProgram(model, id)
  if (id === undefined || !program) throw new Error(tAiExec('errPaint'))
  const old = program.roof
  const isOther = style !== undefined && style !== old.style
  const isKept = old.style !== 'flat' && style !== 'flat' // gravel is for flat roofs, tiles for slopes
  const roof = normalizeProgramRoof({
    ...old,
    ...(isOther && { style, pitch: undefined }),
    ...(!isKept && isOther && { material: undefined, overhang: undefined }),
    ...(pitch !== undefined && { pitch }),
    ...(isFiniteNumber(steeper) && old.pitch !== undefined && { pitch: old.pitch + steeper }),
  })
  const { seat, losses, garden, servicesFailure } = model.attempt(() =>
    buildHouseOnSite(model, { ...program, roof }, { replace: id }),
  )
  run.losses.push(...losses)
  run.noteOnSite(...siteNotes({ seat, garden }))
  if (servicesFailure) throw servicesFailure
}
