import { cardsOn } from '../../../handHistory/board';
import type { HandRecord } from '../../../handHistory/handRecord';
import { type Card, countBySuit, RANKS, rankName } from '../../../poker/cards';
import type { Sign } from '../../../reading/signs';
import { actionsOn } from '../../handActions';

/** Stands before each play of the player's. The reader points there to say which decision a question means. */
const OWN_DEED = 'i';
export const isOwnDeed = ({ said, text }: Sign) => (said === 'hand' || said === 'spoken') && text === OWN_DEED;

const SUIT_NAMES: Record<string, string> = { c: 'club', d: 'diamond', h: 'heart', s: 'spade' };
const inWords = (card: Card) => rankName(RANKS.indexOf(card[0]!) + 2)!;

/**
 * A hand in as few words as tell what was played and which cards came: "ace king suited . raise". `isOpen` says that the last decision
 * only stands for the one that is still to be taken.
 */
export function handInWords(hand: HandRecord, isOpen: boolean): string {
  const { info, header, board, playerChips, preflopSummary } = hand;
  const hero = info.heroSeatIndex;
  const { card1, card2 } = preflopSummary.cards ?? {};
  const own = [card1, card2].filter(card => card !== undefined);
  const lying = cardsOn(board);
  const dealt = { preflop: [], flop: lying.slice(0, 3), turn: lying.slice(3, 4), river: lying.slice(4) };
  const told = [...own.map(inWords), card1 && card1[1] === card2?.[1] ? 'suited' : ''];
  for (const street of ['preflop', 'flop', 'turn', 'river'] as const) {
    const cards = dealt[street];
    const actions = actionsOn(hand, street);
    if (street !== 'preflop' && cards.length === 0) break;
    told.push(
      '.',
      street,
      ...cards.map(inWords),
      ...(cards.length === 3 ? [',', ...suitsOf(cards)] : cards.map(card => SUIT_NAMES[card[1]!]!)),
    );
    for (const { action, playerIndex } of actions) {
      const isOwn = playerIndex === hero;
      // Who folds before the flop is out of it.
      if (!isOwn && action.type === 'fold' && street === 'preflop' && playerChips.length > 2) continue;
      const chips = action.type === 'raise' ? action.chipsInFront : action.type === 'bet' ? action.amount : undefined;
      const size = chips === undefined ? '' : `${Math.round((10 * chips) / header.bb) / 10}`;
      told.push(isOwn ? OWN_DEED : 'he', action.allin && size ? 'shove' : action.type, size);
    }
  }
  if (isOpen) told.splice(told.lastIndexOf(OWN_DEED) + 1, 1, 'now');
  return told.filter(Boolean).join(' ');
}

/** "two heart" */
function suitsOf(flop: readonly Card[]): string[] {
  const [suit, count] = Object.entries(countBySuit(flop)).toSorted(([, a], [, b]) => b - a)[0]!;
  return count === 1 ? ['rainbow'] : [count === 2 ? 'two' : 'three', SUIT_NAMES[suit]!];
}
