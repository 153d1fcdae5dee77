import { sumOf } from '../../../figures/sums';
import { isSizedAggression } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { BIG_BLIND_CHIPS } from '../../../solver/street';
import { handArchetypeOf } from '../../archetype';
import { type GradeLabel, labelOf } from '../../grading';
import { codeWords, infinitiveWords, nounWords } from '../../playWords';
import { canWait } from '../../slowPlay';
import type { DecisionSpot } from '../decisionSpot';
import { codesOf, leadWords, mixOfHolding, mixWords, mostPlayed, type Play, percent } from '../mix';
import { type OpponentPlace, opponentPlaceFor } from '../otherLines';
import type { CoachQuestion } from '../question/coachQuestion';
import { type Holding, isKind } from '../question/holdings';
import { combosHeld, combosOf, heldThere, mixOfAlike } from '../strangeHand';
import { type HisPrice, hisPrice } from './hisPrice';
import { nextBest, valuesFor } from './hisReason';
import { nothingToDecide } from './opponentAnswers';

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
  const lossBb = lossBbOf(mix, codes);
  const label = lossBb === null ? null : labelOf(lossBb, chipsToBb(node.pot));
  const best = mostPlayed(mix);
  const played = mostPlayed(mix.filter(({ code }) => codes.includes(code)));
  const waiting =
    share < OFTEN && label !== null && label !== 'correct' ? waitingHand(place, holding, mix, played.code) : null;
  // "Why doesn't he raise his set on the flop already?"
  if (waiting) {
    const lead = handArchetypeOf(waiting, node.board).madeTier === 'HighCard' ? `A fine ${type}` : 'A slow play';
    return `**${lead}, but the solver would ${infinitiveWords(codeWords(best.code))}.** In the solve ${nounWords(codeWords(played.code))} wins ${leadWords(played, best)} for him with ${hand}. But it doesn't know that strong hands and draws can still raise later, so that is no mistake.`;
  }
  const verdict =
    share >= HALF
      ? `**A good ${type}.** The solver does so with ${hand} ${percent(share)} of the time.`
      : share >= OFTEN
        ? `**A fine ${type}, but ${nounWords(codeWords(mostPlayed(mix).code))} is more usual.** ${all}`
        : `**${label === null ? `An unusual ${type}` : FAULTS[label](type)}.** ${all}`;
  // "Should he have raised?" What both win says more than how often.
  const other = played.code === best.code ? nextBest(mix, best) : played;
  const values = (isPast || share < HALF) && other ? valuesFor([best, other], hand) : null;
  return [verdict, heldThere(holding, node), values, price?.words].filter(Boolean).join(' ');
}

function byPrice({ equity, needed }: HisPrice, isFold: boolean, isLast: boolean): 'close' | 'good' | 'bad' {
  if (!isLast && Math.abs(equity - needed) < CLOSE) return 'close';
  return equity >= needed === isFold ? 'bad' : 'good';
}

/** What his play gives up: by that it is judged, as the player's are. Null where nobody knows. */
function lossBbOf(mix: readonly Play[], codes: readonly string[]): number | null {
  const valuesOf = (plays: readonly Play[]) => plays.flatMap(({ evBb, isRough }) => (isRough ? [] : (evBb ?? [])));
  const played = valuesOf(mix.filter(({ code }) => codes.includes(code)));
  return played.length === 0 ? null : Math.max(...valuesOf(mix)) - Math.max(...played);
}

const FAULTS: Record<GradeLabel, (play: string) => string> = {
  correct: play => `An unusual ${play}, but no mistake`,
  inaccuracy: play => `Not the best ${play}`,
  mistake: play => `A bad ${play}`,
};

/** One of such hands, where the play waits with it and the solve undervalues that. */
function waitingHand({ node }: OpponentPlace, holding: Holding, mix: readonly Play[], code: string): string | null {
  const [combo] = isKind(holding) ? combosHeld(holding, node) : combosOf(holding, node);
  const values = mix.map(({ evBb }) => (evBb ?? 0) * BIG_BLIND_CHIPS);
  return combo && canWait(node, { combo, action_ev: values }, code) ? combo : null;
}
