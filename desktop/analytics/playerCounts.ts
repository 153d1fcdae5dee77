import { VOV_ACTION, VOV_STREET } from '../../classification/dimensions';
import { DECISION_STATS, HAND_STATS, type HandTruth } from '../../classification/playerStats';
import { HANDS_AT, tablesWith } from '../../classification/tables';
import { sumOf } from '../../figures/sums';
import { type Decisions, groupDecisions } from './decisions';
import { AGGRESSIVE, countOf, type Tally } from './tally';

/** By the columns of a player's statistics. */
type Counts = Record<string, number>;

/** The same statistics as are kept for each player, of whoever made these decisions: the hero, or many players together. */
export const countPlayer = (decisions: Decisions): Counts => ({
  ...countDecisions(decisions),
  ...countHandStats(decisions),
});

function countDecisions(decisions: Decisions): Counts {
  // A single pass: each of them takes a while with a million hands.
  const groups = groupDecisions(decisions, { by: ['street', 'spotType', 'position'], keepsNone: true });
  const countIn = (tallies: Tally[], actions: readonly number[]) => sumOf(tallies, tally => countOf(tally, actions));
  const afterFlop = groups.filter(({ street }) => street > VOV_STREET.preflop);
  const counts: Counts = {
    bets_and_raises: countIn(afterFlop, AGGRESSIVE),
    calls: countIn(afterFlop, [VOV_ACTION.CALL]),
  };
  for (const { stat, spots, positions, actions } of DECISION_STATS) {
    const isMeant = ({ spotType, position }: (typeof groups)[number]) =>
      spots.includes(spotType) && (positions?.includes(position) ?? true);
    const met = groups.filter(isMeant);
    counts[`${stat}_opps`] = sumOf(met, ({ opps }) => opps);
    counts[`${stat}_actions`] = countIn(met, actions);
  }
  return counts;
}

const BITS: Record<HandTruth, number> = {
  acted_preflop: 1,
  has_entered: 2,
  has_raised: 4,
  saw_flop: 8,
  went_to_showdown: 16,
  has_won: 32,
};

/** Of all seats, or of one. The decisions of a player in a hand stand together, and all carry its result. */
export function countHandStats(decisions: Decisions, wantedSeat?: number): Counts {
  const { count, handId, position, street, action, wentToShowdown, resultBbX100, players } = decisions;
  const counts: Counts = { total_hands: 0, total_result_bb_x100: 0 };
  for (const hands of Object.values(HANDS_AT)) counts[hands] = 0;
  const kinds = new Array<number>(64).fill(0); // hands by all that is true of them
  for (let row = 0; row < count; row++) {
    const [id, seat] = [handId[row]!, position[row]!];
    let kind = truthsOf(street[row]!, action[row]!);
    while (row + 1 < count && handId[row + 1] === id && position[row + 1] === seat) {
      row++;
      kind |= truthsOf(street[row]!, action[row]!);
    }
    if (wantedSeat !== undefined && seat !== wantedSeat) continue;
    if (wentToShowdown[row] === 1) kind |= BITS.went_to_showdown;
    if (resultBbX100[row]! > 0) kind |= BITS.has_won;
    kinds[kind]!++;
    counts.total_hands!++;
    counts.total_result_bb_x100! += resultBbX100[row]!;
    const tables = tablesWith(players[row]!);
    if (tables !== 'sixMax') counts[HANDS_AT[tables]]!++;
  }
  const countWith = (wanted: number) =>
    kinds.reduce((sum, hands, kind) => sum + ((kind & wanted) === wanted ? hands : 0), 0);
  for (const { stat, opportunity, action } of HAND_STATS) {
    counts[`${stat}_opps`] = countWith(BITS[opportunity]);
    counts[`${stat}_actions`] = countWith(BITS[opportunity] | BITS[action]);
  }
  return counts;
}

/** What one decision says of its hand. */
function truthsOf(street: number, action: number): number {
  if (street > VOV_STREET.preflop) return BITS.saw_flop;
  const hasEntered = action >= VOV_ACTION.CALL ? BITS.has_entered : 0;
  return BITS.acted_preflop | hasEntered | (action >= VOV_ACTION.RAISE ? BITS.has_raised : 0);
}
