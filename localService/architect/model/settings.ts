/** Which language model answers, as the environment names it. */

export interface ModelSettings {
  url: URL // where chat completions are asked for
  name: string
  key?: string
}

const UNNAMED = 'default' // servers with a single model take any name

/** Null without an address. One that can't be used is a fault of whoever set it, and is told at the start. */
export function readModelSettings(env: NodeJS.ProcessEnv): ModelSettings | null {
  const address = env.TAVELIN_MODEL_URL?.trim()
  if (!address) return null
  const url = URL.canParse(address) ? new URL(address) : null
  if (!url || !/^https?:$/.test(url.protocol) || url.username || url.password) {
    throw new Error('TAVELIN_MODEL_URL has to be an address such as http://127.0.0.1:8080/v1')
  }
  url.pathname = `${url.pathname.replace(/\/+(?:chat\/completions\/*)?$/, '')}/chat/completions`
  const key = env.TAVELIN_MODEL_KEY?.trim()
  return { url, name: env.TAVELIN_MODEL?.trim() || UNNAMED, ...(key && { key }) }
}
