import { CSV_LINE_END, csvRow, formatCsvNumber } from '../../../arch/quantities/csv'
import { mepDisclaimer } from '../../../arch/services/labels'
import type { MepReport } from '../../../arch/services/report'
import { localizeName } from '../../../i18n/names/localizeName'
import { tTakeOffFile as t } from '../../texts/archPanels'

/** Circuits and heating of every house; the last section of the take-off's file. */
export function writeCalculationNoteCsv(reports: readonly { house: string; report: MepReport }[]): string {
  const rows = reports.flatMap(({ house, report }) => [
    ...(report.circuits ?? []).map(({ id, label, section, protection, rcd, power, length, voltageDrop }) => [
      localizeName(house),
      id,
      label,
      section,
      protection,
      rcd ?? '',
      numberCell(power),
      numberCell(length),
      numberCell(voltageDrop),
    ]),
    ...(report.heating ?? []).map(({ room, power }) => [
      localizeName(house),
      t('csvHeating'),
      localizeName(room),
      '',
      '',
      '',
      numberCell(power),
      '',
      '',
    ]),
  ])
  const columns = [
    t('csvCalcHeader'),
    t('csvRef'),
    t('csvDesignation'),
    t('csvCable'),
    t('csvProtection'),
    t('csvRcd'),
    t('csvPower'),
    t('csvLength'),
    t('csvDrop'),
  ]
  return [[mepDisclaimer()], columns, ...rows].map(csvRow).join(CSV_LINE_END)
}

/** With the decimals that the number has. */
function numberCell(value: number | undefined): string {
  return value === undefined ? '' : formatCsvNumber(value, String(value).split('.')[1]?.length ?? 0)
}
