import { useRef, useState } from 'react'
import { Input } from './fields'
import { type FieldUnit, formatUnitNumber, readUnitNumber, stepUnitNumber } from './unitNumber'
import './UnitNumberField.css'

export interface UnitNumberFieldProps {
  label: string
  value: number // metres, like the bounds
  unit: FieldUnit
  min: number
  max: number
  onChange: (metres: number) => void
}

/** A field for a length, which takes effect when the field loses the focus with a changed text. */
export function UnitNumberField({ label, value, unit, min, max, onChange }: UnitNumberFieldProps) {
  const [typed, setTyped] = useState<string | null>(null) // null while nobody types
  const dropped = useRef(false)
  const shown = formatUnitNumber(value, unit)

  const commit = () => {
    const text = dropped.current ? null : typed
    dropped.current = false
    setTyped(null)
    const metres = text !== null && text !== shown ? readUnitNumber(text, unit, min, max) : null
    if (metres !== null && Math.abs(metres - value) > 1e-9) onChange(metres)
  }
  const press = (event: React.KeyboardEvent<HTMLInputElement>) => {
    if (event.key === 'Escape') dropped.current = true
    if (event.key === 'Enter' || event.key === 'Escape') return event.currentTarget.blur()
    if (event.key !== 'ArrowUp' && event.key !== 'ArrowDown') return
    event.preventDefault()
    setTyped(null)
    onChange(stepUnitNumber(value, unit, event.key === 'ArrowUp' ? 1 : -1, min, max))
  }
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the input is inside
    <label className="unit-field">
      <span>{label}</span>
      <Input
        inputMode="decimal"
        value={typed ?? shown}
        onFocus={(event) => event.target.select()}
        onChange={(event) => setTyped(event.target.value)}
        onBlur={commit}
        onKeyDown={press}
      />
      <span className="unit-name">{unit}</span>
    </label>
  )
}
