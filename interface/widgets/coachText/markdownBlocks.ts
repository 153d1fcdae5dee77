const FENCE = /^ {0,3}(?:```|~~~)/;
const LIST_ITEM = /^ {0,3}(?:[-*+]|\d+[.)])(?: |$)/;
const REFERENCE = /^ {0,3}\[[^\]]+\]:/m;

/**
 * Cuts a text where one block can't reach into the next, so that a growing text needs only its last block read again. Blank
 * lines end a block, save inside code, between the items of a list and before what is indented.
 */
export function markdownBlocks(text: string): string[] {
  if (REFERENCE.test(text)) return [text]; // its links may stand anywhere
  const blocks: string[] = [];
  let block: string[] = [];
  let isInCode = false;
  let hasList = false;
  let isAfterBlank = false;
  for (const line of text.split('\n')) {
    const isItem = !isInCode && LIST_ITEM.test(line);
    const belongsToList = hasList && isItem;
    if (isAfterBlank && !isInCode && /^\S/.test(line) && !belongsToList) {
      blocks.push(block.join('\n'));
      block = [];
      hasList = false;
    }
    if (FENCE.test(line)) isInCode = !isInCode;
    hasList ||= isItem;
    isAfterBlank = line.trim() === '';
    block.push(line);
  }
  return [...blocks, block.join('\n')];
}
