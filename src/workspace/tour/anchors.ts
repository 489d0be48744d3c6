/** Marks by which the editor's tour finds the controls it speaks of. */
const TOUR_ANCHORS = { ai: 'ai', presentation: 'presentation', save: 'save' } as const

export const tourAnchor = (anchor: keyof typeof TOUR_ANCHORS) => ({ 'data-tour': TOUR_ANCHORS[anchor] })
