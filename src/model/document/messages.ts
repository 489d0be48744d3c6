import { registerMessages } from '../../i18n/messages'

export const tModel = registerMessages(
  'model',
  {
    undoLabel: 'Annuler {label}',
    redoLabel: 'Rétablir {label}',
    redoUnavailable: 'Rétablir indisponible',
    cannotDeleteModel: 'Impossible de supprimer le modèle',
    componentCycle: 'Un composant ne peut pas se contenir lui-même',
    fileUnreadable: 'Fichier projet illisible',
    unknownFormat: 'Format de projet inconnu',
    newerVersion: 'Ce projet a été créé avec une version plus récente de Tavelin. Mettez le logiciel à jour.',
    tooManyObjects: 'Ce projet contient plus de {count} objets : la vue ne peut pas les montrer.',
    untitledProject: 'Projet',
  },
  {
    undoLabel: 'Undo {label}',
    redoLabel: 'Redo {label}',
    redoUnavailable: 'Redo unavailable',
    cannotDeleteModel: 'The model cannot be deleted',
    componentCycle: 'A component cannot contain itself',
    fileUnreadable: 'Unreadable project file',
    unknownFormat: 'Unknown project format',
    newerVersion: 'This project was created with a newer version of Tavelin. Please update the software.',
    tooManyObjects: 'This project holds more than {count} objects, more than the view can show.',
    untitledProject: 'Project',
  },
)
