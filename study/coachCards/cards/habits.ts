import type { WeightedCombo } from '../../../poker/weightedCombos';
import { capitalized } from '../../../words/forms';
import { bestPlayOf } from '../../bestPlay';
import { codeWords } from '../../playWords';
import { bluffsWantedIn } from '../../price/openCall';
import { percent } from '../hands/kinds';
import type { Asked } from '../question/asked';
import { equityAgainst, hisHandsAt } from '../spot/ranges';
import type { Spot } from '../spot/spot';
import { aside, type Card, linesOf } from './card';
import { isHonest } from './hisHands';
import { playCard } from './play';
import { ownPlays } from './solvedPlays';

const UNKNOWN_PLAYER = 'I know only an opponent who plays as well as the solver.';
const PRIZES = 'Prize money is not counted: near it a bust costs more than the chips say, so fold what is close.';

/** How to play against somebody who isn't like the solver, or for prizes. */
export const habitsCard: Card = {
  afterFlop: (spot, asked) =>
    linesOf(
      spot.odds.isFacingBet ? againstBet(spot, asked) : againstFolds(asked),
      asked.isOfPrizes ? PRIZES : UNKNOWN_PLAYER,
      aside(playCard.afterFlop(spot, { ...asked, plays: [], hands: [] })),
    ),
  beforeFlop: (spot, asked) =>
    linesOf(
      '**Go on with more hands against who raises often**, and with fewer against who hardly ever does.',
      asked.isOfPrizes ? PRIZES : UNKNOWN_PLAYER,
      aside(playCard.beforeFlop(spot, { ...asked, plays: [] })),
    ),
};

/** A call that wins against bluffs alone hangs on how many he makes. */
function againstBet(spot: Spot, { hisWay }: Asked): string {
  const { odds } = spot;
  const range = hisHandsAt(spot);
  const isOfHonest = ({ combo }: WeightedCombo) => isHonest(spot, combo);
  const honest = equityAgainst(spot, range.filter(isOfHonest)) ?? 0;
  const plays = ownPlays(spot);
  const best = spot.likely?.headline ?? (plays && capitalized(codeWords(bestPlayOf(plays).best!.actionId)));
  if (honest >= odds.requiredEquity) return best ? `**${best}, whoever he is.**` : '';
  const bets = hisWay?.bets ?? null;
  const isBluffer = typeof bets === 'number' ? bets > 1 : bets === 'often as a bluff';
  const lead =
    bets === null
      ? 'Call against who bluffs, and fold against who never does'
      : isBluffer
        ? 'Then rather call'
        : 'Then fold';
  const worse =
    equityAgainst(
      spot,
      range.filter(held => !isOfHonest(held)),
    ) ?? 1;
  const share = bluffsWantedIn(honest, odds.requiredEquity, worse);
  return `**${lead}.** If he never bluffs you win ${percent(honest)}, and a call needs ${percent(odds.requiredEquity)}.${share < 1 ? ` It pays as soon as **${percent(share)}** of his bets are bluffs.` : ''}`;
}

function againstFolds({ hisWay }: Asked): string {
  const folds = hisWay?.folds ?? null;
  const calls = "bet your good hands larger, and don't bluff";
  const gives = 'bluff more, and bet good hands smaller';
  if (folds === null) return `**Against who calls too much, ${calls}.** Against who folds too much, ${gives}.`;
  return `**Then ${folds === 'more' || (typeof folds === 'number' && folds > 0.5) ? gives : calls}.**`;
}
