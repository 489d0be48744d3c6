/** Another shape or slope for the roof of a house that stands: "make the roof flat", "pente du toit 45°". */
import { formatNumber } from '../../../../shared/language'
import { mark, markAll, within } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import type { SceneObject } from '../../scene/scene'
import { ROOF_STYLES } from '../../words/houses'
import { isResizing } from '../../words/verbs'
import type { Draft } from '../draft'

const SHAPES = new Lexicon(ROOF_STYLES)
const SLOPE = /^(?:roof|toit|toiture|pente|slope|pitch|sloped|pitched|pentu|degres?|degrees?)$/

const STEEPER = /^(?:steep|steeper|pentue?|raide|forte)$/
const GENTLER = /^(?:shallower|gentler|flatter|flat|plat|plate|douce|faible)$/
const isAngle = ({ unit }: Token) => unit === '°'
const SLOPE_ALONE = /^(?:pente|slope|pitch|inclinaison)$/

/** "Lower the pitch a bit". */
export const isOfSlope = ({ verb, tokens }: Wish) =>
  isResizing(verb) && tokens.some(({ text }) => SLOPE_ALONE.test(text))

/** In degrees, where only the direction was said. */
const STEP = 10

/** In degrees, as the application builds them. */
const PITCHES = [5, 60] as const

/** "A flat roof with grass on it" covers the roof, and not the garden. */
export const withGrassOnRoof = (wishes: readonly Wish[]): Wish[] =>
  wishes.flatMap((wish, i) => {
    const next = wishes[i + 1]
    if (wish.noun === 'lawn' && next?.noun === 'roof' && next.word[0]!.start - wish.word.at(-1)!.end === 1) {
      next.tokens.push({ ...wish.word[0]!, text: 'vegetal', isUsed: false })
      markAll(wish)
      return [] // "a grass roof"
    }
    if (isGrassOnRoof(wish) && wishes[i - 1]?.noun === 'roof') return []
    if (isGrassOnRoof(wish)) {
      markAll(wish)
      return [
        { ...wish, noun: 'roof', tokens: [{ ...wish.word[0]!, text: 'vegetal' }], place: {}, where: [] },
      ]
    }
    if (wish.noun !== 'roof' || !next || !isGrassOnRoof(next)) return [wish]
    markAll(next)
    return [{ ...wish, tokens: [...wish.tokens, { ...next.word[0]!, text: 'vegetal', isUsed: false }] }]
  })

const isGrassOnRoof = ({ noun, place, mentions, refused }: Wish) =>
  noun === 'lawn' && !refused && ((place.thing === 'roof' && place.on === true) || mentions.includes('roof'))

/** What else was said of the roof, as its covering, stays to be read. */
export function reshapeRoof(draft: Draft, house: SceneObject, wish: Wish, all: readonly Wish[]): boolean {
  const { tokens, word } = wish
  const { language } = draft
  const { ref } = house
  if (wish.joint === 'insteadOf' && draft.actions.some(({ type }) => type === 'houseRoof')) {
    markAll(wish) // "a flat roof in place of this one"
    return true
  }
  const choice = tokens.some(({ text }) => /^(?:ou|or)$/.test(text))
    ? all.slice(all.indexOf(wish) + 1).find((later) => SHAPES.find(later.tokens))
    : undefined
  if (choice) {
    for (const said of [wish, choice]) markAll(said) // "flat or hipped, not sure… try hipped"
    return reshapeRoof(draft, house, { ...wish, tokens: choice.tokens }, [])
  }
  const isSteepness = (text: string) => STEEPER.test(text) || GENTLER.test(text)
  const change = tokens.findIndex(({ text }) => isSteepness(text))
  const shape = SHAPES.findAll(tokens).find(
    ({ id, from }) =>
      !/^(?:terrasse|shed)$/.test(tokens[from]!.text) &&
      !/^(?:trop|too)$/.test(tokens[from - 1]?.text ?? '') && // "too flat" wants a steeper one
      !(
        id === 'shed' &&
        all.some((one) => one.tokens.some((token) => isSteepness(token.text) || isAngle(token)))
      ), // "une pente plus forte"
  )
  const later = all.slice(all.indexOf(wish) + 1).find(({ noun, tokens }) => !noun && tokens.some(isAngle))
  const slope = tokens.find(isAngle) ?? later?.tokens.find(isAngle)
  if (later && slope) {
    markAll(later) // "the roof is too flat, make that 45 degrees"
    later.refused = true // it is done already
  }
  if (!shape && !slope && (change >= 0 || isOfSlope(wish))) {
    const isTooMuch = [...wish.doing, ...tokens].some(({ text }) => /^(?:trop|too|moins|less)$/.test(text))
    const isLess = change < 0 ? wish.verb === 'smaller' : GENTLER.test(tokens[change]!.text) !== isTooMuch
    const steeper = isLess ? -STEP : STEP
    mark([
      ...word,
      ...tokens.filter(({ text }) => SLOPE.test(text) || isSteepness(text) || /^(?:plus|moins)$/.test(text)),
    ])
    const [more, less] = language === 'fr' ? ['plus pentu', 'moins pentu'] : ['steeper', 'less steep']
    draft.ask(
      [{ type: 'houseRoof', target: ref, steeper }],
      `${language === 'fr' ? 'toit' : 'roof'} (${isLess ? less : more})`,
    )
    return true
  }
  if (!shape && !slope) return false
  const pitch = shape?.id === 'flat' ? undefined : within(slope, ...PITCHES)
  if (shape) mark(tokens.slice(shape.from, shape.to))
  mark([...word, ...tokens.filter(({ text }) => SLOPE.test(text) || (slope && isSteepness(text)))])
  draft.forgetNotes('whichPaint', 'paintHouse') // "the roof is too steep" was no wish yet
  const said = [
    shape && nameOf(ROOF_STYLES[shape.id], language),
    pitch !== undefined && `${formatNumber(pitch, 0, language)}°`,
  ]
  draft.ask(
    [
      {
        type: 'houseRoof',
        target: ref,
        ...(shape && { style: shape.id }),
        ...(pitch !== undefined && { pitch }),
      },
    ],
    `${language === 'fr' ? 'toit' : 'roof'} (${said.filter(Boolean).join(', ')})`,
  )
  return true
}
