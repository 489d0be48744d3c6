import type { ReactNode } from 'react'
import './SectionHeader.css'

/** Top of a home section: what it is, its title, and its main action at the right. */
export const SectionHeader = (props: { eyebrow?: ReactNode; title: ReactNode; children?: ReactNode }) => (
  <header className="section-header">
    <div>
      {props.eyebrow && <p className="label-caps">{props.eyebrow}</p>}
      <h1>{props.title}</h1>
    </div>
    {props.children}
  </header>
)
