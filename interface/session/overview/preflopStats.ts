/** In percent but for the aggression, which has bets and raises for each call. Null where he had no chance to show it. */
type Stats = { vpip: number; pfr: number; threeBet: number | null; aggression: number | null };

/**
 * `key` names the rule that held and serves as the React key in the list of warnings, so it has to
 * be unique among the rules.
 */
export type StatWarning = {
  key: string;
  severity: 'warning' | 'caution' | 'info' | 'good';
  icon: 'alert' | 'info' | 'check' | 'falling' | 'rising' | 'swords' | 'lightning';
  short: string;
  detail: string;
};

/** What stands out in how the hero plays, good or bad. Of the rules for a figure, the first that holds. */
export function analyzePreflopStats({ vpip, pfr, threeBet, aggression }: Stats): StatWarning[] {
  // The order of these fields is the order of the warnings on the page. The gap is taken from the
  // exact figures, before any rounding.
  const figures = { vpip, pfr, gap: vpip - pfr, threeBet, aggression };
  return Object.entries(figures).flatMap(([stat, value]) => {
    // Null has to be stopped here, because in a comparison it would count as 0 and set off the
    // rules for low figures. A real 0 goes through.
    const rule = value !== null && RULES.find(rule => rule.stat === stat && rule.when(value));
    if (!rule) return [];
    // Only the text is rounded, not the value that was tested: a VPIP of 11.6 falls under the rule
    // for less than 12 but reads "12%". Aggression keeps one decimal, since its limits lie less
    // than one apart.
    return { ...rule, detail: rule.detail(stat === 'aggression' ? value.toFixed(1) : String(Math.round(value))) };
  });
}

/**
 * Here `detail` is still a function of the formatted figure, which replaces the finished string of
 * `StatWarning`.
 */
type Rule = Omit<StatWarning, 'detail'> & {
  stat: keyof Stats | 'gap';
  when: (value: number) => boolean;
  detail: (value: string) => string;
};

/**
 * The order within a figure matters, with the stricter limit before the milder one. If "below 18"
 * came before "below 12", a VPIP of 8 would be called tight and the nitty rule would never be
 * reached.
 */
