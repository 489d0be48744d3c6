/** What one chooses from in the community gallery, in the order in which it is listed. */

export const GALLERY_CATEGORIES = [
  'architecture',
  'mobilier',
  'cuisine-sdb',
  'exterieur',
  'vegetation',
  'vehicules',
  'personnages',
  'deco',
  'structure',
  'autre',
] as const

export const GALLERY_LICENSES = ['CC0', 'CC-BY', 'TAVELIN'] as const

export const GALLERY_REPORT_REASONS = ['inapproprie', 'copyright', 'casse', 'spam', 'autre'] as const
