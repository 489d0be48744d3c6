import { AiBox } from '../../ai/box/AiBox'
import type { DialogProps } from './dialogTable'

export const ArchitectBox = ({ editor, seed, onClose }: DialogProps<'ai'>) => (
  <AiBox
    editor={editor}
    onClose={onClose}
    onImage={(file) => editor.openDialog('image', { file })}
    initialPrompt={seed?.prompt}
  />
)
