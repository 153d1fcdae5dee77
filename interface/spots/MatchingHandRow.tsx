/*
 * Lays out the list of matching hands: a sticky line of headings, and for each row a button that
 * opens its hand. Both take their widths from the same grid classes, which keeps a heading above
 * its figures. The row holds no state; it formats what it is given and reports a click through
 * onOpen.
 */
import type { HeroSpotHand } from '../../bridge/requests';
import { seatName } from '../../handHistory/positions';
import { formatSignedNumber } from '../kit/figures';
import { splitCards } from '../patterns';
import { formatHandAge } from '../sessions/sessionFormats';
import { PlayingCard } from '../table';
import { toneOfResult } from './spotFigures';

/**
 * Six widths below 1200px and seven from there on. The additional one belongs to the session, so
 * this breakpoint and the one in ONLY_WIDE have to change together, or the cells slip into the
 * wrong columns.
 */
const COLUMNS =
  'grid w-full grid-cols-[52px_64px_44px_64px_minmax(110px,1fr)_80px] items-center gap-x-3 px-6 text-left low:px-4 ' +
  'min-[1200px]:grid-cols-[60px_72px_52px_72px_170px_minmax(0,1fr)_90px]';
const ONLY_WIDE = 'max-[1199px]:hidden';

export const MatchingHandsHead = () => (
  <div className={`type-caption sticky top-0 z-1 h-7 bg-raised text-text-2 ${COLUMNS}`} aria-hidden>
    <span>Date</span>
    <span>Hero</span>
    <span>Pos</span>
    <span>Action</span>
    <span>Board</span>
    <span className={ONLY_WIDE}>Session</span>
    <span className="text-right">Result</span>
  </div>
);

export function MatchingHandRow({ hand, onOpen }: { hand: HeroSpotHand; onOpen: () => void }) {
  // Missing texts become a dash. Hero's cards are drawn only if there are at least two, and each
  // card is its own React key, so none may appear twice in one group.
  const { timestamp, heroPos, takenAction, sessionTitle, resultBb } = hand;
  const [cards, board] = [splitCards(hand.heroCards), splitCards(hand.board)];
  return (
    <button type="button" onClick={onOpen} className={`h-10 text-[13px] transition hover:bg-card-hover ${COLUMNS}`}>
      <span className="text-text-2 leading-4">{formatHandAge(timestamp, Date.now())}</span>
      <span className="flex gap-0.5">
        {cards.length < 2 ? '—' : cards.slice(0, 2).map(card => <PlayingCard key={card} card={card} size="xs" />)}
      </span>
      <span>{heroPos ? seatName(heroPos) : '—'}</span>
      <span className="font-mono text-[11px] uppercase">{takenAction || '—'}</span>
      <span className="flex gap-0.5">
        {board.length === 0
          ? 'Preflop'
          : board.slice(0, 5).map(card => <PlayingCard key={card} card={card} size="xs" />)}
      </span>
      <span className={`truncate text-text-2 ${ONLY_WIDE}`}>{sessionTitle ?? '—'}</span>
      <span className={`text-right font-mono ${toneOfResult(resultBb, 1)}`}>{formatSignedNumber(resultBb, 1)} bb</span>
    </button>
  );
}
