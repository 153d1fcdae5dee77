import { MISTAKE_ANSWERS } from '../../drills/planSignature';
import type { PlanBlock } from '../../drills/trainingPlan';
import { kindOfMistake, type MistakeKind } from '../../study/mistakeKind';
import type { ReviewedDecision } from '../hands/reviewedHand';

/** Made fewer times or more seldom, a mistake is no habit. */
const FEWEST_WRONG = 2;
const LEAST_SHARE = 1 / 3;

/** How often a kind of mistake could be made, and how often the player did the right thing. Undefined once it is no habit any more. */
export function stillWrongIn(
  kind: MistakeKind,
  decisions: readonly Pick<ReviewedDecision, 'played' | 'best' | 'allIn' | 'label'>[],
): PlanBlock['stillWrong'] {
  const { mistake } = MISTAKE_ANSWERS[kind];
  const asked = decisions
    .map(({ played, best, allIn, label }) => {
      const kinds = { played: allIn?.played ? 'all-in' : played, best: allIn?.best ? 'all-in' : best } as const;
      return { played, best, label, kinds };
    })
    .filter(({ kinds }) => kindOfMistake(mistake, kinds.best) === kind);
  const wrong = asked.filter(
    ({ kinds, label }) => label !== 'correct' && kindOfMistake(kinds.played, kinds.best) === kind,
  );
  if (wrong.length < Math.max(FEWEST_WRONG, LEAST_SHARE * asked.length)) return undefined;
  // Who raises where the solver calls has not folded.
  const isRight = ({ played, best, kinds }: (typeof asked)[number]) =>
    mistake === 'fold' ? played !== 'fold' : played === best && (mistake !== 'all-in' || kinds.played !== mistake);
  return { right: asked.filter(isRight).length, asked: asked.length };
}
