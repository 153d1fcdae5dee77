const SUIT = '[cdhs♣♦♥♠]';
const CARD_FIRST = new RegExp(`^[2-9TJQKA]${SUIT}`);
const TWO_CARDS_FIRST = new RegExp(`^[A-Z]${SUIT}\\s*[A-Z]${SUIT}`);
const HAND_CLASS = /^[2-9TJQKA]{2}[so+]?$/;
const BOARD_FIRST = /^(?:board|flop|turn|river):/i;
const FENCES = /(```[\s\S]*?```)/;
/** Code has longer lines than a note. */
const NOTE_BELOW = 40;

/** Takes cards, hands and short notes out of the code marks that a language model likes to put around them. */
export function normalizeCoachMarkdown<Text>(text: Text): Text | string {
  if (typeof text !== 'string') return text;
  // Every second piece is a fence.
  const unfenced = text.split(FENCES).map((piece, place) => (place % 2 ? withoutFence(piece) : piece));
  return unfenced
    .join('')
    .split(FENCES)
    .map((piece, place) => (place % 2 ? piece : piece.replace(/`([^`]+)`/g, inlineText)))
    .join('');
}

function withoutFence(fence: string): string {
  const inner = fence
    .slice(3, -3)
    .replace(/^\w*\n?/, '')
    .trim();
  const isNote = inner.split('\n').every(line => line.trim().length < NOTE_BELOW);
  return isNote || CARD_FIRST.test(inner) || TWO_CARDS_FIRST.test(inner) ? inner : fence;
}

function inlineText(code: string, content: string): string {
  const inner = content.trim();
  const isPoker = CARD_FIRST.test(inner) || HAND_CLASS.test(inner) || BOARD_FIRST.test(inner);
  return isPoker ? `**${inner}**` : code;
}
