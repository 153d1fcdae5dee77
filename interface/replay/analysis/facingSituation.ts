/*
 * Puts into words what the hero has to answer at a place in the hand, with a few figures beside
 * it. The script gives the street and what was done on it before this entry; the snapshot's input
 * gives pot, stack and odds where it has them. Preflop and later streets are told by separate
 * functions that share one `Spot`. Figures that are unknown or zero become null and are dropped
 * when the situation is put together.
 */
import { roundTo } from '../../../figures/rounding';
import type { ScriptAction } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import type { DecisionInput, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { bigBlindOf, isAction, type ReplayHand } from '../hand/replayHand';

export type FacingSituation = {
  /** "CO fires" */
  label: string;
  metrics: { key: 'Pot' | 'SPR' | 'To call' | 'Callers' | 'Call' | 'Odds'; value: string }[];
};
type Metric = FacingSituation['metrics'][number];

/** What the hero faces before an entry of the script. Null when nothing was done that needs an answer. */
export function describeFacingSituation(
  hand: ReplayHand,
  actionIndex: number,
  snapshot?: DecisionSnapshot | null,
): FacingSituation | null {
  const { actionScript: script, playerChips = [] } = hand;
  const hero = playerChips.findIndex(player => player.hero);
  // Written as a negated comparison so that NaN is turned away along with negative places.
  if (!script || !(actionIndex >= 0) || hero === -1) return null;

  // The entry itself is included here, so that an entry which opens a street already belongs to
  // that street. `prior` below leaves it out, since the hero has yet to answer.
  const shown = script.slice(0, actionIndex + 1);
  const street = (shown.findLast(entry => entry.isNewStreet) ?? shown.find(entry => entry.street))?.street ?? 'preflop';
  const prior = script
    .slice(0, actionIndex)
    .filter(isAction)
    .filter(entry => entry.street === street && entry.action?.type);
  const spot = { hand, hero, prior, others: prior.filter(({ playerIndex }) => playerIndex !== hero) };
  return (street === 'preflop' ? facedPreflop : facedLater)(spot, snapshot?.snapshotInput ?? {});
}

type Spot = { hand: ReplayHand; hero: number; prior: ScriptAction[]; others: ScriptAction[] };

const ofType = (type: string) => (entry: ScriptAction) => entry.action.type === type;

function facedPreflop(spot: Spot, input: DecisionInput): FacingSituation | null {
  const { prior, others, hero } = spot;
  const raises = prior.filter(ofType('raise'));
  const raise = raises.at(-1);
  if (!raise) {
    const limpers = others.filter(ofType('call')).length;
    if (limpers === 0) return null;
    return situation(`Facing ${limpers} limper${limpers > 1 ? 's' : ''}`, [potMetric(input)]);
  }
  // The last raise is the hero's own, so there is no raise to answer.
  if (raise.playerIndex === hero) return null;

  // The blind counts as the first bet and the open as the second, so two raises make a "3-bet" and
  // three a "4-bet".
  const level = raises.length === 1 ? 'open' : `${raises.length + 1}-bet`;
  // `others` holds the same objects as `prior`, and the raise is not the hero's, so `indexOf`
  // finds it. Calls before the raise are not counted.
  const callers = others.slice(others.indexOf(raise) + 1).filter(ofType('call')).length;
  const spr = sprOf(input);
  return situation(`Facing ${posOf(spot, raise)} ${level}`, [
    bbMetric('To call', toCallBb(spot, raise, input)),
    callers > 0 && { key: 'Callers', value: String(callers) },
    spr !== null && spr < 8 && sprMetric(input),
  ]);
}

function facedLater(spot: Spot, input: DecisionInput): FacingSituation | null {
  const { others } = spot;
  // Folds are skipped, so a bet followed by a fold is still the bet to answer. If the others have
  // done nothing but fold, or nothing yet, the hero leads.
  const last = others.findLast(({ action }) => action.type !== 'fold');
  const [pot, spr] = [potMetric(input), sprMetric(input)];
  if (!last) return situation('Our lead', [pot, spr]);

  const pos = posOf(spot, last);
  const callBb = toCallBb(spot, last, input);
  const call = bbMetric('Call', callBb);
  switch (last.action.type) {
    case 'check': {
      const checks = others.filter(ofType('check')).length;
      return situation(checks > 1 ? 'Checked to us' : `${pos} checks to us`, [pot, spr]);
    }
    case 'bet':
      return situation(`${pos} fires`, [pot, call, oddsMetric(callBb, input), spr]);
    case 'raise':
      return situation(`Facing ${pos} raise`, [pot, call, spr]);
    default:
      return null;
  }
}

/**
 * Callers may write `condition && metric`; the false or null that this leaves is taken out here,
 * and the order of the rest is kept.
 */
const situation = (label: string, metrics: (Metric | false | null)[]): FacingSituation => ({
  label,
  metrics: metrics.filter(metric => metric !== false && metric !== null),
});

const posOf = ({ hand }: Spot, { playerIndex }: ScriptAction) =>
  seatName((hand.playerChips?.[playerIndex]?.pos ?? '').toUpperCase());

/** As the service says, or else the bet without what the hero has put in on this street. */
function toCallBb({ hand, hero, prior }: Spot, { action, street }: ScriptAction, { potOdds }: DecisionInput): number {
  if (potOdds?.isFacingBet && potOdds.betAmountBB) return potOdds.betAmountBB;
  // Blinds count towards the price of a preflop call, antes do not. On later streets the sum is 0.
  const posted = (hand.posts ?? [])
    .filter(({ playerIndex, type }) => street === 'preflop' && playerIndex === hero && type !== 'ante')
    .reduce((sum, { amount }) => sum + amount, 0);
  const inFront = prior.findLast(({ playerIndex }) => playerIndex === hero)?.action.chipsInFront ?? 0;
  const level = action.chipsInFront ?? action.amount ?? 0;
  // The larger of the two is taken off, not their sum, so a blind is not deducted twice. With a
  // big blind of 2 chips, a raise to 5 costs the big blind (5 - 2) / 2 = 1.5.
  return Math.max(0, level - Math.max(posted, inFront)) / bigBlindOf(hand);
}

const potMetric = ({ pot_bb }: DecisionInput) => bbMetric('Pot', pot_bb);

const bbMetric = (key: Metric['key'], bb = 0): Metric | null =>
  bb > 0 ? { key, value: `${roundTo(bb, 1)} BB` } : null;

const sprOf = ({ stack_bb: stackBb, pot_bb: potBb }: DecisionInput) =>
  stackBb && potBb ? roundTo(stackBb / potBb, 1) : null;

function sprMetric(input: DecisionInput): Metric | null {
  const spr = sprOf(input);
  return spr === null ? null : { key: 'SPR', value: `~${spr.toFixed(1)}` };
}

function oddsMetric(callBb: number, { potOdds, pot_bb: potBb }: DecisionInput): Metric | null {
  // The formula takes the pot as already holding the bet and adds the call: 3.3 into 8.8 needs 3.3
  // / 12.1, shown as "27%".
  const needed = potOdds?.requiredEquity || (potBb && callBb > 0 ? callBb / (potBb + callBb) : null);
  return needed ? { key: 'Odds', value: `${roundTo(needed * 100, 0)}%` } : null;
}
