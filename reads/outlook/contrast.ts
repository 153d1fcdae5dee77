/*
 * Compares the player's hand with a partner hand that the solver treats differently, and puts the
 * contrast into words. buildSuitTwin makes the card for two hands of the same ranks, while
 * visibleDifference and actionVerb also serve the evidence text on the closest flip. A null
 * difference means that only the suits can be named.
 */
import { type ActionKind, actionKindOf } from '../../poker/actionCodes';
import { formatPct } from '../../poker/numberFormats';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { copyText } from '../copy/copy';
import { singleHandName } from '../phrases/handNames';
import type { ReadDecision } from '../readDecision';

type Contrast = StepFacts['CONTRAST'];

/** The same ranks in other suits, which the solver plays another way, or much more or less often. */
export type SuitTwin = { hero: TwinHand; twin: TwinHand; flip: boolean; diff: string };
type TwinHand = { combo: string; verb: string; freqLabel: string };

const TWIN_VERBS: Record<ActionKind, string> = {
  check: 'Check',
  call: 'Call',
  fold: 'Fold',
  'all-in': 'All-in',
  raise: 'Raise',
  bet: 'Bet',
};

export function buildSuitTwin({ facts: { CONTRAST: contrast }, chain, isApprox }: ReadDecision): SuitTwin | null {
  // An approximate match gets no card, even if the contrast is there.
  if (!contrast?.same_rank_variant || isApprox) return null;
  const { hero_top, partner_top, partner } = contrast;
  const handOf = (combo: string, [code, freq]: Contrast['hero_top']) => ({
    combo,
    verb: TWIN_VERBS[actionKindOf(code)],
    freqLabel: formatPct(freq)!,
  });
  const [hero, twin] = [handOf(chain.combo, hero_top), handOf(partner, partner_top)];
  // Compares verbs, not codes, so two sizes of bet are no flip. Those need frequencies at least
  // 0.25 apart: 0.90 against 0.60 is kept, 0.90 against 0.75 dropped.
  const flip = hero.verb !== twin.verb;
  if (!flip && Math.abs(hero_top[1] - partner_top[1]) < 0.25) return null;
  return { hero, twin, flip, diff: twinDifference(contrast) };
}

function twinDifference(contrast: Contrast): string {
  const difference = visibleDifference(contrast);
  if (!difference) return copyText('outlook.suit_twin_diff.suits_only');
  const { hero, partner, isDraw } = difference;
  return isDraw
    ? copyText('outlook.suit_twin_diff.draw_route_named', { route: `${hero} against ${partner}` })
    : copyText('outlook.suit_twin_diff.class_pair', { hero, partner });
}

/** What the two hands are, or what they draw to. Null where only their suits differ. */
export function visibleDifference({ visible_difference: difference, difference_kind: kind }: Contrast) {
  // Expects "x vs y", with or without the prefix: "draw routes: a+b vs c" gives "a and b" and "c".
  // Without " vs " the partner is undefined and the result null.
  const [hero, partner] = difference.replace(/^draw routes: /, '').split(' vs ');
  if (kind === 'other' || !hero || !partner) return null;
  const isDraw = kind === 'draw_routes';
  const wordsOf = (key: string) => (isDraw ? key.replaceAll('+', ' and ') : singleHandName(key));
  return { hero: wordsOf(hero), partner: wordsOf(partner), isDraw };
}

/** "bet", "jam", against a bet "shove" */
export function actionVerb([code]: Contrast['hero_top'], isFacing: boolean): string {
  const kind = actionKindOf(code);
  return kind === 'all-in' ? (isFacing ? 'shove' : 'jam') : kind;
}
