/*
 * Judges whether the hero played a session as he usually does, by one of two yardsticks.
 * `buildAGameDrift` first compares the style figures, since their cards and the note on loose play
 * serve both. If enough decisions were graded and a baseline score exists, the scores give the
 * verdict; otherwise the number of drifted figures does. With too little for either, the verdict
 * is 'insufficient', but the cards are still returned. The functions are pure, and the texts
 * follow from the verdict.
 */
import { shownSign } from '../../../figures/rounding';
import { meanOf } from '../../../figures/sums';
import type { ReportConfidence } from '../figures';
import { signed } from '../figures';
import type { DecisionQuality } from './decisionQuality';

/** Whether the hero played as he usually does in this format. */
export type AGameDrift = {
  /** What the verdict rests on. */
  basis: 'stat-drift' | 'decision-quality';
  verdict: Verdict;
  headline: string;
  sessionMeanScore: number | null;
  baselineMeanScore: number | null;
  /**
   * Session minus baseline, so a negative number is worse play. Null whenever the verdict doesn't
   * rest on scores, even if both means are known.
   */
  scoreDelta: number | null;
  /** The share of hands that were not played well, from 0 to 1. */
  mistakeRate: number | null;
  /**
   * With scores, a tilt window or a drop of at least 8 points sets it; with style, two counted
   * figures above the norm.
   */
  tiltSignature: boolean;
  /**
   * A verdict on style gets no higher than 'medium', however many hands there are.
   */
  confidence: ReportConfidence;
  /** VPIP, PFR, 3-bet and aggression. */
  cards: StatDriftCard[];
  statDriftNote: string | null;
  bodyCopy: string;
};
type Verdict = 'insufficient' | 'held' | 'slipped' | 'off';

export type StatDriftCard = {
  stat: DriftStat;
  sessionValue: number;
  baselineValue: number;
  unit: '%' | '';
  diffText: string;
  youText: string;
  baseText: string;
  note: string;
  tone: 'ok' | 'warn';
};
type DriftStat = 'VPIP' | 'PFR' | '3-Bet' | 'AGG';

/** The style of a session or sitting. */
export type PlayedStyle = {
  vpip_pct: number | null;
  pfr_pct: number | null;
  three_bet_pct: number | null;
  aggression: number | null;
};

/** The hero's usual style, and how far it varies from session to session. */
export type StyleBaseline = Record<StyleStat, number> & { std: Record<StyleStat, number> };
export type StyleDecisions = Record<StyleStat, number>;
type StyleStat = 'vpip' | 'pfr' | 'threeBet' | 'aggression';

export type DecisionBaseline = { meanScore: number; hands: number };

const HEADLINES: Record<Verdict, string> = {
  insufficient: 'Not enough history yet to read your A-game',
  held: 'Your A-game held',
  slipped: 'Your A-game slipped',
  off: 'You were off your A-game',
};
const LOOSE_NOTE = 'Your VPIP / 3-bet ran hot too — loose-aggressive is the usual shape of tilt.';

/** `isCounted` says whether a drift of this figure counts towards the verdict. */
const STATS: {
  stat: DriftStat;
  column: keyof PlayedStyle;
  baseline: StyleStat;
  isCounted: boolean;
  decimals: number;
  unit: '%' | '';
  above: (size: string) => string;
  below: (size: string) => string;
}[] = [
  {
    stat: 'VPIP',
    column: 'vpip_pct',
    baseline: 'vpip',
    isCounted: true,
    decimals: 0,
    unit: '%',
    above: size => `${size}pp looser than your norm`,
    below: size => `${size}pp tighter than your norm`,
  },
  {
    stat: 'PFR',
    column: 'pfr_pct',
    baseline: 'pfr',
    isCounted: false,
    decimals: 0,
    unit: '%',
    above: size => `${size}pp wider than your norm`,
    below: size => `${size}pp tighter than your norm`,
  },
  {
    stat: '3-Bet',
    column: 'three_bet_pct',
    baseline: 'threeBet',
    isCounted: true,
    decimals: 0,
    unit: '%',
    above: () => 'forcing it — spew flag',
    below: () => 'too passive preflop',
  },
  {
    stat: 'AGG',
    column: 'aggression',
    baseline: 'aggression',
    isCounted: true,
    decimals: 1,
    unit: '',
    above: () => 'over-aggressive postflop',
    below: () => 'too passive postflop',
  },
];

