import { expect, test, vi } from 'vitest'
import type { GeoBox, LonLat } from '../../../shared/geo'
import { localFrame, toLonLat } from '../../../shared/localFrame'
import { heightAt, plotsIn } from '../../../tests/geodata/landscape'
import { fetchGeodata } from '../../../tests/geodata/server'
import { runCancellable } from '../cancellation'
import { type Network, withNetwork } from '../geo/network'
import { demElevations } from './demElevations'
import { belgianNames } from './enrich/belgium'
import { fetchJson, fetchText, ogcError } from './http'
import { wmsPhoto } from './mapImage'
import { PROVIDERS, providerById } from './providers'
import { parcelByProviderRef, parcelsIn, providerParcelAt } from './queries'
import { regions } from './regions'

const quickly = <T>(fetch: Network['fetch'], job: () => T) =>
  withNetwork({ fetch, wait: async () => {} }, job)
const answering = (body: string | Uint8Array<ArrayBuffer>, type = 'text/xml') =>
  vi.fn<Network['fetch']>(async () => new Response(body, { headers: { 'Content-Type': type } }))

test('the picker learns what each territory offers', () => {
  const all = regions()
  const [france, , , spain] = all
  expect(all).toHaveLength(24)
  expect(france).toMatchObject({ id: 'fr', pick: true, vector: false, relief: 'IGN RGE ALTI® (1 m)' })
  expect(spain).toMatchObject({ name: 'Espagne', vector: true, ref: { placeholder: '0245708VK4704C' } })
  expect(all.find(({ id }) => id === 'ch')).toMatchObject({
    cadastre: null,
    pick: false,
    photo: { kind: 'wms' },
  })
  expect(all.find(({ id }) => id === 'at')).toMatchObject({
    vector: false,
    pick: true,
    photo: { kind: 'xyz' },
  })
})

const middleOf = ([a, , c]: LonLat[]): LonLat => [(a![0] + c![0]) / 2, (a![1] + c![1]) / 2]
const plotNear = (lon: number, lat: number) => plotsIn({ w: lon, s: lat, e: lon + 0.01, n: lat + 0.01 })[0]!

for (const provider of PROVIDERS.filter(({ parcels }) => parcels)) {
  test(`the parcel under a point, from the services of ${provider.id}`, async () => {
    const { ring } = plotNear(provider.sample.lon, provider.sample.lat)
    const parcel = await quickly(fetchGeodata, () => providerParcelAt(provider, ...middleOf(ring)))
    expect(parcel?.rings[0]?.[0]?.[0]).toBeCloseTo(ring[0]![0], 6)
    expect(parcel?.rings[0]?.[0]?.[1]).toBeCloseTo(ring[0]![1], 6)

    if (!provider.parcels?.ref) return
    const reference = provider.id === 'nl' ? parcel!.label.replace(' — ', ' ') : parcel!.numero
    const found = await quickly(fetchGeodata, () => parcelByProviderRef(provider.id, reference))
    expect(found).toEqual([parcel])
  })
}

const report = (text: string) =>
  `<ExceptionReport><Exception exceptionCode="OperationProcessingFailed"><ExceptionText>${text}</ExceptionText></Exception></ExceptionReport>`
const REPORTS = [
  { text: 'No records founded for BBOX and SRS provided', parcels: [] },
  { text: 'No se ha encontrado la parcela 0245708VK4704C para el huso 4326', parcels: [] },
  { text: 'Timeout expired', parcels: 'Le cadastre (Espagne) a refusé la demande' },
]
for (const { text, parcels } of REPORTS) {
  test(`Spanish report: ${text}`, async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    const found = quickly(answering(report(text)), () => parcelByProviderRef('es', '0245708VK4704C'))
    if (typeof parcels === 'string') await expect(found).rejects.toThrow(parcels)
    else expect(await found).toEqual(parcels)
  })
}

test('a page about maintenance is never "no parcel"', async () => {
  for (const provider of PROVIDERS.filter(({ parcels }) => parcels)) {
    const page =
      provider.parcels?.format === 'json' ? '{"status":"maintenance"}' : '<html>Mantenimiento</html>'
    const { lon, lat } = provider.sample
    const asked = quickly(answering(page), () => providerParcelAt(provider, lon, lat))
    await expect(asked, provider.id).rejects.toThrow('Réponse illisible')
  }
})

test('a map server that reports a fault as a success has no say on what lies there', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const fetch = answering('{"error":{"code":500,"message":"Unable to complete operation."}}')
  const asked = quickly(fetch, () => providerParcelAt(providerById('be')!, 4.867, 50.4669))
  await expect(asked).rejects.toThrow('Le cadastre (Belgique) a refusé')
})

test('outlines are asked for only when the map shows a neighbourhood', async () => {
  const fetch = answering('{"features":[]}')
  const around = (width: number): GeoBox => ({ w: 5, s: 50, e: 5 + width, n: 50.001 })
  expect(await quickly(fetch, () => parcelsIn('be', around(0.012)))).toEqual([])
  expect(await quickly(fetch, () => parcelsIn('at', around(0.001)))).toEqual([])
  expect(fetch).not.toHaveBeenCalled()
  await quickly(fetch, () => parcelsIn('be', around(0.001)))
  expect(fetch).toHaveBeenCalledOnce()
})

test('a reference that cannot be searched for', async () => {
  await expect(parcelByProviderRef('it', 'x')).rejects.toThrow('indisponible dans ce pays')
  await expect(parcelByProviderRef('ee', 'x')).rejects.toThrow('(ex. 78401:102:0140)')
})

