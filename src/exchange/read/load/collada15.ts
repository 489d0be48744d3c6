/** The reader knows COLLADA 1.4 only. Version 1.5 differs in how a material names its pictures. */

const VERSION = /(<COLLADA\b[^>]*?\sversion\s*=\s*["'])1\.5[^"']*/

interface Downgraded {
  text: string
  converted: boolean
  embedded: number // pictures inside the file, which are lost
}

export function downgradeCollada15(text: string): Downgraded {
  if (!VERSION.test(text.slice(0, 4096))) return { text, converted: false, embedded: 0 }
  const embedded = text.match(/<hex\b/g)?.length ?? 0
  const older = text
    .replace(/<init_from\b[^>]*>\s*<ref\b[^>]*>([^<]*)<\/ref>\s*<\/init_from>/g, (_all, name: string) => {
      return `<init_from>${name.trim()}</init_from>`
    })
    .replace(/<newparam\b([^>]*)>\s*<sampler2D\b[^>]*>([\s\S]*?)<\/sampler2D>\s*<\/newparam>/g, withSurface)
    .replace(VERSION, '$11.4.1')
  return { text: older, converted: true, embedded }
}

/** Version 1.4 puts a surface between a sampler and its picture. */
function withSurface(parameter: string, attributes: string, sampler: string): string {
  const picture =
    /<instance_image\b[^>]*?\surl\s*=\s*["']#?([^"']*)["'][^>]*?(?:\/>|>[\s\S]*?<\/instance_image>)/
  const image = picture.exec(sampler)?.[1]
  const sid = /\ssid\s*=\s*["']([^"']*)["']/.exec(attributes)?.[1]
  if (image === undefined || sid === undefined) return parameter
  const rest = sampler.replace(picture, '').trim()
  return (
    `<newparam sid="${sid}-surface"><surface type="2D"><init_from>${image}</init_from></surface></newparam>` +
    `<newparam${attributes}><sampler2D><source>${sid}-surface</source>${rest}</sampler2D></newparam>`
  )
}
