/** The take-off as one file for spreadsheets: quantities, trades, and the calculations of the services. */
import { CSV_LINE_END, writeQuantitiesCsv, writeTradesCsv } from '../../../arch/quantities/csv'
import type { QuantityTakeOff } from '../../../arch/quantities/takeOff'
import { fixtureSpecOf } from '../../../arch/services/catalogue/fixtures'
import { mepDisclaimer } from '../../../arch/services/labels'
import type { listMepReports } from '../../../arch/services/report'
import { findBridge } from '../../../bridge/bridge'
import { downloadText } from '../../../bridge/downloadText'
import { showToast } from '../../../store/showToast'
import { tArchPanels as t, tTakeOffFile } from '../../texts/archPanels'
import { writeCalculationNoteCsv } from './calculationNoteCsv'

type Reports = ReturnType<typeof listMepReports>

/** Sections are one empty line apart. */
export function takeOffCsv(projectName: string, takeOff: QuantityTakeOff, reports: Reports): string {
  const header = tTakeOffFile('csvHeader', { name: projectName || t('project'), disclaimer: mepDisclaimer() })
  const sections = [
    writeQuantitiesCsv(takeOff, (kind) => fixtureSpecOf(kind).label, { header }),
    writeTradesCsv(takeOff.lots),
    reports.length ? writeCalculationNoteCsv(reports) : '',
  ]
  return sections.filter(Boolean).join(CSV_LINE_END)
}

export async function exportTakeOffCsv(projectName: string, takeOff: QuantityTakeOff, reports: Reports) {
  const text = takeOffCsv(projectName, takeOff, reports)
  const name = tTakeOffFile('fileName', { name: projectName || 'Tavelin' })
  const bridge = findBridge()
  if (!bridge) return downloadText(`${name.replace(/[\\/:*?"<>|]+/g, '-')}.csv`, text, 'text/csv')
  const answer = await bridge.exporter.save('csv', name, text)
  if (!answer.ok) showToast(answer.error, 'error')
  else if (answer.data) showToast(t('saved', { file: answer.data.split(/[\\/]/).at(-1) }), 'success')
}
