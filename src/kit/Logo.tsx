import { type CSSProperties, useId } from 'react'
import { joinClasses } from './joinClasses'
import './Logo.css'
import { LOGO_FACETS, LOGO_RATIO, LOGO_VIEWBOX } from './logoFacets'

type Motion = 'none' | 'assemble' | 'idle' | 'pulse'

interface LogoMarkProps {
  size?: number
  motion?: Motion
  delay?: number // milliseconds
  className?: string | undefined
}

export function LogoMark({ size = 28, motion = 'none', delay = 0, className }: LogoMarkProps) {
  const id = useId()
  return (
    <svg
      aria-hidden="true"
      viewBox={LOGO_VIEWBOX}
      width={size}
      height={size * LOGO_RATIO}
      className={joinClasses('logo-mark', motion !== 'none' && `logo-mark--${motion}`, className)}
    >
      <defs>
        {LOGO_FACETS.map(({ id: facet, from, to, axis: [x1, y1, x2, y2] }) => (
          <linearGradient
            key={facet}
            id={`${id}-${facet}`}
            gradientUnits="userSpaceOnUse"
            {...{ x1, y1, x2, y2 }}
          >
            <stop stopColor={from} />
            <stop offset="1" stopColor={to} />
          </linearGradient>
        ))}
      </defs>
      {LOGO_FACETS.map(({ id: facet, points, enter: [dx, dy] }, index) => (
        <polygon
          key={facet}
          points={points}
          fill={`url(#${id}-${facet})`}
          style={
            {
              '--dx': `${dx}px`,
              '--dy': `${dy}px`,
              '--ex': `${0.09 * dx}px`,
              '--ey': `${0.09 * dy}px`,
              '--i': index,
              '--d': `${delay}ms`,
            } as CSSProperties // custom properties are not in the type
          }
        />
      ))}
    </svg>
  )
}

interface LogoLockupProps {
  size?: number
  withText?: boolean
  motion?: Motion
}

export const LogoLockup = ({ size = 28, withText = false, motion = 'none' }: LogoLockupProps) => (
  <span className="logo-lockup">
    <LogoMark size={0.87 * size} motion={motion} />
    {withText && <span>Tavelin</span>}
  </span>
)

/** The animated mark, shown while something loads. */
export const LogoLoader = ({ size = 16, className }: { size?: number; className?: string }) => (
  <LogoMark size={size} motion="pulse" className={className} />
)
