/** "Descendez" and "descendons" beside "descendre", « j’enlèverais »: who writes politely says the same. */
const ENDINGS: readonly (readonly [infinitive: RegExp, politely: readonly string[]])[] = [
  [/(?<=g)er$/, ['ez', 'eons', 'erais']],
  [/(?<=c)er$/, ['ez', 'erais']],
  [/er$/, ['ez', 'ons', 'erais']],
  [/(?<=nd)re$/, ['ez', 'ons']],
  [/(?<=ui)re$/, ['sez', 'sons']],
  [/ir$/, ['issez', 'issons']],
]

function politeForms(phrase: string): string[] {
  const [, endings = []] =
    (!phrase.includes(' ') && ENDINGS.find(([infinitive]) => infinitive.test(phrase))) || []
  return endings.map((ending) => phrase.replace(/(?:er|re|ir)$/, ending))
}

/** Of each French infinitive in a list parted by commas. */
export function withPoliteForms(phrases: string): string {
  const said = phrases.split(', ')
  const more = said.flatMap(politeForms).filter((form) => !said.includes(form))
  return [...said, ...more].join(', ')
}

/** "Enlève", "enlevez", "enlevons" beside "enlever": a French verb in -er needs only its infinitive. */
export const erVerbs = (infinitives: string) =>
  infinitives
    .split(', ')
    .flatMap((verb) => ['er', 'e', 'es', 'ez', 'ons'].map((ending) => verb.replace(/er(?= |$)/, ending)))
    .join(', ')
