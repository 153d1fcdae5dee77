/*
 * Draws the line above or below the hands of a session: how many there are at the start, and the
 * signed net result at the end.
 */
import { countOf } from '../../../words/forms';
import { signedBbText } from '../../drillPlay/grading/handScore';
import { signedToneOf } from './signedTone';

/**
 * The end can't be drawn without netBb, and at the start there is none to read.
 */
type RecapSessionMarkerProps = { hands: number } & ({ kind: 'start' } | { kind: 'end'; netBb: number });

/** Where the list of a session begins and ends. */
export function RecapSessionMarker(props: RecapSessionMarkerProps) {
  const hands = countOf(props.hands, 'hand');
  // TypeScript narrows props through this constant, which is what allows props.netBb where it is
  // false. That holds only while props is never reassigned.
  const isStart = props.kind === 'start';
  const title = isStart ? 'Session Start' : 'Session End';
  const result = isStart ? hands : signedBbText(props.netBb);
  return (
    <div className="type-small px-4 py-3">
      <p className="flex items-baseline justify-between gap-3">
        <span className="type-caption text-text-2">{title}</span>
        <span className="font-semibold" style={isStart ? undefined : { color: signedToneOf(props.netBb) }}>
          {result}
        </span>
      </p>
      <p className="text-text-2">
        {isStart ? `Starting stack: ${hands} to play` : `Final result: ${result} over ${hands}`}
      </p>
    </div>
  );
}
