/*
 * Turns the raises, calls and stacks before a preflop decision into sentences about how large a
 * raise usually is there. usualRaise does the arithmetic over an earlier raise; usualSize and
 * sizeReason put its result into words, and usualSize goes on to opening sizes where it gives
 * null. A size that the player named or played is weighed by judged, the raise that he faces by
 * sizeOfHis, and both take their verdict from sizeVerdict.
 */
import { roundTo } from '../../../figures/rounding';
import type { HandRecord } from '../../../handHistory/handRecord';
import { inBb } from '../../commentRules';
import { gameOf } from '../../preflop/chartAtTable';
import { raisesBefore, raiseVerb } from '../../preflop/table';
import type { AskedDecision } from '../decisionSpot';
import { type CoachQuestion, OPPONENT } from '../question/coachQuestion';

type SizeFacts = { hand: HandRecord; decision: AskedDecision; question: CoachQuestion };

/**
 * The keys are the multiples that usualRaise and sizeOfHis can choose. Another multiple there
 * needs its words here, or the sentence prints "undefined".
 */
const TIMES: Record<number, string> = { 2.2: 'a little more than twice', 3: 'three times', 4: 'four times' };

/** With less, a smaller open leaves more to fold. */
export const SHORT_BB = 25;

/** The charts know no sizes, but what is usual is no secret. A size that was played or named is judged by it. */
export function usualSize(facts: SizeFacts): string {
  const { hand, decision } = facts;
  const usual = usualRaise(hand, decision);
  const { size } = facts.question;
  // The same sum as in usualRaise, and a third of it is the same limit. With 21bb that is 7bb:
  // three times an open to 2.5bb is 7.5bb, so isMost holds, but a named 6bb lies between the open
  // and the limit and gets the milder answer.
  const stackBb = decision.input.stack_bb + decision.input.potOdds.betAmountBB;
  if (
    usual?.isMost &&
    size &&
    'bb' in size &&
    size.unit !== 'times' &&
    size.bb > usual.facedBb &&
    size.bb < stackBb / 3
  )
    return `**You can, but all-in is better as a rule.** A ${usual.name} to ${inBb(size.bb)} puts in a good part of your chips, and when somebody goes all-in over it, you lose them or have to call for the rest.`;
  if (usual?.isMost)
    return `A ${usual.name} of a usual size would take more than a third of the stacks, so it goes all-in.`;
  if (usual) {
    const { name, toBb, times, callers } = usual;
    const each = callers > 0 ? ', and as much again for each caller' : '';
    return `${judged(facts, 0.8 * toBb, 1.25 * toBb)}A ${name} is usually some ${inBb(toBb)}: ${TIMES[times]} the raise before it${each}.`;
  }
  // Nobody has raised here, so these calls are limps. Two of them make 4 to 4.5bb usual, and
  // judged accepts up to 5bb. Limpers are asked about first, so they outweigh a short stack and
  // the small blind.
  const limpers = hand.actionScript
    .slice(0, decision.actionIndex)
    .filter(entry => !entry.isNewStreet && entry.action.type === 'call').length;
  const { pos } = hand.playerChips[hand.info.heroSeatIndex]!;
  if (limpers > 0)
    return `${judged(facts, 2 + limpers, 3 + limpers)}An open is usually 2 to 2.5bb, and 1bb more for each limper, so **${2 + limpers} to ${inBb(2.5 + limpers)}** here.`;
  if (gameOf(hand, decision.actionIndex).stackBb < SHORT_BB)
    return `${judged(facts, 2, 2.2)}With so few chips an open is usually 2 to 2.2bb.`;
  if (pos === 'SB') return `${judged(facts, 2.5, 3.5)}From the small blind an open is usually 3bb.`;
  return `${judged(facts, 2, 2.5)}An open is usually 2 to 2.5bb, and 1bb more for each limper.`;
}

