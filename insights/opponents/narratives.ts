/*
 * Puts findings about an opponent into words, with one narrator for each family. Most hand a text
 * from the JSON file to tell, together with the values it may name. The four habits of a single
 * spot share tellSpotHabit, which tries a sentence about two kinds of flop, then a pointed one
 * from exploitSentence, then a general one. Flop textures have a chain of their own, in which the
 * order of the tests decides the sentence.
 */
import { capitalized } from '../../words/forms';
import type { InsightFinding, InsightSlice } from '../findings/finding';
import { positionInsight } from '../findings/positionInsight';
import { spotPhrase } from '../findings/spotPhrases';
import { boardSlice, counterBoardSlice, metricText, opportunitySuffix, tell } from '../findings/words';
import texts from './data/opponentNarratives.json';
import { exploitSentence } from './exploitSentences';

/** Explains a finding and says what to do about it. */
export type Narrator = (finding: InsightFinding) => string;

/**
 * Keys are in lower case because the label is lowered before the lookup. A label that is not
 * listed is used as it came.
 */
const HAND_CATEGORY_WORDS = new Map([
  ['offsuit other', 'weak offsuit'],
  ['suited other', 'marginal suited'],
  ['offsuit ace', 'offsuit ace-x'],
  ['pocket pair', 'pocket pairs'],
  ['suited broadway', 'suited broadway'],
  ['offsuit broadway', 'offsuit broadway'],
  ['suited ace', 'suited aces'],
  ['suited connector', 'suited connectors'],
  ['suited gapper', 'suited gappers'],
]);

const plain =
  (family: 'barrel_drop' | 'aggressive' | 'villain_line_float'): Narrator =>
  finding =>
    tell(texts[family].plain, finding);

/** By family. */
export const OPPONENT_NARRATIVES: Record<string, Narrator> = {
  // Names its metric, since the flops are to be compared by folds. The three habits below leave
  // the choice to metricText.
  overfold: finding => tellSpotHabit('overfold', finding, 'fold_pct'),
  callstation: finding => tellSpotHabit('callstation', finding),
  hyperaggro: finding => tellSpotHabit('hyperaggro', finding),
  passive: finding =>
    isAboutOneSpot(finding) ? tellSpotHabit('passive', finding) : tell(texts.passive.wholeStreet, finding),
  cross_fold: finding => {
    const [board, counter] = boardRates(finding, 'fold_pct');
    // The counter rate is passed on only along with a board rate, so it never stands without the
    // one it is compared to.
    return tell(texts.cross_fold.plain, finding, { boardRate: board, counterRate: board && counter });
  },
  barrel_drop: plain('barrel_drop'),
  aggressive: plain('aggressive'),
  street_weakness: finding =>
    tell(texts.street_weakness.plain, finding, {
      advice: finding.recommendation && capitalized(finding.recommendation),
    }),
  board_texture: tellBoardTexture,
  showdown_quality: finding => {
    // The key decides, not the family: findings of this family with another key get the plain
    // text, without hands.
    if (finding.key !== 'showdown-weak') return tell(texts.showdown_quality.plain, finding);
    const hands = finding.evidence.supportingSlices[0]?.bucketLabel;
    return tell(texts.showdown_quality.weak, finding, {
      hands: hands && (HAND_CATEGORY_WORDS.get(hands.toLowerCase()) ?? hands),
    });
  },
  villain_line_barrel: finding => {
    const board = boardSlice(finding);
    // The slice may rest on as few as 3 opportunities, but the sentence names the board from 5 on.
    // Below that it gets null.
    return tell(texts.villain_line_barrel.plain, finding, {
      frequentBoard: board && board.opps >= 5 ? board.bucketLabel : null,
    });
  },
  villain_line_float: plain('villain_line_float'),
  exploit_synthesis: finding =>
    tell(texts.exploit_synthesis.plain, finding, {
      advice: finding.recommendation ?? texts.exploit_synthesis.withoutAdvice,
    }),
  preflop_range_quality: finding => {
    const { wide, plain } = texts.preflop_range_quality;
    const examples = labelOf(finding, 'preflop_examples');
    return tell(finding.key === 'preflop-range-wide' ? wide : plain, finding, { examples });
  },
  limp_pattern: finding => {
    const { trap, plain } = texts.limp_pattern;
    return tell(finding.key === 'limp-trap' ? trap : plain, finding, { examples: labelOf(finding, 'limp_examples') });
  },
  // The examples come as one label joined by " | ", and the sentence has room for the first: "A |
  // B | C" gives "A".
  showdown_line_quality: finding =>
    tell(texts.showdown_line_quality.plain, finding, {
      top: labelOf(finding, 'top_hands'),
      example: labelOf(finding, 'showdown_examples')?.split(' | ')[0],
    }),
  // A body in the first detail section wins over the template. Without a recommendation, the label
  // of the spot fills the place of the advice.
  correlation: finding =>
    finding.detailSections?.[0]?.body ??
    tell(texts.correlation.plain, finding, { advice: finding.recommendation ?? finding.target.spotLabel }),
};

