/** How people speak of things that stand together, and of those that go along with another. */
import type { Language } from '../../../shared/language'

interface GroupWords {
  made: string // all that the last answer made
  dining: string // a table with what stands round it
  around: string // what stands by the thing that was named before
}

export const GROUP_WORDS: Record<Language, GroupWords> = {
  fr: {
    made: 'l’ensemble(?! d[eu’])|le tout|tout (?:ça|cela)|(?:ce|cet|notre|le) (?:petit |bel )?(?:groupe|ensemble|coin (?:repas|salon|détente|barbecue|bbq|lecture|soleil|piscine))',
    dining:
      '(?:le|ce|notre|mon) (?:petit )?coin (?:repas|salon|à manger|détente)(?: d’été)?|(?:la|notre) salle à manger (?:d’été|d’extérieur|de jardin)|(?:l’|notre )ensemble (?:de jardin|table et chaises|de table)',
    around:
      'tou(?:t|s|tes) (?:ce qu’il y a|ce qui est|ce qui va|ce qui se trouve|ce qui traîne|les (?:affaires|choses|trucs|meubles)|le reste|le bazar)(?: (?:autour|à côté|avec|au bord))+(?: (?:de (?:la |l’)|du )\\p{L}+)?|tout ce qui l’entoure',
  },
  en: {
    made: '(?:the|this|that) (?:whole |little |entire |nice )*(?:lot|thing|group|set|set[- ]?up|arrangement|ensemble|corner|(?:seating|dining|sitting|eating) area)|all of (?:it|them|that)|the (?:two|three|four) of them|them all',
    dining:
      '(?:the|our|my|this|that) (?:whole |little |outdoor |patio )*(?:dining|eating|seating|sitting|lounge|picnic) (?:set|area|corner|group|furniture|suite|spot|arrangement)',
    around:
      '(?:all |everything |anything )(?:the |of the )?(?:(?:other )?(?:stuff|things|furniture|bits(?: and pieces)?|rest|gear|clutter) )?(?:that(?:’s| is| goes| stands| belongs) )?(?:(?:a)?round|by|next to|beside|with|near) (?:it|the pool|the table)',
  },
}

/** Before what goes along, and after it: "sans oublier les transats", "the loungers come along". */
export const GOES_ALONG = {
  before:
    /^(?:and|with|along|together|plus|also|including|without|forgetting|as|well|both|the|its|their|my|our|et|avec|ainsi|que|sans|oublier|aussi|l|l[ae]s?|ses|son|sa|leurs?|[,&+])$/,
  after:
    /^(?:should|can|will|must|to|come|comes|coming|go|goes|going|move|moves|follow|follows|tag|tags|stay|stays|along|with|it|them|too|also|as|well|together|of|course|obviously|included|doi(?:t|vent)|va|vont|sui(?:t|vent|vre)|vien(?:t|nent)|venir|accompagnent?|bougent?|aussi|avec|ensemble|bien|sur|evidemment|egalement|compris)$/,
}
