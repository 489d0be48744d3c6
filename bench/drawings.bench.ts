/** A page of 10,000 lines and 1,000 texts as a PDF file, against pdf-lib. */
import { PDFDocument, rgb, StandardFonts } from 'pdf-lib'
import { PdfPage } from '../src/drawings/page/PdfPage'
import { writePdf } from '../src/drawings/pdf/writePdf'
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

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  return [
    {
      name: 'writing 10,000 lines and 1,000 texts, against pdf-lib',
      ratio: await compare(writeOurs, writeTheirs),
      aim: 1,
    },
  ]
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
