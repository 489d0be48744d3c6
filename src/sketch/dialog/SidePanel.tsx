/** Beside the sheet: the selected room, the house, the checks, and the button that builds it. */
import { Hammer } from 'lucide-react'
import { type RefObject, useDeferredValue } from 'react'
import { removeCornerCut, setCornerCut } from '../../arch/sketch/cornerCuts'
import { removeSketchRoomPart } from '../../arch/sketch/edits'
import type { SketchRoom } from '../../arch/sketch/types'
import { localizeName } from '../../i18n/names/localizeName'
import { quoteName } from '../../i18n/quoteName'
import { watchLanguage } from '../../i18n/watchLanguage'
import { Button } from '../../kit/Button'
import { formatShortcut } from '../../kit/shortcut'
import { AreasSection } from './AreasSection'
import { buildSketchHouse } from './build'
import { ChecksSection } from './ChecksSection'
import { CornerCutsPanel } from './CornerCutsPanel'
import { HouseSection } from './HouseSection'
import { deleteRoom, duplicateRoom, renameRoom, resizeRoom, setRoomLevel, setRoomUsage } from './roomEdits'
import { SketchRoomPanel } from './SketchRoomPanel'
import { type SketchSession, selectedRoom, useSketchSession, useTakenAreas } from './session'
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
          <RoomSections key={room.id} session={session} room={room} nameRef={nameRef} />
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

interface RoomSectionsProps extends Omit<SidePanelProps, 'onBuilt'> {
  room: SketchRoom
}

function RoomSections({ session, room, nameRef }: RoomSectionsProps) {
  const isDrawingPart = useSketchSession(session, (state) => state.tool === 'part')
  const taken = useTakenAreas(session).get(room.id) ?? 0
  return (
    <>
      <SketchRoomPanel
        room={room}
        taken={taken}
        nameRef={nameRef}
        onRename={(name) => renameRoom(session, room, name)}
        onUsage={(key) => setRoomUsage(session, room, key)}
        onSize={(width, depth) => resizeRoom(session, room, width, depth)}
        onLevel={(level) => setRoomLevel(session, room, level)}
        onDuplicate={() => duplicateRoom(session, room)}
        onDelete={() => deleteRoom(session, room)}
        onPart={() => session.setTool(isDrawingPart ? 'select' : 'part')}
        partMode={isDrawingPart}
        onRemovePart={(part) => session.commit(removeSketchRoomPart(session.sketch, room.id, part))}
      />
      <CornerCutsPanel
        room={room}
        onSet={(part, corner, x, y) => {
          const cut = setCornerCut(session.sketch, room.id, part, corner, x, y)
          if (cut === session.sketch) return false
          session.commit(cut, { select: room.id })
          return true
        }}
        onRemove={(part, corner) =>
          session.commit(removeCornerCut(session.sketch, room.id, part, corner), { select: room.id })
        }
      />
    </>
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
