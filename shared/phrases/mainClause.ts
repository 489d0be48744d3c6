/**
 * The main clause of a long and polite sentence: "The shed, being what one sees first, ought perhaps to be green" says
 * that the shed should be green. What is only told along is left out, unless it holds a wish of its own.
 */
import type { Language } from '../language'
import { inPlainRows, type Rows, rowsOf } from './rows'

/**
 * Holds a pattern to the end of a clause: spaces if there are some, then a punctuation mark or the
 * end. It is a lookahead, so the mark stays in the text. Two things rest on it. A verdict is
 * dropped only when nothing follows: "un banc ici, ça serait bien." becomes "un banc ici.", while
 * "ça serait bien de planter" is left by that row. And the lazy groups before it are pushed to
 * their full length: in "a rose would soften the wall nicely.", the second group grows to "the
 * wall", which gives "add a rose by the wall."; without this it would stop at "the w".
 */
const END = '(?= *(?:[.,;!?]|$))'
/**
 * What a sentence is about, known by its article or possessive, so "a shed" does not count. It
 * cannot run over a comma or a full stop, which keeps a match inside one clause. The repeat is
 * lazy and takes as little as it can, so a row must put something after it: a comma, a verb or
 * END. It has no capturing group of its own; rows put their own brackets round it, and one added
 * here would shift their $1 and $2. In French the space belongs to the alternatives, because "l’"
 * is followed by none. "Au" and "du" are not covered, hence a separate row that writes "le $1".
 */
const THING = {
  en: '(?:the|my|our) [^,.;!?]+?',
  fr: "(?:l[ae]s? |l['’]|ma |mon |mes |nos |notre )[^,.;!?]+?",
}
/** Between commas, these ask for something after all. */
const WISHING = {
  en: '(?![^,.;!?]*\\b(?:should|must|keep|stays?|remain|want|(?:would|should) like|need|please|could)\\b)',
  fr: '(?![^,.;!?]*(?<!\\p{L})(?:doi(?:t|vent)|gard\\p{L}+|rest\\p{L}+|veu[tx]|voudr\\p{L}+|faut|faudrait|aimer\\p{L}+)(?!\\p{L}))',
} as const

/** Said between commas, or after the first or before the last one. */
const asides = (said: string) => ({
  [`, (?:${said})(?:,|(?=[.;!?]|$))`]: '',
  [`(?<=^|[.;!?] )(?:${said}), `]: '',
})

/**
 * The colour is caught by one of two groups, depending on the word order: "a fresh coat of green
 * paint" fills the first, "a lick of paint in green" the second. The row that uses this writes
 * $1$2 side by side, since a group that took no part gives nothing: "the shed needs a fresh coat
 * of green paint" becomes "the shed should be green". That row must therefore capture nothing
 * before it. With "paint in dark green" only "dark" is caught, but "green" is still standing
 * behind it, so the result reads well. A coat of paint without a colour does not match.
 */
const COATED = '(?:a|another) (?:fresh |new )?(?:coat|lick) of (?:(\\w+(?: \\w+)?) paint|paint in (\\w+))'

/**
 * Pattern on the left, replacement on the right; an empty one deletes. "The oak, which is old, had
 * better go" loses its clause, then "had better" turns into "should". "The oak, which must stay,
 * is old" keeps it, because WISHING finds "must". Some rows write what a lower one looks for: "il
 * conviendrait d’abattre" becomes "il faudrait d’abattre", and the last French row takes out the
 * "d’". Keep such pairs in that order. The patterns are object keys, so a repeated one silently
 * replaces the earlier value. French rows test for letters with \p{L}, as \w and \b do not count
 * accented ones.
 */
