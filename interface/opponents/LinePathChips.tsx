/*
 * Draws the betting line inside an insight key as a row of chips with chevrons between them. A
 * pattern cuts the line out of the key, `parseLineKey` splits it into decisions, and each chip
 * shows the street and the action. The material picks the set of colour classes, and the action
 * picks the tone within it.
 */
import { ChevronRight } from 'lucide-react';
import { Fragment } from 'react';
import { VOV_ACTION } from '../../classification/dimensions';
import { parseLineKey } from '../../insights/findings/spotNames';
import { spotActionLabel, streetTagOfSpot } from './spotActionLabel';

/**
 * Finds the first run of number pairs joined by ">": a key such as "x|12:3>14:4" gives
 * "12:3>14:4".
 */
const LINE = /\d+:\d+(?:>\d+:\d+)*/;

const LOOKS = {
  dark: { chip: 'bg-white/5', quiet: 'text-text-2', fold: 'text-bad', bet: 'text-caution' },
  paper: { chip: 'bg-ink/8', quiet: 'text-ink-2', fold: 'text-stamp', bet: 'text-[#8A4B12]' },
};
type LinePathChipsProps = { insightKey: string; material?: keyof typeof LOOKS };

/** The line that an insight's key names, street by street. Draws nothing for one without. */
export function LinePathChips({ insightKey, material = 'dark' }: LinePathChipsProps) {
  const look = LOOKS[material];
  // Fold is tested first. The comparison after it relies on the ids of aggressive actions starting
  // at BET.
  const toneOf = (actionId: number) => {
    if (actionId === VOV_ACTION.FOLD) return look.fold;
    return actionId >= VOV_ACTION.BET ? look.bet : look.quiet;
  };
  const [line] = LINE.exec(insightKey) ?? [];
  if (!line) return null;
  return (
    <span className="flex flex-wrap items-center gap-1">
      {parseLineKey(line).map(({ spotTypeId, actionId }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line may have the same step twice, and never changes
        <Fragment key={place}>
          {place > 0 && <ChevronRight size={12} strokeWidth={1.75} className={look.quiet} aria-hidden />}
          <span className={`rounded px-1.5 py-0.5 text-[12px] ${look.chip}`}>
            <span className={`mr-1.5 font-mono text-[11px] uppercase ${look.quiet}`}>
              {streetTagOfSpot(spotTypeId)}
            </span>
            <span className={toneOf(actionId)}>{spotActionLabel(spotTypeId, actionId)}</span>
          </span>
        </Fragment>
      ))}
    </span>
  );
}
