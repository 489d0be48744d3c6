/** What the geodata services say: failures, warnings and steps of a terrain build, credits. */
import { registerTexts } from '../i18n'

export const tGeo = registerTexts('geo', {
  // requests
  geoSlow: [
    'Le service géographique met trop de temps à répondre. Réessayez.',
    'The mapping service is taking too long to respond. Try again.',
  ],
  offline: [
    'Connexion impossible. Vérifiez votre accès à Internet.',
    'Unable to connect. Check your internet access.',
  ],
  geoUnavailable: [
    'Service géographique indisponible ({status}). Réessayez dans un instant.',
    'Mapping service unavailable ({status}). Try again in a moment.',
  ],
  addressUnavailable: [
    'Recherche d’adresse indisponible. Vérifiez votre accès à Internet.',
    'Address search unavailable. Check your internet access.',
  ],
  invalidRef: [
    'Référence cadastrale invalide (ex. commune 31555, section AB, numéro 166).',
    'Invalid cadastral reference (e.g. commune 31555, section AB, number 166).',
  ],
  elevationUnavailable: ['Altimétrie indisponible', 'Elevation unavailable'],
  pickParcel: [
    'Choisissez au moins une parcelle ou un point sur la carte.',
    'Choose at least one plot or a point on the map.',
  ],
  areaTooLarge: [
    'Zone trop grande (1,2 km au plus) : sélectionnez moins de parcelles ou réduisez la marge.',
    'Area too large (1.2 km maximum): select fewer plots or reduce the margin.',
  ],

  // steps of a terrain build
  stepRelief: ['Relief du terrain', 'Terrain elevation'],
  stepReliefIgn: ['Relief du terrain (IGN)', 'Terrain elevation (IGN)'],
  stepReliefRegion: ['Relief du terrain ({region})', 'Terrain elevation ({region})'],
  stepReliefWorld: ['Relief du terrain (modèle mondial)', 'Terrain elevation (global model)'],
  stepPhoto: ['Photo aérienne', 'Aerial photo'],
  stepBuildings: ['Bâti existant', 'Existing buildings'],
  stepBuildingsOsm: ['Bâti existant (OpenStreetMap)', 'Existing buildings (OpenStreetMap)'],
  stepBuild: ['Construction du terrain', 'Building the terrain'],

  // credits
  creditCadastre: ['Cadastre : {source}', 'Cadastre: {source}'],
  creditCadastreFr: ['Cadastre DGFiP (Licence ouverte Etalab)', 'DGFiP cadastre (Etalab Open Licence)'],
  creditReliefIgn: [
    'Relief : IGN RGE ALTI® (Licence ouverte Etalab)',
    'Elevation: IGN RGE ALTI® (Etalab Open Licence)',
  ],
  creditRelief: ['Relief : {source}', 'Elevation: {source}'],
  creditReliefWorld: [
    'Relief : Copernicus DEM GLO-90 © ESA / Union européenne, via Open-Meteo (CC BY 4.0)',
    'Elevation: Copernicus DEM GLO-90 © ESA / European Union, via Open-Meteo (CC BY 4.0)',
  ],
  creditPhotoIgn: [
    'Photo : IGN BD ORTHO® (Licence ouverte Etalab)',
    'Photo: IGN BD ORTHO® (Etalab Open Licence)',
  ],
  creditPhoto: ['Photo : {source}', 'Photo: {source}'],
  creditBuildingsIgn: [
    'Bâti : IGN BD TOPO® (Licence ouverte Etalab)',
    'Buildings: IGN BD TOPO® (Etalab Open Licence)',
  ],
  creditBuildings: ['Bâti : {source}', 'Buildings: {source}'],

  // repaired heights, names of their source
  holesIgn: [
    {
      one: 'Un point d’altitude manquant complété par interpolation.',
      other: '{count} points d’altitude manquants complétés par interpolation.',
    },
    {
      one: 'One missing elevation point filled in by interpolation.',
      other: '{count} missing elevation points filled in by interpolation.',
    },
  ],
  holesDem: [
    {
      one: 'Un point sans altitude (sous les bâtiments ou hors relevé) complété par interpolation.',
      other: '{count} points sans altitude (sous les bâtiments ou hors relevé) complétés par interpolation.',
    },
    {
      one: 'One point without elevation (under buildings or outside the survey) filled in by interpolation.',
      other:
        '{count} points without elevation (under buildings or outside the survey) filled in by interpolation.',
    },
  ],
  sourceIgnSmoothed: [
    'IGN RGE ALTI® (maille source ~{size} m, lissée)',
    'IGN RGE ALTI® (source grid ~{size} m, smoothed)',
  ],
  sourceSmoothed: ['{source}, lissé', '{source}, smoothed'],
  sourceWorld: [
    'Copernicus DEM GLO-90 (90 m, via Open-Meteo)',
    'Copernicus DEM GLO-90 (90 m, via Open-Meteo)',
  ],

  // warnings of a terrain build
  ignDown: [
    'Altimétrie IGN indisponible pour le moment : relief approché par un modèle mondial (précision ~90 m). Reconstruisez le terrain dans quelques minutes pour le relief au mètre.',
    'IGN elevation unavailable right now: terrain approximated with a global model (~90 m accuracy). Rebuild the terrain in a few minutes for metre-accurate elevation.',
  ],
  worldRelief: [
    'Relief issu d’un modèle mondial (précision ~90 m) : faites relever le terrain par un géomètre avant les études d’exécution.',
    'Elevation from a global model (~90 m accuracy): have the land surveyed before detailed design.',
  ],
  noOpenPhoto: [
    'Pas de photo aérienne ouverte pour ce lieu : le terrain est en pelouse.',
    'No open aerial photo for this place: the terrain is shown as lawn.',
  ],
  photoUnavailable: [
    'Photo aérienne indisponible pour le moment : le terrain est en pelouse.',
    'Aerial photo unavailable right now: the terrain is shown as lawn.',
  ],
  noOpenPhotoRegion: [
    'Pas de photo aérienne ouverte ({region}) : le terrain est en pelouse.',
    'No open aerial photo ({region}): the terrain is shown as lawn.',
  ],
  noParcel: [
    'Aucune parcelle cadastrale : zone carrée autour du point choisi.',
    'No cadastral plot: square area around the chosen point.',
  ],
  denseArea: [
    'Zone très bâtie : {kept} bâtiments existants gardés (les plus proches du centre) sur {total}. Réduisez la marge autour des parcelles pour tout voir.',
    'Densely built area: {kept} existing buildings kept (closest to the centre) out of {total}. Reduce the margin around the plots to see them all.',
  ],
  buildingsUnavailableIgn: [
    'Bâti existant indisponible pour le moment (BD TOPO).',
    'Existing buildings unavailable right now (BD TOPO).',
  ],
  buildingsOsm: [
    'Bâti existant OpenStreetMap : hauteurs estimées quand elles ne sont pas renseignées.',
    'OpenStreetMap existing buildings: heights estimated when not recorded.',
  ],
  buildingsUnavailableOsm: [
    'Bâti existant indisponible pour le moment (OpenStreetMap).',
    'Existing buildings unavailable right now (OpenStreetMap).',
  ],

  // files of outlines
  kmzUnreadable: [
    'Fichier KMZ illisible (archive abîmée ou incomplète) : exportez-le de nouveau depuis Google Earth.',
    'Unreadable KMZ file (damaged or incomplete archive): export it again from Google Earth.',
  ],
  kmzTooLarge: [
    'Fichier KMZ trop volumineux une fois décompressé ({size} Mo au plus).',
    'KMZ file too large once decompressed ({size} MB maximum).',
  ],
  kmlNoShape: [
    'Aucun polygone ni repère trouvé : dans Google Earth, tracez le contour du terrain (« Ajouter un polygone ») puis exportez-le en KML ou KMZ.',
    'No polygon or placemark found: in Google Earth, draw the outline of the plot (“Add Polygon”) then export it as KML or KMZ.',
  ],
  kmlEmpty: [
    'Fichier vide : dans Google Earth, tracez le contour du terrain (« Ajouter un polygone ») puis exportez-le en KML ou KMZ.',
    'Empty file: in Google Earth, draw the outline of the plot (“Add Polygon”) then export it as KML or KMZ.',
  ],
  kmzNoKml: [
    'Le fichier KMZ ne contient pas de document KML.',
    'The KMZ file does not contain a KML document.',
  ],
  notKml: [
    'Ce fichier n’est pas un document Google Earth (KML ou KMZ).',
    'This file is not a Google Earth document (KML or KMZ).',
  ],

  // cadastres
  cadastreSlow: [
    'Le service cadastral met trop de temps à répondre. Réessayez.',
    'The cadastre service is taking too long to respond. Try again.',
  ],
  cadastreOffline: [
    'Connexion impossible au service cadastral. Vérifiez votre accès à Internet.',
    'Unable to reach the cadastre service. Check your internet access.',
  ],
  cadastreUnavailable: [
    'Service cadastral indisponible ({status}). Réessayez dans un instant.',
    'Cadastre service unavailable ({status}). Try again in a moment.',
  ],
  cadastreBadResponse: [
    'Réponse illisible du service cadastral.',
    'Unreadable response from the cadastre service.',
  ],
  cadastreRefused: [
    'Le cadastre ({region}) a refusé la demande ou est momentanément indisponible. Réessayez dans un instant, ou cliquez sur la carte pour une zone autour du point.',
    'The cadastre ({region}) refused the request or is temporarily unavailable. Try again in a moment, or click the map for an area around the point.',
  ],
  refUnavailable: [
    'Recherche par référence indisponible dans ce pays : cherchez l’adresse puis cliquez sur la parcelle.',
    'Reference search is not available in this country: search for the address, then click the plot.',
  ],
  refInvalid: [
    'Référence cadastrale invalide (ex. {example}).',
    'Invalid cadastral reference (e.g. {example}).',
  ],
})

export type GeoKey = Parameters<typeof tGeo>[0]
