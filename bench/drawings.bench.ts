/**
 * The set of plans of a house, against building that house; and a page of 10,000 lines and 1,000 texts as a PDF
 * file, against pdf-lib.
 */
import { PDFDocument, rgb, StandardFonts } from 'pdf-lib'
import { buildHouseModel } from '../src/arch/house/build/buildHouseModel'
import { planHouse } from '../src/arch/house/planner/planHouse'
import type { HouseProgram } from '../src/arch/house/records'
import { exportPlanSet } from '../src/drawings/exportPlanSet'
import { PdfPage } from '../src/drawings/page/PdfPage'
import { writePdf } from '../src/drawings/pdf/writePdf'
import { Model, ROOT_ID } from '../src/model/document/model'
import { compare } from './compare'

const LINES = Array.from({ length: 10_000 }, (_, i) => {
  const [x, y] = [(i * 7.31) % 400, (i * 3.17) % 280]
  return { start: { x, y }, end: { x: x + 12.5, y: y + (i % 9) }, thickness: i % 3 ? 0.13 : 0.25 }
})
const TEXTS = Array.from({ length: 1000 }, (_, i) => ({
  text: `Façade ${i}`,
  x: (i * 7.3) % 400,
  y: (i * 3.1) % 280,
}))

const WARM_UP = 2 // the engine compiles as it goes

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  const houses = [1, 2].map((levels) => planHouse({ area: 150, levels, garage: true }))
  const models = houses.map(build)
  const drawAll = () => Promise.all(models.map((model) => exportPlanSet(model, { surfaces: true })))
  for (let i = 0; i < WARM_UP; i++) await compare(drawAll, () => houses.map(build))
  return [
    {
      name: 'the plans of a house of 150 m², against building it',
      ratio: await compare(drawAll, () => houses.map(build)),
      aim: 2,
    },
    {
      name: 'writing 10,000 lines and 1,000 texts, against pdf-lib',
      ratio: await compare(writeOurs, writeTheirs),
      aim: 1,
    },
  ]
}

function build(program: HouseProgram): Model {
  const model = new Model()
  buildHouseModel(model, ROOT_ID, program)
  return model
}

function writeOurs() {
  const page = new PdfPage(420, 297)
  for (const { start, end, thickness } of LINES) {
    page.line([start.x, start.y], [end.x, end.y], { w: thickness })
  }
  for (const { text, x, y } of TEXTS) page.text(x, y, text, { size: 2.5 })
  return writePdf([page], { title: 'Plans' })
}

async function writeTheirs() {
  const file = await PDFDocument.create()
  const font = await file.embedFont(StandardFonts.Helvetica)
  const page = file.addPage([420, 297])
  const color = rgb(0, 0, 0)
  for (const line of LINES) page.drawLine({ ...line, color })
  for (const { text, x, y } of TEXTS) page.drawText(text, { x, y, size: 2.5, font, color })
  return file.save()
}
