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
/** Less is no pot to speak of, be it all that somebody had left. */
const TRIFLE_BB = 5;
const MOST_POTS = 3;

/** The largest first. */
export const findPivotalPots = (hands: NightHand[]): PivotalPot[] =>
  hands
    .filter(isPivotal)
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
        story: headline ?? `A key pot that swung the session ${bb >= 0 ? 'positive' : 'negative'}.`,
      };
    });

function isPivotal({ bb, effectiveStackBb }: NightHand): boolean {
  const [amountBb, stackBb] = [Math.abs(bb), effectiveStackBb ?? 0];
  return amountBb >= LARGE_BB || (amountBb >= TRIFLE_BB && stackBb > 0 && amountBb >= stackBb / 2);
}

/** A loss that was played well is bad luck, one that was played badly is not. */
function kindOf({ bb, score, isShowdown }: NightHand): PivotalPot['kind'] {
  if (bb > 0) return 'won';
  if (score === null) return 'neutral';
  if (score >= 70 && isShowdown) return 'cooler';
  return score < 55 ? 'punt' : 'neutral';
}
