/*
 * Flattens a hand into one list in which street headings and actions stand in script order. Bet
 * sizes come from scriptWithSizes and pots from repairStreetPots, and both are matched to the
 * script by index. Amounts are then written in big blinds or in plain figures, as the caller asks.
 */
import { seatName } from '../../../handHistory/positions';
import { capitalized } from '../../../words/forms';
import { scriptWithSizes } from '../../replay/hand/chipsInFront';
import { addsChips, bigBlindOf, isAction, type ReplayHand } from '../../replay/hand/replayHand';
import { repairStreetPots } from '../../replay/hand/streetPots';

export type ActionHistoryItem =
  | { kind: 'street'; index: number; name: string }
  | {
      kind: 'action';
      /** Its place in the script. */
      index: number;
      actionType: string;
      position: string;
      isHero: boolean;
      label: string;
      /** The pot afterwards. Null where nobody added to it. */
      pot: string | null;
    };

/** Every action of the hand under the name of its street. */
export function actionHistoryView(hand: ReplayHand, displayAsBB: boolean): ActionHistoryItem[] {
  const { script, sizes } = scriptWithSizes(hand);
  // Its entries are read with the index of the other script, so the two must keep the same order.
  const { actionScript: scriptWithPots = [] } = repairStreetPots(hand);
  const bb = bigBlindOf(hand);
  const sizeText = (amount: number) => (displayAsBB ? `${(amount / bb).toFixed(1)}BB` : amount.toFixed(2));
  const potText = (pot: number) => (displayAsBB ? `${(pot / bb).toFixed(1)}bb` : pot.toFixed(2));

  return script.map((entry, index): ActionHistoryItem => {
    if (!isAction(entry)) return { kind: 'street', index, name: capitalized(entry.street) };
    const { type } = entry.action;
    const player = hand.playerChips?.[entry.playerIndex];
    const withPot = scriptWithPots[index];
    // Zero stands for no pot to show and becomes null below, as it does for a fold.
    const pot = addsChips(entry) && isAction(withPot) ? (withPot.action.potAfter ?? 0) : 0;
    // A call or an all-in shows its name alone.
    const hasSize = (type === 'bet' || type === 'raise') && sizes[index]! > 0;
    // A raise carries its total: 400 at a big blind of 200 reads "Raise to 2.0BB", while a bet of
    // 600 reads "Bet 3.0BB".
    const size = hasSize ? ` ${type === 'raise' ? 'to ' : ''}${sizeText(sizes[index]!)}` : '';
    return {
      kind: 'action',
      index,
      actionType: type,
      position: seatName(player?.pos ?? ''),
      isHero: player?.hero ?? false,
      label: (ACTION_NAMES.get(type) ?? type) + size,
      pot: pot > 0 ? potText(pot) : null,
    };
  });
}

/**
 * A type that is not listed here is shown by its raw name.
 */
const ACTION_NAMES: ReadonlyMap<string, string> = new Map([
  ['bet', 'Bet'],
  ['raise', 'Raise'],
  ['call', 'Call'],
  ['fold', 'Fold'],
  ['check', 'Check'],
  ['allin', 'All-in'],
  ['bet-returned', 'Bet Returned'],
  ['collect', 'Collect'],
]);
