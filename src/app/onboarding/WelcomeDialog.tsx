/** Greets a newcomer over the whole window, with four ways to start. */
import { ArrowRight, type LucideIcon, MapPinned, PencilRuler, Sparkles } from 'lucide-react'
import { useRef } from 'react'
import { createPortal } from 'react-dom'
import { tAppOnboarding as t } from '../../i18n/texts/appOnboarding'
import { Button } from '../../kit/Button'
import { Badge } from '../../kit/feedback'
import { joinClasses } from '../../kit/joinClasses'
import { LogoMark } from '../../kit/Logo'
import { useDialogKeyboard } from '../../kit/useDialogKeyboard'
import { appStore, useAppStore } from '../../store/appStore'
import { onboardingStore, type WelcomeChoice } from '../../store/onboardingStore'
import type { OpenRequest } from '../../store/types'
import { ImageWithFallback } from '../home/ImageWithFallback'
import { SAMPLES_ANCHOR } from '../samples/anchor'
import './WelcomeDialog.css'

const SCROLL_DELAY_MS = 80 // the home screen comes back first

export function WelcomeDialog() {
  const panel = useRef<HTMLDivElement>(null)
  const firstCard = useRef<HTMLButtonElement>(null)
  const titleId = useDialogKeyboard(panel, { onClose: () => leave(null), firstFocus: firstCard })
  const name = useAppStore((state) => state.user?.firstName)
  const prompt = t('aiPrompt')

  return createPortal(
    <div
      ref={panel}
      className="column welcome"
      role="dialog"
      aria-modal="true"
      aria-labelledby={titleId}
      data-modal-open="true"
      tabIndex={-1}
    >
      <div className="welcome-strip drag-region" />
      <div className="column welcome-content">
        <header>
          <LogoMark size={40} />
          <p className="label-caps">{name ? t('welcomeName', { name }) : t('welcome')}</p>
          <h1 id={titleId}>
            {t('whatTitleBefore')} <em>{t('whatTitleEm')}</em>
            {t('whatTitleAfter')}
          </h1>
          <p>{t('whatIntro')}</p>
        </header>
        <ul className="welcome-cards">
          <WelcomeCard
            ref={firstCard}
            main
            image="onboarding/welcome-ai.jpg"
            badge={t('aiBadge')}
            Icon={Sparkles}
            title={t('aiTitle')}
            text={t('aiText', { prompt: prompt.charAt(0).toLowerCase() + prompt.slice(1) })}
            action={t('aiCta')}
            onChoose={() => start('ai', { name: t('projectVilla'), template: 'vierge', prompt })}
          />
          <WelcomeCard
            image="onboarding/welcome-sketch.jpg"
            badge={t('sketchBadge')}
            Icon={PencilRuler}
            title={t('sketchTitle')}
            text={t('sketchText')}
            action={t('sketchCta')}
            onChoose={() =>
              start('sketch', { name: t('projectHouse'), template: 'esquisse', sketch: 'maison-3' })
            }
          />
          <WelcomeCard
            image="onboarding/welcome-terrain.jpg"
            Icon={MapPinned}
            title={t('terrainTitle')}
            text={t('terrainText')}
            action={t('choosePlot')}
            onChoose={() => start('terrain', { name: t('projectTerrain'), template: 'parcelle' })}
          />
        </ul>
        <footer className="row">
          <Button variant="ghost" onClick={() => leave(null)}>
            {t('skipAlone')}
          </Button>
          <Button className="welcome-model" onClick={showModels}>
            {t('orModel')}
          </Button>
          <p>{t('replayHint')}</p>
        </footer>
      </div>
    </div>,
    document.body,
  )
}

interface WelcomeCardProps {
  ref?: React.Ref<HTMLButtonElement>
  main?: boolean
  image: string
  badge?: string
  Icon: LucideIcon
  title: string
  text: string
  action: string
  onChoose: () => void
}

const WelcomeCard = ({ ref, main, image, badge, Icon, title, text, action, onChoose }: WelcomeCardProps) => (
  <li>
    <button
      ref={ref}
      type="button"
      className={joinClasses('card column welcome-card', main && 'welcome-card--main')}
      onClick={onChoose}
    >
      <span className="welcome-picture">
        <ImageWithFallback src={image} />
        {badge && <Badge tone={main ? 'orange' : 'blue'}>{badge}</Badge>}
      </span>
      <span className="column welcome-card-text">
        <strong className="row">
          <Icon size={16} aria-hidden /> {title}
        </strong>
        <span>{text}</span>
        <span className="row welcome-action">
          {action} <ArrowRight size={16} aria-hidden />
        </span>
      </span>
    </button>
  </li>
)

const leave = (choice: WelcomeChoice | null) =>
  onboardingStore.getState().closeWelcome(appStore.getState().user?.id ?? null, choice)

function start(choice: WelcomeChoice, project: Omit<Extract<OpenRequest, { kind: 'new' }>, 'kind'>) {
  leave(choice)
  appStore.getState().open({ kind: 'new', ...project })
}

function showModels() {
  leave('model')
  setTimeout(() => {
    const models = document.getElementById(SAMPLES_ANCHOR)
    models?.scrollIntoView({ behavior: 'smooth', block: 'start' })
    models?.querySelector('button')?.focus({ preventScroll: true })
  }, SCROLL_DELAY_MS)
}
