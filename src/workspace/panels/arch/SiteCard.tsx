/** The real terrain in figures: the plot, the houses on it, what was dug. */
import { formatAreaM2 } from '../../../editor/units'
import { formatQuantity, formatUiNumber } from '../../../i18n/format'
import { localizeName } from '../../../i18n/names/localizeName'
import { applyTypography } from '../../../i18n/typography'
import { aspectPhrase } from '../../../site/phrases'
import type { TerrainReport } from '../../../site/terrain/report'
import { tArchPanels as t } from '../../texts/archPanels'
import { InfoRow } from '../side/InfoRow'
import { elevationTitle, formatElevation, formatTenth, formatVolume } from './elevation'
import { StatTile } from './StatTile'
import './terrain.css'

export function SiteCard({ site }: { site: TerrainReport }) {
  const { label, address, source, credits, parcels, stats, houses, excavations } = site
  const { parcelArea, drop, zMin, zMax, slopeMean, slopeMax, aspect, contourInterval } = stats
  const heights = elevationTitle(source)
  const lay = aspect === 'Plat' ? t('flat') : t('slopesDown', { towards: aspectPhrase(aspect) })
  const contours = t('contours', { interval: formatUiNumber(contourInterval) })
  return (
    <section className="panel-stack site-card">
      <div>
        <h4 className="label-caps">{t('realTerrain')}</h4>
        <strong>{label}</strong>
        {address && address !== label && <p className="panel-note">{address}</p>}
      </div>
      <div className="stat-tiles">
        <StatTile label={t('tileArea')} value={formatAreaM2(parcelArea)} />
        <StatTile label={t('tileDrop')} value={formatQuantity(drop, 'm')} />
        <StatTile
          label={t('tileAltitude')}
          value={`${formatTenth(zMin)} → ${formatQuantity(zMax, 'm')}`}
          title={heights}
        />
        <StatTile
          label={t('tileSlope')}
          value={[slopeMean, slopeMax].map((slope) => formatQuantity(slope, '%')).join(' / ')}
        />
      </div>
      <div className="panel-note">
        <p>{applyTypography([lay, contours, source].join(' · '))}</p>
        {credits.length > 0 && <p>{t('sources', { list: credits.join(' · ') })}</p>}
      </div>
      {parcels.length > 1 && <Parcels parcels={parcels} />}
      {houses.map(({ name, floorNgf, tnMinNgf, tnMaxNgf, fill }, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two houses may have one name
        <div key={i} className="card terrain-box">
          <strong className="truncate">{localizeName(name)}</strong>
          <InfoRow label={t('floorAlt')} title={heights} wraps>
            {formatElevation(floorNgf)}
          </InfoRow>
          <InfoRow label={t('groundAlt')} title={heights} wraps>
            {formatElevation(tnMinNgf)} → {formatElevation(tnMaxNgf)}
          </InfoRow>
          <InfoRow label={t('fillUnderSlab')}>{formatVolume(fill)}</InfoRow>
        </div>
      ))}
      {excavations.length > 0 && (
        <div className="card terrain-box">
          <InfoRow label={t('excavations')}>
            <strong>{formatVolume(site.cut)}</strong>
          </InfoRow>
          {excavations.map((excavation) => (
            <div key={excavation.id} className="panel-row site-excavation">
              <span>
                {localizeName(excavation.name)}
                <small title={heights}>{excavationDetail(excavation)}</small>
              </span>
              <span className="panel-row-end">{formatVolume(excavation.volume)}</span>
            </div>
          ))}
        </div>
      )}
    </section>
  )
}

const Parcels = ({ parcels }: Pick<TerrainReport, 'parcels'>) => (
  <table className="take-off-table">
    <tbody>
      {parcels.map(({ label, area }, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a parcel in several pieces has one label
        <tr key={i}>
          <td>{label}</td>
          <td>{formatAreaM2(area)}</td>
        </tr>
      ))}
    </tbody>
  </table>
)

function excavationDetail({
  platform,
  bottomNgf,
  bottomArea,
  fill,
  slope,
}: TerrainReport['excavations'][number]) {
  const alt = formatElevation(bottomNgf)
  return [
    platform ? t('padAt', { alt, fill: formatTenth(fill) }) : t('bottomAt', { alt }),
    formatQuantity(bottomArea, 'm²'),
    slope >= 90 ? t('verticalSides') : t('talusDeg', { deg: Math.round(slope) }),
  ].join(' · ')
}
