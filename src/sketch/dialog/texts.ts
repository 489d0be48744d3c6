import { tSketchCuts } from '../../arch/sketch/texts/cuts'
import { tSketch } from '../../arch/sketch/texts/sketch'
import { applyTypography } from '../../i18n/typography'

/** The texts of the sketch as they are shown. */
export const t = (...message: Parameters<typeof tSketch>) => applyTypography(tSketch(...message))

export const tCuts = (...message: Parameters<typeof tSketchCuts>) => applyTypography(tSketchCuts(...message))
