/*
 * Checks how what is known of an opponent becomes a short ranked list of sentences. The first
 * tests hand made-up findings straight to the ranking and to the joining of findings. Later ones
 * send rows of spots through composeVillainInsights, where detectors, counterplays, comparison
 * with others, patterns and ranking work in turn. The last two take the sentences of a profile and
 * the words for a line by themselves. The builders at the top make new objects at each call,
 * because a test, and synthesizeExploits too, may write into a finding.
 */
import { expect, test } from 'vitest';
import { besideOthers, evenly, side, spotRow } from '../../testing/spotRows';
import type { AtTables } from '../findings/difference';
import { buildInsightEvidence, buildInsightMetric, type InsightFinding, type InsightSlice } from '../findings/finding';
import { CORRELATION_PATTERNS } from '../patterns/correlationPatterns';
import type { SpotRow } from '../patternsContext';
import { ADVISED_PLAYS } from './advisedPlays';
import type { PlayerArchetype } from './archetype';
import { counterplaysAgainst } from './counterplay';
import type { Hint } from './hints';
import { OPPONENT_NARRATIVES } from './narratives';
import { fillTendenciesFromStats, selectTopTendencies } from './profileTendencies';
import { readableVillainLine } from './readableLine';
import { synthesizeExploits } from './synthesizeExploits';
import { composeVillainInsights, type Detector, rankVillainInsights, VILLAIN_DETECTORS } from './villainInsights';

/**
 * The evidence counts 40 decisions, fewer than the 100 that the ranking wants for an exploit, so a
 * finding stays a tendency unless a test raises its stability. `more` replaces whole fields and
 * doesn't merge into nested ones.
 */
const finding = (key: string, family: string, score: number, more: Partial<InsightFinding> = {}): InsightFinding => ({
  key,
  subject: 'villain',
  family,
  kind: 'tendency',
  assertionTier: 'behavioral',
  score,
  target: { spotTypeId: 22, spotLabel: 'C-Bet', street: 'FLOP', isFacing: true },
  evidence: buildInsightEvidence(buildInsightMetric('fold_pct', 'Fold rate', 60, 40), 40),
  ...more,
});
const slice = (bucketLabel: string): InsightSlice => ({
  dimension: 'board_tier',
  bucketKey: bucketLabel,
  bucketLabel,
  opps: 9,
  metrics: [],
});
/**
 * The labels contain the key, so a sentence that quotes them shows which of several board findings
 * was chosen.
 */
const board = (key: string, score: number) => {
  const made = finding(key, 'board_texture', score);
  made.evidence.supportingSlices = [slice(`top of ${key}`)];
  made.evidence.counterSlices = [slice(`bottom of ${key}`)];
  return made;
};
const keysOf = (insights: { key: string }[]) => insights.map(({ key }) => key);

test('what is ranked first', () => {
  const ranked = rankVillainInsights([
    finding('a', 'overfold', 2),
    finding('plan', 'villain_line_float', 1.5, { assertionTier: 'plan' }),
    finding('b', 'overfold', 2),
    finding('c', 'overfold', 1.9),
    finding('cross', 'cross_fold', 99),
    finding('again', 'callstation', 1),
    finding('explained', 'hyperaggro', 15, { suppressedBySynthesis: true }),
    finding('again', 'callstation', 1.7),
    finding('drop', 'barrel_drop', 10, { assertionTier: 'plan' }),
    finding('line', 'villain_line_barrel', 0.1, { assertionTier: 'plan' }),
  ]);
  // A plan gets 2 on top: 1.5 becomes 3.5 and 0.1 becomes 2.1. What another finding explains keeps
  // a tenth, so 15 becomes 1.5. The drop is (10 + 2) × 0.1 = 1.2, because a finding about giving
  // up lines is present. Of the key told twice the better score stays, "c" is the third of a
  // family that may have two, and "cross" has a cap of zero, so even 99 doesn't help it.
  expect(ranked.map(({ key, score }) => `${key} ${score.toFixed(1)}`)).toEqual([
    'plan 3.5',
    'line 2.1',
    'a 2.0',
    'b 2.0',
    'again 1.7',
    'explained 1.5',
    'drop 1.2',
  ]);
  // Each has a family of its own, so no cap applies and the limit of ten alone drops the two
  // lowest.
  const many = Array.from({ length: 12 }, (_, i) => finding(`${i}`, `family ${i}`, i));
  expect(keysOf(rankVillainInsights(many))).toEqual(['11', '10', '9', '8', '7', '6', '5', '4', '3', '2']);
  const sure = finding('sure', 'overfold', 1);
  // Exactly 100 is already enough, together with a confidence of "solid".
  sure.evidence.stability = { opps: 100, confidence: 'solid' };
  expect(rankVillainInsights([sure])[0]!.kind).toBe('exploit');
});

