import type { Words } from '../../words/fillText';
import { type InsightFinding, type InsightSlice, pctText, rounded } from '../findings/finding';
import {
  boardSlice,
  counterBoardSlice,
  degreeWord,
  metricText,
  positionSlice,
  slicesOf,
  tell,
} from '../findings/words';
import texts from './data/heroNarratives.json';

/** Explains a finding about the player's own game. */
export type Narrator = (finding: InsightFinding) => string;

/** For the families that have no words of their own. */
export const defaultNarrative: Narrator = finding => tell(texts.other, finding);

const plain =
  (parts: string[]): Narrator =>
  finding =>
    tell(parts, finding, frequentPlaces(finding));

/** By family. */
export const HERO_NARRATIVES: Record<string, Narrator> = {
  overfold: plain(texts.overfold),
  passive: plain(texts.passive),
  cross_fold: plain(texts.cross_fold),
  callstation: defaultNarrative,
  aggro_leak: plain(texts.aggro_leak),
  result_strength: finding => tell(texts.result_strength[placesOf(finding)], finding, frequentPlaces(finding)),
  call_strength: plain(texts.call_strength),
  result_leak: finding =>
    tell(texts.result_leak[placesOf(finding)], finding, {
      ...frequentPlaces(finding),
      action: /your\s+(folding|calling|checking|betting)\s+frequency/.exec(finding.recommendation ?? '')?.[1],
    }),
  notable_negative: plain(texts.notable_negative),
  notable_positive: plain(texts.notable_positive),
  board_weakness: finding => {
    const { position, leakAdvice, advice, end } = texts.board_weakness;
    const hint = finding.kind === 'leak' ? leakAdvice : advice;
    const words = { ...frequentPlaces(finding), degree: degreeOf(boardSlice(finding)) };
    return tell([boardWeaknessOpening(finding), position, hint, end], finding, words);
  },
  spot_archetype_activity: finding =>
    tell(texts.spot_archetype_activity, finding, firstTwo(finding, 'board_archetype', 'active_pct')),
  spot_archetype_result: finding => {
    const { opening, leakAdvice, advice, end } = texts.spot_archetype_result;
    const [first, second] = slicesOf(finding, 'board_archetype');
    const words = { first: first?.bucketLabel, second: second?.bucketLabel, degree: degreeOf(second) };
    return tell([...opening, finding.kind === 'leak' ? leakAdvice : advice, end], finding, words);
  },
  spot_sizing_profit: finding => {
    const { opening, several, one, end } = texts.spot_sizing_profit;
    const [first, second] = slicesOf(finding, 'facing_size');
    const differ = first && second && first.bucketKey !== second.bucketKey;
    return tell([opening, ...(differ ? several : one), end], finding, {
      first: first?.bucketLabel.toLowerCase(),
      second: second?.bucketLabel.toLowerCase(),
      firstResult: metricText(first, 'avg_result_bb'),
      secondResult: metricText(second, 'avg_result_bb'),
      firstUsage: metricText(first, 'usage_pct'),
    });
  },
  spot_sizing_fold: finding => {
    const words = firstTwo(finding, 'facing_size', 'fold_pct');
    const sizes = { first: words.first?.toLowerCase(), second: words.second?.toLowerCase() };
    return tell(texts.spot_sizing_fold, finding, { ...words, ...sizes });
  },
  cross_initiative: plain(texts.cross_initiative),
  cross_passive: plain(texts.cross_passive),
  cross_street: finding =>
    tell(texts.cross_street, finding, { weakStreet: finding.evidence.primaryMetric.displayValue.toLowerCase() }),
  mdf_violation: finding => {
    const { opening, multiway, headsUp, board, river, turn, flop, end } = texts.mdf_violation;
    const { baseline } = finding.evidence.primaryMetric;
    const isMultiway = finding.target.spotLabel.toLowerCase().includes('multiway');
    const advice = new Map([
      ['RIVER', river],
      ['TURN', turn],
    ]).get(finding.target.street.toUpperCase());
    return tell([opening, isMultiway ? multiway : headsUp, board, advice ?? flop, end], finding, {
      ...frequentPlaces(finding),
      size: slicesOf(finding, 'facing_size')[0]?.bucketLabel.toLowerCase() ?? 'this sizing',
      defend: baseline === undefined ? null : pctText(100 - baseline),
      boardFold: metricText(boardSlice(finding), 'fold_pct'),
    });
  },
  population_deviation: finding => {
    const { strength, other } = texts.population_deviation;
    const { value, baseline = value, baselineDisplay } = finding.evidence.primaryMetric;
    return tell(finding.kind === 'strength' ? strength : other, finding, {
      winners: baselineDisplay ?? '?',
      gap: rounded(Math.abs(value - baseline), 0),
    });
  },
  conditional_frequency: finding =>
    tell(texts.conditional_frequency, finding, firstTwo(finding, 'board_tier', 'fold_pct')),
  action_outcome: finding => {
    const [line] = slicesOf(finding, 'line');
    return tell(texts.action_outcome, finding, {
      action: /\((\w+)/.exec(finding.evidence.primaryMetric.label)?.[1] ?? 'most-used action',
      line: line?.bucketLabel.toLowerCase(),
      lineResult: metricText(line),
    });
  },
  line_barrel: finding => {
    const board = boardSlice(finding);
    const isFirm = board && (board.spread ?? 0) >= 25 && metricText(board, 'bet_pct') !== null;
    return tell(texts.line_barrel, finding, {
      decision: finding.target.spotLabel.toLowerCase(),
      firmBoard: isFirm ? board.bucketLabel : null,
    });
  },
  line_calldown: plain(texts.line_calldown),
  line_callwide: plain(texts.line_callwide),
  line_board: finding => {
    const boardFold = metricText(boardSlice(finding), 'fold_pct');
    return tell(boardFold === null ? texts.line_board.varies : texts.line_board.folds, finding, { boardFold });
  },
  line_profit: plain(texts.line_profit),
  line_giveup: plain(texts.line_giveup),
};

/** So many decisions make it worth naming the flop or the position. */
const LEAST_IN_PLACE = 8;

function frequentPlaces(finding: InsightFinding): Words {
  const labelOf = (slice: InsightSlice | undefined) =>
    slice && slice.opps >= LEAST_IN_PLACE ? slice.bucketLabel : undefined;
  return { frequentBoard: labelOf(boardSlice(finding)), frequentPosition: labelOf(positionSlice(finding)) };
}

function placesOf(finding: InsightFinding): 'both' | 'board' | 'position' | 'neither' {
  const { frequentBoard, frequentPosition } = frequentPlaces(finding);
  if (frequentBoard) return frequentPosition ? 'both' : 'board';
  return frequentPosition ? 'position' : 'neither';
}

function boardWeaknessOpening(finding: InsightFinding): string {
  const { noBoard, oneBoard, leak, tendency } = texts.board_weakness;
  const board = boardSlice(finding);
  if (!board) return noBoard;
  if (!counterBoardSlice(finding)) return oneBoard;
  if (degreeOf(board) === null) return noBoard;
  return finding.kind === 'leak' ? leak : tendency;
}

/** How much is lost there. Null when that is unknown. */
function degreeOf(slice: InsightSlice | undefined): string | null {
  const result = slice?.metrics.find(({ key }) => key === 'avg_result_bb');
  return result ? degreeWord(result.value) : null;
}

/** The first two slices of a dimension, with the same metric of each. */
function firstTwo(finding: InsightFinding, dimension: string, metric: string) {
  const [first, second] = slicesOf(finding, dimension);
  return {
    first: first?.bucketLabel,
    second: second?.bucketLabel,
    firstRate: metricText(first, metric),
    secondRate: metricText(second, metric),
  };
}
