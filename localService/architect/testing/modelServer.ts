/** Plays the server of a language model, with what real ones do on good and on bad days. */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { text } from 'node:stream/consumers'
import { LanguageModel } from '../model/languageModel'
import { readModelSettings } from '../model/settings'

export interface Asked {
  body: { model: string; messages: { role: string; content: string }[]; response_format?: object }
  headers: IncomingMessage['headers']
  hasLeft: () => boolean // whoever asked waits no longer
}

export type Play = (response: ServerResponse, asked: Asked) => unknown

export const says =
  (content: unknown): Play =>
  (response) =>
    response.end(JSON.stringify({ choices: [{ message: { role: 'assistant', content } }] }))

export const refuses =
  (status: number, message = 'no', headers: Record<string, string> = {}): Play =>
  (response) =>
    response.writeHead(status, headers).end(JSON.stringify({ error: { message } }))

export const staysSilent: Play = () => {}

export const neverEnds: Play = (response) => {
  const more = () => {
    while (!response.destroyed && response.write('{"choices": '.repeat(2000)));
  }
  response.on('drain', more)
  more()
}

/** Plays one after the other, and the last one again and again. */
export async function startModelServer(...plays: Play[]) {
  const asked: Asked[] = []
  const used = new WeakSet<object>() // connections: real ones may be closed just as they are used again
  const server = createServer(async (request, response) => {
    if (used.has(request.socket)) request.socket.destroy()
    used.add(request.socket)
    const body = JSON.parse(await text(request))
    const one = {
      body,
      headers: request.headers,
      hasLeft: () => response.destroyed && !response.writableFinished,
    }
    asked.push(one)
    const play = plays[Math.min(asked.length, plays.length) - 1]
    play?.(response, one)
  })
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done))
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}/v1`
  const settings = readModelSettings({
    TAVELIN_MODEL_URL: url,
    TAVELIN_MODEL: 'tiny',
    TAVELIN_MODEL_KEY: 'secret',
  })!
  return {
    url,
    asked,
    settings,
    model: new LanguageModel(settings),
    close() {
      server.close()
      server.closeAllConnections()
    },
  }
}
