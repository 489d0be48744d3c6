/** The trades of the quantity take-off, in report order. Their French names are its keys. */
export const TRADE_LOTS = [
  'Terrassement / VRD',
  'Gros œuvre / maçonnerie',
  'Charpente / couverture',
  'Menuiseries extérieures',
  'Menuiseries intérieures',
  'Plâtrerie / isolation',
  'Électricité',
  'Plomberie / sanitaire',
  'Carrelage / faïence',
  'Revêtements de sol',
  'Peinture',
] as const

export type TradeLot = (typeof TRADE_LOTS)[number]
