import type { SpotStreet } from '../../classification/spotIds';
import { sumOf } from '../../figures/sums';
import { fillText, type Words } from '../../words/fillText';
import { boardTierLabel } from '../boardWords';
import { entryWord, isAggressiveAction, parseLineKey } from '../findings/spotNames';
import type { BoardTier } from '../patternsContext';
import spotVerbs from './data/spotVerbs.json';
import texts from './data/verdictTexts.json';

/** A leak or strength as the page names it. Any other kind is told neutrally. */
export type InsightRef = { key: string; kind: string };

/** What a leak or strength rests on, in a sentence and a paragraph. */
export type InsightVerdict = { verdict: string; detail: string; confidence: 'insufficient' | 'noisy' | 'solid' };

/** The hero's decisions that an insight is about: those of a spot, those behind a line, or all of them. */
export type InsightTarget = { spotTypeId: number } | { linePrefix: string } | 'all';

/** What these decisions tell. Results are in big blinds, each as 50 at most. */
export type InsightEvidence = {
  opps: number;
  /** The share of decisions in huge pots, from 0 to 1. */
  outlierShare: number;
  /** By how much huge pots change the average. */
  winsorGapBb: number;
  /** From the lowest average to the highest. */
  boards: Slice<{ tier: BoardTier }>[];
  positions: Slice<{ label: string }>[];
  /** The most frequent lines into the spot. */
  lines: Slice<{ linePrefix: string }>[];
  spot?: { display_name: string; street: SpotStreet };
};
type Slice<Key> = Key & { opps: number; avgBb: number };

const LEAST_OPPS = 15;
const RELIABLE_OPPS = 40;
const LEAST_OF_LINE = 15;
const LEAST_OF_SLICE = 10;
const MANY_OUTLIERS = 0.4;
const FEW_OUTLIERS = 0.15;
const LARGE_SPREAD_BB = 3;

/** Which decisions the key means, such as "line-barrel-20:4>52:3", "board-52", "base-facing-22" or "cross-overfold". */
export function parseInsightKey(key: string): InsightTarget | null {
  if (key.startsWith('cross-')) return 'all';
  const linePrefix = /^line-[a-z]+-(.+)$/s.exec(key)?.[1];
  if (linePrefix) return { linePrefix };
  const spot = /^board-\s*([+-]?\d+)/.exec(key)?.[1] ?? /^base-(?:.*-)?(\d+)$/s.exec(key)?.[1];
  if (spot === undefined) return null;
  return Number(spot) > 0 ? { spotTypeId: Number(spot) } : 'all';
}

type Story = { verdict: string; detail: string };
type Rung = (evidence: InsightEvidence, kind: 'leak' | 'strength' | 'neutral') => InsightVerdict | null;

// The first one that has something to say decides.
const RUNGS: Rung[] = [
  ({ opps }) => (opps < LEAST_OPPS ? { ...texts.early, confidence: 'insufficient' } : null),
  ({ outlierShare, winsorGapBb }, kind) => {
    if (outlierShare <= MANY_OUTLIERS) return null;
    const { verdict, detail } = texts.bigPots[kind];
    const isDramatic = kind === 'leak' && winsorGapBb > LARGE_SPREAD_BB;
    return { verdict, detail: detail + (isDramatic ? texts.bigPotsMatter : ''), confidence: 'noisy' };
  },
  ({ lines, spot }) => {
    const [top] = lines;
    const share = top ? top.opps / sumOf(lines, ({ opps }) => opps) : 0;
    if (!top || share <= 0.3 || top.avgBb >= -0.5) return null;
    const phrase = spot ? spotPhrase(spot) : '';
    const way = describeLine(top.linePrefix) + (phrase && fillText(texts.lineBeforeSpot, { spot: phrase }));
    const isRare = top.opps < LEAST_OF_LINE;
    return {
      verdict: fillText(texts.line.verdict, { line: way }),
      detail: texts.line.detail + (isRare ? texts.lineIsRare : ''),
      confidence: isRare ? 'noisy' : 'solid',
    };
  },
  ({ boards }, kind) => {
    const [worst, best] = [boards[0], boards.at(-1)];
    if (kind !== 'leak' || !worst || !best || best.avgBb - worst.avgBb < LARGE_SPREAD_BB) return null;
    return tell(texts.board, { worst: boardTierLabel(worst.tier), best: boardTierLabel(best.tier) }, worst.opps);
  },
  ({ positions }, kind) => {
    const [worst, best] = [positions[0], positions.at(-1)];
    if (kind !== 'leak' || !worst || !best || best.avgBb - worst.avgBb < LARGE_SPREAD_BB) return null;
    return tell(texts.position, { position: worst.label }, worst.opps);
  },
  ({ opps, outlierShare }, kind) =>
    outlierShare < FEW_OUTLIERS && opps >= RELIABLE_OPPS ? { ...texts.solid[kind], confidence: 'solid' } : null,
  () => ({ ...texts.developing, confidence: 'noisy' }),
];

export function synthesizeVerdict(kind: string, evidence: InsightEvidence): InsightVerdict {
  const known = kind === 'leak' || kind === 'strength' ? kind : 'neutral';
  for (const rung of RUNGS) {
    const verdict = rung(evidence, known);
    if (verdict) return verdict;
  }
  throw new Error(`synthesizeVerdict: nothing fits to an insight of kind "${kind}"`);
}

const tell = ({ verdict, detail }: Story, words: Words, opps: number): InsightVerdict => ({
  verdict: fillText(verdict, words),
  detail: fillText(detail, words),
  confidence: opps >= LEAST_OF_SLICE ? 'solid' : 'noisy',
});

/** As in "double barrel on the turn". */
function spotPhrase({ display_name, street }: { display_name: string; street: SpotStreet }): string {
  const words = display_name
    .replace(/\s*(opportunity|\(HU\))/gi, '')
    .replace(/\s*\(MW\)/gi, ' multiway')
    .replace(/^facing\s+(an?\s+)?/i, (_, article) => (article ? 'face a ' : 'face '));
  return `${words.toLowerCase().trim()} on the ${street.toLowerCase()}`;
}

const SPOT_VERBS = new Map(Object.entries(spotVerbs));
const ACTION_VERBS = new Map(['fold', 'check', 'call', 'bet', 'raise', 'jam'].map((verb, index) => [index + 1, verb]));

/** As in "c-bet then call face barrel" for "20:4>52:3". */
const describeLine = (linePrefix: string) =>
  parseLineKey(linePrefix)
    .map(step => {
      const words = SPOT_VERBS.get(`${step.spotTypeId}`) ?? `spot-${step.spotTypeId}`;
      const deed = isAggressiveAction(step.actionId) ? words : `${ACTION_VERBS.get(step.actionId) ?? '?'} ${words}`;
      return entryWord(step) ?? deed;
    })
    .join(' then ');
