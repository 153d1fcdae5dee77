/*
 * Tests the logic behind the drill pages without rendering anything: which filters fit, how a plan
 * is stored and turned into an address or a session, how the last drill is offered again, and how
 * a coach's read is scored. Plans and last drills go through a localStorage made of a Map, which
 * each test gets empty. Tests write through the real functions and read back, or put damaged text
 * straight into the Map.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { defaultDrillPool } from '../../drills/concepts';
import { writeLastDrill } from '../drillPlay';
import { drillBuilderView, withFilter, withToggled } from './builder/drillBuilder.view';
import { type DrillFilters, fittingFilters, NO_DRILL_FILTERS } from './builder/drillFilters';
import { drillAddress, readDrillPlan, readLastDrill, sessionWishes, writeDrillPlan } from './builder/drillPlan';
import { ageText, conceptNames, lastDrillName } from './builder/resume.view';
import { readScore, scoreBand, topConcept } from './coachRead/coachRead.view';

let stored: Map<string, string>;
// The stub looks up `stored` at each call, so the new Map is in use at once and nothing leaks from
// one test into the next. A key that is not there gives null, as in a browser.
beforeEach(() => {
  stored = new Map();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => stored.set(key, text),
  });
});

const CONCEPTS = ['cbet-ip'];
/**
 * Whole hands have no tournament depths here, and cash has 100 alone, so a stored 200bb can be
 * refused.
 */
const DEPTHS = { spotTrainer: { cash: [100], mtt: [10, 40] }, fullHand: { cash: [100] } };
/**
 * Each entry is hero, villain, depth and format. The null villain makes CO a choice for the hero
 * without adding anybody to the villains.
 */
const PAIRS = {
  spotTrainer: {
    'cbet-ip': [
      ['BTN', 'BB', 100, 'cash'],
      ['CO', null, 10, 'mtt'],
    ] as [string, string | null, number, string][],
  },
};
/**
 * The lists before the service has answered. Null differs from an empty list: nothing may be
 * thrown out on its account.
 */
const NOTHING_KNOWN = { depths: null, pairs: null };

/** What is left of the choice, and the options of the filters that the service narrows. */
function fitting(chosen: Partial<DrillFilters>, format: string, lists: Parameters<typeof fittingFilters>[2]) {
  const drill = { mode: 'spot-trainer' as const, format, concepts: CONCEPTS };
  const { filters, options } = fittingFilters({ ...NO_DRILL_FILTERS, ...chosen }, drill, lists);
  // A filter at 'all' counts as not chosen, so the first part of the text is empty when every
  // choice was dropped.
  const kept = Object.entries(filters).flatMap(([key, value]) => (value === 'all' ? [] : `${key} ${value}`));
  const offered = [options.stackDepth, options.heroPos, options.villainPos].map(list =>
    list.map(({ label }) => label).join(' '),
  );
  // One line to compare: kept filters, then depths, hero seats and villain seats. "heroPos CO |
  // Any Short Mid Deep | Any CO BTN | Any" means that CO survived and no villain can be picked.
  return [kept.join(', '), ...offered].join(' | ');
}

/**
 * What both seat filters offer as long as no pairs are known.
 */
