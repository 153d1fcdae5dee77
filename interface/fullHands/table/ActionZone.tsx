/*
 * Chooses what stands below the live table: answer buttons, a waiting sign, or the way on to the
 * next hand. The choice follows the state of the view, and the outer box has a fixed height so
 * that the table above does not move when the content changes. Answers and new hands go out
 * through the live table's own functions.
 */
import { ArrowDown, ArrowRight, LoaderCircle } from 'lucide-react';
import { COMMANDS } from '../../../bridge/commands';
import type { LiveTable } from '../../drillPlay/table/liveTable';
import { DrillActionButtons } from '../../drillSpots';
import { Button, KeyCaps } from '../../pieces';
import { answerOptions, type LiveTableView } from './liveTable.view';

type ActionZoneProps = { live: LiveTable; view: LiveTableView; isBusy: boolean; isNarrow: boolean };

/** Below the table: the answer, the wait for the opponent, and the way to the next hand. Its height is always the same. */
export const ActionZone = (props: ActionZoneProps) => (
  <div className="flex h-[170px] shrink-0 flex-col items-center max-lg:h-[184px]">
    <div className="flex h-[88px] items-center max-sm:h-32">{controlsOf(props)}</div>
  </div>
);

/**
 * The order of the checks matters: the hero's turn comes first, then any hand that is not over
 * shows the wait, and what remains is a finished hand. On a narrow screen that leaves only a
 * pointer to the recap below, because the next-hand button sits in the recap sheet there.
 */
function controlsOf({ live, view, isBusy, isNarrow }: ActionZoneProps) {
  if (view.isHeroToAct) return <DrillActionButtons {...answerOptions(view)} onSelect={live.submitHeroAction} />;
  if (!view.isOver) return <DrillWaitingIndicator terminal={view.isEnding} />;
  if (!isNarrow) return <NextHand live={live} isBusy={isBusy} />;
  return (
    <p className="type-small text-center text-text-2">
      <span className="block font-medium text-text">Hand complete</span>
      Recap <ArrowDown size={12} strokeWidth={2} className="inline" aria-hidden />
    </p>
  );
}

/**
 * The key caps come from the same command that the play view binds, so the hint follows a change
 * of keys.
 */
const NextHand = ({ live, isBusy }: { live: LiveTable; isBusy: boolean }) => (
  <div className="flex flex-col items-center gap-3">
    <NextHandButton live={live} isBusy={isBusy} className="h-11! min-w-44" />
    <p className="type-small flex items-center gap-1.5 text-text-2">
      Press <KeyCaps keys={COMMANDS.fullHand.next.keys} /> to continue
    </p>
  </div>
);

type NextHandButtonProps = { live: LiveTable; isBusy: boolean; className?: string };

/**
 * While a hand is being dealt the button is disabled, which keeps a second click from asking for
 * another one.
 */
export const NextHandButton = ({ live, isBusy, className }: NextHandButtonProps) => (
  <Button look="main" disabled={isBusy} aria-busy={isBusy} onClick={live.deal} className={className}>
    Next hand
    {isBusy ? (
      <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />
    ) : (
      <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
    )}
  </Button>
);

/**
 * The dots start 0, 150 and 300 ms late, so they move one after another. They are hidden from
 * screen readers, which get the status text instead.
 */
const DrillWaitingIndicator = ({ terminal }: { terminal: boolean }) => (
  <div role="status" className="flex flex-col items-center gap-3">
    <span className="flex gap-1.5" aria-hidden>
      {[0, 1, 2].map(place => (
        <span
          key={place}
          className="size-1.5 animate-[wait-in-turn_1s_ease-in-out_infinite] rounded-full bg-white/60"
          style={{ animationDelay: `${place * 150}ms` }}
        />
      ))}
    </span>
    <span className="type-caption text-text-2">{terminal ? 'Hand wrapping up' : 'Villain thinking'}</span>
  </div>
);
