/** Texts about projects, their cloud copies, model files, and the road to the service. */
import { FORBIDDEN_NAME_CHARS } from '../../../shared/files'
import { registerTexts } from '../i18n'

const FORBIDDEN = FORBIDDEN_NAME_CHARS.join(' ')

export const tFiles = registerTexts('files', {
  invalidProjectPath: ['Chemin de projet invalide', 'Invalid project path'],
  projectPathRefused: [
    'Ce projet n’est pas dans votre dossier de projets : ouvrez-le avec « Ouvrir… » ou enregistrez-le avec « Enregistrer sous… ».',
    'This project is not in your projects folder: open it with “Open…” or save it with “Save As…”.',
  ],
  fileTooLarge: ['Fichier trop volumineux', 'File too large'],
  projectTooLarge: ['Projet trop volumineux', 'Project too large'],
  openTitle: ['Ouvrir un projet Tavelin', 'Open a Tavelin project'],
  tavelinProject: ['Projet Tavelin', 'Tavelin project'],
  project: ['Projet', 'Project'],
  saveTitle: ['Enregistrer le projet', 'Save project'],
  forbiddenName: [
    `Un nom de projet ne peut pas contenir ${FORBIDDEN}`,
    `A project name cannot contain ${FORBIDDEN}`,
  ],
  invalidName: ['Nom invalide', 'Invalid name'],
  nameTaken: ['Un projet porte déjà ce nom', 'A project with this name already exists'],
  untitled: ['Sans titre', 'Untitled'],
  invalidPath: ['Chemin invalide', 'Invalid path'],
  invalidId: ['Identifiant invalide', 'Invalid identifier'],
  cloudConflict: [
    'Ce projet a été modifié dans le cloud depuis un autre ordinateur : récupérez la version du cloud ou écrasez-la avec la vôtre.',
    'This project was changed in the cloud from another computer: get the cloud version or overwrite it with yours.',
  ],
  cloudUnreadable: ['Projet du cloud illisible', 'Unreadable cloud project'],
  cloudCopySuffix: [' (cloud)', ' (cloud)'],
  otherVersionSuffix: [' (autre ordinateur)', ' (other computer)'],
  cloudTooLarge: ['Projet trop volumineux pour le cloud.', 'Project too large for the cloud.'],
  unsupportedFormat: ['Format non pris en charge', 'Unsupported format'],
  fileNotFound: ['Fichier introuvable', 'File not found'],
  modelTooLarge: ['Fichier trop volumineux (300 Mo au plus)', 'File too large (300 MB maximum)'],
  buildCancelled: ['Construction annulée.', 'Build cancelled.'],
  requestCancelled: ['Demande annulée.', 'Request cancelled.'],
  serverSlow: [
    'Le serveur met trop de temps à répondre. Réessayez.',
    'The server is taking too long to respond. Try again.',
  ],
  offline: [
    'Connexion impossible. Vérifiez votre accès à Internet.',
    'Unable to connect. Check your internet access.',
  ],
  connectionLost: [
    'Connexion interrompue. Vérifiez votre accès à Internet.',
    'Connection interrupted. Check your internet access.',
  ],
  tooManyRequests: [
    'Trop de requêtes. Réessayez dans {seconds} s.',
    'Too many requests. Try again in {seconds} s.',
  ],
  transferSlow: ['Le transfert a pris trop de temps. Réessayez.', 'The transfer took too long. Try again.'],
  badResponse: ['Réponse du serveur illisible', 'Unreadable server response'],
})
