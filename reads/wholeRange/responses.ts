import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { formatPctShort as pct } from '../../poker/numberFormats';
import { otherSide } from '../../poker/solverNode';
import { answerShare } from '../../readWorker/ranges/classifyNodeRead';
import type { NodeRead } from '../../readWorker/ranges/nodeRead';
import type { Response, Tier } from '../../readWorker/ranges/regionTable';
import type { ResponseRead } from '../../readWorker/ranges/responses';
import { copyText } from '../copy/copy';
import type { HandRefs } from './handRefs';
import { RANGE_TIER_FILLS, RANGE_TIERS, TIER_LABELS } from './tiers';

/** What can be answered to a bet, and to a check. */
export const RESPONSE_ACTIONS = {
  bet: ['raise', 'call', 'fold'],
  check: ['stab', 'checkback'],
} as const satisfies Record<ResponseRead['kind'], readonly Response[]>;
type ResponseAction = (typeof RESPONSE_ACTIONS)[ResponseRead['kind']][number];
type ResponseShares = Partial<Record<ResponseAction, number>>;

export const responseVerb = (action: ResponseAction) => copyText(`range.response.verb.${action}`);

/** "He mostly continues." and "continues 72%" */
export function responseHeadline(response: Pick<ResponseRead, 'kind' | 'regions'>): { head: string; aside: string } {
  if (response.kind === 'check') {
    const stab = answerShare(response, 'stab');
    const [, band] = STAB_BANDS.find(([least]) => stab >= least)!;
    return {
      head: copyText(`range.response.headline.check.${band}`),
      aside: copyText('range.response.aside.check', { pct: pct(stab) }),
    };
  }
  const [fold, raise] = [answerShare(response, 'fold'), answerShare(response, 'raise')];
  const [, band] = raise >= 0.2 ? ([0, 'raises'] as const) : FOLD_BANDS.find(([least]) => fold >= least)!;
  return {
    head: copyText(`range.response.headline.bet.${band}`),
    aside: copyText('range.response.aside.bet', { pct: pct(1 - fold) }),
  };
}

const STAB_BANDS = [
  [0.7, 'almost_always'],
  [0.55, 'more_often'],
  [0.4, 'half'],
  [0.25, 'some'],
  [0, 'rarely'],
] as const;
const FOLD_BANDS = [
  [0.6, 'folds_most'],
  [0.4, 'folds_half'],
  [0.2, 'continues'],
  [0, 'holds'],
] as const;
const PHRASE_BANDS = [
  [0.97, 'always'],
  [0.7, 'usually'],
  [0.45, 'half'],
  [0.2, 'sometimes'],
  [0, 'rarely'],
] as const;

/** "usually folds, sometimes calls". Empty where nothing is known. */
export function responsePhrase(shares: ResponseShares, kind: ResponseRead['kind']): string {
  const [top, second] = RESPONSE_ACTIONS[kind]
    .flatMap(action => (shares[action] === undefined ? [] : { action, share: shares[action] }))
    .sort((a, b) => b.share - a.share);
  if (!top) return '';
  const [, band] = PHRASE_BANDS.find(([least]) => top.share >= least)!;
  const first = copyText(`range.response.phrase.${band}`, { verbs: responseVerb(top.action) });
  if (!second || second.share < 0.25 || second.share >= 0.45) return first;
  return copyText('range.response.phrase.second', { first, verbs: responseVerb(second.action) });
}

/** What a part of his range answers. */
export type TierResponse = {
  tier: Tier;
  label: string;
  fill: string;
  /** Of his range. */
  share: number;
  answers: { action: ResponseAction; verb: string; share: number; fill: string }[];
  phrase: string;
  refs: HandRefs;
};

export function tierResponses(
  { boardMap, actor }: Pick<NodeRead, 'boardMap' | 'actor'>,
  { categories, kind, label: responseAction }: ResponseRead,
): TierResponse[] {
  const villain = otherSide(actor);
  const byTier = groupBy(categories, ({ tier }) => tier);
  return RANGE_TIERS.flatMap(tier => {
    const share = boardMap[villain].tiers[tier]?.share ?? 0;
    const own = byTier.get(tier) ?? [];
    if (share <= 0.002) return [];
    const total = sumOf(own, one => one.share) || 1;
    const shares: ResponseShares = Object.fromEntries(
      own.length > 0
        ? RESPONSE_ACTIONS[kind].map(action => [action, sumOf(own, one => one.share * (one.act[action] ?? 0)) / total])
        : [],
    );
    const fill = RANGE_TIER_FILLS[tier];
    const label = TIER_LABELS[tier];
    return {
      tier,
      label,
      fill,
      share,
      answers: RESPONSE_ACTIONS[kind].flatMap(action => {
        const answer = shares[action] ?? 0;
        if (answer <= 0.005) return [];
        return { action, verb: responseVerb(action), share: answer, fill: responseActionColor(action, fill) };
      }),
      phrase: responsePhrase(shares, kind),
      refs: { actor: villain, combos: own.flatMap(({ combos }) => combos), color: fill, label, responseAction },
    };
  });
}

export function responseActionColor(action: ResponseAction, fill: string): string {
  if (action === 'raise') return '#C4604E';
  return action === 'fold' || action === 'checkback' ? 'rgba(255,255,255,0.2)' : fill;
}

/** Where to begin: what the range does most and he answers. */
export function firstResponse({ policy, responses }: Pick<NodeRead, 'policy' | 'responses'>): number {
  const places = policy.mix
    .toSorted((a, b) => b.freq - a.freq)
    .map(({ label }) => responses.findIndex(response => response.label === label));
  return places.find(place => place >= 0) ?? 0;
}
