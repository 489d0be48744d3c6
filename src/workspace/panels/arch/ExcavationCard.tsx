/** The figures of one excavation or platform, with what can be done about it. */
import { Pencil, Trash2 } from 'lucide-react'
import { formatQuantity, formatTwoDecimals } from '../../../i18n/format'
import { localizeName } from '../../../i18n/names/localizeName'
import { IconButton } from '../../../kit/Button'
import type { Excavation } from '../../../site/terrain/records'
import { tArchPanels as t } from '../../texts/archPanels'
import { InfoRow } from '../side/InfoRow'
import { elevationTitle, formatElevation, formatTenth, formatVolume } from './elevation'

interface FiguresProps {
  excavation: Excavation
  source: string // of the elevations
  zRef: number // absolute height of the terrain's level 0
}

interface CardProps extends FiguresProps {
  onEdit: () => void
  onRemove: () => void
}

/** A platform follows its house and can't be edited. */
export function ExcavationCard({ onEdit, onRemove, ...figures }: CardProps) {
  const { excavation } = figures
  const isPlatform = excavation.kind === 'platform'
  const name = localizeName(excavation.name)
  return (
    <article className="card terrain-box">
      <header className="panel-row">
        <strong className="truncate" title={name}>
          {name}
        </strong>
        <span className="panel-row-end">
          {!isPlatform && (
            <IconButton label={t('edit')} aria-label={t('editNamed', { name })} onClick={onEdit}>
              <Pencil />
            </IconButton>
          )}
          <IconButton
            label={t(isPlatform ? 'removePlatform' : 'removeExcavation')}
            aria-label={t('removeNamed', { name })}
            onClick={onRemove}
          >
            <Trash2 />
          </IconButton>
        </span>
      </header>
      {isPlatform ? <PlatformFigures {...figures} /> : <PitFigures {...figures} />}
    </article>
  )
}

function PitFigures({ excavation: { shape, stats, basement }, source, zRef }: FiguresProps) {
  const sides = shape.slope >= 90 ? t('vertical') : t('talusDeg', { deg: Math.round(shape.slope) })
  const depth = t('maxDepth', { depth: formatTenth(stats.depthMax) })
  return (
    <>
      <InfoRow label={t('cut')}>{formatVolume(stats.volume)}</InfoRow>
      <InfoRow label={t('bottomAlt')} title={elevationTitle(source)} wraps>
        {formatElevation(shape.zb + zRef)} · {formatQuantity(stats.bottomArea, 'm²')}
      </InfoRow>
      <InfoRow label={t('sides')}>{`${sides} · ${depth}`}</InfoRow>
      {basement && <p className="panel-note">{t('basementNote')}</p>}
    </>
  )
}

function PlatformFigures({ excavation: { shape, stats }, source, zRef }: FiguresProps) {
  const { fill = 0, talusArea = 0, retainingLength = 0 } = 'fill' in stats ? stats : {}
  const pads = 'pads' in shape ? shape.pads.filter(({ zs }) => !zs) : []
  const levels = pads.map(({ z }) => formatTwoDecimals(z + zRef)).join(' · ')
  return (
    <>
      <InfoRow label={t('cutFill')} wraps>
        {formatTenth(stats.volume)} · {formatVolume(fill)}
      </InfoRow>
      <InfoRow label={t('pads', { count: pads.length || 1 })} title={elevationTitle(source)} wraps>
        {`${levels}\u00a0m`}
      </InfoRow>
      <InfoRow label={t('talusWalls')} wraps>
        {formatQuantity(talusArea, 'm²')} · {formatQuantity(retainingLength, t('unitLm'))}
      </InfoRow>
    </>
  )
}
