import { roundTo } from '../../../figures/rounding';
import type { DecisionSolver } from '../../../study/decisionSnapshot';

type Outlook = { gains: number; neutral: number; losses: number };

const NEXT_STREETS: Partial<Record<string, string>> = { PREFLOP: 'Flop', FLOP: 'Turn', TURN: 'River' };
/** "Turn Outlook" */
export const outlookTitle = (street = '') => `${NEXT_STREETS[street.toUpperCase()] ?? 'Next Street'} Outlook`;

/** With less equity a hand is lost, in percent. */
const LEAST_EQUITY = 10;
/** Whoever answers an all-in has nothing left to protect his hand with, and a lost hand needs no protection. */
export function hasChoices(startingEquity: number, solver: DecisionSolver | null | undefined): boolean {
  const actions = solver?.optimalStrategy?.actionFrequencies ?? [];
  const isAllIn = actions.length > 0 && actions.every(({ action = '' }) => /^(call|fold)/i.test(action));
  return startingEquity >= LEAST_EQUITY && !isAllIn;
}

/** What the cards do, and for a hand that has choices left what to make of it. */
export function outlookSentence({ gains, neutral, losses }: Outlook, isChoosing: boolean): string {
  const total = gains + neutral + losses;
  const [improvePct, hurtPct] = [(gains / total) * 100, (losses / total) * 100];
  const withAdvice = (text: string, advice: string) => (isChoosing ? `${text} ${advice}` : text);
  if (improvePct >= 60) return withAdvice('Most cards improve your hand.', 'Favorable to see another card.');
  if (hurtPct >= 50) {
    return withAdvice('Over half the deck hurts your equity.', 'Protect your hand or proceed carefully.');
  }
  if (improvePct >= 40 && hurtPct >= 30) return 'High-variance spot — many cards swing equity significantly.';
  if (neutral > total / 2) return "Stable runout — most cards don't change much.";
  return `Mixed runout with ${gains} improving and ${losses} hurting cards.`;
}

/** The mean over all cards: "±0", "+0.4", "-2". */
export function averageChangeText(change: number): string {
  const size = Math.abs(change);
  if (size < 0.05) return '±0';
  return `${change > 0 ? '+' : ''}${size < 1 ? roundTo(change, 1) : Math.round(change) + 0}`;
}

/** Of one card: "+12", "-7". */
export function cardChangeText(change: number): string {
  const whole = Math.round(change) + 0;
  return `${whole >= 0 ? '+' : ''}${whole}`;
}

/** The first that takes a change gives the card its colours. */
const CARD_LOOKS: { takes: (change: number) => boolean; look: string }[] = [
  { takes: change => change >= 15, look: 'bg-good/35 text-good' },
  { takes: change => change >= 8, look: 'bg-good/22 text-good' },
  { takes: change => change >= 3, look: 'bg-good/12 text-good/85' },
  { takes: change => change > 0, look: 'bg-white/8 text-white/75' },
  { takes: change => change > -3, look: 'bg-white/5 text-white/65' },
  { takes: change => change > -8, look: 'bg-[#52525b]/30 text-text-2' },
  { takes: change => change > -15, look: 'bg-[#52525b]/55 text-text-2' },
  { takes: () => true, look: 'bg-[#52525b]/85 text-text' },
];
export const cardLook = (change: number) => CARD_LOOKS.find(({ takes }) => takes(change))!.look;

/** What the colours mean. */
export const OUTLOOK_KEY = [
  { label: '+15%+', look: cardLook(15) },
  { label: '+3-15%', look: cardLook(8) },
  { label: '±3%', look: cardLook(0) },
  { label: '-3-15%', look: cardLook(-8) },
  { label: '-15%+', look: cardLook(-15) },
];
