import type { LucideIcon } from 'lucide-react'
import { type ReactNode, type RefObject, useEffect, useEffectEvent, useId, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { tAppOnboarding as t } from '../../i18n/texts/appOnboarding'
import { joinClasses } from '../../kit/joinClasses'
import { type Box, isSamePlacement, type Placement, placeTourBubble, TOUR_BUBBLE_WIDTH } from './placement'
import './TourBubble.css'

const REFRESH_MS = 300
const ASSUMED_HEIGHT = 200 // until it is measured
const RING_OUTSET = 6

interface TourBubbleProps {
  /** Asked again and again: the control may move, or appear later. */
  anchor?: (() => HTMLElement | null) | undefined
  icon: LucideIcon
  title: string
  body: ReactNode
  footer: ReactNode
  spotlight?: boolean
  progress?: { index: number; count: number }
  tone?: 'blue' | 'orange'
}

/**
 * A bubble that points at a control. It has no mark of an open dialog: the editor keeps its keys meanwhile, and
 * the pointer reaches everything under the dark cover.
 */
export function TourBubble({
  anchor,
  icon: Icon,
  title,
  body,
  footer,
  spotlight = false,
  progress,
  tone = 'blue',
}: TourBubbleProps) {
  const titleId = useId()
  const bubble = useRef<HTMLDivElement>(null)
  const placement = usePlacement(bubble, anchor)
  const isPlaced = placement !== null
  useEffect(() => {
    // Enter leads on, unless the user is writing somewhere.
    if (!isPlaced || document.activeElement?.matches('input, textarea, select')) return
    bubble.current?.querySelector<HTMLElement>('[data-autofocus]')?.focus({ preventScroll: true })
  }, [isPlaced])
  const ring = spotlight && placement?.ring
  return createPortal(
    <>
      {ring && (
        <div
          className="tour-ring"
          style={{
            left: ring.left - RING_OUTSET,
            top: ring.top - RING_OUTSET,
            width: ring.width + 2 * RING_OUTSET,
            height: ring.height + 2 * RING_OUTSET,
          }}
        />
      )}
      <div
        ref={bubble}
        className={joinClasses('tour-bubble', `tour-bubble--${tone}`)}
        role="dialog"
        aria-labelledby={titleId}
        style={{
          width: TOUR_BUBBLE_WIDTH,
          left: placement?.left,
          top: placement?.top,
          visibility: placement ? 'visible' : 'hidden',
        }}
      >
        {placement?.arrow != null && <span className="tour-arrow" style={{ left: placement.arrow }} />}
        <header className="row">
          <span className="tour-icon">
            <Icon size={16} aria-hidden />
          </span>
          <h2 id={titleId}>{title}</h2>
          {progress && <Progress {...progress} />}
        </header>
        <div className="tour-body">{body}</div>
        <footer className="row">{footer}</footer>
      </div>
    </>,
    document.body,
  )
}

const Progress = ({ index, count }: { index: number; count: number }) => (
  <span className="tour-progress" role="img" aria-label={t('stepOf', { n: index + 1, total: count })}>
    {Array.from({ length: count }, (_, step) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a step is its place
      <span key={step} data-current={step === index} />
    ))}
  </span>
)

/** Null until the bubble has been measured. */
function usePlacement(bubble: RefObject<HTMLElement | null>, anchor: TourBubbleProps['anchor']) {
  const [placement, setPlacement] = useState<Placement | null>(null)
  const place = useEffectEvent(() => {
    const next = placeTourBubble({
      anchor: visibleBox(anchor?.() ?? null),
      view: largestCanvas(),
      height: bubble.current?.offsetHeight || ASSUMED_HEIGHT,
      window: { width: innerWidth, height: innerHeight },
    })
    setPlacement((current) => (current && isSamePlacement(current, next) ? current : next))
  })
  useEffect(() => {
    const refresh = () => place()
    refresh()
    const timer = setInterval(refresh, REFRESH_MS)
    window.addEventListener('resize', refresh)
    return () => {
      clearInterval(timer)
      window.removeEventListener('resize', refresh)
    }
  }, [])
  return placement
}

function visibleBox(element: HTMLElement | null): Box | null {
  const box = element?.getClientRects().length ? element.getBoundingClientRect() : null
  return box && box.width > 0 ? box : null
}

function largestCanvas(): Box {
  const boxes = [...document.querySelectorAll('canvas')].map((canvas) => canvas.getBoundingClientRect())
  const area = ({ width, height }: Box) => width * height
  const largest = boxes.reduce<Box | null>(
    (best, box) => (area(box) > (best ? area(best) : 0) ? box : best),
    null,
  )
  return largest ?? { left: 0, top: 0, width: innerWidth, height: innerHeight }
}
