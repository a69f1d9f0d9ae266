/**
 * Joins the lines that a sender's program has wrapped, as RFC 3676 says. Such a line ends with a space, which `isDeleted`
 * if the wrap stands inside a word or an address.
 */
export function joinWrapped(text: string, isDeleted: boolean): string {
  const paragraphs: Array<{ quoting: string; content: string; isOpen: boolean }> = [];
  for (const line of text.split(/\r?\n/)) {
    const [, quoting = '', content = ''] = /^(>*) ?(.*)$/s.exec(line)!;
    const isWrapped = content.endsWith(' ') && content !== '-- ';
    const last = paragraphs.at(-1);
    const piece = isWrapped && isDeleted ? content.slice(0, -1) : content;
    if (last?.isOpen && last.quoting === quoting && content !== '-- ')
      Object.assign(last, { content: last.content + piece, isOpen: isWrapped });
    else paragraphs.push({ quoting, content: piece, isOpen: isWrapped });
  }
  return paragraphs.map(({ quoting, content }) => (quoting ? `${quoting} ${content}` : content)).join('\n');
}