test('findings that say more together', () => {
  const findings = [
    board('weaker', 1),
    board('stronger', 2),
    board('equal', 2),
    finding('drop', 'barrel_drop', 3),
    finding('call', 'callstation', 1),
    finding('showdown-weak', 'showdown_quality', 4),
    finding('cross-overfold', 'cross_fold', 1.5),
  ];
  const exploits = synthesizeExploits(findings);
  // The exploits come in the order in which they are looked for, not by score: 6 stands after 5.
  // Sorting is left to rankVillainInsights.
  expect(exploits.map(({ key, score }) => [key, score])).toEqual([
    ['synthesis-board-barrel', 5],
    ['synthesis-callstation-showdown', 6],
    ['synthesis-crossfold-board', 4],
  ]);
  // "equal" and "stronger" both score 2, and the later one in the list is taken.
  expect(exploits[0]!.recommendation).toBe(
    "They overfold on top of equal boards AND their aggression collapses on later streets. Float more on those textures and apply pressure when checked to. They're much stickier on bottom of equal boards — save your bluffs there.",
  );
  // The board finding used by the first exploit is spent, so this one takes the best that is left.
  expect(exploits[2]!.recommendation).toContain('top of stronger boards');
  // The exploits mark the very objects that were passed in. composeVillainInsights relies on this:
  // it ranks the same findings afterwards, and the marked ones then count a tenth.
  expect(findings.filter(({ suppressedBySynthesis }) => !suppressedBySynthesis).map(({ key }) => key)).toEqual([
    'weaker',
  ]);
  // The one finding about flops went into the first exploit, so there is none left for a second.
  expect(
    keysOf(synthesizeExploits([board('one', 1), finding('drop', 'barrel_drop', 1), finding('cross', 'cross_fold', 1)])),
  ).toEqual(['synthesis-board-barrel']);
});

test('an opponent of whom nothing is known, and one who gives up', () => {
  // Without tables there is nobody to compare with, and without an archetype the counterplays are
  // those against null.
  const read = (spots: SpotRow[]) => composeVillainInsights({ spots, streetAggression: [] }, []);
  expect(read([])).toEqual([]);
  const spots = [spotRow(22, { FOLD: 75, CALL: 75 }), spotRow(52, { FOLD: 125, CALL: 25 }), spotRow(2, { FOLD: 99 })];
  const insights = read(spots);
  // Spot 22 is folded 75 of 150 times, which yields no overfold of its own but is no obstacle to
  // the pattern. The pattern is composite and gets 3 added to its score when ranked.
  expect(insights.map(({ key, headline }) => [key, headline])).toEqual([
    ['correlation-B1_float_fold', 'Float and Fold pattern'],
    ['overfold-52', 'Overfolds when they face a double barrel'],
  ]);
  // 125 folds of 150 are 83.3%, told as 83%.
  expect(insights[1]!.narrative).toBe(
    "Once they call the flop, they fold to the turn barrel 83% — keep firing, they're not committed to seeing this through (150 opps).",
  );
});

