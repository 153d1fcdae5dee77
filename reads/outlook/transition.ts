/*
 * Sums up how the tiers of a betting range moved with the last card, and picks one of four
 * verdicts from it. Each flow is put into words first, and the shares are then added up by those
 * words.
 */
import { sumOf } from '../../figures/sums';
import { formatPct } from '../../poker/numberFormats';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { copyText } from '../copy/copy';

/** What the last card has done to the range that goes on betting. */
export type TransitionVerdict = { verdict: string; story: string; flows: TransitionFlow[] };
export type TransitionFlow = { from: string; to: string; same: boolean; share: number; shareLabel: string };

/** So much of his range has become strong. */
export const CARD_HIT = 0.15;

export function buildTransitionVerdict(fact: StepFacts['TRANSITION'] | undefined): TransitionVerdict | null {
  if (!fact || fact.top.length === 0) return null;
  const flows = fact.top.map(([key, share]): TransitionFlow => {
    // "air->draw" becomes "air" and "draws"; a tier without a word keeps its own name.
    const [from, to] = key.split('->').map(tier => TIER_WORDS[tier] ?? tier) as [string, string];
    return { from, to, same: from === to, share, shareLabel: formatPct(share)! };
  });
  const shareOf = (counts: (flow: TransitionFlow) => boolean) => sumOf(flows.filter(counts), ({ share }) => share);
  // Compares with the translated word, so it must change together with the entry for draw in
  // TIER_WORDS.
  const drawGain = shareOf(({ to, same }) => !same && to === 'draws');
  const kind =
    fact.newly_strong >= CARD_HIT
      ? 'hit'
      : drawGain >= 0.1
        ? 'draw_gain'
        : shareOf(({ same }) => same) >= 0.75
          ? 'blank'
          : 'shuffled';
  return {
    verdict: copyText(`outlook.transition.${kind}.verdict`),
    story: copyText(`outlook.transition.${kind}.story`),
    flows,
  };
}

const TIER_WORDS: Partial<Record<string, string>> = { air: 'air', draw: 'draws', pair: 'pairs', strong: 'strong' };

/** "strong hands stayed strong", "air turned into draws" */
export function transitionLabel(key: string): string {
  // "pair->strong" gives "pairs turned into strong hands"; "strong" alone could not stand as a
  // noun there.
  const [from, to] = key.split('->').map(tier => (tier === 'strong' ? 'strong hands' : (TIER_WORDS[tier] ?? tier)));
  return from === to ? `${from} stayed ${from === 'strong hands' ? 'strong' : from}` : `${from} turned into ${to}`;
}
