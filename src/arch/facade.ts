/**
 * The way into the architecture for the editor, its panels and the virtual architect: house generator,
 * building services, quantities. Nothing under `arch/` imports this file.
 *
 * Every failure reaches the caller as the feature throws it, with the model as it was before.
 */
export { buildHouseModel as archBuildHouse } from './house/build/buildHouseModel'
export { planHouse as archPlanHouse } from './house/planner/planHouse'
export { readHouseProgram as archReadHouseProgram } from './house/readHouse'
export { writeTradesCsv } from './quantities/csv'
export { takeOffQuantities as archTakeOffQuantities } from './quantities/takeOff'
export { quantityTradeLabel, quantityUnitLabel } from './quantities/tradeLines'
export { FIXTURE_CATALOGUE, FIXTURE_KINDS, fixtureSpecOf } from './services/catalogue/fixtures'
export { generateHouseServices as archGenerateHouseServices } from './services/generateHouseServices'
export { ensureArchitectureLayers as archEnsureLayers } from './services/objects/ensureLayers'
export { addNetworkRun as archAddNetworkRun } from './services/objects/networkRun'
export { addFixture as archAddFixture } from './services/objects/placeItems'
