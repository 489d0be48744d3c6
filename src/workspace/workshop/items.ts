/** Models as the gallery lists them. Strangers wrote them: each is checked here before anything shows it. */
import type { WorkshopItem } from '../../../shared/tavelin-api'
import { formatUiNumber } from '../../i18n/format'
import { asList, asNumber, asObject, asText } from '../../model/project/values'

/** Far more than anyone can publish; longer texts would hold up the page. */
const MAX_SHORT_TEXT = 200
const MAX_DESCRIPTION = 5000
const MAX_TAGS = 20

type Box = WorkshopItem['model']['bbox']

/** Null for what cannot be asked for: ids become part of an address. */
export function readWorkshopItem(value: unknown): WorkshopItem | null {
  const raw = asObject(value)
  const id = asText(raw?.id)
  if (!raw || !/^[\w-]{1,100}$/.test(id)) return null
  const stats = asObject(raw.stats)
  const model = asObject(raw.model)
  const bbox = asObject(model?.bbox)
  const status = asText(raw.status) as WorkshopItem['status'] & string // an unknown one has no badge
  const publishedAt = short(raw.publishedAt)
  return {
    id,
    title: short(raw.title),
    description: asText(raw.description).slice(0, MAX_DESCRIPTION),
    author: { name: short(asObject(raw.author)?.name) },
    stats: { likes: count(stats?.likes), downloads: count(stats?.downloads), views: count(stats?.views) },
    thumbnailUrl: short(raw.thumbnailUrl),
    category: short(raw.category),
    tags: asList(raw.tags).map(short).filter(Boolean).slice(0, MAX_TAGS),
    license: short(raw.license),
    model: { bbox: { min: point(bbox?.min), max: point(bbox?.max) }, faces: count(model?.faces) },
    createdAt: short(raw.createdAt),
    ...(publishedAt && { publishedAt }),
    likedByMe: raw.likedByMe === true,
    ...(status && { status }),
    featured: raw.featured === true,
    version: count(raw.version),
    rejectReason: asText(raw.rejectReason).slice(0, MAX_DESCRIPTION),
  }
}

export const readWorkshopItems = (value: unknown): WorkshopItem[] =>
  asList(value).flatMap((item) => readWorkshopItem(item) ?? [])

const short = (value: unknown) => asText(value).slice(0, MAX_SHORT_TEXT)
const count = (value: unknown) => Math.max(0, Math.round(asNumber(value)))

function point(value: unknown): Box['min'] {
  const [x, y, z] = asList(value)
  return [asNumber(x), asNumber(y), asNumber(z)]
}

/** "2,4 m × 60 cm × 75 cm" */
export const formatBoxDimensions = ({ min, max }: Box) =>
  max.map((end, axis) => formatSize(Math.abs(end - min[axis]!))).join(' × ')

const formatSize = (metres: number) =>
  metres >= 1 ? `${formatUiNumber(metres)} m` : `${formatUiNumber(metres * 100, 0)} cm`
