/** Small controls of the sketch editor. */
import { CircleAlert, TriangleAlert, Wand } from 'lucide-react'
import type { ReactNode } from 'react'
import type { RoofStyle } from '../../arch/house/records'
import type { SketchIssue } from '../../arch/sketch/types'
import { applyTypography } from '../../i18n/typography'
import { Button } from '../../kit/Button'

interface PaletteButtonProps {
  active: boolean
  onClick: () => void
  label: string
  icon: ReactNode
  shortcut?: string
}

export const PaletteButton = ({ active, onClick, label, icon, shortcut }: PaletteButtonProps) => (
  <button type="button" className="quiet sketch-palette-button" aria-pressed={active} onClick={onClick}>
    {icon}
    <span className="truncate">{label}</span>
    {shortcut && <kbd>{shortcut}</kbd>}
  </button>
)

interface SketchIssueRowProps {
  issue: SketchIssue
  onHover: (isOver: boolean) => void
  onSelect?: (() => void) | undefined
  onFix?: (() => void) | undefined
}

export function SketchIssueRow({ issue, onHover, onSelect, onFix }: SketchIssueRowProps) {
  const { severity, message, hint, fix } = issue
  const Icon = severity === 'error' ? CircleAlert : TriangleAlert
  return (
    <li
      className="sketch-issue"
      data-severity={severity}
      onPointerEnter={() => onHover(true)}
      onPointerLeave={() => onHover(false)}
    >
      <Icon size={15} aria-hidden />
      <div>
        <button type="button" disabled={!onSelect} onClick={onSelect}>
          {applyTypography(message)}
        </button>
        {hint && <p>{applyTypography(hint)}</p>}
        {fix && onFix && (
          // the second press of a double click would meet the button of the next remark
          <Button size="sm" icon={<Wand />} onClick={({ detail }) => detail !== 2 && onFix()}>
            {applyTypography(fix.label)}
          </Button>
        )}
      </div>
    </li>
  )
}

const ROOF_LINES: Readonly<Record<RoofStyle, string>> = {
  gable: 'M2 8.5L11 2L20 8.5ZM4.5 8.5V14.5H17.5V8.5',
  hip: 'M2 8.5L7 2.5H15L20 8.5ZM4.5 8.5V14.5H17.5V8.5',
  flat: 'M2 5H20M4.5 5V14.5H17.5V5',
  shed: 'M2 8.5L20 2.5M4.5 7.7V14.5H17.5V3.4',
}

export const RoofIcon = ({ style }: { style: RoofStyle }) => (
  <svg className="roof-icon" width={22} height={16} viewBox="0 0 22 16" aria-hidden="true">
    <path d={ROOF_LINES[style]} />
  </svg>
)
