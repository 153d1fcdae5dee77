import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import type { StudySpot } from '../../bridge/service';
import { replayStore } from '../../interface/replay';
import { outside } from '../../interface/service';
import { studyStore } from '../../interface/solves';
import { AnalysisOrb, StudyProgressSteps } from '../../interface/study';
import { applyStudyStep, newStudyProgress, type StudyProgress } from '../../interface/studyRuns';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import { SessionStudy } from './SessionStudy';
import { StudiedHand, StudiedHandDrawer, showRanges } from './StudiedHand';
import '../../interface/look/fonts';
import './gallery.css';

/**
 * Any hand that a local service has studied: `/study.html?service=http://127.0.0.1:4000&token=...&hand=1`. The service answers
 * our own page alone, so open it as the tests do. `&filters` lays the filters beside it, and `&above=2` another hand over it.
 * With `&text=...`, once for each of some hand histories, it studies them as a session.
 */
const wanted = new URLSearchParams(location.search);
outside.serviceUrl = wanted.get('service') ?? '';
const showHand = (id: string) => showRanges(replayStore, id);
const getToken = async () => ({ success: true, token: wanted.get('token') });
const db = { getPreference: async () => null, setPreference: async () => {} };
Object.assign(window, {
  ostelvan: { platform: { isMac: false }, auth: { getToken }, db },
  replayStore,
  studyStore,
  showHand,
});

/** The hand of the page, and the one that lies over it. */
function StudyGallery() {
  const above = wanted.get('above');
  return (
    <main className="h-full">
      <StudiedHand hasFilters={wanted.has('filters')} />
      {above && <StudiedHandDrawer id={above} hasFilters={wanted.has('filters')} />}
    </main>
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
