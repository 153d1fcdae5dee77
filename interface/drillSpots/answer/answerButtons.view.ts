import { DRILL_CHIPS_PER_BB, drillActionKind } from '../../../drills/actionTexts';
import type { SpotAction } from '../../../drills/drillSpot';
import { roundTo } from '../../../figures/rounding';
import type { SolvedStreet } from '../../../solver/street';
import { BET_SIZES } from '../../../study/flopProblem';

/** What the player can do and with what. Amounts are in big blinds. */
export type AnswerSituation = {
  /** Everything that the solver considers here. */
  actions?: readonly (string | SpotAction)[];
  potBB?: number;
  stackBB?: number;
  /** The bet that he has to answer. */
  facingBetBB?: number;
  /** What he has bet on this street before. Sizes are totals, so they count it, and `stackBB` does. */
  ownBetBB?: number;
  /** "PREFLOP" */
  street?: string;
  preflopPresets?: SizePreset[];
  preflopDefaultBB?: number;
};
export type SizePreset = { size: number; label: string };

export type AnswerButton = {
  id: 'fold' | 'check' | 'call' | 'bet' | 'raise' | 'allin';
  /** On the button. A size follows it. */
  caption: string;
  /** In the answer. */
  word: string;
  hasSize: boolean;
};

/** Null where there is no size to choose. */
export type SizeChoice = {
  minBB: number;
  maxBB: number;
  isRaise: boolean;
  presets: SizePreset[];
};

/** The buttons of a decision, the size that is proposed, and what other sizes there are. */
export function answerView(situation: AnswerSituation) {
  const { actions = [], potBB = 0, facingBetBB = 0, ownBetBB = 0, street = 'FLOP', preflopDefaultBB } = situation;
  const stackBB = Math.max(0, situation.stackBB ?? 100);
  const isPreflop = street.toUpperCase() === 'PREFLOP';
  const kinds = actions.map(drillActionKind);
  const has = (kind: (typeof kinds)[0]) => kinds.includes(kind);
  const isFacingBet = facingBetBB > 0;
  const isRaise = isFacingBet && (has('raise') || has('allin'));
  const leastRaiseBB = Math.min(isRaise ? ownBetBB + 2 * facingBetBB : 1, stackBB);
  const isShoveOnly = has('bet') || has('raise') ? isAllInAnyway(stackBB - ownBetBB, facingBetBB) : has('allin');

  // The solver of such a game knows no calls, so none could be graded.
  const isJamOrFold = isPreflop && has('allin') && !has('raise');

  const word = has('raise') || isFacingBet ? 'Raise' : 'Bet';
  const sized = has('bet') ? BUTTONS.bet : has('raise') ? BUTTONS.raise : null;
  const offered = [
    (isPreflop || has('fold')) && BUTTONS.fold,
    has('check') && BUTTONS.check,
    ((isPreflop && isFacingBet && !isJamOrFold) || has('call')) && BUTTONS.call,
    isShoveOnly ? { ...BUTTONS.allin, word } : sized,
  ].filter(button => !!button);
  const buttons: AnswerButton[] = offered.length > 0 ? offered : [BUTTONS.fold, BUTTONS.check, BUTTONS.bet];

  const presets =
    (isPreflop && situation.preflopPresets) ||
    (isRaise ? raisePresets(potBB, facingBetBB, ownBetBB) : betPresets(potBB, street));
  // Before the flop a usual size may be less than twice the last one.
  const leastBB = isPreflop
    ? Math.min(isFacingBet ? 2 * facingBetBB : 2, stackBB, ...presets.map(({ size }) => size))
    : leastRaiseBB;
  const sizes: SizeChoice | null =
    !isShoveOnly && sized
      ? {
          minBB: leastBB,
          maxBB: stackBB,
          isRaise,
          presets: presets.map(({ size, label }) => ({ label, size: within(size, leastBB, stackBB) })),
        }
      : null;

  function proposedBB() {
    if (isShoveOnly) return stackBB;
    if (isPreflop && preflopDefaultBB !== undefined) return preflopDefaultBB;
    if (!isRaise) return Math.min(stackBB, Math.max(1, potBB / 2));
    const raiseBB = Math.max(leastRaiseBB, ownBetBB + facingBetBB + (potBB + facingBetBB) / 2);
    return stackBB > 0 ? Math.min(stackBB, raiseBB) : raiseBB;
  }
  return { buttons, sizes, proposedBB: proposedBB() };
}

const BUTTONS = {
  fold: { id: 'fold', caption: 'Fold', word: 'Fold', hasSize: false },
  check: { id: 'check', caption: 'Check', word: 'Check', hasSize: false },
  call: { id: 'call', caption: 'Call', word: 'Call', hasSize: false },
  bet: { id: 'bet', caption: 'Bet', word: 'Bet', hasSize: true },
  raise: { id: 'raise', caption: 'Raise', word: 'Raise', hasSize: true },
  allin: { id: 'allin', caption: 'All-in', word: 'Bet', hasSize: true },
} satisfies Record<string, AnswerButton>;

/** The smallest bet that the rules allow takes the whole stack. */
const isAllInAnyway = (stackBB: number, facingBetBB: number) =>
  stackBB > 0 && (facingBetBB > 0 ? 2 * facingBetBB >= stackBB : stackBB <= 1);

const POT_SHARES = [
  { share: 0.33, label: '33%' },
  { share: 0.5, label: '50%' },
  { share: 0.75, label: '75%' },
  { share: 1, label: 'Pot' },
];

/** With the overbets that the solver has on this street. */
function betPresets(potBB: number, street: string): SizePreset[] {
  const { bets = [] } = BET_SIZES[street.toLowerCase() as SolvedStreet]?.ip ?? {};
  const overbets = bets.filter(pct => pct > 100);
  const shares = [...POT_SHARES, ...overbets.map(pct => ({ share: pct / 100, label: `${pct}%` }))];
  return shares.map(({ share, label }) => ({ label, size: potBB * share }));
}

/** A raise is counted from the pot after the call. */
const raisePresets = (potBB: number, raisedBetBB: number, ownBetBB: number): SizePreset[] =>
  POT_SHARES.map(({ share, label }) => ({ label, size: ownBetBB + raisedBetBB + (potBB + raisedBetBB) * share }));

export const within = (value: number, min: number, max: number) => Math.min(max, Math.max(Math.min(min, max), value));

/** The text that an answer is graded by: "Call", "Bet 45". */
export const answerText = ({ word, hasSize }: AnswerButton, sizeBB: number, bbSizeChips = DRILL_CHIPS_PER_BB) =>
  hasSize ? `${word} ${roundTo(sizeBB * bbSizeChips, 4)}` : word;

/** "123", "4.5", "4" */
export const sizeText = (bb: number) => String(roundTo(bb, bb >= 100 ? 0 : 1));
