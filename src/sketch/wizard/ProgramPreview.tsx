/** A planned house at a glance: key figures, the plan, what the planner changed, the rooms. */
import { Info } from 'lucide-react'
import { memo } from 'react'
import { habitableArea } from '../../arch/house/layout/habitableArea'
import { stairVoids } from '../../arch/house/layout/levels'
import type { HouseLayout, LevelPlan } from '../../arch/house/records'
import { levelLabel, ROOF_STYLE_LABELS } from '../../arch/services/labels'
import { USAGE_COLORS } from '../../arch/sketch/roomKinds'
import { rectArea, rectHeight, rectsBounds, rectWidth } from '../../geometry/plan/rects'
import { localizeName } from '../../i18n/names/localizeName'
import { applyTypography } from '../../i18n/typography'
import { Notice } from '../../kit/feedback'
import { formatRoomArea, formatWidthAndDepth } from '../measures'
import { ProgramMiniPlan } from './ProgramMiniPlan'
import { tWizard as t } from './texts'

export const ProgramPreview = memo(({ layout }: { layout: HouseLayout }) => {
  const { program, levels } = layout
  const footprint = rectsBounds(levels.flatMap(({ rooms }) => rooms.map(({ rect }) => rect)))
  return (
    <>
      <dl className="wizard-figures">
        <Figure label={t('habitable')} value={formatRoomArea(habitableArea(layout))} />
        <Figure
          label={t('footprint')}
          value={formatWidthAndDepth(
            footprint ? rectWidth(footprint) : 0,
            footprint ? rectHeight(footprint) : 0,
          )}
        />
        <Figure label={t('roof')} value={ROOF_STYLE_LABELS[program.roof.style]} />
      </dl>
      <ProgramMiniPlan program={program} />
      {/* a new note begins at the top, however far the rooms were scrolled */}
      <div key={program.notes?.join()} className="wizard-rooms">
        {program.notes?.length ? (
          <Notice tone="warn" Icon={Info}>
            <div>
              <strong>{t('adapted')}</strong>
              {program.notes.map((note) => (
                <p key={note}>{applyTypography(note)}</p>
              ))}
            </div>
          </Notice>
        ) : null}
        {levels.map((level) => (
          <LevelRooms key={level.index} level={level} />
        ))}
        <Outdoors layout={layout} />
      </div>
    </>
  )
})

const Figure = ({ label, value }: { label: string; value: string }) => (
  <div>
    <dt>{label}</dt>
    <dd>{value}</dd>
  </div>
)

function LevelRooms({ level }: { level: LevelPlan }) {
  const voids = stairVoids(level)
  const floor = level.rooms.reduce((sum, { index, area }) => (voids.has(index) ? sum : sum + area), 0)
  return (
    <section>
      <h4>
        {levelLabel(level.index)}
        <span>{formatRoomArea(floor)}</span>
      </h4>
      <ul>
        {level.rooms.map(({ index, name, usage, area }) => (
          <li key={index}>
            <span className="color-dot" style={{ background: USAGE_COLORS[usage] }} />
            <span className="truncate">{localizeName(name)}</span>
            <span>{voids.has(index) ? t('stairwell') : formatRoomArea(area)}</span>
          </li>
        ))}
      </ul>
    </section>
  )
}

function Outdoors({ layout }: { layout: HouseLayout }) {
  const { terrace, pool } = layout.program.extras
  const parts = [
    terrace && { name: 'Terrasse', size: formatRoomArea(rectArea(terrace)) },
    pool && { name: 'Piscine', size: formatWidthAndDepth(rectWidth(pool), rectHeight(pool)) },
  ].filter((part) => part !== undefined)
  if (parts.length === 0) return null
  return (
    <section>
      <h4>{t('outdoors')}</h4>
      <ul>
        {parts.map(({ name, size }) => (
          <li key={name}>
            <span className="truncate">{localizeName(name)}</span>
            <span>{size}</span>
          </li>
        ))}
      </ul>
    </section>
  )
}
