import { type ArchetypeCard, archetypeTopLines, NO_DIFFERENCE } from './archetypeTables';
import archetypeReads from './data/archetypeReads.json';

/** Where a kind of player differs most from the others. Rates are percentages. */
export type ArchetypeReadSet = {
  /** How much more often it folds than the others, in points. */
  baseline_lean: number;
  /** The greatest difference first. */
  reads: ArchetypeRead[];
  size: { sensitive: boolean; insight: string } | null;
};

export type ArchetypeRead = {
  /** The flops, as in "A/K-high two-tone". */
  title: string;
  /** The bet that is answered, and the pot, as in "vs a flop c-bet · 3-bet pot". */
  context: string;
  fold: number;
  /** How much more often than the others, in points. */
  delta: number;
  conf: 'med' | 'low';
};

const ARCHETYPE_READS = new Map(Object.entries(archetypeReads as Record<string, ArchetypeReadSet>));

export const archetypeReadsOf = (archetype: string) => ARCHETYPE_READS.get(archetype) ?? null;

/** Who folds so many points more than the others folds more, less or alike. */
const sideOf = (lean: number) => (Math.abs(lean) < NO_DIFFERENCE ? 'alike' : lean > 0 ? 'more' : 'less');

const LEAN_WORDS = {
  more: 'Folds more than the field overall',
  alike: 'Folds like the field overall',
  less: 'Calls wider than the field overall',
};
export const leanWords = (lean: number) => LEAN_WORDS[sideOf(lean)];

/** A bluff pays when so many fold: a bet of half the pot, or a raise, which costs more. */
const BLUFF_PAYS_FROM_PCT = { bet: 33, raise: 43 };

/** The bets that are answered, and what to do where they are folded to more than by others. */
const ANSWERED_BETS = new Map([
  ['flop c-bet', { headline: 'C-bet more often', verb: 'c-bet' }],
  ['turn barrel', { headline: 'Barrel more often', verb: 'barrel' }],
  ['river barrel', { headline: 'Fire the river', verb: 'barrel' }],
  ['donk lead', { headline: 'Lead more often', verb: 'lead' }],
  ['check-raise', { headline: 'Check-raise more often', verb: 'check-raise' }],
]);

/** "check-raise" */
const betOf = ({ context }: ArchetypeRead) => /vs a (.+) ·/.exec(context)![1]!;
const kindOf = (read: ArchetypeRead) => (betOf(read) === 'check-raise' ? 'raise' : 'bet');
const isBluffCalled = (read: ArchetypeRead) => read.fold < BLUFF_PAYS_FROM_PCT[kindOf(read)];

/** What to do in such a spot, and why. */
export function readAction(read: ArchetypeRead): { headline: string; reason: string } {
  const { headline, verb } = ANSWERED_BETS.get(betOf(read))!;
  if (read.delta > 0) return { headline, reason: `A clean spot to ${verb}.` };
  return isBluffCalled(read)
    ? { headline: `Value-${kindOf(read)}, skip the bluff`, reason: 'Value gets paid, bluffs die.' }
    : { headline: `Value-${kindOf(read)} thinner`, reason: 'Value gets paid more often than by others.' };
}

const MOST_ADVICE = 4;

/** How to play against this kind of player, in a few lines. */
export function archetypePlaybook({ name, pack }: Pick<ArchetypeCard, 'name' | 'pack'>): string[] {
  const known = archetypeReadsOf(name);
  const { fold_to_cbet_flop: foldToBet, af, three_bet: threeBet } = pack.style;
  const { fold_to_steal: foldToSteal } = pack.preflop;
  const lead = known?.reads[0];
  const side = sideOf(known?.baseline_lean ?? archetypeTopLines(name)[0]?.delta ?? 0);
  const advice: (string | undefined)[] = [];

  if (side === 'more') advice.push(`Attack their folds, ${foldToBet}% fold to flop c-bets`);
  if (side === 'less') {
    const isCalled = foldToBet !== null && foldToBet < BLUFF_PAYS_FROM_PCT.bet;
    advice.push(
      isCalled
        ? `Stop bluffing, they fold only ${foldToBet}% to flop bets`
        : 'Bluff less after the flop, they call wider than the field',
      'Value-bet every made hand, even thin',
    );
  }
  if (af !== null && af >= 2.2) advice.push(`Respect sustained aggression (AF ${af})`);
  advice.push(lead ? leadAdvice(lead) : pack.leaks[0]?.exploit);
  if (foldToSteal !== null && foldToSteal >= 75) advice.push(`Steal their blinds, ${foldToSteal}% fold to steals`);
  else if (threeBet !== null && threeBet >= 9) advice.push(`Open fewer hands into their ${threeBet}% 3-bet`);
  return advice.filter(line => line !== undefined).slice(0, MOST_ADVICE);
}

function leadAdvice(lead: ArchetypeRead) {
  const { title, fold, delta } = lead;
  const folds = `${fold}% fold to a ${betOf(lead)}`;
  return delta > 0
    ? `Pressure ${title}: ${folds}, +${delta} vs field`
    : `Value ${title}${isBluffCalled(lead) ? ', skip the bluff' : ''}: only ${folds}`;
}
