/**
 * The kinds of fields that an action of the virtual architect may have. A row of the table is plain data: the page
 * reads answers by it, the service tells a language model of it, and both get the types of its values from it.
 */

interface About {
  /** For the language model, where name and values don't tell. */
  says?: string
  /** Read by the page, and not told to a language model. */
  isUntold?: true
  /** Says what is to change: with an unknown value the whole action fails, since it would change something else. */
  decides?: true
}

interface Limits {
  least?: number
  most?: number
  /** What lies beyond the limits is brought within them; otherwise it counts as absent. */
  isClamped?: true
}

type Word = string | number | boolean

export type Field = About &
  (
    | { is: 'choice'; of: readonly Word[] }
    | ({ is: 'number' } & Limits)
    | ({ is: 'length' } & Limits) // metres; the sign is dropped
    | { is: 'flag' }
    | { is: 'text'; longest: number }
    | { is: 'ref' } // of an object, or a name or a word for one
    | { is: 'material' } // of the catalogue, "#rrggbb", or `like:` and a reference
    | { is: 'point'; of: 2 | 3 }
    | { is: 'lengths'; of: 2 | 3; least?: number; most?: number }
    | { is: 'list'; of: Field; least: number; most: number; isClamped?: true } // clamped, a longer one is cut
    | { is: 'either'; of: readonly Field[] } // the first that fits
    | { is: 'record'; of: Fields }
    | { is: 'any' } // read by whoever uses it
  )

export interface Fields {
  readonly [name: string]: Field
}

/** The value of a field that was read. */
type ValueOf<F> = F extends { is: 'choice'; of: readonly (infer V)[] }
  ? V
  : F extends { is: 'number' | 'length' }
    ? number
    : F extends { is: 'flag' }
      ? boolean
      : F extends { is: 'text' | 'ref' | 'material' }
        ? string
        : F extends { is: 'point' | 'lengths'; of: 2 }
          ? [number, number]
          : F extends { is: 'point' | 'lengths'; of: 3 }
            ? [number, number, number]
            : F extends { is: 'list'; of: infer Entry }
              ? ValueOf<Entry>[]
              : F extends { is: 'either'; of: readonly (infer One)[] }
                ? ValueOf<One>
                : F extends { is: 'record'; of: infer Inner extends Fields }
                  ? ValuesOf<Inner>
                  : unknown

export type ValuesOf<F extends Fields> = { -readonly [Name in keyof F]?: ValueOf<F[Name]> | undefined }

export const choice = <const Of extends readonly Word[]>(of: Of, about: About = {}) =>
  ({ is: 'choice', of, ...about }) as const
export const number = (about: About & Limits = {}) => ({ is: 'number', ...about }) as const
export const length = (about: About & Limits = {}) => ({ is: 'length', ...about }) as const
export const flag = (about: About = {}) => ({ is: 'flag', ...about }) as const
export const text = (longest: number, about: About = {}) => ({ is: 'text', longest, ...about }) as const
export const ref = (about: About = {}) => ({ is: 'ref', ...about }) as const
export const material = (about: About = {}) => ({ is: 'material', ...about }) as const
export const point = <const Of extends 2 | 3>(of: Of, about: About = {}) =>
  ({ is: 'point', of, ...about }) as const
export const lengths = <const Of extends 2 | 3>(
  of: Of,
  about: About & { least?: number; most?: number } = {},
) => ({ is: 'lengths', of, ...about }) as const
export const list = <const Of extends Field>(
  of: Of,
  about: About & { least: number; most: number; isClamped?: true },
) => ({ is: 'list', of, ...about }) as const
export const either = <const Of extends readonly Field[]>(of: Of, about: About = {}) =>
  ({ is: 'either', of, ...about }) as const
export const record = <const Of extends Fields>(of: Of, about: About = {}) =>
  ({ is: 'record', of, ...about }) as const
export const any = (about: About = {}) => ({ is: 'any', ...about }) as const
