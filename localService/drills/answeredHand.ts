import type { DrillAttempt } from '../../bridge/service';
import { drillActionKind } from '../../drills/actionTexts';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { heroDecisions } from '../../study/heroDecisions';
import { codeWords, playedWords, yourWords } from '../../study/playWords';
import type { StudyDecision } from '../../study/studyRecords';

/** A size this near the stack is meant as all of it. */
const ALL_IN_SHARE = 0.95;

/** A spot as a hand that ends with the player's answer. What is done with the chips then doesn't matter any more. */
export function answeredHand(open: HandRecord, { selectedAction, selectedSizeBB, isAllIn }: DrillAttempt): HandRecord {
  const last = open.actionScript.at(-1) as ScriptAction;
  const kind = drillActionKind(selectedAction)!;
  const allChips = last.action.chips + (last.action.chipsInFront ?? 0);
  const sizeChips = (selectedSizeBB ?? 0) * open.header.bb;
  // Answers of former versions don't say it.
  const allin = isAllIn ?? (kind === 'allin' || sizeChips >= ALL_IN_SHARE * allChips);
  const chips = allin ? allChips : sizeChips;
  const action = {
    ...last.action,
    type: kind === 'allin' ? 'raise' : kind,
    ...(allin && { allin }),
    ...(chips > 0 && { amount: chips, chipsInFront: chips }),
  };
  return { ...open, actionScript: [...open.actionScript.slice(0, -1), { ...last, action }] };
}

/** His answer as a graded decision, with the verdict that he has read. */
export function answeredDecision(
  hand: HandRecord,
  { selectedAction, optimalAction, result, resultBanner, resultSubtext, lossBb = 0 }: DrillAttempt,
): StudyDecision {
  const { street, heroOrdinal, actionIndex, action } = heroDecisions(hand).at(-1)!;
  const [playedActionId, bestActionId] = [action.allin ? 'all-in' : selectedAction, optimalAction].map(codeOf) as [
    string,
    string,
  ];
  const isMistake = result === 'incorrect';
  const played = playedWords(action);
  return {
    ...{ street, heroOrdinal, actionIndex, playedActionId, bestActionId },
    graded: true,
    played,
    best: codeWords(bestActionId),
    mistake: isMistake,
    label: isMistake ? 'mistake' : 'correct',
    evLossBb: lossBb,
    verdict: `**${yourWords(played)}: ${resultBanner.replace(/\w$/, '$&.')}** ${resultSubtext}.`,
  };
}

const CODES = { check: 'X', call: 'C', fold: 'F', bet: 'B', raise: 'R', allin: 'A' };

/** "B 45" of "Bet 45" */
const codeOf = (text: string) => text.replace(/^\S+/, CODES[drillActionKind(text)!]);
