/*
 * Renders the short form of the coach's read: the street, a verdict and up to two paragraphs.
 * simpleRead works out the words from the decision alone, and an empty paragraph is left out.
 */
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { capitalized } from '../../../words/forms';
import { classes } from '../../look';
import { streetOfDecision } from '../cockpitDecision';
import { simpleRead } from './decisionRead.view';

export function SimpleRead({ decision }: { decision: DecisionSnapshot }) {
  const { verdict, first, second } = simpleRead(decision);
  // A solver object alone isn't enough: without comboStrategy the read is labelled as a note of
  // the coach.
  const isSolved = Boolean(decision.solver?.comboStrategy);
  return (
    <article className="space-y-3">
      <header>
        <p className="type-caption text-text-2">{capitalized(streetOfDecision(decision))}</p>
        <h3 className="type-heading">{verdict}</h3>
        <p className="type-small flex items-center gap-2 text-text-2">
          <span aria-hidden className={classes('size-1.5 rounded-full', isSolved ? 'bg-good' : 'bg-accent')} />
          {isSolved ? 'Solver-grounded' : 'Coach note · no solver data'}
        </p>
      </header>
      {first && <p>{first}</p>}
      {second && <p className="type-small text-text-2">{second}</p>}
    </article>
  );
}
