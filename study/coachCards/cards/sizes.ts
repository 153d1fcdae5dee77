import { actionSizeOf, isSizedAggression } from '../../../poker/actionCodes';
import type { StreetNode } from '../../../solver/street';
import { capitalized } from '../../../words/forms';
import { bestPlayOf } from '../../bestPlay';
import { inBb } from '../../commentRules';
import { codeWords, yourWords } from '../../playWords';
import { decisionsBefore, raisesBefore } from '../../preflop/table';
import { percent } from '../hands/kinds';
import { isAmong } from '../hands/namedHands';
import type { Asked } from '../question/asked';
import { RAISES } from '../spot/preflopSpot';
import { foldsAt, foldsNeeded } from '../spot/ranges';
import { aside, type Card, firstLineOf, linesOf } from './card';
import { hisHandsBeforeFlop } from './hisHandsBeforeFlop';
import { mixOf } from './hisPlay';
import { playCard, verdictOnPlayed } from './play';
import { LEAST_LOSS_BB, nameOf, ownPlays } from './solvedPlays';

/** Each size, with what it gives up and how often he folds to it. */
export const sizesCard: Card = {
  afterFlop(spot, asked) {
    const plays = ownPlays(spot);
    const sizes = (plays ?? []).filter(({ actionId }) => isSizedAggression(actionId));
    if (!plays || sizes.length === 0) return playCard.afterFlop(spot, asked);
    const { best } = bestPlayOf(plays);
    // What is hardly ever bet is bet in no size often.
    const [size] = sizes.toSorted((a, b) =>
      isSizedAggression(best!.actionId) ? b.frequency - a.frequency : a.lossBb - b.lossBb || b.frequency - a.frequency,
    );
    const { row } = spot.play;
    const isOfPlayed = spot.isPlayed && asked.isPast && row.graded && isSizedAggression(row.playedActionId ?? '');
    const sizeWords = codeWords(size!.actionId);
    const isOfBest = isSizedAggression(best!.actionId) || size!.lossBb < LEAST_LOSS_BB;
    const advice = isOfBest
      ? `**${capitalized(sizeWords)}** is the best size with your hand.`
      : `${capitalized(nameOf(best!))} is better than any size. Of these ${sizeWords} comes nearest.`;
    const lines = sizes.map(({ actionId, lossBb }) => {
      const answer = spot.after(actionId);
      const folds = answer
        ? `, he folds ${foldsWords(answer, spot.combo, asked)}, and a bluff needs ${percent(foldsNeeded(spot.node, answer))}`
        : '';
      const loss = lossBb >= LEAST_LOSS_BB ? `gives up ${inBb(lossBb)}` : 'gives up nothing';
      return `- ${codeWords(actionId)} (${percent(actionSizeOf(actionId) / spot.node.pot)} of the pot): ${loss}${folds}`;
    });
    const verdict = isOfPlayed && (row.label === 'correct' ? FINE(row.played) : verdictOnPlayed(spot, best!));
    return linesOf([verdict, isOfPlayed ? aside(advice) : advice].filter(Boolean).join(' '), lines.join('\n'));
  },

  /** A raise is so many times the one before it. */
  beforeFlop(spot, asked) {
    const { hand, play, raises, allIn } = spot;
    const last = raisesBefore(hand, play.actionIndex).at(-1);
    const callers = decisionsBefore(hand, play.actionIndex).filter(
      ({ action, index }) => action.type === 'call' && index > (last?.index ?? 0),
    );
    const times = (raises > 1 ? 2.2 : play.input.next_to_act === 'ip' ? 3 : 4) + callers.length;
    const usual =
      raises === 0 || !last
        ? 'An open is usually **2 to 2.5bb**, 3bb from the small blind, and 1bb more for each limper.'
        : `A ${RAISES[raises]} is usually some **${Math.round(times * last.toBb)}bb**: ${times} times the raise before it${callers.length > 0 ? ', one of them for each caller' : ''}.`;
    const ownBb = play.action.type === 'raise' && spot.isPlayed ? play.action.amountBB! : null;
    const isMuch = ownBb !== null && ownBb > MUCH * (raises === 0 || !last ? 2.5 : times * last.toBb);
    const own = ownBb !== null && `You made it ${inBb(ownBb)}${isMuch ? ', which risks more than it has to' : ''}.`;
    const advice = playCard.beforeFlop(spot, { ...asked, plays: [], isPast: false });
    return linesOf(
      [usual, own].filter(Boolean).join(' '),
      aside(firstLineOf(advice)),
      allIn?.play === 'all-in' &&
        (asked.plays.includes('all-in') || play.action.allin) &&
        firstLineOf(hisHandsBeforeFlop(spot, asked)),
    );
  },
};

/** Beside what is usual. */
const MUCH = 1.4;

const FINE = (played: string) => `**${yourWords(played)} was no mistake.**`;

/** "45%, and 10% with KT" */
function foldsWords(answer: StreetNode, combo: string, { hands }: Asked): string {
  const named = hands.flatMap(one => {
    const folds = mixOf(answer, held => isAmong(held, one, answer.board))?.find(({ words }) => words === 'fold');
    return folds ? `${percent(folds.share)} with ${one.words}` : [];
  });
  return [percent(foldsAt(answer, combo)), ...named].join(', and ');
}
