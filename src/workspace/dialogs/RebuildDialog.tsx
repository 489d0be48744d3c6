/** Names what a house loses when it is built anew, before that happens. */
import { describeLosses, tRebuild } from '../../arch/rebuild/lossTexts'
import { applyTypography } from '../../i18n/typography'
import { ConfirmDialog } from '../../kit/Modal'
import { formatShortcut } from '../../kit/shortcut'
import type { DialogProps } from './dialogTable'

export function RebuildDialog({ open, seed: { losses, answer }, onClose }: DialogProps<'rebuild'>) {
  const end = (goesOn: boolean) => {
    onClose()
    answer(goesOn)
  }
  return (
    <ConfirmDialog
      open={open}
      title={tRebuild('title')}
      message={
        <>
          <p>{applyTypography(tRebuild('message'))}</p>
          <ul>
            {describeLosses(losses).map((sentence) => (
              <li key={sentence}>{applyTypography(sentence)}</li>
            ))}
          </ul>
          <p>{applyTypography(tRebuild('undoHint', { key: formatShortcut('⌘Z') }))}</p>
        </>
      }
      confirmLabel={tRebuild('confirm')}
      onConfirm={() => end(true)}
      onCancel={() => end(false)}
    />
  )
}
