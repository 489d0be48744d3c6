/** The ground floor of a planned house as a small drawing, north up. */
import type { HouseProgram } from '../../arch/house/records'
import { SKETCH_USAGE_COLORS } from '../../arch/sketch/roomKinds'
import { type PlanRect, rectHeight, rectsBounds, rectWidth } from '../../geometry/plan/rects'
import { localizeName } from '../../i18n/names/localizeName'
import { shorten } from '../shorten'
import './ProgramMiniPlan.css'
import { tWizard as t } from './texts'

const WIDTH_PX = 330
const HEIGHT_PX = 170
const LETTER_PX = 5.2 // on average, in names 9 px high

interface Box {
  x: number
  y: number
  width: number
  height: number
}

export function ProgramMiniPlan({ program: { levels, extras } }: { program: HouseProgram }) {
  const rooms = levels[0]?.rooms ?? []
  if (rooms.length === 0) return null
  const { terrace, pool } = extras
  const drawn = [...rooms.map(({ rect }) => rect), ...(terrace ? [terrace] : []), ...(pool ? [pool] : [])]
  const bounds = rectsBounds(drawn) as PlanRect // there is a room
  const [x0, , , y1] = bounds
  const scale = Math.min(
    WIDTH_PX / Math.max(1, rectWidth(bounds)),
    HEIGHT_PX / Math.max(1, rectHeight(bounds)),
  )
  const width = rectWidth(bounds) * scale
  const height = rectHeight(bounds) * scale
  const boxOf = (rect: PlanRect): Box => ({
    x: (rect[0] - x0) * scale,
    y: (y1 - rect[3]) * scale,
    width: Math.max(0, rectWidth(rect) * scale),
    height: Math.max(0, rectHeight(rect) * scale),
  })
  return (
    <svg
      className="mini-plan"
      role="img"
      aria-label={t('planLabel')}
      width={width + 2}
      height={height + 2}
      viewBox={`-1 -1 ${width + 2} ${height + 2}`}
    >
      {terrace && (
        <rect {...boxOf(terrace)} className="mini-plan-terrace" fill={SKETCH_USAGE_COLORS.terrace} />
      )}
      {pool && <rect {...boxOf(pool)} className="mini-plan-pool" fill={SKETCH_USAGE_COLORS.pool} />}
      {rooms.map(({ name, usage, rect }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: another plan moves the shapes that are there
        <Room key={index} name={localizeName(name)} color={SKETCH_USAGE_COLORS[usage]} box={boxOf(rect)} />
      ))}
    </svg>
  )
}

function Room({ name, color, box }: { name: string; color: string; box: Box }) {
  const { x, y, width, height } = box
  return (
    <>
      <rect {...box} className="mini-plan-room" fill={color} />
      {width > 42 && height > 16 && (
        <text x={x + width / 2} y={y + height / 2}>
          {shorten(name, Math.floor(width / LETTER_PX))}
        </text>
      )}
    </>
  )
}
