import { useEffect, useEffectEvent, useState } from 'react'
import { tAppShell } from '../../i18n/texts/appShell'
import { joinClasses } from '../../kit/joinClasses'
import { LogoMark } from '../../kit/Logo'
import './SplashScreen.css'

const DURATION_MS = 2600
const REDUCED_DURATION_MS = 700
const LEAVING_MS = 450
const SKIPPED_LEAVING_MS = 250

const prefersReducedMotion = () => window.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? false

/** Covers the start. Any key or press sends it away. */
export function SplashScreen({ onDone }: { onDone: () => void }) {
  const [leaving, setLeaving] = useState(false)
  const done = useEffectEvent(onDone)

  useEffect(() => {
    const duration = prefersReducedMotion() ? REDUCED_DURATION_MS : DURATION_MS
    const timers = [
      setTimeout(() => setLeaving(true), duration - LEAVING_MS),
      setTimeout(() => done(), duration),
    ]
    const listeners = new AbortController()
    const skip = (event: Event) => {
      event.preventDefault()
      event.stopImmediatePropagation() // not meant for what is still hidden below
      listeners.abort()
      setLeaving(true)
      timers.push(setTimeout(() => done(), SKIPPED_LEAVING_MS))
    }
    window.addEventListener('keydown', skip, { capture: true, signal: listeners.signal })
    window.addEventListener('pointerdown', skip, { capture: true, signal: listeners.signal })
    return () => {
      listeners.abort()
      timers.forEach(clearTimeout)
    }
  }, [])

  return (
    <div className={joinClasses('splash drag-region', leaving && 'splash--leaving')}>
      <div className="splash-glow" />
      <div className="splash-mark">
        <LogoMark size={132} motion="assemble" />
        <div className="splash-sweep" />
      </div>
      <p className="splash-name">
        <span className="visually-hidden">Tavelin</span>
        {[...'Tavelin'].map((letter, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the letters never change
          <span key={index} aria-hidden style={{ animationDelay: `${620 + 45 * index}ms` }}>
            {letter}
          </span>
        ))}
      </p>
      <p className="label-caps splash-tagline">{tAppShell('tagline')}</p>
    </div>
  )
}