/** "Is 11bb too big for a 3-bet?" beside the one that he faces. Null where another raise is meant. */
export function sizeOfHis({ hand, decision, question: { preflop, size, holdings } }: SizeFacts): string | null {
  const raises = raisesBefore(hand, decision.actionIndex);
  const last = raises.at(-1);
  if (!last || holdings.length > 0) return null;
  // The question counts the raises before the one it means, hence one less than there are.
  const isNamed = size && 'bb' in size && Math.abs(size.bb - last.toBb) < 0.1 && preflop?.raises === raises.length - 1;
  if (!isNamed && preflop?.seat !== OPPONENT) return null;
  const before = raises.at(-2)?.toBb;
  // Who acts first after the flop raises to more.
  const times = raises.length > 2 ? 2.2 : decision.input.next_to_act === 'ip' ? 4 : 3;
  // The place is the player's, so the multiples are the reverse of those in usualRaise: where he
  // is 'ip', the raiser gets 4. Over an open to 2.5bb that is 10bb, so 8 to 12.5bb is usual, and
  // 11bb passes.
  const [leastBb, mostBb] = before ? [0.8 * times * before, 1.25 * times * before] : [2, 3];
  const usual = before
    ? `A ${raiseVerb(raises.length - 1).slice(0, -1)} is usually some ${inBb(roundTo(times * before, 0))} here: ${TIMES[times]} the raise before it.`
    : 'An open is usually 2 to 2.5bb, and 3bb from the small blind.';
  return `**${inBb(last.toBb)} is ${sizeVerdict(last.toBb, leastBb, mostBb)}.** ${usual}`;
}

const sizeVerdict = (bb: number, leastBb: number, mostBb: number) =>
  bb < leastBb ? 'smaller than usual' : bb > mostBb ? 'larger than usual' : 'a usual size';

/** "Was 8bb right for the 3-bet?" */
function judged(
  { decision: { action, row }, question: { size, subject } }: SizeFacts,
  leastBb: number,
  mostBb: number,
): string {
  const playedBb = row.played !== '' && action.type === 'raise' && !action.allin ? action.amountBB : null;
  // "Why not four times?" names no size.
  const namedBb = subject !== 'comparison' && size && 'bb' in size ? size.bb : null;
  // A size in the question goes before the one that was played. Without either, the verdict is
  // left out.
  const bb = namedBb ?? playedBb;
  if (!bb) return '';
  return `**${bb === playedBb ? 'Your ' : ''}${inBb(bb)} is ${sizeVerdict(bb, leastBb, mostBb)}.** `;
}

/** "Why three times the raise and not four?" Null where it goes all-in anyway. */
export function sizeReason({ hand, decision }: SizeFacts): string | null {
  const usual = usualRaise(hand, decision);
  if (usual?.isMost) return null;
  const ofPlace =
    usual?.times === 3
      ? 'Who acts first after the flop makes it four times, since he wants fewer calls.'
      : usual?.times === 4
        ? 'Who acts last after the flop makes it only three times, since a call hurts him less.'
        : null;
  return [ofPlace, 'Less gives a good price for a call, and more loses too much when somebody raises again.']
    .filter(Boolean)
    .join(' ');
}

/** Over another raise. Null where there is none yet. */
export function usualRaise(hand: HandRecord, { actionIndex, input }: AskedDecision) {
  const raises = raisesBefore(hand, actionIndex);
  const last = raises.at(-1);
  if (!last) return null;
  const times = raises.length > 1 ? 2.2 : input.next_to_act === 'ip' ? 3 : 4;
  // Who has called wants to see the flop for little.
  const callers = hand.actionScript
    .slice(last.index + 1, actionIndex)
    .filter(entry => !entry.isNewStreet && entry.action.type === 'call').length;
  // Each caller adds the whole last raise once more: over 2.5bb with one caller, 3 + 1 times makes
  // 10bb.
  const toBb = (times + callers) * last.toBb;
  // Tested before rounding, so the size that is told can't tip it. Exactly a third is not yet
  // most.
  const isMost = toBb > (input.stack_bb + input.potOdds.betAmountBB) / 3;
  const name = raiseVerb(raises.length).slice(0, -1);
  return { name, times, callers, toBb: roundTo(toBb, 0), isMost, facedBb: last.toBb, count: raises.length + 1 };
}
