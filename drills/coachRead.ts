/*
 * Turns the results of each concept and the list of slips into a headline, a summary, insights and
 * a focus. Concepts with enough spots are ranked by accuracy, and from that ranking come the wins,
 * the leaks and the focus. The totals in the summary take in all results, also those of concepts
 * too small to rank. Slips are counted apart from this and only yield the habits among the
 * insights.
 */
import { sumOf } from '../figures/sums';
import { countOf } from '../words/forms';
import { DRILL_CONCEPTS } from './concepts';

/** The answers to one concept. In the accuracy, a fraction, an acceptable one counts half. */
type ConceptResult = { concept: string; spots: number; correct: number; acceptable: number; accuracy: number };
/** What was played where something else was best, in the words of a button: "fold" for "call". */
type Slip = { played: string; best: string };

export type ReadNarrative = {
  headline: string;
  summary: string;
  insights: { type: 'win' | 'leak' | 'pattern'; title: string; detail: string }[];
  /**
   * Left out when no concept has enough spots to be ranked.
   */
  focus?: { concept?: string; title: string; detail: string };
};

const ENOUGH_SPOTS = 3;
/**
 * Lower than the "Sharp" band on purpose of neither: a concept at 77% is a win here, while 77%
 * over everything is called "Solid".
 */
const SHARP = 0.75;
const WEAK = 0.6;
const MOST_OF_A_KIND = 3;
/** So often the same slip is a habit. */
const HABIT = 3;

/** What an accuracy in percent is called. */
export const ACCURACY_BANDS = [
  { from: 80, label: 'Sharp', headline: 'Sharp all round' },
  { from: 65, label: 'Solid', headline: 'Solid all round, with room everywhere' },
  { from: 50, label: 'Mixed', headline: 'A mixed month, with room everywhere' },
  { from: 0, label: 'Leaks', headline: 'There is much to gain everywhere' },
] as const;

type Aggression = 'passive' | 'aggressive' | 'fold';
/**
 * Whatever is not a fold, a check or a call counts as aggressive, so any other word of a button
 * lands there too.
 */
const strengthOf = (action: string): Aggression =>
  action === 'fold' ? 'fold' : action === 'check' || action === 'call' ? 'passive' : 'aggressive';

/**
 * A slip fits one habit at most, since the conditions exclude each other. A bet in place of a
 * raise fits none, as both are aggressive.
 */
const HABITS: { title: string; is: (slip: Slip) => boolean; tell: (spots: string) => string }[] = [
  {
    title: 'You give up too soon',
    is: ({ played, best }) => played === 'fold' && best !== 'fold',
    tell: spots => `In ${spots} you folded a hand with which the solver plays on.`,
  },
  {
    title: 'You hang on too long',
    is: ({ played, best }) => played !== 'fold' && best === 'fold',
    tell: spots => `In ${spots} you stayed in where the solver folds.`,
  },
  {
    title: 'You let others lead',
    is: ({ played, best }) => strengthOf(played) === 'passive' && strengthOf(best) === 'aggressive',
    tell: spots => `In ${spots} you checked or called where the solver bets or raises.`,
  },
  {
    title: 'You push too hard',
    is: ({ played, best }) => strengthOf(played) === 'aggressive' && strengthOf(best) === 'passive',
    tell: spots => `In ${spots} you bet or raised where the solver checks or calls.`,
  },
];

/** What there is to gain, in spots. A few wrong answers weigh less than many half right ones. */
const missedIn = ({ spots, accuracy }: ConceptResult) => spots * (1 - accuracy);

const nameOf = (concept: string) => DRILL_CONCEPTS.get(concept)?.name ?? concept;
const pct = (accuracy: number) => `${Math.round(accuracy * 100)}%`;

