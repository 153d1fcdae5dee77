import type { AllInAnswer } from '../../allIn/allInAnswer';
import { theSeat } from '../../seatLabels';
import { widthNeeded } from '../namedShare';
import { percentOfDeals } from './preflopRanges';
import { lastRaise, type PreflopFacts } from './preflopWorth';

/** "He's 28/24 and 3-bets like mad": on which habit of his the answer hangs. Null where nobody has raised before the player. */
export function againstOtherRaiser(facts: Omit<PreflopFacts, 'charts'>, allIn: AllInAnswer | null): string | null {
  const raiser = lastRaise(facts);
  if (!raiser || allIn) return widthNeeded(facts, allIn);
  const { bets = null, folds = null } = facts.question.hisWay ?? {};
  const isOften = folds === 'more' || folds === 'the rest' || (typeof folds === 'number' && folds > 0.5);
  // A nit folds much, but hardly what he has raised with.
  if (bets === null && isOften) return 'Who folds too much to a raise can be raised with weak hands, too.';
  if (bets === null && folds !== null)
    return 'Who hardly ever folds to a raise is raised with good hands alone: leave out the bluffs.';
  const share = `${theSeat(raiser.seat)} ${raiser.verb} **${percentOfDeals(raiser.weights)}%** of all hands`;
  return `Your answer is for one who plays so: ${share}. Go on with more hands against who does it more often, and with fewer against who does it less.`;
}
