/** A small house in the materials that a style brings: what its card promises is what will be built. */
import { memo } from 'react'
import { resolveHouseBrief } from '../../arch/house/brief/resolveHouseBrief'
import type { StylePreset } from '../../arch/house/catalogue/stylePresets'
import { catalogMaterial } from '../../model/materials/catalog'
import './StylePicture.css'

// Where the house stands in the picture: its end wall at the left, its front at the right.
const GROUND = 42
const EAVES = 25
const LEFT = 9
const CORNER = 31
const RIGHT = 71
const END_WALL = CORNER - LEFT

const colorOf = (material: string) => catalogMaterial(material)?.color ?? material // a façade may be "#rrggbb"
const points = (...corners: [x: number, y: number][]) => corners.join(' ')

export const StylePicture = memo(({ preset: { style, look } }: { preset: StylePreset }) => {
  const { design, pool, roof, roofPitch, roofMaterial } = resolveHouseBrief({ style, look })
  const front = colorOf(design.facade)
  const accent = colorOf(design.accent ?? design.facade)
  return (
    <svg className="style-picture" viewBox="0 6 80 40" aria-hidden>
      <rect className="style-picture-lawn" x="0" y={GROUND} width="80" height="6" />
      {roof === 'flat' ? (
        <FlatHouse front={front} accent={accent} />
      ) : (
        <PitchedHouse
          front={front}
          endWall={design.accentOn === 'gables' ? accent : front}
          base={design.accentOn === 'base' ? accent : front}
          roof={colorOf(roofMaterial)}
          rise={Math.tan((roofPitch * Math.PI) / 180) * (roof === 'shed' ? END_WALL : END_WALL / 1.6)}
          ridge={roof === 'shed' ? LEFT : LEFT + END_WALL / 2}
        />
      )}
      <Openings design={design} />
      {pool && <rect className="style-picture-pool" x="36" y={GROUND + 2} width="30" height="3" rx="1" />}
    </svg>
  )
})

function FlatHouse({ front, accent }: { front: string; accent: string }) {
  return (
    <>
      <rect x={LEFT} y={EAVES - 12} width={END_WALL} height={GROUND - EAVES + 12} fill={accent} />
      <rect className="style-picture-shade" x={LEFT} y={EAVES - 12} width={END_WALL} height="1.5" />
      <rect x={CORNER} y={EAVES - 3} width={RIGHT - CORNER} height={GROUND - EAVES + 3} fill={front} />
      <rect className="style-picture-shade" x={CORNER} y={EAVES - 3} width={RIGHT - CORNER} height="1.5" />
    </>
  )
}

interface PitchedHouseProps {
  front: string
  endWall: string
  base: string
  roof: string
  rise: number
  ridge: number // where it meets the end wall
}

function PitchedHouse({ front, endWall, base, roof, rise, ridge }: PitchedHouseProps) {
  const top = EAVES - rise
  const gable = points(
    [LEFT, GROUND],
    [LEFT, ridge === LEFT ? top : EAVES],
    [ridge, top],
    [CORNER, EAVES],
    [CORNER, GROUND],
  )
  const slope = points(
    [ridge, top],
    [ridge + RIGHT - CORNER, top],
    [RIGHT + 2, EAVES + 1],
    [CORNER + 1, EAVES + 1],
  )
  return (
    <>
      <polygon points={gable} fill={endWall} />
      <polygon points={gable} className="style-picture-shade" />
      <rect x={CORNER} y={EAVES} width={RIGHT - CORNER} height={GROUND - EAVES} fill={front} />
      <rect x={CORNER} y={GROUND - 5} width={RIGHT - CORNER} height="5" fill={base} />
      <polygon points={slope} fill={roof} />
      <polyline
        points={points(
          [LEFT - 1.5, ridge === LEFT ? top - 0.5 : EAVES + 1.5],
          [ridge, top],
          [CORNER + 1, EAVES + 1],
        )}
        className="style-picture-verge"
        stroke={roof}
      />
    </>
  )
}

type Design = ReturnType<typeof resolveHouseBrief>['design']

function Openings({ design: { glazing, joinery, shutters } }: { design: Design }) {
  const frame = { className: 'style-picture-glass', stroke: colorOf(joinery) }
  if (glazing === 'large') {
    return (
      <>
        <rect x="36" y="29" width="20" height={GROUND - 29} {...frame} />
        <path d={`M46 29V${GROUND}`} {...frame} />
        <rect x="61" y="29" width="6" height={GROUND - 29} fill={colorOf(joinery)} />
      </>
    )
  }
  return (
    <>
      {[37, 60].map((x) => (
        <g key={x}>
          {shutters && <rect x={x - 2.5} y="29.5" width="11" height="7" fill={colorOf(shutters)} />}
          <rect x={x} y="29.5" width="6" height="7" {...frame} />
        </g>
      ))}
      <rect x="49" y="30" width="6" height={GROUND - 30} fill={colorOf(shutters ?? joinery)} />
    </>
  )
}
