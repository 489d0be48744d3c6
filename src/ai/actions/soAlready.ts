/** Thrown where nothing is left to do: what was asked for is there. The user is told, and it counts as done. */
export class SoAlready extends Error {}
