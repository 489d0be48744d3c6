/** The ways to fill the sheet from the picture of a house. */
import { ImageUp } from 'lucide-react'
import { choosePicture, isPicture } from '../../ai/image/pictureFiles'
import { Button, type ButtonProps } from '../../kit/Button'
import { FileDrop } from '../../kit/FileDrop'
import { Tooltip } from '../../kit/Tooltip'
import type { SketchSession } from './session'
import { t } from './texts'

interface ImportImageButtonProps extends Pick<ButtonProps, 'size' | 'variant'> {
  session: SketchSession
}

export const ImportImageButton = ({ session: { editor }, ...look }: ImportImageButtonProps) => (
  <Tooltip content={t('importTitle')} side="bottom">
    <Button
      {...look}
      icon={<ImageUp />}
      onClick={() => choosePicture((file) => editor.openDialog('image', { file }))}
    >
      {t('importImage')}
    </Button>
  </Tooltip>
)

export const DroppedImage = ({ session }: { session: SketchSession }) => (
  <FileDrop
    active
    Icon={ImageUp}
    title={t('dropTitle')}
    lines={[t('dropText')]}
    onDrop={(files) => {
      const file = files.find(isPicture)
      if (!session.editor.active) return // the home screens are shown
      if (file) session.editor.openDialog('image', { file })
      else session.flash(t('dropImageOnly'))
    }}
  />
)
