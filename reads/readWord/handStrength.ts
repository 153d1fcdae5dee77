import type { Card } from '../../poker/cards';
import { classifyCombo } from '../../poker/comboClass';

/** What a hand is good for, roughly. */
export type HandStrength = {
  cls: 'value' | 'marginal' | 'draw' | 'air';
  strong: boolean;
  /** A pair may draw as well. */
  draw: boolean;
};

/** Only what the player's own cards add to the board counts. */
export function classifyHeroHand(hero: readonly Card[], board: readonly Card[]): HandStrength {
  const { tier, pair, flushDraw, straightDraw, facts } = classifyCombo(hero, board);
  const strong = pair.kind === 'overpair' || (tier === 'strong' && facts.player.private);
  const draw = !strong && (flushDraw || straightDraw);
  const cls = strong ? 'value' : tier === 'pair' ? 'marginal' : draw ? 'draw' : 'air';
  return { cls, strong, draw };
}
