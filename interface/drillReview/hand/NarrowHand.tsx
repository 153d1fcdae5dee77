import { HeroCockpit } from '../../heroCockpit';
import { useReplay } from '../../replay';
import { studyHandKey } from '../../solves';
import { PokerTable, SeatStyleOverride } from '../../table';

/** A hand without a solution in a narrow window: the table, and below it the cockpit that follows it. */
export function NarrowHand() {
  const hand = useReplay(state => state.hand);
  const analysis = useReplay(({ analysisData }) => analysisData);
  const handId = studyHandKey(hand);
  return (
    // Holds the bar of the cockpit, which stays while the hand is scrolled.
    <div className="h-full w-full contain-layout">
      <div className="h-full overflow-y-auto">
        <div className="h-[38vh] min-h-[230px] p-2">
          <SeatStyleOverride playerStackStyle="review">
            <PokerTable showControls={false} fitsHeight forceHorizontal playerScale="compact" />
          </SeatStyleOverride>
        </div>
        <HeroCockpit
          snapshots={analysis?.snapshots}
          analysis={analysis ?? undefined}
          handId={handId === null ? null : String(handId)}
          heroPos={hand?.info?.heroPos}
          chatId={analysis?.chatId}
        />
      </div>
    </div>
  );
}
