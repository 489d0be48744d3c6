/** What people own and nobody builds: "où je range mon bois ?" wants a place made for it, and asks nothing. */
import { words } from './words'

/** Choices, as `words` reads them. */
export const BELONGINGS = {
  car: {
    fr: 'voiture(s)|auto(s)|bagnole(s)|caisse(s)|vehicule(s)',
    en: 'car(s)|vehicle(s)|suv|pickup',
  },
  bigVehicle: {
    fr: 'fourgon(s)|fourgonnette(s)|camion(s)|camionnette(s)|utilitaire(s)|camping|caravane(s)|remorque(s)|bateau|tracteur(s)|van(s)|minibus',
    en: 'van(s)|truck(s)|lorry|trailer(s)|caravan(s)|motorhome(s)|camper(s)|campervan(s)|boat|tractor(s)|horsebox|minibus',
  },
  bins: { fr: 'poubelle(s)|bacs|conteneur(s)', en: 'bins|bin|wheelie|dustbin(s)|recycling|trash|garbage' },
  stored: {
    fr: 'velo(s)|tondeuse|outils|jouets|coussins|bois|buches|brouette|pots|trottinette(s)|scooter(s)|moto(s)|mobylette|matos|materiel|skis|affaires|poussette(s)|casiers|cordages|filets|planche(s)',
    en: 'bike(s)|bicycle(s)|mower|lawnmower|tools|toys|cushions|firewood|logs|wheelbarrow|scooter(s)|motorbike(s)|kayak|equipment|stuff|skis|pram|pushchair|buggy|stroller|surfboard(s)|fishing',
  },
}

const [FR, EN] = (['fr', 'en'] as const).map((language) =>
  Object.values(BELONGINGS)
    .map((names) => names[language])
    .join('|'),
)

const WHERE_TO_PUT = words(
  `ou [w5] met|mets|mettre|mettons|mettrais|range|ranger|rangeons|gare|garer|garons|stocke|stocker|laisse|laisser|rentre|rentrer|pose|poser|planque|planquer mon|ma|mes|notre|nos|le|la|les|l|une|un|des|ces [w] ${FR};` +
    `mon|ma|mes|notre|nos|les [w] ${FR} [w2] va|vont|dort|dorment ou|dehors; ou va|vont|dort|dorment|iront|ira [w2] ${FR};` +
    `where [w5] put|keep|park|store|leave|stash|stick|stack my|our|the|a|an|all|his|her|their|these [w] ${EN}; where [w4] ${EN} [w2] go|live|sleep|stand|belong`,
)
const IT_GOES_WHERE = words(
  'il|elle|ils|elles|ca|je|on [w3] va|vont|dort|dorment|met|mets|range|gare ou; where [w2] it|they|that go|live|sleep',
)
const OWNED = words(`${FR}|${EN}`)
const WHERE_ALONE = / (?:ou|where)[ ?]*$/

/** "Where would the bins go?", "bikes, where?", and not "where is the car?". Expects plain text. */
export const wantsPlaceFor = (said: string) =>
  WHERE_TO_PUT.test(said) || ((IT_GOES_WHERE.test(said) || WHERE_ALONE.test(said)) && OWNED.test(said))
