/*
 * Lays out the heading above the progression chart: a line of text on the left, the signed figure
 * with its unit on the right. Wording and numbers come from readoutView; only colours and order
 * are settled here. The text is either a summary, for the whole session and for its start, or the
 * details of one played hand.
 */
import { classes } from '../../look/classes';
import { SuitSign } from '../../table/cards/SuitSign';
import type { SessionHand } from '../sessionHand';
import { type ChartMoment, type ResultUnit, readoutView } from './progressionChart.view';

type ProgressionReadoutProps = {
  values: number[];
  hands: SessionHand[];
  moments: ChartMoment[];
  /**
   * Null for the whole session, 0 for the start, n for the state after hand n, whose row is
   * hands[n - 1].
   */
  pointed: number | null;
  unit: ResultUnit;
};

/** The result in figures: of the session, or after the hand that is pointed at. */
export function ProgressionReadout({ values, hands, moments, pointed, unit }: ProgressionReadoutProps) {
  const { figure, caption, summary, played } = readoutView(values, hands, pointed, moments, unit);
  return (
    <header className="flex items-start justify-between gap-4 px-2 pt-1">
      <div className="min-w-0">
        <h3 className="font-semibold">Session Progression</h3>
        <p className="type-small flex h-5 items-center gap-2 truncate text-text-2">
          {summary}
          {played && (
            <>
              {played.cards.map(card => (
                <CardText key={card} card={card} />
              ))}
              {played.position && <span>{played.position}</span>}
              <span className={SIGN_COLORS.get(played.sign)}>{played.result}</span>
              {played.moment && <span className="truncate">· {played.moment}</span>}
            </>
          )}
        </p>
      </div>
      <div className="shrink-0 text-right">
        <p className={classes('font-semibold text-[20px] leading-6', figure.isLoss ? 'text-bad' : 'text-good')}>
          {figure.text}
          <span className="ml-1 font-medium text-[13px] text-text-2">{unit}</span>
        </p>
        <p className="text-[12px] text-text-2 leading-5">{caption}</p>
      </div>
    </header>
  );
}

/**
 * Keyed by the sign of the hand's change. A hand that changed nothing finds no entry and keeps the
 * colour of the line.
 */
const SIGN_COLORS = new Map([
  [1, 'text-good'],
  [-1, 'text-bad'],
]);

/**
 * Takes a rank and a suit of one character each: "Td" gives a T and the sign for d. A final h or
 * d, for hearts and diamonds, turns the text red.
 */
const CardText = ({ card }: { card: string }) => (
  <span className={classes('inline-flex items-center font-medium', /[hd]$/i.test(card) ? 'text-bad' : 'text-text')}>
    {card.charAt(0).toUpperCase()}
    <SuitSign suit={card.charAt(1).toLowerCase()} size={11} />
  </span>
);
