import type { StyleMeasure } from '../../../bridge/requests';
import type { Side } from '../../../insights/findings/difference';
import {
  isUsualTable,
  type JudgedStats,
  type PopulationStat,
  sideOfPlayer,
} from '../../../insights/opponents/population';

type Stats = Record<'vpip' | 'pfr' | 'threeBet', number>;

export type StatWarning = {
  key: string;
  severity: 'warning' | 'caution' | 'info' | 'good';
  icon: 'alert' | 'info' | 'check' | 'falling' | 'rising';
  short: string;
  detail: string;
};

/**
 * What stands out in how the hero plays before the flop, good or bad. Of the rules for a figure, the first that holds, if
 * he is said to differ from the others to that side. Praise is for who plays as they do. Null where these rules can't tell whether
 * he plays well.
 */
export function analyzePreflopStats(
  { vpip, pfr, threeBet }: Stats,
  hands: number,
  measure: StyleMeasure,
): StatWarning[] | null {
  const figures = { vpip, pfr, gap: vpip - pfr, threeBet };
  const player: JudgedStats = {
    total_hands: hands,
    vpip_pct: vpip,
    vpip_opps: hands,
    pfr_pct: pfr,
    pfr_opps: hands,
    three_bet_pct: threeBet,
    three_bet_opps: measure.threeBetChances,
  };
  // With two or three players it is right to play, call and 3-bet more than these limits allow. Who is below them plays far too little.
  const isUsual = isUsualTable(measure.players);
  const rules = isUsual ? RULES : RULES.filter(({ side }) => side === 'low');
  const warnings = Object.entries(figures).flatMap(([stat, value]) => {
    const rule = rules.find(rule => rule.stat === stat && rule.when(value));
    const side = rule && sideOfPlayer(player, COLUMNS[rule.stat], measure.population);
    if (!side || ![rule.side].flat().includes(side)) return [];
    return { ...rule, detail: rule.detail(Math.round(value)) };
  });
  return isUsual || warnings.length > 0 ? warnings : null;
}

const COLUMNS: Record<Rule['stat'], PopulationStat> = {
  vpip: 'vpip_pct',
  pfr: 'pfr_pct',
  gap: 'gap',
  threeBet: 'three_bet_pct',
};

type Rule = Omit<StatWarning, 'detail'> & {
  stat: keyof Stats | 'gap';
  side: Side | Side[];
  when: (value: number) => boolean;
  detail: (value: number) => string;
};

const RULES: Rule[] = [
  {
    stat: 'vpip',
    when: value => value < 12,
    side: 'low',
    key: 'vpip_nitty',
    severity: 'warning',
    icon: 'alert',
    short: 'Very nitty preflop',
    detail: value => `VPIP ${value}% — too passive. You're folding playable hands and missing value in position.`,
  },
  {
    stat: 'vpip',
    when: value => value < 18,
    side: 'low',
    key: 'vpip_tight',
    severity: 'caution',
    icon: 'info',
    short: 'Tight preflop',
    detail: value => `VPIP ${value}% — consider widening opens from LP and defending blinds vs small sizing.`,
  },
  {
    stat: 'vpip',
    when: value => value > 35,
    side: 'high',
    key: 'vpip_very_loose',
    severity: 'warning',
    icon: 'alert',
    short: 'Very loose preflop',
    detail: value => `VPIP ${value}% — playing too many hands. Tighten offsuit hands, especially from EP and OOP.`,
  },
  {
    stat: 'vpip',
    when: value => value > 28,
    side: 'high',
    key: 'vpip_loose',
    severity: 'caution',
    icon: 'info',
    short: 'Loose VPIP',
    detail: value => `VPIP ${value}% — slightly wide. Review UTG/MP opens and blind defense range.`,
  },
  {
    stat: 'vpip',
    when: () => true,
    side: 'normal',
    key: 'vpip_ok',
    severity: 'good',
    icon: 'check',
    short: 'Healthy VPIP',
    detail: value => `VPIP ${value}% — within winning player ranges.`,
  },
  {
    stat: 'pfr',
    when: value => value < 6,
    side: 'low',
    key: 'pfr_very_low',
    severity: 'warning',
    icon: 'falling',
    short: 'Rarely raising',
    detail: value => `PFR ${value}% — too many limps/calls. Raise your value hands and strong semi-bluffs.`,
  },
  {
    stat: 'pfr',
    when: value => value < 10,
    side: 'low',
    key: 'pfr_low',
    severity: 'caution',
    icon: 'falling',
    short: 'Low PFR',
    detail: value => `PFR ${value}% — more preflop aggression would build bigger pots with your strong hands.`,
  },
  {
    stat: 'pfr',
    when: value => value > 22,
    side: 'high',
    key: 'pfr_high',
    severity: 'info',
    icon: 'rising',
    short: 'Aggressive preflop',
    detail: value => `PFR ${value}% — high preflop raising frequency. Ensure you can defend vs 3-bets.`,
  },
  {
    stat: 'gap',
    when: value => value > 14,
    side: 'high',
    key: 'gap_huge',
    severity: 'warning',
    icon: 'alert',
    short: 'Massive VPIP–PFR gap',
    detail: value => `Gap of ${value}pp — you're calling far too much preflop. Convert hands to raises or fold them.`,
  },
  {
    stat: 'gap',
    when: value => value > 10,
    side: 'high',
    key: 'gap_large',
    severity: 'caution',
    icon: 'info',
    short: 'Wide VPIP–PFR gap',
    detail: value => `Gap of ${value}pp — too call-heavy. Consider 3-betting more from blinds and IP.`,
  },
  {
    stat: 'gap',
    when: value => value <= 5,
    side: ['low', 'normal'],
    key: 'gap_solid',
    severity: 'good',
    icon: 'check',
    short: 'Tight–aggressive balance',
    detail: () => 'Low gap between VPIP and PFR — strong raise-or-fold discipline.',
  },
  {
    stat: 'threeBet',
    when: value => value < 2,
    side: 'low',
    key: 'tb_very_low',
    severity: 'warning',
    icon: 'falling',
    short: '3-bet too low',
    detail: value => `3-bet ${value}% — you're flatting too much. Add value 3-bets vs LP steals with suited broadways.`,
  },
  {
    stat: 'threeBet',
    when: value => value < 4,
    side: 'low',
    key: 'tb_low',
    severity: 'caution',
    icon: 'info',
    short: '3-bet on the low side',
    detail: value => `3-bet ${value}% — consider adding light 3-bets from BTN/SB vs wide openers.`,
  },
  {
    stat: 'threeBet',
    when: value => value > 10,
    side: 'high',
    key: 'tb_very_high',
    severity: 'caution',
    icon: 'alert',
    short: '3-bet very high',
    detail: value => `3-bet ${value}% — be mindful of 4-bet ranges. Ensure you have enough value to back it up.`,
  },
  {
    stat: 'threeBet',
    when: value => value >= 5 && value <= 8,
    side: 'normal',
    key: 'tb_ok',
    severity: 'good',
    icon: 'check',
    short: 'Strong 3-bet frequency',
    detail: value => `3-bet ${value}% — good pressure on openers.`,
  },
];
