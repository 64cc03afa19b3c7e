// Makes a small PDF: one page with a title and lines of text.

const typeface = (name: string) => `<</Type/Font/Subtype/Type1/BaseFont/${name}/Encoding/WinAnsiEncoding>>`;
/**
 * A parenthesis or backslash would end or change a PDF string, so each gets a backslash: "a (b)"
 * becomes "(a \(b\)) Tj".
 */
const shown = (text: string) => `(${text.replace(/[\\()]/g, '\\$&')}) Tj`;

/**
 * Lengths are counted in characters and used as bytes. That is right because the file is written
 * as Latin-1, one byte for each character.
 */
export function pdfOf(title: string, lines: readonly string[]): Uint8Array {
  const drawing = [
    `BT 0.35 0.14 0.31 rg /Bold 26 Tf 56 760 Td ${shown(title)}`,
    `0.14 0.1 0.13 rg /Plain 13 Tf 22 TL 0 -20 Td`,
    ...lines.map((line) => `T* ${shown(line)}`),
    'ET',
  ].join('\n');
  // An object's number is its place in this list, counted from 1, and references such as "4 0 R"
  // rely on that order.
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</Bold 5 0 R/Plain 6 0 R>>>>>>',
    `<</Length ${drawing.length}>>stream\n${drawing}\nendstream`,
    typeface('Helvetica-Bold'),
    typeface('Helvetica'),
  ];

  let file = '%PDF-1.4\n';
  // readers find each object by the place where it begins
  const places = objects.map((object, i) => {
    // Taken before the object is added: the first begins at 9, right after the header line. Each
    // entry of the table must be exactly 20 bytes long.
    const place = file.length;
    file += `${i + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  // One more than the objects, as the table begins with the free entry 0.
  const count = objects.length + 1;
  const end = `trailer<</Size ${count}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF\n`;
  return Buffer.from(`${file}xref\n0 ${count}\n0000000000 65535 f \n${places.join('')}${end}`, 'latin1');
}
