import { CommittedInput } from './CommittedInput'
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
  const commit = (text: string) => {
    const metres = readUnitNumber(text, unit, min, max)
    if (metres !== null && Math.abs(metres - value) > 1e-9) onChange(metres)
  }
  const step = (event: React.KeyboardEvent) => {
    if (event.key !== 'ArrowUp' && event.key !== 'ArrowDown') return
    event.preventDefault()
    onChange(stepUnitNumber(value, unit, event.key === 'ArrowUp' ? 1 : -1, min, max))
  }
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the input is inside
    <label className="unit-field">
      <span>{label}</span>
      <CommittedInput
        inputMode="decimal"
        value={formatUnitNumber(value, unit)}
        onFocus={(event) => event.target.select()}
        onCommit={commit}
        onKeyDown={step}
      />
      <span className="unit-name">{unit}</span>
    </label>
  )
}
