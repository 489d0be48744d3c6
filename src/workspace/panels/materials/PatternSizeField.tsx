import { useState } from 'react'
import { formatUiNumber } from '../../../i18n/format'
import { Input } from '../../../kit/fields'
import { parseLength } from '../../../kit/unitNumber'

const MIN = 0.02
const MAX = 50

interface PatternSizeFieldProps {
  label: string
  value: number // metres
  onChange: (value: number) => void
}

/** Takes effect when it is left with another text than it had. Escape brings that back. */
export function PatternSizeField({ label, value, onChange }: PatternSizeFieldProps) {
  const [typed, setTyped] = useState<string | null>(null)
  const shown = formatUiNumber(value)
  const commit = () => {
    setTyped(null)
    const size = parseLength(typed ?? '', 'm') ?? 0
    if (typed !== null && typed !== shown && size >= MIN && size <= MAX) onChange(size)
  }
  return (
    <Input
      inputMode="decimal"
      className="pattern-size"
      aria-label={label}
      value={typed ?? shown}
      onChange={(event) => setTyped(event.target.value)}
      onBlur={commit}
      onKeyDown={(event) => {
        if (event.key === 'Enter') event.currentTarget.blur()
        if (event.key === 'Escape') setTyped(null)
      }}
    />
  )
}
