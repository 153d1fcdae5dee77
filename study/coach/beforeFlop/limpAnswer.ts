/*
 * Compares a small blind's limp with going all-in, once the all-in answer says that is the play
 * and nobody has raised. The question picks one of three replies: the range the big blind shoves
 * over a limp, the range worth limping, or a comparison for each hand asked about. All three read
 * the same limpAt result, which is worked out only after the question is known to fit.
 */
import { roundTo } from '../../../figures/rounding';
import { handGridNames } from '../../../poker/startingHands';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { type Limp, limpAt } from '../../allIn/limp';
import { inBb } from '../../commentRules';
import type { AskedSubject } from '../question/coachQuestion';
import { percentOfDeals, rangeWords } from './preflopRanges';
import type { PreflopFacts } from './preflopWorth';

/**
 * "Limp or jam?", "Which hands do I limp?", "How often does he go all-in over it?" From the small blind with few chips. Null for any other
 * question.
 */
export function limpAnswer(
  { hand, decision, question, equities }: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
  asked: readonly string[],
): string | null {
  const { subject, actions, isAboutOpponent, condition } = question;
  if (allIn?.play !== 'all-in' || allIn.versus !== null || allIn.seat !== 'SB' || !equities || condition) return null;
  const isOfShove = isAboutOpponent && OF_SHOVE.includes(subject) && actions.join() === 'all-in';
  const isOfLimp = !isAboutOpponent && actions.includes('call') && [...OF_HAND, ...OF_RANGE].includes(subject);
  const limp = isOfShove || isOfLimp ? limpAt(hand, decision.actionIndex, equities) : null;
  if (!limp) return null;
  if (isOfShove)
    return `Over a limp, the BB goes all-in with some **${percentOfDeals(limp.shoves)}%** of all hands: ${rangeWords(limp.shoves)}.`;
  // A range question that names holdings is answered hand by hand below instead of with the whole
  // range.
  if (OF_RANGE.includes(subject) && question.holdings.length === 0) return limpedHands(limp, allIn);
  return asked.map(handClass => limpBesideJam(limp, allIn, handClass)).join('\n\n');
}
const OF_SHOVE: readonly AskedSubject[] = ['reply', 'replyHands', 'opponentRange'];
const OF_RANGE: readonly AskedSubject[] = ['preflopRange', 'bettingRange'];
const OF_HAND: readonly AskedSubject[] = ['choice', 'comparison', 'frequency', 'callWorth', 'options'];

function limpBesideJam({ shoves, hands }: Limp, allIn: AllInAnswer, handClass: string): string {
  const { winsBb, callBb } = hands[handClass]!;
  const [limpBb, jamBb] = [winsBb, allIn.hands[handClass]!.evBb!].map(bb => roundTo(bb, 1)) as [number, number];
  // Both values are rounded first so that the gap agrees with the figures shown. The difference is
  // rounded again because 0.9 - 0.7 comes out slightly above 0.2 and would miss the limit for a
  // close choice.
  const gapBb = roundTo(Math.abs(limpBb - jamBb), 1);
  // Fold has to be tested first: at -0.3 and -0.4 the plays are close, yet both lose to a fold.
  const lead =
    Math.max(limpBb, jamBb) <= 0
      ? 'Fold.'
      : gapBb <= CLOSE_BB
        ? 'Both are about as good.'
        : `${limpBb > jamBb ? 'The limp' : 'The all-in'} is better, by some ${inBb(gapBb)}.`;
  const answer = callBb > 0 ? 'you call' : 'you fold';
  return `**${lead}** With ${handClass}, an all-in ${resultWords(jamBb)} more than a fold, and a limp ${resultWords(limpBb, 'some ')}. The BB goes all-in over a limp with some ${percentOfDeals(shoves)}% of all hands, and then ${answer}.`;
}
/** What later bets bring isn't counted. */
const CLOSE_BB = 0.2;

const resultWords = (bb: number, about = '') =>
  bb === 0 ? 'wins nothing' : `${bb > 0 ? 'wins' : 'loses'} ${about}${inBb(Math.abs(bb))}`;

/** A call that wins so much is what a strong hand waits for. */
const STRONG_BB = 2;

/** The strong ones wait for an all-in, and the weak ones have none to make. */
function limpedHands({ hands }: Limp, allIn: AllInAnswer): string {
  // A limp must beat a fold and may trail the all-in by less than 0.1bb. With an all-in worth
  // 0.55, a limp worth 0.5 stays in and one worth 0.4 drops out.
  const limped = handGridNames.filter(name => {
    const { winsBb } = hands[name]!;
    return winsBb > 0 && winsBb > allIn.hands[name]!.evBb! - CLOSE_BB / 2;
  });
  // The comparison with STRONG_BB is made before the one with isStrong, so each limped hand lands
  // in just one list. A call worth 2bb counts as strong, one worth 1.9bb as weak.
  const wordsOf = (isStrong: boolean) =>
    rangeWords(
      Object.fromEntries(limped.flatMap(name => (hands[name]!.callBb >= STRONG_BB === isStrong ? [[name, 1]] : []))),
    );
  return [
    'Roughly, these win as much with a limp as with an all-in, or more:',
    '',
    `- strong ones, which wait for an all-in of the BB's: ${wordsOf(true)}`,
    `- weak ones, which mostly fold then: ${wordsOf(false)}`,
  ].join('\n');
}
