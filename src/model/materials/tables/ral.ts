/**
 * The RAL Classic colours with the standard's own designations.
 */
import { registerMessages } from '../../../i18n/messages'
import { type ChartColor, type ChartRows, chartTexts, makeChart } from './colorChart'

const GROUPS: ChartRows<number> = [
  {
    name: 'Jaunes et beiges',
    colors: [
      [1000, '#bebd7f', 'Beige vert', 'Green beige'],
      [1001, '#c2b078', 'Beige', 'Beige'],
      [1002, '#c6a664', 'Jaune sable', 'Sand yellow'],
      [1003, '#e5be01', 'Jaune de sécurité', 'Signal yellow'],
      [1004, '#cda434', 'Jaune or', 'Golden yellow'],
      [1005, '#a98307', 'Jaune miel', 'Honey yellow'],
      [1006, '#e4a010', 'Jaune maïs', 'Maize yellow'],
      [1007, '#dc9d00', 'Jaune narcisse', 'Daffodil yellow'],
      [1011, '#8a6642', 'Beige brun', 'Brown beige'],
      [1012, '#c7b446', 'Jaune citron', 'Lemon yellow'],
      [1013, '#eae6ca', 'Blanc perlé', 'Oyster white'],
      [1014, '#e1cc4f', 'Ivoire', 'Ivory'],
      [1015, '#e6d690', 'Ivoire clair', 'Light ivory'],
      [1017, '#f5d033', 'Jaune safran', 'Saffron yellow'],
      [1018, '#f8f32b', 'Jaune zinc', 'Zinc yellow'],
      [1019, '#9e9764', 'Beige gris', 'Grey beige'],
      [1020, '#999950', 'Jaune olive', 'Olive yellow'],
      [1021, '#f3da0b', 'Jaune colza', 'Colza yellow'],
      [1023, '#fad201', 'Jaune signalisation', 'Traffic yellow'],
      [1024, '#aea04b', 'Jaune ocre', 'Ochre yellow'],
      [1027, '#9d9101', 'Jaune curry', 'Curry'],
      [1028, '#f4a900', 'Jaune melon', 'Melon yellow'],
      [1032, '#d6ae01', 'Jaune genêt', 'Broom yellow'],
      [1033, '#f3a505', 'Jaune dahlia', 'Dahlia yellow'],
      [1034, '#efa94a', 'Jaune pastel', 'Pastel yellow'],
    ],
  },
  {
    name: 'Oranges',
    colors: [
      [2000, '#ed760e', 'Orangé jaune', 'Yellow orange'],
      [2001, '#c93c20', 'Orangé rouge', 'Red orange'],
      [2002, '#cb2821', 'Orangé sang', 'Vermilion'],
      [2003, '#ff7514', 'Orangé pastel', 'Pastel orange'],
      [2004, '#f44611', 'Orangé pur', 'Pure orange'],
      [2008, '#f75e25', 'Orangé rouge clair', 'Bright red orange'],
      [2009, '#f54021', 'Orangé signalisation', 'Traffic orange'],
      [2010, '#d84b20', 'Orangé de sécurité', 'Signal orange'],
      [2011, '#ec7c26', 'Orangé foncé', 'Deep orange'],
      [2012, '#e55137', 'Orangé saumon', 'Salmon orange'],
    ],
  },
  {
    name: 'Rouges',
    colors: [
      [3000, '#af2b1e', 'Rouge feu', 'Flame red'],
      [3001, '#a52019', 'Rouge de sécurité', 'Signal red'],
      [3002, '#a2231d', 'Rouge carmin', 'Carmine red'],
      [3003, '#9b111e', 'Rouge rubis', 'Ruby red'],
      [3004, '#75151e', 'Rouge pourpre', 'Purple red'],
      [3005, '#5e2129', 'Rouge vin', 'Wine red'],
      [3007, '#412227', 'Rouge noir', 'Black red'],
      [3009, '#642424', 'Rouge oxyde', 'Oxide red'],
      [3011, '#781f19', 'Rouge brun', 'Brown red'],
      [3012, '#c1876b', 'Rouge beige', 'Beige red'],
      [3013, '#a12312', 'Rouge tomate', 'Tomato red'],
      [3014, '#d36e70', 'Vieux rose', 'Antique pink'],
      [3015, '#ea899a', 'Rose clair', 'Light pink'],
      [3016, '#b32821', 'Rouge corail', 'Coral red'],
      [3017, '#e63244', 'Rosé', 'Rose'],
      [3018, '#d53032', 'Rouge fraise', 'Strawberry red'],
      [3020, '#cc0605', 'Rouge signalisation', 'Traffic red'],
      [3022, '#d95030', 'Rouge saumon', 'Salmon pink'],
      [3027, '#c51d34', 'Rouge framboise', 'Raspberry red'],
      [3031, '#b32428', 'Rouge oriental', 'Orient red'],
    ],
  },
  {
    name: 'Violets',
    colors: [
      [4001, '#6d3f5b', 'Lilas rouge', 'Red lilac'],
      [4002, '#922b3e', 'Violet rouge', 'Red violet'],
      [4003, '#de4c8a', 'Violet bruyère', 'Heather violet'],
      [4004, '#641c34', 'Violet bordeaux', 'Claret violet'],
      [4005, '#6c4675', 'Lilas bleu', 'Blue lilac'],
      [4006, '#a03472', 'Pourpre signalisation', 'Traffic purple'],
      [4007, '#4a192c', 'Violet pourpre', 'Purple violet'],
      [4008, '#924e7d', 'Violet de sécurité', 'Signal violet'],
      [4009, '#a18594', 'Violet pastel', 'Pastel violet'],
    ],
  },
  {
    name: 'Bleus',
    colors: [
      [5000, '#354d73', 'Bleu violet', 'Violet blue'],
      [5001, '#1f3438', 'Bleu vert', 'Green blue'],
      [5002, '#20214f', 'Bleu outremer', 'Ultramarine blue'],
      [5003, '#1d1e33', 'Bleu saphir', 'Sapphire blue'],
      [5004, '#18171c', 'Bleu noir', 'Black blue'],
      [5005, '#1e2460', 'Bleu de sécurité', 'Signal blue'],
      [5007, '#3e5f8a', 'Bleu brillant', 'Brilliant blue'],
      [5008, '#26252d', 'Bleu gris', 'Grey blue'],
      [5009, '#025669', 'Bleu azur', 'Azure blue'],
      [5010, '#0e294b', 'Bleu gentiane', 'Gentian blue'],
      [5011, '#231a24', 'Bleu acier', 'Steel blue'],
      [5012, '#3b83bd', 'Bleu clair', 'Light blue'],
      [5013, '#1e213d', 'Bleu cobalt', 'Cobalt blue'],
      [5014, '#606e8c', 'Bleu pigeon', 'Pigeon blue'],
      [5015, '#2271b3', 'Bleu ciel', 'Sky blue'],
      [5017, '#063971', 'Bleu signalisation', 'Traffic blue'],
      [5018, '#3f888f', 'Bleu turquoise', 'Turquoise blue'],
      [5019, '#1b5583', 'Bleu capri', 'Capri blue'],
      [5020, '#1d334a', 'Bleu océan', 'Ocean blue'],
      [5021, '#256d7b', 'Bleu d’eau', 'Water blue'],
      [5022, '#252850', 'Bleu nocturne', 'Night blue'],
      [5023, '#49678d', 'Bleu distant', 'Distant blue'],
      [5024, '#5d9b9b', 'Bleu pastel', 'Pastel blue'],
    ],
  },
  {
    name: 'Verts',
    colors: [
      [6000, '#316650', 'Vert patine', 'Patina green'],
      [6001, '#287233', 'Vert émeraude', 'Emerald green'],
      [6002, '#2d572c', 'Vert feuillage', 'Leaf green'],
      [6003, '#424632', 'Vert olive', 'Olive green'],
      [6004, '#1f3a3d', 'Vert bleu', 'Blue green'],
      [6005, '#2f4538', 'Vert mousse', 'Moss green'],
      [6006, '#3e3b32', 'Olive gris', 'Grey olive'],
      [6007, '#343b29', 'Vert bouteille', 'Bottle green'],
      [6008, '#39352a', 'Vert brun', 'Brown green'],
      [6009, '#31372b', 'Vert sapin', 'Fir green'],
      [6010, '#35682d', 'Vert herbe', 'Grass green'],
      [6011, '#587246', 'Vert réséda', 'Reseda green'],
      [6012, '#343e40', 'Vert noir', 'Black green'],
      [6013, '#6c7156', 'Vert jonc', 'Reed green'],
      [6014, '#47402e', 'Olive jaune', 'Yellow olive'],
      [6015, '#3b3c36', 'Olive noir', 'Black olive'],
      [6016, '#1e5945', 'Vert turquoise', 'Turquoise green'],
      [6017, '#4c9141', 'Vert mai', 'May green'],
      [6018, '#57a639', 'Vert jaune', 'Yellow green'],
      [6019, '#bdecb6', 'Vert blanc', 'Pastel green'],
      [6020, '#2e3a23', 'Vert oxyde chromique', 'Chrome green'],
      [6021, '#89ac76', 'Vert pâle', 'Pale green'],
      [6022, '#25221b', 'Olive brun', 'Brown olive'],
      [6024, '#308446', 'Vert signalisation', 'Traffic green'],
      [6025, '#3d642d', 'Vert fougère', 'Fern green'],
      [6026, '#015d52', 'Vert opale', 'Opal green'],
      [6027, '#84c3be', 'Vert clair', 'Light green'],
      [6028, '#2c5545', 'Vert pin', 'Pine green'],
      [6029, '#20603d', 'Vert menthe', 'Mint green'],
      [6032, '#317f43', 'Vert de sécurité', 'Signal green'],
      [6033, '#497e76', 'Turquoise menthe', 'Mint turquoise'],
      [6034, '#7fb5b5', 'Turquoise pastel', 'Pastel turquoise'],
    ],
  },
  {
    name: 'Gris',
    colors: [
      [7000, '#78858b', 'Gris petit-gris', 'Squirrel grey'],
      [7001, '#8a9597', 'Gris argent', 'Silver grey'],
      [7002, '#7e7b52', 'Gris olive', 'Olive grey'],
      [7003, '#6c7059', 'Gris mousse', 'Moss grey'],
      [7004, '#969992', 'Gris de sécurité', 'Signal grey'],
      [7005, '#646b63', 'Gris souris', 'Mouse grey'],
      [7006, '#6d6552', 'Gris beige', 'Beige grey'],
      [7008, '#6a5f31', 'Gris kaki', 'Khaki grey'],
      [7009, '#4d5645', 'Gris vert', 'Green grey'],
      [7010, '#4c514a', 'Gris tente', 'Tarpaulin grey'],
      [7011, '#434b4d', 'Gris fer', 'Iron grey'],
      [7012, '#4e5754', 'Gris basalte', 'Basalt grey'],
      [7013, '#464531', 'Gris brun', 'Brown grey'],
      [7015, '#434750', 'Gris ardoise', 'Slate grey'],
      [7016, '#293133', 'Gris anthracite', 'Anthracite grey'],
      [7021, '#23282b', 'Gris noir', 'Black grey'],
      [7022, '#332f2c', 'Gris terre d’ombre', 'Umbra grey'],
      [7023, '#686c5e', 'Gris béton', 'Concrete grey'],
      [7024, '#474a51', 'Gris graphite', 'Graphite grey'],
      [7026, '#2f353b', 'Gris granit', 'Granite grey'],
      [7030, '#8b8c7a', 'Gris pierre', 'Stone grey'],
      [7031, '#474b4e', 'Gris bleu', 'Blue grey'],
      [7032, '#b8b799', 'Gris silex', 'Pebble grey'],
      [7033, '#7d8471', 'Gris ciment', 'Cement grey'],
      [7034, '#8f8b66', 'Gris jaune', 'Yellow grey'],
      [7035, '#d7d7d7', 'Gris clair', 'Light grey'],
      [7036, '#7f7679', 'Gris platine', 'Platinum grey'],
      [7037, '#7d7f7d', 'Gris poussière', 'Dusty grey'],
      [7038, '#b5b8b1', 'Gris agate', 'Agate grey'],
      [7039, '#6c6960', 'Gris quartz', 'Quartz grey'],
      [7040, '#9da1aa', 'Gris fenêtre', 'Window grey'],
      [7042, '#8d948d', 'Gris signalisation A', 'Traffic grey A'],
      [7043, '#4e5452', 'Gris signalisation B', 'Traffic grey B'],
      [7044, '#cac4b0', 'Gris soie', 'Silk grey'],
      [7045, '#909090', 'Télégris 1', 'Telegrey 1'],
      [7046, '#82898f', 'Télégris 2', 'Telegrey 2'],
      [7047, '#d0d0d0', 'Télégris 4', 'Telegrey 4'],
    ],
  },
  {
    name: 'Bruns',
    colors: [
      [8000, '#826c34', 'Brun vert', 'Green brown'],
      [8001, '#955f20', 'Brun terre de Sienne', 'Ochre brown'],
      [8002, '#6c3b2a', 'Brun de sécurité', 'Signal brown'],
      [8003, '#734222', 'Brun argile', 'Clay brown'],
      [8004, '#8e402a', 'Brun cuivré', 'Copper brown'],
      [8007, '#59351f', 'Brun fauve', 'Fawn brown'],
      [8008, '#6f4f28', 'Brun olive', 'Olive brown'],
      [8011, '#5b3a29', 'Brun noisette', 'Nut brown'],
      [8012, '#592321', 'Brun rouge', 'Red brown'],
      [8014, '#382c1e', 'Brun sépia', 'Sepia brown'],
      [8015, '#633a34', 'Marron', 'Chestnut brown'],
      [8016, '#4c2f27', 'Brun acajou', 'Mahogany brown'],
      [8017, '#45322e', 'Brun chocolat', 'Chocolate brown'],
      [8019, '#403a3a', 'Brun gris', 'Grey brown'],
      [8022, '#212121', 'Brun noir', 'Black brown'],
      [8023, '#a65e2e', 'Brun orangé', 'Orange brown'],
      [8024, '#79553d', 'Brun beige', 'Beige brown'],
      [8025, '#755c48', 'Brun pâle', 'Pale brown'],
      [8028, '#4e3b31', 'Brun terre', 'Terra brown'],
    ],
  },
  {
    name: 'Blancs et noirs',
    colors: [
      [9001, '#fdf4e3', 'Blanc crème', 'Cream'],
      [9002, '#e7ebda', 'Blanc gris', 'Grey white'],
      [9003, '#f4f4f4', 'Blanc de sécurité', 'Signal white'],
      [9004, '#282828', 'Noir de sécurité', 'Signal black'],
      [9005, '#0a0a0a', 'Noir foncé', 'Jet black'],
      [9006, '#a5a5a5', 'Aluminium blanc', 'White aluminium'],
      [9007, '#8f8f8f', 'Aluminium gris', 'Grey aluminium'],
      [9010, '#ffffff', 'Blanc pur', 'Pure white'],
      [9011, '#1c1c1c', 'Noir graphite', 'Graphite black'],
      [9016, '#f6f6f6', 'Blanc signalisation', 'Traffic white'],
      [9017, '#1e1e1e', 'Noir signalisation', 'Traffic black'],
      [9018, '#d7d7d7', 'Blanc papyrus', 'Papyrus white'],
    ],
  },
]

