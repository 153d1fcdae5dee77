/*
 * Groups a day's attempts by concept, scores the groups and words a short brief about the day. In
 * dayBrief the groups are ranked by accuracy for the opening sentences, while betting style and
 * streak are read from the attempts themselves and left out when there is too little to say. The
 * brief is returned in pieces, so that concept names can be styled by tone. Sorting is done on new
 * arrays, which leaves the caller's list in its order.
 */
import type { DrillAttempt, DrillTone } from '../../bridge/service';
import { DRILL_CONCEPTS } from '../../drills/concepts';
import { roundTo } from '../../figures/rounding';
import { countOf } from '../../words/forms';

/** Attempts at one concept. */
export type ConceptGroup = {
  concept: string;
  attempts: DrillAttempt[];
  correct: number;
  /**
   * Earns half in accuracyPct: 2 correct and 1 acceptable among 5 attempts make 2.5 / 5, so 50.
   */
  acceptable: number;
  incorrect: number;
};

/** The largest first. */
export function conceptGroups(attempts: readonly DrillAttempt[]): ConceptGroup[] {
  // The set keeps the order of first appearance, and as the sort below is stable, groups of equal
  // size stay in that order.
  const slugs = [...new Set(attempts.map(({ concept = 'unknown' }) => concept))];
  return slugs
    .map(slug => {
      // The default must be the same as above. Otherwise attempts without a concept would yield a
      // group with nothing in it, and accuracyPct would divide by 0.
      const own = attempts.filter(({ concept = 'unknown' }) => concept === slug);
      const count = (wanted: DrillAttempt['result']) => own.filter(({ result }) => result === wanted).length;
      return {
        concept: slug,
        attempts: own,
        correct: count('correct'),
        acceptable: count('acceptable'),
        incorrect: count('incorrect'),
      };
    })
    .sort((a, b) => b.attempts.length - a.attempts.length);
}

/** An acceptable answer counts half. */
export const accuracyPct = ({ attempts, correct, acceptable }: ConceptGroup) =>
  roundTo(((correct + acceptable / 2) / attempts.length) * 100, 0);

const TONES: Record<DrillAttempt['result'], DrillTone> = {
  correct: 'success',
  acceptable: 'warning',
  incorrect: 'danger',
};
/** By what the answer counts as. The tone of its verdict is finer: a size that is a bit off reads green, and counts half. */
export const attemptTone = ({ result }: DrillAttempt): DrillTone => TONES[result] ?? 'danger';

const BRIEFED_FROM = 3;
const SHARP_FROM_PCT = 50;
/**
 * Above one half, so a day can't have a big and a small bias at once.
 */
const BIAS_FROM = 0.55;
const STREAK_FROM = 3;

/** A sentence about the day, in pieces. Those with a tone name a concept. */
export type BriefPart = { text: string; tone?: 'good' | 'caution' };

