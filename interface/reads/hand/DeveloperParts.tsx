// Only the gallery shows this.
import type { ReadOutlook } from '../../../reads/outlook/buildReadOutlook';
import { classes } from '../../look';

/** The figures of a decision as they are. */
export const MathRows = ({ rows, dev }: { rows: ReadOutlook['math']; dev: boolean }) =>
  rows.length > 0 && (
    <dl className="space-y-2">
      {rows.map(({ label, val, grade, field }) => (
        <div key={label} className="type-small grid grid-cols-[1fr_auto] gap-x-4">
          <dt className="text-text-2">{label}</dt>
          <dd className={classes('font-study', grade === 'missing' && 'text-text-2')}>{val}</dd>
          {dev && <dd className="col-span-2 break-all font-mono text-[11px] text-text-2">{field}</dd>}
        </div>
      ))}
    </dl>
  );

/** How far the decision is explained, and by which steps. */
export const DevHeader = ({ dev: { gate, chain } }: { dev: ReadOutlook['dev'] }) => (
  <div className="space-y-1.5 rounded-xl bg-[#9f8fd0]/10 p-3 font-mono text-[#b9acdf] text-[11px] leading-4">
    <p>{gate}</p>
    <p className="flex flex-wrap gap-x-3">
      {chain.map(({ step, sal }) => (
        <span key={step}>
          {step} <span className="opacity-70">{sal}</span>
        </span>
      ))}
    </p>
    <p>hover a dotted claim for its evidence · tooltips gain field paths in dev</p>
  </div>
);
