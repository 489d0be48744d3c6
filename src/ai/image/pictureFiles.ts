/** Files that can hold the picture of a house. */
const ACCEPTED = 'image/png,image/jpeg,image/webp,image/gif,image/heic,image/heif,.heic,.heif'

/** Photos of a telephone may come without a type, and Linux gives 3D models in 3DS format one of a picture. */
export const isPicture = ({ type, name }: Pick<File, 'type' | 'name'>): boolean =>
  (type.startsWith('image/') && type !== 'image/x-3ds') || /\.hei[cf]$/i.test(name)

export function choosePicture(onChoose: (file: File) => void): void {
  const chooser = document.createElement('input')
  chooser.type = 'file'
  chooser.accept = ACCEPTED
  chooser.addEventListener('change', () => {
    const file = chooser.files?.[0]
    if (file) onChoose(file)
  })
  chooser.click()
}