const ALL_SEATS = 'Any UTG UTG+1 LJ HJ CO BTN SB BB';
// Each row has a name, the choice, the format, the lists and the expected line. With tournaments
// alone only the CO pair is left, so a chosen BTN is dropped. With CO as hero the only pair has no
// villain, so BB goes as well, while the hero list still shows CO and BTN: a seat does not narrow
// its own list.
test.each<[string, Partial<DrillFilters>, string, Parameters<typeof fittingFilters>[2], string]>([
  ['before anything is known', {}, 'all', NOTHING_KNOWN, ` | Any Short Mid Deep | ${ALL_SEATS} | ${ALL_SEATS}`],
  [
    'a stored depth waits for the list',
    { stackDepth: '200bb' },
    'cash',
    NOTHING_KNOWN,
    `stackDepth 200bb | Any 100bb 200bb | ${ALL_SEATS} | ${ALL_SEATS}`,
  ],
  [
    'and is then judged by it',
    { stackDepth: '200bb' },
    'cash',
    { depths: DEPTHS, pairs: null },
    ` | Any 100bb | ${ALL_SEATS} | ${ALL_SEATS}`,
  ],
  ['all formats', {}, 'all', { depths: DEPTHS, pairs: PAIRS }, ' | Any Short Mid Deep | Any CO BTN | Any BB'],
  ['tournaments alone', { heroPos: 'BTN' }, 'mtt', { depths: DEPTHS, pairs: PAIRS }, ' | Any Short Mid | Any CO | Any'],
  [
    'a seat narrows the other one',
    { heroPos: 'CO', villainPos: 'BB', highCard: '9' },
    'all',
    { depths: DEPTHS, pairs: PAIRS },
    'heroPos CO | Any Short Mid Deep | Any CO BTN | Any',
  ],
])('filters that fit: %s', (_name, chosen, format, lists, expected) => {
  expect(fitting(chosen, format, lists)).toBe(expected);
});

test('a drill that was put together is there again, and damaged parts of it are left out', () => {
  const plan = {
    mode: 'spot-trainer' as const,
    format: 'cash',
    picked: ['cbet-ip', 'double-barrel'],
    filters: { ...NO_DRILL_FILTERS, villainPos: 'UTG+1' },
  };
  writeDrillPlan(plan);
  expect(readDrillPlan()).toEqual(plan);
  // The comma between concepts and the plus in UTG+1 must be encoded, since a bare plus in a query
  // is read as a space. Filters at 'all' are not mentioned.
  expect(drillAddress(plan)).toBe('/drill?concepts=cbet-ip%2Cdouble-barrel&format=cash&villainPos=UTG%2B1');
  // A single concept goes under `concept` instead of `concepts`, and the format 'all' is left out.
  expect(drillAddress({ ...plan, picked: ['cbet-ip'], format: 'all', filters: NO_DRILL_FILTERS })).toBe(
    '/drill?concept=cbet-ip',
  );
  // Valid JSON that is not a list, and a format that does not exist. Each falls back by itself, to
  // no picks and to 'all'.
  stored.set('drill-selected-concepts', '{"a": 1}');
  stored.set('drill-format', 'omaha');
  expect(readDrillPlan()).toMatchObject({ format: 'all', picked: [] });
  // With nothing picked the address names the default pool. Its commas are encoded as %2C, so
  // splitting there counts the concepts.
  expect(drillAddress(readDrillPlan()).split('%2C')).toHaveLength(defaultDrillPool('spot-trainer', new Set()).length);
});

test('the builder shows what fits the plan, and keeps what was chosen for another one', () => {
  const lists = { depths: DEPTHS, pairs: PAIRS };
  // Storage is empty here, so the toggle adds the concept to a plan without picks.
  const plan = withFilter(withToggled(readDrillPlan(), 'cbet-ip'), 'startStreet', 'preflop');
  expect(drillBuilderView(plan, [], lists)).toMatchObject({
    filters: { startStreet: 'preflop', format: 'all' },
    summary: '1 concept · Spot Trainer',
  });
  // The view of whole hands shows the start street as 'all', while the plan itself still holds
  // 'preflop'. Going back to the other mode therefore finds the choice again.
  const ofWholeHands = withFilter({ ...plan, mode: 'full-hand' }, 'format', 'mtt');
  expect(drillBuilderView(ofWholeHands, [], lists)).toMatchObject({
    filters: { startStreet: 'all', format: 'mtt' },
    summary: '1 concept · MTT · Full Hand',
  });
  expect(ofWholeHands.filters.startStreet).toBe('preflop');
  // A second toggle takes the concept out.
  expect(withToggled(plan, 'cbet-ip').picked).toEqual([]);
});

