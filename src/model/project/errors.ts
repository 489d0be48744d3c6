/** A file that can't be read as a project. The message is the sentence to show. */
export class ProjectFormatError extends Error {
  override readonly name = 'ProjectFormatError'
}
