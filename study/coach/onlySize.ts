import { roundTo } from '../../figures/rounding';
import { actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { capitalized } from '../../words/forms';
import { inBb } from '../commentRules';
import { OWN_CHOICE_FROM } from '../knownValues';
import { codeWords, infinitiveWords, nounWords } from '../playWords';
import { betReason, outcomeOf } from './betReason';
import type { DecisionSpot } from './decisionSpot';
import { leadWords, mixOfCombo, mostPlayed, type Play, percent, resultWords } from './mix';
import { isOtherSize } from './otherLines';
import { sizesMeant } from './playsApart';
import type { CoachQuestion } from './question/coachQuestion';
import type { AskedSize } from './question/sizes';

/** "6bb into 17, or smaller?", "Would a third of the pot be better than 5bb?" where the solve has one size for both. Null where it has two. */
export function oneSizeFor(spot: DecisionSpot, { size, otherSize }: CoachQuestion): string | null {
  const { node, combo, decision } = spot;
  const mix = mixOfCombo(node, combo) ?? [];
  const sizes = mix.filter(({ code }) => isSizedAggression(code));
  const [code, otherCode] = sizesMeant(spot, { size, otherSize });
  const only = sizes.find(play => play.code === code);
  if (!only || !size || 'than' in size || !otherSize || (otherCode && otherCode !== code)) return null;
  const { potBB: potBb } = decision.input.potOdds;
  const shareOf = (one: AskedSize) =>
    'bb' in one
      ? `${inBb(one.bb)} is ${percent(one.bb / potBb)} of the pot`
      : 'than' in one
        ? null
        : `${percent(one.potShare)} of the pot is ${inBb(roundTo(one.potShare * potBb, 1))}`;
  const shares = [size, otherSize].flatMap(one => shareOf(one) ?? []).join(', and ');
  const choice = mostPlayed(mix);
  const isGood = only.share >= OWN_CHOICE_FROM || Math.abs((choice.evBb ?? 0) - (only.evBb ?? 0)) < 0.05;
  const told =
    'than' in otherSize
      ? `**${isGood ? 'The size is fine' : `Rather ${infinitive(choice)}`}.** ${capitalized(shares)}, and the solve has nothing ${otherSize.than} here than ${noun(only)}. ${OTHER_WAY[otherSize.than].replace('he', spot.opponent)}`
      : `**${isGood ? 'Either is fine' : `Rather ${infinitive(choice)}`}.** ${capitalized(shares)}, so the solve has ${noun(only)} for both.`;
  return [told, '', ...sizes.map(sizeLine)].join('\n');
}

const OTHER_WAY = {
  smaller: 'A smaller one would risk less, but he would fold less often.',
  larger: 'A larger one would risk more, and he would fold more often.',
};

/** "Why not smaller?", "What does the extra 2bb do?" where the solve has a single bet, which the player may have made in another size. */
export function missingSize(spot: DecisionSpot, only: Play, choice: Play, than: 'larger' | 'smaller'): string {
  const { action, row } = spot.decision;
  const deed = spot.node.menu.includes('F') ? 'raise' : 'bet';
  const times = (action.amountBB ?? 0) > 0 ? chipsToBb(actionSizeOf(only.code)) / action.amountBB! : 1;
  const isOwnOther = row.playedActionId === only.code && times !== 1 && times > 1 === (than === 'larger');
  if (isOwnOther && row.label) {
    // What another play wins more isn't lost by the size.
    const behindBb = Math.max(0, (choice.evBb ?? 0) - (only.evBb ?? 0));
    const lossBb = roundTo((row.evLossBb ?? 0) - behindBb, 1);
    const better = row.label === 'correct' ? 'a little better' : 'better';
    const best = row.label === 'correct' ? only.code : row.bestActionId!;
    const reason =
      best === only.code ? betReason(spot, best) : `The solver would rather ${infinitiveWords(codeWords(best))}.`;
    return `**A ${than} ${deed} was ${lossBb > 0 ? better : 'no better'}.** The solve has only ${noun(only)} here, and beside that your ${inBb(action.amountBB!)} gave up ${lossBb > 0 ? inBb(lossBb) : 'nothing'}.${reason ? ` ${reason}` : ''}`;
  }
  const missing = `**The solve has no ${than} ${deed} here** than ${noun(only)}`;
  if (only === choice) return [`${missing}.`, betReason(spot, only.code)].filter(Boolean).join(' ');
  const others =
    than === 'larger'
      ? `would risk more, and ${spot.opponent} would fold more often`
      : `would risk less, but ${spot.opponent} would fold less often`;
  const lead = choice.type === 'fold' || only.evBb === null ? '' : `, ${leadWords(only, choice)} than ${noun(choice)}`;
  return `${missing}, which ${resultWords(only)}${lead}. A ${than} one ${others}.`;
}

/** "Could go smaller, no? Like 4." Beside the only size that the solve has, his answer tells what another one needs. Null for any other size. */
export function onlySizeFor(spot: DecisionSpot, mix: readonly Play[], size: AskedSize | null): string | null {
  const { node } = spot;
  const [only, ...more] = mix.filter(({ code }) => isSizedAggression(code));
  if (!size || !('bb' in size) || !only || more.length > 0 || !isOtherSize(node, only.code, size)) return null;
  const than = size.bb < chipsToBb(actionSizeOf(only.code)) ? 'smaller' : 'larger';
  return sameWorthWords(spot, size) ?? missingSize(spot, only, mostPlayed(mix), than);
}

/**
 * "And to 60, so he calls more?" How he must answer a smaller bet or raise for it to win as much as the only one that the solve has. Those
 * that answer it besides are of the hands that fold now. Null for a larger one, and where no answer does it.
 */
export function sameWorthWords(spot: DecisionSpot, size: AskedSize | null): string | null {
  const { node, opponent, decision, block } = spot;
  const [only, ...more] = node.menu.filter(isSizedAggression);
  const { potOdds } = decision.input;
  const outcome = only && more.length === 0 ? outcomeOf(spot, only) : null;
  const allPct = block().handFeatures?.equityVsRange;
  if (!only || !outcome || allPct == null || !size || !('bb' in size) || !isOtherSize(node, only, size)) return null;
  const onlyBb = chipsToBb(actionSizeOf(only));
  const { foldedShare, equity } = outcome;
  const potBb = chipsToBb(node.pot);
  const callBb = potOdds.isFacingBet ? potOdds.betAmountBB : 0;
  const ownBb = potOdds.isFacingBet && potOdds.isFacingRaise ? potOdds.raiseToBB! - callBb : 0;
  // What isn't more than a call is no raise.
  if (size.bb > onlyBb || size.bb <= ownBb + callBb || foldedShare === 0) return null;
  const calledBb = (toBb: number, share: number) => share * (potBb + 2 * (toBb - ownBb) - callBb) - (toBb - ownBb);
  const againstFolded = Math.min(1, Math.max(0, (allPct / 100 - (1 - foldedShare) * equity) / foldedShare));
  const lostBb = (1 - foldedShare) * (calledBb(onlyBb, equity) - calledBb(size.bb, equity));
  const moreCalls = lostBb / (calledBb(size.bb, againstFolded) - potBb);
  if (!(moreCalls > 0 && moreCalls < foldedShare)) return null;
  const name = nounWords(codeWords(only));
  // Who is glad to be called wants more calls, and everybody else no more than so many.
  return lostBb > 0
    ? `**${inBb(size.bb)} is as good if ${opponent} goes on with ${percent(1 - foldedShare + moreCalls)} of his hands.** The solve has only ${name} here, and against that he goes on with ${percent(1 - foldedShare)}.`
    : `**${inBb(size.bb)} is as good if ${opponent} still folds ${percent(foldedShare - moreCalls)} of his hands.** The solve has only ${name} here, and to that he folds ${percent(foldedShare)}. A smaller one risks less, but makes fewer hands fold.`;
}

/** "- Bet 3bb: 40% of the time, wins 5.2bb" */
export const sizeLine = (play: Play) =>
  `- ${capitalized(codeWords(play.code))}: ${percent(play.share)} of the time${play.evBb === null ? '' : `, ${resultWords(play)}`}`;

const noun = ({ code }: Play) => nounWords(codeWords(code));
const infinitive = ({ code }: Play) => infinitiveWords(codeWords(code));
