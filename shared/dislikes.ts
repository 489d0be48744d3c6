/**
 * What people call a thing that they don't like any more: alternatives for patterns, typed without accents. The page
 * and the service both read them, so that neither takes for a wish what the other takes for an opinion.
 */
export const UGLY =
  'ugly|hideous|horrible|horribles|awful|rotten|moche|moches|laid|laide|laids|laides|affreux|affreuse|affreuses|pourri|pourrie|pourris|pourries'
