import type { ComponentProps, ReactNode } from 'react'
import { UnitNumberField, type UnitNumberFieldProps } from './UnitNumberField'
import './PresetField.css'

interface PresetFieldProps extends UnitNumberFieldProps {
  presets: readonly (readonly [value: number, label: string])[]
}

/** A field for a length, with its usual values beside it. */
export const PresetField = ({ presets, ...field }: PresetFieldProps) => (
  <>
    <UnitNumberField {...field} />
    <span className="preset-chips">
      {presets.map(([value, label]) => (
        <PresetChip
          key={value}
          chosen={Math.abs(value - field.value) < 1e-6}
          onClick={() => field.onChange(value)}
        >
          {label}
        </PresetChip>
      ))}
    </span>
  </>
)

interface PresetChipProps extends Pick<ComponentProps<'button'>, 'title' | 'onClick'> {
  chosen: boolean
  children: ReactNode
}

export const PresetChip = ({ chosen, title, ...rest }: PresetChipProps) => (
  <button
    type="button"
    className="quiet preset-chip"
    title={title}
    aria-label={title}
    aria-pressed={chosen}
    {...rest}
  />
)
