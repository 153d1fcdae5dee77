import type { PlayerArchetype } from '../../insights/opponents/archetype';
import type { Hint } from '../../insights/opponents/hints';

/** By the names of the players. A name may be any text, so ask with `Object.hasOwn`. */
export type VillainProfiles = Record<string, VillainProfile>;

/** What we know of an opponent, for whoever judges hands against him. */
export type VillainProfile = {
  name: string;
  /** Where he sat, as in "BTN". Empty when that is unknown. */
  position: string;
  stats: VillainProfileStats;
  archetype: PlayerArchetype | null;
  confidence: 'high' | 'moderate' | 'low';
  /** Up to three sentences, the best first. */
  tendencies: string[];
  /** These and more, each with the decisions in which it helps. Missing in older ones. */
  hints?: Hint[];
  sessionNotes: VillainSessionEvidence | null;
};

/** Whole percentages, but for the aggression factor. Null without an opportunity. */
export type VillainProfileStats = {
  vpip: number;
  pfr: number;
  threeBet: number | null;
  foldTo3Bet: number | null;
  cbet: number | null;
  foldToCbet: number | null;
  wtsd: number | null;
  af: number | null;
  wsd: number | null;
  steal: number | null;
  foldToSteal: number | null;
  hands: number;
};

/** What he did in the hands that are judged. */
export type VillainSessionEvidence = {
  threeBetHeroCount: number;
  /** "[BTN] AhKd (topPair) on [Ks 7d 2c 9h 3s] via open → c-bet → barrel, 45BB won", the largest pots first. */
  showdownHands: string[];
};
