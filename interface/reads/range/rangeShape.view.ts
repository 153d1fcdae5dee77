/*
 * Turns a read into what the header of the article draws: five figures for the radar, an accent
 * colour and an icon. The functions are pure and independent of each other, and each takes the
 * read or a part of the identity told from it. The figures are scaled by hand and then clamped to
 * 0 to 1, so a large value saturates instead of leaving the chart.
 */
import { sumOf } from '../../../figures/sums';
import { isSizedAggression } from '../../../poker/actionCodes';
import { clamp01 } from '../../../poker/numberFormats';
import { otherSide } from '../../../poker/solverNode';
import type { ReadIcon } from '../../../reads/fired/firedRead';
import type { RangeIdentity } from '../../../reads/wholeRange/rangeMechanisms';
import { mechanismFamily } from '../../../reads/wholeRange/rangeMechanisms';
import { aggressionOf, answerShare } from '../../../readWorker/ranges/classifyNodeRead';
import type { NodeRead } from '../../../readWorker/ranges/nodeRead';
import type { Tier } from '../../../readWorker/ranges/regionTable';

/** The shape of a range in five figures from 0 to 1. */
export function rangeShapeAxes(read: NodeRead): { name: string; value: number }[] {
  const { policy, tierPolicy, boardMap, actor, rangeEquity, responses } = read;
  // The boards are stored by side, so hero is whoever acts in this read.
  const [hero, villain] = [boardMap[actor], boardMap[otherSide(actor)]];
  // A tier that a side does not have counts as 0.
  const shareOf = (side: typeof hero, tier: Tier) => side.tiers[tier]?.share ?? 0;
  // The frequency of each tier's favourite action, weighted by the tier's share. Two halves at 0.9
  // and 0.6 give 0.75, which the axis shows as (0.75 − 0.5) × 2 = 0.5; an average of 0.5 or less
  // shows as 0.
  const commits = sumOf(tierPolicy, ({ share, mix }) => share * Math.max(...mix.map(({ freq }) => freq)));
  // The larger of two gaps. Equity of 0.6 gives |1.2 − 1| = 0.2, which beats a gap of 0.1 in
  // strong hands and shows as 0.8. From 0.25 on the axis is full.
  const edge = Math.max(
    Math.abs(shareOf(hero, 'strong') - shareOf(villain, 'strong')),
    rangeEquity === null ? 0 : Math.abs(2 * rangeEquity - 1),
  );
  const check = responses.find(({ kind }) => kind === 'check');
  const bet = responses.find(({ kind }) => kind === 'bet');
  // The answer to a check comes first; the bet is looked at only when no check is among the
  // responses, and with neither the axis is 0.
  const press = check ? answerShare(check, 'stab') : bet ? 1 - answerShare(bet, 'fold') : 0;
  return [
    { name: 'aggression', value: aggressionOf(policy.mix) },
    { name: 'commitment', value: (commits - 0.5) * 2 },
    { name: 'edge', value: 4 * edge },
    { name: 'pressure', value: press },
    { name: 'draws', value: 0.9 * (shareOf(hero, 'draw') + shareOf(villain, 'draw')) },
  ].map(({ name, value }) => ({ name, value: clamp01(value) }));
}

/** Red for a range that mostly bets or raises. */
export function rangeAccent({ policy }: Pick<NodeRead, 'policy'>): string {
  // On a tie the earlier action stays. The mix must not be empty, since reduce without a start
  // value throws then.
  const top = policy.mix.reduce((most, action) => (action.freq > most.freq ? action : most));
  return isSizedAggression(top.label) ? '#C4604E' : '#4bde80';
}

/**
 * Keyed by the family of a mechanism; a family not listed gets "range_edge".
 */
const ICONS: Partial<Record<string, ReadIcon>> = {
  both_lines_collect: 'other_line',
  sorted_split: 'one_class',
  sorted: 'one_class',
  check_gets_bet_at: 'still_bluffs',
  check_attacked: 'still_bluffs',
  fold_pressure: 'takes_it_down',
  bet_moves_him: 'takes_it_down',
  attack_capped: 'takes_it_down',
  capped: 'takes_it_down',
};
/**
 * A close decision gets its own icon whatever the mechanism is.
 */
export const identityIcon = ({ register, mech }: Pick<RangeIdentity, 'register' | 'mech'>): ReadIcon =>
  register === 'close' ? 'knife_edge' : (ICONS[mechanismFamily(mech)] ?? 'range_edge');
