/** All things that the reader knows. A new subject is a file beside this one, and a row here. */
import type { Details } from '../grammar/details'
import type { Thing } from '../grammar/things'
import { withoutArticles } from '../language/names'
import type { Table } from '../language/tables'
import { HEDGES } from './hedges'
import { OBJECTS } from './objects'
import { POOLS } from './pools'

export const THINGS: Readonly<Record<string, Thing>> = { ...HEDGES, ...POOLS, ...OBJECTS }

export const THING_WORDS = withoutArticles(
  Object.fromEntries(Object.entries(THINGS).map(([id, { words }]) => [id, words])),
)

/** The tables of all that can be said of them. */
export const detailTables = (): Table[] =>
  Object.values(THINGS).flatMap(({ can }) => Object.values(can).flatMap(({ details }) => tablesIn(details)))

export const tablesIn = (details: Details): Table[] =>
  Object.values(details).flatMap(({ tables = [], inner = {} }) => [...tables, ...tablesIn(inner)])
