/** How people ask for a cosier or more traditional front, and the plain words for what it gets. */
export const FRONT =
  /(?<!\p{L})(?:fa[cç]ade|devant de (?:la|ma|notre) maison|(?:from|de|depuis|côté|par) (?:the |la )?(?:street|road|rue)|front(?! (?:door|garden|yard|lawn|fence|hedge|gate|wall|path|drive|room)))(?!\p{L})/iu
export const WARMER =
  /(?<!\p{L})(?:co[sz](?:y|ier)|inviting|welcoming|homely|homelier|warmer|friendlier|charming|charm|kerb appeal|character|nicer|prettier|traditional|rustic|chaleureu\p{L}+|accueillante?|plus (?:jolie?|beau|belle|gaie|sympa|traditionnel\p{L}*|rustique)|charme|cachet|caractère)(?!\p{L})/iu
/** Who names what is to change has his own idea of it. */
export const OWN_IDEA =
  /(?<!\p{L})(?:(?:in|en) \p{L}+|colou?rs?|couleurs?|shutters?|volets?|windows?|fenêtres?|doors?|portes?|stone|pierre|wood\w*|bois|bri(?:ck|que)s?|jardin|garden|plante?s?|flowers?|fleurs?|trees?|arbres?|house for|maison de \d+)(?!\p{L})/iu

export const MEANT = {
  fr: 'façade devant sable, volets en bois devant, porte d’entrée vert sauge',
  en: 'front facade sand, wooden shutters at the front, front door sage green',
}
