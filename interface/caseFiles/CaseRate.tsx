import { classes } from '../look/classes';

/** "+12.8", "-187.4". What rounds to nothing keeps its sign. */
export const signedRate = (bbPer100: number) => (bbPer100 >= 0 ? '+' : '') + bbPer100.toFixed(1);

type CaseRateProps = { bbPer100: number; isColored?: boolean; className?: string };

/** What somebody wins, in ink: "+12.5 bb/100". */
export const CaseRate = ({ bbPer100, isColored = true, className }: CaseRateProps) => (
  <span
    className={classes(
      'font-bold tabular-nums',
      isColored && (bbPer100 >= 0 ? 'text-green-ink' : 'text-stamp'),
      className,
    )}
  >
    {signedRate(bbPer100)}
    <span className="ml-1 font-medium text-[11px] text-ink-2 uppercase tracking-[0.08em]">bb/100</span>
  </span>
);
