/** Lengths and areas as sheets, panels and previews write them. */
import { formatUiNumber } from '../i18n/format'
import { applyTypography } from '../i18n/typography'

export const formatMetres = (length: number) => applyTypography(`${formatUiNumber(length, 2)} m`)

export const formatRoomArea = (area: number) => applyTypography(`${formatUiNumber(area, 1)} m²`)

/** "4 m × 3,5 m" */
export const formatWidthAndDepth = (width: number, depth: number) =>
  applyTypography(`${formatUiNumber(width, 2)} m × ${formatUiNumber(depth, 2)} m`)