/** What the coach makes of some weeks of drills. */
export function narrateDrills(results: readonly ConceptResult[], slips: readonly Slip[]): ReadNarrative {
  // The filter makes a new array, so sorting it leaves the caller's results in their order.
  const known = results.filter(({ spots }) => spots >= ENOUGH_SPOTS).sort((a, b) => b.accuracy - a.accuracy);
  const wins = known.filter(({ accuracy }) => accuracy >= SHARP).slice(0, MOST_OF_A_KIND);
  // Ranked by missed spots, not by accuracy: 20 spots at 50% miss 10 and come before 4 spots at
  // 0%, which miss 4. An accuracy of exactly 0.6 is no leak.
  const leaks = known
    .filter(({ accuracy }) => accuracy < WEAK)
    .sort((a, b) => missedIn(b) - missedIn(a))
    .slice(0, MOST_OF_A_KIND);
  const habits = HABITS.map(({ title, is, tell }) => ({ title, tell, count: slips.filter(is).length }))
    .filter(({ count }) => count >= HABIT)
    .sort((a, b) => b.count - a.count);
  // With one ranked concept both are the same object, and the summary then drops its comparison.
  const [best, worst] = [known[0], known.at(-1)];
  // Without a leak, the ranked concept with the most missed spots is taken, even if it is also a
  // win.
  const focus = leaks[0] ?? known.toSorted((a, b) => missedIn(b) - missedIn(a))[0];
  const spots = sumOf(results, result => result.spots);
  // Weighted by spots, so that a concept with two answers doesn't count as much as one with
  // twenty.
  const accuracy = sumOf(results, result => result.accuracy * result.spots) / spots;
  const acceptable = sumOf(results, result => result.acceptable);

  return {
    headline: headlineOf(wins[0], leaks[0], accuracy),
    summary: [
      `You answered ${countOf(spots, 'spot')} across ${countOf(results.length, 'concept')} and agreed with the solver in ${sumOf(results, result => result.correct)}.`,
      acceptable > 0
        ? `Another ${acceptable === 1 ? 'one was' : `${acceptable} were`} in its mix, which counts half.`
        : '',
      `That is an accuracy of ${pct(accuracy)}.`,
      best && worst && best !== worst
        ? `${known.length < results.length ? `Of those with ${ENOUGH_SPOTS} spots or more, your` : 'Your'} best concept is ${nameOf(best.concept)} at ${pct(best.accuracy)}, your weakest ${nameOf(worst.concept)} at ${pct(worst.accuracy)}.`
        : '',
    ]
      .filter(Boolean)
      .join(' '),
    insights: [
      ...wins.map(result => ({ type: 'win' as const, title: nameOf(result.concept), detail: resultWords(result) })),
      ...leaks.map(result => ({ type: 'leak' as const, title: nameOf(result.concept), detail: resultWords(result) })),
      ...habits.map(({ title, tell, count }) => ({
        type: 'pattern' as const,
        title,
        detail: tell(countOf(count, 'spot')),
      })),
    ],
    ...(focus && {
      focus: {
        concept: focus.concept,
        title: nameOf(focus.concept),
        detail: `${resultWords(focus)} Nothing else has as much to gain.`,
      },
    }),
  };
}

function headlineOf(win: ConceptResult | undefined, leak: ConceptResult | undefined, accuracy: number): string {
  if (win && leak) return `${nameOf(win.concept)} is sharp, ${nameOf(leak.concept)} needs work`;
  // The bands run from high to low and the first that fits is taken, so their order matters.
  // Rounding as in pct keeps label and number together: 0.796 is shown as 80% and is "Sharp".
  const band = ACCURACY_BANDS.find(({ from }) => Math.round(accuracy * 100) >= from)!;
  // Concepts that he met only once or twice count as no leak, though most of his mistakes may lie there.
  const rest = band.label === 'Sharp' || band.label === 'Solid' ? 'nothing leaks badly' : 'the rest needs work';
  if (win) return `${nameOf(win.concept)} is sharp, and ${rest}`;
  return leak ? `${nameOf(leak.concept)} costs you most` : band.headline;
}

const resultWords = ({ spots, accuracy }: ConceptResult) => `${pct(accuracy)} over ${countOf(spots, 'spot')}.`;
