/*
 * Picks which hands of the open session are listed and passes them to HandRows, or says that there
 * are none. HandsView narrows and sorts them by the filter and the order in the replay store,
 * while ReviewView keeps those whose ids the store has for review. Both build the `order` string
 * from what was asked for and not from the listed hands, so a hand that is added doesn't send the
 * list back to the top.
 */
import { useMemo } from 'react';
import { countOf } from '../../../words/forms';
import { Button } from '../../pieces/Button';
import { EmptyState } from '../../pieces/EmptyState';
import { Tabs } from '../../pieces/Tabs';
import { replayStore, useReplay } from '../../replay/replayStore';
import { useOpenSession } from '../openSession';
import { HandRows } from './HandRows';
import { handFilterTabs, listedHands } from './handList.view';

type ListViewProps = { isOpen: boolean; hasKeys: boolean };

/** All hands, or those of one kind. */
export function HandsView(props: ListViewProps) {
  const hands = useOpenSession(state => state.hands);
  const filter = useReplay(replay => replay.handFilter);
  const sort = useReplay(replay => replay.handSort);
  const { setHandFilter } = replayStore.getState();
  // Counted over all hands and not over the listed ones, so the numbers on the tabs stay the same
  // whichever tab is chosen.
  const tabs = useMemo(() => handFilterTabs(hands), [hands]);
  const listed = useMemo(() => listedHands(hands, filter, sort), [hands, filter, sort]);
  return (
    <>
      <Tabs label="Which hands" value={filter} onChange={setHandFilter} tabs={tabs} isDense className="shrink-0 px-5" />
      {listed.length === 0 ? (
        <EmptyState
          title="No hands found"
          text="Adjust your filters"
          action={filter !== 'all' && <Button onClick={() => setHandFilter('all')}>Clear filters</Button>}
        />
      ) : (
        <HandRows {...props} hands={listed} order={`${filter} ${sort}`} />
      )}
    </>
  );
}

/** The hands that something in the overview is about. */
export function ReviewView({ onLeave, ...props }: ListViewProps & { onLeave: () => void }) {
  const hands = useOpenSession(state => state.hands);
  const ids = useReplay(replay => replay.insightReviewHandIds);
  // Filtering the hands, instead of mapping the ids, keeps the order of the session and drops ids
  // that have no hand. With hands 1 to 5 and the ids [4, 2] the list is 2, 4.
  const listed = useMemo(() => hands.filter(({ id }) => ids.includes(id)), [hands, ids]);
  if (listed.length === 0) {
    return <EmptyState title="No matching hands found" action={<Button onClick={onLeave}>Back to overview</Button>} />;
  }
  return (
    <>
      <p className="type-small shrink-0 border-line border-b px-5 py-2 text-text-2">{countOf(listed.length, 'hand')}</p>
      <HandRows {...props} hands={listed} order={ids.join(' ')} />
    </>
  );
}
