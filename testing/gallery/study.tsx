import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import type { ServiceHand, StudySpot } from '../../bridge/service';
import { type ReplayHand, replayStore } from '../../interface/replay';
import { apiClient, outside } from '../../interface/service';
import { studyStore, useStudy } from '../../interface/solves';
import { AnalysisOrb, RangeFiltersPanel, RangeScreen, StudyProgressSteps } from '../../interface/study';
import { applyStudyStep, newStudyProgress, type StudyProgress } from '../../interface/studyRuns';
import { PokerTable } from '../../interface/table';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import { SessionStudy } from './SessionStudy';
import '../../interface/look/fonts';
import './gallery.css';

/**
 * Any hand that a local service has studied: `/study.html?service=http://127.0.0.1:4000&token=...&hand=1`. The service answers
 * our own page alone, so open it as the tests do. `&filters` lays the filters beside it. With `&text=...`, once for each of
 * some hand histories, it studies them as a session.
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
  replay.setViewMode('range');
}

/** The hand on its table, and its ranges in place of it. */
function StudyGallery() {
  return (
    <main className="flex h-full">
      <div className="relative min-w-0 flex-1 p-4">
        <PokerTable fitsHeight />
        <RangeScreen />
      </div>
      {wanted.has('filters') && <Filters />}
    </main>
  );
}

function Filters() {
  const node = useStudy(study => study.shownNode);
  return (
    <aside className="w-80 overflow-y-auto border-line border-l p-4">
      {node && <RangeFiltersPanel node={node} onChange={studyStore.getState().setComboFilter} />}
    </aside>
  );
}

/** How far the study of a hand is, from its beginning on. `?progress` shows it in place of a hand. */
function Progress() {
  const spot: StudySpot = {
    line: 'BTN opens, BB calls',
    gameType: 'cash',
    stackBb: 100,
    potBb: 5.5,
    potType: 'SRP',
    board: ['Th', '7d', '2h'],
    heroSide: 'ip',
    streets: ['flop', 'turn', 'river'],
    players: {
      oop: { seat: 'BB', range: Array.from({ length: 169 }, (_, hand) => (hand * 37) % 101) },
      ip: { seat: 'BTN', range: Array.from({ length: 169 }, (_, hand) => (hand * 61) % 101) },
    },
  };
  const played = { heroOrdinal: 0, actionIndex: 9, graded: true, played: 'bet 3.5bb', best: 'check' };
  const events: Record<string, unknown>[] = [
    { step: 'spot', ...spot },
    { step: 'library', result: 'new', usedStackBb: 97.5, actualStackBb: 97.5 },
    { step: 'streets', streets: { flop: 'ready', turn: 'solving' }, cards: { turn: '5c' } },
    { step: 'graded', street: 'flop', decisions: [{ ...played, mistake: true, label: 'mistake', evLossBb: 1.24 }] },
  ];
  const begun = newStudyProgress();
  const stages = events.map((_, last) =>
    events.slice(0, last + 1).reduce<StudyProgress>((known, event) => applyStudyStep(known, event as never), begun),
  );
  return (
    <main className="h-full space-y-16 overflow-y-auto p-6">
      <div className="flex items-center justify-center gap-12">
        {[72, 100, 140].map(size => (
          <AnalysisOrb key={size} size={size} />
        ))}
      </div>
      {[begun, ...stages].map((progress, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they don't move
        <StudyProgressSteps key={place} steps={progress} heroCards={['Ah', 'Kh']} embedded />
      ))}
    </main>
  );
}

function View() {
  if (wanted.has('progress')) return <Progress />;
  return wanted.has('text') ? <SessionStudy texts={TEXTS} /> : <StudyGallery />;
}
const TEXTS = wanted.getAll('text');

if (wanted.has('hand')) void showHand(wanted.get('hand')!);
createRoot(document.getElementById('root')!).render(
  <MotionConfig reducedMotion="user">
    <TableThemeProvider>
      <View />
    </TableThemeProvider>
  </MotionConfig>,
);
