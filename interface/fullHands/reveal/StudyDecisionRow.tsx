/*
 * Shows one action of the hero with its study grade and, when opened, what the solver does in that
 * place. The row's street and ordinal lead to the grade, the grade to a label, and the fuller
 * graded decision supplies the table of actions. The open state belongs to the parent, which
 * passes it down with the toggle.
 */
import { Check } from 'lucide-react';
import { roundTo, shownSign } from '../../../figures/rounding';
import { inThirdPerson } from '../../../poker/actionCodes';
import {
  type DecisionLabel,
  decisionGradeLabel,
  decisionRowKey,
  evLossText,
  findStudyDecision,
  gradingStatusText,
  solverActionRows,
  ungradedReason,
} from '../../drillPlay/grading/decisionTexts';
import type { GradedDecision } from '../../drillPlay/grading/gradingEvents';
import type { RevealedGrade, StudyReveal } from '../../drillPlay/grading/studyReveal';
import { classes } from '../../look';
import { ActionRow } from './ActionRow';
import { DECISION_LABEL_TONES } from './looks';
import type { RevealAction } from './revealTimeline';
import { WaitingDot } from './WaitingDot';

type StudyDecisionRowProps = {
  item: RevealAction;
  study: StudyReveal | null;
  studyDecisions: readonly GradedDecision[] | null;
  expanded: boolean;
  onToggle: () => void;
};

/** A decision of the hero as the solve grades it: what it cost, and what the solver does there. */
export function StudyDecisionRow({ item, study, studyDecisions, expanded, onToggle }: StudyDecisionRowProps) {
  // The key joins the street with the hero's number on that street, so both must be counted in the
  // same way as in the study. Without a study or a matching grade this is undefined, and the steps
  // below work with that.
  const row = study?.rows[decisionRowKey(item.street, item.streetOrdinal)];
  const label = decisionGradeLabel(row);
  // The news bring along what the solver does, the stored hand has it in any case.
  const decision = findStudyDecision(row, studyDecisions) ?? row ?? null;
  // Opening needs a grade that was not played automatically and not marked as ungraded; a missing
  // graded flag does not forbid it. There must also be something to show: both the played and the
  // best action, or at least one solver action. The check on row here also lets the compiler
  // accept it in the detail below.
  const canOpen =
    row && !row.autoPlayed && row.graded !== false && ((row.played && row.best) || decision?.actions?.length);
  const pill = <StudyGradePill pill={label} waitingCopy={gradingStatusText(study, item.street)} />;
  const reason = ungradedReason(row);
  // A mistake or inaccuracy puts the pill in the note and any other tone puts it in the grade, so
  // the same pill never shows twice.
  const isFault = label.tone === 'mistake' || label.tone === 'inaccuracy';
  return (
    <ActionRow
      item={item}
      isDim={row?.autoPlayed}
      isOpen={expanded}
      onToggle={onToggle}
      note={isFault && pill}
      grade={!isFault && pill}
      detail={
        reason ? (
          <p className="type-small text-text-2">{reason}</p>
        ) : (
          canOpen && <StudyDecisionDetail row={row} decision={decision} playedBb={item.amountBB} />
        )
      }
    />
  );
}

/**
 * While the grade is pending, the waiting text replaces the label. The loss appears for any tone
 * but correct, provided it is not null, and its minus sign is written here.
 */
export const StudyGradePill = ({ pill, waitingCopy }: { pill: DecisionLabel; waitingCopy: string }) => (
  <span className={classes('flex items-center gap-1.5 text-[12px] leading-4', DECISION_LABEL_TONES[pill.tone])}>
    {pill.tone === 'pending' && <WaitingDot />}
    {pill.tone === 'correct' && <Check size={12} strokeWidth={2} aria-hidden />}
    <span className={classes((pill.tone === 'mistake' || pill.tone === 'inaccuracy') && 'font-semibold')}>
      {pill.tone === 'pending' ? waitingCopy : pill.label}
    </span>
    {pill.tone !== 'correct' && pill.evLossBb !== null && <span>−{evLossText(pill.evLossBb)}</span>}
  </span>
);

type StudyDecisionDetailProps = { row: RevealedGrade; decision: GradedDecision | null; playedBb: number };

function StudyDecisionDetail({ row, decision, playedBb }: StudyDecisionDetailProps) {
  const { played, best } = row;
  // Without a decision the list is empty and the table is left out, while the sentence above it
  // can still appear.
  const actions = decision ? solverActionRows(decision, playedBb) : [];
  return (
    <>
      {played && best && (
        <p className="type-small text-text-2">
          You {played}
          {played === best ? ', as the solver does' : `, the solver ${inThirdPerson(best)}`}
        </p>
      )}
      {actions.length > 0 && (
        <table className="type-small w-full text-text-2">
          <tbody>
            {actions.map(({ actionId, words, played: isOwn, isOtherSize, frequencyPct, evBb }) => (
              <tr key={actionId} className={classes(isOwn && 'font-medium text-text')}>
                <td className="py-0.5">
                  {words}
                  {isOwn && (isOtherSize ? ' · nearest to yours' : ' · you')}
                </td>
                <td className="text-right">{frequencyPct === null ? '—' : `${frequencyPct}%`}</td>
                <td className="w-20 text-right">{evBb === null ? '—' : evText(evBb)}</td>
              </tr>
            ))}
          </tbody>
          <tfoot className="type-caption">
            <tr>
              <td />
              <td className="text-right">freq</td>
              <td className="text-right">EV</td>
            </tr>
          </tfoot>
        </table>
      )}
    </>
  );
}

/**
 * Sign and size are worked out apart, both for two decimals, so the figure itself is made from the
 * absolute value. For example 0.5 gives +0.50bb and -1.25 gives −1.25bb.
 */
const evText = (bb: number) => `${shownSign(bb, 2) < 0 ? '−' : '+'}${roundTo(Math.abs(bb), 2).toFixed(2)}bb`;
