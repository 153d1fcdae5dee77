/** What the coach has written with marks, as one line without them. */
export const plainCoachText = (text: unknown) =>
  typeof text !== 'string'
    ? ''
    : text
        .replace(/\*\*(.*?)\*\*/g, '$1')
        .replace(/\[([^\]]*)\]\([^)]*\)/g, '$1')
        .replace(/-{3,}/g, ' ')
        .replace(/[*_~`#>]/g, '')
        .replace(/\s+/g, ' ')
        .trim();
