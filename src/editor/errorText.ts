/** What a thrown value says, for a message to the user. */
export const errorText = (failure: unknown) => (failure instanceof Error ? failure.message : String(failure))
