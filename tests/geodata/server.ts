/**
 * Stands in for the public geodata services, all of them on one address: `/<host>/<path of the service>`.
 * Start the application with `TAVELIN_GEODATA_URL` set to that address.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { FRANCE } from './france'
import { answerMapPicture } from './mapPictures'
import type { Answer, Question, Reply, Services } from './service'
import { WORLD } from './world'

const SERVICES: Services = { ...FRANCE, ...WORLD }

export async function startGeodata(port = 0) {
  const server = createServer(async (request, response) => {
    const chunks: Buffer[] = []
    for await (const chunk of request) chunks.push(chunk)
    const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost')
    const values = new Map([...searchParams].map(([name, value]) => [name.toLowerCase(), value]))
    const question: Question = {
      path: decodeURIComponent(pathname.slice(1)),
      get: (name) => values.get(name.toLowerCase()) ?? '',
      body: Buffer.concat(chunks).toString(),
    }
    try {
      const answer = await answerTo(question)
      const { status, type, body } = asReply(answer)
      response.writeHead(status, { 'Content-Type': type }).end(body)
    } catch (error) {
      response.writeHead(500).end(String(error))
      console.error(request.url, error)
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

async function answerTo(question: Question): Promise<Answer> {
  const picture = await answerMapPicture(question)
  if (picture) return picture
  const [start] = Object.keys(SERVICES)
    .filter((start) => question.path.startsWith(start))
    .sort((a, b) => b.length - a.length)
  return start === undefined ? null : (SERVICES[start]?.(question) ?? null)
}

function asReply(answer: Answer): Reply & { status: number } {
  if (!answer) return { status: 404, type: 'text/plain', body: 'There is nothing here.' }
  if ('type' in answer && 'body' in answer) return { status: 200, ...(answer as Reply) }
  return { status: 200, type: 'application/json', body: JSON.stringify(answer) }
}
