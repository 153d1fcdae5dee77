/*
 * Puts decisions from a JSON file to the study code and measures how often its advice stays within
 * the plays listed as right. Each hand becomes a record, whose last studied play is the decision;
 * `toldAt` then answers it, before the flop from the preflop advice, later from the likely spot. A
 * single miss fails nothing: the share of misses in a group decides.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { allInWork } from '../../../localService/solving/allIns';
import { allInSpotAt } from '../../../study/allIn/allInSpot';
import { type StudiedPlay, studiedPlays } from '../../../study/coach/spot/studiedPlays';
import { likelySpot } from '../../../study/coach/unsolved/likelySpot';
import { preflopAdvice } from '../../../study/preflopAdvice';
import { readShortHand, type ShortHand } from '../../shortHand';

/**
 * Decisions of live games and of pots that no solve knows, with every play that strong players find right. `played` has the streets, and its
 * last action stands in for the decision.
 */
type Everyday = Pick<ShortHand, 'hero' | 'cards' | 'board' | 'stacks'> & {
  played: string;
  right: string[];
  why: string;
};
const decisions: Everyday[] = JSON.parse(readFileSync(join(import.meta.dirname, 'data/decisions.json'), 'utf8'));

/** Some of them are argued about after all. */
const LEAST_RIGHT = 0.95;

test.each([
  ['before the flop', decisions.filter(({ board }) => !board)],
  ['after the flop', decisions.filter(({ board }) => board)],
])('everyday decisions %s are answered right', (_when, some) => {
  const wrong = some.flatMap(({ played, right, why, ...hand }) => {
    // "a / b" gives a flop but no turn or river, and those keys are then left out of the record.
    const [preflop = '', flop, turn, river] = played.split(' / ');
    const record = readShortHand({
      ...hand,
      preflop,
      ...(flop && { flop }),
      ...(turn && { turn }),
      ...(river && { river }),
    });
    const told = toldAt(record, studiedPlays(record, null).at(-1)!);
    // No answer is wrong too, though `every` holds for an empty list. Where only "call" is right,
    // "call or fold" misses.
    const isRight = told.length > 0 && told.every(play => right.includes(play));
    return isRight
      ? []
      : `${hand.hero} ${hand.cards} ${hand.board ?? ''} ${played}: ${told.join(' or ') || 'nothing'} in place of ${right.join(' or ')} (${why})`;
  });
  console.log([...wrong, `${some.length - wrong.length} of ${some.length} are right`].join('\n'));
  // Of 40 decisions one miss passes (0.025) and three fail (0.075). An empty group fails as well,
  // since 0 / 0 is NaN.
  expect(wrong.length / some.length).toBeLessThan(1 - LEAST_RIGHT);
});

function toldAt(record: ReturnType<typeof readShortHand>, play: StudiedPlay): readonly string[] {
  if (play.street !== 'preflop') return likelySpot(record, play)?.likely?.best ?? [];
  const spot = allInSpotAt(record, play.actionIndex);
  return preflopAdvice(record, play.actionIndex, spot && allInWork.answerAllIn(spot))?.plays ?? [];
}
