import { LEAST_DECISIONS } from '../../insights/findings/chance';
import type { Play } from '../../poker/actionCodes';
import {
  costliest,
  costOf,
  type Finding,
  faultsIn,
  isNeedlessAllIn,
  lossOf,
  MOST_POINTS,
  type Spot,
} from '../hands/findings';
import { inBb } from '../hands/words';

/** Decisions on the same street, in the same seat, and before the same play of the opponent. */
function groupsOf(spots: readonly Spot[]): Spot[][] {
  const groups = new Map<string, Spot[]>();
  for (const spot of spots) {
    const { street, isFacingBet, isFacingRaise, hand } = spot;
    const key = [street, hand.seat, isFacingBet, isFacingRaise].join();
    groups.set(key, [...(groups.get(key) ?? []), spot]);
  }
  return [...groups.values()];
}

const SEATS = new Map([
  ['SB', 'in the small blind'],
  ['BB', 'in the big blind'],
  ['UTG', 'under the gun'],
  ['HJ', 'in the hijack'],
  ['CO', 'in the cutoff'],
  ['BTN', 'on the button'],
]);

/** "flop bets in the big blind", "the river on the button" */
function placeOf({ street, isFacingBet, isFacingRaise, hand: { seat } }: Spot): string {
  const where = SEATS.get(seat) ?? `in ${seat}`;
  return isFacingBet ? `${street} ${isFacingRaise ? 'raises' : 'bets'} ${where}` : `the ${street} ${where}`;
}

const SIZED: Partial<Record<Play, string>> = { bet: 'Sizing bets on', raise: 'Sizing raises of' };
const DEEDS: Record<Play, string> = {
  fold: 'Folding to',
  check: 'Checking',
  call: 'Calling',
  bet: 'Betting',
  raise: 'Raising',
};

/** What he did wrong there. */
const faultTopic = (spot: Spot) =>
  isNeedlessAllIn(spot)
    ? `Moving all-in ${spot.isFacingBet ? 'over' : 'on'} ${placeOf(spot)}`
    : `${(spot.played === spot.best && SIZED[spot.played]) || DEEDS[spot.played]} ${placeOf(spot)}`;
const strengthTopic = (spot: Spot) => `${spot.isFacingBet ? 'Facing' : 'Betting or checking'} ${placeOf(spot)}`;

type FocusArea = Finding & { topic: string };

/** What shows once may be chance, unless it was a mistake. */
const isWorthNaming = ({ spots }: { spots: Spot[] }) => spots.length > 1 || spots[0]!.label === 'mistake';

/** Where he went wrong in the same way. What cost the most stands out. */
export const focusAreasIn = (spots: readonly Spot[]): FocusArea[] =>
  groupsOf(spots)
    .flatMap(group => faultsIn(group).find(isWorthNaming) ?? [])
    .sort((a, b) => lossOf(b.spots) - lossOf(a.spots))
    .slice(0, MOST_POINTS)
    .map(({ fault, spots }) => ({
      topic: faultTopic(spots[0]!),
      text: `${faultTopic(spots[0]!)}: ${costOf(fault, spots)}`,
      spots: spots.toSorted((a, b) => b.lossBb - a.lossBb),
    }));

/** What makes up this much of a loss can stand for it. */
const MOST_OF_LOSS = 2 / 3;
const OFTEN = 3;

/** What cost the most, in one line: a habit, and its place if it has one, or a single decision. Null where nothing is worth naming. */
export function costliestFaultIn(spots: readonly Spot[]): string | null {
  const areas = focusAreasIn(spots);
  const [worst] = faultsIn(spots);
  if (areas.length === 0 || !worst) return null;
  const lossBb = lossOf(worst.spots);
  const isMost = (some: readonly Spot[]) => lossOf(some) >= MOST_OF_LOSS * lossBb;
  const dearest = costliest(worst.spots);
  const { hand, street } = dearest;
  const isHabit = worst.spots.filter(({ label }) => label === 'mistake').length >= OFTEN || !isMost([dearest]);
  if (!isHabit) return `The ${dearest.name} with ${hand.cards} on the ${street} cost you ${inBb(dearest.lossBb)}`;
  const place = areas.find(({ spots }) => spots.length > 1 && worst.spots.includes(spots[0]!) && isMost(spots));
  return place
    ? `${place.topic} cost you ${inBb(lossOf(place.spots))}`
    : `${worst.fault.topic} cost you ${inBb(lossBb)}`;
}

const LEAST_RIGHT = 0.9;

/** Where he decided often, and better than elsewhere. */
export function strengthsIn(spots: readonly Spot[]): Finding[] {
  const usual = rightOf(spots).length / spots.length;
  return groupsOf(spots)
    .map(spots => ({ spots, right: rightOf(spots) }))
    .filter(({ spots, right }) => {
      const share = right.length / spots.length;
      return spots.length >= LEAST_DECISIONS && share >= LEAST_RIGHT && share >= usual;
    })
    .sort((a, b) => b.right.length - a.right.length)
    .slice(0, MOST_POINTS)
    .map(({ spots, right }) => {
      const all = `All ${spots.length} of your decisions were as good as the solver’s.`;
      const most = `You decided as well as the solver in ${right.length} of ${spots.length} decisions.`;
      return { text: `${strengthTopic(spots[0]!)}: ${right.length === spots.length ? all : most}`, spots: right };
    });
}

const rightOf = (spots: readonly Spot[]) => spots.filter(({ label }) => label === 'correct');
