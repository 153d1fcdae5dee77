import { costOf, type Finding, faultsIn, LEAST_PROOF, lossOf, MOST_POINTS, type Spot } from '../hands/findings';

/** Decisions on the same street, in the same seat, and before the same play of the opponent. */
type Group = { topic: string; spots: Spot[] };

function groupsOf(spots: readonly Spot[]): Group[] {
  const groups = new Map<string, Spot[]>();
  for (const spot of spots) groups.set(topicOf(spot), [...(groups.get(topicOf(spot)) ?? []), spot]);
  return [...groups].map(([topic, spots]) => ({ topic, spots }));
}

const SEATS = new Map([
  ['SB', 'in the small blind'],
  ['BB', 'in the big blind'],
  ['UTG', 'under the gun'],
  ['HJ', 'in the hijack'],
  ['CO', 'in the cutoff'],
  ['BTN', 'on the button'],
]);

function topicOf({ street, isFacingBet, isFacingRaise, hand: { seat } }: Spot): string {
  const where = SEATS.get(seat) ?? `in ${seat}`;
  return isFacingBet
    ? `Facing ${street} ${isFacingRaise ? 'raises' : 'bets'} ${where}`
    : `Betting the ${street} ${where}`;
}

/** A fault that shows once may be chance. */
const LEAST_FAULTS = 2;

export type FocusArea = Finding & { topic: string };

/** Where he went wrong in the same way again and again. What cost the most stands out. */
export const focusAreasIn = (spots: readonly Spot[]): FocusArea[] =>
  groupsOf(spots)
    .flatMap(({ topic, spots }) => {
      const [costliest] = faultsIn(spots).filter(fault => fault.spots.length >= LEAST_FAULTS);
      return costliest ? { topic, ...costliest } : [];
    })
    .sort((a, b) => lossOf(b.spots) - lossOf(a.spots))
    .slice(0, MOST_POINTS)
    .map(({ topic, fault, spots }) => ({
      topic,
      text: `${topic}: ${costOf(fault, spots)}`,
      spots: spots.toSorted((a, b) => b.lossBb - a.lossBb),
    }));

const LEAST_RIGHT = 0.9;

/** Where he decided often, and better than elsewhere. */
export function strengthsIn(spots: readonly Spot[]): Finding[] {
  const usual = rightOf(spots).length / spots.length;
  return groupsOf(spots)
    .map(group => ({ ...group, right: rightOf(group.spots) }))
    .filter(({ spots, right }) => {
      const share = right.length / spots.length;
      return spots.length >= LEAST_PROOF && share >= LEAST_RIGHT && share >= usual;
    })
    .sort((a, b) => b.right.length - a.right.length)
    .slice(0, MOST_POINTS)
    .map(({ topic, spots, right }) => {
      const all = `All ${spots.length} of your decisions were as good as the solver’s.`;
      const most = `You decided as well as the solver in ${right.length} of ${spots.length} hands.`;
      return { text: `${topic}: ${right.length === spots.length ? all : most}`, spots: right };
    });
}

const rightOf = (spots: readonly Spot[]) => spots.filter(({ label }) => label === 'correct');
