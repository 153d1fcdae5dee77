/*
 * Lists the key moments of a session, lets the user sort and filter them, and keeps the replay's
 * hand order in step. Highlights joins the milestones with the stored hands, derives the visible
 * moments from the choice, and passes those to the virtual list and to useNavigationOrder. So
 * sorting or filtering also changes which hand the replay goes to next. One card at a time can be
 * reached with Tab; arrow keys and the selected hand both move that place.
 */
import { Sparkles } from 'lucide-react';
import { type KeyboardEvent, useEffect, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import { takeKey } from '../../../kit/keys';
import { enterMainList, MAIN_LIST, useMainList } from '../../../kit/mainList';
import { rowByKey } from '../../../kit/rows';
import { EmptyState } from '../../../pieces/EmptyState';
import { SegmentedControl } from '../../../pieces/SegmentedControl';
import { Switch } from '../../../pieces/Switch';
import { TipArea } from '../../../pieces/TipArea';
import { VirtualList } from '../../../pieces/VirtualList';
import { getLiveStudyRow, type LiveStudy } from '../../../replay/analysis/liveStudy';
import type { ReplayHand } from '../../../replay/hand/replayHand';
import type { SessionMilestone } from '../../../replay/replayState';
import { replayStore, useReplay } from '../../../replay/replayStore';
import { type HighlightsChoice, highlightsView, type Moment, momentsOf, remoteIdOf } from './highlights.view';
import { MOMENT_HEIGHT, MomentCard } from './MomentCard';

type SessionHighlightsProps = {
  /** In the order in which they were played. */
  milestones: SessionMilestone[];
  onMilestoneClick: (milestone: SessionMilestone) => void;
  /** The hand on the table. */
  selectedHand?: ReplayHand | null;
  studySession?: (LiveStudy & { status?: { status?: string } | null }) | null;
  /** The service still reads the session. */
  isParsing?: boolean;
  /** Arrow keys lead from moment to moment. Beside a hand on the table they belong to its replay. */
  hasKeys?: boolean;
};

/** The key moments of a session, the worst first. The replay steps through their hands as they stand here. */
export function SessionHighlights(props: SessionHighlightsProps) {
  // While parsing, Highlights isn't mounted at all, so none of its hooks run and the replay's
  // order isn't touched.
  if (!props.isParsing) return <Highlights {...props} />;
  return (
    <EmptyState
      picture={<Sparkles size={20} strokeWidth={1.75} aria-hidden />}
      title="Parsing session..."
      text="Key moments will appear as hands are analyzed"
    />
  );
}

function Highlights(props: SessionHighlightsProps) {
  // A hand on the table turns the arrow keys off by default, but a caller can still set hasKeys
  // itself.
  const { milestones, onMilestoneClick, selectedHand = null, studySession = null, hasKeys = !selectedHand } = props;
  const hands = useReplay(replay => replay.hands);
  const [choice, setChoice] = useState<HighlightsChoice>({
    order: 'mistakes',
    onlyMistakes: false,
    withInaccuracies: false,
  });
  // A study that has started but has no status yet counts as running; only 'done' ends it.
  const isRunning = Boolean(studySession?.started) && studySession?.status?.status !== 'done';
  // Split in two so that a change of choice repeats only the second step. Keeping the results also
  // keeps the moment objects the same between renders, which the memoized cards depend on.
  const found = useMemo(() => momentsOf(milestones, hands), [milestones, hands]);
  const view = useMemo(() => highlightsView(found, isRunning, choice), [found, isRunning, choice]);
  const { moments, biggest } = view;
  useNavigationOrder(moments);

  // The null check comes first because many moments may have no hand, and reading _id from null
  // would throw.
  const isAboutSelected = ({ hand }: Moment) => hand !== null && hand._id === selectedHand?._id;
  const selectedKey = moments.find(isAboutSelected)?.key;
  // The one card that is reached with Tab: where the keys have come to, or the hand on the table.
  const [reachedKey, setReachedKey] = useState(selectedKey);
  // Follows a newly selected hand, but keeps the last place when the selection is cleared or its
  // card is filtered out.
  useEffect(() => {
    if (selectedKey) setReachedKey(selectedKey);
  }, [selectedKey]);
  // findIndex gives -1 when the reached card isn't in the list or none was reached. Raised to 0,
  // this makes the first card the tab stop, so the list can still be entered by keyboard.
  const stopIndex = Math.max(
    0,
    moments.findIndex(({ key }) => key === reachedKey),
  );
  useMainList(hasKeys && moments.length > 0);
  function moveByKeys(event: KeyboardEvent) {
    const next = hasKeys ? rowByKey(event.key, stopIndex, moments.length) : null;
    if (next === null) return;
    takeKey(event); // below the list there may be a replay
    // flushSync puts the new tab stop into the DOM at once. Without it, enterMainList on the next
    // line would still find the old one.
    flushSync(() => setReachedKey(moments[next]!.key));
    enterMainList();
  }

  // The choice is part of the list's key, so each change of order or filter mounts a fresh list
  // instead of keeping the old scroll position. The start and end moments never get the "Biggest"
  // badge, even if the view picks one of them.
  return (
    <div className="flex min-h-0 flex-1 flex-col">
      {view.canChoose && <Controls choice={choice} onChange={setChoice} hasInaccuracies={view.hasInaccuracies} />}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: hears its cards, which are buttons */}
      <div {...MAIN_LIST} onKeyDown={moveByKeys} className="min-h-0 flex-1">
        <TipArea className="h-full">
          <VirtualList
            key={JSON.stringify(choice)}
            label="Highlights"
            items={moments}
            keyOf={({ key }) => key}
            rowHeight={MOMENT_HEIGHT}
            activeIndex={stopIndex}
            renderRow={(moment, index) => (
              <MomentCard
                moment={moment}
                liveRow={studySession && getLiveStudyRow(studySession, remoteIdOf(moment.milestone))}
                isBiggest={moment === biggest && moment.kind !== 'start' && moment.kind !== 'end'}
                isSelected={selectedHand && isAboutSelected(moment)}
                isTabStop={index === stopIndex}
                onClick={onMilestoneClick}
              />
            )}
            className="h-full"
          />
        </TipArea>
      </div>
    </div>
  );
}