/** What the day was like, for somebody who looks back on it. */
export function dayBrief(attempts: readonly DrillAttempt[]): BriefPart[] {
  // Oldest first, as the span and longestStreak need it, whatever order the attempts come in.
  const byTime = attempts.toSorted((a, b) => a.createdAt - b.createdAt);
  const spanMs = (byTime.at(-1)?.createdAt ?? 0) - (byTime[0]?.createdAt ?? 0);
  // Attempts without a session id don't add a session, but a day with no ids at all still counts
  // as one.
  const sessions = new Set(attempts.map(({ sessionId }) => sessionId).filter(Boolean)).size || 1;
  const parts: BriefPart[] = [
    {
      text: `${countOf(attempts.length, 'spot')} across ${countOf(sessions, 'session')} in ${spanLabel(spanMs)}.`,
    },
  ];

  const judged = conceptGroups(attempts)
    .filter(group => group.attempts.length >= BRIEFED_FROM)
    .sort((a, b) => accuracyPct(b) - accuracyPct(a));
  const [best] = judged;
  // With a single judged concept, best and worst would be the same one and it would be named
  // twice.
  const worst = judged.length > 1 ? judged.at(-1) : undefined;
  if (best) {
    const isSharp = accuracyPct(best) >= SHARP_FROM_PCT;
    // Only a fall from a sharp best is a slip. 100 and 0 read "but … slipped to", 33 and 0 read
    // "and … is at", and so do two equal ones.
    const hasSlipped = isSharp && worst !== undefined && accuracyPct(worst) < accuracyPct(best);
    parts.push(
      { text: ' Your ' },
      { text: conceptDisplayName(best.concept), tone: isSharp ? 'good' : 'caution' },
      { text: ` game is ${isSharp ? 'sharp ' : ''}at ${accuracyPct(best)}%` },
    );
    if (worst) {
      parts.push(
        { text: hasSlipped ? ', but ' : ', and ' },
        { text: conceptDisplayName(worst.concept), tone: hasSlipped || !isSharp ? 'caution' : 'good' },
        { text: ` ${hasSlipped ? 'slipped to' : 'is at'} ${accuracyPct(worst)}%` },
      );
    }
    parts.push({ text: '.' });
  }

  const aggression = shareOf(attempts, 'selectedActionType', ['bet', 'raise']);
  if (aggression !== null) {
    const label = AGGRESSION.find(({ from }) => aggression >= from)!.label;
    const [big, small] = [['large', 'overbet'], ['small']].map(sizes =>
      shareOf(attempts, 'selectedSizeCategory', sizes),
    );
    // Without any sizes both shares are null, which compares as 0 and so names no bias.
    const bias = big! >= BIAS_FROM ? ' with a big-sizing bias' : small! >= BIAS_FROM ? ' with a small-sizing bias' : '';
    parts.push({ text: ` ${label} day — ${Math.round(aggression * 100)}% bet/raise${bias}.` });
  }

  const streak = longestStreak(byTime);
  if (streak >= STREAK_FROM) parts.push({ text: ` Longest streak: ${streak}.` });
  return parts;
}

/**
 * Must run from high to low and end at 0: the first entry that is reached wins, and the 0
 * guarantees that one is found.
 */
const AGGRESSION = [
  { from: 0.65, label: 'Aggressive' },
  { from: 0.45, label: 'Balanced' },
  { from: 0.25, label: 'Cautious' },
  { from: 0, label: 'Passive' },
];

/** Among those that have the field. Null without any. */
function shareOf(
  attempts: readonly DrillAttempt[],
  field: 'selectedActionType' | 'selectedSizeCategory',
  wanted: string[],
): number | null {
  // Missing and empty values leave the denominator too: three bets and three attempts without an
  // action make 100%, not 50%.
  const values = attempts
    .map(attempt => attempt[field]?.toLowerCase())
    .filter(value => value !== undefined && value !== '');
  return values.length === 0 ? null : values.filter(value => wanted.includes(value!)).length / values.length;
}

function longestStreak(byTime: readonly DrillAttempt[]): number {
  let [longest, running] = [0, 0];
  for (const { result } of byTime) {
    // An acceptable answer ends the streak as a wrong one does: correct, correct, acceptable,
    // correct gives 2.
    running = result === 'correct' ? running + 1 : 0;
    longest = Math.max(longest, running);
  }
  return longest;
}

const MINUTE_MS = 60_000;

/** "< 1 min", "12 min", "1h 30m" */
export function spanLabel(ms: number): string {
  if (ms < MINUTE_MS) return '< 1 min';
  // Rounded before the split into hours, so 59.6 minutes become "1h" and not "60 min".
  const minutes = Math.round(ms / MINUTE_MS);
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  if (hours === 0) return `${minutes} min`;
  return rest === 0 ? `${hours}h` : `${hours}h ${rest}m`;
}

/** One that the catalogue doesn't know is told by its slug. */
export const conceptDisplayName = (slug: string) => DRILL_CONCEPTS.get(slug)?.name ?? slugInWords(slug || 'unknown');

/**
 * Capitals go to letters at the start of a word, so "3bp-called-ip" becomes "3bp Called Ip": the b
 * follows a digit.
 */
export const slugInWords = (slug: string) =>
  slug.replaceAll('-', ' ').replace(/\b[a-z]/g, letter => letter.toUpperCase());
