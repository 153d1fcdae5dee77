import type { Plot } from './scales';

export type Tip = {
  title: string;
  values: { color: string; text: string }[];
  notes: string[];
};

/** What a chart says of the point at `x` and `y`: beside it, and never outside the plot. */
export function ChartTip({ plot, x, y, title, values, notes }: Tip & { plot: Plot; x: number; y: number }) {
  const beside = x <= (plot.left + plot.right) / 2 ? `${x + 7}px` : `${x - 7}px - 100%`;
  return (
    <div
      className="pointer-events-none absolute top-0 left-0 z-1 animate-[arrive_0.2s] whitespace-nowrap rounded-[10px] border border-white/8 bg-raised p-3 text-[12px] text-white leading-4 duration-400 motion-safe:transition-[translate]"
      style={{ translate: `${held(beside, 0, plot.right)} ${held(`${y}px - 50%`, 0, plot.bottom)}` }}
      aria-hidden
    >
      <p className="mb-1 font-bold">{title}</p>
      {values.map(({ color, text }) => (
        <p key={text} className="flex items-center gap-2">
          {/* On white, so that a faint colour is seen as well. */}
          <span className="size-1.5 rounded-full" style={{ background: `linear-gradient(${color}, ${color}) white` }} />
          {text}
        </p>
      ))}
      {notes.map(note => (
        <p key={note} className="min-h-4">
          {note}
        </p>
      ))}
    </div>
  );
}

/** Moves an element to a place, which may count in parts of its own size, as far as it fits between two others. */
export const held = (place: string, fromPx: number, toPx: number) => `clamp(${fromPx}px, ${place}, ${toPx}px - 100%)`;