const ROWS: Record<Language, Rows> = {
  en: rowsOf({
    ', (?:preferably|ideally) (of|in|with|by|on) ([^,.;!?]+),?': ' $1 $2',
    '(?<=^|[.;!?] )(?:not |no longer )?(?:being|having) [^,.;!?]+, (?=(?:I|we) )': '',
    ...asides(
      "(?:I|we) (?:(?:do|must|should|am|are|have to) )*(?:believe|think|suppose|imagine|fancy|say|admit|confess|sorry to say|afraid|told|dare ?say|feel|fear|trust|add)|do you (?:suppose|think)|(?:it|so it) seems(?: to me)?|to my (?:eye|mind|taste)|if (?:I may|you (?:please|will|would|do[^,]* mind)|it (?:is|[’']s) not too much|that is (?:possible|agreeable)|at all possible)[^,.;!?]*|(?:after|on|upon) (?:some |due |long )?reflection|as it (?:stands|were|happens)|(?:\\w+|much) as (?:it|they|we|I) (?:is|are|looks?|do)|(?:with|in) all (?:respect|honesty)|to my regret|I regret(?: to say)?|unfortunately|sadly|in truth|alas|perhaps",
    ),
    '(?<=^|[.;!?] )(?:(?:I|we) (?:(?:am|are) told|gather|understand|believe|think|feel|fear|cannot help (?:feeling|thinking)|have come to the conclusion)|(?:I|we|one) (?:must|has to|have to) (?:admit|say|confess)) that ':
      '',
    [`, (?:being|having|which|who|whose|where|(?:in|on|at|for|from|without|under|by|to|of|behind|beneath|with) (?:which|whom)|as|though|although|however) ${WISHING.en}[^,.;!?]+,(?= (?:had better|ought|should|must|may|might|could|would|can|will|is|are|has|have|wants?|needs?|belongs?|deserves?|looks?|seems?|to|next|in|on|at|by|under|behind|beside|from|with|nearer|closer|further)\\b)`]:
      '',
    // "Whilst I have nothing against the oak, it …"
    [`(?<=^|[.;!?] )(?:whilst|while|although|though|much as|fond as|even though) (?:I|we) ${WISHING.en}[^,.;!?]*?(${THING.en}), (?:it|they)(?= )`]:
      '$1',
    '\\b(?:had better|ought(?: \\w+)? to|(?:might|may) (?:with advantage|well|usefully))(?= )': 'should',
    '\\b(?:(?:might|could|would) (?:\\w+ )?(?:be (?:much |greatly )?(?:improved|enhanced|enlivened) (?:by|with)|benefit from|profit from|gain from|be the better for|be glad of)|deserves|merits|calls for|cries out for)(?= )':
      'needs',
    [`\\b(?:needs?|could do with|should have|(?:should|to) be given) ${COATED}`]: 'should be $1$2',
    // "a rose would soften the wall"
    [`(?<=^|[.,;!?] |\\b(?:and|so|think|that) )((?:an?|some|one|two|three) [^,.;!?]+?) (?:would|might|could) (?:\\w+ )?(?:soften|enliven|set off|grace|adorn|relieve|frame|brighten|cheer|dress)(?: up)? (${THING.en})(?: (?:considerably|nicely|a little|very well|wonderfully|no end|greatly))?${END}`]:
      'add $1 by $2',
    'the (?:empty |bare )?(?:space|corner|area|ground|strip|patch|spot) ((?:between|behind|beside|by|near|in|at|next to|under) [^,.;!?]+?) (?:should|might|could|would) (?:\\w+ )?(?:find room for|hold|accommodate|take|have room for) (an? [^,.;!?]+)':
      'add $2 $1',
    [`(${THING.en}) (?:should|must) (?:disappear|vanish|be (?:hidden|screened|concealed)) (?=behind)`]:
      'hide $1 ',
    '\\b(?:I|we) (?:should|would) be (?:\\w+ )?(?:obliged|grateful|glad|pleased|thankful|delighted) if you (?:would|could|might)(?: kindly| be so (?:kind|good) as to)?':
      'please',
    '\\b(I|we) (?:(?:should|would) (?:therefore |much |rather )?(?:welcome|appreciate|be (?:\\w+ )?(?:obliged|grateful|glad|thankful|happy|delighted|content) (?:of|for|with|to have))|have in mind|(?:had|have) thought of|had in mind|have (?:always|long) (?:wanted|wished for|dreamt of|dreamed of))(?= )':
      '$1 would like',
    '\\b(I|we) (?:should|would) be (?:\\w+ )?(?:glad|happy|pleased|delighted) to (?=(?:see|have)\\b)':
      '$1 would like to ',
    '\\bit would (?:give|afford) (?:me|us) (?:\\w+ )?pleasure to (?:see|have)\\b|\\b(?:may|might) (?:I|we) (?:suggest|trouble you for)\\b':
      'I would like',
    '\\bwhat (I|we) (?:would|should) (?:\\w+ )?(?:like|want|need|prefer)(?:, [^,.;!?]+,)? is(?= (?:an?|some|two|three)\\b)':
      '$1 would like',
    '\\bor something (?:equally|similarly) [\\w-]+': '',
    "(?<=^|[.;!?] )(?:I|we) (?:(?:do|should|would|did) ?n[o’']t|hate to) (?:\\w+ ){0,3}(?:nuisance|bother|trouble you|impose|complain|fuss), but ":
      '',
    '\\b(?:I|we) (?:would|should) like (?:to (?:see|have) )?([^,.;!?]+?) (replac|remov|mov)ed\\b':
      'please $2e $1',
    '\\b(?:I|we) (?:would|should) like (?:to (?:see|have) )?(it|the [^,.;!?]+?) filled in\\b':
      'please fill in $1',
    '(?:would|could|might) it (?:\\w+ )?be possible for ([^.;!?]+?) to be ([^.;!?]+)\\?': '$1 should be $2.',
    [`(?<=^|[.;!?] )[^.;!?]*?\\b(?:see|look) over (${THING.en}), (?:and|so|but) ([^,.;!?]+?) (?:would|should|will) (?:do|suffice|achieve that|be (?:quite )?(?:ample|enough|sufficient|plenty))${END}`]:
      'make $1 $2 high',
    '\\bat what distance (?:do|does|is|are) ([^.;!?]+?)(?: stand| lie| sit)?(?= from )': 'how far is $1',
    '\\b(I|we) (?:should|would) (?:therefore |rather |much )*(?=(?:like|prefer)\\b)': '$1 would ',
    '\\bI would have (it|them) (?=(?:nearer|closer|further|by|in|on|at|under|beside|behind)\\b)':
      'I want $1 ',
    '\\bI would have (?:it|them) (?=(?:reach|stand|face|run|go|be)\\b)': 'they should ',
    '\\bin the (\\w+) manner\\b': 'in the $1 style',
    '\\bin (its|their) stead\\b': 'in $1 place',
    '\\bout of doors\\b': 'outside',
    // an age is no area
    '\\b(I am|we are|(?:s?he|my \\w+) is) (?:(?:both|nearly|past|over|now) )*(?:sixty|seventy|eighty|ninety)(?:[- ]\\w+)?(?= *(?:[.,;!?]|$)| and\\b)':
      '$1 old',
    '\\ba (?:third|fourth|fifth)(?= (?:between|beside|next|by|in|at|on)\\b)': 'another one',
    '\\bdrawing[- ]room\\b': 'living room',
    '\\bto the (?:very )?(?:edge|brink|margin) of (?=the|my|our)': 'next to ',
    '\\bno(?:t|) less than\\b': 'at least',
    '(?<=(?:metres?|meters?|m|feet|foot)) in depth\\b': ' deep',
    '(?<=(?:metres?|meters?|m|feet|foot)) in (?:width|breadth)\\b': ' wide',
    '(?<=(?:metres?|meters?|m|feet|foot)) in height\\b': ' high',
    [`\\bI (?:do |sometimes )?wonder (?:whether|if) (${THING.en}) (?:might|could|should)(?: perhaps)?(?: not)? be(?= )`]:
      '$1 should be',
    ', (?:my|our|his|her) [^,.;!?]{2,20} (?:having|being) [^,.;!?]+(?=[.;!?]|$)': '',
    // "a small table would be most welcome": what is praised is wished for
    '\\b(an? [\\w-]+(?: [\\w-]+)?) would (?:do well|thrive|flourish|look (?:well|handsome)) (?=on|by|in|at|under|along|beside|near|against)':
      'add $1 ',
    [`,? would (?:\\w+ )?(?:be (?:(?:most|very|far|much|rather|a|more|so|quite|great|real) )*(?:welcom(?:e|ing)|agreeable|comfort|blessing|kindness|delight|improvement|preferable|convenient|appreciated)|suit (?:me|us|my \\w+)(?: \\w+){0,2}|answer (?:the|my|our) purpose|(?:not )?(?:go|come) amiss|please (?:me|us|my \\w+)(?: \\w+){0,2}|do (?:very )?nicely|complete the picture|serve (?:me|us|the purpose)(?: \\w+)?)${END}`]:
      '',
  }),
  fr: rowsOf({
    // « le potager, tu me le doubles »
    [`(?<=^|[.;!?,] |(?<!\\p{L})et )(${THING.fr}),? (?:tu|vous) (?:me|nous) l(?:[ae]s? |['’])(\\p{L}+?)(?:(?<=e)s)?(?!\\p{L})`]:
      '$2 $1',
    // « du bois à l’étage, le bas reste en enduit »
    "(?<=\\p{L}),? (?:et |mais )?(?:le bas|le haut|le rez-de-chaussée|l['’]étage) reste en \\p{L}+": '',
    ", de préférence (en|de|d['’]|avec|sur|à) ?([^,.;!?]+),?": ' $1 $2',
    ...asides(
      "voyez-vous|me semble-t-il|(?:il me semble|je (?:le )?(?:crois|pense|crains|suppose|l['’]avoue|dois (?:dire|l['’]avouer|le dire)|vous l['’]avoue))|à (?:mon (?:sens|avis|goût)|mes yeux|vrai dire|la réflexion)|pour tout vous dire|si (?:je (?:puis|peux)|(?:cela|ça) ne vous|vous (?:le )?(?:voulez|permettez)|c['’]est|tant est)[^,.;!?]*|si possible|hélas",
    ),
    "(?<=^|[.;!?] )(?:permettez-moi de vous dire|je dois (?:vous )?(?:dire|avouer)|force est de constater|il me semble) qu(?:e |['’])":
      '',
    [`, (?:qui|que|qu['’]|dont|où|étant|ayant|(?:sur|sous|dans|avec|pour|derrière|devant|à) l(?:equel|aquelle|esquel\\p{L}+)|bien que|quoique) ?${WISHING.fr}[^,.;!?]+,(?! (?:et|mais|ou|donc|car|je|il|elle|on|nous|vous|ça|ce|merci|\\p{L}+(?:ez|e[rz]?-\\p{L}+))(?!\\p{L})| ?[cj]['’])`]:
      '',
    // « Bien que je tienne au potager, il … »
    [`(?<=^|[.;!?] )(?:bien que|quoique|même si) (?:je |j['’]|nous )${WISHING.fr}[^,.;!?]*?(?<!\\p{L})(?:au|du) ([^,.;!?]+?), (?:il me semble qu['’])?il(?= )`]:
      'le $1',
    [`(?<=^|[.;!?] )(?:(?:bien que|quoique|même si) (?:je |j['’]|nous )${WISHING.fr}[^,.;!?]*?|je n['’]ai rien contre )(${THING.fr}), (?:mais )?(?:il me semble qu['’])?(?:ils?|elles?)(?= )`]:
      '$1',
    '(?<=(?:verrais|verrions|préférerais|mettrais)) volontiers': '',
    "(?:(?:gagnerai|aurai)(?:t|ent) (?:beaucoup |bien |sans doute )?(?:à|intérêt à|avantage à)|mériterai(?:t|ent) d['’]|aurai(?:t|ent) (?:grand )?besoin d['’]) ?(?=être )":
      'doit ',
    '(?<!\\p{L})fuss(?:e|ent)(?= )': 'soient',
    '(?<!\\p{L})fût(?= )': 'soit',
    "je vous (?:saurais gré|serais (?:\\p{L}+ )?(?:reconnaissante?|obligée?)) (?:de |d['’])": '',
    '(?<!\\p{L})bien vouloir ': '',
    '(?<=^|[.;!?] )(?:je|nous) ne (?:voudrais|veux|voudrions|voulons) pas (?:vous |abuser|être)[^,.;!?]*, mais ':
      '',
    "ce (?:que (?:je|nous) (?:\\p{L}+ )?(?:voudr|aimer|souhaiter)(?:ais|ions)|qu['’]il (?:me|nous) faudrait)(?:, [^,.;!?]+)?, (?:c['’]est|ce serait)(?= une?| des)":
      'je voudrais',
    "(?:je ser|nous ser)(?:ais|ions) (?:\\p{L}+ )?(?:ravi|heureu|enchanté|content)\\p{L}* (?:de |d['’])(?:disposer d['’e]|avoir) ?":
      'je voudrais ',
    [`(?:,? (?:me|nous) (?:rendrai(?:t|ent) (?:bien )?service|ferai(?:t|ent) (?:le plus grand |grand |bien )?plaisir|combler\\p{L}+|plairai(?:t|ent)(?: \\p{L}+)?)|,? serai(?:t|ent) (?:la |le |les )?bienvenue?s?|,? ne (?:serai(?:t|ent) pas de trop|(?:me |nous )?déplairai(?:t|ent) pas))${END}`]:
      '',
    '(?:il (?:conviendrait|serait (?:bon|souhaitable|opportun)|y aurait lieu)|(?:il )?(?:me|nous) serait agréable) (?=d|qu)':
      'il faudrait ',
    [`,? (?:ça|ce|cela) (?:serait (?:bien|mieux|joli|top|sympa|chouette|parfait|plus joli)|ira(?:it)?(?: bien| mieux)?|suffi(?:t|ra)|fera(?:it)? l['’]affaire)${END}`]:
      '',
    "(?<=il faudrait )(?:de |d['’])": '',
  }),
}

/**
 * Picks the table by language and leaves the replacing to inPlainRows. There is no fallback: a new
 * Language needs its own entry in ROWS, and the Record type makes the compiler ask for it. What
 * comes back is meant for reading a wish, not for quoting the person, since whole phrases may be
 * gone or turned round: "people look over the hedge, so two metres would do." comes out as "make
 * the hedge two metres high.", and "la haie gagnerait à être taillée" as "la haie doit être
 * taillée". Keep the first text wherever the exact words matter.
 */
export const withMainClause = (text: string, language: Language) => inPlainRows(ROWS[language], text)
