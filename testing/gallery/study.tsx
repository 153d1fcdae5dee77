import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import type { ServiceHand } from '../../bridge/service';
import { apiClient, outside } from '../../interface/service';
import { RangeFiltersPanel, StudyDecisionPanel, studyHandKey, studyStore, useStudy } from '../../interface/study';
import { nodeAt } from '../../interface/study/solves';
import { type ReplayHand, replayStore, useReplay } from '../../interface/table';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import '../../interface/look/fonts';
import './gallery.css';

/**
 * Any hand that a local service has studied: `/study.html?service=http://127.0.0.1:4000&token=...&hand=1`. The service answers
 * our own page alone, so open it as the tests do. `&filters` lays the filters beside it.
 */
const wanted = new URLSearchParams(location.search);
outside.serviceUrl = wanted.get('service') ?? '';
const getToken = async () => ({ success: true, token: wanted.get('token') });
const db = { getPreference: async () => null, setPreference: async () => {} };
Object.assign(window, {
  ostelvan: { platform: { isMac: false }, auth: { getToken }, db },
  replayStore,
  studyStore,
  showHand,
});

/** A hand as it is stored once its study has come. */
async function showHand(id: string) {
  const { data } = (await apiClient.get(`/v1/hands/${id}`)).data;
  const { _id, analysis, ...record } = data as ServiceHand;
  const hand = { ...record, id: 1000 + Number(_id), _id: String(1000 + Number(_id)), remote_id: _id, analysis };
  const replay = replayStore.getState();
  const shown = hand as unknown as ReplayHand;
  replay.initializeWithHand(shown, [], shown.analysis);
  const last = analysis?.decisionPointIndices.at(-1);
  if (last) replay.seekToDecision(last.actionIndex);
}

function StudyGallery() {
  const hand = useReplay(replay => replay.hand);
  const decisionIndex = useReplay(replay => replay.getCurrentSnapshotIndex());
  return (
    <main className="flex h-full">
      <div className="min-w-0 flex-1">
        <StudyDecisionPanel
          handId={studyHandKey(hand)}
          decisionIndex={decisionIndex}
          dealtRunouts={Object.values(hand?.board ?? {}).filter(card => typeof card === 'string')}
        />
      </div>
      {wanted.has('filters') && <Filters />}
    </main>
  );
}

function Filters() {
  const artifact = useStudy(study => study.artifact);
  const nodeIndex = useStudy(study => study.nodeIndex);
  const node = artifact && nodeAt(artifact.viewer, nodeIndex);
  return (
    <aside className="w-80 overflow-y-auto border-line border-l p-4">
      {node && <RangeFiltersPanel node={node} onChange={studyStore.getState().setComboFilter} />}
    </aside>
  );
}

if (wanted.has('hand')) void showHand(wanted.get('hand')!);
createRoot(document.getElementById('root')!).render(
  <MotionConfig reducedMotion="user">
    <TableThemeProvider>
      <StudyGallery />
    </TableThemeProvider>
  </MotionConfig>,
);
