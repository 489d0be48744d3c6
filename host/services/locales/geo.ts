/** What the geodata services say: failures, warnings and steps of a terrain build, credits. */
import { defineMessages } from '../i18n'

export const tGeo = defineMessages(
  'geo',
  {
    // requests
    geoSlow: 'Le service géographique met trop de temps à répondre. Réessayez.',
    offline: 'Connexion impossible. Vérifiez votre accès à Internet.',
    geoUnavailable: 'Service géographique indisponible ({status}). Réessayez dans un instant.',
    addressUnavailable: 'Recherche d’adresse indisponible. Vérifiez votre accès à Internet.',
    invalidRef: 'Référence cadastrale invalide (ex. commune 31555, section AB, numéro 166).',
    elevationUnavailable: 'Altimétrie indisponible',
    pickParcel: 'Choisissez au moins une parcelle ou un point sur la carte.',
    areaTooLarge: 'Zone trop grande (1,2 km au plus) : sélectionnez moins de parcelles ou réduisez la marge.',

    // steps of a terrain build
    stepRelief: 'Relief du terrain',
    stepReliefIgn: 'Relief du terrain (IGN)',
    stepReliefRegion: 'Relief du terrain ({region})',
    stepReliefWorld: 'Relief du terrain (modèle mondial)',
    stepPhoto: 'Photo aérienne',
    stepBuildings: 'Bâti existant',
    stepBuildingsOsm: 'Bâti existant (OpenStreetMap)',
    stepBuild: 'Construction du terrain',

    // credits
    creditCadastre: 'Cadastre : {source}',
    creditCadastreFr: 'Cadastre DGFiP (Licence ouverte Etalab)',
    creditReliefIgn: 'Relief : IGN RGE ALTI® (Licence ouverte Etalab)',
    creditRelief: 'Relief : {source}',
    creditReliefWorld: 'Relief : Copernicus DEM GLO-90 © ESA / Union européenne, via Open-Meteo (CC BY 4.0)',
    creditPhotoIgn: 'Photo : IGN BD ORTHO® (Licence ouverte Etalab)',
    creditPhoto: 'Photo : {source}',
    creditBuildingsIgn: 'Bâti : IGN BD TOPO® (Licence ouverte Etalab)',
    creditBuildings: 'Bâti : {source}',

    // repaired heights, names of their source
    holesIgn: {
      one: 'Un point d’altitude manquant complété par interpolation.',
      other: '{count} points d’altitude manquants complétés par interpolation.',
    },
    holesDem: {
      one: 'Un point sans altitude (sous les bâtiments ou hors relevé) complété par interpolation.',
      other: '{count} points sans altitude (sous les bâtiments ou hors relevé) complétés par interpolation.',
    },
    sourceIgnSmoothed: 'IGN RGE ALTI® (maille source ~{size} m, lissée)',
    sourceSmoothed: '{source}, lissé',
    sourceWorld: 'Copernicus DEM GLO-90 (90 m, via Open-Meteo)',

    // warnings of a terrain build
    ignDown:
      'Altimétrie IGN indisponible pour le moment : relief approché par un modèle mondial (précision ~90 m). Reconstruisez le terrain dans quelques minutes pour le relief au mètre.',
    worldRelief:
      'Relief issu d’un modèle mondial (précision ~90 m) : faites relever le terrain par un géomètre avant les études d’exécution.',
    noOpenPhoto: 'Pas de photo aérienne ouverte pour ce lieu : le terrain est en pelouse.',
    photoUnavailable: 'Photo aérienne indisponible pour le moment : le terrain est en pelouse.',
    noOpenPhotoRegion: 'Pas de photo aérienne ouverte ({region}) : le terrain est en pelouse.',
    noParcel: 'Aucune parcelle cadastrale : zone carrée autour du point choisi.',
    denseArea:
      'Zone très bâtie : {kept} bâtiments existants gardés (les plus proches du centre) sur {total}. Réduisez la marge autour des parcelles pour tout voir.',
    buildingsUnavailableIgn: 'Bâti existant indisponible pour le moment (BD TOPO).',
    buildingsOsm: 'Bâti existant OpenStreetMap : hauteurs estimées quand elles ne sont pas renseignées.',
    buildingsUnavailableOsm: 'Bâti existant indisponible pour le moment (OpenStreetMap).',

    // files of outlines
    kmzUnreadable:
      'Fichier KMZ illisible (archive abîmée ou incomplète) : exportez-le de nouveau depuis Google Earth.',
    kmzTooLarge: 'Fichier KMZ trop volumineux une fois décompressé ({size} Mo au plus).',
    kmlNoShape:
      'Aucun polygone ni repère trouvé : dans Google Earth, tracez le contour du terrain (« Ajouter un polygone ») puis exportez-le en KML ou KMZ.',
    kmlEmpty:
      'Fichier vide : dans Google Earth, tracez le contour du terrain (« Ajouter un polygone ») puis exportez-le en KML ou KMZ.',
    kmzNoKml: 'Le fichier KMZ ne contient pas de document KML.',
    notKml: 'Ce fichier n’est pas un document Google Earth (KML ou KMZ).',

    // cadastres
    cadastreSlow: 'Le service cadastral met trop de temps à répondre. Réessayez.',
    cadastreOffline: 'Connexion impossible au service cadastral. Vérifiez votre accès à Internet.',
    cadastreUnavailable: 'Service cadastral indisponible ({status}). Réessayez dans un instant.',
    cadastreBadResponse: 'Réponse illisible du service cadastral.',
    cadastreRefused:
      'Le cadastre ({region}) a refusé la demande ou est momentanément indisponible. Réessayez dans un instant, ou cliquez sur la carte pour une zone autour du point.',
    refUnavailable:
      'Recherche par référence indisponible dans ce pays : cherchez l’adresse puis cliquez sur la parcelle.',
    refInvalid: 'Référence cadastrale invalide (ex. {example}).',
  },
  {
    // requests
    geoSlow: 'The mapping service is taking too long to respond. Try again.',
    offline: 'Unable to connect. Check your internet access.',
    geoUnavailable: 'Mapping service unavailable ({status}). Try again in a moment.',
    addressUnavailable: 'Address search unavailable. Check your internet access.',
    invalidRef: 'Invalid cadastral reference (e.g. commune 31555, section AB, number 166).',
    elevationUnavailable: 'Elevation unavailable',
    pickParcel: 'Choose at least one plot or a point on the map.',
    areaTooLarge: 'Area too large (1.2 km maximum): select fewer plots or reduce the margin.',

    // steps of a terrain build
    stepRelief: 'Terrain elevation',
    stepReliefIgn: 'Terrain elevation (IGN)',
    stepReliefRegion: 'Terrain elevation ({region})',
    stepReliefWorld: 'Terrain elevation (global model)',
    stepPhoto: 'Aerial photo',
    stepBuildings: 'Existing buildings',
    stepBuildingsOsm: 'Existing buildings (OpenStreetMap)',
    stepBuild: 'Building the terrain',

    // credits
    creditCadastre: 'Cadastre: {source}',
    creditCadastreFr: 'DGFiP cadastre (Etalab Open Licence)',
    creditReliefIgn: 'Elevation: IGN RGE ALTI® (Etalab Open Licence)',
    creditRelief: 'Elevation: {source}',
    creditReliefWorld: 'Elevation: Copernicus DEM GLO-90 © ESA / European Union, via Open-Meteo (CC BY 4.0)',
    creditPhotoIgn: 'Photo: IGN BD ORTHO® (Etalab Open Licence)',
    creditPhoto: 'Photo: {source}',
    creditBuildingsIgn: 'Buildings: IGN BD TOPO® (Etalab Open Licence)',
    creditBuildings: 'Buildings: {source}',

    // repaired heights, names of their source
    holesIgn: {
      one: 'One missing elevation point filled in by interpolation.',
      other: '{count} missing elevation points filled in by interpolation.',
    },
    holesDem: {
      one: 'One point without elevation (under buildings or outside the survey) filled in by interpolation.',
      other:
        '{count} points without elevation (under buildings or outside the survey) filled in by interpolation.',
    },
    sourceIgnSmoothed: 'IGN RGE ALTI® (source grid ~{size} m, smoothed)',
    sourceSmoothed: '{source}, smoothed',
    sourceWorld: 'Copernicus DEM GLO-90 (90 m, via Open-Meteo)',

    // warnings of a terrain build
    ignDown:
      'IGN elevation unavailable right now: terrain approximated with a global model (~90 m accuracy). Rebuild the terrain in a few minutes for metre-accurate elevation.',
    worldRelief:
      'Elevation from a global model (~90 m accuracy): have the land surveyed before detailed design.',
    noOpenPhoto: 'No open aerial photo for this place: the terrain is shown as lawn.',
    photoUnavailable: 'Aerial photo unavailable right now: the terrain is shown as lawn.',
    noOpenPhotoRegion: 'No open aerial photo ({region}): the terrain is shown as lawn.',
    noParcel: 'No cadastral plot: square area around the chosen point.',
    denseArea:
      'Densely built area: {kept} existing buildings kept (closest to the centre) out of {total}. Reduce the margin around the plots to see them all.',
    buildingsUnavailableIgn: 'Existing buildings unavailable right now (BD TOPO).',
    buildingsOsm: 'OpenStreetMap existing buildings: heights estimated when not recorded.',
    buildingsUnavailableOsm: 'Existing buildings unavailable right now (OpenStreetMap).',

    // files of outlines
    kmzUnreadable: 'Unreadable KMZ file (damaged or incomplete archive): export it again from Google Earth.',
    kmzTooLarge: 'KMZ file too large once decompressed ({size} MB maximum).',
    kmlNoShape:
      'No polygon or placemark found: in Google Earth, draw the outline of the plot (“Add Polygon”) then export it as KML or KMZ.',
    kmlEmpty:
      'Empty file: in Google Earth, draw the outline of the plot (“Add Polygon”) then export it as KML or KMZ.',
    kmzNoKml: 'The KMZ file does not contain a KML document.',
    notKml: 'This file is not a Google Earth document (KML or KMZ).',

    // cadastres
    cadastreSlow: 'The cadastre service is taking too long to respond. Try again.',
    cadastreOffline: 'Unable to reach the cadastre service. Check your internet access.',
    cadastreUnavailable: 'Cadastre service unavailable ({status}). Try again in a moment.',
    cadastreBadResponse: 'Unreadable response from the cadastre service.',
    cadastreRefused:
      'The cadastre ({region}) refused the request or is temporarily unavailable. Try again in a moment, or click the map for an area around the point.',
    refUnavailable:
      'Reference search is not available in this country: search for the address, then click the plot.',
    refInvalid: 'Invalid cadastral reference (e.g. {example}).',
  },
)

export type GeoKey = Parameters<typeof tGeo>[0]
