import type { ReactNode } from 'react';
import { STUDY_SUIT_COLORS } from '../study';
import { cardFace, comboFaces, SuitIcon } from '../table';

const CARD = '[2-9TJQKA][shdc]';
/** One card or two, as a word of their own. */
const CARD_TOKEN_PATTERN = new RegExp(`\\b((?:${CARD}){1,2})\\b`);

/** Shows the cards in a text, such as "AsKd", as cards. */
export const withCardTokens = (text: string): ReactNode[] =>
  // Every other piece is a token.
  text.split(CARD_TOKEN_PATTERN).map((piece, place) => {
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text have no other name
    return place % 2 === 1 ? <CardToken key={place} token={piece} /> : piece;
  });

/** One card or two in a line of text. */
export const CardToken = ({ token }: { token: string }) => (
  <CardFaces faces={[token.slice(0, 2), token.slice(2)].filter(Boolean).map(cardFace)} />
);

/** A hand that stands for its kind, the higher card first. */
export const ComboPipsChip = ({ combo }: { combo: string }) => (
  <span className="rounded-md bg-white/5 px-1.5 py-0.5 text-[12px]">
    <CardFaces faces={comboFaces(combo)} />
  </span>
);

const CardFaces = ({ faces }: { faces: ReturnType<typeof comboFaces> }) => (
  <span className="inline-flex items-baseline gap-px whitespace-nowrap font-study text-[0.94em]">
    {faces.map(({ rank, suit }) => (
      <span key={rank + suit} style={{ color: STUDY_SUIT_COLORS[suit] }}>
        {rank}
        <SuitIcon suit={suit} size={9} className="inline" />
      </span>
    ))}
  </span>
);
