import { sumOf } from '../../figures/sums';
import { SHOWDOWN_OUTCOME_WORDS } from '../../poker/handClassWords';
import { formatPct } from '../../poker/numberFormats';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { copyText } from '../copy/copy';
import { handFamilyName } from '../phrases/handNames';

/** How the hand stands at showdown against all that has bet, in shares. Only the river has one. */
export type Showdown = { ahead: number; tie: number; lose: number };

export function showdownOf(fact: StepFacts['SHOWDOWN_PRICE'] | undefined): Showdown | null {
  if (!fact) return null;
  const { ahead_vs_bet_range: ahead, tie_vs_bet_range: tie, behind_vs_bet_range: behind } = fact;
  return { ahead, tie: tie ?? 0, lose: behind ?? 1 - ahead - (tie ?? 0) };
}
/** Who loses to so few hands can call as if he lost to none. */
export const LEAST_LOSS = 0.02;
/** Fewer are not worth a word. */
export const LEAST_TOLD_LOSS = 0.005;

/** His betting range as a bar, from what the player beats to what beats him. */
export type ShowdownLedger = {
  segs: LedgerSegment[];
  priceLabel: string;
  footer: { win: string; chop: string | null; lose: string | null };
};
type Outcome = keyof typeof SHOWDOWN_OUTCOME_WORDS;
export type LedgerSegment = {
  id: string;
  kind: Outcome;
  label: string;
  share: number;
  /** Small segments are drawn larger than they are, or nobody would see them. */
  width: number;
  fill: string;
  pctLabel: string;
};

const FILLS: Record<Outcome, string> = { beat: '#4bde80', even: 'rgba(255,255,255,0.34)', lose: '#C4604E' };
const OUTCOMES = Object.keys(FILLS) as Outcome[];

export function buildShowdownLedger(fact: StepFacts['SHOWDOWN_PRICE'] | undefined): ShowdownLedger | null {
  const showdown = showdownOf(fact);
  if (!fact || !showdown || fact.tiers.length === 0) return null;
  const total = sumOf(fact.tiers, ({ share }) => share);
  const weightOf = (share: number) => Math.log(1 + (share / total) * 48);
  const weights = sumOf(fact.tiers, ({ share }) => weightOf(share));
  const segs = fact.tiers.map((tier): LedgerSegment => {
    const kind = outcomeOf(tier);
    return {
      id: tier.t,
      kind,
      label: `${handFamilyName(tier.t)} (${SHOWDOWN_OUTCOME_WORDS[kind]})`,
      share: tier.share,
      width: weightOf(tier.share) / weights,
      fill: FILLS[kind],
      pctLabel: formatPct(tier.share / total)!,
    };
  });
  const { ahead, tie, lose } = showdown;
  return {
    segs: segs.sort((a, b) => OUTCOMES.indexOf(a.kind) - OUTCOMES.indexOf(b.kind) || b.share - a.share),
    priceLabel: formatPct(fact.required_equity)!,
    footer: {
      win: copyText('outlook.ledger.tiers.win', { ahead: formatPct(ahead) }),
      chop: tie > 0.02 ? copyText('outlook.ledger.tiers.chop', { tie: formatPct(tie) }) : null,
      lose: lose > 0.02 ? copyText('outlook.ledger.tiers.lose', { lose: formatPct(lose) }) : null,
    },
  };
}

function outcomeOf({ beat, tie, lose }: StepFacts['SHOWDOWN_PRICE']['tiers'][number]): Outcome {
  if (lose > beat && lose >= tie) return 'lose';
  return tie > beat && tie > lose ? 'even' : 'beat';
}
