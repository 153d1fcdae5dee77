/*
 * Counts in parsed hands what the hero did, and turns the counts into percentages at the very end.
 * Groups are joined as counts, since an average of percentages would give a small group the weight
 * of a large one.
 */
import type { HandRecord } from '../../handHistory/handRecord';

/** What a playing style is reckoned from. */
export type StyleCounts = Record<'hands' | 'chances' | 'threeBets' | 'actions' | 'aggressive', number>;

const NOTHING: StyleCounts = { hands: 0, chances: 0, threeBets: 0, actions: 0, aggressive: 0 };

export function countStyle(records: Iterable<Partial<HandRecord>>): StyleCounts {
  // A copy, because `NOTHING` is also the start of `sumStyles` and must stay at zero.
  const counts = { ...NOTHING };
  for (const { info, actionScript = [] } of records) {
    counts.hands++;
    counts.chances += Number(info?.isHero3BOpp === true);
    counts.threeBets += Number(info?.isHero3B === true);
    for (const entry of actionScript) {
      // Markers of a new street are no actions, and other players' moves don't count.
      if (entry.isNewStreet || entry.playerIndex !== info?.heroSeatIndex) continue;
      if (!['flop', 'turn', 'river'].includes(entry.street)) continue;
      counts.actions++;
      counts.aggressive += Number(['bet', 'raise'].includes(entry.action.type));
    }
  }
  return counts;
}

export const sumStyles = (styles: StyleCounts[]): StyleCounts =>
  styles.reduce(
    (sum, style) => ({
      hands: sum.hands + style.hands,
      chances: sum.chances + style.chances,
      threeBets: sum.threeBets + style.threeBets,
      actions: sum.actions + style.actions,
      aggressive: sum.aggressive + style.aggressive,
    }),
    NOTHING,
  );

/** The hero's 3-bets of his chances, and how many of his actions after the flop were bets or raises, in percent. */
export const playingStyle = ({ chances, threeBets, actions, aggressive }: StyleCounts) => ({
  threeBetPct: percentage(threeBets, chances),
  aggression: percentage(aggressive, actions),
});

/**
 * Without a single chance the answer is 0 and not NaN; 3 of 12 give 25.
 */
const percentage = (part: number, whole: number) => (whole === 0 ? 0 : (part / whole) * 100);
