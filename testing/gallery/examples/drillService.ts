/*
 * Answers the drill requests of the page from memory. Importing it builds 26 past attempts, points
 * the service address at a path of the page's own origin and replaces window.fetch. A request
 * under that path is then matched against a table of patterns, whose functions build the reply
 * from the attempts, the spots and the query, while other requests reach the earlier fetch. The
 * flag for a new player empties the history in each of those replies, and a counter shared by all
 * requests decides which spot comes next.
 */
import type { CoachReadReport, DrillAttempt, DrillDay } from '../../../bridge/service';
import { DRILL_CONCEPTS, defaultDrillPool } from '../../../drills/concepts';
import { cbetSpot, drillSpots, riverSpot, threeBetSpot } from './drillSpots';
import { handOfSix, handOfTwo } from './hands';

/**
 * A service that deals a few spots, one after the other, and has a history of them. `?deal=2` begins with another spot, `?fails=404`
 * refuses everything, and `?isNew=1` knows nothing of the player yet.
 */
const wanted = new URLSearchParams(location.search);
const isNew = wanted.has('isNew');
/**
 * Counts up with each spot dealt and wraps around the list: a start of 3 deals shoveSpot first,
 * and then 4 % 4 = 0 deals cbetSpot.
 */
let dealt = Number(wanted.get('deal') ?? 0);

const MINUTE_MS = 60_000;
/**
 * The attempts repeat these seven in order. Over 26 attempts that makes 18 correct, 4 acceptable
 * and 4 incorrect.
 */
const RESULTS = ['correct', 'correct', 'acceptable', 'correct', 'incorrect', 'correct', 'correct'] as const;
const VERDICTS = {
  correct: { resultTone: 'success', resultBanner: 'Correct!', resultSubtext: 'Right action, right size' },
  acceptable: { resultTone: 'warning', resultBanner: 'In the Mix', resultSubtext: 'Solver plays this 25% of the time' },
  incorrect: { resultTone: 'danger', resultBanner: 'Not Optimal', resultSubtext: 'Solver prefers Bet 1.8bb' },
} as const;

/**
 * The newest attempt comes first, and each further one lies 1.4 minutes earlier, so the last is 35
 * minutes old. The first nine belong to one session and the rest to another.
 */
const attempts = Array.from({ length: 26 }, (_, place): DrillAttempt => {
  const spot = [cbetSpot, cbetSpot, riverSpot, threeBetSpot][place % 4]!;
  const result = RESULTS[place % RESULTS.length]!;
  // On the river the choice is between call and fold, so those attempts are never bets. Elsewhere
  // every third place is a call: place 1 bets, place 3 calls.
  const isBet = place % 3 > 0 && spot !== riverSpot;
  const { concept, street, heroCards, board, heroPosition, villainPosition } = spot;
  return {
    _id: `attempt-${place}`,
    spotId: spot._id,
    sessionId: place < 9 ? 'late' : 'early',
    createdAt: Date.now() - place * 1.4 * MINUTE_MS,
    concept,
    street,
    heroCards,
    board,
    heroPosition,
    villainPosition,
    result,
    ...VERDICTS[result],
    selectedAction: isBet ? 'Bet 18' : 'Call',
    selectedSizeBB: isBet ? 1.8 : null,
    selectedActionType: isBet ? 'bet' : 'call',
    selectedSizeCategory: isBet ? 'small' : null,
    sizingDeviation: null,
    sizingResult: null,
    optimalAction: 'bet 18',
    optimalSizeBB: 1.8,
  };
});

/**
 * Every busy day shows the same 26 attempts. An acceptable answer counts half, so the accuracy is
 * (18 + 4 / 2) / 26, about 0.77. A day without spots has null instead, which avoids a share of
 * nothing.
 */
const dayOf = (date: string): DrillDay => {
  // Days 3, 9, 15, 21 and 27 are without drills. daysOf leaves out the same ones, since its place
  // is the day less one, so calendar and history agree. Change both rules together.
  const isBusy = !isNew && Number(date.slice(-2)) % 6 !== 3;
  const count = (result: DrillAttempt['result']) => attempts.filter(attempt => attempt.result === result).length;
  const [correct, acceptable, incorrect] = isBusy
    ? [count('correct'), count('acceptable'), count('incorrect')]
    : [0, 0, 0];
  return {
    date,
    totalSpots: isBusy ? attempts.length : 0,
    correct,
    acceptable,
    incorrect,
    accuracy: isBusy ? (correct + acceptable / 2) / attempts.length : null,
    attempts: isBusy ? attempts : [],
  };
};

const daysOf = (month: string) =>
  Array.from({ length: 31 }, (_, place) => {
    const date = `${month}-${String(place + 1).padStart(2, '0')}`;
    // Spreads the busy days between 12 and 51 spots: the 1st has 12, the 2nd 12 + 17 = 29, and the
    // 4th 12 + 51 % 40 = 23.
    const spots = isNew || place % 6 === 2 ? 0 : 12 + ((place * 17) % 40);
    return { date, spots, correct: Math.round(spots * 0.7), accuracy: spots > 0 ? 0.7 : null };
  });

/**
 * The message for a new player has to fit the numbers: 30 - 12 leaves 18 spots, and 3 - 2 leaves
 * one concept.
 */
