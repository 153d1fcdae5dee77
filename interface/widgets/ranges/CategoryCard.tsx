import type { ActionKind } from '../../../poker/actionCodes';
import { actionKind, frequencyOf } from '../decision/actionWords';
import { Bar } from '../decision/Bar';
import { tenths, whole } from '../decision/figures';
import type { categoryCardView } from './rangeComposition.view';

const KIND_COLORS: Record<ActionKind, string> = {
  raise: 'bg-caution',
  bet: 'bg-accent',
  call: 'bg-good',
  check: 'bg-white/40',
  fold: 'bg-white/20',
  'all-in': 'bg-white',
};

/** One kind of hand in a range, and what is done with it. */
export function CategoryCard({
  name,
  comboCount,
  percentOfRange,
  actions,
  hands,
  moreHands,
  draws,
}: ReturnType<typeof categoryCardView>) {
  return (
    <div className="space-y-2 text-[12px] text-text-2 leading-[18px]">
      <p>
        <b className="type-small block font-semibold text-text">{name}</b>
        {comboCount} combos · {tenths(percentOfRange)}% of range
      </p>
      {actions.length === 0 && <p>No strategy data</p>}
      <ul>
        {actions.map(action => {
          const label = action.displayName || action.action;
          const kind = actionKind(action.actionType || action.action);
          return (
            <li key={label} className="grid grid-cols-[1fr_auto_64px] items-center gap-x-2">
              <span className="truncate">{label}</span>
              <span className="text-text">{whole(frequencyOf(action))}%</span>
              <Bar pct={frequencyOf(action)} color={kind ? KIND_COLORS[kind] : 'bg-white'} className="h-1!" />
            </li>
          );
        })}
      </ul>
      {hands.length > 0 && (
        <p>
          {hands.join(' ')}
          {moreHands > 0 && ` +${moreHands}`}
        </p>
      )}
      {draws.length > 0 && (
        <p className="flex flex-wrap gap-1">
          {draws.map(draw => (
            <span key={draw} className="rounded bg-white/8 px-1.5 text-[11px]">
              {draw}
            </span>
          ))}
        </p>
      )}
    </div>
  );
}