test('it is known of every sentence what it advises', () => {
  const patterns = CORRELATION_PATTERNS.map(({ id }) => `correlation-${id}`);
  const rows = Object.keys(ADVISED_PLAYS);
  // Comparing the leftovers with an empty list makes a failure name the families that have no row.
  expect(Object.keys(OPPONENT_NARRATIVES).filter(family => !rows.includes(family))).toEqual([]);
  // This direction finds rows left behind when a pattern is renamed or removed. A pattern without
  // a row isn't noticed here.
  expect(rows.filter(key => key.startsWith('correlation-') && !patterns.includes(key))).toEqual([]);
});

const told = (spots: SpotRow[], archetype: PlayerArchetype, tables: AtTables[] = []) =>
  composeVillainInsights({ spots, streetAggression: [] }, tables, counterplaysAgainst(archetype)).map(
    ({ narrative }) => narrative,
  );

/**
 * The sides add up to the whole: 30% of 40 and 60% of 20 are 12 folds each, together the 24 of 60.
 * Overall he folds just 40%, so the advice has to come from the split.
 */
const splitBySeat = spotRow(52, { FOLD: 24, CALL: 28, RAISE: 8 }, [
  side({ isIP: true }, 40, { foldPct: 30 }),
  side({}, 20, { foldPct: 60 }),
]);

// Each row has 60 decisions. The same spot appears with different archetypes because the
// counterplays decide which advice may be given: a finding whose plays don't suit the archetype is
// dropped before the ranking, and undefined stands for that.
test.each<[string, PlayerArchetype, SpotRow, advice: string | undefined]>([
  ['folds to turn barrels', 'Fish', spotRow(52, { FOLD: 48, CALL: 12 }), 'fold to the turn barrel 80% — keep firing'],
  ['folds to them out of position', 'Fish', splitBySeat, "Barrel them relentlessly when they're out of position"],
  ['calls them', 'Fish', spotRow(52, { CALL: 48, FOLD: 12 }), "Keep betting for value, they won't fold"],
  ['gives up the lead', 'TAG', spotRow(20, { CHECK: 45, BET: 15 }), 'When they check to you, probe'],
  ['gives up the lead', 'Calling Station', spotRow(20, { CHECK: 45, BET: 15 }), undefined],
  ['bets too much', 'Maniac', spotRow(20, { BET: 45, CHECK: 15 }), 'Raise or float their c-bets'],
  ['bets too much', 'Fish', spotRow(20, { BET: 45, CHECK: 15 }), 'Widen your trapping range'],
])('who %s, and is a %s', (_name, archetype, spot, advice) => {
  // The list must have exactly one sentence, so an additional finding fails the test as well.
  expect(told([spot], archetype)).toEqual(advice ? [expect.stringContaining(advice)] : []);
});

test('only a sentence about what he does unlike the others asks what they do', () => {
  const folds = (times: number) => [spotRow(22, { FOLD: times, CALL: 40 - times })];
  // Forty decisions in each spot without a single raise.
  const neverRaises = [24, 62].map(spot => spotRow(spot, { CALL: 19, FOLD: 21 }));
  const beside = (spots: SpotRow[], others: SpotRow[]) =>
    told(spots, 'TAG', besideOthers({ spots }, { spots: others }));
  // 30 of 40 is 75%. The sentence states his own rate, so it holds even when the others fold just
  // as often.
  expect(beside(folds(30), folds(30))).toEqual([expect.stringContaining('They fold to flop c-bets 75%')]);
  // Here the sentence says that he does something rarely, which is no news when the others do the
  // same. The next line shows that it is told when there is nobody to compare with.
  expect(beside(neverRaises, neverRaises)).toEqual([]);
  expect(told(neverRaises, 'TAG')).toEqual([expect.stringContaining('Rarely check-raises')]);
});

