/** `node scripts/geodata.mjs [port]`: the public geodata services, made up, for machines without internet. */
import { join } from 'node:path'
import { runnerImport } from 'vite'
import { ROOT } from './setup.mjs'

const { module } = await runnerImport(join(ROOT, 'tests/geodata/server.ts'), {
  root: ROOT,
  configFile: false,
})
const { address } = await module.startGeodata(Number(process.argv[2] ?? 8791))
console.log(`Geodata for the application: TAVELIN_GEODATA_URL=${address} npm start`)
