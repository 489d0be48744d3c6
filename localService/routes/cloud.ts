/**
 * Cloud copies of projects, kept byte for byte. A copy's version is the date of its upload: whoever
 * names the version they knew replaces that one only, and learns when another computer was faster.
 */
import type { FastifyInstance } from 'fastify'
import { isRecord } from '../../shared/isRecord'
import type { CloudProjectList, CloudUpload } from '../../shared/tavelin-api'
import { Failure } from '../failures'
import type { Service } from '../service'
import type { CloudCopy } from '../store'

const LARGEST_PROJECT = 262_144_000
const QUOTA = 5 * 2 ** 30

const isCopyId = (id: string) => /^[\w-]{8,64}$/.test(id)

/** Ids of two users may be equal, and some disks don't tell capitals from small letters. */
const recordId = (owner: string, copyId: string) => `${owner}-${Buffer.from(copyId).toString('hex')}`

interface WithId {
  Params: { id: string }
}

export function cloudRoutes(app: FastifyInstance, { store, sessions, now }: Service) {
  const copiesOf = (owner: string) => store.copies.all().filter((copy) => copy.owner === owner)
  const bytesOf = (copies: CloudCopy[]) => copies.reduce((sum, copy) => sum + copy.sizeBytes, 0)

  app.addHook('onRequest', async (request) => {
    sessions.of(request) // before a large body is taken in
  })

  app.removeContentTypeParser('application/json')
  app.addContentTypeParser(
    'application/json',
    { parseAs: 'buffer' },
    async (_: unknown, body: Buffer) => body,
  )

  app.get('/cloud/projects', async (request): Promise<CloudProjectList> => {
    const copies = copiesOf(sessions.of(request).account.id)
    return {
      items: copies
        .sort((a, b) => b.uploadedAt.localeCompare(a.uploadedAt))
        .map(({ copyId, name, thumbnail, uploadedAt, sizeBytes }) => ({
          id: copyId,
          name,
          thumbnail,
          uploadedAt,
          sizeBytes,
        })),
      usedBytes: bytesOf(copies),
      quotaBytes: QUOTA,
    }
  })

  app.put<WithId>('/cloud/projects/:id', { bodyLimit: LARGEST_PROJECT }, async (request) => {
    const { account } = sessions.of(request)
    const copyId = request.params.id
    if (!isCopyId(copyId)) throw new Failure('VALIDATION')
    const bytes = request.body as Buffer
    const shown = describe(bytes)
    const expected = request.headers['if-match']

    // one turn for comparing and writing: no other upload comes between them
    return store.turns.run(account.id, async (): Promise<CloudUpload> => {
      if (!store.accounts.get(account.id)) throw new Failure('SESSION_EXPIRED')
      const id = recordId(account.id, copyId)
      const current = store.copies.get(id)
      if (expected !== undefined && expected !== etagOf(current)) throw new Failure('CLOUD_CONFLICT')
      const others = copiesOf(account.id).filter((copy) => copy !== current)
      if (bytesOf(others) + bytes.length > QUOTA) throw new Failure('QUOTA')
      const uploadedAt = new Date(
        Math.max(now(), current ? Date.parse(current.uploadedAt) + 1 : 0),
      ).toISOString()
      await store.copies.save(
        { id, owner: account.id, copyId, ...shown, uploadedAt, sizeBytes: bytes.length },
        bytes,
      )
      return { id: copyId, uploadedAt }
    })
  })

  app.get<WithId>('/cloud/projects/:id', async (request, reply) => {
    const copy = await store.copies.read(recordId(sessions.of(request).account.id, request.params.id))
    if (!copy) throw new Failure('NOT_FOUND')
    return reply.header('ETag', etagOf(copy.record)).type('application/json').send(copy.content)
  })

  app.delete<WithId>('/cloud/projects/:id', async (request) => {
    const { account } = sessions.of(request)
    const copyId = request.params.id
    if (isCopyId(copyId)) {
      await store.turns.run(account.id, () => store.copies.remove(recordId(account.id, copyId)))
    }
    return {}
  })
}

const etagOf = (copy: CloudCopy | undefined) => copy && `"${copy.uploadedAt}"`

/** What the list shows of a project file. The very largest hold everyone else up for some seconds. */
function describe(bytes: Buffer): Pick<CloudCopy, 'name' | 'thumbnail'> {
  let project: unknown
  try {
    project = JSON.parse(bytes.toString('utf8'))
  } catch {
    project = null
  }
  if (!isRecord(project)) {
    throw new Failure('VALIDATION', { fr: 'Projet illisible.', en: 'Unreadable project.' })
  }
  const { name, thumbnail } = project
  return {
    name: typeof name === 'string' ? name.slice(0, 200) : '',
    thumbnail: typeof thumbnail === 'string' && thumbnail.startsWith('data:image/') ? thumbnail : null,
  }
}
