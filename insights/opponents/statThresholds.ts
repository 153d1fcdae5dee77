import { type InsightFinding, pctText, rounded } from '../findings/finding';
import { type ArchetypeStats, classifyArchetype } from './archetype';
import { type Counterplay, counterplaysAgainst, mayAdvise, withBluffs } from './counterplay';
import rules from './data/statThresholds.json';
import type { Hint } from './hints';
import { type JudgedStats, playsUsualTables, type StatColumn } from './population';

/** Short sentences about a player whose statistics lie beyond fixed limits. */
export type StatThresholdInsights = Record<RuleList, StatInsight[]> & {
  totalHands: number;
  /** With fewer hands there is no sentence at all. */
  minimumHandsMet: boolean;
};
/** An opponent, or the player himself. */
type Subject = InsightFinding['subject'];
type RuleList = 'preflop' | 'postflop' | 'exploitable';

export type StatInsight = Hint & {
  /** Roughly how many hands it rests on. */
  hands: number;
  /** The statistic that stands out. What follows from several has none. */
  stat?: StatBadge;
};

export type StatBadge = { label: string; value: number; display: string; range: DisplayRange };
/** Where a value is extremely low, low, high and extremely high. */
type DisplayRange = [number, number, number, number];

/** What the rules compare. The gap lies between hands he plays and hands he raises, `pfr_share` is the share that he raises. */
type Stat = StatColumn | 'gap' | 'pfr_share';

export const STAT_DISPLAY_RANGES = {
  vpip: { stat: 'vpip_pct', label: 'VPIP', range: [15, 20, 28, 35] },
  pfr: { stat: 'pfr_pct', label: 'PFR', range: [10, 14, 22, 28] },
  threeBet: { stat: 'three_bet_pct', label: '3-Bet', range: [3, 5, 9, 12] },
  foldTo3Bet: { stat: 'fold_to_3bet_pct', label: 'Fold to 3B', range: [35, 45, 65, 75] },
  steal: { stat: 'steal_pct', label: 'Steal', range: [20, 28, 42, 50] },
  foldToSteal: { stat: 'fold_to_steal_pct', label: 'Fold to Steal', range: [40, 55, 75, 88] },
  cbet: { stat: 'cbet_flop_pct', label: 'C-Bet', range: [35, 50, 72, 85] },
  foldToCbet: { stat: 'fold_to_cbet_pct', label: 'Fold to C-Bet', range: [30, 38, 55, 65] },
  wtsd: { stat: 'wtsd_pct', label: 'WTSD', range: [18, 23, 30, 36] },
  wsd: { stat: 'wsd_pct', label: 'W$SD', range: [42, 48, 55, 60] },
  wwsf: { stat: 'wwsf_pct', label: 'WWSF', range: [38, 43, 50, 55] },
  aggression: { stat: 'aggression_factor', label: 'AF', range: [1, 1.5, 2.8, 3.5] },
  gap: { stat: 'gap', label: 'VPIP-PFR Gap', range: [3, 5, 10, 15] },
} satisfies Record<string, { stat: Stat; label: string; range: DisplayRange }>;

type Rule = {
  list: RuleList;
  /** All limits that are named must hold. The range of `within` includes both ends. */
  above?: Partial<Record<Stat, number>>;
  below?: Partial<Record<Stat, number>>;
  within?: Partial<Record<Stat, [number, number]>>;
  hands: { of: 'total' | 'postflop'; times: number };
  badge?: keyof typeof STAT_DISPLAY_RANGES;
  /** Against an opponent. */
  advises?: Counterplay[];
  at: string[];
  villain: string;
  hero: string;
};
const RULES = rules as Rule[];

const MIN_HANDS = 100;

export function buildStatThresholdInsights(
  stats: JudgedStats & ArchetypeStats,
  subject: Subject = 'villain',
): StatThresholdInsights {
  const hands = stats.total_hands;
  const rates = new Map(Object.entries(ratesOf(stats)));
  const insights: StatThresholdInsights = {
    preflop: [],
    postflop: [],
    exploitable: [],
    totalHands: hands,
    minimumHandsMet: hands >= MIN_HANDS,
  };
  if (!insights.minimumHandsMet) return insights;
  const counts = { total: hands, postflop: Math.round(hands * 0.4) };
  const counterplays = counterplaysAgainst(classifyArchetype(stats).archetype);
  const rules = playsUsualTables(stats) ? RULES : RULES.filter(rule => !isForUsualTables(rule));
  for (const rule of rules) {
    const { advises = [] } = rule;
    const allowed = provesBluffs(rule) ? withBluffs(counterplays) : counterplays;
    if (!holds(rule, rates) || (subject === 'villain' && !mayAdvise(advises, allowed))) continue;
    insights[rule.list].push({
      text: rewordForSubject(rule.villain, subject),
      at: rule.at,
      advises,
      hands: Math.round(counts[rule.hands.of] * rule.hands.times),
      ...(rule.badge && { stat: badgeOf(rule.badge, rates) }),
    });
  }
  return insights;
}

/** The rule is about players who fold often, or seldom reach the showdown. */
const provesBluffs = ({ above = {}, below = {} }: Rule) =>
  Object.keys(above).some(stat => stat.startsWith('fold_to_')) || 'wtsd_pct' in below;

/** With two or three players everybody plays, raises and defends more hands than these limits allow. */
const isForUsualTables = ({ above, within, below = {} }: Rule) =>
  ['vpip_pct', 'pfr_pct', 'three_bet_pct', 'steal_pct'].some(stat => stat in { ...above, ...within }) ||
  ['fold_to_3bet_pct', 'fold_to_steal_pct'].some(stat => stat in below);

const HERO_INSIGHT_REWORDINGS = new Map(RULES.map(({ villain, hero }) => [villain, hero]));

/** Says of the player himself what was said of an opponent. */
export const rewordForSubject = (text: string, subject: Subject) =>
  subject === 'villain' ? text : (HERO_INSIGHT_REWORDINGS.get(text) ?? text);

type Rates = Map<string, number | null | undefined>;

function ratesOf(stats: JudgedStats): Partial<Record<Stat, number | null>> {
  const { total_hands, ...rates } = stats;
  const [vpip, pfr] = [rates.vpip_pct ?? Number.NaN, rates.pfr_pct ?? Number.NaN];
  return { ...rates, gap: vpip - pfr, pfr_share: pfr / vpip };
}

/** An unknown rate is no number, so it fails every comparison. */
const rateOf = (rates: Rates, stat: string) => rates.get(stat) ?? Number.NaN;

const holds = ({ above = {}, below = {}, within = {} }: Rule, rates: Rates) =>
  Object.entries(above).every(([stat, limit]) => rateOf(rates, stat) > limit) &&
  Object.entries(below).every(([stat, limit]) => rateOf(rates, stat) < limit) &&
  Object.entries(within).every(([stat, [from, to]]) => rateOf(rates, stat) >= from && rateOf(rates, stat) <= to);

function badgeOf(badge: keyof typeof STAT_DISPLAY_RANGES, rates: Rates): StatBadge {
  const { stat, label, range } = STAT_DISPLAY_RANGES[badge];
  const value = rateOf(rates, stat);
  return { label, value, display: displayOf(stat, value), range: range as DisplayRange };
}

function displayOf(stat: Stat, value: number): string {
  if (stat === 'aggression_factor') return `${rounded(value, 1)}x`;
  return stat === 'gap' ? `${rounded(value, 0)}pp` : pctText(value);
}
