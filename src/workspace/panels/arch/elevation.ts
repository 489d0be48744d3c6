/** Figures of the terrain as its panels write them. */
import { formatTwoDecimals, formatUiNumber } from '../../../i18n/format'
import { applyTypography } from '../../../i18n/typography'
import { isOfficialElevation } from '../../../site/terrain/report'
import { tArchPanels as t } from '../../texts/archPanels'

export const formatTenth = (value: number) => formatUiNumber(value, 1)

export const formatVolume = (volume: number) => `${formatTenth(volume)}\u00a0m³`

export const formatElevation = (level: number) => `${formatTwoDecimals(level)}\u00a0m`

/** Says from what the heights of this source count. */
export const elevationTitle = (source: string) =>
  applyTypography(t(isOfficialElevation(source) ? 'altOfficial' : 'altSource'))
