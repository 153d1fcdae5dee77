/*
 * Prepares what the result of a drill shows: the verdict, the player's own play, the solver's play
 * and a hint on sizing. A stored verdict takes precedence over a computed one, and a stored solver
 * action over the current choice, so that old results read as they did. Bets and raises are noted
 * in big blinds before the flop and as a share of the pot after it. Separately, actionMix lists
 * all the solver's actions with their frequencies.
 */
import {
  actionAmountBB,
  amountText,
  DRILL_CHIPS_PER_BB,
  drillActionKind,
  solverActionLabel,
} from '../../../drills/actionTexts';
import type { DrillAnswer, DrillSpot } from '../../../drills/drillSpot';
import { facingBetBB, frequencyOf, solverChoiceOf, spotActionsOf } from '../../../drills/grading';
import { rangeScenarioOf, SIZED_LIKE } from '../../../drills/preflopSizes';
import { startStackOf } from '../../../drills/seats';
import { type DrillVerdict, drillVerdict } from '../../../drills/verdict';
import { roundTo } from '../../../figures/rounding';

/** A verdict as it was given. It stays, whatever the rules say today. */
export type FrozenResult = {
  /**
   * A non-empty banner is what makes resultView use the stored verdict; without it the tone and
   * subtext are ignored.
   */
  resultBanner?: string;
  resultSubtext?: string;
  resultTone?: 'success' | 'warning' | 'danger';
  /** What was the solver's choice then. */
  optimalAction?: string;
};
/**
 * Only the action is required, so an answer with no size or all-in flag can still be shown.
 */
export type GivenAnswer = Pick<DrillAnswer, 'action'> & Partial<DrillAnswer>;

/**
 * Stored results hold a tone but no type, so the type is derived from it.
 */
const TYPES: Record<NonNullable<FrozenResult['resultTone']>, DrillVerdict['type']> = {
  success: 'correct',
  warning: 'acceptable',
  danger: 'incorrect',
};

/** How the answer compares with the solver's play. */
export function resultView(spot: DrillSpot, answer: GivenAnswer, frozen: FrozenResult | null = null) {
  // optimalAction is used further down even where the banner is missing and the verdict is
  // computed anew.
  const verdict = frozen?.resultBanner ? verdictOf(frozen) : drillVerdict(spot, answer as DrillAnswer)!;
  return {
    verdict,
    own: ownPlay(spot, answer),
    solver: solverPlay(spot, frozen?.optimalAction),
    guide: sizingGuide(spot, answer),
  };
}

function verdictOf({
  resultBanner = '',
  resultSubtext = '',
  resultTone: tone = 'warning',
}: FrozenResult): DrillVerdict {
  // With no stored tone the default warning gives the type 'acceptable'.
  return { type: TYPES[tone], tone, message: resultBanner, subtext: resultSubtext };
}

type Play = { text: string; note: string };

function ownPlay(spot: DrillSpot, { action, sizeBB, isAllIn }: GivenAnswer): Play {
  // An answer without a size, or with size 0, is told by its action label alone.
  if (!sizeBB) return { text: solverActionLabel(action, spot.bbSizeChips), note: '' };
  const note = isPreflop(spot) ? '' : potShare(sizeBB, spot);
  return { text: isAllIn ? 'All-in' : `${action.split(' ')[0]} ${amountText(sizeBB)} BB`, note };
}

function solverPlay(spot: DrillSpot, given?: string): Play {
  // A stored action that is no longer among the spot's actions is kept by its bare name, rather
  // than replaced by today's choice.
  const choice = given
    ? (spotActionsOf(spot).find(({ action }) => action === given) ?? { action: given })
    : solverChoiceOf(spot);
  if (!choice) return { text: '?', note: '' };
  const text = solverActionLabel(choice.action, spot.bbSizeChips);
  const kind = drillActionKind(choice.action);
  // Sized plays get their size as the note; the rest, such as a call or a fold, get their
  // frequency.
  if (kind === 'bet' || kind === 'raise') {
    const sizeBB = actionAmountBB(choice.action, spot.bbSizeChips ?? DRILL_CHIPS_PER_BB);
    return { text, note: isPreflop(spot) ? `to ${amountText(sizeBB)}bb` : potShare(sizeBB, spot) };
  }
  const pct = frequencyOf(choice);
  return { text, note: pct > 0 ? `Played ${roundTo(pct, 0)}% of the time` : '' };
}

const isPreflop = ({ street }: DrillSpot) => street === 'PREFLOP';

/** As on the buttons: a raise is counted from the pot after the call. */
function potShare(sizeBB: number, spot: DrillSpot): string {
  const { potBB = 0 } = spot;
  const calledBB = facingBetBB(spot);
  // Facing 5 BB with 10 in the pot, a raise to 20 puts in 15 beyond the call, into a pot of 15
  // after it: 100%. With no bet to face this is simply size over pot. A missing or zero pot gives
  // 0 and so an empty note.
  const pct = potBB > 0 ? Math.round(((sizeBB - calledBB) / (potBB + calledBB)) * 100) : 0;
  return pct > 0 ? `${pct}% pot` : '';
}

/** Before the flop any usual size will do. A stack is below its row's depth. */
const OPEN_GUIDES = [
  { belowBB: 25, text: 'Short-stack (< 25bb) opens are typically 2bb — pick a size and commit.' },
  { belowBB: 80, text: 'A 2–2.5bb open is typical for MTT stacks at this depth.' },
  {
    belowBB: Number.POSITIVE_INFINITY,
    text: 'A 2–2.5bb open is typical at 100bb cash — pick a size and stay consistent.',
  },
];
/**
 * Null means that no guide is shown for the scenario, while a scenario without an entry gets an
 * opening guide by stack depth.
 */
const GUIDES: Partial<Record<string, string | null>> = {
  '3BET_VS_OPEN':
    'A 3-bet to 9–11bb in position (or 11–13bb out of position) is typical when facing a LP open at 100bb deep — pick a size in that range and commit pre- and post-flop.',
  '4BET_VS_3BET':
    '4-bet sizing is typically 2.2–2.5× the 3-bet (about 21–24bb at 100bb deep) — keep it consistent across your 4-bet range.',
  SHOVE: null,
  SHOVE_VS_OPEN: null,
  JAM: null,
};

/** For a raise before the flop that the solver makes, too. */
function sizingGuide(spot: DrillSpot, { action }: GivenAnswer): string | null {
  // Both the player's action and the solver's recommendation must be raises; one of another kind
  // is enough for no guide.
  const raises = [action, spot.optimalStrategy?.recommendedAction].map(drillActionKind);
  if (!isPreflop(spot) || raises.some(kind => kind !== 'raise')) return null;
  const scenario = rangeScenarioOf(spot) ?? '';
  // Scenarios listed in SIZED_LIKE borrow the guide of another one.
  const guide = GUIDES[SIZED_LIKE[scenario] ?? scenario];
  // Tests for undefined and not for falsy, since null has to pass through as "no guide". The
  // limits are exclusive: a stack of 25bb takes the row below 80, and the infinite last row
  // catches all deeper ones.
  return guide === undefined ? OPEN_GUIDES.find(({ belowBB }) => startStackOf(spot) < belowBB)!.text : guide;
}

/** Everything that the solver does with this hand, in words. */
export const actionMix = (spot: DrillSpot) =>
  spotActionsOf(spot).map(action => ({
    action: action.action,
    displayName: solverActionLabel(action.action, spot.bbSizeChips),
    frequency: frequencyOf(action),
  }));
