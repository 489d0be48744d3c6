/** What the export dialog offers: a row a format, in the order of the cards. */
import { Box, Image, type LucideIcon, Package, Printer, Shapes } from 'lucide-react'
import type { ComponentType } from 'react'
import type { ExportKind } from '../../../shared/files'
import type { EditorController } from '../../editor/EditorController'
import { Segmented } from '../../kit/fields'
import { waitForTextures } from '../../model/materials/scene/textureSets'
import { captureViewPng } from './captureView'
import { tArchExport as t } from './texts'
import { type WrittenModel, writeModel } from './writeModel'

const IMAGE_WIDTHS = ['1920', '3840', '7680'] as const // pixels

/** The choices of all formats, kept while the dialog shows another. */
export interface ExportOptions {
  imageWidth: (typeof IMAGE_WIDTHS)[number]
}

export const INITIAL_OPTIONS: ExportOptions = { imageWidth: '1920' }

export interface ExportOptionsProps {
  options: ExportOptions
  onChange: (change: Partial<ExportOptions>) => void
}

interface ExportFormat {
  icon: LucideIcon
  title: () => string
  text: () => string
  Options?: ComponentType<ExportOptionsProps>
  /** What it throws is shown to the user. */
  write: (editor: EditorController, options: ExportOptions) => Promise<WrittenModel>
}

export const EXPORT_FORMATS = {
  png: {
    icon: Image,
    title: () => t('pngTitle'),
    text: () => t('pngText'),
    Options: ImageOptions,
    async write(editor, { imageWidth }) {
      await waitForTextures()
      return { data: captureViewPng(editor, Number(imageWidth)) }
    },
  },
  obj: {
    icon: Box,
    title: () => 'OBJ',
    text: () => t('objText'),
    write: (editor) => writeModel(editor, 'obj'),
  },
  glb: {
    icon: Package,
    title: () => 'glTF (GLB)',
    text: () => t('glbText'),
    write: (editor) => writeModel(editor, 'glb'),
  },
  stl: {
    icon: Printer,
    title: () => 'STL',
    text: () => t('stlText'),
    write: (editor) => writeModel(editor, 'stl'),
  },
  dae: {
    icon: Shapes,
    title: () => 'Collada (DAE)',
    text: () => t('daeText'),
    write: (editor) => writeModel(editor, 'dae'),
  },
} satisfies Partial<Record<ExportKind, ExportFormat>>

export type ExportFormatId = keyof typeof EXPORT_FORMATS

export const exportFormat = (id: ExportFormatId): ExportFormat => EXPORT_FORMATS[id]

function ImageOptions({ options: { imageWidth }, onChange }: ExportOptionsProps) {
  return (
    <div className="panel-row">
      {t('imageWidth')}
      <Segmented
        aria-label={t('imageWidth')}
        value={imageWidth}
        onChange={(value) => onChange({ imageWidth: value })}
        options={IMAGE_WIDTHS.map((value) => ({ value, label: `${value} px` }))}
      />
    </div>
  )
}
