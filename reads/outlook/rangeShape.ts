import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { copyText } from '../copy/copy';
import type { ReadDecision } from '../readDecision';

type Shape = StepFacts['RANGE_SHAPE'];

/** How many of the best hands either range has, in shares. */
export type ShapeBar = {
  heroTop: number;
  villTop: number;
  heroNut: number | null;
  villNut: number | null;
  advantage: StepFacts['RANGE_SHAPE']['advantage'];
  line: string;
};

export function buildShapeBar({ facts: { RANGE_SHAPE: shape }, played, seed }: ReadDecision): ShapeBar | null {
  if (!shape) return null;
  const { hero, villain, advantage } = shape;
  // To somebody who folds, the strength of his range is no comfort.
  if (played.play === 'fold' && advantage === 'hero') return null;
  return {
    heroTop: hero.top10_share!,
    villTop: villain.top10_share!,
    heroNut: hero.nut_share,
    villNut: villain.nut_share,
    advantage,
    line: copyText(shapeKey(shape), {}, { seed, salt: 23 }),
  };
}

/** So many more of the best hands that a whole range can bet with them behind it. */
export const isFarStronger = ({
  advantage,
  top10_diff,
  nut_diff,
}: Pick<Shape, 'advantage' | 'top10_diff' | 'nut_diff'>) =>
  advantage === 'hero' && (top10_diff >= 0.15 || (top10_diff >= 0.08 && nut_diff >= 0.05));

/** The best tenth must speak for the same side as the nuts. */
function shapeKey({ advantage, top10_diff, nut_diff }: StepFacts['RANGE_SHAPE']) {
  if (advantage === 'split') return nut_diff > 0 ? 'outlook.shape.split_hero' : 'outlook.shape.split_villain';
  const edge = advantage === 'hero' ? top10_diff : advantage === 'villain' ? -top10_diff : 0;
  if (edge < 0.06 && Math.abs(nut_diff) < 0.03) return 'outlook.shape.even';
  const hasNuts = Math.abs(nut_diff) >= 0.03;
  if (advantage === 'villain') return hasNuts ? 'outlook.shape.villain_nuts' : 'outlook.shape.villain';
  if (!isFarStronger({ advantage, top10_diff, nut_diff })) return 'outlook.shape.hero_mild';
  return hasNuts ? 'outlook.shape.hero_nuts' : 'outlook.shape.hero_strong';
}
