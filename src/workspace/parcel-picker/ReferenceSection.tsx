/** For those who know their plot by its number in the cadastre. */
import { useStore } from 'zustand'
import type { RegionInfo } from '../../../shared/geo'
import { applyTypography } from '../../i18n/typography'
import { Button } from '../../kit/Button'
import { Input } from '../../kit/fields'
import { formatSquareMetres, parcelDisplayArea } from './geography'
import { currentRegion } from './pickerState'
import type { ParcelPicker } from './pickerStore'
import { tPicker as t } from './texts'

interface SectionProps {
  picker: ParcelPicker
}

export function ReferenceSection({ picker }: SectionProps) {
  const region = useStore(picker, currentRegion)
  if (region === 'outside') return null
  if (region === 'france') return <FrenchReference picker={picker} />
  if (region.ref) return <RegionalReference picker={picker} region={region} search={region.ref} />
  return (
    <section>
      <h3 className="label-caps">{t('cadastreOf', { country: region.name })}</h3>
      <p className="panel-note">
        {applyTypography([region.pick && t('pickHint'), region.note].filter(Boolean).join(' '))}
      </p>
    </section>
  )
}

const PARTS = [
  { part: 'insee', label: 'insee', name: 'inseeAria', maxLength: 5 },
  { part: 'section', label: 'section', name: 'sectionAria', maxLength: 2 },
  { part: 'numero', label: 'number', name: 'numberAria', maxLength: 4 },
] as const

function FrenchReference({ picker }: SectionProps) {
  const reference = useStore(picker, (state) => state.reference)
  const candidates = useStore(picker, (state) => state.candidates)
  return (
    <section>
      <h3 className="label-caps">{t('cadastralRef')}</h3>
      <form
        className="terrain-reference terrain-reference--french"
        onSubmit={(event) => {
          event.preventDefault()
          void picker.findReference()
        }}
      >
        {PARTS.map(({ part, label, name, maxLength }) => (
          <Input
            key={part}
            value={reference[part]}
            placeholder={t(label)}
            aria-label={t(name)}
            title={part === 'insee' ? t('inseeTitle') : undefined}
            maxLength={maxLength}
            onChange={(event) => picker.typeReference(part, event.target.value)}
          />
        ))}
        <Button type="submit" disabled={PARTS.some(({ part }) => !reference[part])}>
          {t('add')}
        </Button>
      </form>
      {candidates.length > 0 && (
        <div className="terrain-candidates">
          <p className="panel-note">{t('newCommune')}</p>
          {candidates.map((parcel) => (
            <button
              key={parcel.id}
              type="button"
              className="row terrain-result"
              onClick={() => picker.chooseCandidate(parcel)}
            >
              <span>{parcel.label}</span>
              <span className="terrain-area">{formatSquareMetres(parcelDisplayArea(parcel))}</span>
            </button>
          ))}
        </div>
      )}
    </section>
  )
}

interface RegionalProps extends SectionProps {
  region: RegionInfo
  search: NonNullable<RegionInfo['ref']>
}

function RegionalReference({ picker, region, search: { placeholder, hint } }: RegionalProps) {
  const text = useStore(picker, (state) => state.regionalReference)
  return (
    <section>
      <h3 className="label-caps">{t('cadastralRefOf', { country: region.name })}</h3>
      <form
        className="terrain-reference"
        onSubmit={(event) => {
          event.preventDefault()
          void picker.findRegionalReference()
        }}
      >
        <Input
          value={text}
          placeholder={placeholder}
          aria-label={t('parcelRefAria')}
          title={hint}
          maxLength={40}
          onChange={(event) => picker.setState({ regionalReference: event.target.value })}
        />
        <Button type="submit" disabled={!text.trim()}>
          {t('add')}
        </Button>
      </form>
      <p className="panel-note">{applyTypography([hint, region.note].filter(Boolean).join(' · '))}</p>
    </section>
  )
}
