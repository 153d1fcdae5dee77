// No screen shows this yet.
import { sumOf } from '../figures/sums';
import { assertDisjoint, type Card, type CardsInput, cardCode, normalizeBoard, normalizeHoleCards } from './cards';
import { normalizeRangeItem, type RangeItemInput } from './range';
import { rankCodes } from './ranking';

type Outcome = 'ahead' | 'behind' | 'tie';

/** How a hand fares against a range as the board stands, in weights and in shares. A share of nothing is null. */
export type HandVsRange = {
  /** `removed` are the combos that the known cards make impossible, `live` all others. */
  weights: Record<Outcome | 'live' | 'removed' | 'input', number>;
  liveShares: Record<Outcome, number | null>;
  removedShare: number | null;
  coverage: number | null;
  contributors?: Record<Outcome | 'removed', { combo: string; weight: number }[]>;
};

/** "ahead" is the share that the player beats. */
export function compareHandToRange(
  holeCards: CardsInput,
  board: CardsInput,
  range: readonly RangeItemInput[],
  { includeContributors = false }: { includeContributors?: boolean } = {},
): HandVsRange {
  const [hole, boardCards] = [normalizeHoleCards(holeCards), normalizeBoard(board)];
  assertDisjoint(hole, boardCards);
  if (!Array.isArray(range)) throw new TypeError('Range must be an array');

  const strengthOf = (combo: Card[]) => rankCodes([...combo, ...boardCards].map(cardCode));
  const playerStrength = strengthOf(hole);
  const outcomeOf = (combo: Card[]) => {
    if (combo.some(card => hole.includes(card) || boardCards.includes(card))) return 'removed';
    const lead = playerStrength - strengthOf(combo);
    return lead > 0 ? 'ahead' : lead < 0 ? 'behind' : 'tie';
  };

  const contributors: NonNullable<HandVsRange['contributors']> = { ahead: [], behind: [], tie: [], removed: [] };
  for (const { combo, weight } of range.map(normalizeRangeItem)) {
    if (weight > 0) contributors[outcomeOf(combo)].push({ combo: combo.join(''), weight });
  }
  const weightOf = (outcome: Outcome | 'removed') => sumOf(contributors[outcome], ({ weight }) => weight);
  const [ahead, behind, tie, removed] = [weightOf('ahead'), weightOf('behind'), weightOf('tie'), weightOf('removed')];
  const live = ahead + behind + tie;
  const input = live + removed;
  return {
    weights: { ahead, behind, tie, live, removed, input },
    liveShares: { ahead: share(ahead, live), behind: share(behind, live), tie: share(tie, live) },
    removedShare: share(removed, input),
    coverage: share(live + removed, input),
    ...(includeContributors && { contributors }),
  };
}

const share = (part: number, whole: number) => (whole === 0 ? null : part / whole);
