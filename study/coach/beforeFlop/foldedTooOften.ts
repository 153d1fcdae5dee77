import type { AllInAnswer } from '../../allIn/allInAnswer';
import { inBb } from '../../commentRules';
import { playedChartAt, whyUnchartedAt } from '../../preflop/chartAtTable';
import { raisesBefore } from '../../preflop/table';
import { theSeat } from '../../seatLabels';
import { rangesBeyond } from '../beyondRanges';
import { percent } from '../mix';
import { BY_RANGE } from './preflopByRange';
import { foldedPercent } from './preflopRanges';
import { allFoldShare, answersToRaise, type PreflopFacts } from './preflopWorth';
import { riskOf } from './raiseRisk';

/** "How much do I have to defend, so that he doesn't always earn?" Null where nobody has raised. */
export function defenceAnswer(facts: Omit<PreflopFacts, 'charts'>, allIn: AllInAnswer | null): string | null {
  const { hand, decision, question } = facts;
  const { actionIndex } = decision;
  const raise = raisesBefore(hand, actionIndex).at(-1);
  if (question.subject !== 'defence' || !raise || allIn?.isOnlyChoice || question.holdings.length > 0) return null;
  const charts = playedChartAt(hand, actionIndex);
  const { riskBb, potBb, neededFolds } = riskOf(hand, raise.index);
  const most = percent(neededFolds);
  const risk = `The raise risks ${inBb(riskBb)} to win ${inBb(potBb)}`;
  const range = charts
    ? BY_RANGE.defence!({ ...facts, charts })
    : rangesBeyond(hand, decision, allIn, { ...question, actions: [] });
  if (raisesBefore(hand, actionIndex).length === 1)
    return [range, `${risk}, so it earns at once if everybody together folds more than **${most}** of the time.`]
      .filter(Boolean)
      .join('\n\n');
  // Who has opened is mostly the only one left to answer a 3-bet.
  const folded = charts && ` The charts fold ${foldedPercent(charts)}% of what gets there.`;
  const limit = `**You may fold up to ${most} of your hands here.** ${risk}, so if you fold more, it earns at once with any two cards.${folded ?? ''}`;
  return [limit, range].filter(Boolean).join('\n\n');
}

/** "Does the raise earn by his folds alone?" Null where nobody knows how often the others fold. */
export function foldsToOwnRaise({ hand, decision, question }: Pick<PreflopFacts, 'hand' | 'decision' | 'question'>) {
  const { action, row, actionIndex, street } = decision;
  const isPlayed = row.played !== '' && action.type === 'raise' && !action.allin && !question.size;
  if (street !== 'preflop' || !isPlayed || question.condition || question.actions.includes('all-in')) return null;
  // Who has limped or called has to fold, too, and no chart tells how often he does.
  if (whyUnchartedAt(hand, actionIndex)) return null;
  const isOpen = raisesBefore(hand, actionIndex).length === 0;
  const answers = isOpen ? null : answersToRaise(question, hand, decision);
  const folds = isOpen ? allFoldShare(hand, decision) : answers && foldedPercent(answers) / 100;
  if (!folds) return null;
  const isEnough = folds > riskOf(hand, actionIndex).neededFolds;
  const who = isOpen ? 'everybody behind you folds' : `${theSeat(answers!.seat)} folds`;
  return `By the charts ${who} **${percent(folds)}** of the time, so your raise ${isEnough ? 'earns already' : "doesn't earn"} by the folds alone.`;
}
