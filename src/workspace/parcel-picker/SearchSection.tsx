import { MapPin, Search } from 'lucide-react'
import { useStore } from 'zustand'
import { applyTypography } from '../../i18n/typography'
import { IconButton } from '../../kit/Button'
import { Field, Input } from '../../kit/fields'
import type { PickerState } from './pickerState'
import type { ParcelPicker } from './pickerStore'
import { isSearchable } from './placeSearch'
import { tPicker as t } from './texts'

export function SearchSection({ picker }: { picker: ParcelPicker }) {
  const state = useStore(picker)
  const { searchText } = state
  return (
    <section className="terrain-search">
      <Field label={t('searchLabel')}>
        <span className="terrain-search-field">
          <Input
            value={searchText}
            placeholder={t('searchPlaceholder')}
            aria-label={t('searchAria')}
            title={t('searchTitle')}
            onChange={(event) => picker.typeSearch(event.target.value)}
            onKeyDown={(event) => {
              if (event.key === 'Enter' && !event.nativeEvent.isComposing) picker.submitSearch()
            }}
          />
          <IconButton
            label={t('searchButton')}
            disabled={!isSearchable(searchText)}
            onClick={picker.submitSearch}
          >
            <Search />
          </IconButton>
        </span>
      </Field>
      <Results picker={picker} state={state} />
    </section>
  )
}

function Results({ picker, state }: { picker: ParcelPicker; state: PickerState }) {
  const { results, searching, searchError, lastSearch, searchText } = state
  const isAnswered = lastSearch !== null && lastSearch.text === searchText.trim()
  if (!results.length && !searching && !searchError && !isAnswered) return null
  const message = results.length
    ? null
    : searching
      ? t('searching')
      : (searchError ?? t(lastSearch?.world ? 'noPlace' : 'noAddressFr'))
  return (
    <div className="card terrain-results">
      {results.map((place) => (
        <button
          key={`${place.label} ${place.lon} ${place.lat}`}
          type="button"
          className="row terrain-result"
          onClick={() => picker.choosePlace(place)}
        >
          <MapPin size={14} className="icon--muted" aria-hidden />
          <span>{place.label}</span>
        </button>
      ))}
      {message && (
        <p role="status" className={searchError && !searching ? 'field-error' : 'panel-note'}>
          {applyTypography(message)}
        </p>
      )}
      {results.some(({ osm }) => osm) && <p className="panel-note">{t('osmResults')}</p>}
    </div>
  )
}
