import { bigBlindOf, useReplay } from '../../replay';
import { STREET_NAMES } from './HandTimeline';
import { decisionSentence, useHandDecisions } from './handDecision';

/** The decision that comes next, with the pot and the stack before it. */
export function DecisionStrip() {
  const hand = useReplay(({ hand }) => hand);
  const { decision } = useHandDecisions();
  if (!hand || !decision) return null;
  const entry = hand.actionScript?.[decision.index];
  const { pot, chips } = (entry && 'action' in entry && entry.action) || {};
  const amounts = [
    { label: 'pot', chips: pot },
    { label: 'stack', chips },
  ];
  return (
    <p className="flex flex-wrap items-baseline gap-x-4 text-[13px] leading-5">
      <span className="text-text-2">
        {(decision.seat || 'Villain').toUpperCase()} decision · {STREET_NAMES[decision.street]}
      </span>
      <b>{decisionSentence(decision)}</b>
      {amounts.map(({ label, chips }) =>
        Number(chips) > 0 ? (
          <span key={label} className="text-text-2">
            {label}{' '}
            <span className="font-study text-text">{Number((Number(chips) / bigBlindOf(hand)).toFixed(1))}bb</span>
          </span>
        ) : null,
      )}
    </p>
  );
}
