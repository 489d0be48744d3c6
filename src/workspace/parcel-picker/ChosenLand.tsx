/** The parcels that make the terrain, and how much of what is around them comes along. */

import { Globe, TriangleAlert, X } from 'lucide-react'
import { useStore } from 'zustand'
import type { ParcelRecord } from '../../../shared/geo'
import { EARTH_VIEWER } from '../../../shared/geodataHosts'
import { findBridge } from '../../bridge/bridge'
import { formatQuantity } from '../../i18n/format'
import { Button, IconButton } from '../../kit/Button'
import { ErrorBanner, Notice } from '../../kit/feedback'
import { Segmented, Switch } from '../../kit/fields'
import { formatSquareMetres, parcelDisplayArea } from './geography'
import { checkSize, type SizeFault } from './landRules'
import { SURROUNDINGS, ZONE_SIZES } from './pickerState'
import type { ParcelPicker } from './pickerStore'
import { tPicker as t } from './texts'

interface SectionProps {
  picker: ParcelPicker
}

const inMetres = <Value extends string>(sizes: readonly Value[]) =>
  sizes.map((value) => ({ value, label: formatQuantity(Number(value), 'm') }))

export function ChosenLand({ picker }: SectionProps) {
  const state = useStore(picker)
  const { selection, zoneCentre, surroundings } = state
  const fault = checkSize(selection, Number(surroundings))
  const area = selection.reduce((sum, parcel) => sum + parcelDisplayArea(parcel), 0)
  return (
    <>
      <OtherWays picker={picker} />
      <section className="terrain-chosen">
        <h3 className="label-caps">
          {t('chosen')}
          {selection.length > 0 && <span className="terrain-area">{formatSquareMetres(area)}</span>}
        </h3>
        {selection.length > 0 && (
          <div className="terrain-parcels">
            {selection.map((parcel) => (
              <ChosenParcel
                key={parcel.id}
                parcel={parcel}
                fault={fault}
                onRemove={() => picker.remove(parcel.id)}
              />
            ))}
          </div>
        )}
        {!selection.length && !zoneCentre && <p className="panel-note">{t('emptyHint')}</p>}
        {!selection.length && zoneCentre && (
          <>
            <p className="panel-note">{t(state.error ? 'zoneAround' : 'noParcelHere')}</p>
            <Segmented
              aria-label={t('zoneAround')}
              value={state.zoneSize}
              onChange={(zoneSize) => picker.setState({ zoneSize })}
              options={inMetres(ZONE_SIZES)}
            />
          </>
        )}
      </section>
      <Surroundings picker={picker} fault={fault} />
    </>
  )
}

function OtherWays({ picker }: SectionProps) {
  function viewIn3d() {
    const { lat, lon } = picker.getState().view
    const place = `${lat.toFixed(6)},${lon.toFixed(6)}`
    void findBridge()?.app.openExternal(`${EARTH_VIEWER}/web/@${place},200a,350d,35y,0h,55t,0r`)
  }
  return (
    <div className="panel-buttons">
      <Button size="sm" onClick={picker.importKml}>
        {t('kml')}
      </Button>
      <Button size="sm" variant="ghost" icon={<Globe />} onClick={viewIn3d}>
        {t('view3d')}
      </Button>
    </div>
  )
}

interface ParcelProps {
  parcel: ParcelRecord
  fault: SizeFault | null
  onRemove: () => void
}

function ChosenParcel({ parcel, fault, onRemove }: ParcelProps) {
  const isTooMuch = fault?.parcelIds.has(parcel.id) ?? false
  return (
    <div className="row terrain-parcel" data-too-much={isTooMuch || undefined}>
      <span className="terrain-swatch" />
      <span className="terrain-parcel-text">
        <span>{parcel.label}</span>
        <span className="panel-note">
          {formatSquareMetres(parcelDisplayArea(parcel))}
          {parcel.area !== null && t('fromCadastre')}
          {isTooMuch && t('toRemove')}
        </span>
      </span>
      <IconButton label={t('remove')} onClick={onRemove}>
        <X />
      </IconButton>
    </div>
  )
}

function Surroundings({ picker, fault }: SectionProps & { fault: SizeFault | null }) {
  const { selection, surroundings, photo, info, error } = useStore(picker)
  return (
    <section className="terrain-surroundings">
      {selection.length > 0 && (
        <div>
          <h3 className="label-caps">{t('surroundings')}</h3>
          <Segmented
            aria-label={t('surroundings')}
            value={surroundings}
            onChange={(next) => picker.setState({ surroundings: next })}
            options={inMetres(SURROUNDINGS)}
          />
        </div>
      )}
      <Switch
        checked={photo}
        onChange={(next) => picker.setState({ photo: next })}
        label={t('photoToggle')}
      />
      {!photo && <p className="panel-note">{t('photoOff')}</p>}
      {fault ? (
        <Notice tone="warn" Icon={TriangleAlert} role="status">
          <p>{fault.message}</p>
        </Notice>
      ) : (
        info && (
          <p role="status" className="panel-note">
            {info}
          </p>
        )
      )}
      {error && <ErrorBanner message={error} />}
    </section>
  )
}
