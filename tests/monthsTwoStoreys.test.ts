import { testMonths } from './months'

testMonths('Two storeys')
