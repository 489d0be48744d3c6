/** The picture of a gallery model. What the host has given once is kept for as long as the page lives. */
import { Box } from 'lucide-react'
import { useEffect, useState } from 'react'
import type { WorkshopItem } from '../../../shared/tavelin-api'
import { findBridge } from '../../bridge/bridge'
import './WorkshopThumbnail.css'

type Pictured = Pick<WorkshopItem, 'thumbnailUrl' | 'title'>

/** Path to data URL. */
const PICTURES = new Map<string, string>()

export const WorkshopThumbnail = ({ item }: { item: Pictured }) => (
  <Picture key={item.thumbnailUrl} path={item.thumbnailUrl} title={item.title} />
)

function Picture({ path, title }: { path: string; title: string }) {
  const [url, setUrl] = useState(() => PICTURES.get(path))

  useEffect(() => {
    const bridge = findBridge()
    if (!path || !bridge || PICTURES.has(path)) return
    let isShown = true
    bridge.workshop.thumbnail(path).then((answer) => {
      if (!answer.ok) return
      PICTURES.set(path, answer.data)
      if (isShown) setUrl(answer.data)
    })
    return () => {
      isShown = false
    }
  }, [path])

  return (
    <span className="workshop-thumbnail">
      {url ? <img src={url} alt={title} onError={() => setUrl(undefined)} /> : <Box aria-hidden />}
    </span>
  )
}
