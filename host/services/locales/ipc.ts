import { registerTexts } from '../i18n'

/** Texts of the request channels and of the system dialogs that they open. */
export const tIpc = registerTexts('ipc', {
  invalidLink: ['Lien invalide', 'Invalid link'],
  linkRefused: ['Lien refusé', 'Link refused'],
  untitled: ['Sans titre', 'Untitled'],
  askSaveTitle: ['Enregistrer les modifications de « {name} » ?', 'Save changes to “{name}”?'],
  askSaveFailed: [
    'L’enregistrement dans le fichier du projet a échoué. Choisissez un autre emplacement, sinon les modifications seront perdues.',
    'Saving to the project file failed. Choose another location, otherwise your changes will be lost.',
  ],
  askSaveDetail: ['Sinon, les modifications seront perdues.', 'Otherwise, your changes will be lost.'],
  saveEllipsis: ['Enregistrer…', 'Save…'],
  dontSave: ['Ne pas enregistrer', 'Don’t Save'],
  cancel: ['Annuler', 'Cancel'],
  unknownRequest: ['Demande inconnue', 'Unknown request'],

  projectsFolderTitle: ['Dossier des projets Tavelin', 'Tavelin projects folder'],
  project: ['Projet', 'Project'],

  invalidPosition: ['Position invalide', 'Invalid position'],
  invalidBounds: ['Emprise invalide', 'Invalid area'],
  tooManyParcels: ['Sélection invalide (40 parcelles au plus)', 'Invalid selection (40 plots maximum)'],
  terrainCancelled: [
    'Construction du terrain annulée : rien n’a été ajouté au projet.',
    'Terrain build cancelled: nothing was added to the project.',
  ],
  kmlTitle: ['Importer un terrain Google Earth (KML / KMZ)', 'Import a Google Earth terrain (KML / KMZ)'],
  kmlTooLarge: ['Fichier trop volumineux (30 Mo au plus)', 'File too large (30 MB maximum)'],

  signInCancelled: ['Connexion annulée.', 'Login cancelled.'],
  unknownProvider: ['Fournisseur inconnu', 'Unknown provider'],
  unexpectedSignInUrl: ['Adresse de connexion inattendue', 'Unexpected login address'],
  signInFailed: ['Connexion impossible', 'Unable to log in'],
  signInExpired: ['Connexion expirée : recommencez.', 'Login expired: please start again.'],
  signInTimeout: ['Délai dépassé : recommencez la connexion.', 'Timed out: please start the login again.'],
  noSignIn: ['Aucune connexion en cours : recommencez.', 'No login in progress: please start again.'],
  codeFormat: [
    'Le code de connexion contient 8 lettres et chiffres, comme ABCD-EFGH.',
    'The login code has 8 letters and digits, like ABCD-EFGH.',
  ],
  invalidChoice: ['Choix invalide', 'Invalid choice'],

  notLinked: ['Projet non relié au cloud', 'Project not linked to the cloud'],
  cloudLater: [
    'Choix reporté : ce projet ne sera plus envoyé dans le cloud tant que vous n’aurez pas choisi.',
    'Decision postponed: this project will not be sent to the cloud until you choose.',
  ],
  cloudRemoved: [
    '« {name} » a été supprimé du cloud depuis un autre ordinateur.',
    '“{name}” was deleted from the cloud on another computer.',
  ],
  cloudRemovedDetail: [
    'Votre projet reste enregistré sur cet ordinateur.',
    'Your project is still saved on this computer.',
  ],
  cloudResend: ['Le renvoyer dans le cloud', 'Send it to the cloud again'],
  cloudStop: ['Ne plus l’envoyer', 'Stop sending it'],
  later: ['Plus tard', 'Later'],
  cloudStopped: ['« {name} » n’est plus envoyé dans le cloud.', '“{name}” is no longer sent to the cloud.'],
  cloudChanged: [
    '« {name} » a été modifié dans le cloud depuis un autre ordinateur.',
    '“{name}” was changed in the cloud on another computer.',
  ],
  cloudChangedDetail: [
    'Récupérer : la version du cloud est enregistrée à côté de votre projet, sous le nom « (cloud) », et c’est elle qui sera envoyée désormais ; votre version reste sur cet ordinateur.\n\nÉcraser : votre version remplace celle du cloud.',
    'Get: the cloud version is saved next to your project, named “(cloud)”, and it is the one sent from now on; your version stays on this computer.\n\nOverwrite: your version replaces the one in the cloud.',
  ],
  cloudGet: ['Récupérer la version du cloud', 'Get the cloud version'],
  cloudOverwrite: ['Écraser le cloud', 'Overwrite the cloud'],
  cloudCopied: ['Version du cloud récupérée', 'Cloud version retrieved'],
  cloudCopiedDetail: [
    'Elle est enregistrée dans « {name} », à côté de votre projet.',
    'It is saved as “{name}”, next to your project.',
  ],
  openIt: ['L’ouvrir', 'Open it'],
  ok: ['OK', 'OK'],
  cloudCopiedIn: ['Version du cloud récupérée dans « {name} ».', 'Cloud version retrieved as “{name}”.'],

  exportObj: ['Wavefront OBJ', 'Wavefront OBJ'],
  exportStl: ['STL (impression 3D)', 'STL (3D printing)'],
  exportGlb: ['glTF binaire', 'Binary glTF'],
  exportPng: ['Image PNG', 'PNG image'],
  exportDae: ['Collada', 'Collada'],
  exportCsv: ['Tableur CSV', 'CSV spreadsheet'],
  exportPdf: ['Plans PDF', 'PDF plans'],
  unknownFormat: ['Format inconnu', 'Unknown format'],
  exportTitle: ['Exporter ({format})', 'Export ({format})'],
  unnamed: ['(sans nom)', '(unnamed)'],
  otherFiles: [
    { one: '{count} autre fichier', other: '{count} autres fichiers' },
    { one: '{count} other file', other: '{count} other files' },
  ],

  importTitle: ['Importer un modèle 3D', 'Import a 3D model'],
  importButton: ['Importer', 'Import'],
  models3d: ['Modèles 3D', '3D models'],
  stl3mf: ['STL / 3MF (impression 3D)', 'STL / 3MF (3D printing)'],

  imageTooLarge: ['Image trop lourde (60 Mo au plus).', 'Image too large (60 MB maximum).'],
  imageFormat: ['Format d’image non reconnu', 'Image format not recognised'],
  invalidThumbnail: ['Miniature invalide', 'Invalid thumbnail'],
  thumbnailUnavailable: ['Miniature indisponible', 'Thumbnail unavailable'],
})
