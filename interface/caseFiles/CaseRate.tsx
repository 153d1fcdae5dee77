import { classes } from '../look/classes';

/** "+12.8", "-187.4". What rounds to nothing keeps its sign. */
export const signedRate = (bbPer100: number) => (bbPer100 >= 0 ? '+' : '') + bbPer100.toFixed(1);

/** What somebody wins, in ink: "+12.5 bb/100". */
export const CaseRate = ({ bbPer100, className }: { bbPer100: number; className?: string }) => (
  <span className={classes('font-bold tabular-nums', bbPer100 >= 0 ? 'text-green-ink' : 'text-stamp', className)}>
    {signedRate(bbPer100)}
    <span className="ml-1 font-medium text-[11px] text-ink-2 uppercase tracking-[0.08em]">bb/100</span>
  </span>
);
