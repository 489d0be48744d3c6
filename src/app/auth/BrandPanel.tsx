import { Ruler, Share2, Sparkles } from 'lucide-react'
import { formatVersionLabel } from '../../bridge/appVersion'
import { Badge } from '../../kit/feedback'
import { LogoLockup, LogoMark } from '../../kit/Logo'
import { tAppAuth } from '../texts/appAuth'
import './BrandPanel.css'

const POINTS = [
  { text: 'heroPoint1', Icon: Ruler },
  { text: 'heroPoint2', Icon: Sparkles },
  { text: 'heroPoint3', Icon: Share2 },
] as const

export const BrandPanel = () => (
  <aside className="column brand-panel">
    <div className="brand-strip drag-region" />
    <header className="row">
      <LogoLockup size={34} withText />
      <Badge tone="blue">{formatVersionLabel()}</Badge>
    </header>
    <div className="brand-mark">
      <LogoMark size={230} motion="idle" />
    </div>
    <div>
      <h2>
        {tAppAuth('heroLine1')}
        <br />
        <em>{tAppAuth('heroEm')}</em> {tAppAuth('heroLine2')}
      </h2>
      <ul className="column">
        {POINTS.map(({ text, Icon }) => (
          <li key={text}>
            <Icon size={16} aria-hidden />
            {tAppAuth(text)}
          </li>
        ))}
      </ul>
    </div>
  </aside>
)