/** The replay goes from hand to hand in the order of the cards. */
function useNavigationOrder(moments: Moment[]) {
  // Joined into one string so that the effect compares by content: a new array with the same hands
  // in the same order doesn't write to the store again. Moments without a hand drop out. The ids
  // must not contain spaces, as they are split there again. The empty case is handled apart
  // because ''.split(' ') gives [''], a list with one empty id.
  const order = moments.flatMap(({ hand }) => hand?._id ?? []).join(' ');
  useEffect(() => replayStore.getState().setNavOrderHandIds(order ? order.split(' ') : []), [order]);
}

type ControlsProps = {
  choice: HighlightsChoice;
  onChange: (choice: HighlightsChoice) => void;
  hasInaccuracies: boolean;
};

/**
 * The const assertion keeps the values as literal types, so that the control's onChange yields an
 * order that fits HighlightsChoice.
 */
const ORDERS = [
  { value: 'mistakes', label: 'Worst first', hint: 'Biggest mistakes at the top' },
  { value: 'chrono', label: 'In order', hint: 'In the order they were played' },
] as const;

/**
 * Holds no state: each control sends back a full copy of the choice with one field changed. The
 * inaccuracies button shows only under "Mistakes only", but its setting survives while hidden and
 * applies again when the switch is turned back on.
 */
const Controls = ({ choice, onChange, hasInaccuracies }: ControlsProps) => (
  <div className="flex shrink-0 flex-wrap items-center gap-x-3 gap-y-1 border-line border-b px-5 py-2">
    <SegmentedControl
      label="Order"
      value={choice.order}
      onChange={order => onChange({ ...choice, order })}
      options={ORDERS}
    />
    <span title="Show only hands with a flagged decision">
      <Switch
        label="Mistakes only"
        isOn={choice.onlyMistakes}
        onChange={onlyMistakes => onChange({ ...choice, onlyMistakes })}
      />
    </span>
    {choice.onlyMistakes && hasInaccuracies && (
      <button
        type="button"
        aria-pressed={choice.withInaccuracies}
        title="Also show hands with an inaccuracy"
        onClick={() => onChange({ ...choice, withInaccuracies: !choice.withInaccuracies })}
        className="type-small h-8 rounded-control px-2 font-medium text-text-2 hover:bg-card-hover hover:text-text aria-pressed:bg-white/10 aria-pressed:text-text"
      >
        + Inaccuracies
      </button>
    )}
  </div>
);
