/**
 * What people want a garden for, and what troubles them there: each need with how it is said, and the plain wishes that
 * serve it. The first serving that fits the place, and what stands there, is taken.
 */
import { BELONGINGS } from '../../../shared/belongings'
import type { Language } from '../../../shared/language'
import { words } from '../../../shared/words'
import type { Noun } from './nouns'

/**
 * One pattern per language that recognises something in what a person wrote. The patterns typed
 * this way keep their accents and mostly accept both the straight and the curly apostrophe, so
 * they are meant for text as it was typed. The word lists behind `Spoken` are written differently:
 * there "été" is "ete" and "don't" is "don t". Text prepared for one kind does not suit the other.
 */
type Said = Readonly<Record<Language, RegExp>>
/**
 * One ready phrase per language, the counterpart of `Said`: that type recognises words, this one
 * supplies them. Since both are records over `Language`, an entry that lacks a language does not
 * compile, and adding a language means filling in every `Said` and `Plain` below.
 */
type Plain = Readonly<Record<Language, string>>

/**
 * Only the `source` of each pattern is used: its own flags are dropped and the joined result gets
 * `iu`. The group keeps a top-level `|` inside one pattern from escaping the letter checks at both
 * ends. Those checks use `\p{L}` because `\b` knows ASCII letters only and would see a word end
 * next to "é". A plural has to be spelled out: `anyOf(/garage/u)` finds "Garage," but not
 * "garages", while `terrasses?` takes both. Without the `g` flag the result carries no position
 * from one `test` to the next.
 */
const anyOf = (...patterns: readonly RegExp[]) =>
  new RegExp(`(?<!\\p{L})(?:${patterns.map(({ source }) => source).join('|')})(?!\\p{L})`, 'iu')

/** A side of the plot, as it is said of a thing (`on`) and of what runs there (`along`). */
interface Side {
  /**
   * Words that name this side. The ambiguous ones need company: English "left" counts after "the",
   * "our" and the like, or before "side" or "corner", so "we left the car" names no side. "The
   * right size" is turned down by the lookahead after "right". Loosening these would make ordinary
   * verbs and adjectives choose a place in the garden.
   */
  said: Said
  /**
   * The phrase that stands where a serving writes {on}: "a tree {on}" with `left` reads "a tree on
   * the left". It has to follow a noun directly in both languages, so it brings its own
   * preposition.
   */
  on: Plain
  /**
   * The phrase for {along}, used with things that have a length: "a flower bed {along}" with
   * `back` reads "a flower bed along the back". For `behind` and `front` it is the same text as
   * `on`, so a row that uses it still reads well if those sides are added to its `at`.
   */
  along: Plain
}

/**
 * `back` is the far end of the plot and `behind` the part next to the house, and their patterns
 * are kept apart on purpose. "The back garden" is refused by the lookahead of `back` and found by
 * `behind`; "derrière le garage" is refused by `behind`, because an article follows. "The front
 * door" alone is no side, but "by the front door" is `front`, and so are the street and people who
 * walk past. `satisfies` checks each entry as a `Side` while keeping the five keys as literal
 * names, which an annotation with `Record<string, Side>` would lose.
 */
