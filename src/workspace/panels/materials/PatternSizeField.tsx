import { formatUiNumber } from '../../../i18n/format'
import { CommittedInput } from '../../../kit/CommittedInput'
import { parseLength } from '../../../kit/unitNumber'

const MIN = 0.02
const MAX = 50

interface PatternSizeFieldProps {
  label: string
  value: number // metres
  onChange: (value: number) => void
}

export const PatternSizeField = ({ label, value, onChange }: PatternSizeFieldProps) => (
  <CommittedInput
    inputMode="decimal"
    className="pattern-size"
    aria-label={label}
    value={formatUiNumber(value)}
    onCommit={(text) => {
      const size = parseLength(text, 'm') ?? 0
      if (size >= MIN && size <= MAX) onChange(size)
    }}
  />
)
