import { expect, test } from 'vitest'
import type { ParcelRecord } from '../../../shared/geo'
import { regionAt } from '../../../shared/regions'
import { REGIONS, territoryOf } from './territory'

/** The large German cities and towns beside borders, each with its longitude and latitude. */
const TOWNS = {
  fr: `
    Saint-Denis 55.45 -20.88, Les Abymes -61.51 16.27, Sarreguemines 7.07 49.11, Strasbourg 7.75 48.58,
    Roubaix 3.17 50.69, Thonon-les-Bains 6.48 46.37, Menton 7.5 43.78`,
  nl: 'Enschede 6.9 52.22, Maastricht 5.69 50.85, Delfzijl 6.92 53.33',
  be: 'Menen 3.12 50.8, Mouscron 3.21 50.74, Arlon 5.82 49.68',
  es: 'Badajoz -6.97 38.88, Irun -1.79 43.34',
  cz: 'Český Těšín 18.626 49.746, Břeclav 16.88 48.76',
  it: 'Gorizia 13.62 45.94, Trieste 13.78 45.65, Como 9.08 45.81',
  at: 'Salzburg 13.04 47.8, Braunau am Inn 13.04 48.26',
  si: 'Nova Gorica 13.65 45.96',
  ee: 'Narva 28.19 59.38',
  lu: 'Luxembourg 6.13 49.61, Esch-sur-Alzette 5.98 49.5',
  ch: 'Genève 6.15 46.2, Basel 7.57 47.56, Lugano 8.96 46.01, Schaffhausen 8.63 47.7',
  'de-nw': `
    Wuppertal 7.15 51.26, Witten 7.35 51.44, Solingen 7.08 51.17, Siegen 8.02 50.87, Remscheid 7.19 51.18,
    Recklinghausen 7.2 51.61, Paderborn 8.75 51.72, Oberhausen 6.86 51.48, Neuss 6.69 51.2,
    Münster 7.63 51.96, Mülheim 6.88 51.43, Mönchengladbach 6.44 51.19, Moers 6.63 51.45,
    Leverkusen 6.98 51.03, Krefeld 6.55 51.34, Köln 6.95 50.93, Herne 7.23 51.54, Hamm 7.82 51.68,
    Hagen 7.47 51.36, Gelsenkirchen 7.1 51.51, Essen 7.01 51.46, Düsseldorf 6.78 51.22,
    Duisburg 6.77 51.43, Dortmund 7.47 51.51, Bottrop 6.93 51.52, Bonn 7.1 50.73, Bochum 7.22 51.48,
    Bielefeld 8.53 52.03, Bergisch Gladbach 7.13 50.99, Aachen 6.08 50.78, Gütersloh 8.38 51.91,
    Minden 8.91 52.29, Bocholt 6.62 51.84, Gronau 7.02 52.21, Königswinter 7.19 50.68`,
  'de-be': 'Berlin 13.41 52.52',
  'de-bb': 'Potsdam 13.07 52.4, Cottbus 14.33 51.76, Falkensee 13.09 52.56',
  'de-hh': 'Hamburg 9.99 53.55',
  'de-sn': `
    Leipzig 12.37 51.34, Dresden 13.74 51.05, Chemnitz 12.93 50.84, Görlitz 14.99 51.16,
    Plauen 12.14 50.5, Zittau 14.81 50.9`,
  'de-th': 'Jena 11.59 50.93, Gera 12.08 50.88, Erfurt 11.03 50.98',
  'de-ni': `
    Wolfsburg 10.78 52.42, Salzgitter 10.42 52.16, Osnabrück 8.05 52.27, Oldenburg 8.21 53.14,
    Hildesheim 9.95 52.15, Hannover 9.73 52.37, Göttingen 9.93 51.53, Braunschweig 10.53 52.27,
    Nordhorn 7.07 52.43, Seevetal 9.97 53.4`,
  'de-he': `
    Wiesbaden 8.25 50.08, Offenbach 8.77 50.1, Kassel 9.5 51.32, Frankfurt 8.68 50.12,
    Darmstadt 8.65 49.87, Hanau 8.91 50.13, Limburg an der Lahn 8.05 50.38, Viernheim 8.58 49.54,
    Lampertheim 8.47 49.6`,
  'de-mv': 'Rostock 12.14 54.09',
  'de-rp': `
    Trier 6.64 49.76, Mainz 8.28 49.98, Ludwigshafen 8.45 49.48, Koblenz 7.58 50.35,
    Kaiserslautern 7.77 49.44, Worms 8.36 49.63, Speyer 8.43 49.32, Ahrweiler 7.11 50.54`,
  'de-st': 'Magdeburg 11.63 52.13, Halle 11.98 51.48',
  'de-bw': `
    Ulm 9.99 48.4, Stuttgart 9.18 48.78, Reutlingen 9.2 48.49, Pforzheim 8.7 48.88, Mannheim 8.47 49.49,
    Karlsruhe 8.4 49.01, Heilbronn 9.22 49.14, Heidelberg 8.69 49.41, Freiburg 7.85 48, Kehl 7.82 48.57,
    Konstanz 9.18 47.66, Rastatt 8.21 48.86, Weinheim 8.67 49.55, Weil am Rhein 7.62 47.59`,
  'de-rest': `
    Würzburg 9.95 49.79, Saarbrücken 7.01 49.23, Regensburg 12.1 49.02, Nürnberg 11.08 49.45,
    München 11.58 48.14, Lübeck 10.69 53.87, Kiel 10.13 54.32, Ingolstadt 11.42 48.77, Fürth 10.99 49.48,
    Erlangen 11.01 49.59, Bremerhaven 8.59 53.54, Bremen 8.81 53.08, Augsburg 10.9 48.37,
    Freilassing 12.98 47.84, Passau 13.43 48.57, Norderstedt 9.98 53.69, Neu-Ulm 10.01 48.39,
    Homburg 7.34 49.33, Völklingen 6.86 49.25, Wedel 9.7 53.58, Lindau 9.69 47.55, Flensburg 9.44 54.78`,
  outside: `
    Lisbon -9.13 38.72, Elvas -7.16 38.88, Valka 26.01 57.78, Andorra la Vella 1.52 42.51, Vaduz 9.52 47.14,
    Monaco 7.42 43.73, Bratislava 17.11 48.15, Świnoujście 14.25 53.91, Zgorzelec 15.01 51.15,
    Tønder 8.87 54.94, Dover 1.31 51.13`,
}
test('150 towns near borders belong to their own region', () => {
  const towns = Object.entries(TOWNS).flatMap(([id, list]) =>
    list.split(',').map((town) => {
      const [, name, lon, lat] = /^\s*(.+) (\S+) (\S+)$/.exec(town)!
      return { name, id, found: regionAt(REGIONS, Number(lon), Number(lat))?.id ?? 'outside' }
    }),
  )
  expect(towns.length).toBeGreaterThan(150)
  expect(towns.filter(({ id, found }) => found !== id)).toEqual([])
})

test('a terrain follows its parcels, then its place', () => {
  const parcel = (provider?: string) => ({ id: '31555', provider }) as ParcelRecord
  const drawn = { id: 'kml-1' } as ParcelRecord
  const idOf = (...request: Parameters<typeof territoryOf>) => {
    const territory = territoryOf(...request)
    return typeof territory === 'string' ? territory : territory.id
  }
  const [paris, namur, munich, london]: [number, number][] = [
    [2.35, 48.85],
    [4.867, 50.4669],
    [11.58, 48.14],
    [-0.13, 51.51],
  ]
  expect(idOf([parcel(), parcel('be')], ...paris!)).toBe('be')
  expect(idOf([parcel()], ...namur!)).toBe('france')
  expect(idOf([drawn], ...namur!)).toBe('be')
  expect(idOf([], ...munich!, 'DE')).toBe('de-rest')
  expect(idOf([], ...london!, 'DE')).toBe('world')
})
