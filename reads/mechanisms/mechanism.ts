import { sumOf } from '../../insights/findings/groupBy';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import type { TraceSummary } from '../../readWorker/steps/traceSummary';
import type { Words } from '../../words/fillText';
import { type CopyPart, copyParts } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
import { AHEAD_FROM, donorFamilyNames, donorUnmadeShare } from '../decision/donors';
import { betsIn, type ReadDecision } from '../decision/readDecision';
import type { DeckCounts, LookAhead } from '../outlook/nextCards';
import { type Showdown, showdownOf } from '../outlook/showdown';
import { verdictKeyOf } from '../phrases/actions';
import { classDisplayName, isUnmade, ownDrawName, ownHandName } from '../phrases/handNames';
import { joinList } from '../phrases/lists';
import { type RoleShares, softShare } from '../range/rangeRoles';

/** One story of why a hand plays as it does. */
export type Mechanism<Id extends string = string> = {
  id: Id;
  /** The tag that says the same. Whoever reads the story needs no such tag. */
  tag?: string;
  when: (it: MechanismContext) => boolean;
  /** The plain figures behind it. */
  evidence: (it: MechanismContext) => string;
  /** Null where it says nothing to a decision of this kind, and leaves the word to the next one. */
  voice: ((it: MechanismContext) => CopyPart[]) | null;
  /** For a decision that is close. */
  close: ((it: MechanismContext) => CopyPart[]) | null;
};

/** Everything that the stories are told from. */
export type MechanismContext = ReadDecision & {
  /** What he bets with after a check, and what goes on against a bet. */
  vsStab: Continuing | null;
  vsCont: Continuing | null;
  beats: number;
  soft: number;
  deck: DeckCounts | null;
  standing: StepFacts['STANDING'] | undefined;
  price: StepFacts['PRICE'] | undefined;
  showdown: Showdown | null;
  /** How much of what bets the hand is ahead of now. Null where nobody knows. */
  ahead: number | null;
  /** "your pair of sevens" */
  heroName: string;
  /** "nut flush draw" */
  drawName: string | null;
  /** Whom the hand beats, and those of them without a pair. */
  donors: string[];
  bluffs: string[];
  unmadeShare: number | null;
  /** Whom it can hardly beat. */
  deadName: string | null;
  raiseFreq: number;
  /** The claim that stands for his answer to a raise. */
  raiseKey: 'foldraise' | 'lead';
  /** One of the wordings, always the same for the same decision. */
  say: (key: CopyKey, salt: number, slots?: Words) => CopyPart[];
};

/** Part of his range, the largest families first, and what the hand wins against it. */
type Continuing = { families: { family: string; eq: number; weight: number }[]; eq: number };

const LEAST_WEIGHT = 0.02;

export function mechanismContext(
  decision: ReadDecision,
  shares: RoleShares,
  lookAhead: LookAhead | null,
): MechanismContext {
  const { facts, hero, traces, chain, isFacing, isPruned, answer, seed } = decision;
  const { STANDING: standing, MATCHUP: matchup } = facts;
  const showdown = showdownOf(facts.SHOWDOWN_PRICE);
  const desc = standing?.desc ?? '';
  const [dead] = matchup?.dead ?? [];
  const raises = chain.policy.mix.filter(({ label }) => isFacing && verdictKeyOf(label, true) === 'raise');
  return {
    ...decision,
    vsStab: continuingIn(traces.check, betsIn),
    vsCont: continuingIn(traces.bet, ({ F: fold = 0, ...rest }) => sumOf(Object.values(rest), freq => freq)),
    beats: shares.beats,
    soft: softShare(shares),
    deck: lookAhead?.counts ?? null,
    standing,
    price: facts.PRICE,
    showdown,
    ahead: showdown?.ahead ?? standing?.vs_actual_range?.ahead ?? null,
    heroName: desc ? ownHandName(desc, hero) : 'your hand',
    drawName: ownDrawName(desc),
    donors: donorFamilyNames(matchup),
    bluffs: donorFamilyNames(matchup, isUnmade),
    unmadeShare: donorUnmadeShare(matchup),
    deadName: dead ? classDisplayName(dead[0]) : null,
    raiseFreq: sumOf(raises, ({ freq }) => freq),
    raiseKey: answer || isPruned ? 'foldraise' : 'lead',
    say: (key, salt, slots) => copyParts(key, slots, { seed, salt }),
  };
}

/** Null where next to nothing goes on. */
function continuingIn(trace: TraceSummary | null, shareOf: (actions: Record<string, number>) => number) {
  const families = (trace?.by_family ?? [])
    .flatMap(({ family, share, hero_eq: eq, actions }) =>
      share === null || eq === null ? [] : { family, eq, weight: share * shareOf(actions) },
    )
    .sort((a, b) => b.weight - a.weight);
  const weight = sumOf(families, one => one.weight);
  return weight <= LEAST_WEIGHT ? null : { families, eq: sumOf(families, one => one.weight * one.eq) / weight };
}

/** The families that the hand beats, or loses to, such as "top pair and sets". Null for none. */
export function namesIn(part: Continuing | null, which: 'ahead' | 'behind', count = 2): string | null {
  const names = (part?.families ?? [])
    .filter(({ eq, weight }) => weight >= LEAST_WEIGHT && (which === 'ahead' ? eq >= AHEAD_FROM : eq <= 0.45))
    .map(({ family }) => classDisplayName(family));
  return joinList([...new Set(names)].slice(0, count)) || null;
}
