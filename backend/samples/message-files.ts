/*
 * Makes small files for sample messages and puts them into the store, including a PDF written by
 * hand. All four kinds go through one upload step, which turns text into bytes and returns the
 * address.
 */
import { randomUUID } from 'node:crypto';
import { fileAddress } from '../outside/object-storage.ts';
import { roomPicture } from '../pictures.ts';
import type { Store } from '../store.ts';

/** The files in sample messages. Each function stores a file and returns its address. */
export function messageFiles(store: Store) {
  const upload = (name: string, type: string, content: string | Uint8Array<ArrayBuffer>) => {
    // The random part keeps files of the same name apart.
    const address = fileAddress(`message-thread-file/${randomUUID()}/${name}`);
    const body = typeof content === 'string' ? new TextEncoder().encode(content) : content;
    store.saveFile(address, { type, metadata: {}, body });
    return address;
  };
  return {
    picture: (name: string, motif: number) => upload(`${name}.svg`, 'image/svg+xml', roomPicture(motif)),
    pdf: (name: string, lines: string[]) => upload(`${name}.pdf`, 'application/pdf', onePagePdf(lines)),
    // Cells are joined by commas without quoting, so they must hold no commas, quotes or line
    // breaks.
    csv: (name: string, rows: (string | number)[][]) => upload(`${name}.csv`, 'text/csv', rows.join('\n')),
    text: (name: string, text: string) => upload(`${name}.txt`, 'text/plain', text),
  };
}

/** The lines must be plain ASCII, without brackets. */
function onePagePdf(lines: string[]): string {
  const drawing = `BT /F1 20 Tf 60 740 Td 32 TL ${lines.map((line) => `(${line}) '`).join(' ')} ET`;
  // An object's number is its place in this list plus one, and references such as 4 0 R depend on
  // it.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 612 792] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${drawing.length} >>\nstream\n${drawing}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let file = '%PDF-1.4\n';
  let index = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`;
  objects.forEach((object, position) => {
    // Notes the offset before the object is appended. Characters count as bytes, which holds only
    // for ASCII.
    index += `${String(file.length).padStart(10, '0')} 00000 n \n`;
    file += `${position + 1} 0 obj\n${object}\nendobj\n`;
  });
  const trailer = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return file + index + trailer;
}
