/*
 * Sums up a spot in one wrapping line: the hero's cards, the board on request, the seats, and at
 * the right the pot type, street, stack and pot. Missing fields are mostly covered by defaults, so
 * a sparse spot still gives a full line.
 */
import { amountText } from '../../../drills/actionTexts';
import type { DrillSpot } from '../../../drills/drillSpot';
import { startStackOf } from '../../../drills/seats';
import { classes } from '../../look';
import { CardText } from './CardText';
import { displaySeat } from './spotStory.view';
import { heroCardsOf, POT_TYPE_COLORS, potTypeOf } from './spotSummary';

type SpotSummaryBarProps = { spot: DrillSpot | null; showBoard?: boolean; className?: string };

/** The spot in one line, where there is no room for more. */
export function SpotSummaryBar({ spot, showBoard = false, className }: SpotSummaryBarProps) {
  // With no spot there is no bar at all, not an empty one.
  if (!spot) return null;
  // These defaults replace undefined but not null. That matters for the villain: null leaves out
  // the whole "v" part, while undefined shows the word Villain.
  const { heroPosition = 'Hero', villainPosition, heroPositionRelative, street = 'FLOP', board = [] } = spot;
  // Used both as the label and as the key to its colour, so the two can't drift apart.
  const potType = potTypeOf(spot);
  return (
    <div className={classes('type-small flex flex-wrap items-center gap-x-4 gap-y-0.5', className)}>
      <span className="flex gap-1.5">
        {heroCardsOf(spot).map(card => (
          <CardText key={card} card={card} />
        ))}
      </span>
      {showBoard && board.length > 0 && (
        <span className="flex gap-1.5 border-line-strong border-l pl-4">
          {board.map(card => (
            <CardText key={card} card={card} />
          ))}
        </span>
      )}
      <span className="font-medium">
        {displaySeat(heroPosition)}
        {villainPosition !== null && (
          <span className="text-text-2">
            {' v '}
            <span className="text-text">{displaySeat(villainPosition ?? 'Villain')}</span>
            {heroPositionRelative === 'ip' ? ' IP' : ' OOP'}
          </span>
        )}
      </span>
      <span className="ml-auto flex gap-3 text-text-2">
        <span className={POT_TYPE_COLORS[potType]}>{potType}</span>
        <span>{street}</span>
        <span>{Math.round(startStackOf(spot))}bb</span>
        <span className="text-text">Pot {amountText(spot.potBB ?? 6.5)}</span>
      </span>
    </div>
  );
}
