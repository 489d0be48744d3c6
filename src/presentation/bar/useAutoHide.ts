import { useEffect, useState } from 'react'

const HIDE_AFTER_MS = 3000

/** The presentation keeps pressed keys to itself: their release tells of them. */
const SIGNS_OF_LIFE = ['pointermove', 'mousemove', 'keydown', 'keyup'] as const

/** True for a while after each move and key, and from the moment it starts watching. */
export function useAutoHide(watching: boolean): boolean {
  const [shown, setShown] = useState(true)
  useEffect(() => {
    if (!watching) return
    let timer: ReturnType<typeof setTimeout> | undefined
    const show = () => {
      clearTimeout(timer)
      timer = setTimeout(() => setShown(false), HIDE_AFTER_MS)
      setShown(true)
    }
    show()
    for (const type of SIGNS_OF_LIFE) window.addEventListener(type, show, true)
    return () => {
      clearTimeout(timer)
      for (const type of SIGNS_OF_LIFE) window.removeEventListener(type, show, true)
    }
  }, [watching])
  return shown
}
