/** The same answer; one that is longer than allowed breaks off, as one that takes too long. */
export function limitedAnswer(response: Response, mostBytes: number): Response {
  let left = mostBytes
  const count = (bytes: number) => {
    left -= bytes
    if (left < 0) throw new DOMException('The answer is too large', 'TimeoutError')
  }
  const limited = response.body?.pipeThrough(
    new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
      start: () => count(Number(response.headers.get('content-length')) > mostBytes ? Infinity : 0),
      transform(chunk, stream) {
        count(chunk.byteLength)
        stream.enqueue(chunk)
      },
    }),
  )
  return new Response(limited ?? null, response)
}
