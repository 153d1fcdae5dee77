/*
 * Fills an ActionRow with what the snapshot of a decision knows: a grade, the coach's comment and
 * how often each action is taken. A yellow or red grade gets a pill; otherwise a small icon tells
 * that a comment is there to read. With neither comment nor frequencies the row has no detail and
 * can't be opened.
 */
import { MessageSquareText } from 'lucide-react';
import type { DecisionAction } from '../../../study/decisionSnapshot';
import { type DrillDecision, decisionGradeFor } from '../../drillPlay/grading/decisionGrade';
import { classes } from '../../look';
import { ActionFrequencyBars } from '../../widgets';
import { ActionRow } from './ActionRow';
import { GRADE_TONES } from './looks';
import { plainCoachText } from './plainCoachText';
import type { RevealAction } from './revealTimeline';

type DecisionRowProps = { item: RevealAction; expanded: boolean; onToggle: () => void };

/** An action with the grade that its snapshot gives. Only what could have been better is marked. */
export function DecisionRow({ item, expanded, onToggle }: DecisionRowProps) {
  const { isHero, snapshot } = item;
  // Other players' actions, and those of the hero without a snapshot, have nothing to grade and
  // appear dimmed.
  if (!isHero || !snapshot) return <ActionRow item={item} isDim />;
  const pill = decisionGradeFor(snapshot);
  // True only if there is a pill, which is why its label can be read below without another check.
  const isMarked = pill?.tone === 'yellow' || pill?.tone === 'red';
  const comment = plainCoachText(snapshot.streetComment);
  const mix = mixOf(snapshot);
  const { look, Icon } = GRADE_TONES[pill?.tone ?? 'grey'];
  return (
    <ActionRow
      item={item}
      isOpen={expanded}
      onToggle={onToggle}
      grade={
        isMarked ? (
          <span
            className={classes('flex items-center gap-1 rounded-md px-1.5 font-medium text-[12px] leading-5', look)}
          >
            <Icon size={12} strokeWidth={2} aria-hidden />
            {pill.label}
          </span>
        ) : (
          comment && (
            <MessageSquareText size={16} strokeWidth={1.75} className="text-text-2" aria-label="Tovo has a note" />
          )
        )
      }
      detail={
        (comment || mix.length > 0) && (
          <>
            {comment && <p className="type-small text-text-2">{comment}</p>}
            <ActionFrequencyBars mix={mix} />
          </>
        )
      }
    />
  );
}

/**
 * The first source that is there wins, even if its list is empty: the later ones are tried only on
 * null or undefined.
 */
const mixOf = ({ comboTopActions, comboStrategy, solver }: DrillDecision) =>
  (comboTopActions ?? comboStrategy?.topActions ?? solver?.comboStrategy?.topActions ?? []) as DecisionAction[];