export const SIDES = {
  left: {
    said: {
      fr: anyOf(/gauche/u),
      en: anyOf(
        /(?:the|our|my|that|this) (?:(?:whole|entire|far) )?left(?:[- ]hand)?(?: side| edge| part| corner)?/u,
        /left(?:[- ]hand)? (?:side|edge|part|corner)/u,
      ),
    },
    on: { fr: 'à gauche', en: 'on the left' },
    along: { fr: 'le long du côté gauche', en: 'along the left side' },
  },
  right: {
    said: {
      fr: anyOf(/(?:à|de|la|sur la|côté|coin|partie|pignon|mur) droite?|droite du (?:jardin|terrain)/u),
      en: anyOf(
        /(?:the|our|my|that|this) (?:(?:whole|entire|far) )?right(?:[- ]hand)?(?: side| edge| part| corner)?(?! (?:size|height|place|time|way|thing))/u,
        /right(?:[- ]hand)? (?:side|edge|part|corner)/u,
      ),
    },
    on: { fr: 'à droite', en: 'on the right' },
    along: { fr: 'le long du côté droit', en: 'along the right side' },
  },
  back: {
    said: {
      fr: anyOf(
        /(?:le|au|du|tout au|ce|dans le) fond(?: (?:du|de notre|de mon) (?:jardin|terrain))?|(?:le|au|du) bout (?:du|de notre) (?:jardin|terrain)/u,
        /derrière (?:le|notre|chez|nos) (?:terrain|jardin|nous|moi)|fond (?:du|de) jardin/u,
      ),
      en: anyOf(
        /(?:the|our|that|this) (?:very |far )?(?:back|rear|bottom|end|far end)(?: end| side| part| edge| corner)?(?: of (?:the|our|my) (?:garden|plot|yard|property|land|lawn|place))?(?! (?:door|wall|of|pain|room|bedroom|terrace|garden|yard))/u,
        /behind (?:us|me|(?:the|our|my) (?:plot|garden|property|land|back hedge|fence))/u,
      ),
    },
    on: { fr: 'au fond du jardin', en: 'at the bottom of the garden' },
    along: { fr: 'le long du fond', en: 'along the back' },
  },
  behind: {
    said: {
      fr: anyOf(
        /derrière(?: (?:la|notre|ma) maison)?(?! (?:la|le|les|l|nos|mes|notre|ma|mon)(?!\p{L}))|(?:l[’']|à l[’'])arrière|(?:jardin|terrain) (?:de derrière|arrière)|côté jardin/u,
      ),
      en: anyOf(
        /behind (?:the|our|my) (?:house|home|place)|back (?:garden|yard)|backyard|out (?:the )?back|at the (?:back|rear) of the house/u,
      ),
    },
    on: { fr: 'derrière la maison', en: 'behind the house' },
    along: { fr: 'derrière la maison', en: 'behind the house' },
  },
  front: {
    said: {
      fr: anyOf(
        /(?:le |la partie |sur le |du )?devant(?: (?:de )?(?:la|notre|ma) maison| chez (?:nous|moi)| de l[’']entrée| la porte| la façade| le garage)?(?! (?:la|le|les|l|nos|mes|notre|ma|mon|du|des)(?!\p{L}))/u,
        /(?:jardin|terrain|partie|cour) (?:de devant|avant)|côté rue|en face|(?:la|cette|notre|de la) (?:rue|route)|passants|(?:gens|ceux) qui passent|l[’']avant|porte d[’']entrée|en arrivant|quand on arrive|l[’']entrée/u,
      ),
      en: anyOf(
        /front (?:garden|yard|lawn|path|of the (?:house|plot|property)|of our house)|(?:the|our|my|out|at the) front(?! (?:door|wall|room|of the (?!house|plot)|facade|windows?|gate))/u,
        /in front(?: of (?:the|our|my) (?:house|home|place|door|garage))?(?! of)|(?:by|near|round|around|at|outside|beside|next to|either side of|towards|to|of) (?:the|our|my) (?:front door|entrance|front step|porch|doorstep)/u,
        /(?:the|our|that|this) (?:main |busy |noisy )?(?:street|road|pavement|sidewalk|footpath)|street side|passers[- ]?by|(?:walk|go|pass|driv)\w* (?:past|by)|(?:we|you|people|guests|visitors|friends) (?:arrive|come home|pull up|get home|pull in)/u,
      ),
    },
    on: { fr: 'devant', en: 'in front' },
    along: { fr: 'devant', en: 'in front' },
  },
} satisfies Record<string, Side>

/** What something stands beside. `of`: as it follows "près", "autour". Parts of the house need not stand in the garden. */
interface Landmark {
  /**
   * The kind of thing this landmark is, in the vocabulary that `standing`, `lacking` and `gives`
   * use. It need not equal the key: the landmark `tree` has the noun `feuillu`, which is why
   * servings under a tree pair `at: ['tree']` with `standing: ['feuillu']`. Mixing the two up
   * fails silently in `at`, which takes any string, and at compile time in `standing`, which takes
   * only a `Noun`.
   */
  noun: Noun
  /**
   * Words that place something beside the landmark. Where the bare noun could just as well be a
   * wish, an article that points is required: "the bench" or "our shed" is found, "a bench" is
   * not. `tree` goes further and wants "under", "by" or "near" before it. French "abri" is refused
   * before "des", "du" and "de la", so "à l’abri des regards" is no shed. Pool and terrace are
   * found without an article, and also through "by the water" or "patio".
   */
  said: Said
  /**
   * The phrase for {of}. The French text includes the contracted preposition, the English one only
   * the article, because "autour" and "près" need "de" and "around" and "by" need nothing. So "des
   * fleurs autour {of}" gives "des fleurs autour du banc", and "flowers around {of}" gives
   * "flowers around the bench". A serving must therefore write "près {of}" and not "près de {of}".
   */
  of: Plain
  /**
   * Set on `garage` alone. The type is `true` and not `boolean`, so leaving it out is the only way
   * to say no and no entry has to spell out `false`. A landmark without it is something that has
   * to stand in the garden before anything can be put next to it.
   */
  isOfHouse?: true
}

/**
 * The keys are the names that `at` uses in a serving; "thing" there stands for any of them. Both
 * sides are plain strings, so renaming a key here compiles even if a serving still asks for the
 * old name, and that serving then stops fitting. Search the `at` lists below when a key changes.
 * The patterns overlap: "the table on the terrace" names two landmarks, so one sentence can answer
 * to more than one entry.
 */
export const LANDMARKS: Readonly<Record<string, Landmark>> = {
  pool: {
    noun: 'pool',
    said: {
      fr: anyOf(/piscines?|bassin|(?:bord|près|côté) de l[’']eau|(?:se|me|nous) baign\p{L}+|nag\p{L}+/u),
      en: anyOf(/(?:swimming )?pool(?! table)|poolside|(?:by|near|beside) the water|swim(?:ming)?/u),
    },
    of: { fr: 'de la piscine', en: 'the pool' },
  },
  terrace: {
    noun: 'terrace',
    said: { fr: anyOf(/terrasses?/u), en: anyOf(/terrace|patio|deck|decking/u) },
    of: { fr: 'de la terrasse', en: 'the terrace' },
  },
  table: {
    noun: 'table',
    said: {
      fr: anyOf(/(?:la|notre|ma|cette) table|(?:(?:là )?où|quand) (?:on|nous) mange\p{L}*/u),
      en: anyOf(/(?:the|our|my|that) (?:\w+ )?table|where we (?:eat|have (?:lunch|dinner|breakfast))/u),
    },
    of: { fr: 'de la table', en: 'the table' },
  },
  bench: {
    noun: 'bench',
    said: {
      fr: anyOf(/(?:le|notre|mon|ce|du) (?:petit )?banc/u),
      en: anyOf(/(?:the|our|my|that) (?:\w+ )?bench/u),
    },
    of: { fr: 'du banc', en: 'the bench' },
  },
  vegetables: {
    noun: 'vegetables',
    said: {
      fr: anyOf(/potager|carré de légumes|(?:mes|nos|les) (?:légumes|salades|tomates)/u),
      en: anyOf(
        /(?:veg\w*|kitchen|veggie) (?:bed|patch|garden|plot)|allotment|(?:the|our|my) (?:veg\w*|veggies|lettuces|tomatoes)/u,
      ),
    },
    of: { fr: 'du potager', en: 'the vegetable patch' },
  },
  shed: {
    noun: 'shed',
    said: {
      fr: anyOf(/abri(?: de jardin)?(?! des| du| de la)|cabanon|cabane|remise/u),
      en: anyOf(/(?:the|our|my|that) (?:\w+ )?(?:shed|hut|cabin)/u),
    },
    of: { fr: 'de l’abri de jardin', en: 'the shed' },
  },
  garage: {
    noun: 'garage',
    said: { fr: anyOf(/garage/u), en: anyOf(/garage/u) },
    of: { fr: 'du garage', en: 'the garage' },
    isOfHouse: true,
  },
  path: {
    noun: 'path',
    said: {
      fr: anyOf(/(?:l[’']|les |notre |mon )allées?|(?:le|du|notre) chemin/u),
      en: anyOf(/(?:the|our|my) (?:\w+ )?(?:drive|driveway|path)/u),
    },
    of: { fr: 'de l’allée', en: 'the path' },
  },
  house: {
    noun: 'house',
    said: { fr: anyOf(/autour de la maison/u), en: anyOf(/a?round the house/u) },
    of: { fr: 'de la maison', en: 'the house' },
  },
  tree: {
    noun: 'feuillu',
    said: {
      fr: anyOf(
        /(?:sous|près d|au pied d)\p{L}*[ ’'](?:une? |le |l[’']|les |mes |nos |notre |de l[’']|du )?(?:grand |gros |vieux |bel )?(?:arbres?|chêne|oliviers?|érable|tilleul|noyer)/u,
      ),
      en: anyOf(
        /(?:under|beneath|by|near|below) (?:the|our|my|an?|that|some) (?:\w+ )?(?:trees?|oak|olives?|maple|lime|walnut)/u,
      ),
    },
    of: { fr: 'de l’arbre', en: 'the tree' },
  },
}

/** With its article. */
export const ROOM: Said = {
  fr: /(?:(?<!\p{L})(?:le|la|notre|mon|ma|du|au|ce|cette) )(?:salon|séjour|cuisine|chambre|bureau|salle à manger|salle de bains?|entrée)/iu,
  en: /\b(?:the|our|my) (?:living room|lounge|sitting room|kitchen|bedroom|study|office|dining room|bathroom|hall(?:way)?)/iu,
}

/**
 * A piece of pattern kept as a string because `BETWEEN.en` needs it twice, hence the doubled
 * backslashes. One extra word may come before the noun, so "between the pool and the back hedge"
 * is read as "the pool", "and", "the back hedge". After "behind", "beside" or "next to" a
 * lookahead refuses house, street, road, drive and garage, so "behind the house" stays a side of
 * the plot, while "between the house and the street" is still found, because the lookahead guards
 * only that other branch.
 */
const THE_THING =
  '(?:the|our|my) (?:\\w+ )?(?:pool|terrace|patio|deck|house|garage|shed|hedge|fence|street|road|drive|patch|bed|table|bench|oak|trees?|path|wall|boundary)'

/** "The bit between the pool and the back hedge", "behind the shed", word for word. */
export const BETWEEN: Said = {
  fr: /(?<!\p{L})(?:entre (?:la |le |l[’']|les |notre |nos |ma |mon )?\p{L}+ et (?:la |le |l[’']|les |notre |nos |ma |mon )?\p{L}+(?: (?:du fond|de devant|de gauche|de droite|du garage))?|derrière (?:la |le |l[’']|les |notre |nos |ma |mon )(?!maison|terrain|jardin)\p{L}+)/iu,
  en: new RegExp(
    `\\b(?:between ${THE_THING} and|(?:behind|beside|next to)(?! (?:the|our|my) (?:house|street|road|drive|garage))) ${THE_THING}\\b`,
    'i',
  ),
}

/**
 * One possible answer to a need: conditions on the place, the wording and what stands there, and
 * then the wish as a person might type it. A row without conditions fits any case, so where a list
 * has one it comes last; placed earlier it would hide each row after it. Some lists have no such
 * row, and then a need can be heard and still find nothing that fits.
 */
export interface Serving {
  /**
   * One name out of the list is enough. Besides the keys of `SIDES` and `LANDMARKS` and the
   * special names above, rows for the inside of the house use "room", which goes with {room} in
   * the text. As the type is plain `string`, a misspelt name is not caught by the compiler; the
   * row just stops fitting.
   */
  at?: readonly string[] // sides and landmarks; "thing": any landmark, "between", "none": no place was said
  /**
   * Despite its name this tests wording and not position. It picks between answers to the same
   * need: for mud, words about a car lead to a gravel drive, and without them the next row gives a
   * paved path to the front door. It has the same form as `said`, so one matching row is enough.
   */
  where?: Spoken // what else the request says
  /**
   * Guards wishes that point at something existing. "Raise the hedge to 2 m" or "a fence around
   * the pool" would refer to nothing without a hedge or a pool, so such a row gives way to the
   * next. For `feuillu` the reason is the shade: "a bench in the shade" needs a tree to cast it,
   * and without one the list goes on to a bench with a parasol.
   */
  standing?: readonly Noun[] // one of them does already
  /**
   * The reverse of `standing`: the row fits only while nothing of this kind is there. Both uses
   * name `feuillu` and guard the rows that ask for a whole garden, so a plot with trees is not
   * laid out again. In the need for children this leaves a gap: with a tree there and no pool,
   * neither of its two rows fits.
   */
  lacking?: Noun
  /**
   * The wish in French, with French conventions: "2,5 m" with a comma and "2 × 1,5 m" with the
   * multiplication sign. Names in braces such as {on}, {of} or {chairs} are gaps for what the
   * request or the plot tells. Each row that uses {of} also has an `at` that names landmarks or
   * "thing", because without a landmark there is nothing to put there. Commas may part several
   * wishes in one text, as in "une pelouse, une balançoire".
   */
  fr: string
  /**
   * The same wish in English, with the same gaps as the French text. Keep measures and gaps of the
   * two in step when one is changed; nothing checks that they agree. With `fr` and `en` directly
   * on it, a serving also has the form of a `Plain` and can be read by language in the same way.
   */
  en: string
}

/**
 * Joins how a trouble is worded to what can be done about it. `said` and `not` work on words,
 * `about` and `gives` on the things that are named, and `served` holds the answers. Its place in
 * `NEEDS` matters as much as its content: a need with broad words, such as the one for a dull
 * garden, stands near or at the end, so that it does not take clauses from the narrower ones.
 */
export interface Need {
  /**
   * The rows of the two languages are independent lists and not pairs: the need for children has
   * one French row and two English ones. To widen a need, add a row when the new wording is a
   * different combination, and add a word to a list when it is another way to say the same part.
   */
  said: Spoken
  /**
   * Takes back a match of `said`. In each need that has one it is a single row of a single list,
   * so one of its words is enough. "It gets hot in the kitchen" has the words for too much sun,
   * but "kitchen" is in `not`, and a parasol would not help there. A word added here silences the
   * need for each sentence that contains it, whatever else is said.
   */
  not?: Spoken // it is about something else then
  /**
   * Things that come up because the trouble is theirs. In "the car gets wet" the car is not asked
   * for, and "not enough chairs for our guests" is a complaint that the serving answers with its
   * own number of chairs. Without this list such a noun would count as a wish beside the need.
   * Compare `gives`, which has the opposite effect.
   */
  about?: readonly Noun[] // named with it, and no wish of their own
  /**
   * Set for the bins and for the parking of vehicles. Their rows ask for two parts, what it is and
   * that it has no place, and people tend to spread these: "We have two cars. There is nowhere to
   * put them." Taken one by one, neither sentence fills a whole row.
   */
  isWhole?: true // said over several sentences
  /**
   * Set only on the need for a dull garden, whose lists hold very common words such as "empty",
   * "sad" or "ugly". Each of its servings has an `at`, so it has an answer only where a place was
   * named; there is no row for a complaint about the garden as a whole.
   */
  isVague?: true // tells no more than that it is not nice there
  /**
   * If one of these is named, the request already holds its own solution and the need should not
   * add another: "too sunny, put a parasol there" wants the parasol and not a tree as well. A
   * thing that belongs to the trouble itself must stay out. The need about a hedge before the view
   * lists only `fence`, since the hedge is named each time, and the one about jumping over a hedge
   * or fence has an empty list for the same reason.
   */
  gives: readonly Noun[] // whoever names one of them knows himself what he wants
  /**
   * Goes from the particular to the general. In the need for shade the named places come first,
   * then what already stands, then a tree behind the house. "No shade on the terrace" passes the
   * row for the table and takes the pergola; with no place said and a table there, it is the
   * parasol over the table. Swapping rows changes answers even when their text stays the same.
   */
  served: readonly Serving[]
}

/** In each row the lists parted by "&" are all said, in any order; a row is enough. */
type Spoken = Readonly<Record<Language, readonly (readonly RegExp[])[]>>
/**
 * Turns the rows into patterns once, when the module loads, so testing a request builds nothing.
 * It reads `lists`, a `const` declared just below, at the moment it is called. That works because
 * the first call comes after that declaration; a `spoken(...)` constant moved above `lists` would
 * throw a ReferenceError on import.
 */
const spoken = (fr: readonly string[], en: readonly string[]): Spoken => ({
  fr: fr.map(lists),
  en: en.map(lists),
})
/**
 * The row is cut at " & " first and each part becomes one list, so "a; b & c; d" means a or b,
 * together with c or d. The spaces around the sign belong to the separator: "a&b" would stay one
 * part. Shared constants are spliced into the rows as text, so none of them may contain " & ",
 * which would cut the row in the wrong place. `map` also hands `words` the index as a second
 * argument, which matters if that function ever gets an optional second parameter.
 */
const lists = (row: string) => row.split(' & ').map(words)

/**
 * True as soon as one row has all its lists in the text. The lists are independent of order and
 * distance, so two words far apart still fill a row. `plain` has to be in the form of the word
 * lists, without accents and with a space for the apostrophe, or "été" would miss "ete". A
 * language with no rows gives false. The patterns are shared between calls, so they must not carry
 * the `g` or `y` flag, which would make `test` start where the last match ended.
 */
export const isSaid = (said: Spoken, plain: string, language: Language) =>
  said[language].some((row) => row.every((list) => list.test(plain)))

const WISH = {
  fr: 'veux; veut; voulons; voudrais; voudrait; voudrions; aimerais; aimerait; aimerions; adore; adorons; aime; aimons; reve; envie; pouvoir; puisse; puissent; faut; faudrait; besoin; manque; idee; histoire; pour',
  en: 'want; wants; need; needs; like; love; loves; d; hoping; hope; dream; dreaming; fancy; enjoy; able; can; could; to',
}
/**
 * Words for a place that is sought, and also for its absence: "nowhere to eat" and "pas d’endroit"
 * are wishes as much as "a spot to eat" is. The English sitting rows do not use this constant.
 * They write out a narrower list, without "room", "bit" and "zone" and with "where can" in place
 * of "where", so a change to the English text here reaches only the need for meals.
 */
const SOMEWHERE = {
  fr: 'endroit; coin; coins; place; espace; lieu; quelque part; nulle part; rien; quoi; ou; zone; recoin; emplacement; aucun; pas',
  en: 'somewhere; place; spot; area; corner; nook; space; nowhere; anywhere; room; no; nothing; something; where; bit; zone; haven; hideaway; retreat',
}
/**
 * Tells a meal or a rest in the garden from one indoors. It takes positions and times as well as
 * places, so "under the stars" and "this summer" count. Rows may add to it by writing more words
 * after it with "; ", as the English sitting row does with sunsets, evenings and mornings.
 */
const OUTSIDE = {
  fr: 'dehors; exterieur; jardin; terrasse; plein air; air; soleil; ombre; sous; piscine; ete; etoiles; derriere; devant; fond',
  en: 'outside; outdoors; outdoor; alfresco; fresco; air; garden; yard; terrace; patio; deck; sun; sunshine; shade; under; pool; summer; stars; back; front',
}
/**
 * Written as a bare list without a separator at either end, so that rows can put "; " and more
 * words on both sides of it. "Year old" is there for "our three year old", where no noun for a
 * child is used. French "petit" also counts by itself, as in "un petit jardin", so each row that
 * uses this list asks for at least one more part after " & ".
 */
const LITTLE_ONES = {
  fr: 'bebe(s); enfant(s); petits|petites enfants; petit|petite; petits; petites; gamin…; gosse(s); fils; fille(s); jumeaux; loulou(s); bout de chou; bouts de chou',
  en: 'kid(s); boy(s); girl(s); child; children; baby; babies; toddler(s); little one(s); little ones; grandchild…; grandkid(s); son; daughter; twins; year old; year olds; infant(s); youngest; grandson; granddaughter',
}
/**
 * Joined to `LITTLE_ONES` wherever a child and a dog cause the same trouble: falling into water,
 * climbing over, running off, a garden that is safe for them. It is left out where the sense
 * differs, as in the need for something to play with. The need about eaten vegetables and the
 * English row about mess on the lawn name their own animals, so a new breed added here does not
 * reach them.
 */
const PETS = {
  fr: 'chien(s); chienne; chiot(s); chat(s); toutou; labrador; berger',
  en: 'dog(s); puppy; puppies; cat(s); kitten(s); labrador; terrier; spaniel',
}
/**
 * Used by the first need only, once with words of fear and once with children or pets. "The kids
 * run near the pool" fills the second kind of row with "kids", "pool" and "near", and the answer
 * is a fence around the pool, provided a pool stands there. "Swimming" alone is enough for this
 * part, so the need has a `not` list for people who just love to swim.
 */
const WATER = { fr: 'piscine; eau; bassin; baignade', en: 'pool; water; swimming; deep end' }
/**
 * Used as `where`, to choose a shaded version of an answer and not to detect the need for shade,
 * which has its own entry. For sitting and lying it appears twice in the list: first with
 * `standing: ['feuillu']`, which puts the seat under the tree that is there, and then without,
 * which brings a parasol along. The order of the two is what keeps a parasol from being added
 * beside a tree.
 */
const SHADY = spoken(
  ['ombre; ombrage…; ombrag…; frais; fraiche; abri du soleil; loin du soleil'],
  [
    'shade; shady; shaded; out of the sun; out of the heat; cool; cooler; not in the sun; away from the sun; not too sunny|hot',
  ],
)
/**
 * A hedge does nothing against a look from a balcony or an upper floor, so with these words the
 * first row of `SCREENED` covers the terrace with a pergola. That row also wants a terrace to be
 * there and the place to be the table, the terrace or not said at all; otherwise the usual hedges
 * follow.
 */
const FROM_ABOVE = spoken(
  ['haut|dessus; plongeant…; etage(s); balcon(s); immeuble…'],
  ['upstairs; from above; first|second|top|upper floor; balcon…; down; flats; tower…'],
)
/**
 * Things that people name as a remedy of their own when they feel exposed. It is wider than
 * plants: lighting, seats, a pond and a pergola are in it. The groups are spread from `as const`
 * tuples, which keeps the names as literals, so that one that is no `Noun` fails to compile. It is
 * used only to build `SCREENING`, and an entry added here reaches each need that spreads or lists
 * that one.
 */
const PLANTING: readonly Noun[] = [
  ...(['flowers', 'fleuri', 'shrubs', 'arbuste', 'lavande', 'graminee', 'feuillu', 'olivier'] as const),
  ...([
    'fruitier',
    'chene',
    'bouleau',
    'palmier',
    'cypres',
    'pin-parasol',
    'hedge',
    'garden',
    'lawn',
  ] as const),
  ...(['vegetables', 'lighting', 'pond', 'equipment', 'bench', 'lounger', 'parasol', 'pergola'] as const),
]
/**
 * `garden` and `lawn` are taken out because in "hide the garden from the road" they say where and
 * not what, and with them in `gives` the need would give way to a wish nobody made. Terrace and
 * pool are absent for the same reason, so "some privacy on the terrace" is still answered. The
 * need for a dull garden adds some of these back for itself.
 */
const SCREENING: readonly Noun[] = [
  ...PLANTING.filter((noun) => noun !== 'garden' && noun !== 'lawn'),
  ...(['fence', 'awning'] as const),
]

/**
 * One answer per side. `behind` does not use {on}: the screen belongs at the far end of the
 * garden, and "behind the house" would put it next to the walls. Keep `front` first, because the
 * need about wind and noise takes that row by its index and adds words about traffic to it. The
 * need about ugly sights uses the list twice, first tied to `BEYOND` and then freely at its end.
 */
const SCREENED_SIDES: readonly Serving[] = [
  { at: ['front'], fr: 'une haute haie devant', en: 'a tall hedge in front' },
  { at: ['left', 'right', 'back'], fr: 'de l’intimité {on}', en: 'some privacy {on}' },
  { at: ['behind'], fr: 'de l’intimité au fond', en: 'some privacy at the back' },
]
/**
 * Read from top to bottom. "They see us from upstairs" gives the pergola if a terrace stands
 * there; "the north wind" gives a hedge on the north side through {wind}; then come the sides, the
 * named places, and an existing hedge, which is raised to 2.5 m before three new ones are
 * proposed. The need about wind and noise uses `slice(1)` to leave out the pergola, so that row
 * has to stay the first. The small spreads within a row only group its fields on one line.
 */
const SCREENED: readonly Serving[] = [
  {
    ...{ where: FROM_ABOVE, at: ['table', 'terrace', 'none'], standing: ['terrace'] },
    ...{ fr: 'une pergola sur la terrasse', en: 'a pergola over the terrace' },
  },
  {
    where: spoken(['vent(s) d|du nord|sud|est|ouest'], ['north|south|east|west wind(s)']),
    fr: 'une haute haie du côté {wind}',
    en: 'a tall hedge on the {wind} side',
  },
  ...SCREENED_SIDES,
  {
    ...{ at: ['terrace', 'table'], standing: ['terrace'] },
    fr: 'une haute haie à gauche de la terrasse, une haute haie à droite de la terrasse',
    en: 'a tall hedge on the left of the terrace, a tall hedge on the right of the terrace',
  },
  {
    at: ['pool'],
    fr: 'une haute haie à gauche de la piscine, une haute haie à droite de la piscine',
    en: 'a tall hedge on the left of the pool, a tall hedge on the right of the pool',
  },
  { at: ['bench'], fr: 'une haute haie autour du banc', en: 'a tall hedge around the bench' },
  { standing: ['hedge'], fr: 'rehausse la haie à 2,5 m', en: 'raise the hedge to 2.5 m' },
  {
    fr: 'une haute haie à gauche, à droite et au fond',
    en: 'a tall hedge on the left, on the right and at the back',
  },
]
/** Nothing of one's own. */
const BEYOND = spoken(
  [
    'rue; route; voisin(s); voisine(s); immeuble(s); usine; hangar; parking; chantier; pylone(s); voie ferree; autoroute',
  ],
  [
    'street; road; neighbour…; neighbor…; next door; factory; warehouse; car park; building(s); building site; pylon(s); railway; motorway; flats',
  ],
)
/**
 * With these words a landmark is named in order to keep away from it. "Loungers away from the
 * pool" also mentions the pool, so in the list for lying down this row has to come before the one
 * that puts loungers by the pool; it sends them behind the house. Moving it further down would
 * give the exact opposite of what was asked.
 */
const AWAY = spoken(
  ['loin|ecart|distance de|du|des|d; pas [w] pres|cote|bord de|du|des'],
  ['away|far|distance from; not [w2] next|near|close|by|beside; but not'],
)
/**
 * Shared by the need about jumping over and the one about getting out or in. In the first it is
 * the last resort, after raising the hedge that was named or a fence that stands there. The gate
 * is part of the wish, since a closed line around the plot would otherwise leave no way through.
 */
const FENCED: Serving = {
  fr: 'une clôture autour du terrain avec un portail',
  en: 'a fence around the plot with a gate',
}
/**
 * Has no condition of its own; the need about mud spreads it into a row and adds a `where` with
 * words about cars and parking. Spreading makes a new object, so this one stays unconditional. If
 * it were listed there as it is, it would fit each case and the paved path to the front door after
 * it could not be reached.
 */
const DRIVE: Serving = {
  fr: 'une allée en gravier de la rue au garage',
  en: 'a gravel drive from the street to the garage',
}
/**
 * Cars and bigger vehicles in one text, since they share the same troubles: weather, turning and
 * no place to stand. The difference is made later, in the servings, where `BELONGINGS.bigVehicle`
 * is asked for alone. There it leads to a carport 3 m high, or to a parking space with its own
 * length in {long}, and the next row gives the ordinary size.
 */
const VEHICLES = {
  fr: `${BELONGINGS.car.fr}|${BELONGINGS.bigVehicle.fr}`,
  en: `${BELONGINGS.car.en}|${BELONGINGS.bigVehicle.en}`,
}
/**
 * Says that something has nowhere to go: no room, a search for a spot, a blocked drive, or someone
 * who comes with it. It is put beside bins, vehicles and stored things, since "we need more space"
 * alone does not tell for what. "The van blocks the gate" fills both parts of the parking row
 * without any word about parking. The bins and the stored things add their own signs after it,
 * such as being seen or lying around.
 */
const PLACELESS = {
  fr: 'nulle part; ou [w5] met…|gar…|rang…|stock…|laiss…|pos…|rentr…|planqu…|va|vont; va|vont ou; pas|plus|aucune|aucun|manque|peu|seule|trouve…|faut|faudrait|besoin|prevo…|une|quelle [w4] place|places|endroit|emplacement|coin; bloque…|gene… [w2] garage|portail|allee|entree; vient|viennent|arrive|arrivent avec',
  en: 'nowhere; somewhere; where [w5] go|put|keep|park|store|live|leave|stash; no|not|any|only|need|needs|want|find|enough|needing [w5] place|space|room|spot|home; block|blocks|blocking the|our garage|drive|driveway|gate|entrance; coming|comes|visiting with|in a|his|her|their',
}
/**
 * Holds both the cause, such as rain or frost, and what comes of it, such as rust, rot or
 * droppings, and also things that merely stand outside overnight. With a vehicle it leads to a
 * carport, with stored things to a shed. The vehicle's need stands before the one for parking, so
 * "the car sleeps outside in the snow" is answered with a roof and not with a bare parking space.
 */
const WEATHER = {
  fr: 'pluie; pleut; prend|prennent l eau; orage; mouill…; tremp…; rouill…; pourri…; givre; gel; gele; neige; grele; fiente(s); seve; soleil; gratter; feuilles; intemperies; dort|dorment|couche|couchent|reste|restent|passe|passent [w3] dehors|trottoir|rue; dehors tout|toute; hiver; bache(s); au sec; abrit…',
  en: 'rain; rains; wet; soaked; rust…; rot; rots; rotting; dry; damp; tarp; tarpaulin; winter; frost; frozen; snow; hail…; ice; icy; scrap…; sap; droppings; bird…; leaves; weather; sun; elements; shelter; out in; sleep|sleeps|sits|sit|stands|stand|left|stays|stay|lives|live outside|out',
}
/**
 * The five keys of `SIDES`, for servings whose {on} reads well with each of them: a tree, a bench,
 * loungers, a shed. It is written by hand, so a side added to `SIDES` has to be added here too.
 * Lists that treat `front` or `behind` in a row of their own name just the remaining sides
 * instead.
 */
const SIDES_SAID = ['left', 'right', 'back', 'behind', 'front'] as const

/** The more particular ones first: a clause is heard as the first that it says. */
export const NEEDS: readonly Need[] = [
  // children and water
  {
    said: spoken(
      [
        `${WATER.fr} & peur; danger…; inquiet…; inquiete…; risque…; securis…; securite; proteg…; noy…; angoiss…; cauchemar; flippe; stress…`,
        `${LITTLE_ONES.fr}; ${PETS.fr} & tombe…; noy…; securis…; securite; accident… & ${WATER.fr}; jardin; tout; dedans`,
        `${LITTLE_ONES.fr} & ${WATER.fr} & marche; court; courent; approch…; seul; seule; surveill…; acces; ferm…; ouverte`,
        'sait|savent|sais|sachent [w] pas nager; ferm…|clotur…|barricad…|entour… la|notre|ma piscine',
      ],
      [
        `${WATER.en} & scare…; worr…; danger…; afraid; terrif…; nervous; safe; safer; safely; safety; unsafe; secure; drown…; frighten…; anxious; nightmare; panic…; fall; falls; falling; fell; fallen; slipped`,
        `${LITTLE_ONES.en}; ${PETS.en} & ${WATER.en} & near; head…; straight; drawn; obsess…; attract…; towards; get in; get to; crawl…; walk…; run; runs; running; wander…; curious; alone; watch…; keep; open; beeline; right there; deep`,
        `${LITTLE_ONES.en}; ${PETS.en}; he; she; they & can t|cannot|don t|doesn t|couldn t|never [w5] swim`,
        'close|fence|shut|block|rail the|our|my pool; close|fence|shut|block off the|our|my pool',
      ],
    ),
    not: spoken(
      ['arbre; escalier; balcon; trop petite; cogn…'],
      ['tree; stairs; balcony; too small; to|we|love|go|people swim; bump…'],
    ),
    gives: [...SCREENING, 'hedge', 'gate', 'poolHouse'],
    served: [{ standing: ['pool'], fr: 'une clôture autour de la piscine', en: 'a fence around the pool' }],
  },
  // who eats what grows there
  {
    said: spoken(
      [
        'lapin(s); chevreuil(s); sanglier(s); chat(s); chien(s); poule(s); biche(s); limaces & mange…; bouff…; devor…; grignot…; ravag…; creus…; saccag…; pietin…; pipi; dans & potager; legumes; salades; tomates; carottes; fraises',
      ],
      [
        'rabbit(s); deer; cat(s); dog(s); hens; chickens; fox…; badger(s); boar…; pigeons & eat…; ate; dig…; nibbl…; trampl…; destroy…; ruin…; in; into; raid… & veg…; lettuce(s); tomatoes; carrots; beans; strawberries; salad',
      ],
    ),
    gives: ['fence', 'hedge'],
    served: [
      {
        standing: ['vegetables'],
        fr: 'une clôture autour du potager',
        en: 'a fence around the vegetable patch',
      },
    ],
  },
  // over what stands there
  {
    said: spoken(
      [
        `${LITTLE_ONES.fr}; ${PETS.fr}; il; elle & saute…; passe|passent [w] dessus; grimpe…; enjambe…; escalade…; franchi… & cloture; haie; barriere; grillage; palissade`,
      ],
      [
        `${LITTLE_ONES.en}; ${PETS.en}; he; she & jump…; leap…; climb…; clears; hop…; get|gets|getting|got|goes over & fence; hedge; railing…`,
      ],
    ),
    not: spoken(['piscine'], ['pool']),
    gives: [],
    served: [
      {
        where: spoken(['haie'], ['hedge']),
        standing: ['hedge'],
        fr: 'rehausse la haie à 2 m',
        en: 'raise the hedge to 2 m',
      },
      { standing: ['fence'], fr: 'rehausse la clôture à 1,8 m', en: 'raise the fence to 1.8 m' },
      FENCED,
    ],
  },
  // who gets out, or in
  {
    said: spoken(
      [
        `${LITTLE_ONES.fr}; ${PETS.fr}; poules; poney; il; elle; ils & echapp…; sauve; sauvent; sauver; fugue…; enfui…; file; filent; barre; barrent; malle; divague…; balade partout; passe…|faufile…|glisse… [w2] travers|sous|dessous|trous`,
        `${LITTLE_ONES.fr}; ${PETS.fr}; poules; il; elle; ils & va|vont|court|courent|part|partent|finit|traverse|finissent dans|sur|chez|vers|jusqu & rue; route; voisin(s); chaussee`,
        'n importe qui; tout le monde; inconnus; gens; voisin(s); sanglier(s); chevreuil(s); rodeur(s); cambriol…; promeneurs; passants; voleurs & entre chez|dans|ici|comme|sans; entrent; entrer; rentre; rentrent; passe par; passent par; traverse; traversent; coupe|coupent par; comme dans un moulin',
        'ballon(s); balle(s); foot & voisin(s); rue; route; par dessus',
        'ouvert|ouverte a tous|tout; pas|rien ferme|cloture|clos; comme dans un moulin',
      ],
      [
        `${LITTLE_ONES.en}; ${PETS.en}; hens; chickens; pony; he; she; they & escap…; is|s off down|out|again|across; runs|running|run|ran off|away|out|into|onto; way of keeping; keep [w3] in; squeez…; digs|dig|dug out|under; gets|getting|get|got out|loose|through; bolts; bolted; wanders|wander|wandered off|out; takes|took off; legs it; disappear…; roam…`,
        `${LITTLE_ONES.en}; ${PETS.en}; hens & in|into|onto|on|to|towards the road|street|traffic; next door`,
        'anyone; anybody; everyone; everybody; strangers; people; burglars; deer; boar…; neighbour…|neighbor… [w] dog|dogs|cat|cats; foxes; thieves; walkers; kids from & walk|walks|wander|wanders|get|gets|come|comes|coming|cut|cuts|stroll|strolls|drive|drives|trespass|climb|march [w] in|across|over|through|onto; trespass…; shortcut; short cut',
        'dog(s); cat(s); fox… & poop…; poo; poos; wee; wees; mess; business & lawn; garden; grass; our',
        'ball; balls; football; frisbee & over; neighbour…; neighbor…; next door; road; street',
      ],
    ),
    not: spoken(
      ['piscine; voir; voient; regard…; mange…; manger; velo'],
      ['pool; look…; see; sees; seen; watch…; eat; eats; can|could not; sun'],
    ),
    gives: ['fence', 'hedge', 'gate'],
    served: [FENCED],
  },
  // mud, on no way of which an end is said
  {
    said: spoken(
      [
        'boue; boueux; boueuse; gadoue; flaque(s); bourbier; patauge…; patouille…; embourb…; enfonce…; enlise…; glissant…; glisse; glissent; degueulass…; marecage',
        'pied(s); chaussure(s); chaussettes; bottes; talons; godasses; baskets; escarpins & mouille…; trempe…; sale(s); crott…; plein|pleins|pleines de; foutu…; eau; abim…; enfonc…',
        'poussette; fauteuil roulant; roues; valise(s); poubelles; deambulateur; roulettes; brouette & herbe; pelouse; coince…; passe pas; passent pas; bloqu…; galere; terre; roule…; avance pas',
        'marche…; passe…; traverse…; roule…; gare; pietin… & dans|sur|par l|la|mes|les|nos herbe|pelouse|terre|fleurs|massifs; la pelouse|herbe',
      ],
      [
        'mud; muddy; puddle(s); soggy; squelch…; bog; boggy; bogged; quagmire; swamp; wade; wading; slip; slips; slipped; slippery; slipping',
        'shoes; feet; foot; boots; trainers; heels; socks; slippers; wellies & wet; soaked; soaking; filthy; dirty; ruined; sink…; muddy; stuck; drenched; caked',
        'pram; pushchair; buggy; stroller; wheelchair; walker; zimmer; suitcase(s); bins; wheelbarrow; wheels; tyres; car & grass; lawn; stuck; sink…; soft ground; won t go; bumpy; soil; earth',
        'trampl…; tread…; walk…; cross…; trudge; tramp; tramping; go; drive; park & trample|trampling|trampled the|my|our; across|over|through|on the|wet grass|lawn|wet',
      ],
    ),
    not: spoken(
      ['comme un|une; piscine; peins; tond…; enlev…; tout autour; ballon; bois'],
      ['like a|an; paint; mow…; remove; into the pool; all round; all around; ball; wood; timber'],
    ),
    gives: ['path', 'terrace', 'lawn', 'hole'],
    served: [
      {
        ...DRIVE,
        where: spoken(
          ['voiture(s); auto; roule; gare; garer; camion…; 4x4'],
          ['car; cars; park…; drive; driving; van; tyres; truck'],
        ),
      },
      {
        fr: 'une allée pavée de la rue à la porte d’entrée',
        en: 'a paved path from the street to the front door',
      },
    ],
  },
  // a hedge before the view
  {
    said: spoken(
      [
        'haie(s) & vue; mer; montagne(s); coucher; vallee; campagne; champs; paysage; panorama; lac & cache…; bouche…; gache…; profite…; voit; voir; vois; voyons; empeche…; bloque…; prive…; perd…; plus',
      ],
      [
        'hedge(s) & view(s); sunset; sea; hill(s); mountain(s); fields; valley; countryside; lake; landscape & block…; hid…; spoil…; ruin…; lose; losing; lost; can t; cannot; cut…; way; miss; missing; gone; behind; never',
      ],
    ),
    gives: ['fence'],
    served: [
      {
        ...{ at: ['left', 'right', 'back', 'front'], standing: ['hedge'] },
        ...{ fr: 'baisse la haie {on} à 1 m', en: 'lower the hedge {on} to 1 m' },
      },
      { standing: ['hedge'], fr: 'baisse la haie à 1 m', en: 'lower the hedge to 1 m' },
    ],
  },
  // bins
  {
    said: spoken(
      [
        `${BELONGINGS.bins.fr} & ${PLACELESS.fr}; voir; voit; vois; voie; voient; vue(s); moche(s); laid…; horribl…; affreu…; cach…; planqu…; pue; puent; trainent; renvers…`,
      ],
      [
        `${BELONGINGS.bins.en} & ${PLACELESS.en}; show; display; see; sees; seeing; seen; sight; nobody; look|looks; ugly; awful; hide; hidden; smell…; stink…; eyesore; tidy; blow…; knock…`,
      ],
    ),
    about: ['equipment'],
    gives: ['shed', 'fence', 'hedge'],
    isWhole: true,
    served: [
      {
        standing: ['garage'],
        fr: 'un petit abri de 2 × 1,5 m à côté du garage',
        en: 'a small shed 2 x 1.5 m next to the garage',
      },
      {
        fr: 'un petit abri de 2 × 1,5 m à côté de la maison',
        en: 'a small shed 2 x 1.5 m next to the house',
      },
    ],
  },
  // not to see something
  {
    said: spoken(
      [
        'cache; cacher; cachez; cachons; caches; masque; masquer; masquez; dissimul…; camoufl…; occult…',
        'plus|pas|marre|assez|supporte & voir; voie; voit; regarder; vue; sous les yeux; sous le nez; spectacle',
        'voit|vois|donne|tombe|vue trop|que|sur|directement; saute aux yeux; gache|gachent la|notre vue; premiere chose qu on voit; horreur',
        'usine; hangar; pylone…; chantier; immeuble; parking; autoroute; voie ferree; silo; antenne & affreu…; moche; horrible; laid; laide; voir; voit; cache…; hideu…; verrue; vue; gache…',
      ],
      [
        'hide; hides; hidden; hiding; cover|covering [w] up; cover|covering it|that|this; screen|screened|screening [w3] off|out|from; screen the; conceal…; disguise; mask; camouflage; block|blocks out|off',
        'don t; do not; not; sick; tired; fed up; hate; stop; can t stand; rather; no longer; bored & see; seeing; look|looking at|onto; stare|staring at; sight',
        'neighbour…|neighbor… s [w2] shed|garage|wall|house|fence|extension|caravan|bins; next door s [w2] shed|garage|wall|house|fence|extension|caravan|bins; view|sight of the|our|that|those|my; factory; warehouse; pylon…; building site; scrapyard; motorway; railway; silo & ugly; awful; horrible; hideous; depressing; see; view; hide; eyesore; grim; sight; behind',
        'eyesore; first thing you|we|i|people see; all|only [w2] we|you|i|can [w] see; spoils|ruins|ruining|spoiling the|our view; blot on the',
      ],
    ),
    not: spoken(
      ['enlev…; supprim…; peins; derriere des; compteur; cable…; chambre; tuyau…'],
      [
        'see|seeing|look|looking|watch|watching [w] us|me|my kids|our kids; people|neighbours|neighbors|they|anyone|everyone [w3] see|seeing|look|looking; view of the sea|hills|mountains|fields|garden|valley; remove; take [w] out|away|down; paint; cable…; wire(s); bedroom; pipe(s); can t see anything; hide and seek',
      ],
    ),
    gives: SCREENING,
    served: [
      ...SCREENED_SIDES.map((serving) => ({ ...serving, where: BEYOND })),
      {
        at: ['garage'],
        fr: 'une rangée d’arbustes le long du garage',
        en: 'a row of shrubs along the garage',
      },
      {
        ...{ at: ['vegetables', 'shed'], standing: ['terrace'] },
        ...{ fr: 'une haute haie pour cacher {the}', en: 'a tall hedge to hide {the}' },
      },
      {
        ...{ at: ['pool'], standing: ['terrace'] },
        ...{ fr: 'une haie entre la terrasse et {the}', en: 'a hedge between the terrace and {the}' },
      },
      {
        at: ['vegetables', 'shed', 'pool', 'table', 'bench'],
        fr: 'une haie autour {of}',
        en: 'a hedge around {of}',
      },
      ...SCREENED_SIDES,
    ],
  },
  // not to be seen
  {
    said: spoken(
      [
        'vis a vis; intimite; regards; sous le regard; regard de|des; indiscret…; plongeante; protege… [w4] regards; en vitrine; aquarium; a la vue de; curieux; voyeur…; epie…; espionn…; observe…; de|depuis sa|leur|leurs fenetre(s)|balcon; au spectacle; etre|sentir|sois|suis|est|sont tranquille|tranquilles; jamais tranquille(s)',
        'nous|me|m|moi|on & nous|me|m voi…; nous|me|m regard…; nous|me|m mate…; nous|me|m scrut…; nous|me|m reluqu…; etre vu|vus|vue; est vu(s)',
        'voisin(s); voisine(s); gens; passants; ils; rue; route; en face; tout le monde; facteur & voit|voient|regarde|regardent|matent|mate|donne|donnent|plonge|plongent|profite|profitent|vue [w2] tout|chez|dans|sur|jusque|jardin|piscine|terrasse|salon|interieur; vue sur|chez|dans; sous le nez; en permanence; a la fenetre; sur le dos',
      ],
      [
        'privacy; more|feel|be|very|bit|completely private; overlook…; full view; on display; on show; on stage; goldfish bowl; fishbowl; fish tank; prying; nosy; nosey; spying; peeping; gawp…; audience; being|feel|feeling watched|seen|observed|stared; feel|feeling exposed; spied on; from her|his|their [w] window|windows|balcony|bedroom; secluded; can|could|to|always|constantly see|watch|seeing|watching us|me; walk|sunbathe|swim [w2] naked|topless; in the nude; always|constantly|forever at his|her|their window; shield|protect|screen|hide [w4] from [w2] neighbours|neighbour|neighbors|street|road|view|people; line of sight; see|sees|look|looks|looking right|straight|directly into|onto|in|at|over|down',
        'see|sees|watch|watches|watching us|me|everything; stare|stares|staring|look|looks|looking|gawk|gawking|spy|spies|peer|peering [w2] at|on|upon us|me|everything; heads|faces [w3] over; over the hedge|fence & neighbour…; neighbor…; people; everyone; everybody; anyone; they; he; she; passers; heads; kids; next door; strangers; who; see|watch|look|stare us; at us',
        'neighbour…; neighbor…; people; everyone; everybody; passers; they; next door; window(s); street; road; anyone & look|looks|looking|see|sees|stare|stares|staring|peer|peers|peering|gaze|peek|facing|face [w2] in|into|down|on|onto|over|straight|our; us',
        'neighbour…; neighbor…; people; everyone; passers; strangers; they; anyone & see|sees|watch|watching|look|looks|stare [w2] my|our kids|children|family|washing|garden|terrace|pool|house|windows; see|sees|watch|watches my|our|the kids|children|family',
      ],
    ),
    not: spoken(
      ['depuis|de la|le cuisine|salon; haie trop; bruit'],
      [
        'privacy without; from the|my kitchen|lounge|bedroom; view|views of|over the sea|hills|fields; something to look at; look|looks in red|blue|green; first thing',
      ],
    ),
    gives: SCREENING,
    served: SCREENED,
  },
  // the wind and the noise
  {
    said: spoken(
      [
        'vent; vents; venteu…; vente; ventee; courant(s) d air; rafales; mistral; tramontane; bourrasques; bruit; bruits; bruyant…; vacarme; boucan; entend|entends [w2] voitures|camions|route|rue|voisins|trains|motos',
      ],
      [
        'wind; winds; windy; windswept; draughty; drafty; gale(s); gusts; breezy; blown|blows|blowing [w3] away|over|off; noise; noisy; noises; racket; din; hear ourselves|myself; traffic noise; hear|hearing [w3] cars|traffic|road|street|trains|neighbours|neighbors|lorries|trucks',
      ],
    ),
    not: spoken(
      ['eolien…; chambre; fenetre(s); sous le vent; barbecue a l abri'],
      ['turbine; bedroom; window(s); chimes'],
    ),
    gives: SCREENING,
    served: [
      {
        ...SCREENED_SIDES[0]!,
        where: spoken(
          ['voiture(s); route; rue; camions; circulation; trafic; motos'],
          ['cars; traffic; road; street; lorries; trucks'],
        ),
      },
      ...SCREENED.slice(1),
    ],
  },
  // bent backs and vegetables
  {
    said: spoken(
      [
        'dos; genoux; baisser; pencher; plier; accroupi…; lumbago; arthrose; fauteuil roulant; courber; debout & potager; legumes; salades; tomates; jardiner; jardinage; planter; cultiver; recolter',
      ],
      [
        'my|his|her|bad|sore|aching|dodgy back; back pain|trouble|problems|hurts|aches|is|s; knee(s); bend; bending; stoop…; kneel…; crouch…; wheelchair; hip(s); arthritis; standing up & veg…; allotment; lettuce(s); tomatoes; gardening; growing; weeding; grow; herbs',
      ],
    ),
    gives: [],
    served: [
      {
        fr: '2 carrés potagers surélevés de 80 cm de haut derrière la maison',
        en: '2 raised vegetable beds 80 cm high behind the house',
      },
    ],
  },
  // too much sun
  {
    said: spoken(
      [
        'pas|aucun|aucune|jamais|manque|besoin|peu|plus|faudrait|faut|veux|veut|voudrais|sans|zero|ajoute|mets [w2] ombre; ombrager; abriter du soleil',
        'la chaleur; trop|tellement|si|hyper|super|tres chaud; trop|tellement de soleil; plein soleil|cagnard|ete; cagnard; fournaise; un|le|comme four; etuve; sauna; fait|faire|sera|etait [w2] chaud; cuis|cuit|cuisons|cuisez|crame|cramons|grille|grillons|brule|rotit; creve…|meurt|mourir|crevons|etouffe…|suffoque… de|la|sous chaud|chaleur; insolation; coup(s) de soleil; intenable; invivable; irrespirable; insupportable; soleil|ca tape|cogne|tapait; soleil me|nous|vous tape|cogne|aveugle; aveugle…; impossible de rester|tenir|s; soleil dans les yeux; soleil [w2] visage|figure|yeux; canicule',
      ],
      [
        'the heat; unbearable; unusable; impossible in|at august|july|noon|lunchtime|summer; no|any|some|more|need|needs|want|without|of|little|zero|lacks|add [w] shade; shade for|over|on the|our',
        'too hot|sunny; terribly|so|really|awfully|very|unbearably|stinking hot; gets|get|getting|be|it s [w] hot; boil…; baking; bakes; baked; roast…; fry…; swelter…; scorch…; melt…; cooked alive; sunburn…; burn; burns; full|blazing|blinding|fierce|low|glaring|midday|direct|scorching|much sun; sun beats|blazes|is right|in my|in our; oven; furnace; sauna; sunstroke; heatstroke; heatwave',
      ],
    ),
    not: spoken(
      [
        'trop|moins|fait|donne d|de|beaucoup|trop ombre; fait de l ombre; chambre(s); salon; cuisine; etage; barbecue; pelouse; herbe; plantes',
      ],
      [
        'feet; not too sunny|hot; too much shade; less shade; gives|casts|throws [w2] shade; bedroom(s); living; lounge; kitchen; upstairs; barbecue; bbq; lawn; grass; plants; logs; down',
      ],
    ),
    gives: [
      ...(['parasol', 'pergola', 'awning', 'feuillu', 'chene', 'olivier', 'bouleau', 'palmier'] as const),
      ...(['fruitier', 'bench', 'pool', 'table'] as const),
    ],
    served: [
      { at: ['table'], fr: 'un parasol au-dessus de la table', en: 'a parasol over the table' },
      { at: ['terrace'], fr: 'une pergola sur la terrasse', en: 'a pergola over the terrace' },
      { at: ['bench'], fr: 'un parasol au-dessus du banc', en: 'a parasol over the bench' },
      { at: ['pool'], fr: 'un parasol près de la piscine', en: 'a parasol by the pool' },
      { at: SIDES_SAID, fr: 'un arbre {on}', en: 'a tree {on}' },
      { standing: ['table'], fr: 'un parasol au-dessus de la table', en: 'a parasol over the table' },
      { standing: ['terrace'], fr: 'une pergola sur la terrasse', en: 'a pergola over the terrace' },
      { fr: 'un arbre derrière la maison', en: 'a tree behind the house' },
    ],
  },
  // meals in the rain
  {
    said: spoken(
      [
        'pluie; pleut; pleuvait; averse(s); flotte; orage; mouille…; trempe… & table; terrasse; mange…; repas; apero; assiettes; couverts; invites; grillades; barbecue(s)',
      ],
      [
        'rain; rains; raining; drizzl…; shower(s); wet; soaked & table; terrace; patio; deck; bench; eat…; lunch; dinner; meal(s); plates; guests; food; barbecue(s); bbq(s)',
      ],
    ),
    not: spoken(
      ['boue; glisse…; marche…; piscine; aime; adore; joli; beau'],
      ['mud…; slip…; walk…; pool; love; lovely; like; nice'],
    ),
    gives: ['pergola', 'awning', 'parasol', 'carport'],
    served: [
      { at: ['bench'], fr: 'une pergola au-dessus du banc', en: 'a pergola over the bench' },
      { standing: ['terrace'], fr: 'une pergola sur la terrasse', en: 'a pergola over the terrace' },
      { standing: ['table'], fr: 'une pergola au-dessus de la table', en: 'a pergola over the table' },
      {
        fr: 'une terrasse derrière la maison avec une pergola',
        en: 'a terrace behind the house with a pergola',
      },
    ],
  },
  // to lie down
  {
    said: spoken(
      [
        'allonger; bronz…; sieste(s); prelasser; lezarder; roupill…; somme; prendre le soleil; dormir dehors; farniente; dorer; bain(s) de soleil; etendre; se vautrer; piquer du nez; profiter du soleil; buller; chiller',
      ],
      [
        'towels; lie|lying|lay|laying down|in|out|back|by|on|about|around; nap; naps; napping; snooz…; doze; dozing; siesta; sunbath…; tan; tanning; tanned; soak up [w2] sun|sunshine; stretch|stretching out; rays; forty winks; lounge|lounging about|around|in|by; catch the|some sun; bake in the sun; sunning',
      ],
    ),
    not: spoken(['linge; chambre'], ['bedroom; layout; bike(s); toys; rubbish; stuff']),
    gives: ['lounger', 'bench', 'equipment', 'furniture', 'garden'],
    served: [
      {
        where: SHADY,
        standing: ['feuillu'],
        fr: '{seats} transats à l’ombre',
        en: '{seats} loungers in the shade',
      },
      {
        at: ['tree'],
        standing: ['feuillu'],
        fr: '{seats} transats à l’ombre',
        en: '{seats} loungers in the shade',
      },
      {
        where: SHADY,
        fr: '{seats} transats derrière la maison avec un parasol',
        en: '{seats} loungers behind the house with a parasol',
      },
      { where: AWAY, fr: '{seats} transats derrière la maison', en: '{seats} loungers behind the house' },
      { at: ['pool', 'terrace'], fr: '{seats} transats près {of}', en: '{seats} loungers by {of}' },
      { at: SIDES_SAID, fr: '{seats} transats {on}', en: '{seats} loungers {on}' },
      { standing: ['pool'], fr: '{seats} transats près de la piscine', en: '{seats} loungers by the pool' },
      { fr: '{seats} transats derrière la maison', en: '{seats} loungers behind the house' },
    ],
  },
  // nothing for guests to sit on
  {
    said: spoken(
      [
        'pas|aucune|plus|manque|moins|que [w3] chaise(s)|places; assises; debout; s asseoir & invites; personnes; amis; convives; gens; monde; sommes; on est|sera; copains; jamais moins',
        'places assises & plus; davantage; autres',
      ],
      [
        'no|not|enough|any|single|only|short|without [w3] chair(s)|seat(s)|seating; stand|standing up|around; on the grass|floor|ground & people; guests; friends; everyone; everybody; us; we re|are|ll; visitors; party',
        'more|extra [w] seats|seating',
        `seat|seating|dining [w] five|six|seven|eight|nine|ten|twelve|5|6|7|8|9|10|12 & for; ${OUTSIDE.en}`,
      ],
    ),
    gives: ['table', 'bench', 'furniture'],
    about: ['chair'],
    served: [
      {
        at: ['pool', 'vegetables', 'shed', 'bench'],
        fr: 'une table avec {guests} chaises près {of}',
        en: 'a table with {guests} chairs by {of}',
      },
      { standing: ['table'], fr: 'mets {guests} chaises à la table', en: 'put {guests} chairs at the table' },
      {
        standing: ['terrace'],
        fr: 'une table avec {guests} chaises sur la terrasse',
        en: 'a table with {guests} chairs on the terrace',
      },
      {
        fr: 'une terrasse derrière la maison avec une table avec {guests} chaises',
        en: 'a terrace behind the house with a table with {guests} chairs',
      },
    ],
  },
  // to eat
  {
    said: spoken(
      [
        `manger; mange; mangeons; diner(s); dejeuner(s); souper; repas; apero(s); aperitif(s); gouter(s); pique nique…; pique niquer; recevoir; banquet; petit dej; casse croute; festoyer; tablee; grillades; brunch(s) & ${WISH.fr}; ${SOMEWHERE.fr}; ${OUTSIDE.fr}`,
      ],
      [
        `sunday roast; roast dinner; eat; eating; dine; dining; lunch; lunches; dinner(s); breakfast(s); supper(s); brunch; meal(s); picnic…; drinks; cocktails; aperitif(s); aperitivo; entertain…; feast(s); host; hosting; dinner party; dinner parties & ${WISH.en}; ${SOMEWHERE.en}; ${OUTSIDE.en}`,
      ],
    ),
    not: spoken(
      [
        'soleil dans les yeux; trop chaud; cuisine; salon; interieur; lapin(s); legumes; poules; salades; en mangeant; salle a manger; voisin(s) nous',
      ],
      [
        'heat; impossible; unbearable; sun is; in my|our|your eyes; too hot; roasting; baking; kitchen; living room; inside; rabbit(s); deer; dining room; vegetables; hens; dinner time; eating up',
      ],
    ),
    gives: ['table', 'furniture', 'bbq', 'outdoorKitchen', 'terrace', 'parasol', 'pergola', 'garden'],
    served: [
      {
        where: spoken(
          ['asseoir|installer|recevoir five|cinq|six|sept|huit|neuf|dix|5|6|7|8|9|10|12'],
          ['seat|sit five|six|seven|eight|nine|ten|twelve|5|6|7|8|9|10|12'],
        ),
        standing: ['table'],
        ...{ fr: 'la table pour {chairs}', en: 'the table for {chairs}' },
      },
      {
        ...{ where: SHADY, at: ['none', 'terrace', 'table', 'behind'], standing: ['table'] },
        ...{ fr: 'un parasol au-dessus de la table', en: 'a parasol over the table' },
      },
      {
        ...{ at: ['tree'], standing: ['feuillu'] },
        fr: 'une table avec {chairs} chaises à l’ombre',
        en: 'a table with {chairs} chairs in the shade',
      },
      {
        at: ['pool', 'vegetables', 'shed', 'bench'],
        fr: 'une table avec {chairs} chaises près {of}',
        en: 'a table with {chairs} chairs by {of}',
      },
      {
        at: ['left', 'right', 'back', 'front'],
        fr: 'une table avec {chairs} chaises {on}',
        en: 'a table with {chairs} chairs {on}',
      },
      {
        standing: ['terrace'],
        fr: 'une table avec {chairs} chaises sur la terrasse',
        en: 'a table with {chairs} chairs on the terrace',
      },
      {
        where: SHADY,
        fr: 'une terrasse derrière la maison avec une table avec {chairs} chaises et un parasol',
        en: 'a terrace behind the house with a table with {chairs} chairs and a parasol',
      },
      {
        fr: 'une terrasse derrière la maison avec une table avec {chairs} chaises',
        en: 'a terrace behind the house with a table with {chairs} chairs',
      },
    ],
  },
  // to sit
  {
    said: spoken(
      [
        `asseoir; assis; assise; assoir; assoit; assied; lire; lecture; bouquin…; poser|reposer|detendre|relaxer|ressourcer|evader; reposer; detente; detendre; relax…; papot…; discut…; bavard…; souffler; boire un|mon|le cafe|the|verre; cafe; siroter; tranquille; calme; cosy; coucher de soleil; tricot…; mediter; contempler; admirer & ${SOMEWHERE.fr}`,
        `asseoir; assoir; lire; bouquiner; me|se|nous poser|reposer|detendre|relaxer; siroter; coucher de soleil; prendre|boire [w2] cafe|the|verre & ${WISH.fr} & ${OUTSIDE.fr}`,
        `bouquin…; me|se|nous poser|reposer|detendre [w] calme|tranquille|paix; au calme & ${WISH.fr}`,
        'coin|endroit|espace & ombre; ombrage; frais; lecture; detente; repos; salon; cocooning',
      ],
      [
        `sit; sits; sitting; seat; seats; seating; read; reading; relax…; relaxation; unwind; rest; resting; chat; chats; chatting; chill; chilling; coffee(s); cuppa; tea; wine; beer(s); feet up; sunset(s); stars; knit…; quiet; peace; peaceful; cosy; cozy; catch up; meditat…; contemplat…; perch & somewhere; place; spot; area; corner; nook; nowhere; anywhere; no; nothing; something; space; haven; hideaway; retreat; where can; where could`,
        `sit; sitting; reading; relaxing; chatting; read; relax; unwind; chat; chill; coffee(s); cuppa; tea; wine; feet up; sunset(s); knit; book & ${WISH.en} & ${OUTSIDE.en}; sunset(s); evening(s); morning(s)`,
        'mother; mum; mom; gran…; parents; elderly; nan; dad & enjoy; rest; comfortable; sit & garden; outside; fresh air',
        'place|spot|corner|area|nook|somewhere & shady; shade; cool; out of the sun',
      ],
    ),
    not: spoken(
      [
        'montre…; cuisine; chambre; interieur; bureau; salon de|avec|plus; voisin(s); peut|peux pas [w2] asseoir|tenir|rester',
      ],
      [
        'table|bench|chairs|loungers|parasol|barbecue go|stand|be|fit|move; show; living room; bedroom; kitchen; inside; study; bigger; neighbour…; neighbor…; rest of; the rest; read the; can t|cannot sit [w] on|there|out|outside|in',
      ],
    ),
    gives: ['bench', 'chair', 'table', 'lounger', 'furniture', 'equipment', 'pergola', 'terrace', 'garden'],
    served: [
      { where: SHADY, standing: ['feuillu'], fr: 'un banc à l’ombre', en: 'a bench in the shade' },
      { at: ['tree'], standing: ['feuillu'], fr: 'un banc à l’ombre', en: 'a bench in the shade' },
      {
        where: SHADY,
        fr: 'un banc derrière la maison avec un parasol',
        en: 'a bench behind the house with a parasol',
      },
      {
        where: AWAY,
        standing: ['feuillu'],
        fr: 'un banc à l’ombre',
        en: 'a bench in the shade',
      },
      { at: ['thing'], fr: 'un banc près {of}', en: 'a bench by {of}' },
      { at: SIDES_SAID, fr: 'un banc {on}', en: 'a bench {on}' },
      { fr: 'un banc derrière la maison', en: 'a bench behind the house' },
    ],
  },
  // what is left out in the weather
  {
    said: spoken(
      [`${VEHICLES.fr}; pare brise & ${WEATHER.fr}`],
      [`${VEHICLES.en}; windscreen; windshield & ${WEATHER.en}`],
    ),
    not: spoken(['boue; herbe'], ['mud; grass']),
    about: ['car', 'vehicle'],
    gives: ['carport', 'garage', 'shed'],
    served: [
      {
        where: spoken([BELONGINGS.bigVehicle.fr], [BELONGINGS.bigVehicle.en]),
        fr: 'un carport de 3 m de haut à côté de la maison',
        en: 'a carport 3 m high next to the house',
      },
      { fr: 'un carport à côté de la maison', en: 'a carport next to the house' },
    ],
  },
  // room to turn
  {
    said: spoken(
      [`${VEHICLES.fr}; garage; devant; marche arriere & tourner; demi tour; manoeuvr…; retourner; reculer`],
      [
        `${VEHICLES.en}; garage; drive; reverse & turn|turning; turn|turning round|around; manoeuvr…; reverse|reversing|back out`,
      ],
    ),
    not: spoken(['tourner autour; tourne mal'], ['turn|turning into|on|off']),
    about: ['car', 'vehicle', 'garage'],
    gives: ['path', 'parking'],
    served: [
      {
        fr: 'une allée en gravier de 5 m de large de la rue au garage',
        en: 'a gravel drive 5 m wide from the street to the garage',
      },
    ],
  },
  // what has no place of its own
  {
    said: spoken(
      [
        `${VEHICLES.fr} & ${PLACELESS.fr}; se|me|la gare|garent|gares|garer; stationn…; rue; route; trottoir`,
        'se|me|nous gare|garent|garons|garer devant|dehors|cote|gauche|droite; ca fait|bientot|maintenant deux|trois|quatre voitures',
      ],
      [
        `${VEHICLES.en} & ${PLACELESS.en}; park|parks|parked|parking it|them|my|the|our|his|her|outside|beside|next|on|in; on the road|street|pavement|verge`,
      ],
    ),
    not: spoken(['boue; herbe; portail; voir; voie; voit'], ['mud; grass; gate; see; sees; seen; car park']),
    about: ['car', 'vehicle', 'garage'],
    gives: ['carport', 'parking', 'path'],
    isWhole: true,
    served: [
      {
        where: spoken([BELONGINGS.bigVehicle.fr], [BELONGINGS.bigVehicle.en]),
        fr: 'une place de parking de 3 m sur {long} {on}',
        en: 'a parking space 3 x {long} m {on}',
      },
      { fr: 'une place de parking {on}', en: 'a parking space {on}' },
    ],
  },
  {
    said: spoken(
      [
        `${BELONGINGS.stored.fr} & ${PLACELESS.fr}; ${WEATHER.fr}; trainent; traine; partout; vole…; vol; deborde; bazar; encombre…`,
      ],
      [
        `${BELONGINGS.stored.en} & ${PLACELESS.en}; ${WEATHER.en}; everywhere; lying; stolen; in the way; clutter…; pile…; mess`,
      ],
    ),
    not: spoken(['en bois; crepi; enduit; facade'], ['wooden']),
    about: ['vehicle'],
    gives: ['shed', 'carport', 'garage', 'parking'],
    served: [
      { at: ['garage'], fr: 'un abri de jardin à côté du garage', en: 'a shed next to the garage' },
      { at: SIDES_SAID, fr: 'un abri de jardin {on}', en: 'a shed {on}' },
      { fr: 'un autre abri de jardin à côté de la maison', en: 'another shed next to the house' },
    ],
  },
  // dark rooms
  {
    said: spoken(
      [
        'noir comme dans un four; sombre(s); obscur…; dans le noir; y voit rien; lumiere allumee; cave; grotte; manque|besoin|peu|pas|plus|jamais de|d|assez lumiere|soleil|clarte; allumer|allume|allumons; lugubre; four & salon; sejour; cuisine; chambre; bureau; salle a manger; salle de bains; entree',
      ],
      [
        'pitch black; dark; gloomy; dingy; dim; cave; dungeon; tunnel; lamps; light on|all; lights on; no|little|any|more|much|enough sun|light|daylight|sunlight|sunshine & living room; lounge; sitting room; kitchen; bedroom; study; office; dining room; bathroom; hall; hallway',
      ],
    ),
    not: spoken(
      [
        'trop sombre; plus de lumiere; chambre(s) de|des|d|du|a; peint…; peins; couleur; parquet; meuble…; facade; porte',
      ],
      [
        'too dark; more light; s bedroom|room; paint…; colour; color; floor; furniture; facade; door; dark grey|blue|green|wood',
      ],
    ),
    gives: ['window', 'velux', 'bay', 'frenchWindow', 'glazing'],
    served: [{ at: ['room'], fr: 'plus de lumière dans {room}', en: 'more light in {room}' }],
  },
  // for children
  {
    said: spoken(
      [
        `${LITTLE_ONES.fr}; ${PETS.fr} & jardin; dehors; exterieur & pour; adapte; securis…; securite; jouer; courir; joue; jouent; ou; puissent; pense; ideal`,
      ],
      [
        `${LITTLE_ONES.en}; family; ${PETS.en} & garden; yard; outside & for; safe; safely; right; friendly; proof; suit…; play; run; where; ready; fun; good`,
        'kid|child|family|toddler friendly|proof|safe',
      ],
    ),
    not: spoken(
      ['voisin(s); balancoire; nulle part; rien; s ennuient; trampoline; potager; vue; surveill…'],
      [
        'neighbour…; neighbor…; vegetable; swing; nowhere; nothing; bored; trampoline; window(s); watch; from the',
      ],
    ),
    about: ['garden', 'lawn'],
    gives: ['play', 'shed', 'pool', 'feuillu', 'fence'],
    served: [
      { standing: ['pool'], fr: 'une clôture autour de la piscine', en: 'a fence around the pool' },
      {
        lacking: 'feuillu',
        fr: 'un jardin, une clôture autour du terrain avec un portail',
        en: 'a garden, a fence around the plot with a gate',
      },
    ],
  },
  // nothing to play with
  {
    said: spoken(
      [
        `${LITTLE_ONES.fr} & jouer; s amuser; jeux; s ennuient; occuper & rien; nulle part; ou; aucun; endroit; coin; place; pas`,
      ],
      [
        `${LITTLE_ONES.en}; kid & play; playing; run around; fun; bored; let off steam & nowhere; nothing; somewhere; no; place; area; spot; where`,
      ],
    ),
    about: ['garden', 'lawn'],
    gives: ['play', 'shed', 'pool', 'lawn'],
    served: [
      { standing: ['lawn'], fr: 'une balançoire', en: 'a swing' }, // which can't be had, and the answer says so
      { fr: 'une pelouse, une balançoire', en: 'a lawn, a swing' },
    ],
  },
  // with little work
  {
    said: spoken(
      [
        'jardin; jardiner; exterieur; dehors; tondre; desherber & age; agee(s); ages; vieux; vieille; \\d… ans; retraite…; trop de temps; pas le temps; fatigu…; epuis…; vacances; jamais la; absent…; simplifie…; moins de temps; deteste…; paresseu…; plus la force; peux plus; n y arrive plus; trop de travail; deborde; facile',
      ],
      [
        'garden; gardening; yard; outside; weeding; mowing & less time; old; older; elderly; \\d… s; retired; too much time|work|for; no time; tired; exhaust…; holiday; always|often away; never here|home; simplify; can manage; cope; keep up; busy; black fingers; no green fingers; less work; easy; easier; i m \\d\\d',
        'gardening; weeding; mowing & hate; hates; lazy; can t stand; boring',
        'something|plants|flowers|anything & less work; look after itself|themselves; don t have to|need look|looking|care|water; easy care; survive neglect; hard to kill',
      ],
    ),
    not: spoken(
      ['entretien; entretenir; potager; haie(s); chaise(s); arbre(s); maison'],
      [
        'enjoy; maintenance; upkeep; easy|easier to look after; hedge(s); tree(s); vegetable; chair(s); house; roof; old shed|bench|fence|table; sit; sitting; stand for|long|up',
      ],
    ),
    about: ['garden', 'fleuri', 'flowers'],
    gives: ['lawn', 'lavande', 'terrace'],
    served: [
      { standing: ['feuillu'], fr: 'moins de tonte', en: 'less mowing' },
      { fr: 'un jardin facile à entretenir', en: 'a low maintenance garden' },
    ],
  },
  // flowers wherever one looks
  {
    said: spoken(
      [
        'fleur(s); fleuri…; fleurir & partout; plein; plein de; toute l annee; tout l ete; profusion; beaucoup; maximum; max; perte de vue; toute la saison; debord…; tas; ocean; explosion; mois; au printemps; paradis; adore; adorons',
        'plein|explosion|profusion|feu de|d couleurs|artifice; papillons; abeilles; butiner; pollinisateurs; fleurisse; fleurissent',
      ],
      [
        'flower(s); blooms; blossom(s); flowering & everywhere; all over; wherever; all summer; all year; year round; full of; loads; lots; masses; tons; bursting; sea of; riot; overflowing; paradise; love; loves; adore; as many; mad; crazy; from; season; explosion; plenty; many',
        'butterfl…; bees; bumblebees; pollinators; riot|explosion|sea|blaze|bursting|masses|lots of|with colour|color; colour|color everywhere|all over',
      ],
    ),
    not: spoken(
      [
        'facade; rosier(s); entretien; pas; sans; eau; boulot; allergi…; anglais…; japonais…; champetre; mediterr…; provenc…; zen',
      ],
      [
        'facade; no; not; hate; without; allerg…; water; work; english; cottage; country; japanese; mediterr…; zen',
      ],
    ),
    about: ['fleuri', 'flowers', 'garden'],
    gives: ['lavande', 'fruitier', 'lawn', 'hedge'],
    served: [
      { at: ['left', 'right', 'back'], fr: 'un massif de fleurs {along}', en: 'a flower bed {along}' },
      { at: ['thing'], fr: 'des fleurs autour {of}', en: 'flowers around {of}' },
      {
        where: spoken(['jardin; exterieur'], ['garden; yard; outside']),
        lacking: 'feuillu',
        fr: 'un jardin champêtre, un massif de fleurs le long du côté gauche, un massif de fleurs le long du côté droit',
        en: 'a country garden, a flower bed along the left side, a flower bed along the right side',
      },
      {
        fr: 'des massifs de fleurs de chaque côté de la porte d’entrée, un massif de fleurs le long du côté gauche, un massif de fleurs le long du côté droit',
        en: 'flower beds on both sides of the front door, a flower bed along the left side, a flower bed along the right side',
      },
    ],
  },
  // where it looks dull
  {
    said: spoken(
      [
        'on dirait un|une; ennui; quelque chose|truc [w] joli|sympa|beau|chouette; dommage; donne envie d entrer; envie d entrer; trist…; terne(s); morne(s); vide(s); nu; nue; nus; nues; fade(s); moche(s); laid; laide; affreu…; sinistre(s); mort; morte; desert; deserte; glauque(s); deprim…; ennuyeu…; austere(s); pauvre(s); abandonnee(s); a l abandon; inutilise…; perdu; perdue; sert a rien; fait|est|parait|semble|air [w] abandonne; delaisse…; neglige…; lugubre(s); vilain…; pele; pelee; pele…; minable…; miteu…; honte; pitie; ressemble a rien; sans vie|charme|ame|couleur|interet|caractere; friche; desole; desolant; grisaille; grisatre; neglige; pas|peu [w] accueillant…|joli…|beau|belle|gai|gaie|folichon|terrible|engageant…|attrayant…|vivant…|agreable…|fameux|glorieux|gaies|sexy; y a|avait rien; ya rien; rien d autre|du tout|que; que|juste de la|l|du herbe|pelouse|terre|gazon; pas grand chose; on s ennuie',
        'manqu…; besoin; envie; voir; avoir; mettre; mettez; mets; met; ajout…; donn…; faudrait; faut; plus; peu; apport…; redonn…; voudrais; veux; aimerais & vie; couleur(s); charme; gaiete; verdure; caractere; peps; fantaisie; ame; vert; vegetation; relief; cachet; joie; pep s; punch; vive; vivant; nature; fraicheur',
        'egay…; embelli…; habill…; fleuri…; fleurir; fleuris; fleurissez; fleurit; decor…; enjoliv…; agrement…; arrang…; animer; anime; animez; garni…; valeur; verdi…; vegetalis…; bichonn…; pimp…; refaire une beaute; coup de jeune|frais|neuf|peps; relooker; reveill…; sublim…',
        'plus; rendre; rends; rendez; soit; faire; fasse; trouvent; bien & joli; jolie; beau; belle; agreable(s); gai; gaie; accueillant…; sympa…; chaleureu…; vivant…; fleuri…; coquet…; attrayant…; convivial…; cosy; riant…; colore…; vert; verte; engageant…; avenant…; pimpant…; attirant…',
        'faire|fais|faites|faudrait|faut quelque|un chose|truc|effort de|d|avec|pour|sur|a|au',
      ],
      [
        'lonely; nobody lives; nothing to see; nothing at|to look; sad; dull; drab; bare; empty; boring; bleak; lifeless; dead; gloomy; grim; dismal; depress…; miserable; dreary; soulless; sterile; naked; desolate; abandoned; forgotten; uninviting; unwelcoming; neglected; unloved; forlorn; plain; bland; barren; ugly; awful; horrible; hideous; scruffy; shabby; tatty; bald; unfinished; meh; blah; car park; parking lot; wasteland; moonscape; building site; desert; prison yard; patch of nothing; nothing there|here|growing|special; nothing at all; nothing going on; dead|wasted space|spot|corner; unused; nothing to look at; nothing but grass|soil|earth|gravel|lawn|mud|green; just|only grass|soil|earth|gravel|lawn|mud; nothing [w2] there|here|happening; embarrass…; ashamed; a mess; looks|looking sorry|tired|rough; no life|colour|color|charm|character|soul',
        'need; needs; do with; could use; lack; lacks; lacking; missing; wants; add; give; bring; get; want; like; love; inject; more; bit; some; touch & life; some|more|of|little|it love; colour; color; cheer; cheering; brightening; livening; lift; sprucing; tlc; attention; charm; character; greenery; green; beauty; interest; personality; oomph; jazzing; dressing; softening; joy; sparkle; pizzazz; zing; wow; vibrancy; perking; prettying; makeover; facelift; something',
        'green it|this|that|things up; is|all|just|only concrete; liven; livening; brighten; spruce; smarten; jazz; perk; pretty up; prettying up; dress up; dress it up; doll; pep up; tart; beautif…; embellish…; prettif…; soften; cheer up; cheer it up; cheer the; decorate; enhance; work your magic; do something|anything|sth [w] with|about|to|for|at|on|in; make something|more of; make the most of',
        'nicer; prettier; lovelier; livelier; cheerier; brighter; greener; cosier; friendlier; less boring|dull|bare|sad|empty|grim|plain; more welcoming|inviting|cheerful|attractive|pleasant|beautiful|interesting|lively|colourful|colorful|appealing|friendly|fun|charming|homely|exciting|fun|romantic|lush|natural',
        'make; making; look; looks; be; want; like & pretty; beautiful; lovely; gorgeous; nice; welcoming; inviting; special; charming; cheerful; stunning; attractive; colourful; colorful',
        'not happy|keen|thrilled|impressed with|about|on|by; don t like; hate how|the|looking',
      ],
    ),
    not: spoken(
      [
        'fonce…; clair…; couleur de; meme couleur; porte d entree [w] est|fait|parait|semble; facade; toiture; toit; volet(s); cuisine; salon; sejour; chambre(s); bain(s); salle; mur(s); porte de|du garage; peint…; peins; peindre; repein…; interieur; montre; carrelage; crepi; cloture; haie(s); portail; joli|jolie|bien|beau|belle|mieux en',
      ],
      [
        'nice|good|better|lovely|great|smart in; like|likes|hate|hates the|that|our|this [w] hedge|fence; hedge is|looks|needs; darker; lighter; same colour|color; front door [w] is|looks|seems; facade; roof; shutter(s); kitchen; living; lounge; bedroom(s); bathroom; wall(s); garage|back door; door is|looks|needs; paint…; inside; show; tiles; render; fence; mower; window(s); gate; down',
      ],
    ),
    about: ['garden', 'lawn'],
    isVague: true,
    gives: [...SCREENING, 'lawn', 'path', 'terrace', 'pool', 'table', 'chair'],
    served: [
      { at: ['room'], fr: 'des fleurs près de {room}', en: 'flowers near {room}' },
      { at: ['between'], fr: 'un massif de fleurs {between}', en: 'a flower bed {between}' },
      {
        at: ['front'],
        fr: 'des massifs de fleurs de chaque côté de la porte d’entrée',
        en: 'flower beds on both sides of the front door',
      },
      { at: ['garage'], fr: 'un massif de fleurs à côté du garage', en: 'a flower bed next to the garage' },
      { at: ['path'], fr: 'des fleurs le long de l’allée', en: 'flowers along the path' },
      { at: ['thing'], fr: 'des fleurs autour {of}', en: 'flowers around {of}' },
      { at: ['left', 'right', 'back'], fr: 'un massif de fleurs {along}', en: 'a flower bed {along}' },
      { at: ['behind'], fr: 'un massif de fleurs derrière la maison', en: 'a flower bed behind the house' },
    ],
  },
]

/** Says only that something is to be done, whatever was told before. */
export const DO_SOMETHING: Said = {
  fr: /^[\s,;]*(?:faites?|fais|peux-tu faire|pouvez-vous faire) en sorte[\s.!?]*$|^[\s,;]*(?:r?ajout|met|mett|plant|install|trouv)\p{L}* (?:donc |y )?(?:quelque chose|un truc)[\s.!?]*$|^[\s,;]*(?:mets-en|mettez-en|mettre|en mettre) (?:partout|beaucoup|plein|un maximum|le plus possible)[\s.!?]*$|^[\s,;]*(?:(?:et|donc|alors|du coup|s[’']il (?:te|vous) plaît|svp|stp|merci|c[’']est|ce serait|ça serait|vous|tu|on|il|y a) )*(?:(?:pourr\p{L}+|peu[tx]|pouvez|peut-on|faut|faudrait|faites|fais|trouve[rz]?|aide[rz]?|arrange[rz]?|sécuris\p{L}+|règle[rz]?|possible|moyen)(?!\p{L})[^.,;!?]{0,8}){1,3}(?:faire )?(?:quelque chose|une solution|ça|cela|tout ça|possible|y remédier|(?:l[ea]s?|nous|s[’']en) (?:protéger|abriter))?(?: s[’']il (?:te|vous) plaît| svp| stp| merci)*[\s.,!?]*$/iu,
  en: /^[\s,;]*(?:(?:and|so|please|pls|can|could|would|you|we|i|just|then|maybe|thanks|help|what|any|is|there) )*(?:(?:do (?:something|anything)(?: about (?:it|that|this))?|(?:can|could) (?:you|we) do(?: about (?:the |our )?\w+)?)|fix (?:it|that|this)|sort (?:it|that|this)(?: out)?|help(?: us| me)?(?: please)?|(?:add|put|find|build|make) (?:us |me )?(?:something|a solution)(?: there| in)?|ideas|keep (?:it|them)(?: though)?|make it(?: so)?|go (?:mad|wild|crazy|big)(?: with (?:them|it))?|make it stop|(?:protect|shelter|shield) (?:it|us|them)|put (?:a stop|an end) to (?:it|that)|(?:can|could) you (?:help|do)|possible|some\w* (?:would|might) help)(?: please| pls| thanks)*[\s.,!?]*$/iu,
}

/**
 * Pieces for `FOR_HOW_MANY`, as strings with doubled backslashes. They are bare alternatives, so
 * each use has to wrap them in parentheses, which also makes them capture groups. Group 1 is
 * filled when the number follows, as in "for 8", and group 2 when it leads, as in "8 people"; a
 * reader has to take whichever is set, and gets digits or a word. "For 2 years" gives nothing,
 * because a lookahead refuses units of time and length. Number words begin at two, while digits
 * have no upper limit.
 */
const COUNTS = {
  fr: '\\d+|deux|trois|quatre|cinq|six|sept|huit|neuf|dix|douze|quinze|vingt|trente',
  en: '\\d+|two|three|four|five|six|seven|eight|nine|ten|twelve|fifteen|twenty|thirty',
}
/** How many are to be served: "there are 8 of us", "à 6". */
export const FOR_HOW_MANY: Said = {
  fr: new RegExp(
    `(?:(?<!\\p{L})(?:à|pour|sommes|(?:sont|est|serons|sera)(?: jamais moins de| souvent| toujours| au moins)?|faut|personnes :) ?(${COUNTS.fr})(?! ?(?:m|cm|ans|h|heures)(?!\\p{L}))|(${COUNTS.fr}) (?:personnes|convives|amie?s|invités|adultes|copains|copines|potes|chaises|places))`,
    'iu',
  ),
  en: new RegExp(
    `(?:\\b(?:for|we[’']re|we are|are|be|sits?|seats?|(?:family|party|group) of) (?:up to |about |always |often |never less than |never fewer than |at least )?(${COUNTS.en})\\b(?! ?(?:m|cm|years|months|o[’']clock|pm|am|metres)\\b)|\\b(${COUNTS.en}) (?:people|persons|of us|friends|guests|adults|chairs|seats|grown|mates|pals|besties|girls|lads|coming))`,
    'iu',
  ),
}

/** How a clause begins that only tells something. */
export const TOLD: Said = {
  fr: /^[\s,]*(?:(?:et|mais|car|parce que|puisque|alors|bon|ben|bah|enfin|que|qu[’']|malheureusement|franchement|honnêtement|en fait|du coup|là|ici|en été|l[’']été|l[’']hiver|quand|lorsque|le (?:soir|midi|matin|dimanche)|depuis \S+ \S+|chaque fois que|dès qu[e’'])[\s,]*)*(?:j[’']|c[’']|qu[’']est-ce que|(?:je|on|nous|il|elle|ils|elles|cela|ça|y a|y[’']a|à part|dommage|qui|où|pas (?:une?|même|assez))(?!\p{L}))|(?:c[’']est|sont|est) (?:trop|vraiment|hyper|super|si|tellement|très)(?!\p{L})|^[\s,]*(?:voisins|gens|enfants|tout le monde|les gens|personne|rien)(?!\p{L})/iu,
  en: /^[\s,]*(?:(?:and|but|so|because|as|since|well|now|when(?:ever)?|if|that|who|which|where|honestly|sadly|unfortunately|sorry|no|yes|in (?:the )?(?:summer|winter|evening)|every time|each time|at (?:noon|night|lunchtime))[\s,]+)*(?:(?:(?:no|little|hardly any|never any) (?:sun|light|shade|privacy|daylight)|next door|can[’']t|cannot|not (?:an?|one|even|enough)|somebody|someone|i|we|you|he|she|it|they|there|that|this|those|these|feels|looks|seems)(?:[’']\w+)?\b|(?:neighbou?rs|people|kids|children|everyone|everybody|nobody|anyone|passers[- ]?by)\b)|\b(?:is|are|it[’']s) (?:too|so|very|really|such)\b/iu,
}
/** Something is spoken of; with a colour or a measure beside it, that is wanted. */
export const OF_THING =
  /^[\s,]*(?:(?:and|but|so|because|well|now|et|mais|car|bon|alors)\s+)*(?:(?:my|our|the|his|her|their|mon|ma|mes|notre|nos|le|la|les|ce|cet|cette|ces)\s|l[’'])/iu
/** Who says so wants something done. */
export const WANTED: Said = {
  fr: /(?<!\p{L})(?:faut|faudr\p{L}+|voudr\p{L}+|aimer(?:ais|ait|ions)|(?<!ne |n[’'])veu[tx](?! (?:pas|plus))|voulons|besoin|pourr\p{L}+|peu[tx]-(?:tu|on)|tu peux|pouvez|doit|devr\p{L}+|manque|souhait\p{L}+|envie|préf\p{L}+)(?!\p{L})/iu,
  en: /\b(?:want|need|needs|would|could|can you|can we|please|should|must|(?:i|we|would|[’']d|really|wife|husband|kids) like (?:an?|some|to)|[’']d (?:like|love|prefer)|love (?:an?|some)|has to|have to)\b/iu,
}
/** Who wants to see something has nothing built, and "ce coin repas" is there. */
export const OF_WHAT_IS_THERE =
  /^\W*(?:show|let me see|montre|fais(?:-moi)? voir|zoom|(?:ce|cet|le|this|that|the) (?:coin (?:repas|lecture|détente)|(?:seating|dining|sitting|eating) area))(?!\p{L})/iu

/**
 * Marks a wish that comes on top of another. The ends are checked with `\p{L}` and not with `\b`:
 * between a space and "é" there is no ASCII word boundary, so `\bégalement` would miss the word in
 * the middle of a sentence.
 */
export const ALSO = /(?<!\p{L})(?:also|too|as well|aussi|également|en plus)(?!\p{L})/iu
/**
 * A wish whose object is left open: "something to sit on", "de quoi manger dehors". The longer
 * forms such as "some kind of" and "un genre de" can also come right before a proper name for the
 * thing, so a match does not mean that no noun follows.
 */
export const SOMETHING =
  /(?<!\p{L})(?:something|anything|some (?:sort|kind) of|quelque chose|un truc|une sorte de|un genre de|de quoi)(?!\p{L})/iu
/** A new line that nobody said more of than where it is spoken of. */
export const NEW_LINE =
  /^(?!.*(?:autour|tour|round|along|long d|both|deux côtés|everywhere|partout)).*(?<!\p{L})(?:une?|an?|some|m de|m of) (?:\S+ ){0,3}?(?:hedge|fence|haie|clôture|palissade)(?!\p{L})|(?:something|quelque chose|un truc) (?:\S+ ){0,4}(?:tall|high|haut|grand)(?!\p{L})/iu
/**
 * Up to four words may stand between, so "something really quite tall" and "quelque chose de haut"
 * both match, while "grande" does not, because a letter follows "grand". `NEW_LINE` repeats this
 * text as its second alternative, and the two have to be changed together. In that alternative the
 * exclusion of "around", "both" and "everywhere" does not apply, since it belongs to the first one
 * only.
 */
export const TALL = /(?:something|quelque chose|un truc) (?:\S+ ){0,4}(?:tall|high|haut|grand)(?!\p{L})/iu
/**
 * The English word brings its own trailing space, so whatever is joined to it must not add another
 * one.
 */
export const OF: Plain = { fr: '', en: 'of ' }
/**
 * The match starts with a space and takes it along, so cutting the match out of a sentence leaves
 * no double space. For the same reason "There is no shade" at the very start of a text is not
 * found, while "put a bench there" is. The check at the end keeps "therefore" from counting as
 * "there".
 */
export const THERE = / (?:(?:on|along|down|at) that side|de ce côté(?:[- ]là)?|there|là)(?!\p{L})/iu
/**
 * The direction is in group 1 for French and in group 2 for English, in the form that fits {wind}:
 * "northerly winds" gives "north", for "a tall hedge on the north side". Of a compound direction
 * just one half is kept: "vent du nord-ouest" gives "nord", and "north-west wind" gives "west",
 * the part that touches the word "wind".
 */
export const WIND = /vents? (?:d[’']|du )(nord|sud|est|ouest)|(north|south|east|west)(?:erly)? winds?/iu
/** "Quand on mange dehors" tells when, beside what troubles them. */
export const WHEN = /^[\s,]*(?:quand|qd|lorsqu|pendant qu|dès qu|when|while|whenever|as soon as)/iu
/** "Can the neighbours see us?" */
export const WHETHER: Said = {
  fr: /^[\s,]*(?:est-ce que|est-ce qu[’']|y a-t-il|combien|quand|comment|pourquoi)/iu,
  en: /^[\s,]*(?:(?:(?:can|could|do|does|will|is|are) (?:the |our |my )?(?:neighbou?rs?|people|they|anyone|kids|children|dogs?)|(?:do|does|will|is|are) (?:the |our |my )?(?:pool|terrace|garden|bench|table|there))|why|when|how (?!about))\b/i,
}

/** "On the terrace, we melt", "pour aller au potager, on patauge". */
export const OF_PLACE: Said = {
  fr: /^[\s,]*(?:entre|sur|dans|devant|derrière|près|au|aux|à|autour|côté|du côté|loin|à l[’']écart|mais pas|pas (?:trop |juste )?(?:près|à côté|au bord)|pour (?:aller|rentrer|venir|accéder)|depuis|de la|du|en allant) /iu,
  en: /^[\s,]*(?:between|on|in|at|by|near|behind|around|round|beside|to get to|going to|getting to|from|outside|under|away|far|not (?:right |directly |too )?(?:next|near|close|by|beside)) /i,
}
/**
 * Begins a clause that says what something is for or what comes with it. The space at the end is
 * part of the pattern, so "forest" and "tomorrow" are not taken for "for" and "to". Leading commas
 * and blanks are skipped, since a clause cut from the middle of a sentence may still carry them.
 */
export const PURPOSE = /^[\s,]*(?:pour|afin|to|so|for|histoire|with|avec) /i
/** "M’allonger" makes nothing longer, and "c’est le bazar" removes nothing. */
export const ORDERS_NOTHING =
  /\b(?:dog|puppy|cat|he|she|it) \w+s\b|(?<!\p{L})(?:[mst][’']|(?:me|se|te|nous|vous|a|ai|ont|est) )(?:gliss|allong|étend|étir|pos|install|retourn|déplac)|\bfell (?:asleep|in|into|off|over|down|out)\b|(?:sick|tired|bored|fed up|marre|assez) (?:of|with|de|d[’']) ?(?:\w+ing|voir|regarder|avoir)\b|\b(?:turn|make) (?:it|this|that|the \w+) into\b|^\W*c[’']est (?:le|la|un|une|l[’']) ?\p{L}+\W*$|(?:fait|est|semble|trop|tout|si|peu) vide(?!\p{L})|\bcan(?:[’']?t|not) (?:sit|eat|stay|stand|bear|breathe)\b|(?:place|room|space) (?:de|pour|to) (?:tourner|manœuvrer|turn)|demi[- ]tour|\bbin (?:bags?|day)|cache[rz]?[- ](?:nous|moi)|\bturn(?:ing)? (?:round|around|(?:the|my|our|an?) (?:\w+ )?(?:car|van|trailer|truck|tractor|caravan))\b/iu
/** "Sous un arbre" plants none, and "une terrasse à l’abri des regards" is most often the one that is there. */
export const BESIDE = /^(?:under|beneath|near|by|to|sous|pres|d|cote|pied)$/
/**
 * Places where people spend their time, named far more often as the scene of a trouble than as
 * something to build. This agrees with `SCREENING`, which leaves both out. The set is typed with
 * `Noun`, so a wrong name does not compile, and as `ReadonlySet` it offers no `add` to the code
 * that imports it.
 */
export const STAGES: ReadonlySet<Noun> = new Set<Noun>(['terrace', 'pool'])
/** "A spot for breakfast", "the car sinks in". */
export const NO_THING = /^(?:spots?|sinks?)$/
/** "L’extérieur" is one word here. */
export const WITH_ARTICLE = /^(?:l|les|the)$/
/** "À table", "by bus". */
export const AT = /^(?:à|at|by|on|in|sur)$/
/** "There's nothing to see from the kitchen window" is said of the garden. */
export const LOOKING_OUT =
  /\b(?:from|out of|through|depuis|de|par) (?:the|our|my|la|le|ma|notre) (?:fenetre (?:de|du) (?:la )?)?(?:kitchen|lounge|living room|bedroom|cuisine|salon|sejour|chambre)(?: window)?s?\b/g
/** "Too many people walk past" changes nothing of them. */
export const TOO_MUCH = /(?<!\p{L})(?:trop d|too (?:much|many))/iu
