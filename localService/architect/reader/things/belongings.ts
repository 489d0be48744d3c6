/** What belongs to a house beside its walls: shutters, the terrace and the pool that came with it, garages, services. */
import { ofThe, oneOf, place, size } from '../grammar/details'
import { changing, making, type Thing } from '../grammar/things'
import type { Table } from '../language/tables'
import { CARS } from '../words/houses'
import { PAINTS } from '../words/materials'
import { PAINTED, REMOVED } from './changes'
import { paintsPart } from './houseParts'
import { IN_HOUSE } from './inHouse'

const APART = {
  apart: {
    fr: 'séparé, indépendant, détaché, à part',
    en: 'separate, detached, freestanding, standalone',
  },
} satisfies Table

/** Those of the garden have the same words, and come first. */
const ofHouse = (part: 'terrace' | 'pool', { words, example }: Pick<Thing, 'words' | 'example'>): Thing => {
  const isThere = ({ ofHouses }: { ofHouses: Record<'terraces' | 'pools', readonly unknown[]> }) =>
    ofHouses[`${part}s`].length > 0
  return {
    ...{ words, example, partOf: 'house' },
    can: {
      remove: changing({ of: IN_HOUSE.ofHouse }, ({ of: _ }, { ref }, { scene }) =>
        isThere(scene) ? [{ type: 'extras', target: ref, part }] : null,
      ),
      resize: changing({ size }, ({ size }, { ref }, { scene }) =>
        isThere(scene) && size ? [{ type: 'extras', target: ref, part, size }] : null,
      ),
      ...(part === 'terrace' && {
        paint: changing({ material: ofThe(PAINTS) }, ({ material }, { ref }, { scene }) =>
          isThere(scene) && material ? [{ type: 'paint', target: ref, part: 'terrace', material }] : null,
        ),
      }),
    },
  }
}

const service = (
  words: Thing['words'],
  example: Thing['example'],
  fields: { electric: boolean; water: boolean },
): Thing => ({
  ...{ words, example, partOf: 'house' },
  can: { make: changing({}, (_, { ref }) => [{ type: 'mep', target: ref, ...fields }]) },
})

const shutters = paintsPart('shutters')

export const BELONGINGS = {
  shutters: {
    words: { fr: 'des volets, volets battants', en: 'some shutters, window shutters' },
    partOf: 'house',
    example: { fr: 'des volets bleus', en: 'blue shutters' },
    can: {
      make: shutters, // they are put up where there are none
      paint: shutters,
      remove: changing({ of: IN_HOUSE.ofHouse }, ({ of: _ }, { ref }) => [
        { type: 'extras', target: ref, part: 'shutters' },
      ]),
    },
  },
  houseTerrace: ofHouse('terrace', {
    words: { fr: 'une terrasse', en: 'a terrace, patio, deck' },
    example: { fr: 'une terrasse derrière', en: 'a terrace at the back' },
  }),
  housePool: ofHouse('pool', {
    words: { fr: 'une piscine', en: 'a pool, swimming pool' },
    example: { fr: 'une piscine derrière', en: 'a pool at the back' },
  }),
  detachedGarage: {
    words: {
      fr: 'un garage, garage séparé, garage indépendant',
      en: 'a garage, detached garage, separate garage',
    },
    example: { fr: 'un garage séparé à gauche', en: 'a separate garage on the left' },
    can: {
      make: making(
        { cars: oneOf<'1' | '2'>(CARS), side: place('left', 'right'), size, apart: ofThe(APART) },
        ({ cars, side, size, apart: _ }) => [
          { type: 'garage', cars: cars && (cars === '2' ? 2 : 1), side: side?.relation, size },
        ],
      ),
      paint: PAINTED,
      remove: REMOVED,
    },
  },
  /** The house is planned anew without it. */
  ownGarage: {
    words: { fr: 'un garage', en: 'a garage' },
    partOf: 'house',
    example: { fr: 'un garage séparé à gauche', en: 'a separate garage on the left' },
    can: {
      remove: changing({ of: IN_HOUSE.ofHouse }, ({ of: _ }, { ref }) => [
        { type: 'delete', target: ref },
        { type: 'house', keeps: true, brief: { garage: false } },
      ]),
    },
  },
  services: service(
    {
      fr: 'des réseaux, électricité et plomberie, raccords électricité et eau, raccordements',
      en: 'some wiring and plumbing, electrics and plumbing, electrics and water, utilities, services',
    },
    { fr: 'fais les réseaux', en: 'add the wiring and plumbing' },
    { electric: true, water: true },
  ),
  electrics: service(
    {
      fr: 'une installation électrique, électricité, raccord électricité',
      en: 'some wiring, electrics, electricity',
    },
    { fr: 'fais l’électricité', en: 'add the wiring' },
    { electric: true, water: false },
  ),
  plumbing: service(
    { fr: 'une installation d’eau, plomberie, tuyauterie', en: 'some plumbing, pipes, pipework' },
    { fr: 'fais la plomberie', en: 'add the plumbing' },
    { electric: false, water: true },
  ),
} satisfies Record<string, Thing>
