/** Disjoint sets over the numbers from 0: groups that get joined, each with one representative. */
export interface Groups {
  find(index: number): number
  same(a: number, b: number): boolean
  /** The group of `a` joins that of `b`, whose representative stays. */
  join(a: number, b: number): void
}

export function createGroups(count: number): Groups {
  const link = Array.from({ length: count }, (_, i) => i)
  const find = (index: number) => {
    let root = index
    while (link[root] !== root) root = link[root]!
    return root
  }
  return {
    find,
    same: (a, b) => find(a) === find(b),
    join: (a, b) => {
      link[find(a)] = find(b)
    },
  }
}
