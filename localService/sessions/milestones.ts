/*
 * Picks the hands of a session that deserve a second look and words them as milestones. Two
 * shortlists are made first, the costliest hands with a fault and the longest ones without a loss.
 * Then each hand goes through a chain of cases in which the first that fits sets type and title,
 * and a hand that fits none is dropped. The sorts work on copies, so the given list keeps its
 * order.
 */
import type { SessionMilestone } from '../../bridge/service';
import { roundTo } from '../../figures/rounding';
import type { ReviewedHand } from '../hands/reviewedHand';

type Notable = { bestId: string | null; worstId: string | null };

/** So many hands with something to learn, and so many without a fault. */
const MOST_FAULTY_HANDS = 8;
const MOST_CLEAN_HANDS = 3;
/** Fewer decisions are no proof of good play. */
const LEAST_CLEAN_DECISIONS = 3;

/** The hands to look at again, in the order in which they were played. Each appears once, for what matters most in it. */
export function milestonesOf(hands: readonly ReviewedHand[], { bestId, worstId }: Notable): SessionMilestone[] {
  // The largest single loss, not the sum. The 0 keeps Math.max from giving -Infinity for a hand
  // without decisions.
  const lossOf = ({ decisions }: ReviewedHand) => Math.max(0, ...decisions.map(({ lossBb }) => lossBb));
  // The labels decide whether a hand is faulty, the loss only its rank. Of ten faulty hands the
  // last two drop out here, but they can still appear as best or worst.
  const faulty = hands
    .filter(({ decisions }) => decisions.some(({ label }) => label !== 'correct'))
    .sort((a, b) => lossOf(b) - lossOf(a))
    .slice(0, MOST_FAULTY_HANDS);
  // A loss of exactly 0 is asked for, whatever the labels say. Among hands with equally many
  // decisions the larger result goes first, won or lost.
  const clean = hands
    .filter(hand => hand.decisions.length >= LEAST_CLEAN_DECISIONS && lossOf(hand) === 0)
    .sort((a, b) => b.decisions.length - a.decisions.length || Math.abs(b.heroWonBb) - Math.abs(a.heroWonBb))
    .slice(0, MOST_CLEAN_HANDS);

  return hands
    .flatMap(hand => {
      const isBest = hand.handId === bestId;
      const isWorst = hand.handId === worstId;
      // A fault goes before the result: if the biggest win is also among the costliest faults, it
      // is shown as an 'event'. This relies on such a hand having a headline.
      if (faulty.includes(hand)) return { hand, type: 'event' as const, title: hand.headline! };
      if (isBest) return { hand, type: 'win' as const, title: 'Biggest win of the session' };
      if (isWorst) return { hand, type: 'loss' as const, title: 'Biggest loss of the session' };
      if (clean.includes(hand))
        return { hand, type: 'value' as const, title: `${hand.decisions.length} clean decisions` };
      return [];
    })
    .sort((a, b) => a.hand.index - b.hand.index)
    .map(({ hand, type, title }) => ({
      handId: hand.handId,
      type,
      title,
      value: signedBb(hand.heroWonBb),
      severity: severityOf(hand),
      details: detailsOf(hand),
      time: hand.time,
      noSolver: hand.score === null,
    }));
}

/** "+12.5 BB" */
function signedBb(bb: number): string {
  // The sign is chosen after rounding, so 0.04 becomes "0 BB" and not "+0 BB". A minus comes with
  // the number itself.
  const rounded = roundTo(bb, 1);
  return `${rounded > 0 ? '+' : ''}${rounded} BB`;
}

/** In percent of the pot. */
const CRITICAL_FROM_PCT = 25;

/**
 * The share of the pot goes before the label: a loss of 25 percent is critical even as an
 * inaccuracy, while one of 24 is a warning if labelled a mistake. A hand without decisions is
 * 'info'.
 */
function severityOf({ decisions }: ReviewedHand): SessionMilestone['severity'] {
  if (decisions.some(({ lossPct }) => lossPct >= CRITICAL_FROM_PCT)) return 'critical';
  return decisions.some(({ label }) => label === 'mistake') ? 'warning' : 'info';
}

const POT_WORDS: Partial<Record<string, string>> = {
  srp: 'single raised pot',
  '3bp': '3-bet pot',
  '4bp': '4-bet pot',
  c4bp: 'cold 4-bet pot',
  '5bp+': '5-bet pot',
  limped: 'limped pot',
  lp1: 'limp called pot',
  lp2: 'limp reraised pot',
  lp3: 'limp 4-bet pot',
  sqz_caller: 'squeezed pot',
  sqz_opener: 'squeezed pot',
  aipf: 'all-in preflop',
};

/** "AhKd from BTN, 3-bet pot" */
function detailsOf({ cards, seat, potType }: ReviewedHand): string {
  // Undefined for a type without words. Without cards the seat is left out too, and the filter
  // keeps a stray comma from appearing.
  const pot = POT_WORDS[potType];
  return [cards && `${cards} from ${seat}`, pot].filter(Boolean).join(', ');
}
