/** A project file as people call it: without its folders and extension. */
export function projectNameFromPath(path: string): string {
  const file = path.split(/[/\\]/).at(-1) ?? ''
  return file.replace(/\.tavelin$/i, '') || path
}
