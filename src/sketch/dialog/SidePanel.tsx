/** Beside the sheet: the selected room, the house, the checks, and the button that builds it. */
import { Hammer } from 'lucide-react'
import { Fragment, type RefObject, useDeferredValue } from 'react'
import { ROOF_STYLE_LABELS } from '../../arch/services/labels'
import { isIndoors, livedInRooms, partsOf, roomsOnLevel } from '../../arch/sketch/rooms'
import type { Sketch, SketchCheck } from '../../arch/sketch/types'
import { rectHeight, rectsBounds, rectWidth } from '../../geometry/plan/rects'
import { localizeName } from '../../i18n/names/localizeName'
import { quoteName } from '../../i18n/quoteName'
import { watchLanguage } from '../../i18n/watchLanguage'
import { Button } from '../../kit/Button'
import { formatShortcut } from '../../kit/shortcut'
import { formatRoomArea, formatWidthAndDepth } from '../measures'
import { buildSketchHouse } from './build'
import { ChecksSection } from './ChecksSection'
import { CornerCutsPanel } from './CornerCutsPanel'
import { HouseSection, styleLabel } from './HouseSection'
import { SketchRoomPanel } from './SketchRoomPanel'
import { type SketchSession, selectedRoom, useSketchSession } from './session'
import { t } from './texts'

interface SidePanelProps {
  session: SketchSession
  nameRef: RefObject<HTMLInputElement | null>
  onBuilt: () => void
}

export function SidePanel({ session, nameRef, onBuilt }: SidePanelProps) {
  watchLanguage()
  const room = useSketchSession(session, selectedRoom)
  // The sheet shows an edit at once; its checks lay out a whole house and follow.
  const sketch = useDeferredValue(useSketchSession(session, (state) => state.checked))
  const check = session.check(sketch)
  return (
    <aside className="sketch-panel">
      <div className="sketch-panel-content">
        {room ? (
          <Fragment key={room.id}>
            <SketchRoomPanel session={session} room={room} nameRef={nameRef} />
            <CornerCutsPanel session={session} room={room} />
          </Fragment>
        ) : (
          <p className="panel-note sketch-section">{t('roomPanelHint')}</p>
        )}
        <HouseSection session={session} />
        <AreasSection sketch={sketch} check={check} />
      </div>
      <ChecksSection session={session} check={check} />
      <BuildFooter session={session} isReady={check.ready} onBuilt={onBuilt} />
    </aside>
  )
}

interface BuildFooterProps {
  session: SketchSession
  isReady: boolean
  onBuilt: () => void
}

function BuildFooter({ session, isReady, onBuilt }: BuildFooterProps) {
  const replace = useSketchSession(session, (state) => state.replace)
  const isBuilding = useSketchSession(session, (state) => state.isBuilding)
  const replaced = replace && session.editor.houseProgramOf(replace)
  return (
    <footer className="sketch-build">
      <Button
        variant="primary"
        icon={<Hammer />}
        disabled={!isReady}
        loading={isBuilding}
        onClick={() => buildSketchHouse(session, onBuilt)}
      >
        <span className="truncate">
          {replaced ? t('rebuild', { name: quoteName(localizeName(replaced.name)) }) : t('build')}
        </span>
      </Button>
      {replaced && (
        <button type="button" className="link-button" onClick={() => session.setReplace(null)}>
          {t('buildBeside')}
        </button>
      )}
      <p className="panel-note">{isReady ? t('undoHint', { key: formatShortcut('⌘Z') }) : t('fixRed')}</p>
    </footer>
  )
}

/** Key figures of the drawn house. */
function AreasSection({ sketch, check }: { sketch: Sketch; check: SketchCheck }) {
  const bounds = rectsBounds(partsOf(roomsOnLevel(sketch, 0).filter(isIndoors)))
  const tiles = [
    {
      key: 'habitable',
      value: check.habitable ? formatRoomArea(check.habitable) : '—',
      hint: t('habitableHint'),
    },
    { key: 'footprint', value: bounds ? formatWidthAndDepth(rectWidth(bounds), rectHeight(bounds)) : '—' },
    { key: 'rooms', value: String(livedInRooms(sketch).length) },
    { key: 'style', value: `${styleLabel(sketch.style)} · ${ROOF_STYLE_LABELS[sketch.style.roof]}` },
  ] as const
  return (
    <section className="sketch-section">
      <h3 className="label-caps">{t('areas')}</h3>
      <dl className="sketch-tiles">
        {tiles.map((tile) => (
          <div key={tile.key} className="card" title={'hint' in tile ? tile.hint : undefined}>
            <dt>{t(tile.key)}</dt>
            <dd>{tile.value}</dd>
          </div>
        ))}
      </dl>
    </section>
  )
}
