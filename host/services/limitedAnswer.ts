/** The same answer; one that is longer than allowed breaks off, as one that takes too long. */
export function limitedAnswer(response: Response, mostBytes: number): Response {
  let left = Number(response.headers.get('content-length')) > mostBytes ? 0 : mostBytes
  const limited = response.body?.pipeThrough(
    new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
      transform(chunk, stream) {
        left -= chunk.byteLength
        if (left < 0) throw new DOMException('The answer is too large', 'TimeoutError')
        stream.enqueue(chunk)
      },
    }),
  )
  return new Response(limited ?? null, response)
}
