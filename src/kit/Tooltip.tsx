import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { applyTypographyIfText } from '../i18n/typography'
import { formatShortcut } from './shortcut'
import './Tooltip.css'
import { placeBubble, type Side } from './tooltipPlace'

const DELAY_MS = 350

interface TooltipProps {
  content: ReactNode
  shortcut?: string | undefined
  side?: Side
  children: ReactNode
}

/** Explains the control it wraps once the pointer has rested on it. */
export function Tooltip({ content, shortcut, side = 'right', children }: TooltipProps) {
  const wrapper = useRef<HTMLSpanElement>(null)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const [anchor, setAnchor] = useState<DOMRect | null>(null)

  const arm = () => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setAnchor(anchorOf(wrapper.current)), DELAY_MS)
  }
  const hide = () => {
    clearTimeout(timer.current)
    setAnchor(null)
  }
  useEffect(() => () => clearTimeout(timer.current), [])

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only watches the pointer; the control inside has its own name
    <span ref={wrapper} className="tooltip-wrapper" onMouseEnter={arm} onMouseLeave={hide} onMouseDown={hide}>
      {children}
      {anchor && <Bubble {...{ anchor, side, content, shortcut }} />}
    </span>
  )
}

/** The wrapper may be stretched by its surroundings; the control inside is what the bubble points at. */
const anchorOf = (wrapper: HTMLElement | null) =>
  wrapper?.isConnected ? (wrapper.firstElementChild ?? wrapper).getBoundingClientRect() : null

function Bubble({ anchor, side, content, shortcut }: Omit<TooltipProps, 'children'> & { anchor: DOMRect }) {
  const bubble = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const element = bubble.current
    if (!element) return
    const { width, height } = element.getBoundingClientRect()
    const room = { width: window.innerWidth, height: window.innerHeight }
    const { left, top } = placeBubble(anchor, { width, height }, side ?? 'right', room)
    element.style.left = `${left}px`
    element.style.top = `${top}px`
  })
  return createPortal(
    <div ref={bubble} className="tooltip" role="tooltip">
      <span>{applyTypographyIfText(content)}</span>
      {shortcut && <kbd>{formatShortcut(shortcut)}</kbd>}
    </div>,
    document.body,
  )
}