/**
 * An id of 0 or less stands for no single spot, as with a habit over a whole street.
 */
const isAboutOneSpot = ({ target }: InsightFinding) => target.spotTypeId > 0;

/**
 * Callers unpack this by place: the board that shows the habit first, its counterpart second.
 */
const boardRates = (finding: InsightFinding, metric?: string) =>
  [boardSlice(finding), counterBoardSlice(finding)].map(slice => metricText(slice, metric));

const labelOf = ({ evidence }: InsightFinding, bucketKey: string) =>
  evidence.supportingSlices.find(slice => slice.bucketKey === bucketKey)?.bucketLabel;

/** A habit in one spot: by the flops that change it, or as a pointed sentence, or in general words. */
function tellSpotHabit(
  family: 'overfold' | 'callstation' | 'hyperaggro' | 'passive',
  finding: InsightFinding,
  metric?: string,
): string {
  const { byBoard, onBoard, plain } = texts[family];
  const [boardRate, counterRate] = boardRates(finding, metric);
  const rates = { boardRate, counterRate };
  const counter = counterBoardSlice(finding);
  // Needs the mark in the key and both slices. If one is missing, the finding goes on to the
  // sentences below.
  if (finding.key.includes('-cond-') && boardSlice(finding) && counter) {
    // Without a set of counterplays a bluff is allowed. A set that lacks it takes the board to
    // bluff out of the sentence.
    const mayBluff = finding.counterplays?.has('bluff') ?? true;
    return tell(byBoard, finding, { ...rates, bluffedBoard: mayBluff ? counter.bucketLabel : null });
  }
  // The phrase is used by the pointed sentence and the general one alike, and null leaves it out
  // of both.
  const boardPhrase = isClearestOnBoard(finding) ? tell(onBoard, finding, rates) : null;
  const where = `${isAboutOneSpot(finding) ? 'when' : 'across'} ${spotPhrase(finding)}`;
  return (
    exploitSentence(
      family,
      finding.target.spotTypeId,
      {
        value: finding.evidence.primaryMetric.displayValue,
        boardPhrase,
        positionInsight: positionInsight(finding),
        opportunitySuffix: opportunitySuffix(finding),
      },
      finding.counterplays,
    ) ?? tell(plain, finding, { boardPhrase, where })
  );
}

/** The flops that were met most often may all be among those where he does it less. */
function isClearestOnBoard(finding: InsightFinding): boolean {
  const [onBoard] = boardSlice(finding)?.metrics ?? [];
  // Both are rounded first, so that a difference which vanishes in whole numbers doesn't count:
  // 60.4 against 59.6 is 60 against 60, and false.
  return onBoard !== undefined && Math.round(onBoard.value) > Math.round(finding.evidence.primaryMetric.value);
}

function tellBoardTexture(finding: InsightFinding): string {
  // What is not unpacked here stays in `otherwise`, from which the texts for the other flops are
  // taken further down.
  const { plain, raises, folds, givesUp, shifts, ...otherwise } = texts.board_texture;
  const isTier = ({ dimension }: InsightSlice) => dimension === 'board_tier';
  // The weak flops come from the supporting slices and the strong from the counter slices. Unless
  // both have a tier there is nothing to compare, and the plain text is told.
  const [weak, strong] = [finding.evidence.supportingSlices.find(isTier), finding.evidence.counterSlices.find(isTier)];
  if (!weak || !strong) return tell(plain, finding);

  const words = {
    weak: weak.bucketLabel,
    strong: strong.bucketLabel,
    foldRate: metricText(weak, 'fold_pct'),
    otherFoldRate: metricText(strong, 'fold_pct'),
    raiseRate: metricText(weak, 'raise_pct'),
    otherRaiseRate: metricText(strong, 'raise_pct'),
    otherCallRate: metricText(strong, 'call_pct'),
  };
  // Raise rates are asked first, so two of them decide the sentence even if fold rates are known
  // too. The tests after this one can rely on that, and the last on both fold rates being there.
  if (words.raiseRate && words.otherRaiseRate) return tell(raises, finding, words);
  if (!words.foldRate || !words.otherFoldRate) return tell(shifts, finding, words);
  if (!finding.target.isFacing) return tell(givesUp, finding, words);
  const { callsAndRaises, calls, fightsBack, foldsLess } = otherwise;
  // The first that names nothing unknown.
  const answer = [callsAndRaises, calls, fightsBack, foldsLess].map(text => tell(text, finding, words)).find(Boolean);
  // If none of the four texts fits, `otherwise` is undefined here.
  return tell(folds, finding, { ...words, otherwise: answer });
}
