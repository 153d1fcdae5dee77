import { finiteOr, type JourneyEntry } from '../journey';
import { formatEvDelta } from './gradingTexts';

/** A moment in the story of a session. */
export type TimelineBeat = {
  id: string;
  icon: 'best' | 'worst' | 'streak' | 'cold';
  tone: 'good' | 'bad';
  /** The place of its hand among all of them. */
  index: number;
  headline: string;
  body: string;
  handId: string | null;
  heroCards: string[];
};

const SHARP_FROM = 70;
const COSTLY_BELOW = 55;
/** Of fewer hands there is no story, and fewer in a row are none. */
const LEAST_HANDS = 3;

type ScoredHand = { entry: JourneyEntry; index: number; score: number };

/** The best hand, the one that cost the most and the longest run, in the order in which they were played. */
export function sessionHighlights(entries: readonly JourneyEntry[]): TimelineBeat[] {
  const scored = entries.flatMap((entry, index): ScoredHand | [] => {
    const score = finiteOr(entry.handScore, null);
    return score === null ? [] : { entry, index, score };
  });
  if (scored.length < LEAST_HANDS) return [];
  const best = scored.reduce((known, hand) => (hand.score > known.score ? hand : known));
  const worst = scored.reduce((known, hand) => (isDearer(hand, known) ? hand : known));
  const beats = [
    best.score >= SHARP_FROM && handBeat(best, 'best', 'Your best decision of the session'),
    scored.some(({ score }) => score < COSTLY_BELOW) &&
      worst.entry.handId !== best.entry.handId &&
      handBeat(worst, 'worst', 'The hand that cost the most'),
    runBeat(scored),
  ];
  return beats.filter(beat => beat !== false).sort((a, b) => a.index - b.index);
}

/** Of older hands nobody knows the price: there the score decides. */
const isDearer = (hand: ScoredHand, known: ScoredHand) =>
  ((hand.entry.lossBb ?? 0) - (known.entry.lossBb ?? 0) || known.score - hand.score) > 0;

function handBeat({ entry, index, score }: ScoredHand, icon: 'best' | 'worst', untitled: string): TimelineBeat {
  const { handId, headline, heroCards = [] } = entry;
  return {
    id: `${icon}-${handId}`,
    icon,
    tone: icon === 'best' ? 'good' : 'bad',
    index,
    headline: headline || untitled,
    body: [`Graded ${Math.round(score)}`, formatEvDelta(entry)].filter(Boolean).join(' · '),
    handId: handId || null,
    heroCards,
  };
}

/** A good score with a mistake in it is neither. */
const kindOf = ({ score, entry }: ScoredHand) =>
  score < SHARP_FROM ? 'bad' : (entry.mistakeCount ?? 0) > 0 ? null : 'good';

/** The longest row of hands that were all played well, or all badly. Hands without a score interrupt none. */
function runBeat(scored: readonly ScoredHand[]): TimelineBeat | false {
  let longest = { start: 0, length: 0 };
  let start = 0;
  for (let end = 1; end <= scored.length; end++) {
    const kind = kindOf(scored[start]!);
    if (end < scored.length && kindOf(scored[end]!) === kind) continue;
    if (kind && end - start > longest.length) longest = { start, length: end - start };
    start = end;
  }
  if (longest.length < LEAST_HANDS) return false;
  const first = scored[longest.start]!;
  const told =
    kindOf(first) === 'good'
      ? {
          icon: 'streak' as const,
          tone: 'good' as const,
          headline: `${longest.length} sharp decisions in a row`,
          body: 'The stretch where the reps were clearly landing.',
        }
      : {
          icon: 'cold' as const,
          tone: 'bad' as const,
          headline: `${longest.length} costly hands in a row`,
          body: 'A run worth replaying together.',
        };
  return { id: `run-${longest.start}`, ...told, index: first.index, handId: first.entry.handId || null, heroCards: [] };
}
