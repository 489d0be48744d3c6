import type { ReactNode } from 'react'
import { UnitNumberField, type UnitNumberFieldProps } from './UnitNumberField'
import './PresetField.css'

interface PresetFieldProps extends UnitNumberFieldProps {
  presets: readonly (readonly [value: number, label: string])[]
}

/** A field for a length, with its usual values beside it. */
export const PresetField = ({ presets, ...field }: PresetFieldProps) => (
  <>
    <UnitNumberField {...field} />
    <PresetChips
      value={presets.find(([value]) => Math.abs(value - field.value) < 1e-6)?.[0]}
      options={presets}
      onPick={field.onChange}
    />
  </>
)

interface PresetChipsProps<Value extends string | number> {
  value: Value | undefined // undefined: none of them is chosen
  options: readonly (readonly [value: Value, label: ReactNode, title?: string])[]
  onPick: (value: Value) => void
}

export const PresetChips = <Value extends string | number>({
  value,
  options,
  onPick,
}: PresetChipsProps<Value>) => (
  <span className="preset-chips">
    {options.map(([option, label, title]) => (
      <button
        key={option}
        type="button"
        className="quiet preset-chip"
        title={title}
        aria-label={title}
        aria-pressed={option === value}
        onClick={() => onPick(option)}
      >
        {label}
      </button>
    ))}
  </span>
)