/** So many times his usual difference from evening to evening. */
const FAR_OUT = 1.5;
/**
 * Counted in graded decisions, whereas the next two limits are in hands.
 */
const LEAST_SCORED = 15;
const LEAST_HANDS = 25;
const MANY_HANDS = 80;
const LARGE_DROP = -8;
const DROP = -4;

export function buildAGameDrift(
  played: PlayedStyle,
  baseline: StyleBaseline | null,
  context: {
    decisionQuality: DecisionQuality | null;
    decisionBaseline: DecisionBaseline | null;
    handCount: number;
    /** From how many each figure was counted. */
    decisions: StyleDecisions;
  },
): AGameDrift {
  const { decisionQuality, decisionBaseline, handCount, decisions } = context;
  const { cards, drifted, isLoose } = compareStyle(played, baseline, decisions);
  const points = decisionQuality?.points ?? [];
  const sessionMeanScore = points.length === 0 ? null : meanOf(points, ({ score }) => score);
  // Spread into each of the three results, so that the means and cards are there even when the
  // verdict rests on something else. With 3 of 20 points not graded 'good', `mistakeRate` is 0.15.
  const known = {
    sessionMeanScore,
    baselineMeanScore: decisionBaseline?.meanScore ?? null,
    mistakeRate: points.length === 0 ? null : meanOf(points, ({ grade }) => Number(grade !== 'good')),
    cards,
  };
  const noteFor = (verdict: Verdict) => (isLoose && verdict !== 'held' ? LOOSE_NOTE : null);

  // This path comes first and doesn't ask for `LEAST_HANDS`: 15 graded decisions in 20 hands give
  // a real verdict whose confidence is 'insufficient'.
  if (sessionMeanScore !== null && points.length >= LEAST_SCORED && decisionBaseline) {
    const scoreDelta = sessionMeanScore - decisionBaseline.meanScore;
    // A mean score exists only if there were points, and so `decisionQuality` can't be null here.
    const hasTilted = decisionQuality!.tiltWindowStart !== null;
    const verdict = verdictOnScores(scoreDelta, hasTilted);
    const statDriftNote = noteFor(verdict);
    return {
      ...known,
      basis: 'decision-quality',
      verdict,
      headline: HEADLINES[verdict],
      scoreDelta,
      statDriftNote,
      tiltSignature: hasTilted || scoreDelta <= LARGE_DROP,
      confidence: confidenceAfter(handCount),
      bodyCopy: bodyOnScores(verdict, scoreDelta, hasTilted, statDriftNote),
    };
  }
  if (!baseline || handCount < LEAST_HANDS) {
    return {
      ...known,
      basis: 'stat-drift',
      verdict: 'insufficient',
      headline: HEADLINES.insufficient,
      scoreDelta: null,
      tiltSignature: false,
      confidence: 'insufficient',
      statDriftNote: null,
      bodyCopy: 'Import more same-format sessions to build a baseline, then your A-game read appears here.',
    };
  }
  // Three figures are counted, PFR not being one, so 'off' means that all of them drifted. A
  // single one still passes as 'held'.
  const verdict = drifted >= 3 ? 'off' : drifted === 2 ? 'slipped' : 'held';
  return {
    ...known,
    basis: 'stat-drift',
    verdict,
    headline: HEADLINES[verdict],
    scoreDelta: null,
    tiltSignature: isLoose,
    confidence: 'medium',
    statDriftNote: noteFor(verdict),
    bodyCopy: bodyOnStyle(verdict, drifted, isLoose),
  };
}

