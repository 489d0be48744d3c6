/** What the editor's tour says. */

import { Aperture, type LucideIcon, Mouse, Save, Sparkles, Touchpad } from 'lucide-react'
import type { ReactNode } from 'react'
import { tAppOnboarding as t } from '../../i18n/texts/appOnboarding'
import { applyTypography } from '../../i18n/typography'
import { formatShortcut } from '../../kit/shortcut'
import { getWheelNavigation } from '../../store/wheelNavigation'
import { findAiBox, findTourAnchor } from './anchors'

interface TourStep {
  id: 'orbit' | 'ai' | 'save' | 'presentation'
  anchor?: () => HTMLElement | null // none: the bubble stands in a corner of the 3D view
  icon: LucideIcon
  title: string
  body: ReactNode
}

/** Gesture and effect. */
const GESTURES = {
  trackpad: [
    ['twoFingers', 'orbit'],
    ['pinch', 'zoom'],
    ['shiftTwoFingers', 'pan'],
  ],
  mouse: [
    ['wheelDrag', 'orbit'],
    ['wheel', 'zoomCursor'],
    ['rightDrag', 'pan'],
  ],
} as const

/** Made at each display: texts follow the language, gestures the setting. */
export function buildTourSteps(): TourStep[] {
  const navigation = getWheelNavigation()
  return [
    {
      id: 'orbit',
      icon: navigation === 'trackpad' ? Touchpad : Mouse,
      title: t('tourOrbitTitle'),
      body: (
        <>
          <dl className="tour-keys">
            {GESTURES[navigation].map(([gesture, effect]) => (
              <TourKeyRow key={gesture} gesture={t(gesture)} effect={t(effect)} />
            ))}
          </dl>
          <KeySentence before={t('lostBefore')} keyName={formatShortcut('⇧Z')} after={t('lostAfter')} />
        </>
      ),
    },
    {
      id: 'ai',
      anchor: () => findAiBox() ?? findTourAnchor('ai'),
      icon: Sparkles,
      title: t('tourAiTitle'),
      body: (
        <KeySentence before={t('tourAiBefore')} keyName={formatShortcut('⌘Z')} after={t('tourAiAfter')} />
      ),
    },
    {
      id: 'save',
      anchor: () => findTourAnchor('save'),
      icon: Save,
      title: t('tourSaveTitle'),
      body: (
        <KeySentence before={t('tourSaveBefore')} keyName={formatShortcut('⌘S')} after={t('tourSaveAfter')} />
      ),
    },
    {
      id: 'presentation',
      anchor: () => findTourAnchor('presentation'),
      icon: Aperture,
      title: t('tourPresTitle'),
      body: t('tourPresText', { key: formatShortcut('⇧P') }),
    },
  ]
}

const TourKeyRow = ({ gesture, effect }: { gesture: string; effect: string }) => (
  <>
    <dt>{gesture}</dt>
    <dd>{effect}</dd>
  </>
)

export const KeySentence = (props: { before: string; keyName: string; after: string }) => (
  <p>
    {props.before} <kbd>{props.keyName}</kbd>
    {applyTypography(` ${props.after}`)}
  </p>
)