test('whole hands are dealt by the same plan, as far as it can be played to the end of the hand', () => {
  stored.set('drill-mode', 'full-hand');
  writeDrillPlan({ mode: 'full-hand', format: 'all', picked: ['preflop-shove', 'cbet-ip'], filters: NO_DRILL_FILTERS });
  const plan = readDrillPlan();
  // The shove before the flop cannot be played on to the end of a hand, so one concept remains and
  // goes out as `conceptId`. Filters at 'all' become null.
  expect(sessionWishes(plan)).toMatchObject({ conceptId: 'cbet-ip', format: null, heroPos: null, potType: null });
  expect(sessionWishes({ ...plan, picked: [], format: 'cash' })).toMatchObject({ format: 'cash' });
  // Without picks the session gets the default pool of its own mode.
  expect(sessionWishes({ ...plan, picked: [] }).conceptIds).toEqual(defaultDrillPool('full-hand', new Set()));
});

test('the last drill is offered again as far as it can still be drilled', () => {
  const drill = { mode: 'spot-trainer' as const, format: 'mtt', at: 5 };
  expect(readLastDrill()).toBeNull();
  // Only the first of the three can still be drilled; the others are cut from the list.
  writeLastDrill({ ...drill, conceptIds: ['cbet-ip', 'facing-overbet', 'gone'] });
  expect(readLastDrill()).toEqual({ ...drill, conceptIds: ['cbet-ip'] });
  writeLastDrill({ ...drill, conceptIds: ['facing-overbet'] });
  // Concepts were named but none is left, so there is nothing to offer. An empty list from the
  // start is different: it stands for a random concept and is offered.
  expect(readLastDrill()).toBeNull();
  writeLastDrill({ ...drill, conceptIds: [] });
  expect(conceptNames(readLastDrill()!.conceptIds)).toBe('Random concept');
  // Two names are written out and the rest is counted, so four concepts end in "+2 more".
  expect(conceptNames(['cbet-ip', 'double-barrel', 'facing-cbet', 'cbet-oop'])).toBe(
    'C-Betting (IP), Double Barrel +2 more',
  );

  // A drill can also come from a signature instead of concepts. It is named after its hand
  // function and street, and an unknown hand function makes the whole drill unavailable.
  const block = { axis: 'overfold', handFunction: 'stable_bluff_catcher', context: { street: 'flop' } };
  const handsOf = (signature: typeof block) =>
    writeLastDrill({ ...drill, mode: 'full-hand', conceptIds: [], signature });
  handsOf(block);
  expect(lastDrillName(readLastDrill()!)).toBe('Solid bluff catchers · flop');
  handsOf({ ...block, handFunction: 'gone' });
  expect(readLastDrill()).toBeNull();
});

// The edges of the wording: a time in the future is "just now", half a minute already counts as
// 1m, and 13 days are still one week because weeks are not rounded up.
test.each([
  [-5, 'just now'],
  [0.5, '1m ago'],
  [59, '59m ago'],
  [23 * 60, '23h ago'],
  [36 * 60, 'yesterday'],
  [13 * 24 * 60, '1w ago'],
])('%f minutes ago is "%s"', (minutes, text) => {
  // The present is passed in as a fixed number, so the result does not hang on the clock.
  expect(ageText(1e12 - minutes * 60_000, 1e12)).toBe(text);
});

test('the score of a read weighs concepts by their spots', () => {
  // Weighted by spots this is (0.8 × 10 + 0.5 × 30) / 40 = 0.575, shown as 58. A plain average
  // would give 65.
  const stats = [
    { concept: 'a', accuracy: 0.8, n: 10 },
    { concept: 'b', accuracy: 0.5, n: 30 },
  ];
  expect(readScore(stats)).toBe(58);
  expect(scoreBand(58).label).toBe('Mixed');
  expect(topConcept(stats)!.concept).toBe('a');
  // An accuracy that is not a finite number is left out together with its spots. No spots remain,
  // and the score is null rather than 0.
  expect(readScore([{ concept: 'a', accuracy: undefined as unknown as number, n: 10 }])).toBeNull();
});
