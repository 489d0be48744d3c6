/** Answers that need no service: explanations, and what nobody can do to a house that stands. */
import type { WandTarget } from '../../arch/edits/wandTarget'
import { houseInstancesIn } from '../../arch/house/readHouse'
import { instanceDisplayName } from '../../arch/walls/wallInfo'
import type { Model } from '../../model/document/model'
import { type ExecutionReport, emptyExecutionReport } from '../actions/types'
import { answerHouseRequest, classifyHouseRequest, explainWithoutChange } from '../language/screening'

export interface LocalAnswer {
  message: string
  report: ExecutionReport
  target?: WandTarget | null | undefined // absent: the picked element stays
}

/** Null when the service has to answer. */
export function tryLocalAiAnswer(
  model: Model,
  text: string,
  wandTarget: WandTarget | null,
): LocalAnswer | null {
  const explanation = explainWithoutChange(text)
  if (explanation !== null) return say(explanation)
  if (wandTarget) return null
  const [house] = houseInstancesIn(model)
  const wish = house === undefined ? null : classifyHouseRequest(text)
  return house !== undefined && wish ? say(answerHouseRequest(wish, instanceDisplayName(model, house))) : null
}

const say = (message: string): LocalAnswer => ({ message, report: emptyExecutionReport() })
