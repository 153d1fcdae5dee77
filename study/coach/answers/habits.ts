import { eitherOf } from '../../../words/forms';
import { percent } from '../hands/kinds';
import { isAmong } from '../hands/namedHands';
import type { Asked } from '../question/asked';
import { equityAgainst, hisHandsAt } from '../spot/ranges';
import type { Spot } from '../spot/spot';
import { bluffsOf } from './bluffs';
import { type Answer, aside, firstSentenceOf, linesOf } from './lines';
import { playAnswer } from './play';

const PRIZES =
  '**Near the money fold what is close:** a bust costs more there than the chips say. The figures here leave prizes out.';

/** How to play against somebody who isn't like the solver, or for prizes. How he differs nobody knows for sure, so each way has its answer. */
export const habitsAnswer: Answer = {
  afterFlop: (spot, asked) =>
    linesOf(
      !asked.isOfPrizes && (spot.odds.isFacingBet ? againstBet(spot, asked) : AGAINST_FOLDS),
      againstUsual(
        playAnswer.afterFlop(spot, { ...asked, plays: [], hands: [], isPast: false }),
        asked,
        spot.likely !== null,
      ),
    ),
  beforeFlop: (spot, asked) =>
    linesOf(
      !asked.isOfPrizes && AGAINST_RAISES,
      againstUsual(playAnswer.beforeFlop(spot, { ...asked, plays: [], hands: [], isPast: false }), asked),
    ),
};

const AGAINST_RAISES =
  '**Against who raises often, go on with more hands**, and against who hardly ever does with fewer: what is close against others is a fold then.';
const AGAINST_FOLDS =
  "**Against who calls too much, bet your good hands larger, and don't bluff.** Against who folds too much, bluff more, and bet good hands smaller.";

/** What holds without such habits, so that it isn't taken for the answer. */
const againstUsual = (play: string, { isOfPrizes }: Asked, isLikely = false) =>
  isOfPrizes
    ? `${PRIZES} Without prizes: ${firstSentenceOf(aside(play))}`
    : `I know only how ${isLikely ? 'most players play' : 'the solver plays'}. Against that: ${firstSentenceOf(aside(play))}`;

/** In equity. */
const CLEARLY = 0.03;
const verdictFor = (lead: number) => (Math.abs(lead) < CLEARLY ? "it's close" : lead > 0 ? 'call' : 'fold');

/** A call that wins against bluffs alone hangs on how many he makes, or on the hands that are named: "I put him on AK". */
function againstBet(spot: Spot, { hands }: Asked): string {
  const needed = spot.odds.requiredEquity;
  const named = hisHandsAt(spot).filter(({ combo }) => hands.some(one => isAmong(combo, one, spot.node.board)));
  const { wanted, ifHonest } = bluffsOf(spot);
  const tell = (holds: string, equity: number | undefined) =>
    equity !== undefined &&
    `**If he ${holds}: ${verdictFor(equity - needed)}.** You win ${percent(equity)} then, and a call needs ${percent(needed)}.`;
  return linesOf(
    tell(`only has ${eitherOf(hands.map(({ words }) => words))}`, equityAgainst(spot, named)),
    tell('hardly ever bluffs', ifHonest),
    wanted > 0 &&
      wanted < 1 &&
      `**If he bluffs a lot: call.** It pays as soon as ${percent(wanted)} of his bets are bluffs.`,
  );
}
