import { type CoachQuestion, PLAYER } from './coachQuestion';
import { isKind } from './holdings';

export const BEFORE_FLOP =
  /\bpre-?flop\b|(?<!\bwho \w+ )\bpre\b(?!-)|\bbefore the flop\b|\bfrom (?:that|this) (?:seat|position)\b|\bout of the (?:(?:big|small) )?blinds?\b|\b(?:call|fold)(?:ing|ed)?(?: (?:to|the|his|her|that|a)){0,2} [3-5][- ]?bet\b|\b(?:vs\.?|versus|against|over) (?:an? |the |his )?(?:\w+ )?open\b/i;
const SEAT =
  '(?:utg|under the gun|lj|lojack|mp|hj|hijack|co|cut-?off|btn|button|sb|bb|(?:small |big )?blinds?|first position|(?:early|middle|late) position|seat)';
/** "Would you have folded KT in my seat?" means in his place. */
const BESIDE_SEAT = new RegExp(
  `\\b(?!in (?:my|his|her) seat\\b)(?:from|in|out of|on|vs\\.?|versus|against) (?:(?:the|my|his|her|that|this|which) )?${SEAT}\\b(?!['’]s)`,
  'i',
);
const BET_SAID = /\b(?:here\b|bet|c-?bet|barrel|check|lead|shov|jam|push|all[- ]?in|board|pot|hit)/i;
const LATER_SAID = /\b(?:here|behind|left|flop|turn|river|board|bet|call)/i;
/**
 * "Is 55 even a call against under the gun?", "Does he have 96 in the big blind?", "What does a button call UTG with?" Two cards or a raiser
 * beside a seat, with no bet, are spoken of where they are dealt.
 */
function isDealt({ holdings, condition, card, preflop, actions, depthBb }: CoachQuestion, text: string): boolean {
  // "With 15 blinds you push A8, right?" Stacks are counted before the flop.
  const isOfStack =
    depthBb !== null && actions.includes('all-in') && holdings.some(holding => /^..[so]?$/.test(holding));
  if (isOfStack && !condition && !card && !LATER_SAID.test(text)) return true;
  if (condition || card || BET_SAID.test(text)) return false;
  const isAnswer = actions.includes('call') || actions.includes('raise');
  const isOfOpen = isAnswer && preflop?.versus != null && preflop.versus !== PLAYER;
  return (
    (holdings.some(holding => /^..[so]?$/.test(holding)) && BESIDE_SEAT.test(text)) ||
    (isOfOpen && (preflop.seat !== null || holdings.some(one => !isKind(one))))
  );
}

/** Whether the very words of a question tell that it is about the play before the flop. */
export const isBeforeFlop = (question: CoachQuestion, text: string): boolean =>
  BEFORE_FLOP.test(text) || isDealt(question, text);