const unlockState = {
  eligible: !isNew,
  spotsCurrent: isNew ? 12 : 214,
  spotsNeeded: 30,
  conceptsCurrent: isNew ? 2 : 6,
  conceptsNeeded: 3,
  message: isNew ? '18 more spots, and one more concept.' : '',
};
const read = { version: 3, generatedAt: '2026-12-20T18:00:00Z', spotsTotal: 214 };
/**
 * A new player has null here and an empty archive. Otherwise the four concepts fall in accuracy
 * from 0.86 to 0.44 and in number from 70 to 34, and only the last has become worse since the read
 * before.
 */
const coachRead: CoachReadReport = {
  current: isNew
    ? null
    : {
        ...read,
        narrative: {
          headline: 'You bet well, and call too often',
          summary:
            'On the flop your sizes are where the solver has them. From the turn on you pay off bets that your hand can no longer beat.',
          insights: [
            { type: 'win', title: 'Small bets in position', detail: 'You found the right size in 41 of 48 spots.' },
            { type: 'win', title: 'Opens', detail: 'Nothing that you opened should have been folded.' },
            { type: 'leak', title: 'Second barrels', detail: 'You called 14 of 19 turn bets. The solver calls 9.' },
            { type: 'pattern', title: 'Late in a session', detail: 'After spot 40 you are right 12 % less often.' },
          ],
          focus: {
            concept: 'facing-double-barrel',
            title: 'Let go on the turn',
            detail: 'Fold the pairs that a second bet beats.',
          },
        },
        conceptStats: ['cbet-ip', 'facing-cbet', 'preflop-rfi-open', 'facing-double-barrel'].map((concept, place) => ({
          concept,
          accuracy: 0.86 - place * 0.14,
          n: 70 - place * 12,
          deltaFromLast: [0.06, 0, 0.02, -0.09][place],
        })),
      },
  archive: isNew
    ? []
    : [
        { ...read, headline: 'You bet well, and call too often' },
        { ...read, version: 2, generatedAt: '2026-11-18T18:00:00Z', headline: 'A good month before the flop' },
      ],
  unlockState,
};

/**
 * The last four characters of the id choose the hand: "0003" is odd and gives the hand of two,
 * "0004" the hand of six. Characters that make no number also lead to the hand of six.
 */
const drilledHand = (id: string) => ({
  ...(Number(id.slice(-4)) % 2 ? handOfTwo : handOfSix),
  _id: id,
  source: 'drill-play',
  analysis: {
    pipeline: 'study-v3',
    headline: 'You called the river with a hand that beats no bluff',
    tlDr: 'Fold the river: the large bet is for value here, and your pair blocks the draws that missed.',
    handScore: 64,
    snapshots: [],
    studySummary: { score: 64 },
    narration: { status: 'ready' },
  },
});

/**
 * The first pattern that fits the path answers, so a broader one must stand below those it would
 * swallow. The functions run anew for each request, which is what moves the deal forward and lets
 * calendar and history follow their query.
 */
const ANSWERS: [path: RegExp, answer: (query: URLSearchParams, path: string) => unknown][] = [
  [/next$/, () => drillSpots[dealt++ % drillSpots.length]],
  [/hydrate$/, (_, path) => drillSpots.find(({ _id }) => path.includes(_id))],
  [
    /concepts$/,
    () =>
      [...DRILL_CONCEPTS.keys()].map((id, place) => ({
        id,
        count: 50,
        totalPlayed: isNew ? 0 : (place * 7) % 30,
        totalCorrect: isNew ? 0 : Math.round(((place * 7) % 30) * 0.7),
      })),
  ],
  [/stack-depths$/, () => ({ spotTrainer: { cash: [100], mtt: [10, 15, 20] }, fullHand: { cash: [100] } })],
  [
    /position-pairs$/,
    () => ({
      spotTrainer: Object.fromEntries(
        defaultDrillPool('spot-trainer', new Set()).map(slug => [
          slug,
          [
            ['BTN', 'BB', 100, 'cash'],
            ['SB', 'BB', 100, 'cash'],
            ['BB', 'BTN', 100, 'cash'],
            ['HJ', 'BTN', 100, 'cash'],
          ],
        ]),
      ),
    }),
  ],
  [/calendar$/, query => ({ days: daysOf(query.get('month')!) })],
  [/history$/, query => dayOf(query.get('date')!)],
  [/coach-read/, () => coachRead],
  [/v1\/hands\/\w+$/, (_, path) => ({ data: drilledHand(path.split('/').at(-1)!) })],
];

/**
 * Has to be kept before window.fetch is replaced below, or passing a request on would call the
 * replacement again without end.
 */
const askOthers = window.fetch;
window.ostelvanOutside = { serviceUrl: `${location.origin}/drills-service` };
Object.assign(window.ostelvan, { auth: { getToken: async () => ({ success: true, token: 'gallery' }) } });

window.fetch = async (address, options) => {
  const { pathname, searchParams } = new URL(String(address), location.origin);
  if (!pathname.startsWith('/drills-service')) return askOthers(address, options);
  // The value itself becomes the status: 404 refuses with 404. Without the parameter this is 0,
  // and the request goes on to the answers.
  const status = Number(wanted.get('fails') ?? 0);
  if (status) return Response.json({ message: 'No spot is left that fits.' }, { status });
  const answer = ANSWERS.find(([path]) => path.test(pathname))?.[1];
  // An address that no pattern fits, or a spot id that isn't found, gets an empty object with
  // status 200.
  return Response.json(answer?.(searchParams, pathname) ?? {});
};