test('Belgian names: one look-up a division, again after a failure, any key is safe in a filter', async () => {
  const fetch = vi.fn<Network['fetch']>(async (url) => {
    const attributes = url.includes('/5/') ? { AdMuKey: "9'2", NameDUT: 'GENT 3 AFD' } : { NameDUT: 'Gent' }
    return Response.json({ features: [{ attributes }] })
  })
  const down = async () => new Response('', { status: 500 })
  expect(await quickly(down, () => belgianNames('44803'))).toEqual({ commune: '', division: '' })
  const names = quickly(fetch, () => Promise.all([belgianNames('44803'), belgianNames('44803')]))
  expect(await names).toEqual(Array(2).fill({ commune: 'Gent', division: '3' }))
  expect(fetch).toHaveBeenCalledTimes(2)
  expect(fetch.mock.calls[1]?.[0]).toContain("where=AdMuKey%3D'9''2'&")
})

test('a cancelled job ends as such at any request, also where a failure would be forgiven', async () => {
  const [belgium, spain] = [providerById('be')!, providerById('es')!]
  const nodes: LonLat[] = [
    [-3.7, 40.4],
    [-3.6, 40.5],
  ]
  const jobs = [
    { requests: 3, run: () => providerParcelAt(belgium, ...middleOf(plotNear(4.45, 50.65).ring)) },
    { requests: 2, run: () => providerParcelAt(spain, ...middleOf(plotNear(-3.7, 40.45).ring)) },
    { requests: 1, run: () => demElevations(spain.dem!, nodes) },
    { requests: 1, run: () => wmsPhoto(spain.photo!, -3.71, 40.41, -3.7, 40.42, 640, 480) },
  ]
  for (const { requests, run } of jobs) {
    for (let last = 1; last <= requests; last++) {
      const cancelling = new AbortController()
      let count = 0
      const fetch: Network['fetch'] = async (url, init) => {
        if (++count === last) cancelling.abort()
        init.signal?.throwIfAborted()
        return fetchGeodata(url)
      }
      const job = quickly(fetch, () => runCancellable(cancelling.signal, async () => run()))
      await expect(job).rejects.toMatchObject({ code: 'CANCELLED' })
      expect(count).toBe(last)
    }
  }
})

test('heights of a grid', async () => {
  for (const { dem, sample } of PROVIDERS.filter(({ dem }) => dem)) {
    const frame = localFrame(sample.lon, sample.lat)
    const nodes = Array.from({ length: 61 * 61 }, (_, i) =>
      toLonLat(frame, (i % 61) - 30, Math.floor(i / 61) - 30),
    )
    const heights = await quickly(fetchGeodata, () => demElevations(dem!, nodes))
    const faults = heights.map((height, i) => Math.abs(height - heightAt(...nodes[i]!)))
    expect(Math.max(...faults)).toBeLessThan(0.05)
  }
})

const PHOTOS = [
  { name: 'a photograph', size: 4000, type: 'image/jpeg; x=1', start: 'data:image/jpeg;base64,AAAA' },
  { name: 'a uniform picture outside the coverage', size: 3999, type: 'image/jpeg', start: null },
  { name: 'a report', size: 5000, type: 'text/xml', start: null },
]
for (const { name, size, type, start } of PHOTOS) {
  test(`photo: ${name}`, async () => {
    const fetch = answering(new Uint8Array(size), type)
    const photo = await quickly(fetch, () =>
      wmsPhoto(providerById('ch')!.photo!, 8.5, 47.3, 8.6, 47.4, 640, 480),
    )
    expect(photo?.slice(0, start?.length) ?? null).toBe(start)
    expect(fetch.mock.calls[0]?.[0]).toBe(
      'https://wms.geo.admin.ch/?SERVICE=WMS&VERSION=1.3.0&REQUEST=GetMap&LAYERS=ch.swisstopo.swissimage&STYLES=&CRS=EPSG:3857&BBOX=946215.67,5991179.92,957347.62,6007610.41&WIDTH=640&HEIGHT=480&FORMAT=image%2Fjpeg',
    )
  })
}

test('texts of old services, and what is no JSON', async () => {
  const latin1 = (head: string) => new Uint8Array(Buffer.from(`<?xml ${head}?><nm>ALCORCÓN</nm>`, 'latin1'))
  expect(await quickly(answering(latin1("encoding='iso-8859-1'")), () => fetchText('https://a'))).toContain(
    'CÓN',
  )
  expect(await quickly(answering(latin1('')), () => fetchText('https://a'))).not.toContain('CÓN')
  await expect(quickly(answering('<html>'), () => fetchJson('https://a'))).rejects.toThrow(
    'Réponse illisible',
  )
})

const EXCEPTIONS = [
  { xml: report(' Wrong\n  box '), error: 'Wrong box' },
  { xml: '<ServiceExceptionReport><ServiceException><![CDATA[a]]></ServiceException>', error: 'a' },
  { xml: '<ows:ExceptionReport version="2.0.0"/>', error: 'erreur du service' },
  { xml: '<wfs:FeatureCollection/>', error: null },
  { xml: ' '.repeat(2000) + report('late'), error: null },
]
test('exception reports', () => {
  expect(EXCEPTIONS.map(({ xml }) => ogcError(xml))).toEqual(EXCEPTIONS.map(({ error }) => error))
})
