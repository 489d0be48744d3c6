/** Small words that say what is to become of a thing, in both languages. */

/** They wish, after the thing that they are said of: "the bench ought to …". */
export const OUGHT =
  /^(?:should|must|ought|wants?|needs?|belongs?|go|goes|better|rather|would|soit|aille|aller|doit|doivent|devrai\w*|serai\w*|irai\w*|verrai\w*|mieux|prefer\w*|faudrait|faut)$/

export const DISTANT =
  /^(?:loin|eloign\w*|ecart\w*|far|further|farther|away|closer|nearer|rapproch\w*|back|backwards?|forwards?|left|right|recul\w*|avanc\w*|arriere|avant)$/

export const TURNING = /^(?:faces?|facing|point|orient\w*|dirige\w*|regarde|swivel|swing|turned|tournee?)$/

export const ELSEWHERE =
  /\b(?:elsewhere|somewhere else|ailleurs|(?:other|another|autre) (?:place|spot|endroit|position))\b/

export const NEVER = /\b(?:(?:didn|don|doesn|wouldn|shouldn|won) t|not|never|jamais)\b/

/** Besides the place itself. */
export const ELSEWHERE_WORD = /^(?:elsewhere|somewhere|ailleurs|place|spot|endroit|position)$/

/** They ask for nothing. */
export const HEDGING =
  /^(?:like|genre|ever|didn|doesn|wouldn|over|last|dernier|derniere|rest|reste|somewhere|quelque|part)$/

/** Who has them tells something. */
export const SUBJECT =
  /^(?:i|we|you|they|he|she|it|its|nobody|everyone|everybody|who|whoever|je|j|on|nous|il|elle|ils|elles|ca|c|ce|qui|personne)$/

/** Who has them asks for something. */
export const WISHING =
  /\b(?:want|need|like|love|prefer|make|put|add|paint|plant|remove|ve[ux]\w*|voudr\w+|aimerai\w*|faut|faudrait|met\w*|ajout\w*|plante\w*|pei\w+|enleve\w*|supprim\w*)\b/
