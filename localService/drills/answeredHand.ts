import type { DrillAttempt, DrillSpot } from '../../bridge/service';
import { DRILL_CHIPS_PER_BB, drillActionKind } from '../../drills/actionTexts';
import { spotRecordOf } from '../../drills/spotHand';
import type { HandRecord } from '../../handHistory/handRecord';
import { heroDecisions } from '../../study/heroDecisions';
import { codeWords, playedWords } from '../../study/playWords';
import type { StudyDecision } from '../../study/studyRecords';

/** A spot as a hand that ends with the player's answer. */
export function answeredHand(
  spot: DrillSpot,
  { selectedAction, selectedSizeBB, isAllIn }: Pick<DrillAttempt, 'selectedAction' | 'selectedSizeBB' | 'isAllIn'>,
): HandRecord {
  const { actionHistory = [], bbSizeChips = DRILL_CHIPS_PER_BB } = spot;
  const sized =
    selectedSizeBB === null ? selectedAction : `${selectedAction.split(' ')[0]} ${selectedSizeBB * bbSizeChips}`;
  return spotRecordOf({ ...spot, actionHistory: [...actionHistory, isAllIn ? 'all-in' : sized] });
}

/** His answer as a graded decision, with the verdict that he has read. */
export function answeredDecision(
  hand: HandRecord,
  { selectedAction, isAllIn, optimalAction, result, resultBanner, resultSubtext, lossBb = 0 }: DrillAttempt,
): StudyDecision {
  const { street, heroOrdinal, actionIndex, action } = heroDecisions(hand).at(-1)!;
  const [playedActionId, bestActionId] = [isAllIn ? 'all-in' : selectedAction, optimalAction].map(codeOf) as [
    string,
    string,
  ];
  const isMistake = result === 'incorrect';
  return {
    ...{ street, heroOrdinal, actionIndex, playedActionId, bestActionId },
    graded: true,
    played: playedWords(action),
    best: codeWords(bestActionId),
    mistake: isMistake,
    label: isMistake ? 'mistake' : 'correct',
    evLossBb: lossBb,
    verdict: [resultBanner, resultSubtext].filter(Boolean).join(': '),
  };
}

const CODES = { check: 'X', call: 'C', fold: 'F', bet: 'B', raise: 'R', allin: 'A' };

/** "B 45" of "Bet 45" */
const codeOf = (text: string) => text.replace(/^\S+/, CODES[drillActionKind(text)!]);
