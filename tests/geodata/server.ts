/**
 * Stands in for the public geodata services, all of them on one address: `/<host>/<path of the service>`.
 * Start the application with `TAVELIN_GEODATA_URL` set to that address.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { REGIONS } from '../../host/services/cadastre/territory'
import { GEODATA } from '../../shared/geodataHosts'
import { regionAt } from '../../shared/regions'
import { CADASTRES } from './cadastres'
import { FRANCE } from './france'
import { answerMapPicture } from './mapPictures'
import type { Answer, Question, Reply, Services } from './service'
import { WORLD } from './world'

const SERVICES: Services = { ...FRANCE, ...CADASTRES, ...WORLD }

export async function startGeodata(port = 0) {
  const server = createServer(async (request, response) => {
    const chunks: Buffer[] = []
    for await (const chunk of request) chunks.push(chunk)
    try {
      const { status, type, body } = await answerGeodata(request.url ?? '/', Buffer.concat(chunks).toString())
      response.writeHead(status, { 'Content-Type': type }).end(body)
    } catch (error) {
      console.error(request.url, error)
      response.writeHead(500).end(String(error))
    }
  })
  await new Promise<void>((done) => server.listen(port, '127.0.0.1', done))
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    async stop() {
      server.closeAllConnections()
      await new Promise((done) => server.close(done))
    },
  }
}

/** For tests that bring their own network: the services at their real addresses. */
export async function fetchGeodata(url: string, { body }: { body?: unknown } = {}): Promise<Response> {
  const answer = await answerGeodata(url.replace('https:/', ''), String(body ?? ''))
  const bytes = new Uint8Array(Buffer.from(answer.body as string))
  return new Response(bytes, { status: answer.status, headers: { 'Content-Type': answer.type } })
}

async function answerGeodata(target: string, body: string): Promise<Reply & { status: number }> {
  const { pathname, searchParams } = new URL(target, 'http://localhost')
  const path = decodeURIComponent(pathname.slice(1))
  const [host = ''] = path.split('/')
  const region = REGIONS.find(({ id }) =>
    JSON.stringify(GEODATA[id as keyof typeof GEODATA] ?? '').includes(host),
  )
  const valuesOf = (name: string) =>
    [...searchParams].filter(([key]) => key.toLowerCase() === name.toLowerCase()).map(([, value]) => value)
  const question: Question = {
    path,
    get: (name) => valuesOf(name).join(' '),
    body,
    covers: ([lon, lat]) => !region || regionAt(REGIONS, lon, lat) === region,
  }

  const [start = ''] = Object.keys(SERVICES)
    .filter((start) => path.startsWith(start))
    .sort((a, b) => b.length - a.length)
  const answer: Answer = (await answerMapPicture(question)) ?? (await SERVICES[start]?.(question)) ?? null
  if (!answer) return { status: 404, type: 'text/plain', body: 'There is nothing here.' }
  if ('type' in answer && 'body' in answer) return { status: 200, ...(answer as Reply) }
  return { status: 200, type: 'application/json', body: JSON.stringify(answer) }
}