test('a caller knows other habits to look for', () => {
  const shownHands = [{ category: 'offsuit_other' as const, showdowns: 90, wins: 0, avgResultBb: 0 }];
  const own = {
    showdowns: () => ({ ...finding('own', 'showdown_quality', 1), asks: [] }),
    more: () => ({ ...finding('more', 'limp_pattern', 1), asks: [] }),
  };
  const spots = [spotRow(22, { CALL: 90, FOLD: 100, RAISE: 10 })];
  const others = {
    spots: evenly(spots),
    showdownProfile: [{ ...shownHands[0]!, category: 'suited_ace' as const }],
  };
  const tables = besideOthers({ spots, showdownProfile: shownHands }, others);
  // Passing undefined for the counterplays, and for the detectors when none are given, makes the
  // default parameters apply.
  const insights = (detectors?: Detector[]) =>
    keysOf(composeVillainInsights(tables[0]!.own, tables, undefined, detectors));
  expect(insights()).toEqual(['showdown-weak']);
  // The spread lets `showdowns` replace the detector of that name in its old place and puts `more`
  // at the end. Both findings score 1, so this order decides which is told first.
  expect(insights(Object.values({ ...VILLAIN_DETECTORS, ...own }))).toEqual(['own', 'more']);
});

test('the sentences of a profile', () => {
  const textsOf = (hints: Hint[]) => hints.map(({ text }) => text);
  const folds = besideOthers({ spots: [spotRow(22, { FOLD: 90 })] }, { spots: evenly([spotRow(22, {})]) });
  // One real insight serves as the mould, so the fields that the test doesn't care about are
  // filled in properly.
  const insight = (family: string, score: number, narrative: string) => ({
    ...composeVillainInsights(folds[0]!.own, folds)[0]!,
    family,
    score,
    narrative,
    headline: `headline of ${family}`,
  });
  const insights = [
    insight('overfold', 9, 'Folds (120 opps).'),
    insight('passive', 8, 'Checks (only 12 opps — early signal).'),
    insight('correlation', 1, 'x'.repeat(301)),
    insight('aggressive', 7, 'Bets (60 opps — worth exploiting).'),
  ];
  // The correlation comes first in spite of the lowest score, and its 301 characters are too long,
  // so the headline stands in. The number of decisions is cut from the end of a sentence, except
  // where it warns of an early signal.
  expect(textsOf(selectTopTendencies(insights))).toEqual([
    'headline of correlation',
    'Folds',
    'Checks (only 12 opps — early signal).',
    'Bets',
  ]);
  const stats = { total_hands: 100, vpip_pct: 41, wtsd_pct: 40 };
  const [exploit, postflop] = [
    'Calls too wide and goes to showdown too often — value bet thinner, never bluff.',
    'Goes to showdown very often — a station who wants to see cards.',
  ];
  const known = { text: exploit!, at: [], advises: [] };
  // The known sentence stays in front and isn't repeated: the second place goes to a new one.
  expect(textsOf(fillTendenciesFromStats(stats, [known])).slice(0, 2)).toEqual([exploit, postflop]);
  // With 99 hands nothing is added, with 100 it is.
  expect(fillTendenciesFromStats({ ...stats, total_hands: 99 }, [known])).toEqual([known]);
});

// Steps are separated by ">". A check followed by a call melts into one "x/call", spot 20 reads
// "jam" or "c-bet" depending on the number after the colon, and a line of a single step has no
// words.
test.each([
  ['1:5>20:4>50:4', 'open → c-bet → barrel'],
  ['2:3>28:2>22:3', 'call → x/call'],
  ['1:5>20:6', 'open → jam'],
  ['7:5>49:4', 'raise → bet'],
  ['1:5', null],
])('the line %s', (linePrefix, words) => {
  expect(readableVillainLine(linePrefix)).toBe(words);
});
