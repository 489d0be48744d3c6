import type { KmlResult } from '../../../../shared/geo'
import { tGeo } from '../../locales/geo'
import { parseKml } from './parseKml'
import { unzip } from './zip'

const ZIP_SIGNATURE = 0x04034b50
const DOCUMENT_TAG = /<(?:[\w-]+:)?(?:kml|Placemark|Document)\b/i

/** A KML document, or a KMZ archive that holds one. The name tells an archive too damaged to show it itself. */
export function readKmlFile(bytes: Buffer, fileName: string): KmlResult {
  if (!bytes.toString('utf8', 0, 4096).trim()) throw new Error(tGeo('kmlEmpty'))
  const isArchive = (bytes.length >= 4 && bytes.readUInt32LE(0) === ZIP_SIGNATURE) || /\.kmz$/i.test(fileName)
  const text = (isArchive ? documentIn(bytes) : bytes).toString('utf8')
  if (!DOCUMENT_TAG.test(text)) throw new Error(tGeo('notKml'))
  return parseKml(text)
}

function documentIn(archive: Buffer): Buffer {
  const documents = unzip(archive, (name) => /\.kml$/i.test(name))
  const [first] = documents.values()
  const document = documents.get('doc.kml') ?? first
  if (!document) throw new Error(tGeo('kmzNoKml'))
  return document
}
