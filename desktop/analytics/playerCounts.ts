import { VOV_ACTION, VOV_STREET } from '../../classification/dimensions';
import { DECISION_STATS, HAND_STATS } from '../../classification/playerStats';
import { HANDS_AT, tablesWith } from '../../classification/tables';
import { sumOf } from '../../figures/sums';
import { type Decisions, groupDecisions } from './decisions';
import { AGGRESSIVE, countOf, type Tally } from './tally';

/** By the columns of a player's statistics. */
type Counts = Record<string, number>;

/** The same statistics as are kept for each player, of whoever made these decisions: the hero, or many players together. */
export const countPlayer = (decisions: Decisions): Counts => ({
  ...countDecisions(decisions),
  ...countHands(decisions),
});

function countDecisions(decisions: Decisions): Counts {
  // A single pass: each of them takes a while with a million hands.
  const groups = groupDecisions(decisions, { by: ['spotType', 'position'], keepsNone: true });
  const countIn = (tallies: Tally[], actions: readonly number[]) => sumOf(tallies, tally => countOf(tally, actions));
  const counts: Counts = { bets_and_raises: countIn(groups, AGGRESSIVE), calls: countIn(groups, [VOV_ACTION.CALL]) };
  for (const { stat, spots, positions, actions } of DECISION_STATS) {
    const isMeant = ({ spotType, position }: (typeof groups)[number]) =>
      spots.includes(spotType) && (positions?.includes(position) ?? true);
    const met = groups.filter(isMeant);
    counts[`${stat}_opps`] = sumOf(met, ({ opps }) => opps);
    counts[`${stat}_actions`] = countIn(met, actions);
  }
  return counts;
}

/** The decisions of a player in a hand stand together, and all carry its result. */
function countHands({ count, handId, position, street, wentToShowdown, resultBbX100, players }: Decisions): Counts {
  const counts: Counts = { total_hands: 0, total_result_bb_x100: 0 };
  for (const hands of Object.values(HANDS_AT)) counts[hands] = 0;
  const kinds = [0, 0, 0, 0, 0, 0, 0, 0]; // hands by how far he came and whether he won
  for (let row = 0; row < count; row++) {
    const [id, seat] = [handId[row]!, position[row]!];
    // The last decision knows how far he came.
    while (row + 1 < count && handId[row + 1] === id && position[row + 1] === seat) row++;
    counts.total_hands!++;
    counts.total_result_bb_x100! += resultBbX100[row]!;
    const tables = tablesWith(players[row]!);
    if (tables !== 'sixMax') counts[HANDS_AT[tables]]!++;
    const hasSeenFlop = street[row]! > VOV_STREET.preflop;
    kinds[(hasSeenFlop ? 4 : 0) + (wentToShowdown[row] === 1 ? 2 : 0) + (resultBbX100[row]! > 0 ? 1 : 0)]!++;
  }
  const bits = { saw_flop: 4, went_to_showdown: 2, has_won: 1 };
  const countWith = (wanted: number) =>
    kinds.reduce((sum, hands, kind) => sum + ((kind & wanted) === wanted ? hands : 0), 0);
  for (const { stat, opportunity, action } of HAND_STATS) {
    counts[`${stat}_opps`] = countWith(bits[opportunity]);
    counts[`${stat}_actions`] = countWith(bits[opportunity] | bits[action]);
  }
  return counts;
}
