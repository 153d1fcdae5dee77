/*
 * Looks for habits in lines, which are the hero's earlier steps together with the decision they
 * lead to. Lines with too few decisions are dropped first, and the remaining ones go through five
 * detectors, some of which also compare the boards of the same line. A detector answers with
 * nothing or with findings built by leakFinding, where `asks` names the rate to be held against
 * the opponents' tables. Each detector's findings are then filtered by ownHabits, sorted by score
 * and cut to the best two, before leakInsights ranks them with the rest.
 */
import { VOV_ACTION } from '../../classification/dimensions';
import { spotTypeIds } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { capitalized } from '../../words/forms';
import { boardTierLabel } from '../boardWords';
import { type AtTables, high, low, ownHabits } from '../findings/difference';
import { type InsightFinding, type InsightSlice, insightWilsonLower, rounded } from '../findings/finding';
import { inLine, inLineOnBoard } from '../findings/rates';
import { isAggressiveAction, isFacingSpotName, parseLineKey, shortSpotLabel } from '../findings/spotNames';
import type { LineBoardRow, LineBreakdown, LineRow } from '../patternsContext';
import { describeLineKey, insightMetric, leakFinding, leakScore } from './leakFinding';

const LEAST_OPPS = 15;
const LEAST_ON_BOARD = 5;
/**
 * Applies within one call of lineInsights. rankInsights later caps each of these families at one,
 * and merges findings of one kind that share a prefix, because the key doesn't hold the final
 * spot.
 */
const MOST_OF_A_KIND = 2;

/** Where the hero may bet on, and where he answers a bet. */
const BARREL_TERMINAL_SPOTS = spotTypeIds(
  'FLOP_CBET_OPP',
  'TURN_BARREL_OPP',
  'TURN_DELAYED_CBET_OPP',
  'TURN_PROBE_OPP',
  'RIVER_BARREL_OPP',
  'RIVER_DELAYED_BET_OPP',
  'RIVER_PROBE_OPP',
);
const CALLDOWN_TERMINAL_SPOTS = spotTypeIds(
  'FLOP_FACING_CBET',
  'TURN_FACING_BARREL',
  'TURN_FACING_DELAYED_CBET',
  'TURN_FACING_PROBE',
  'RIVER_FACING_BET',
);

/**
 * What rows of lines and of boards have in common, so that the same rates serve both. `opps` must
 * not be zero, which the minimums of 15 and 5 ensure before a rate is taken.
 */
type Counts = { opps: number; foldCount: number; betRaiseCount: number };
const foldPct = ({ foldCount, opps }: Counts) => (foldCount * 100) / opps;
const betRaisePct = ({ betRaiseCount, opps }: Counts) => (betRaiseCount * 100) / opps;
/** Whether he folds for sure in four of ten hands, though few may be known. */
const isSureToFold = ({ foldCount, opps }: LineRow) => insightWilsonLower(foldCount, opps) >= 0.4;

/**
 * Counts the calls before the final decision, which isn't part of the prefix: "22:3>52:3" gives 2.
 */
const callsIn = ({ linePrefix }: LineRow) =>
  parseLineKey(linePrefix).filter(({ actionId }) => actionId === VOV_ACTION.CALL).length;

/**
 * What the hero does wrong, and well, over several streets. Each kind tells its two clearest lines. What is called a leak is also
 * something that he does more than his opponents.
 */
export const lineInsights = ({ lines, lineBoardCross }: LineBreakdown, tables: AtTables[]): InsightFinding[] => {
  const frequent = lines.filter(({ opps }) => opps >= LEAST_OPPS);
  // Barrels, calldowns, profits and give-ups need two earlier steps. The comparison of boards
  // takes `frequent` instead, so a line with one step, such as "22:3", can still be told there.
  const long = frequent.filter(({ lineDepth }) => lineDepth >= 2);
  const called = long.filter(line => callsIn(line) > 0);
  // Small boards must go before the grouping, or one or two hands could supply the highest or
  // lowest rate and make up a spread.
  const boards = groupBy(
    lineBoardCross.filter(({ opps }) => opps >= LEAST_ON_BOARD),
    lineOf,
  );
  const boardsOf = (line: LineRow) => boards.get(lineOf(line)) ?? [];
  // ownHabits comes before the cut to two, so a habit shared with the opponents doesn't take the
  // place of one that is his own. The order of the detectors matters only for findings that rank
  // equal later.
  return [
    long.flatMap(line => stopsBetting(line, boardsOf(line)) ?? []),
    called
      .filter(({ termSpotTypeId }) => CALLDOWN_TERMINAL_SPOTS.has(termSpotTypeId))
      .flatMap(line => callsDown(line, long.length)),
    frequent.flatMap(line => foldsByBoard(line, boardsOf(line), frequent.length) ?? []),
    long.flatMap(line => profits(line) ?? []),
    called.flatMap(line => givesUp(line, long.length) ?? []),
  ].flatMap(findings =>
    ownHabits(findings, tables)
      .sort((a, b) => b.score - a.score)
      .slice(0, MOST_OF_A_KIND),
  );
};

