import type { ArchetypeCard } from './archetypeTables';
import archetypeReads from './data/archetypeReads.json';

/** Where a kind of player differs most from the others. Rates are percentages. */
export type ArchetypeReadSet = {
  /** How much more often it folds than the others, in points. */
  baseline_lean: number;
  /** Apart from the lean: "sticky" calls too much where it differs most, however it folds on the whole. */
  nature: 'disciplined' | 'sticky';
  /** The greatest difference first. */
  reads: ArchetypeRead[];
  size: { sensitive: boolean; insight: string } | null;
};

/** "stick" calls too much there, "attack" folds too much. */
export type ArchetypeRead = {
  kind: 'attack' | 'stick';
  /** The flops, as in "A/K-high two-tone". */
  title: string;
  context: string;
  street: string;
  fold: number;
  delta: number;
  conf: 'med' | 'low';
  insight: string;
};

const ARCHETYPE_READS = new Map(Object.entries(archetypeReads as Record<string, ArchetypeReadSet>));

export const archetypeReadsOf = (archetype: string) => ARCHETYPE_READS.get(archetype) ?? null;

const STREET_HEADLINES = new Map([
  ['flop', 'C-bet more often'],
  ['turn', 'Barrel more often'],
  ['river', 'Fire the river'],
]);

/** What to do in such a spot. */
export function readActionHeadline({ kind, street, context }: Pick<ArchetypeRead, 'kind' | 'street' | 'context'>) {
  if (kind === 'stick') return 'Value-bet, skip the bluff';
  // Who folds to check-raises can't be barrelled: he has bet himself.
  if (context.startsWith('vs a check-raise')) return 'Check-raise more often';
  return STREET_HEADLINES.get(street) ?? 'Apply pressure';
}

const MOST_ADVICE = 4;

/** How to play against this kind of player, in a few lines. */
export function archetypePlaybook({ name, pack }: Pick<ArchetypeCard, 'name' | 'pack'>): string[] {
  const known = archetypeReadsOf(name);
  const { fold_to_cbet_flop: foldToBet, af, three_bet: threeBet } = pack.style;
  const { fold_to_steal: foldToSteal } = pack.preflop;
  const lead = known?.reads[0];
  const advice: (string | undefined)[] = [];

  if (known?.nature === 'sticky') {
    advice.push(`Stop bluffing, they fold only ${foldToBet}% to flop bets`, 'Value-bet every made hand, even thin');
  }
  if (af !== null && af >= 2.2) advice.push(`Respect sustained aggression (AF ${af})`);
  advice.push(lead ? leadAdvice(lead) : pack.leaks[0]?.exploit);
  if (foldToSteal !== null && foldToSteal >= 75) advice.push(`Steal their blinds, ${foldToSteal}% fold to steals`);
  else if (threeBet !== null && threeBet >= 9) advice.push(`Tighten up vs their ${threeBet}% 3-bet`);
  return advice.filter(line => line !== undefined).slice(0, MOST_ADVICE);
}

const leadAdvice = ({ kind, title, fold, delta }: ArchetypeRead) =>
  kind === 'attack'
    ? `Pressure ${title}: ${fold}% fold, +${delta} vs field`
    : `Value ${title}, skip the bluff: only ${fold}% fold`;
