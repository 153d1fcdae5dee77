/*
 * Turns a solver's answer into the strings that a card prints. answeredPlayOf judges the actions,
 * solverAnswerView builds rows and note around its best one, and leadOf words the reason for that
 * choice. The formatters and facingLine keep no state and can be called alone.
 */
import { bySign } from '../../../figures/rounding';
import { formatStudyBb } from '../../../poker/numberFormats';
import { answeredPlayOf } from '../../../study/bestPlay';
import { gerundActionWords } from '../../../study/playWords';
import { slowPlayWords } from '../../../study/slowPlay';
import type { AnsweredAction, StudyAnswer } from '../../../study/studyAnswer';
import { capitalized } from '../../../words/forms';

const FOLD = 'F';
const FACED_VERBS: Record<string, string> = { bet: 'bets', raise: 'raises to', check: 'checks', call: 'calls' };

/** Null when the solver has no answer. */
export function solverAnswerView(answer: StudyAnswer | null | undefined) {
  if (!answer?.answered || answer.actions.length === 0) return null;
  const { actions, mostPlayedActionId, facing, lineFrequency } = answer;
  const played = answeredPlayOf(actions);
  // The guard above has ruled out an empty list, on which this assertion leans. Rows and note
  // compare with best by identity, so it has to be one of the objects in actions and not a copy.
  const best = played.best!;
  // With a fold among the actions, EVs are shown against it: the fold reads 0bb and the others
  // carry a sign. Nothing is subtracted here, so evBb must already be relative to the fold.
  const hasFold = actions.some(({ actionId }) => actionId === FOLD);
  const mostPlayed = actions.find(({ actionId }) => actionId === mostPlayedActionId);
  // A most played id that matches no action gives undefined, and then there is no note.
  const hasNote = mostPlayed !== undefined && mostPlayed !== best;
  return {
    question: facingLine(answer),
    best: capitalized(best.words),
    lead: leadOf(played),
    rows: actions.map(action => ({
      id: action.actionId,
      words: capitalized(action.words),
      isBest: action === best,
      width: `${Math.min(100, action.frequency * 100)}%`,
      frequency: formatFraction(action.frequency),
      ev: !hasFold ? formatStudyBb(action.evBb) : action.actionId === FOLD ? '0bb' : formatSignedBb(action.evBb),
    })),
    evCaption: hasFold ? 'vs fold' : 'EV',
    note: hasNote
      ? [
          `The solver's own mix leans ${mostPlayed.words}, but ${best.words} earns more with your hand.`,
          typeof lineFrequency === 'number' &&
            facing?.seat &&
            `The ${facing.seat} takes this line ${formatFraction(lineFrequency)} of the time in the solve, so its mix here is less settled than the EVs.`,
        ]
          .filter(Boolean)
          .join(' ')
      : null,
  };
}

/**
 * Continues the sentence that begins with the best action's name. The order decides: equal actions
 * come first, then a slow play, and last the gain over the next action. A next fold with a lossBb
 * of 1.25 gives "earns the most, 1.25bb more than folding."
 */
function leadOf({ equals, next, slowPlay }: ReturnType<typeof answeredPlayOf<AnsweredAction>>): string | undefined {
  const also = slowPlay ? ` ${slowPlayWords(slowPlay.words)}` : '';
  if (equals.length > 0) {
    return `is the solver's choice, and ${equals.map(({ words }) => gerundActionWords(words)).join(' or ')} is no mistake either.${also}`;
  }
  if (slowPlay) return `is the solver's choice.${also}`;
  return next && `earns the most, ${formatStudyBb(next.lossBb)} more than ${gerundActionWords(next.words)}.`;
}

/** "BTN bets 3.5bb on the flop", "First to act on the turn" */
export function facingLine({ facing, street }: Pick<StudyAnswer, 'facing' | 'street'>): string {
  const where = street === 'preflop' ? 'before the flop' : `on the ${street}`;
  if (!facing?.seat) return street === 'preflop' ? 'Nobody has come in yet' : `First to act ${where}`;
  const { seat, action = '', amountBb } = facing;
  // The blank belongs to the amount, so a check without one reads "BTN checks on the turn" with
  // single blanks.
  const amount = amountBb == null ? '' : ` ${formatStudyBb(amountBb)}`;
  return `${seat} ${FACED_VERBS[action] ?? action}${amount} ${where}`;
}

/**
 * The sign is chosen after rounding to two decimals and the figure comes from the absolute value,
 * so -0.5 gives "−0.5bb" and -0.004 gives "0bb".
 */
export const formatSignedBb = (bb: number) => bySign(bb, 2, ['−', '', '+']) + formatStudyBb(Math.abs(bb));

/** "37%", "0.4%" */
export function formatFraction(fraction: number): string {
  // Shares between 0 and 1% keep a decimal, or 0.004 would read as 0%. Others are rounded: 0.626
  // becomes 63%.
  const pct = fraction * 100;
  return `${pct > 0 && pct < 1 ? pct.toFixed(1) : Math.round(pct)}%`;
}
