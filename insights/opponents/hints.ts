import { labelOfSpot } from '../../classification/spotIds';
import type { InsightFinding } from '../findings/finding';
import { CORRELATION_PATTERNS } from '../patterns/correlationPatterns';
import { advisedPlays } from './advisedPlays';
import type { Counterplay } from './counterplay';
import { adviceInSpot } from './exploitSentences';

/** A sentence about an opponent, and the decisions against him in which it helps. */
export type Hint = {
  text: string;
  /**
   * It helps in each of these places. "FLOP_CBET_OPP_HU/bets" is one by what he has just done and in which spot, and "/answers" by the
   * spot in which he would answer a bet or raise. A street alone is any spot on it, but none where he would answer a raise of his
   * bet. More words narrow a place down: the seat of who opens, "IP" where the hero acts last, the kind of pot, or his whole line.
   */
  at: string[];
  advises: Counterplay[];
};

/** Whether something that came from outside is one. */
export function isHint(value: unknown): value is Hint {
  const { text, at, advises } = (value ?? {}) as Partial<Hint>;
  const areTexts = (list: unknown) => Array.isArray(list) && list.every(each => typeof each === 'string');
  return typeof text === 'string' && areTexts(at) && areTexts(advises);
}

export const HINT_DEEDS = ['bets', 'checks', 'calls', 'answers'] as const;

const WHERE_HE_MAY_BE_BET = ['FLOP/answers', 'TURN/answers', 'RIVER/answers'];

/** Of the families that are about no single spot, or about more than it. */
const PLACES: Record<string, string[]> = {
  cross_fold: WHERE_HE_MAY_BE_BET,
  exploit_synthesis: WHERE_HE_MAY_BE_BET,
  'showdown-weak': WHERE_HE_MAY_BE_BET,
  'showdown-strong': ['TURN/answers', 'RIVER/answers'],
  'cross-callstation': WHERE_HE_MAY_BE_BET,
  'street-river-passive': ['RIVER/answers'],
  aggressive: ['RIVER/bets'],
  barrel_drop: ['FLOP/bets'],
  preflop_range_quality: ['PREFLOP/bets'],
  limp_pattern: ['PREFLOP_RFI_OPP/calls', 'PREFLOP_LIMP_OPP/calls'],
};
/** Their keys end with the line. */
const ABOUT_LINES = ['villain_line_barrel', 'villain_line_float', 'showdown_line_quality'];
const DEEDS_IN_SPOT: Record<string, (typeof HINT_DEEDS)[number]> = { hyperaggro: 'bets', passive: 'checks' };

/** Where the sentence about a finding helps, and what it asks for there. */
export function hintOf(finding: InsightFinding): Omit<Hint, 'text'> {
  const { family, target } = finding;
  return { at: placesOf(finding), advises: [...advisedPlays(finding), ...adviceInSpot(family, target.spotTypeId)] };
}

function placesOf({ key, family, target }: InsightFinding): string[] {
  if (family === 'correlation') return CORRELATION_PATTERNS.find(({ id }) => key.endsWith(id))?.at ?? [];
  if (ABOUT_LINES.includes(family)) return [key.slice(key.lastIndexOf('-') + 1)];
  const spot = labelOfSpot(target.spotTypeId);
  return PLACES[key] ?? PLACES[family] ?? (spot ? [`${spot}/${DEEDS_IN_SPOT[family] ?? 'answers'}`] : []);
}
