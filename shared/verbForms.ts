/** French verbs as people say them to somebody: "enlève", "enlevez", "enlevons" beside "enlever". */
export const erVerbs = (infinitives: string) =>
  infinitives
    .split(', ')
    .flatMap((verb) => ['er', 'e', 'es', 'ez', 'ons'].map((ending) => verb.replace(/er(?= |$)/, ending)))
    .join(', ')
