/**
 * What this build does not do yet, so that nothing promises it: the release notes that speak of a feature
 * wait for it. Delete a feature's row when it comes.
 */

const ALL = 'all'

/** By feature: its release notes, as positions in the list of their version. */
const UPCOMING = {
  presentation: { '0.9.2': [0, 1, 2, 3] },
} satisfies Record<string, Record<string, readonly number[] | typeof ALL>>

export const isNoteOfUpcoming = (version: string, position: number) =>
  Object.values<Record<string, readonly number[] | typeof ALL>>(UPCOMING).some((notes) => {
    const waiting = notes[version]
    return waiting === ALL || waiting?.includes(position)
  })
