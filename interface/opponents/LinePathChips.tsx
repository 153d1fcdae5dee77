import { ChevronRight } from 'lucide-react';
import { Fragment } from 'react';
import { VOV_ACTION } from '../../classification/dimensions';
import { parseLineKey } from '../../insights/findings/spotNames';
import { spotActionLabel, streetTagOfSpot } from './spotActionLabel';

const LINE = /\d+:\d+(?:>\d+:\d+)*/;

function toneOf(actionId: number): string {
  if (actionId === VOV_ACTION.FOLD) return 'text-bad';
  return actionId >= VOV_ACTION.BET ? 'text-caution' : 'text-text-2';
}

/** The line that an insight's key names, street by street. Draws nothing for one without. */
export function LinePathChips({ insightKey }: { insightKey: string }) {
  const [line] = LINE.exec(insightKey) ?? [];
  if (!line) return null;
  return (
    <span className="flex flex-wrap items-center gap-1">
      {parseLineKey(line).map(({ spotTypeId, actionId }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line may have the same step twice, and never changes
        <Fragment key={place}>
          {place > 0 && <ChevronRight size={12} strokeWidth={1.75} className="text-text-3" aria-hidden />}
          <span className="rounded bg-white/5 px-1.5 py-0.5 text-[12px]">
            <span className="mr-1.5 font-mono text-[9px] text-text-2 uppercase">{streetTagOfSpot(spotTypeId)}</span>
            <span className={toneOf(actionId)}>{spotActionLabel(spotTypeId, actionId)}</span>
          </span>
        </Fragment>
      ))}
    </span>
  );
}
