/*
 * Draws the streets of the hand with their actions as one wrapping line, with the marked action in
 * the accent colour. The hand and the position come from the replay store, so the line grows and
 * shrinks as the replay moves, while actionLineOf decides what is listed.
 */
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import { useReplay } from '../replay';
import { actionLineOf } from './actionLine';

type StreetActionLineProps = { decision: DecisionSnapshot; activeStreet: string };

/** How the hand came to where it stands, in one line. */
export function StreetActionLine({ decision, activeStreet }: StreetActionLineProps) {
  const hand = useReplay(state => state.hand);
  const actionIndex = useReplay(state => state.currentActionIndex);
  const rows = actionLineOf({ decision, hand, actionIndex, activeStreet });
  // Before any action is listed there is no paragraph at all, so no empty line takes up room.
  if (rows.length === 0) return null;
  return (
    <p className="flex flex-wrap gap-x-2 font-mono text-[11px] text-text-2 leading-5">
      {rows.map(({ label, items }, place) => (
        <span key={label} className="flex flex-wrap gap-x-2">
          {place > 0 && <span aria-hidden>·</span>}
          <b className="font-semibold text-text">{label}</b>
          {items.map(({ text, isMarked }, order) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: actions are only added
            <span key={order} className={isMarked ? 'text-accent' : undefined}>
              {text}
            </span>
          ))}
        </span>
      ))}
    </p>
  );
}
