import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { copyText } from '../copy/copy';
import type { CopyKey } from '../copy/decks';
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

export function buildShapeBar({
  facts: { RANGE_SHAPE: shape },
  played,
  truths,
  isFacing,
}: ReadDecision): ShapeBar | null {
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
    line: shapeLine(shape, advantage === 'hero' ? !isFacing : truths.keepsPotSmall),
  };
}

/** What follows from it is left out where the hand plays otherwise. */
function shapeLine(shape: Shape, isAdvised: boolean): string {
  const key = shapeKey(shape);
  const advice = isAdvised ? ADVICE[key] : undefined;
  return advice ? `${copyText(key)} ${copyText(advice)}` : copyText(key);
}
const ADVICE: Partial<Record<ReturnType<typeof shapeKey>, CopyKey>> = {
  'outlook.shape.hero_strong': 'outlook.shape.hero_strong.advice',
  'outlook.shape.hero_nuts': 'outlook.shape.hero_nuts.advice',
  'outlook.shape.villain': 'outlook.shape.villain.advice',
  'outlook.shape.villain_nuts': 'outlook.shape.villain_nuts.advice',
};

/** So many more of the best hands that a whole range can bet with them behind it. */
export const isFarStronger = ({
  advantage,
  top10_diff,
  nut_diff,
}: Pick<Shape, 'advantage' | 'top10_diff' | 'nut_diff'>) =>
  advantage === 'hero' && (top10_diff >= 0.15 || (top10_diff >= 0.08 && nut_diff >= 0.05));

/** Who has more of the nuts may have fewer strong hands, so then the nuts alone are told. */
function shapeKey({ advantage, top10_diff, nut_diff }: Shape) {
  if (advantage === 'split') return nut_diff > 0 ? 'outlook.shape.split_hero' : 'outlook.shape.split_villain';
  if (Math.abs(nut_diff) >= 0.03) return `outlook.shape.${advantage}_nuts` as const;
  if ((advantage === 'hero' ? top10_diff : -top10_diff) < 0.06) return 'outlook.shape.even';
  if (advantage === 'villain') return 'outlook.shape.villain';
  return isFarStronger({ advantage, top10_diff, nut_diff }) ? 'outlook.shape.hero_strong' : 'outlook.shape.hero_mild';
}
