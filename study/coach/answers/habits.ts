import { capitalized, eitherOf } from '../../../words/forms';
import { bestPlayOf } from '../../bestPlay';
import { codeWords } from '../../playWords';
import { percent } from '../hands/kinds';
import { isAmong } from '../hands/namedHands';
import type { Asked } from '../question/asked';
import { equityAgainst, hisHandsAt } from '../spot/ranges';
import type { Spot } from '../spot/spot';
import { bluffsOf } from './bluffs';
import { type Answer, aside, firstSentenceOf, linesOf } from './lines';
import { playAnswer } from './play';
import { ownPlays } from './solvedPlays';

const UNKNOWN_PLAYER = 'I know only an opponent who plays as well as the solver.';
const PRIZES =
  '**Near the money fold what is close:** a bust costs more there than the chips say. The figures here leave prizes out.';

/** How to play against somebody who isn't like the solver, or for prizes. */
export const habitsAnswer: Answer = {
  afterFlop: (spot, asked) =>
    linesOf(
      !asked.isOfPrizes && (spot.odds.isFacingBet ? againstBet(spot, asked) : againstFolds(asked)),
      againstUsual(playAnswer.afterFlop(spot, { ...asked, plays: [], hands: [], isPast: false }), asked),
    ),
  beforeFlop: (spot, asked) =>
    linesOf(
      !asked.isOfPrizes &&
        (isBluffer(asked)
          ? '**Then go on with more hands than usual.**'
          : asked.hisWay?.bets == null
            ? '**Go on with more hands against who raises often**, and with fewer against who hardly ever does.'
            : '**Then go on with fewer hands:** what is close against others is a fold.'),
      againstUsual(playAnswer.beforeFlop(spot, { ...asked, plays: [], isPast: false }), asked),
    ),
};

/** What holds without such habits, so that it isn't taken for the answer. */
const againstUsual = (play: string, { isOfPrizes }: Asked) =>
  isOfPrizes
    ? `${PRIZES} Without prizes: ${firstSentenceOf(aside(play))}`
    : `${UNKNOWN_PLAYER} Against him: ${firstSentenceOf(aside(play))}`;

const isBluffer = ({ hisWay }: Asked) =>
  typeof hisWay?.bets === 'number' ? hisWay.bets > 1 : hisWay?.bets === 'often as a bluff';

/** In equity. */
const CLEARLY = 0.03;

/** A call that wins against bluffs alone hangs on how many he makes. */
function againstBet(spot: Spot, asked: Asked): string {
  const { hisWay, hands } = asked;
  const named = hisHandsAt(spot).filter(({ combo }) => hands.some(one => isAmong(combo, one, spot.node.board)));
  const equity = equityAgainst(spot, named);
  if (asked.holdsOnly && equity !== undefined) {
    const price = `you win ${percent(equity)}, and a call needs ${percent(spot.odds.requiredEquity)}`;
    return `**${equity > spot.odds.requiredEquity ? 'Then call' : 'Then fold'}.** Against ${eitherOf(hands.map(({ words }) => words))} ${price}.`;
  }
  const { wanted, ifHonest } = bluffsOf(spot);
  const plays = ownPlays(spot);
  const best = spot.likely?.headline ?? (plays ? capitalized(codeWords(bestPlayOf(plays).best!.actionId)) : 'Call');
  if (ifHonest - spot.odds.requiredEquity >= CLEARLY) return `**${best}, whoever he is.**`;
  const lead =
    hisWay?.bets == null
      ? 'Call against who bluffs, and fold against who never does'
      : isBluffer(asked)
        ? 'Then rather call'
        : 'Then fold';
  return `**${lead}.** If he never bluffs you win ${percent(ifHonest)}, and a call needs ${percent(spot.odds.requiredEquity)}.${wanted > 0 && wanted < 1 ? ` It pays as soon as **${percent(wanted)}** of his bets are bluffs.` : ''}`;
}

function againstFolds({ hisWay }: Asked): string {
  const folds = hisWay?.folds ?? null;
  const calls = "bet your good hands larger, and don't bluff";
  const gives = 'bluff more, and bet good hands smaller';
  if (folds === null) return `**Against who calls too much, ${calls}.** Against who folds too much, ${gives}.`;
  return `**Then ${folds === 'more' || (typeof folds === 'number' && folds > 0.5) ? gives : calls}.**`;
}
