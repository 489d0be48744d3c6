interface PresetChipsProps {
  value: number
  options: readonly (readonly [value: number, label: string])[]
  onPick: (value: number) => void
}

export const PresetChips = ({ value, options, onPick }: PresetChipsProps) => (
  <span className="preset-chips">
    {options.map(([option, label]) => (
      <button
        key={option}
        type="button"
        className="preset-chip"
        aria-pressed={Math.abs(option - value) < 1e-6}
        onClick={() => onPick(option)}
      >
        {label}
      </button>
    ))}
  </span>
)
