import type { ReactNode } from 'react';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { renderAnalysisTool } from '../cards/renderAnalysisTool';
import { TOOL_TAG } from './toolTags';

/** Puts analyses in the place of their tags. A paragraph with anything but plain text in it stays as it is. */
export function expandAnalysisTags(content: ReactNode, snapshot: DecisionSnapshot | null | undefined): ReactNode {
  if (typeof content !== 'string' || !TOOL_TAG.test(content)) return content;
  // Text and the names of tags take turns.
  const pieces = content.split(TOOL_TAG).map((piece, place) => {
    if (place % 2 === 0) return piece;
    const card = renderAnalysisTool(piece, snapshot);
    return (
      card && (
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces don't move
        <div key={place} className="analysis my-4">
          {card}
        </div>
      )
    );
  });
  const hasSomething = pieces.some(piece => (typeof piece === 'string' ? piece.trim() : piece));
  return hasSomething ? pieces : content;
}
