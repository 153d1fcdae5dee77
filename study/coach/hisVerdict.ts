import { sumOf } from '../../figures/sums';
import { isSizedAggression } from '../../poker/actionCodes';
import { ADVISED_FROM } from '../bestPlay';
import { codeWords, nounWords } from '../playWords';
import type { DecisionSpot } from './decisionSpot';
import { type HisPrice, hisPrice } from './hisPrice';
import { nextBest, valuesFor } from './hisReason';
import { codesOf, mixOfHolding, mixWords, mostPlayed, type Play, percent, shareOfType } from './mix';
import { nothingToDecide } from './opponentAnswers';
import { opponentPlaceFor } from './otherLines';
import type { CoachQuestion } from './question/coachQuestion';
import { heldThere, mixOfAlike } from './strangeHand';

const OFTEN = 0.2;
const HALF = 0.5;
/** Before the river later bets count, too. */
const CLOSE = 0.05;

/** "Was that a bad call by him?" What the solver does with his hand tells, or else the price of his call, or hands of its kind. */
export function hisVerdict(spot: DecisionSpot, { actions, holdings, condition, isPast }: CoachQuestion): string {
  const place = opponentPlaceFor(spot, actions, condition);
  const [holding] = holdings;
  const [type] = actions;
  if (!place || !holding || !type) return nothingToDecide(spot, actions, condition);
  const { node } = place;
  const price = type === 'call' || type === 'fold' ? hisPrice(place, spot, holding) : null;
  const own = mixOfHolding(node, holding);
  // The price says that a set may call, but not that it should raise.
  const others = own ? null : mixOfAlike(node, holding);
  const isToRaiseAlike = type === 'call' && others && isSizedAggression(mostPlayed(others.mix).code);
  const alike = price && !isToRaiseAlike ? null : others;
  const mix = own ?? alike?.mix;
  if (!mix) {
    const verdict = price && byPrice(price, type === 'fold', node.board.length === 5);
    return verdict
      ? `**A ${verdict} ${type}.** ${price.words}`
      : `The solver has no hand like ${holding} there, so it can't tell whether the ${type} was good.`;
  }
  const codes = codesOf(node.menu, type);
  const share = sumOf(mix, play => (codes.includes(play.code) ? play.share : 0));
  const hand = alike?.name ?? holding;
  const all = `All that the solver does with ${hand}: ${mixWords(mix)}.`;
  // Whoever should have raised was right not to fold.
  const isToRaise = type === 'call' && (shareOfType(mix, 'fold') ?? 0) < HALF;
  const verdict =
    share >= HALF
      ? `**A good ${type}.** The solver does so with ${hand} ${percent(share)} of the time.`
      : share >= OFTEN
        ? `**A fine ${type}, but ${nounWords(codeWords(mostPlayed(mix).code))} is more usual.** ${all}`
        : share >= ADVISED_FROM
          ? `**A rare ${type}, but no mistake.** ${all}`
          : isToRaise
            ? `**A fine call, but a raise is better.** ${all}`
            : `**${isDear(mix, codes) ? 'A bad' : 'An unusual'} ${type}.** ${all}`;
  // "Should he have raised?" What both win says more than how often.
  const best = mostPlayed(mix);
  const played = mostPlayed(mix.filter(({ code }) => codes.includes(code)));
  const other = played.code === best.code ? nextBest(mix, best) : played;
  const values = (isPast || share < HALF) && other ? valuesFor([best, other], hand) : null;
  return [verdict, heldThere(holding, node), values, price?.words].filter(Boolean).join(' ');
}

function byPrice({ equity, needed }: HisPrice, isFold: boolean, isLast: boolean): 'close' | 'good' | 'bad' {
  if (!isLast && Math.abs(equity - needed) < CLOSE) return 'close';
  return equity >= needed === isFold ? 'bad' : 'good';
}

/** Whether it clearly gives something up. Of what the solver never plays nobody knows that. */
function isDear(mix: readonly Play[], codes: readonly string[]): boolean {
  const valuesOf = (plays: readonly Play[]) => plays.flatMap(({ evBb, isRough }) => (isRough ? [] : (evBb ?? [])));
  const played = valuesOf(mix.filter(({ code }) => codes.includes(code)));
  return played.length > 0 && Math.max(...valuesOf(mix)) - Math.max(...played) >= DEAR_BB;
}
const DEAR_BB = 0.2;
