/*
 * Shows the current decision of the replayed hand as a title and a sentence, followed by the pot
 * and the stack in big blinds, or nothing without a hand or a decision.
 */
import { bigBlindOf, useReplay } from '../../replay';
import { decisionSentence, decisionTitle, useHandDecisions } from './handDecision';

/** The decision that comes next, with the pot and the stack before it. */
export function DecisionStrip() {
  const hand = useReplay(({ hand }) => hand);
  const { decision } = useHandDecisions();
  if (!hand || !decision) return null;
  const entry = hand.actionScript?.[decision.index];
  // A script entry without an action gives no amounts. Number(undefined) is NaN and fails the test
  // for > 0, so that label is simply left out.
  const { pot, chips } = (entry && 'action' in entry && entry.action) || {};
  const amounts = [
    { label: 'pot', chips: pot },
    { label: 'stack', chips },
  ];
  return (
    <p className="flex min-w-0 items-baseline gap-x-4 whitespace-nowrap text-[13px] leading-5">
      <span className="text-text-2">{decisionTitle(decision)}</span>
      <b className="min-w-0 truncate">{decisionSentence(decision)}</b>
      {amounts.map(({ label, chips }) =>
        Number(chips) > 0 ? (
          <span key={label} className="text-text-2 @max-[760px]:hidden">
            {label}{' '}
            <span className="font-study text-text">{Number((Number(chips) / bigBlindOf(hand)).toFixed(1))}bb</span>
          </span>
        ) : null,
      )}
    </p>
  );
}
