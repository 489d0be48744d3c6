/** A name that has place for so many letters on a plan. A few stay, however narrow the room. */
export const shorten = (name: string, letters: number) =>
  name.length > letters ? `${name.slice(0, Math.max(3, letters - 1)).trimEnd()}…` : name