/** Who tightened up is not on tilt: it takes two figures above the norm to call him loose. */
function compareStyle(played: PlayedStyle, baseline: StyleBaseline | null, decisions: StyleDecisions) {
  const compared = STATS.map(({ column, baseline: key, ...stat }) => {
    // An unknown figure appears as 0 on its card, and without a baseline so does the norm. Neither
    // is called a drift for that: the conditions below ask for a baseline and for at least one
    // decision.
    const [sessionValue, baselineValue] = [played[column] ?? 0, baseline?.[key] ?? 0];
    const diff = sessionValue - baselineValue;
    // The distance is measured in his own usual spread, either way: a VPIP of 31 against 25 with a
    // spread of 4 is 1.5 and counts as drifted. A spread of 0 is replaced by 1, which avoids
    // dividing by zero and makes 1.5 units the limit.
    const hasDrifted =
      baseline !== null &&
      decisions[key] > 0 && // who never could 3-bet was not too passive
      Math.abs(diff / (baseline.std[key] || 1)) >= FAR_OUT;
    const textOf = (value: number) => `${value.toFixed(stat.decimals)}${stat.unit}`;
    const card: StatDriftCard = {
      stat: stat.stat,
      sessionValue,
      baselineValue,
      unit: stat.unit,
      diffText: `${signed(diff, stat.decimals)}${stat.unit}`,
      youText: textOf(sessionValue),
      baseText: textOf(baselineValue),
      note: hasDrifted ? (diff > 0 ? stat.above : stat.below)(Math.abs(diff).toFixed(0)) : 'on plan',
      tone: hasDrifted ? 'warn' : 'ok',
    };
    // PFR can turn its card to 'warn' without moving the verdict, which is why `counts` is kept
    // apart from the card.
    return { card, counts: stat.isCounted && hasDrifted, isAbove: diff > 0 };
  });
  const counted = compared.filter(({ counts }) => counts);
  return {
    cards: compared.map(({ card }) => card),
    drifted: counted.length,
    isLoose: counted.filter(({ isAbove }) => isAbove).length >= 2,
  };
}

function verdictOnScores(delta: number, hasTilted: boolean): Verdict {
  // A tilt window makes the verdict one step harsher: a delta of -5 is 'slipped' without it and
  // 'off' with it, and -2 goes from 'held' to 'slipped'. Scores above the baseline have no verdict
  // of their own.
  if (delta <= LARGE_DROP || (hasTilted && delta <= DROP)) return 'off';
  return delta <= DROP || hasTilted ? 'slipped' : 'held';
}

function confidenceAfter(hands: number): ReportConfidence {
  if (hands < LEAST_HANDS) return 'insufficient';
  return hands >= MANY_HANDS ? 'high' : 'medium';
}

function bodyOnScores(verdict: Verdict, delta: number, hasTilted: boolean, note: string | null): string {
  const points = `${signed(delta, 0)} pts`;
  if (verdict === 'held') {
    return `Your decisions graded right around your same-format baseline (${points}). You brought your A-game.`;
  }
  // A window alone can cause 'slipped' at a delta of zero or more, and then the first sentence
  // would be untrue and is left out. Without a window the delta is -4 or lower, so at least one
  // sentence remains.
  return [
    shownSign(delta, 0) < 0 && `Your decisions graded ${points} below your same-format baseline.`,
    hasTilted && 'A run of flagged hands marks a clean tilt window to drill.',
    note,
  ]
    .filter(Boolean)
    .join(' ');
}

function bodyOnStyle(verdict: Verdict, drifted: number, isLoose: boolean): string {
  if (verdict === 'held') {
    return 'Your style stats stayed close to your same-format baseline. Analyze more hands in this session to unlock the sharper decision-quality read.';
  }
  // `drifted` is 2 or 3 here, as fewer is 'held', so the plural in the sentence fits.
  const [how, shape] = isLoose ? [' loose-aggressive', ', the usual shape of tilt'] : ['', ''];
  return `${drifted} of your core stats drifted${how} versus your same-format baseline${shape}. Analyze more hands to confirm it against decision quality.`;
}