/** Offered first in the materials panel. */
export const FAVOURITE_RAL_CODES: readonly string[] = [
  9010, 9016, 9001, 1013, 1015, 7035, 7016, 7021, 7022, 7039, 9005, 9006, 9007, 8014, 8017, 8019, 3004, 5014,
  6005, 6021,
].map((number) => `RAL ${number}`)

export const tModelRal = registerMessages('model.ral', chartTexts(GROUPS, 'fr'), chartTexts(GROUPS, 'en'))

/** Known by its full code, "RAL 7016". */
function ralColor(number: number, frenchName: string, hex: string): ChartColor {
  return {
    code: `RAL ${number}`,
    get name() {
      return tModelRal.dyn(String(number), {}, frenchName)
    },
    frenchName,
    hex: hex.toLowerCase(),
  }
}

export const RAL_PALETTE = makeChart(GROUPS, ralColor)

const all = RAL_PALETTE.flatMap((group) => group.colors)
const byCode = new Map(all.map((color) => [color.code, color]))

export function allRalColors(): readonly ChartColor[] {
  return all
}

/** Reads only the digits: "RAL 7016", "70-16" and 7016 are the same colour. */
export function ralByDigits(value: string | number): ChartColor | undefined {
  return byCode.get(`RAL ${String(value).replace(/\D/g, '')}`)
}

export function ralMaterialId(color: Pick<ChartColor, 'code'>): string {
  return `ral-${color.code.replace(/\D/g, '')}`
}
