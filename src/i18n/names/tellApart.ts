import { localizeName } from './localizeName'

/** Stored names, of which those that are shown alike get a number, but for the first. */
export function tellApart(names: readonly string[]): string[] {
  const shown = names.map(localizeName)
  const taken = new Set(shown)
  return names.map((name, i) => {
    if (shown.indexOf(shown[i]!) === i) return name
    const stem = name.replace(/ \d+$/, '')
    let number = 2
    while (taken.has(localizeName(`${stem} ${number}`))) number++
    taken.add(localizeName(`${stem} ${number}`))
    return `${stem} ${number}`
  })
}
