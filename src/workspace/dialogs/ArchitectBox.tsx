import { AiBox } from '../../ai/box/AiBox'
import type { DialogProps } from './dialogTable'

export const ArchitectBox = ({ editor, seed, onClose }: DialogProps<'ai'>) => (
  <AiBox editor={editor} onClose={onClose} initialPrompt={seed?.prompt} />
)
