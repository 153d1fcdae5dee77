import type { AllInAnswer } from '../../allIn/allInAnswer';
import { theSeat } from '../../seatLabels';
import { widthNeeded } from '../namedShare';
import { percentOfDeals } from './preflopRanges';
import { lastRaise, type PreflopFacts } from './preflopWorth';

/** "He's 28/24 and 3-bets like mad": on which habit of his the answer hangs. Null where nobody has raised before the player. */
export function againstOtherRaiser(facts: Omit<PreflopFacts, 'charts'>, allIn: AllInAnswer | null): string | null {
  const width = widthNeeded({ ...facts, question: { ...facts.question, subject: 'neededBluffs' } }, allIn);
  if (width) return `${width} The more often he does it, the better the call.`;
  const raiser = lastRaise(facts);
  if (!raiser || allIn) return null;
  const share = `${theSeat(raiser.seat)} ${raiser.verb} **${percentOfDeals(raiser.weights)}%** of all hands`;
  return `Your answer is for one who plays so: ${share}. Go on with more hands against who does it more often, and with fewer against who does it less.`;
}
