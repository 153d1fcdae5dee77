import type { Card } from '../../../poker/cards';
import { toneOf } from '../figures';
import type { NightHand } from './nightHands';

/** A pot that decided the night. */
export type PivotalPot = {
  handId: number;
  resultBb: number;
  spotLabel: string;
  heroCards: Card[];
  story: string;
  tone: 'good' | 'bad';
  kind: 'won' | 'cooler' | 'punt' | 'neutral';
  score: number | null;
};

const SPOT_LABELS = { won: 'Big winner', cooler: 'Cooler', punt: 'Punt', neutral: 'Key pot' };
const LARGE_BB = 20;
const MOST_POTS = 3;

/** The largest first, and none that is small for the stacks of the night. */
export function findPivotalPots(hands: NightHand[]): PivotalPot[] {
  const stacks = hands.flatMap(hand => hand.effectiveStackBb || []).sort((a, b) => a - b);
  const usualStackBb = stacks[Math.floor(stacks.length / 2)] ?? Number.POSITIVE_INFINITY;
  const leastBb = Math.min(LARGE_BB, usualStackBb / 2);
  return hands
    .filter(({ bb }) => Math.abs(bb) >= leastBb)
    .sort((a, b) => Math.abs(b.bb) - Math.abs(a.bb))
    .slice(0, MOST_POTS)
    .map(hand => {
      const { handId, bb, heroCards, headline, score } = hand;
      const kind = kindOf(hand);
      return {
        handId,
        resultBb: bb,
        spotLabel: SPOT_LABELS[kind],
        heroCards,
        tone: toneOf(bb, 1),
        kind,
        score,
        story: headline ?? `A key pot that swung the session ${bb >= 0 ? 'up' : 'down'}.`,
      };
    });
}

/** A loss that was played well is bad luck, one that was played badly is not. */
function kindOf({ bb, score, isShowdown }: NightHand): PivotalPot['kind'] {
  if (bb > 0) return 'won';
  if (score === null) return 'neutral';
  if (score >= 70 && isShowdown) return 'cooler';
  return score < 55 ? 'punt' : 'neutral';
}
