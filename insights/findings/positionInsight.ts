/*
 * Turns the rates in and out of position into one sentence about what the seat changes. The rates
 * are rounded first, then the rules are tried from top to bottom, and the first that names the
 * family and holds supplies the text. Moving a rule can therefore change the sentence even when no
 * limit changes. Many findings get none, because their family has no rule or the difference is too
 * small.
 */
import type { FindingTarget, InsightFinding } from './finding';
import { rounded } from './finding';

/**
 * The two rates and the gap are whole percentages, but which seat is higher is decided before
 * rounding. With 60.4 and 60.2 the first is higher although the gap is 0.
 */
type Split = { isHigherInPosition: boolean; ip: number; oop: number; gap: number; target: FindingTarget };

// The first rule of the family that holds has the sentence.
const RULES: { families: string[]; when: (split: Split) => boolean; text: (split: Split) => string }[] = [
  {
    families: ['overfold'],
    // Any lead in position is enough, so the next rule only sees players who fold at least as
    // often out of position.
    when: s => s.isHigherInPosition,
    text: ({ ip, oop }) =>
      `They fold ${ip}% in position where they should be defending wider — their positional advantage is wasted. OOP they fold ${oop}%, which is more forgivable`,
  },
  {
    families: ['overfold'],
    when: s => s.oop >= 75,
    text: ({ ip, oop }) =>
      `Out of position they fold ${oop}% — they can't handle pressure without position. IP they're more disciplined at ${ip}%`,
  },
  {
    families: ['callstation'],
    // Equal rates count as not higher in position, so they can pass here.
    when: s => !s.isHigherInPosition && s.oop >= 60,
    text: ({ ip, oop }) =>
      `They call ${oop}% out of position — they're bleeding chips calling without the ability to control pot size. In position they call ${ip}%, which is more defensible`,
  },
  {
    families: ['callstation'],
    when: s => s.isHigherInPosition && s.ip >= 65,
    text: ({ ip }) =>
      `Even in position they call ${ip}% instead of raising — they're a pure calling station who never puts you to a decision`,
  },
  {
    families: ['hyperaggro', 'aggressive'],
    when: s => s.isHigherInPosition,
    text: ({ ip, oop }) =>
      `Their aggression is positionally sound — ${ip}% IP vs ${oop}% OOP. Respect their IP bets more; their OOP bets are less credible`,
  },
  {
    families: ['hyperaggro', 'aggressive'],
    // Between this rule and the one before lies a silent range: 40 in position and 55 out of it
    // give no sentence.
    when: s => s.oop > s.ip && s.gap >= 20,
    text: ({ ip, oop }) =>
      `They overcompensate out of position — betting ${oop}% OOP vs ${ip}% IP. Their OOP aggression is likely lighter than it looks`,
  },
  {
    families: ['passive'],
    // Comes before the comparisons of both seats: with initiative, 30 in position and 50 out of it
    // end here, though the next rule would hold too. An unknown initiative does not pass.
    when: s => s.target.hasInitiative === true && s.ip < 40,
    text: ({ ip }) =>
      `They bet only ${ip}% in position with initiative — the ultimate missed opportunity. When they check here, probe aggressively`,
  },
  {
    families: ['passive'],
    when: s => s.ip < s.oop && s.gap >= 15,
    text: ({ ip, oop }) =>
      `They bet only ${ip}% in position — squandering positional advantage. They're actually more active OOP (${oop}%), suggesting they don't understand positional dynamics`,
  },
  {
    families: ['passive'],
    // A lead in position must reach 20 points, while 15 are enough for the opposite case above.
    when: s => s.ip > s.oop && s.gap >= 20,
    text: ({ ip, oop }) =>
      `They're positionally aware — betting ${ip}% IP vs ${oop}% OOP. Their IP checks carry more weight`,
  },
  {
    families: ['cross_fold'],
    when: s => !s.isHigherInPosition && s.oop >= 65,
    text: ({ ip, oop }) =>
      `The folding habit is concentrated out of position (${oop}% OOP vs ${ip}% IP) — pressure them relentlessly when they're OOP`,
  },
  {
    families: ['cross_fold'],
    // Here 59 percent or less in position says nothing, even if it is the higher rate.
    when: s => s.isHigherInPosition && s.ip >= 60,
    text: ({ ip }) =>
      `They even fold ${ip}% in position — this isn't just positional weakness, it's a fundamental willingness to give up pots`,
  },
];

/** A sentence about how much his seat matters. Null when there is nothing to say. */
export function positionInsight({ family, target }: InsightFinding): string | null {
  if (!target.ipOopSplit) return null;
  const { ipRate, oopRate } = target.ipOopSplit;
  // Limits are checked on the same whole numbers that the sentence shows, so 74.5 counts as 75 and
  // passes a limit of 75.
  const [ip, oop] = [ipRate, oopRate].map(rate => Number(rounded(rate, 0))) as [number, number];
  // The gap, too, comes from rounded rates: 45.4 and 59.6 become 45 and 60, which makes 15.
  const split = { isHigherInPosition: ipRate > oopRate, ip, oop, gap: Math.abs(ip - oop), target };
  const rule = RULES.find(({ families, when }) => families.includes(family) && when(split));
  return rule ? rule.text(split) : null;
}
