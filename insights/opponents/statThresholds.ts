import type { Side } from '../findings/difference';
import { type InsightFinding, pctText, rounded } from '../findings/finding';
import { classifyArchetype } from './archetype';
import { type Counterplay, counterplaysAgainst, mayAdvise, withBluffs } from './counterplay';
import rules from './data/statThresholds.json';
import type { Hint } from './hints';
import {
  decisionsBehind,
  type JudgedStats,
  type Population,
  playsUsualTables,
  type StatColumn,
  sideOfPlayer,
} from './population';

/** Short sentences about a player whose statistics lie beyond fixed limits, and beyond what the others do. */
export type StatThresholdInsights = Record<RuleList, StatInsight[]> & {
  totalHands: number;
  /** With fewer hands there is no sentence at all. */
  minimumHandsMet: boolean;
};
/** An opponent, or the player himself. */
type Subject = InsightFinding['subject'];
type RuleList = 'preflop' | 'postflop' | 'exploitable';

export type StatInsight = Hint & {
  /** How many opportunities it rests on: those of the rarest statistic, when it follows from several. */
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
  /** The rule is only for players with these statistics above the values. Unlike in `above`, they needn't be unusual. */
  among?: Partial<Record<Stat, number>>;
  /** All limits that are named must hold. The range of `within` includes both ends, and lies above what is usual. */
  above?: Partial<Record<Stat, number>>;
  below?: Partial<Record<Stat, number>>;
  within?: Partial<Record<Stat, [number, number]>>;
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
  stats: JudgedStats,
  population: Population,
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
  const counterplays = counterplaysAgainst(classifyArchetype(stats, population).archetype);
  const rules = playsUsualTables(stats) ? RULES : RULES.filter(rule => !isForUsualTables(rule));
  for (const rule of rules) {
    if (!holds(rule, rates) || !differs(rule, stats, population)) continue;
    const allowed = provesBluffs(rule) ? withBluffs(counterplays) : counterplays;
    if (subject === 'villain' && !mayAdvise(rule.advises ?? [], allowed)) continue;
    insights[rule.list].push({
      text: rewordForSubject(rule.villain, subject),
      at: rule.at,
      advises: rule.advises ?? [],
      hands: Math.min(
        hands,
        ...comparedBy(rule).map(stat => decisionsBehind(stats, stat === 'pfr_share' ? 'gap' : stat)),
      ),
      ...(rule.badge && { stat: badgeOf(rule.badge, rates) }),
    });
  }
  return insights;
}

/** The rule is about how often he folds. */
const provesBluffs = ({ above = {} }: Rule) => Object.keys(above).some(stat => stat.startsWith('fold_to_'));

/** With two or three players everybody plays, raises and defends more hands than these limits allow. */
const isForUsualTables = ({ among, above, within, below = {} }: Rule) =>
  ['vpip_pct', 'pfr_pct', 'three_bet_pct', 'steal_pct'].some(stat => stat in { ...among, ...above, ...within }) ||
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

const holds = ({ among = {}, above = {}, below = {}, within = {} }: Rule, rates: Rates) =>
  Object.entries({ ...among, ...above }).every(([stat, limit]) => rateOf(rates, stat) > limit) &&
  Object.entries(below).every(([stat, limit]) => rateOf(rates, stat) < limit) &&
  Object.entries(within).every(([stat, [from, to]]) => rateOf(rates, stat) >= from && rateOf(rates, stat) <= to);

/** What everybody does is nobody's fault. */
function differs({ above, below, within }: Rule, stats: JudgedStats, population: Population): boolean {
  const isFar = (stat: Stat, side: Side): boolean =>
    // The smaller the share that he raises, the larger the gap.
    stat === 'pfr_share' ? isFar('gap', 'high') : sideOfPlayer(stats, stat, population) === side;
  const named = (conditions = {}) => Object.keys(conditions) as Stat[];
  return (
    named({ ...above, ...within }).every(stat => isFar(stat, 'high')) && named(below).every(stat => isFar(stat, 'low'))
  );
}

const comparedBy = ({ among, above, below, within }: Rule) =>
  Object.keys({ ...among, ...above, ...below, ...within }) as Stat[];

function badgeOf(badge: keyof typeof STAT_DISPLAY_RANGES, rates: Rates): StatBadge {
  const { stat, label, range } = STAT_DISPLAY_RANGES[badge];
  const value = rateOf(rates, stat);
  return { label, value, display: displayOf(stat, value), range: range as DisplayRange };
}

function displayOf(stat: Stat, value: number): string {
  if (stat === 'aggression_factor') return `${rounded(value, 1)}x`;
  return stat === 'gap' ? `${rounded(value, 0)}pp` : pctText(value);
}
