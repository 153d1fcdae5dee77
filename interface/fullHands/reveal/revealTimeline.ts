import { potSize } from '../../../betting/pots';
import { chipsPerBb, heroIndexOf, liveBetting } from '../../../drills/liveBetting';
import { roundChips } from '../../../figures/rounding';
import type { Card } from '../../../handHistory/parsedHand';
import type { DrillHand } from '../../drillPlay/drillTable';
import type { DrillDecision } from '../../drillPlay/grading/decisionGrade';
import { decisionRowKey, heroStreetOrdinals } from '../../drillPlay/grading/decisionTexts';
import { boardOf } from '../../replay';
import { numbered } from './revealDecisions';

export type RevealStreet = { type: 'street'; street: string; board: Card[]; potBB: number };
export type RevealAction = {
  type: 'action';
  street: string;
  isHero: boolean;
  position: string;
  /** "bet" */
  actionType: string;
  /** What lies in front of the player afterwards. */
  amountBB: number;
  /** The rest only of the hero's actions: their number in the hand, and among the decisions of the street. */
  heroDecisionIndex?: number;
  streetOrdinal?: number | null;
  snapshot?: DrillDecision | null;
};

// Entries of the script that move chips, but that no player decides on.
const NO_ROWS = ['sb', 'bb', 'ante', 'post', 'bet-returned'];
const BOARD_SIZES: Partial<Record<string, number>> = { FLOP: 3, TURN: 4, RIVER: 5 };

/** A finished hand from the flop on, street by street, with what is known of the hero's decisions. */
export function revealTimelineOf(
  hand: DrillHand,
  decisions: readonly DrillDecision[],
): (RevealStreet | RevealAction)[] {
  const { actionScript = [], playerChips = [] } = hand;
  const toBb = (chips: number) => roundChips(chips / chipsPerBb(hand));
  const hero = heroIndexOf(hand);
  const actions = actionScript.flatMap((entry, index): (RevealAction & { index: number })[] => {
    const street = entry.street.toUpperCase();
    if (entry.isNewStreet || street === 'PREFLOP' || NO_ROWS.includes(entry.action.type)) return [];
    const { playerIndex, action } = entry;
    return [
      {
        type: 'action',
        street,
        isHero: playerIndex === hero,
        position: playerChips[playerIndex]?.pos ?? '',
        // A call for the last chips stays a call.
        actionType: action.allin && action.type !== 'call' ? 'allin' : action.type.toLowerCase(),
        amountBB: toBb(action.chipsInFront ?? 0),
        index,
      },
    ];
  });
  const heroActions = actions.filter(({ isHero }) => isHero);
  const ordinals = heroStreetOrdinals(heroActions);
  const snapshots = new Map(numbered(decisions));
  return actions.flatMap(({ index, ...action }, place) => {
    const number = heroActions.findIndex(own => own.index === index);
    const streetOrdinal = ordinals[number] ?? null;
    const own = number >= 0 && {
      heroDecisionIndex: number,
      streetOrdinal,
      snapshot: (streetOrdinal !== null && snapshots.get(decisionRowKey(action.street, streetOrdinal))) || null,
    };
    const row: RevealAction = { ...action, ...own };
    if (action.street === actions[place - 1]?.street) return row;
    const { street } = action;
    const { players } = liveBetting(hand, actionScript.slice(0, index));
    const isFolded = players.filter(({ hasFolded }) => !hasFolded).length === 1;
    const header: RevealStreet = {
      type: 'street',
      street: isFolded ? 'POT' : street, // nobody has shown his cards
      board: boardOf(hand).slice(0, BOARD_SIZES[street] ?? 0),
      potBB: toBb(potSize(players)),
    };
    return [header, row];
  });
}