const RULES: Rule[] = [
  {
    stat: 'vpip',
    when: value => value < 12,
    key: 'vpip_nitty',
    severity: 'warning',
    icon: 'alert',
    short: 'Very nitty preflop',
    detail: value => `VPIP ${value}% — too passive. You're folding playable hands and missing value in position.`,
  },
  {
    stat: 'vpip',
    // Reached from 12 up to just under 18, because lower values were taken by the rule above.
    when: value => value < 18,
    key: 'vpip_tight',
    severity: 'caution',
    icon: 'info',
    short: 'Tight preflop',
    detail: value => `VPIP ${value}% — consider widening opens from LP and defending blinds vs small sizing.`,
  },
  {
    stat: 'vpip',
    when: value => value > 35,
    key: 'vpip_very_loose',
    severity: 'warning',
    icon: 'alert',
    short: 'Very loose preflop',
    detail: value => `VPIP ${value}% — playing too many hands. Tighten offsuit hands, especially from EP and OOP.`,
  },
  {
    stat: 'vpip',
    // Holds above 28 and up to 35, where the rule before it stops.
    when: value => value > 28,
    key: 'vpip_loose',
    severity: 'caution',
    icon: 'info',
    short: 'Loose VPIP',
    detail: value => `VPIP ${value}% — slightly wide. Review UTG/MP opens and blind defense range.`,
  },
  {
    stat: 'vpip',
    // Takes whatever is left, 18 to 28 with both ends included, so it has to stay the last rule
    // for VPIP. Through it VPIP always yields an entry, while the other figures can stay silent.
    when: () => true,
    key: 'vpip_ok',
    severity: 'good',
    icon: 'check',
    short: 'Healthy VPIP',
    detail: value => `VPIP ${value}% — within winning player ranges.`,
  },
  {
    stat: 'pfr',
    when: value => value < 6,
    key: 'pfr_very_low',
    severity: 'warning',
    icon: 'falling',
    short: 'Rarely raising',
    detail: value => `PFR ${value}% — too many limps/calls. Raise your value hands and strong semi-bluffs.`,
  },
  {
    stat: 'pfr',
    // From 6 up to just under 10.
    when: value => value < 10,
    key: 'pfr_low',
    severity: 'caution',
    icon: 'falling',
    short: 'Low PFR',
    detail: value => `PFR ${value}% — more preflop aggression would build bigger pots with your strong hands.`,
  },
  {
    stat: 'pfr',
    // From 10 to 22 no rule for PFR holds, and nothing is said about it.
    when: value => value > 22,
    key: 'pfr_high',
    severity: 'info',
    icon: 'rising',
    short: 'Aggressive preflop',
    detail: value => `PFR ${value}% — high preflop raising frequency. Ensure you can defend vs 3-bets.`,
  },
  {
    stat: 'gap',
    when: value => value > 14,
    key: 'gap_huge',
    severity: 'warning',
    icon: 'alert',
    short: 'Massive VPIP–PFR gap',
    detail: value => `Gap of ${value}pp — you're calling far too much preflop. Convert hands to raises or fold them.`,
  },
  {
    stat: 'gap',
    // Above 10 and up to 14: a VPIP of 36 with a PFR of 23 leaves a gap of 13 and lands here.
    when: value => value > 10,
    key: 'gap_large',
    severity: 'caution',
    icon: 'info',
    short: 'Wide VPIP–PFR gap',
    detail: value => `Gap of ${value}pp — too call-heavy. Consider 3-betting more from blinds and IP.`,
  },
  {
    stat: 'gap',
    // A gap above 5 and up to 10 gets no entry. Figures of 0 and 0 have a gap of 0 and so count as
    // solid, next to the warnings about each of them.
    when: value => value <= 5,
    key: 'gap_solid',
    severity: 'good',
    icon: 'check',
    short: 'Tight–aggressive balance',
    detail: () => 'Low gap between VPIP and PFR — strong raise-or-fold discipline.',
  },
  {
    stat: 'threeBet',
    when: value => value < 2,
    key: 'tb_very_low',
    severity: 'warning',
    icon: 'falling',
    short: '3-bet too low',
    detail: value => `3-bet ${value}% — you're flatting too much. Add value 3-bets vs LP steals with suited broadways.`,
  },
  {
    stat: 'threeBet',
    // From 2 up to just under 4.
    when: value => value < 4,
    key: 'tb_low',
    severity: 'caution',
    icon: 'info',
    short: '3-bet on the low side',
    detail: value => `3-bet ${value}% — consider adding light 3-bets from BTN/SB vs wide openers.`,
  },
  {
    stat: 'threeBet',
    when: value => value > 10,
    key: 'tb_very_high',
    severity: 'caution',
    icon: 'alert',
    short: '3-bet very high',
    detail: value => `3-bet ${value}% — be mindful of 4-bet ranges. Ensure you have enough value to back it up.`,
  },
  {
    stat: 'threeBet',
    // This has limits on both sides, so 4.5 or 9 gets neither praise nor a warning.
    when: value => value >= 5 && value <= 8,
    key: 'tb_ok',
    severity: 'good',
    icon: 'check',
    short: 'Strong 3-bet frequency',
    detail: value => `3-bet ${value}% — good pressure on openers.`,
  },
  {
    stat: 'aggression',
    when: value => value < 1.2,
    key: 'agg_passive',
    severity: 'warning',
    icon: 'falling',
    short: 'Very passive postflop',
    detail: value => `AGG ${value} — you're check-calling too much. Barrel good turns, raise for value more.`,
  },
  {
    stat: 'aggression',
    // From 1.2 up to just under 1.8.
    when: value => value < 1.8,
    key: 'agg_low',
    severity: 'caution',
    icon: 'swords',
    short: 'Postflop could use more aggression',
    detail: value => `AGG ${value} — consider c-betting more and attacking capped check ranges.`,
  },
  {
    stat: 'aggression',
    when: value => value > 3,
    key: 'agg_manic',
    severity: 'caution',
    icon: 'lightning',
    short: 'Very aggressive postflop',
    detail: value => `AGG ${value} — check your bluff-to-value ratios, especially on rivers.`,
  },
  {
    stat: 'aggression',
    // With the lower values already taken, this means 1.8 to 2.8. Between that and the limit of 3
    // above, a figure such as 2.9 passes without comment.
    when: value => value <= 2.8,
    key: 'agg_ok',
    severity: 'good',
    icon: 'check',
    short: 'Balanced aggression',
    detail: value => `AGG ${value} — solid postflop fight rate.`,
  },
];
