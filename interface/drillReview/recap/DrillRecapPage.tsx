/*
 * Lays out a finished session: the report fills the pane, an opened hand is drawn over it, and a
 * wide window has the list of hands at the left. The id of the open hand is the state that list,
 * report and detail share, and its entry and neighbours are worked out from it at each render.
 * Hands that were read stay in a map while the page is mounted, so one that is opened again can be
 * shown at once. Split keeps the width of the list.
 */
import { ArrowLeft } from 'lucide-react';
import { type ReactNode, useCallback, useMemo, useRef, useState } from 'react';
import { useSize } from '../../look';
import { useMediaQuery } from '../../look/useMediaQuery';
import { Button } from '../../pieces';
import { WidthHandle } from '../../pieces/WidthHandle';
import type { ReadHands } from '../hand/useDrilledHand';
import { conceptLabelOf, type JourneyEntry, journeyEntriesOf } from '../journey';
import { DrillReportCard, type DrillReportCardProps } from '../report/DrillReportCard';
import { RecapHandDetail } from './RecapHandDetail';
import { RecapHandList } from './RecapHandList';

/**
 * The page opens hands itself, so its caller can't pass onHandOpen.
 */
type DrillRecapPageProps = Omit<DrillReportCardProps, 'onHandOpen'> & { onBack: () => void };

/** In pixels. */
const LEAST_RAIL = 260;
/**
 * Gives way to the least rail: in a window under 780px the list still gets its 260, and the pane
 * what is left.
 */
const LEAST_PANE = 520;
const FIRST_SHARE = 0.21;

/** A session that has ended: its hands, and beside them its report or one of them. */
export function DrillRecapPage({ onBack, ...report }: DrillRecapPageProps) {
  // The same props go on to the report whole; these three are what the page itself needs of them.
  const { tables, tableOrder, config } = report;
  const journey = useMemo(() => journeyEntriesOf({ tables, tableOrder }), [tables, tableOrder]);
  const isWide = useMediaQuery('(min-width: 1024px)');
  const [openId, setOpenId] = useState<string | null>(null);
  // Made once and then changed in place. The effect in useDrilledHand depends on this map, so a
  // new one would run it again and forget the hands read so far.
  const [readHands] = useState<ReadHands>(() => new Map());
  // Ignores an entry without an id. Its identity stays the same, which lets the memoized cards of
  // the list skip drawing.
  const openHand = useCallback(({ handId }: JourneyEntry) => handId && setOpenId(handId), []);
  // It is -1 when nothing is open and also when the id isn't in the journey. The entry is then
  // undefined, and the report shows alone.
  const index = openId === null ? -1 : journey.findIndex(({ handId }) => handId === openId);
  const entry = journey[index];
  // Past either end there is no entry and nothing happens. The keys of the detail rely on this,
  // since they call it even where the buttons are disabled.
  const goTo = (place: number) => journey[place] && openHand(journey[place]);
  const conceptLabel = conceptLabelOf(config);

  return (
    <Split
      list={
        isWide && (
          <RecapHandList
            journeyEntries={journey}
            activeHandId={entry?.handId ?? null}
            onHandClick={openHand}
            onBack={onBack}
            conceptLabel={conceptLabel}
          />
        )
      }
    >
      {/* Below an open hand the report stays where it was read. */}
      <div inert={entry !== undefined} className="h-full overflow-y-auto">
        {!isWide && (
          <header className="flex h-12 items-center gap-2 border-line border-b px-3">
            <Button look="quiet" icon={ArrowLeft} onClick={onBack} className="h-8! shrink-0 px-2!">
              Back to drills
            </Button>
            <span className="type-small min-w-0 truncate text-text-2">{conceptLabel}</span>
          </header>
        )}
        <DrillReportCard {...report} onHandOpen={openHand} />
      </div>
      {entry && (
        <RecapHandDetail
          activeEntry={entry}
          activeIndex={index}
          total={journey.length}
          readHands={readHands}
          onClose={() => setOpenId(null)}
          onPrev={() => goTo(index - 1)}
          onNext={() => goTo(index + 1)}
        />
      )}
    </Split>
  );
}

/** The list of hands, where the window has room for it, beside what is open. */
function Split({ list, children }: { list: ReactNode; children: ReactNode }) {
  const split = useRef<HTMLDivElement>(null);
  const { widthPx: wholePx } = useSize(split);
  // A share and not pixels, so the list keeps its proportion when the window changes its width.
  const [share, setShare] = useState(FIRST_SHARE);
  // At 1400px the list may take up to 880. At 700px only 180 would remain, so the limit rises to
  // 260 and never falls below the minimum.
  const maxPx = Math.max(LEAST_RAIL, wholePx - LEAST_PANE);
  // The first share gives 294px of 1400. Of 1100 it would be 231, which is raised to 260.
  const pxOf = (part: number) => Math.min(maxPx, Math.max(LEAST_RAIL, Math.round(part * wholePx)));
  return (
    <div ref={split} className="flex h-full">
      {list && (
        <aside aria-label="Hands" className="relative shrink-0 border-line border-r" style={{ width: pxOf(share) }}>
          {list}
          <WidthHandle
            label="Resize the hand list"
            widthPx={pxOf(share)}
            minPx={LEAST_RAIL}
            maxPx={maxPx}
            defaultPx={pxOf(FIRST_SHARE)}
            onChange={px => setShare(px / wholePx)}
          />
        </aside>
      )}
      <div className="relative min-w-0 flex-1">{children}</div>
    </div>
  );
}
