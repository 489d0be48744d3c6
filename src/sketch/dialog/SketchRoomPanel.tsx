/** The selected room: name, usage, size, level and parts. */
import { X } from 'lucide-react'
import type { RefObject } from 'react'
import {
  catalogueEntryOfRoom,
  type RoomKindKey,
  SKETCH_ROOM_CATALOGUE,
  SKETCH_USAGE_COLORS,
} from '../../arch/sketch/roomKinds'
import { isLivedIn, roomArea } from '../../arch/sketch/rooms'
import type { SketchLevel, SketchRoom } from '../../arch/sketch/types'
import { rectHeight, rectWidth } from '../../geometry/plan/rects'
import { localizeName } from '../../i18n/names/localizeName'
import { Button, IconButton } from '../../kit/Button'
import { Segmented, Select } from '../../kit/fields'
import { formatShortcut } from '../../kit/shortcut'
import { formatMetres, formatRoomArea } from '../measures'
import { NameInput, RoomSizeInput } from './lengthInputs'
import { t } from './texts'

interface SketchRoomPanelProps {
  room: SketchRoom
  taken: number // square metres that will be no floor
  nameRef: RefObject<HTMLInputElement | null>
  onRename: (text: string) => void
  onUsage: (key: RoomKindKey) => void
  onSize: (width: number, depth: number) => void
  onLevel: (level: SketchLevel) => void
  onDuplicate: () => void
  onDelete: () => void
  onPart: () => void
  partMode: boolean
  onRemovePart: (part: number) => void
}

export function SketchRoomPanel({ room, taken, nameRef, partMode, ...on }: SketchRoomPanelProps) {
  const { rects, usage, dims } = room
  const [width, depth] = [rectWidth(rects[0]!), rectHeight(rects[0]!)]
  return (
    <section className="sketch-section">
      <div className="sketch-room-name">
        <span className="sketch-swatch" style={{ background: SKETCH_USAGE_COLORS[usage] }} />
        <NameInput
          ref={nameRef}
          value={localizeName(room.name)}
          onChange={on.onRename}
          aria-label={t('roomNameAria')}
          maxLength={40}
        />
      </div>
      <div className="panel-row">
        {t('usage')}
        <Select
          value={catalogueEntryOfRoom(room).key}
          onChange={on.onUsage}
          options={SKETCH_ROOM_CATALOGUE.map(({ key }) => ({ value: key, label: t(`room.${key}`) }))}
          aria-label={t('usageAria')}
        />
      </div>
      {rects.length === 1 && (
        <div className="panel-row">
          {t('dims')}
          <span className="panel-row-end">
            <RoomSizeInput label={t('width')} value={width} onChange={(next) => on.onSize(next, depth)} />×
            <RoomSizeInput label={t('depth')} value={depth} onChange={(next) => on.onSize(width, next)} />m
          </span>
        </div>
      )}
      <div className="panel-row">
        {t('area')}
        <span className="panel-row-end">
          {formatRoomArea(roomArea(room) - taken)}
          {dims && t('readDims', { dims })}
        </span>
      </div>
      {isLivedIn(room) && (
        <div className="panel-row">
          {t('level')}
          <Segmented
            size="sm"
            value={room.level === 1 ? 'upper' : 'ground'}
            onChange={(value) => on.onLevel(value === 'upper' ? 1 : 0)}
            options={[
              { value: 'ground', label: t('levelGroundShort') },
              { value: 'upper', label: t('levelUpper') },
            ]}
          />
        </div>
      )}
      {rects.length > 1 &&
        rects.map((rect, part) => {
          const size = { w: formatMetres(rectWidth(rect)), h: formatMetres(rectHeight(rect)) }
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: the index is the part's name
            <div key={part} className="panel-row">
              {t('part', { n: part + 1, ...size })}
              <IconButton label={t('removePart', { n: part + 1 })} onClick={() => on.onRemovePart(part)}>
                <X />
              </IconButton>
            </div>
          )
        })}
      <div className="chips sketch-room-buttons">
        <Button size="sm" title={t('duplicateTitle', { key: formatShortcut('⌘D') })} onClick={on.onDuplicate}>
          {t('duplicate')}
        </Button>
        {isLivedIn(room) && (
          <Button
            size="sm"
            variant={partMode ? 'primary' : 'secondary'}
            title={t('partTitle')}
            onClick={on.onPart}
          >
            {t(partMode ? 'partDrawing' : 'lShape')}
          </Button>
        )}
        <Button size="sm" variant="danger" title={formatShortcut(t('deleteTitle'))} onClick={on.onDelete}>
          {t('delete')}
        </Button>
      </div>
    </section>
  )
}
