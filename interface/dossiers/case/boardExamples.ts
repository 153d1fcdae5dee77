import type { InsightEvidence } from '../../../insights/findings/finding';

export type BoardExample = {
  cards: string[];
  label: string;
  /** What he does on such a flop, where that is known. */
  behavior: string | null;
  /** Whether that is the habit that the insight is about. */
  isWeak: boolean | null;
};

/** Flops that stand for the kind of board that a text names. */
const BOARD_TEXTURE_EXAMPLES = [
  { key: 'ace-high', named: /ace-high/i, cards: ['As', '9d', '4c'], label: 'Ace-high' },
  { key: 'king-high', named: /king-high/i, cards: ['Kh', '8s', '3d'], label: 'King-high' },
  { key: 'broadway', named: /broadway|QJT/i, cards: ['Qd', 'Jh', 'Ts'], label: 'Broadway' },
  { key: 'low-card', named: /low[- ]card/i, cards: ['7s', '5h', '2c'], label: 'Low' },
  { key: 'two-tone', named: /two[- ]tone|twotone/i, cards: ['Jh', '8h', '3d'], label: 'Two-tone' },
  { key: 'monotone', named: /monotone/i, cards: ['Jh', '8h', '4h'], label: 'Monotone' },
  { key: 'rainbow', named: /rainbow/i, cards: ['Ts', '7h', '3d'], label: 'Rainbow' },
  { key: 'paired', named: /paired/i, cards: ['9s', '9d', '5c'], label: 'Paired' },
];
const MOST_EXAMPLES = 2;

/** The boards that an insight speaks of, each with what he does there. */
export function insightBoardExamples(text: string, evidence: InsightEvidence): BoardExample[] {
  const slices = [
    ...evidence.supportingSlices.map(slice => ({ ...slice, isWeak: true })),
    ...evidence.counterSlices.map(slice => ({ ...slice, isWeak: false })),
  ];
  const known = new Map(
    slices.flatMap(({ bucketLabel, metrics, isWeak }) => {
      const fold = metrics.find(({ key }) => key === 'fold_pct');
      return fold
        ? [[bucketLabel.toLowerCase(), { behavior: `Folds ${fold.value.toFixed(0)}%`, isWeak }] as const]
        : [];
    }),
  );
  return BOARD_TEXTURE_EXAMPLES.filter(({ named }) => named.test(text))
    .slice(0, MOST_EXAMPLES)
    .map(({ key, cards, label }) => ({
      cards,
      label,
      behavior: null,
      isWeak: null,
      ...(known.get(label.toLowerCase()) ?? known.get(key)),
    }));
}
