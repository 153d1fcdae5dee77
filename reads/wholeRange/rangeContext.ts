import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { actionKindOf, describeSizing, formatActionCode, isSizedAggression } from '../../poker/actionCodes';
import { otherSide, type SolveSide } from '../../poker/solverNode';
import {
  aggressionOf,
  answerShare,
  classifyNodeRead,
  type NodeReadClassification,
} from '../../readWorker/ranges/classifyNodeRead';
import type { NodeAction, NodeRead } from '../../readWorker/ranges/nodeRead';
import type { Response, Tier } from '../../readWorker/ranges/regionTable';
import type { ResponseRead } from '../../readWorker/ranges/responses';

/** What the texts about a whole range are told from. The hero is whoever acts. */
export type RangeReadContext = {
  read: NodeRead;
  axes: NodeReadClassification;
  /** "BTN", "BB" */
  seat: string;
  villainSeat: string;
  villActor: SolveSide;
  /** What the range does most, and what comes next. */
  lead: NodeAction;
  second: NodeAction | null;
  register: RangeRegister;
  aggro: number;
  /** The villain's answers. Null where the solve has none. */
  toCheck: Answer | null;
  toBet: Answer | null;
  heroStrong: number;
  villStrong: number;
  strongAdv: number;
  heroNut: number | null;
  villNut: number | null;
  /** A large part of the range that always does the same. */
  commitment: {
    tier: Tier;
    share: number;
    action: string;
    freq: number;
    combos: string[];
    /** The rest of the range mostly neither bets nor raises. */
    doOthersWait: boolean;
  } | null;
  /** The bet that the range makes most: "a medium bet", "Bet 3.3bb". */
  betWord: string;
  betName: string;
  /** The one whose answer is known. */
  answeredBetWord: string;
};
/** How clearly the range decides. */
export type RangeRegister = 'clear' | 'lean' | 'close';
/** How much of his range answers with a bet, or folds, and which hands these are. */
type Answer = { label: string; share: number; combos: string[] };

const MOST_REFS = 6;
/** In solver chips. */
const EVEN_GAP = 1.5;
const SMALL_GAP = 4;

export function buildRangeReadContext(read: NodeRead, seat: string, villainSeat: string): RangeReadContext {
  const axes = classifyNodeRead(read);
  const { policy, responses, fineComp, pot, actor } = read;
  const mix = policy.mix.toSorted((a, b) => b.freq - a.freq);
  const [lead, second = null] = mix as [NodeAction, NodeAction?];
  const { heroStrong, villStrong, heroNut, villNut } = axes.advantage.detail!;
  const bet = responses.find(({ kind }) => kind === 'bet');
  const betLabel = mix.find(({ label }) => isSizedAggression(label))?.label ?? bet?.label;
  const { detail: sorted, value: freq } = axes.sorting;
  return {
    read,
    axes,
    seat,
    villainSeat,
    villActor: otherSide(actor),
    lead,
    second,
    register: rangeRegister(mix),
    aggro: aggressionOf(mix),
    toCheck: answerOf(
      responses.find(({ kind }) => kind === 'check'),
      'stab',
    ),
    toBet: answerOf(bet, 'fold'),
    heroStrong,
    villStrong,
    strongAdv: roundTo(heroStrong - villStrong, 4),
    heroNut,
    villNut,
    commitment: sorted
      ? {
          ...sorted,
          freq: freq!,
          combos: fineComp.hero.flatMap(({ tier, combos }) => (tier === sorted.tier ? combos : [])),
          doOthersWait: doOthersWait(read, sorted.tier),
        }
      : null,
    betWord: betLabel ? describeSizing(betLabel, pot) : 'a bet',
    betName: betLabel ? formatActionCode(betLabel) : 'a bet',
    answeredBetWord: bet ? describeSizing(bet.label, pot) : 'a bet',
  };
}

function doOthersWait({ tierPolicy }: NodeRead, tier: Tier): boolean {
  const others = tierPolicy.filter(one => one.tier !== tier);
  const bets = sumOf(others, ({ share, mix }) => share * aggressionOf(mix));
  return bets <= 0.4 * sumOf(others, ({ share }) => share);
}

/** Without hands that mostly answer so, the heaviest ones stand for them. */
function answerOf(response: ResponseRead | undefined, answer: Response): Answer | null {
  if (!response) return null;
  const { label, sets, regions } = response;
  const refs = regions.flatMap(region => (region.tag.startsWith(`${answer}:`) ? region.refs : []));
  const combos = sets[answer]?.length ? sets[answer] : refs.slice(0, MOST_REFS);
  return { label, share: answerShare(response, answer), combos };
}

/** The most played action first. What it earns more than the best other one counts, too. */
export function rangeRegister(mix: readonly Pick<NodeAction, 'freq' | 'ev'>[]): RangeRegister {
  const [lead, ...others] = mix;
  if (!lead || lead.freq >= 0.9) return 'clear';
  const known = mix.filter(({ ev }) => ev !== null);
  const best = Math.max(...others.map(({ ev }) => ev ?? Number.NEGATIVE_INFINITY));
  const gap = known.length >= 2 ? Math.abs((lead.ev ?? 0) - best) : null;
  if (lead.freq < 0.65 || (gap !== null && gap <= EVEN_GAP)) return 'close';
  return gap !== null && gap <= SMALL_GAP ? 'lean' : 'clear';
}

/** How often the strong made hands check, and those that mostly do. Null without any, or where nobody can check. */
export function strongChecks({ read }: RangeReadContext): { share: number; combos: string[] } | null {
  const strong = read.fineComp.hero.filter(({ tier }) => tier === 'strong');
  const total = strong.reduce((sum, { share }) => sum + share, 0);
  const check = read.policy.mix.find(({ label }) => actionKindOf(label) === 'check');
  if (!check || total <= 0) return null;
  const checks = ({ act }: (typeof strong)[number]) => act[check.label] ?? 0;
  return {
    share: strong.reduce((sum, one) => sum + one.share * checks(one), 0) / total,
    combos: strong.flatMap(one => (checks(one) >= 0.5 ? one.combos : [])),
  };
}
