import { useState } from 'react';
import type { ServiceHand } from '../../bridge/service';
import { Drawer } from '../../interface/pieces/Drawer';
import { createReplay, type Replay, type ReplayHand, ReplayScope } from '../../interface/replay';
import { apiClient } from '../../interface/service';
import { useStudy } from '../../interface/solves';
import { RangeFiltersPanel, RangeScreen } from '../../interface/study';
import { PokerTable } from '../../interface/table';

/** Shows the ranges of a hand that the service has studied, as it is stored once its study has come. */
export async function showRanges(replay: Replay, id: string) {
  const { data } = (await apiClient.get(`/v1/hands/${id}`)).data;
  const { _id, analysis, ...record } = data as ServiceHand;
  const hand = { ...record, id: 1000 + Number(_id), _id: String(1000 + Number(_id)), remote_id: _id, analysis };
  const { initializeWithHand, seekToDecision, setViewMode } = replay.getState();
  const shown = hand as unknown as ReplayHand;
  initializeWithHand(shown, [], shown.analysis);
  const last = analysis?.decisionPointIndices.at(-1);
  if (last) seekToDecision(last.actionIndex);
  setViewMode('range');
}

/** The hand of the replay around it on its table, and its ranges in place of it. */
export const StudiedHand = ({ hasFilters }: { hasFilters: boolean }) => (
  <div className="flex h-full">
    <div className="relative min-w-0 flex-1 p-4">
      <PokerTable fitsHeight />
      <RangeScreen />
    </div>
    {hasFilters && <Filters />}
  </div>
);

function Filters() {
  const node = useStudy(study => study.shownNode);
  const setComboFilter = useStudy(study => study.setComboFilter);
  return (
    <aside className="w-80 overflow-y-auto border-line border-l p-4">
      {node && <RangeFiltersPanel node={node} onChange={setComboFilter} />}
    </aside>
  );
}

/** Another hand over that of the page, each with a table and ranges of its own. */
export function StudiedHandDrawer({ id, hasFilters }: { id: string; hasFilters: boolean }) {
  const [isOpen, setOpen] = useState(true);
  return (
    <Drawer isOpen={isOpen} onClose={() => setOpen(false)} title="Another hand" className="w-2/3">
      <HandOfItsOwn id={id} hasFilters={hasFilters} />
    </Drawer>
  );
}

function HandOfItsOwn({ id, hasFilters }: { id: string; hasFilters: boolean }) {
  const [replay] = useState(() => {
    const made = createReplay();
    void showRanges(made, id);
    return made;
  });
  return (
    <ReplayScope replay={replay}>
      <StudiedHand hasFilters={hasFilters} />
    </ReplayScope>
  );
}
