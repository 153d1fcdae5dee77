/*
 * Tells whether a mistake still happens, as a label, a tone and a sentence about playing days. The
 * state named in a pattern's health picks an entry from a table, and that entry's sentence is then
 * filled from the same health. The tone is a key into the table of bar and text colours.
 */
import type { LeakPattern, PatternHealth } from './leakPattern';

export type PatternHealthTone = 'hot' | 'warm' | 'good' | 'quiet';
type HealthState = {
  key: string;
  label: string;
  tone: PatternHealthTone;
  sentence: (health: PatternHealth) => string;
};

/** Whether a mistake still happens. */
export const PATTERN_HEALTH_STATES: HealthState[] = [
  {
    key: 'chronic',
    label: 'Chronic',
    tone: 'hot',
    sentence: ({ recentSessionHits, recentWindow }) =>
      `In ${recentSessionHits ?? 0} of your last ${recentWindow ?? 0} playing days`,
  },
  {
    key: 'occasional',
    label: 'Occasional',
    tone: 'warm',
    sentence: ({ recentWindow }) => `Once in your last ${recentWindow ?? 0} playing days`,
  },
  {
    key: 'faded',
    label: 'Fading',
    tone: 'good',
    // Number.isFinite converts nothing, so a missing count, or one sent as text, leads to the
    // sentence without a number.
    sentence: ({ sessionsSince }) =>
      Number.isFinite(sessionsSince) ? `Not in your last ${sessionsSince} playing days` : 'Not in your recent play',
  },
  { key: 'dormant', label: 'Dormant', tone: 'quiet', sentence: () => 'Not part of your current game' },
];

/** The colours of the bars that show it, and of their text. */
export const PATTERN_HEALTH_TONES: Record<PatternHealthTone, { lit: string; unlit: string; text: string }> = {
  hot: { lit: 'bg-accent', unlit: 'bg-white/10', text: 'text-accent' },
  warm: { lit: 'bg-accent/60', unlit: 'bg-white/10', text: 'text-white/60' },
  good: { lit: 'bg-good/70', unlit: 'bg-white/10', text: 'text-good' },
  quiet: { lit: 'bg-white/25', unlit: 'bg-white/6', text: 'text-white/35' },
};

/** Null while nothing is known of it. */
export function patternHealthOf({ health }: LeakPattern) {
  // The state must match a key exactly, as neither case nor spaces are evened out here.
  const state = PATTERN_HEALTH_STATES.find(({ key }) => key === health?.state);
  // The health travels with the entry, so that a caller can hand it to the sentence.
  return health && state ? { ...state, health } : null;
}
