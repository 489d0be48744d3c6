/** The two small controls of the wizard. */
import { Check, type LucideIcon, Minus, Plus } from 'lucide-react'
import { tWizard as t } from './texts'

interface StepperProps {
  label: string
  value: number
  most: number // and at least one
  onChange: (value: number) => void
}

export const Stepper = ({ label, value, most, onChange }: StepperProps) => (
  // biome-ignore lint/a11y/useSemanticElements: a fieldset cannot be laid out as a row everywhere
  <div className="stepper" role="group" aria-label={label}>
    <button
      type="button"
      aria-label={t('less')}
      disabled={value <= 1}
      onClick={() => onChange(Math.max(1, value - 1))}
    >
      <Minus size={14} />
    </button>
    <output>{value}</output>
    <button
      type="button"
      aria-label={t('more')}
      disabled={value >= most}
      onClick={() => onChange(Math.min(most, value + 1))}
    >
      <Plus size={14} />
    </button>
  </div>
)

interface ToggleProps {
  Icon: LucideIcon
  label: string
  checked: boolean
  onChange: (checked: boolean) => void
}

export const Toggle = ({ Icon, label, checked, onChange }: ToggleProps) => (
  <button
    type="button"
    role="switch"
    className="card wizard-toggle"
    aria-checked={checked}
    onClick={() => onChange(!checked)}
  >
    <Icon size={16} aria-hidden />
    <span className="truncate">{label}</span>
    <span className="wizard-toggle-mark">{checked && <Check size={10} strokeWidth={3.5} />}</span>
  </button>
)
