import type { ActionKind } from '../../../poker/actionCodes';
import { handArchetypeOf, isValueArchetype } from '../../archetype';
import { inBb } from '../../commentRules';
import { percent } from '../hands/kinds';
import { shortOutsWords } from '../hands/outs';
import type { LikelyAnswer } from '../spot/spot';
import type { LikelyHands } from './likelyHands';
import { nameOf } from './likelyWords';

/** What speaks against a raise, or for it, where something else is at least as good. Undefined where it can't be made. */
export function raiseInstead(
  { combo, node, input }: Pick<LikelyHands, 'combo' | 'node' | 'input'>,
  { best, called }: Pick<LikelyAnswer, 'best' | 'called'>,
  actions: readonly ActionKind[],
): string | undefined {
  const { potOdds, stack_bb: leftBb } = input;
  if (!potOdds.isFacingBet || leftBb <= 0) return undefined;
  const facedBb = potOdds.raiseToBB ?? potOdds.betAmountBB;
  const toBb = actions.includes('all-in') ? facedBb + leftBb : Math.min(facedBb + leftBb, 3 * facedBb);
  const riskBb = toBb - facedBb + potOdds.betAmountBB;
  const wanted = riskBb / (riskBb + potOdds.potBB);
  const works = percent(wanted);
  const archetype = handArchetypeOf(combo, node.board);
  const isDrawing =
    node.board.length < 5 && archetype.drawFlags.some(one => one !== 'BACKDOOR_FD' && one !== 'GUTSHOT');
  if (isDrawing && wanted <= MOST_FOLDS)
    return `**A raise is fine, too, as a bluff with outs.** To ${inBb(toBb)} it has to work ${works} of the time, and less since it can still win when called. ${shortOutsWords(combo, node.board)} Without a raise:`;
  const calledBb = potOdds.potBB + potOdds.betAmountBB;
  const isShallow = node.board.length < 5 && !potOdds.isFacingRaise && leftBb <= SHALLOW * calledBb;
  if (isShallow && isValueArchetype(archetype) && best.includes('call'))
    return `**A raise is fine, too.** After a call ${inBb(leftBb)} would be left beside a pot of ${inBb(calledBb)}, and with so little top pair or better can go all-in.`;
  const figure = `Against the strong hands that would pay it ${nameOf(combo)} has ${percent(called)}`;
  return called >= RAISE_FROM
    ? `**A raise is as good.** ${figure}.`
    : `**Don't raise.** ${figure}, and as a bluff a raise to ${inBb(toBb)} has to work ${works} of the time.`;
}

/** Who has bet himself folds seldom, so a raise has to win half of the time when it is called. */
export const RAISE_FROM = 0.5;
/** In pots. With less behind, top pair is good enough for all the chips. */
export const SHALLOW = 2;
/** Nobody who has bet folds more often than that. */
const MOST_FOLDS = 2 / 3;
