import { defineMessages } from '../../services/i18n'

/** Words of the menus and dialogs that the shell draws itself. */
export const tShell = defineMessages(
  'shell',
  {
    shift: 'Maj',
    minimize: 'Réduire',
    close: 'Fermer',
    devTools: 'Outils de développement',
    pressF12: 'Appuyez sur F12 pour les ouvrir et les fermer.',
    ok: 'OK',
    cancel: 'Annuler',
    open: 'Ouvrir',
    save: 'Enregistrer',
    choose: 'Choisir',
    name: 'Nom :',
    replace: 'Remplacer le fichier',
    empty: 'Rien à choisir dans ce dossier',
    parent: 'Dossier parent',
  },
  {
    shift: 'Shift',
    minimize: 'Minimise',
    close: 'Close',
    devTools: 'Developer Tools',
    pressF12: 'Press F12 to open and close them.',
    ok: 'OK',
    cancel: 'Cancel',
    open: 'Open',
    save: 'Save',
    choose: 'Choose',
    name: 'Name:',
    replace: 'Replace the file',
    empty: 'Nothing to choose in this folder',
    parent: 'Parent folder',
  },
)
