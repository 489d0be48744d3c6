/** How the building services of a house were sized, as its generator reports it. */
import { TriangleAlert } from 'lucide-react'
import { mepDisclaimer } from '../../../arch/services/labels'
import type { CircuitReport, MepReport } from '../../../arch/services/report'
import { formatQuantity, formatTwoDecimals, formatUiNumber } from '../../../i18n/format'
import { localizeName } from '../../../i18n/names/localizeName'
import { applyTypography } from '../../../i18n/typography'
import { Notice } from '../../../kit/feedback'
import { tArchPanels as t } from '../../texts/archPanels'
import { glossaryFor, withGlossary } from './glossary'

interface NoteProps {
  house?: string | undefined // named when there are several
  report: MepReport
}

const oneDecimal = (value: number) => formatUiNumber(value, 1)

export function CalculationNote({ house, report }: NoteProps) {
  const { circuits = [], heating = [], warnings } = report
  return (
    <section className="panel-stack calculation-note">
      <h4 className="label-caps">
        {house ? t('calcNoteOf', { house: localizeName(house) }) : t('calcNote')}
      </h4>
      <p className="panel-note">{applyTypography(mepDisclaimer())}</p>
      {circuits.length > 0 && <CircuitTable circuits={circuits} />}
      {heating.length > 0 && (
        <div>
          <h5>{t('electricHeating')}</h5>
          <table className="take-off-table">
            <tbody>
              {heating.map(({ level, room, need, power }) => (
                <tr key={`${level} ${room}`}>
                  <td>{localizeName(room)}</td>
                  <td className="muted figure">{formatQuantity(need, 'W', 0)}</td>
                  <td>{formatQuantity(power, 'W', 0)}</td>
                </tr>
              ))}
            </tbody>
          </table>
        </div>
      )}
      <Summaries report={report} />
      {warnings.length > 0 && (
        <Notice tone="warn" Icon={TriangleAlert}>
          <ul>
            {warnings.map((warning) => (
              <li key={warning} title={glossaryFor(warning)}>
                {applyTypography(warning)}
              </li>
            ))}
          </ul>
        </Notice>
      )}
    </section>
  )
}

const CircuitTable = ({ circuits }: { circuits: readonly CircuitReport[] }) => (
  <div>
    <h5>{t('board', { count: circuits.length })}</h5>
    <table className="take-off-table circuits">
      <thead>
        <tr>
          <th>{t('colCircuit')}</th>
          <th>{t('colCable')}</th>
          <th title={t('colProtTitle')}>{t('colProt')}</th>
          <th title={t('colDropTitle')}>{t('colDrop')}</th>
        </tr>
      </thead>
      <tbody>
        {circuits.map(({ id, label, section, sectionInitial, protection, rcd, voltageDrop }) => (
          <tr key={id} title={withGlossary(label, rcd)}>
            <td>
              <code>{id}</code> {label}
            </td>
            {sectionInitial ? (
              <td className="raised" title={t('sectionRaised', { from: sectionInitial })}>
                {section}
              </td>
            ) : (
              <td>{section}</td>
            )}
            <td>{protection}</td>
            <td>
              {voltageDrop === undefined ? '—' : applyTypography(`${formatTwoDecimals(voltageDrop)} %`)}
            </td>
          </tr>
        ))}
      </tbody>
    </table>
  </div>
)

/** Ventilation, data, shutters and water, in a line each. */
function Summaries({ report: { ventilation, communication, shutters, water } }: { report: MepReport }) {
  if (!ventilation && !communication && !shutters && !water) return null
  return (
    <div className="card summaries">
      {ventilation && (
        <p>
          <abbr title={glossaryFor('VMC')}>{t('ventilationVmc')}</abbr>
          {t('ventilationLine', {
            extracts: ventilation.extracts.length,
            inlets: ventilation.inlets,
            length: oneDecimal(ventilation.length),
          })}
        </p>
      )}
      {communication && (
        <p title={withGlossary('VDI RJ45 ICTA', t('lowVoltageTitle'))}>
          {t('lowVoltageLine', {
            rj45: communication.rj45,
            tv: communication.tv,
            length: oneDecimal(communication.length),
          })}
        </p>
      )}
      {shutters !== undefined && shutters > 0 && <p>{t('shutters', { count: shutters })}</p>}
      {water && (
        <p title={glossaryFor(water.main.dn)}>
          {t('waterLine', {
            flow: oneDecimal(water.main.probable),
            simultaneity: oneDecimal(water.main.simultaneity),
            dn: water.main.dn,
            velocity: oneDecimal(water.main.velocity),
          })}
        </p>
      )}
    </div>
  )
}
