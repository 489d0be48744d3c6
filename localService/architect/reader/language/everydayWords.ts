/**
 * The commonest long words of both languages, without accents. They are no slips of the finger, however near to a word
 * of the tables: "petite" is no "piste", and "chance" no "change".
 */
export const EVERYDAY = new Set(
  (
    'petit petite petits petites grande grandes autre autres meme memes notre votre leurs aussi alors encore ' +
    'toujours jamais souvent parfois depuis pendant apres avant contre entre comme parce quand combien comment ' +
    'pourquoi lequel laquelle lesquels celle celui celles cette quelque quelques chaque plusieurs aucun aucune ' +
    'tellement vraiment juste simplement seulement surtout plutot presque environ ensuite enfin dehors dedans ' +
    'dessus dessous partout ailleurs maintenant demain hier matin midi soir semaine mois annee annees heure heures ' +
    'minute minutes temps moment place places chose choses truc trucs monde maman papa enfant enfants famille ' +
    'femme homme fille garcon voisin voisine voisins parents mari amis copain copine chien chats chevaux ' +
    'faire faites faisait avoir avons avait avaient aurait auraient serait seraient etait etaient pouvoir peuvent ' +
    'pouvait pourrait vouloir voulait voulu devoir devrait devraient falloir savoir savait parler disait regarder ' +
    'trouve trouver trouvait trouves donne donner donnait manger mange boire dormir marche marcher passe passer ' +
    'passent jouer jouent aimer aime aimait adore adorer deteste penser pense croire rester reste laisse laisser ' +
    'garde garder tombe tomber casse casser cache cacher coute couter vendre acheter achete payer gagner perdre ' +
    'prendre prend prends pris tient tenir vient venir revient partir arrive arriver sortir sorti entrer rentrer ' +
    'pluie soleil neige chaud chaude froid froide vieux vieille vieilles nouveau nouvelle nouveaux jeune jeunes ' +
    'moche belle beaux mauvais mauvaise meilleur meilleure mieux moins facile simple propre libre pauvre riche ' +
    'cher chere chers calme triste content contente seule seuls total ' +
    'little small large great other others another would could should might their there these those where which ' +
    'while about above after again before below because between during since until never always often sometimes ' +
    'maybe perhaps really quite rather almost enough every everything something nothing anything someone anyone ' +
    'today tomorrow yesterday morning evening night week month year years hour hours minute minutes moment time ' +
    'place places thing things people person friend friends family mother father parents child children woman ' +
    'husband neighbour neighbours neighbor neighbors having being doing going coming making taking getting looking ' +
    'thinking saying said went came made taken given gave found thought bought brought built broke broken fell left ' +
    'leave leaves stand stands stood start stops think thinks know knows known looks looked wants wanted needs needed ' +
    'likes liked loves loved hates hated keeps keep kept turn turns turned tried trying walk walks walked sleep ' +
    'drink drinks watch watches spend spent price prices money cheap expensive easy simple ready early late later ' +
    'better worse worst best pretty clean dirty empty heavy light lights young older newer whole half piece pieces ' +
    'chance choice change changes reason story world water weather winter summer spring autumn'
  ).split(' '),
)
