/** Texts of the export dialog, and those that exported files carry. */
import { registerMessages } from '../../i18n/messages'

export const tArchExport = registerMessages(
  'arch.export',
  {
    title: 'Exporter',
    cancel: 'Annuler',
    export: 'Exporter',
    pngTitle: 'Image PNG',
    pngText: 'La vue actuelle, en haute définition.',
    objText: 'Blender, 3ds Max, Rhino… (mètres, MTL et textures).',
    glbText: 'Web, Unity, Unreal, réalité augmentée (textures incluses).',
    stlText: 'Impression 3D (millimètres).',
    daeText: 'SketchUp, 3ds Max, Rhino, Cinema 4D… (mètres, textures).',
    companionsSkipped: {
      one: 'Export enregistré, mais {count} fichier associé non écrit ({list}) : textures ou matériaux manquants.',
      other:
        'Export enregistré, mais {count} fichiers associés non écrits ({list}) : textures ou matériaux manquants.',
    },
    done: 'Export terminé : {file}',
    failed: 'Export impossible',
    imageWidth: 'Largeur de l’image',
    defaultMaterial: 'Par défaut',
    objHeader: '# Tavelin — export OBJ (mètres, Y vers le haut)',
    mtlHeader: '# Tavelin — matériaux (textures dans le dossier {folder})',
    stlHeader: 'Tavelin STL - millimetres, Z vers le haut',
  },
  {
    title: 'Export',
    cancel: 'Cancel',
    export: 'Export',
    pngTitle: 'PNG image',
    pngText: 'The current view, in high definition.',
    objText: 'Blender, 3ds Max, Rhino… (metres, MTL and textures).',
    glbText: 'Web, Unity, Unreal, augmented reality (textures included).',
    stlText: '3D printing (millimetres).',
    daeText: 'SketchUp, 3ds Max, Rhino, Cinema 4D… (metres, textures).',
    companionsSkipped: {
      one: 'Export saved, but {count} companion file was not written ({list}): missing textures or materials.',
      other:
        'Export saved, but {count} companion files were not written ({list}): missing textures or materials.',
    },
    done: 'Export complete: {file}',
    failed: 'Export failed',
    imageWidth: 'Image width',
    defaultMaterial: 'Default',
    objHeader: '# Tavelin — OBJ export (metres, Y up)',
    mtlHeader: '# Tavelin — materials (textures in the {folder} folder)',
    stlHeader: 'Tavelin STL - millimetres, Z up',
  },
)