/**
 * The final spot belongs to the key, since the same steps can lead to different decisions whose
 * boards must not be mixed.
 */
const lineOf = ({ linePrefix, termSpotTypeId }: LineRow | LineBoardRow) => `${linePrefix} ${termSpotTypeId}`;

/** Bets, and checks on the next street. */
function stopsBetting(line: LineRow, boards: LineBoardRow[]): InsightFinding | null {
  const { linePrefix, termSpotTypeId, termStreet, opps, lineDepth, checkCount } = line;
  const checkPct = (checkCount * 100) / opps;
  const hadBet = isAggressiveAction(parseLineKey(linePrefix).at(-1)!.actionId);
  // The last step before the decision has to be a bet or raise. Exactly 55 % still counts: 11
  // checks of 20 score 2.75 × log10(21) × 3/4, about 2.7.
  if (!BARREL_TERMINAL_SPOTS.has(termSpotTypeId) || !hadBet || checkPct < 55) return null;
  return leakFinding({
    key: `line-barrel-${linePrefix}`,
    family: 'line_barrel',
    kind: 'tendency',
    assertionTier: 'exploitability',
    target: { spotTypeId: -1, spotLabel: `${capitalized(termStreet.toLowerCase())} barrel`, street: termStreet },
    score: leakScore(checkPct / 20, opps, lineDepth * 1.5),
    metric: insightMetric('check_pct', 'Check rate', checkPct, opps),
    slices: firmBoard(boards),
    recommendation: 'following through more often — opponents will float your earlier bets',
  });
}

const LEAST_SPREAD = 25;

/** The boards on which he goes on betting much more than on others. */
function firmBoard(boards: LineBoardRow[]): InsightSlice[] {
  const [most, least] = endsOf(boards, betRaisePct);
  // With fewer than two boards both ends are undefined. An empty list takes nothing from the
  // finding but its board.
  if (!most || !least || betRaisePct(most) - betRaisePct(least) < LEAST_SPREAD) return [];
  const metric = insightMetric('bet_pct', 'Follow-through rate', betRaisePct(most), most.opps);
  return [{ ...boardBucket(most), metrics: [metric], spread: betRaisePct(most) - betRaisePct(least) }];
}

/** The boards with the highest and the lowest percentage. One alone has nothing to differ from. */
function endsOf(boards: LineBoardRow[], pctOf: (board: LineBoardRow) => number) {
  // Sorts a copy, because the list in the map is handed to more than one detector. If all rates
  // are equal, the ends differ by 0 and fail the least spread.
  const sorted = boards.toSorted((a, b) => pctOf(b) - pctOf(a));
  return sorted.length < 2 ? [] : [sorted[0], sorted.at(-1)];
}

/**
 * toLeakInsightSummary looks for this very dimension to fill in `boardTier`, so the two strings
 * must stay the same.
 */
const boardBucket = ({ boardTier, opps }: LineBoardRow) => ({
  dimension: 'board_tier',
  bucketKey: boardTier,
  bucketLabel: boardTierLabel(boardTier),
  opps,
});

/** Calls, and then folds too often, or hardly ever. */
function callsDown(line: LineRow, lines: number): InsightFinding[] {
  const { linePrefix, termStreet, opps, lineDepth, avgResultBbWinsorized: wonBb } = line;
  const findings: InsightFinding[] = [];
  // A line can't meet this condition and the next one. The lower bound doesn't exceed the observed
  // rate, so whoever reaches 0.4 here folds far more than 15 %.
  if (isSureToFold(line) && wonBb < -0.5) {
    findings.push(
      leakFinding({
        key: `line-calldown-${linePrefix}`,
        family: 'line_calldown',
        kind: 'leak',
        assertionTier: 'plan',
        target: { spotTypeId: -1, spotLabel: `${callsIn(line)}-street calldown`, street: termStreet },
        score: leakScore(foldPct(line) / 15, opps, lineDepth * 1.5),
        metric: insightMetric('fold_pct', 'Fold rate', foldPct(line), opps),
        asks: [high(inLine(line, 'foldCount'), lines)],
        recommendation: 'having a plan for later streets before calling',
      }),
    );
  }
  // The score comes from the loss, 6 BB giving 6/3 = 2 before weighting, while the opponents are
  // asked about the fold rate, which has to be low.
  if (foldPct(line) <= 15 && wonBb < -5) {
    findings.push(
      leakFinding({
        key: `line-callwide-${linePrefix}`,
        family: 'line_callwide',
        kind: 'leak',
        target: { spotTypeId: -1, spotLabel: 'wide calldown', street: termStreet },
        score: leakScore(Math.abs(wonBb) / 3, opps, lineDepth * 1.5),
        metric: insightMetric('avg_result_bb', 'Avg result', wonBb, opps),
        asks: [low(inLine(line, 'foldCount'), lines)],
        recommendation: 'tightening up — folding more of the marginal hands',
      }),
    );
  }
  return findings;
}

