/*
 * Draws the decisions of a session as a grid of labelled bars, one for each row that it is given.
 */
import type { reportCardView } from './reportCard.view';

/**
 * Taken from what reportCardView returns, so a change to its rows shows up here as a type error.
 */
type Row = ReturnType<typeof reportCardView>['spread'][number];

/** How the decisions of a session stand against the solver's tree. */
export function DecisionSpread({ rows }: { rows: Row[] }) {
  // Without rows the heading goes too.
  if (rows.length === 0) return null;
  return (
    <section aria-label="Decision spread">
      <h2 className="font-semibold text-[17px]">Decision spread</h2>
      <div className="mt-4 grid gap-x-12 gap-y-5 @min-[640px]:grid-cols-2">
        {rows.map(row => (
          <DecisionSpreadBar key={row.label} {...row} />
        ))}
      </div>
    </section>
  );
}

/**
 * The label is also the key of the bar, so no two rows may share one.
 */
function DecisionSpreadBar({ label, pct, note }: Row) {
  // Text and bar use the same held figure: 130 gives "100%" and a full bar. It isn't rounded here,
  // so 33.3 would be shown with its decimal.
  const shown = Math.max(0, Math.min(100, pct));
  return (
    <div>
      <p className="flex items-baseline justify-between">
        <span className="type-caption">{label}</span>
        <b className="type-small font-semibold">{shown}%</b>
      </p>
      <div className="my-1.5 h-1 overflow-hidden rounded-full bg-white/10">
        <div
          className="h-full animate-[grow-right_0.9s_0.2s_var(--ease-calm)_backwards] rounded-full bg-accent"
          style={{ width: `${shown}%` }}
        />
      </div>
      <p className="type-small text-text-2">{note}</p>
    </div>
  );
}
