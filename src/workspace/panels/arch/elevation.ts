/** Figures of the terrain as its panels write them. */
import { formatQuantity, formatTwoDecimals, formatUiNumber } from '../../../i18n/format'
import { isOfficialElevation } from '../../../site/terrain/report'
import { tArchPanels as t } from '../../texts/archPanels'

export const formatTenth = (value: number) => formatUiNumber(value, 1)

export const formatVolume = (volume: number) => formatQuantity(volume, 'm³')

export const formatElevation = (level: number) => `${formatTwoDecimals(level)}\u00a0m`

/** Says from what the heights of this source count. */
export const elevationTitle = (source: string) => t(isOfficialElevation(source) ? 'altOfficial' : 'altSource')