/** Defends on some boards and not on others. */
function foldsByBoard(line: LineRow, boards: LineBoardRow[], lines: number): InsightFinding | null {
  const { linePrefix, termStreet, termSpotLabel, lineDepth, avgResultBbWinsorized: wonBb } = line;
  const [most, least] = endsOf(boards, foldPct);
  if (termStreet === 'PREFLOP' || !least || !most || wonBb >= 0) return null;
  const spread = foldPct(most) - foldPct(least);
  if (spread < LEAST_SPREAD) return null;
  // Adds up the compared boards and not the whole line. Two boards of 5 give 10, even if the line
  // has 20 decisions, and score and evidence rest on that 10.
  const opps = sumOf(boards, board => board.opps);
  return leakFinding({
    key: `line-board-${linePrefix}`,
    family: 'line_board',
    kind: foldPct(most) >= 50 ? 'leak' : 'tendency',
    target: {
      spotTypeId: -1,
      spotLabel: shortSpotLabel(termSpotLabel),
      street: termStreet,
      ...(isFacingSpotName(termSpotLabel) && { isFacing: true }),
    },
    score: leakScore(spread / 10, opps, lineDepth),
    metric: {
      ...insightMetric('fold_spread', 'Fold spread by board', spread, opps),
      displayValue: `${rounded(spread, 0)}pp spread`,
    },
    asks: [high(inLineOnBoard(most, 'foldCount'), lines)],
    slices: [
      { ...boardBucket(most), metrics: [insightMetric('fold_pct', 'Fold rate', foldPct(most), most.opps)], spread },
    ],
    recommendation: 'building a more balanced strategy across board textures',
  });
}

function profits(line: LineRow): InsightFinding | null {
  const { linePrefix, termStreet, termSpotLabel, opps, lineDepth, avgResultBbWinsorized: wonBb } = line;
  // Exactly 1.5 BB isn't enough, while exactly 40 % of bets and raises is. A strength carries
  // neither `asks` nor a recommendation, and heroTopLeaks leaves it out.
  if (wonBb <= 1.5 || betRaisePct(line) < 40) return null;
  return leakFinding({
    key: `line-profit-${linePrefix}`,
    family: 'line_profit',
    kind: 'strength',
    target: { spotTypeId: -1, spotLabel: describeLineKey(linePrefix, termSpotLabel), street: termStreet },
    score: leakScore(wonBb + betRaisePct(line) / 30, opps, lineDepth * 1.5),
    metric: insightMetric('avg_result_bb', 'Avg result', wonBb, opps),
  });
}

/** Calls on earlier streets, and gives up. */
function givesUp(line: LineRow, lines: number): InsightFinding | null {
  const { linePrefix, termStreet, opps, lineDepth, avgResultBbWinsorized: wonBb } = line;
  // The same condition as for a calldown, but for any final spot, so one line facing a bet can
  // bring both. Here the loss adds to the score and a step weighs 2 instead of 1.5, which puts the
  // give-up first.
  if (!isSureToFold(line) || wonBb >= -0.5) return null;
  return leakFinding({
    key: `line-giveup-${linePrefix}`,
    family: 'line_giveup',
    kind: 'leak',
    assertionTier: 'plan',
    target: { spotTypeId: -1, spotLabel: `${callsIn(line)}-street give-up`, street: termStreet },
    score: leakScore(foldPct(line) / 15 + Math.abs(wonBb), opps, lineDepth * 2),
    metric: insightMetric('fold_pct', 'Fold rate', foldPct(line), opps),
    asks: [high(inLine(line, 'foldCount'), lines)],
    recommendation: 'having a plan for later streets or calling less on earlier streets',
  });
}
