/** Marks by which the editor's tour finds the controls it speaks of. */
const TOUR_ANCHORS = { ai: 'ai', presentation: 'presentation', save: 'save' } as const

export type TourAnchor = keyof typeof TOUR_ANCHORS

export const tourAnchor = (anchor: TourAnchor) => ({ 'data-tour': TOUR_ANCHORS[anchor] })

export const findTourAnchor = (anchor: TourAnchor) =>
  document.querySelector<HTMLElement>(`[data-tour="${TOUR_ANCHORS[anchor]}"]`)

export const findAiBox = () => document.querySelector<HTMLElement>('[data-ai-box]')
