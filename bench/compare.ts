const ROUNDS = 5

/** Both take turns, so that a busy moment of the machine meets both; the best time of each counts. */
export async function compare(ours: () => unknown, peer: () => unknown, rounds = ROUNDS): Promise<number> {
  let best = Number.POSITIVE_INFINITY
  let bestPeer = Number.POSITIVE_INFINITY
  for (let round = 0; round < rounds; round++) {
    best = Math.min(best, await duration(ours))
    bestPeer = Math.min(bestPeer, await duration(peer))
  }
  console.log(`  ${Math.round(best)} ms against ${Math.round(bestPeer)} ms`)
  return best / bestPeer
}

async function duration(action: () => unknown): Promise<number> {
  const start = performance.now()
  await action()
  return performance.now() - start
}
