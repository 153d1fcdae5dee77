/*
 * Draws one made-up session as a card with room, stakes, figures and result, all taken as they
 * come from the demo entry; win or loss is worked out here from the text of the result.
 */
import { TrendingDown, TrendingUp } from 'lucide-react';
import { classes } from '../../look/classes';
import { Card } from '../../pieces/Card';
import { InlineStat } from '../../pieces/InlineStat';
import { RoomBadge } from '../../sessions/RoomBadge';
import type { DemoSession } from './demoSessions';

/** A session that nobody played. */
export function DemoSessionCard({ room, name, stakes, hands, result, date, duration, vpip, pfr }: DemoSession) {
  // The sign in the text decides both icon and colour: "+32.5" rises in the good colour, "-14.2"
  // falls in the bad one. A result written without a plus would count as a loss.
  const isWin = result.startsWith('+');
  // The capital letter matters: JSX takes a lowercase tag for an HTML element instead of a
  // component held in a variable.
  const Trend = isWin ? TrendingUp : TrendingDown;
  return (
    <Card dense className="flex items-center gap-4 text-left">
      <RoomBadge room={room} className="size-10" />
      <div className="min-w-0 flex-1">
        <p className="type-small font-medium">
          {name} <span className="ml-1 font-normal text-text-2">{stakes}</span>
        </p>
        <p className="text-[12px] text-text-2 leading-[18px]">
          {date} · {hands} hands · {duration}
        </p>
        <p className="mt-1 flex gap-4">
          <InlineStat label="VPIP">{vpip}</InlineStat>
          <InlineStat label="PFR">{pfr}</InlineStat>
          <InlineStat label="Hands">{hands}</InlineStat>
        </p>
      </div>
      <p className={classes('inline-flex items-center gap-1.5 font-semibold', isWin ? 'text-good' : 'text-bad')}>
        <Trend size={16} strokeWidth={1.75} aria-hidden />
        {result} <span className="type-small font-medium text-text-2">BB</span>
      </p>
    </Card>
  );
}
