/** A text of the coach without its marks and links, in one line. */
export const toPlainText = (markdown: string | null | undefined) =>
  (markdown ?? '')
    .replace(/\*\*(.*?)\*\*/gs, '$1')
    .replace(/\[([^\]]*)\]\([^)]*\)/g, '$1')
    .replace(/[*_~`#>]/g, '')
    .replace(/\s+/g, ' ')
    .trim();
