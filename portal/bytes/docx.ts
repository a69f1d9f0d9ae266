/*
 * Builds the smallest set of XML parts that forms a Word document and hands them to `makeZip`. The
 * content types and the relationship both point to `word/document.xml`, so renaming that part
 * means changing all three places.
 */
import { makeZip } from './zip.ts';

const namespaces = 'http://schemas.openxmlformats.org';
const head = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>';
const mainType = 'application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml';

/**
 * The ampersand goes first, or the one in a new `&lt;` would be escaped again, to `&amp;lt;`. A
 * `>` may stay as it is in XML text.
 */
const escapeXml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');

/** A .docx file with one paragraph for each line. */
export function makeDocx(lines: string[]): Buffer {
  // An empty line still gives a paragraph, which keeps the spacing.
  const paragraphs = lines.map((line) => `<w:p><w:r><w:t>${escapeXml(line)}</w:t></w:r></w:p>`).join('');
  const parts = {
    '[Content_Types].xml':
      `<Types xmlns="${namespaces}/package/2006/content-types">` +
      '<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>' +
      `<Override PartName="/word/document.xml" ContentType="${mainType}"/></Types>`,
    '_rels/.rels':
      `<Relationships xmlns="${namespaces}/package/2006/relationships"><Relationship Id="rId1" ` +
      `Type="${namespaces}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/></Relationships>`,
    'word/document.xml': `<w:document xmlns:w="${namespaces}/wordprocessingml/2006/main"><w:body>${paragraphs}</w:body></w:document>`,
  };
  return makeZip(Object.entries(parts).map(([name, xml]) => ({ name, data: Buffer.from(head + xml) })));
}
