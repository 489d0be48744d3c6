import { ImageIcon } from 'lucide-react'
import { applyTypography } from '../../i18n/typography'
import { Notice } from '../../kit/feedback'
import { tWizard as t } from './texts'
import type { WizardSeed } from './wizardState'

/** What was read from the picture. */
export function SeedBanner({ seed, keepsWishes }: { seed: WizardSeed; keepsWishes: boolean }) {
  const list = seed.approximations.join(' · ')
  return (
    <Notice tone="blue" Icon={ImageIcon}>
      <div>
        <p>
          <strong>{applyTypography(t('fromImage'))}</strong>
          {applyTypography(seed.summary)}
        </p>
        {list && <p>{applyTypography(t('approximated', { list }))}</p>}
        {keepsWishes && <p>{t('keptFromImage')}</p>}
      </div>
    </Notice>
  )
}
