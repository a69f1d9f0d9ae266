const [width, height, margin] = [612, 792, 72];
const [lineHeight, lineLength] = [16, 86];

/** Signs outside Latin-1 that texts use, in the page's own encoding. */
const signs: Record<string, number> = {
  '€': 128,
  '…': 133,
  '‘': 145,
  '’': 146,
  '“': 147,
  '”': 148,
  '•': 149,
  '–': 150,
  '—': 151,
};

const encode = (text: string): string =>
  text.replace(/[\\()]/g, '\\$&').replace(/[^\x20-\xff]/g, (sign) => String.fromCharCode(signs[sign] ?? 63));

const wrap = (line: string): string[] => line.match(new RegExp(`.{1,${lineLength}}(?:\\s|$)|\\S+`, 'g')) ?? [''];

/** Makes a PDF document with a title and plain lines, on as many pages as they need. */
export function makePdf(title: string, lines: string[]): Buffer {
  const wrapped = lines.flatMap(wrap);
  const perPage = Math.floor((height - 2 * margin) / lineHeight) - 2;
  const pages = Array.from({ length: Math.max(1, Math.ceil(wrapped.length / perPage)) }, (_, i) =>
    wrapped.slice(i * perPage, (i + 1) * perPage),
  );
  const draw = (page: string[], i: number) => {
    const heading = i === 0 ? encode(title) : '';
    const body = page.map((line) => `(${encode(line.trimEnd())}) '`).join('\n');
    return `BT /F2 18 Tf ${margin} ${height - margin} Td (${heading}) Tj\n/F1 11 Tf ${lineHeight} TL T*\n${body}\nET`;
  };

  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, i) => `${5 + 2 * i} 0 R`).join(' ')}] >>`,
    ...['Helvetica', 'Helvetica-Bold'].map(
      (font) => `<< /Type /Font /Subtype /Type1 /BaseFont /${font} /Encoding /WinAnsiEncoding >>`,
    ),
    ...pages.flatMap((page, i) => {
      const content = draw(page, i);
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Contents ${6 + 2 * i} 0 R ` +
          '/Resources << /Font << /F1 3 0 R /F2 4 0 R >> >> >>',
        `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
      ];
    }),
  ];

  let text = '%PDF-1.4\n';
  const offsets = objects.map((object, i) => {
    const offset = text.length;
    text += `${i + 1} 0 obj\n${object}\nendobj\n`;
    return `${`${offset}`.padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const trailer = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${text.length}\n%%EOF\n`;
  return Buffer.from(`${text}xref\n0 ${size}\n0000000000 65535 f \n${offsets.join('')}${trailer}`, 'latin1');
}
