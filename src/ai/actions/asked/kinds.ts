/** What things are to people: they sit on some, and seek the shade of others. */
import { definitionTypeOf, readPartMetaOf } from '../../../model/document/partMeta'
import type { ActionRun } from '../run'

export const SEATS: ReadonlySet<unknown> = new Set(['bench', 'chair', 'lounger'])
/** They go over other things. */
export const COVERS: ReadonlySet<unknown> = new Set(['parasol', 'pergola'])
export const ROOFS: ReadonlySet<unknown> = new Set([...COVERS, 'carport'])

export const typeOf = ({ model }: ActionRun, id: string) =>
  model.hasInstance(id) ? definitionTypeOf(model, model.instance(id).definitionId) : null

export const kindOf = ({ model }: ActionRun, id: string) =>
  readPartMetaOf(model, model.instance(id).definitionId)?.kind

/** It may stand on a terrace, before the doors that lead there. */
export const isCover = (run: ActionRun, id: string) => COVERS.has(kindOf(run, id))
