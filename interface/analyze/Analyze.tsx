/*
 * Lays the list of analysed hands beside the place where a hand is told or shown. Which hand is
 * shown lives in the hand flow store, not here: choosing a row changes that store, and both the
 * list and the workspace follow it. The list is read again when an analysis ends, when the live
 * hand is narrated, and at intervals while a listed hand is still under way.
 */
import { PanelLeftClose, PanelLeftOpen } from 'lucide-react';
import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { COMMANDS } from '../../bridge/commands';
import { analytics } from '../analytics';
import { useCommands } from '../commands/useCommands';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { classes } from '../look';
import { useSideListOpen } from '../look/useSideListOpen';
import { IconButton } from '../pieces/IconButton';
import { useReplay } from '../replay';
import { closeOpenedHand, useHandFlow, useShownHand } from './flow/handFlow';
import { useLiveHand } from './flow/liveHand';
import { openHand, UNDER_WAY_READ_EVERY_MS } from './flow/openHand';
import { bodyOf, isInProgress } from './flow/toldHand';
import { AnalyzedHandsList } from './list/AnalyzedHandsList';
import { useAnalyzedHands } from './list/analyzedHands';
import { NLInput } from './NLInput';

/** The hands that were analysed singly, and beside them the place to tell the next one. */
export function Analyze() {
  // Only the empty input gets the heading and the narrow centred column; any other body takes the
  // full width.
  const isWorkspace = useShownHand(hand => bodyOf(hand) !== 'input');
  const areRangesShown = useReplay(({ viewMode }) => viewMode === 'range');
  // Comes with the navigation that led here, and is null when that brought no state.
  const told = useLocation().state as { initialDescription?: string } | null;
  const list = useSideListOpen({ stepsAside: areRangesShown });
  useGlobalShortcuts();
  return (
    <div className="relative flex h-full overflow-x-clip">
      <ListColumn {...list} />
      <div className={classes('flex min-w-0 flex-1 flex-col', !isWorkspace && 'mx-auto max-w-[56rem] p-6')}>
        {!isWorkspace && (
          <header className="mb-2 text-center">
            <h1 className="type-heading">
              Analyze a hand<span className="text-accent">.</span>
            </h1>
            <p className="text-text-2">Describe any spot for instant GTO insights</p>
          </header>
        )}
        <div className="min-h-0 flex-1">
          <NLInput initialDescription={told?.initialDescription} />
        </div>
      </div>
    </div>
  );
}

/** In a narrow window the list lies over the rest, until a hand is chosen. */
function ListColumn({ isOpen, isOver, toggle }: ReturnType<typeof useSideListOpen>) {
  useCommands(COMMANDS.session, { toggleHandList: toggle });
  // Closes the list only where it covers the hand; beside it, it stays open for the next choice.
  const onSelect = () => {
    if (isOver) toggle();
  };
  // A closed list is hidden but stays mounted, so AnalyzedHands goes on reading and reporting
  // finished analyses.
  return (
    <>
      {isOpen && isOver && <Cover onPress={toggle} />}
      <aside
        aria-label="Hands"
        hidden={!isOpen}
        className={classes(
          'h-full w-[340px] shrink-0 border-line border-r',
          isOver ? 'absolute left-0 z-30 bg-ground shadow-raised' : 'relative',
        )}
      >
        <AnalyzedHands onSelect={onSelect} />
        {isOver && (
          <IconButton
            icon={PanelLeftClose}
            label="Close the hands"
            onClick={toggle}
            className="absolute top-2 right-2"
          />
        )}
      </aside>
      {!isOpen && (
        <IconButton
          icon={PanelLeftOpen}
          label="Show the hands"
          onClick={toggle}
          className="-translate-y-1/2 absolute top-1/2 left-0 z-10 h-16! w-4! rounded-l-none! border border-line-strong border-l-0 bg-raised! *:size-3"
        />
      )}
    </>
  );
}

/** Lies between the list and the hand below it. */
function Cover({ onPress }: { onPress: () => void }) {
  // Bound only while the cover is there, that is, while the list is open over the rest.
  useCommands(COMMANDS.tableCover, { close: onPress });
  return <div className="absolute inset-0 z-20 bg-black/40" onPointerDown={onPress} />;
}

/**
 * Joins the listed hands, the live hand and the hand flow for the list, and decides when the list
 * must be read again.
 */
function AnalyzedHands({ onSelect }: { onSelect: () => void }) {
  const { data: hands, hasFailed, reread } = useAnalyzedHands();
  const liveHand = useLiveHand();
  const openedId = useHandFlow(flow => flow.openedId);
  const toldId = useHandFlow(flow => flow.told.hand?._id ?? null);
  const isBusy = useHandFlow(flow => isInProgress(flow.told));
  const isAnalyzed = useHandFlow(flow => flow.told.phase === 'success');
  // Without a live hand or a stage the key becomes empty text, which is not among the two.
  const isNarrated = ['ready', 'graded'].includes(liveHand?.stage?.key ?? '');

  // Depends on the flag alone, so further changes of the told hand within the same success send
  // nothing more. The flag must fall and rise again before the next analysis is counted.
  useEffect(() => {
    if (!isAnalyzed) return;
    analytics.analyzeHand();
    analytics.nlHandAnalysisComplete();
  }, [isAnalyzed]);
  // However an analysis ends, the service lists its hand by then.
  useEffect(() => (isBusy ? () => void reread() : undefined), [isBusy, reread]);
  // Going from 'ready' to 'graded' leaves the flag true, so the list is read once for both.
  useEffect(() => {
    if (isNarrated) void reread();
  }, [isNarrated, reread]);

  // False as long as no list has been read.
  const isUnderWay = hands?.some(hand => hand.isUnderWay) ?? false;
  // Keyed on the flag rather than on the hands, so that a new list doesn't restart the timer. Once
  // a reading shows no hand under way the flag falls and the cleanup stops the timer, as it also
  // does on leaving the screen.
  useEffect(() => {
    if (!isUnderWay) return;
    const timer = setInterval(reread, UNDER_WAY_READ_EVERY_MS);
    return () => clearInterval(timer);
  }, [isUnderWay, reread]);

  // An opened hand takes precedence over the told one: with 'a' opened and 'b' told, 'a' is
  // marked. With none opened the told hand is marked, and the live hand counts as shown.
  return (
    <AnalyzedHandsList
      hands={hands}
      hasFailed={hasFailed}
      onRetry={reread}
      liveHand={liveHand}
      shownId={openedId ?? toldId}
      isLiveShown={openedId === null}
      onSelect={id => {
        // Not awaited, so a covering list closes at once and not only when the hand has been read.
        void openHand(id);
        onSelect();
      }}
      onSelectLive={() => {
        // The live hand has no id to open; it counts as shown when no hand is opened.
        closeOpenedHand();
        onSelect();
      }}
    />
  );
}
