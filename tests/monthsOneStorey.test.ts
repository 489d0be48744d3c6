import { testMonths } from './months'

testMonths('Single storey')
