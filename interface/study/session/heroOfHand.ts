/*
 * Turns a replayed hand into short texts about its hero: the cards, the seat and the result. Null
 * means that the data is missing, so that a caller can leave the text out. Combos stay in the
 * plain form of "AsTh" until formatHeroCombo puts in the suit signs.
 */
import { toOneDecimal } from '../../../figures/rounding';
import { seatName } from '../../../handHistory/positions';
import { bigBlindOf, cardsOf, type ReplayHand } from '../../replay';

/** The hero's two cards, "AsTh". Where only the solve knows them, they are turned into the suits of the hand. */
export function handHeroCombo({ preflopSummary, analysis }: ReplayHand): string | null {
  // The cards of the hand itself go first, as they need no turning of suits.
  const own = cardsOf(preflopSummary?.cards);
  if (own.length === 2) return own.join('');
  const snapshots = analysis?.snapshots ?? [];
  const combo = snapshots.find(({ heroCombo }) => heroCombo)?.heroCombo ?? null;
  const suits = snapshots.find(({ solverRef }) => solverRef?.suitMap)?.solverRef?.suitMap as SuitMap | undefined;
  if (!suits || combo?.length !== 4) return combo;
  // The map leads from the solver's suits to those of the hand: with { h: 's', s: 'h' }, "AhKs"
  // becomes "AsKh". A suit that the map lacks stays as it is.
  const [rank, suit, otherRank, otherSuit] = combo as unknown as [string, string, string, string];
  return rank + (suits[suit] ?? suit) + otherRank + (suits[otherSuit] ?? otherSuit);
}
type SuitMap = Partial<Record<string, string>>;

/** "BTN" */
export function heroSeat({ info, preflopSummary }: ReplayHand): string | null {
  // `||` and not `??`, so that an empty position also falls back to the summary.
  const position = info?.heroPos || preflopSummary?.pos;
  return position ? seatName(position.toUpperCase()) : null;
}

/** "AhKd from BTN" */
export function handDetailsText(hand: ReplayHand, combo: string | null): string | null {
  const seat = heroSeat(hand);
  return combo && seat ? `${combo} from ${seat}` : null;
}

/** "+12.5 BB", "-3 BB", "0 BB" */
export function heroResultText(hand: ReplayHand): string | null {
  const { heroWinningBB, heroWinning } = hand.info ?? {};
  // The result in big blinds is taken where it is given. Otherwise the amount is divided by the
  // big blind: 250 at a blind of 100 gives "+2.5 BB". Without a blind in the header it is NaN,
  // which ends as null below.
  const resultBb = heroWinningBB ?? (hand.header?.bb ? Number(heroWinning) / bigBlindOf(hand) : Number.NaN);
  if (!Number.isFinite(resultBb)) return null;
  const rounded = toOneDecimal(resultBb);
  return `${rounded > 0 ? '+' : ''}${rounded} BB`;
}

const SUIT_SIGNS: ReadonlyMap<string, string> = new Map([
  ['s', '♠'],
  ['h', '♥'],
  ['d', '♦'],
  ['c', '♣'],
]);

/** "AsTh" as "A♠ 10♥" */
export function formatHeroCombo(combo: string | null): string | null {
  // Null and texts of any other length come back unchanged.
  if (combo?.length !== 4) return combo;
  const cardText = ([rank = '', suit = '']: string) =>
    rank.toUpperCase().replace('T', '10') + (SUIT_SIGNS.get(suit) ?? suit);
  return `${cardText(combo.slice(0, 2))} ${cardText(combo.slice(2))}`;
}
