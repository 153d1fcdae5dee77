// Only the gallery shows this.
import { formatPctShort as pct } from '../poker/numberFormats';
import { rangeBucketOf } from '../poker/rangeBuckets';
import { otherSide } from '../poker/solverNode';
import type { NodeRead } from '../readWorker/ranges/nodeRead';
import type { RangePart } from '../readWorker/record/handFigures';
import type { StepChain } from '../readWorker/steps/stepChain';
import { readDecision } from './readDecision';
import { type HandRefs, refsOf } from './wholeRange/handRefs';

/** How the hand sits against his range, as a picture with a sentence. */
export type StandingRow = {
  /**
   * The ceiling is about how few strong hands he has, the customers about who calls a bet.
   */
  key: 'ceiling' | 'customers';
  /** From 0 to 1. */
  value: number;
  label: string;
  /** With emphasis between asterisks. */
  gist: string;
  refs: HandRefs | null;
};

/** Only what matters for the action that the hand takes. */
export function handStanding(chain: StepChain, nodeRead: NodeRead): StandingRow[] {
  const decision = readDecision(chain);
  // These give the hands to point at. The share itself comes from the figures of the chain.
  const strong = nodeRead.fineComp.villain.filter(({ desc }) => rangeBucketOf(desc) === 'beats');
  const share = chain.figures.strong;
  const { bet } = decision.truths;
  // With at most one percent of calls, there are no callers worth describing.
  const calls = bet && bet.calls.share > 0.01 ? bet.calls : null;
  const { play } = decision.played;
  const isBetting = play === 'bet' || play === 'raise';
  // A bet or a call is told how little strength he has, a call with a stricter limit. Any other
  // play is told when he has much: a share of 0.3 gives a row for a check and none for a bet.
  const isCeilingTold = isBetting ? share < 0.25 : play === 'call' ? share < 0.08 : share >= 0.25;
  const isCallersTold = calls !== null && (isBetting || (play === 'check' && calls.ahead < 0.4));
  return [
    ...(isCeilingTold
      ? [
          ceilingRow(
            share,
            strong.flatMap(({ combos }) => combos),
            otherSide(nodeRead.actor),
          ),
        ]
      : []),
    ...(isCallersTold ? [callersRow(calls)] : []),
  ];
}

/**
 * A fuller bar means fewer strong hands: a share of 0.1 gives a value of 0.9 and "a thin slice".
 */
function ceilingRow(share: number, combos: string[], actor: HandRefs['actor']): StandingRow {
  const [, label] = CEILINGS.find(([least]) => share >= least)!;
  return {
    key: 'ceiling',
    value: 1 - share,
    label,
    gist:
      share >= 0.005
        ? `Strong made hands are *${pct(share)}* of his arriving range on this board.`
        : 'Nothing in his arriving range is a strong made hand on this board.',
    refs: refsOf({ actor, combos, color: '#E0B341', label: 'his strong made hands' }),
  };
}
/**
 * Highest floor first, as the first match wins. The floor of 0 makes sure that one is found, and
 * 0.005 is also where the sentence changes to "Nothing".
 */
const CEILINGS = [
  [0.25, 'He arrives with real strength'],
  [0.08, 'His strong hands are a thin slice'],
  [0.005, 'He can rarely hold a strong hand'],
  [0, 'No strong hands arrive here'],
] as const;

/**
 * Rounding could push the rest below zero, hence the floor.
 */
function callersRow({ ahead: worse, even }: RangePart): StandingRow {
  const better = Math.max(0, 1 - worse - even);
  return {
    key: 'customers',
    value: worse,
    label: CALLERS.find(([least, leastBetter]) => worse >= least && better >= leastBetter)![2],
    gist: `*${worse < 0.005 ? 'None' : worse > 0.995 ? 'All' : pct(worse)}* of the hands that call a bet are worse than yours.`,
    refs: null,
  };
}
/**
 * The least share of worse hands, then of better ones, and the first row that fits wins. Worse 0.2
 * and better 0.8 give "Mostly better hands call". Worse 0.2 and better 0.3 fall through to the
 * last row, since half of the callers tie.
 */
const CALLERS = [
  [0.6, 0, 'Worse hands call you'],
  [0.4, 0, 'Calls come from both sides'],
  [0.1, 0.5, 'Mostly better hands call'],
  [0, 0.85, 'Only better calls'],
  [0, 0, 'Many callers have your hand, too'],
] as const;
