/*
 * Shows the progress of a study at each of its stages, one under the other. The events are applied
 * while the module loads, each to the stage before it, so a stage holds what all the earlier
 * events told. The scene then only draws the finished list.
 */
import type { StudySpot } from '../../../bridge/service';
import { StudyProgressSteps } from '../../../interface/study';
import { applyStudyStep, newStudyProgress } from '../../../interface/studyRuns';

export const room = 'width';

/**
 * The ranges are made-up weights from 0 to 100, the same at each load. Place 3 gets 111 % 101 = 10
 * in the first range and 183 % 101 = 82 in the second.
 */
const SPOT: StudySpot = {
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
const PLAYED = { heroOrdinal: 0, actionIndex: 9, graded: true, played: 'bet 3.5bb', best: 'check' };
/**
 * The order counts, as moving an event changes the stages from there on. The turn is still solving
 * when the flop is graded, so even the last stage shows a study under way.
 */
const EVENTS: Record<string, unknown>[] = [
  { step: 'spot', ...SPOT },
  { step: 'library', result: 'new', usedStackBb: 97.5, actualStackBb: 97.5 },
  { step: 'streets', streets: { flop: 'ready', turn: 'solving' }, cards: { turn: '5c' } },
  { step: 'graded', street: 'flop', decisions: [{ ...PLAYED, mistake: true, label: 'mistake', evLossBb: 1.24 }] },
];

/** How far the study of a hand is, from its beginning on. */
const stages = [newStudyProgress()];
// The empty beginning and four events make five stages. This counts on a new object from each
// step: if the last one were changed in place, all the stages would look alike.
for (const event of EVENTS) stages.push(applyStudyStep(stages.at(-1), event as never));

export const Scene = () => (
  <div className="space-y-16">
    {stages.map((progress, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they don't move
      <StudyProgressSteps key={place} steps={progress} heroCards={['Ah', 'Kh']} embedded />
    ))}
  </div>
);
