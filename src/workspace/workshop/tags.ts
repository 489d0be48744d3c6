const MAX_TAGS = 8

/** The tags that a user has typed, separated by commas. */
export const parseTags = (text: string): string[] =>
  text
    .split(',')
    .map((tag) => tag.trim().toLowerCase())
    .filter(Boolean)
    .slice(0, MAX_TAGS)
