/** Text files of other programs are UTF-8, or say by their first bytes that they are UTF-16. */
export function decodeText(data: Uint8Array): string {
  const [first, second] = data
  const encoding =
    first === 0xff && second === 0xfe ? 'utf-16le' : first === 0xfe && second === 0xff ? 'utf-16be' : 'utf-8'
  return new TextDecoder(encoding).decode(data)
}
