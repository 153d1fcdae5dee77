/*
 * Settles the suits that a text leaves open, deals the cards and decides who wins the pot. Open
 * points go through `assume`: `choice` gives an answer that steers the deal, while `fact` just
 * reports what was dealt. The choices must therefore come before `dealCards` and the facts after
 * it. Deciding the winner needs the dealt cards, since a showdown that wasn't told is judged by
 * the hands and the board.
 */
import type { Card, Suit } from '../../poker/cards';
import type { ToldTexture } from '../../reading/cardsOf';
import type { BettingStreet, PositionLabel } from '../handRecord';
import type { Assume } from './assumptions';
import { type DealtCards, dealCards } from './dealCards';
import type { ToldBoard, ToldHolding, ToldLine } from './line';
import { bestHands } from './writeTold';

type Told = {
  hero: ToldHolding;
  others: readonly (readonly [PositionLabel, ToldHolding])[];
  streets: ToldBoard;
  hasFlushDraw: boolean;
  lastStreet: BettingStreet;
};

/** Deals the told cards, and lists what the text leaves open about them. */
export function dealTold({ hero, others, streets, hasFlushDraw, lastStreet }: Told, assume: Assume): DealtCards {
  const [first, second] = hero.cards;
  // A pair can't be suited, and two told suits answer the question themselves, so neither case
  // asks anything.
  const isOpen = hero.isSuited === null && first.rank !== second.rank && (!first.suit || !second.suit);
  // A told flush draw makes the hero suited without a question.
  const isSuited = isOpen
    ? hasFlushDraw ||
      assume.choice(
        'heroSuits',
        'offsuit',
        ['offsuit', 'suited'],
        'Your cards',
        "You didn't say whether they were suited.",
      ) === 'suited'
    : hero.isSuited;
  const flop = streets.flop;
  // Before the flop there is nothing to ask, nor where the flop's told cards have their suits.
  const isTextureOpen =
    lastStreet !== 'preflop' && !flop?.texture && !(flop?.cards.length && flop.cards.every(({ suit }) => suit));
  const texture: ToldTexture =
    flop?.texture ??
    (hasFlushDraw || !isTextureOpen
      ? 'two-tone'
      : assume.choice(
          'flopSuits',
          'rainbow',
          ['rainbow', 'two-tone', 'monotone'],
          'Suits of the flop',
          'You named no suits.',
        ));
  const dealt = dealCards({
    hero: { ...hero, isSuited },
    others,
    streets,
    boardSize: { preflop: 0, flop: 3, turn: 4, river: 5 }[lastStreet],
    texture,
    hasFlushDraw,
  });
  // Reported after the deal, because the text alone doesn't show which of the two places kept the
  // card.
  if (dealt.twice.length > 0) {
    const cards = dealt.twice.join(' ');
    const shown = [...dealt.hero, ...dealt.board].join(' ');
    assume.fact(
      'suitOfCardNamedTwice',
      shown,
      `${cards} named twice`,
      `No card lies twice, so these are the cards: ${shown}.`,
    );
  }
  for (const street of dealt.untold) {
    // An index into the board for turn and river. The flop is cut out as three cards instead, and
    // preflop isn't among the untold streets.
    const place = { preflop: 0, flop: 0, turn: 3, river: 4 }[street];
    const shown = street === 'flop' ? dealt.board.slice(0, 3).join(' ') : dealt.board[place]!;
    assume.fact(`${street}Cards`, shown, `The ${street}: ${shown}`, "You didn't say what came, so it is a blank.");
  }
  return dealt;
}

/** Who gets the pot where the hand is over. Nobody does where that isn't told. */
export function winnerOf(
  { live, hero, winner }: { live: PositionLabel[]; hero: PositionLabel; winner: ToldLine['winner'] | null },
  { hero: heroCards, shown, board }: DealtCards,
  assume: Assume,
): PositionLabel[] {
  if (live.length === 1) return live;
  const others = live.filter(position => position !== hero);
  const isHeroIn = others.length < live.length;
  // A told winner goes before the cards. If the hero is said to win but is no longer live, the
  // first other live player gets the pot.
  if (winner) {
    return winner === 'both' ? live : winner === 'hero' && isHeroIn ? [hero] : others.slice(0, 1);
  }
  const known = live.flatMap((position): [PositionLabel, Card[]][] => {
    const cards = position === hero ? heroCards : shown.get(position);
    return cards ? [[position, [...cards]]] : [];
  });
  // Hands are compared just where those of all live players are known and at least a flop lies.
  // One unknown hand makes this null.
  const best = board.length >= 3 && known.length === live.length ? bestHands(known, board) : null;
  // Five cards settle the showdown, so nothing is asked.
  if (best && board.length === 5) return best;
  // The answer to start from. With four board cards and the hero ahead alone it is "won", and the
  // choice can still overrule it.
  const leader = best?.length === 1 ? (best[0] === hero ? 'won' : 'lost') : best ? 'split' : 'not told';
  const reason = best
    ? "You didn't tell the rest of the board, so the best hand so far wins."
    : "You didn't say who won.";
  const result = assume.choice('result', leader, ['not told', 'won', 'lost', 'split'], 'The showdown', reason);
  if (result === 'not told') return [];
  return result === 'split' ? live : result === 'won' && isHeroIn ? [hero] : others.slice(0, 1);
}

/** The cards that the player has set. */
export const holdingOf = (cards: [string, string]): ToldHolding => {
  const [first, second] = cards.map(card => ({ rank: card[0]!, suit: card[1] as Suit }));
  // Both suits are set, so `dealTold` sees them and doesn't ask whether the cards are suited.
  return { cards: [first!, second!], isSuited: null };
};
