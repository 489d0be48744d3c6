/** The catalogue of fixtures. A click hands one to the place tool. */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { FixtureSpec } from '../../../arch/services/catalogue/fixtures'
import { FIXTURE_CATALOGUE } from '../../../arch/services/catalogue/fixtures'
import { NETWORK_SYSTEM_LABELS } from '../../../arch/services/labels'
import { applyTypography } from '../../../i18n/typography'
import { SearchField } from '../../../kit/fields'
import { foldAccents } from '../../../model/materials/text'
import type { EditorProps } from '../../editorProps'
import { tArchPanels as t } from '../../texts/archPanels'
import './fixtures.css'
import { FIXTURE_ICONS } from './fixtureIcons'
import { withGlossary } from './glossary'

const GROUPS = [
  { system: 'electric', title: 'groupElectric', color: NETWORK_SYSTEM_LABELS.electric.color },
  { system: 'plumbing', title: 'groupPlumbing', color: NETWORK_SYSTEM_LABELS.cold.color },
] as const

export function FixturesPanel({ editor }: EditorProps) {
  const [search, setSearch] = useState('')
  const query = foldAccents(search.trim())
  const found = FIXTURE_CATALOGUE.filter(
    ({ label, kind }) => foldAccents(label).includes(query) || kind.includes(query),
  )
  return (
    <div className="panel-stack">
      <SearchField
        placeholder={t('searchPlaceholder')}
        aria-label={t('searchLabel')}
        value={search}
        onChange={(event) => setSearch(event.target.value)}
      />
      {!found.length && <p className="panel-note">{t('noMatch', { query: search })}</p>}
      {GROUPS.map(({ system, title, color }) => {
        const fixtures = found.filter((fixture) => fixture.system === system)
        if (!fixtures.length) return null
        return (
          <section key={system}>
            <h4 className="label-caps row fixture-group">
              <span className="color-dot" style={{ background: color }} />
              {t(title)}
            </h4>
            {fixtures.map((fixture) => (
              <FixtureButton key={fixture.kind} editor={editor} fixture={fixture} color={color} />
            ))}
          </section>
        )
      })}
    </div>
  )
}

function FixtureButton({ editor, fixture, color }: EditorProps & { fixture: FixtureSpec; color: string }) {
  const { kind, label, size, mountHeight } = fixture
  const Icon = FIXTURE_ICONS[kind]
  const centimetres = (metres: number) => Math.round(metres * 100)
  return (
    <button
      type="button"
      className="row fixture"
      title={withGlossary(label, t('placeHint'))}
      onClick={() => editor.insertFixture(kind)}
    >
      <span className="fixture-icon" style={{ color }}>
        <Icon size={17} />
      </span>
      <span className="fixture-text">
        {label}
        <small>
          {applyTypography(`${size.map(centimetres).join(' × ')} cm`)}
          {mountHeight > 0 && t('mountedAt', { cm: centimetres(mountHeight) })}
        </small>
      </span>
      <Plus size={15} className="fixture-plus" />
    </button>
  )
}
