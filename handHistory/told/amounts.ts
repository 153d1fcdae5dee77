import type { ToldHand, ToldSize, ToldStack, ToldStep } from './toldHand';

export type Stakes = { sbBb: number; anteBb: number; straddleBb: number; bigBlind: number; speaksMoney: boolean };

const isOpen = ({ street, action, level }: ToldStep) =>
  street === 'preflop' && action === 'raise' && (level ?? 1) === 1;
const bareAmountOf = (step: ToldStep | undefined) =>
  step?.size?.of === 'chips' && step.size.unit === null && !step.size.isMore ? step.size.amount : null;

/** Whether bare numbers are money. Nobody opens to less than two big blinds, so the first raise often tells. */
export function speaksMoney({ game, steps }: ToldHand, bigBlind: number): boolean {
  const hasSign = steps.some(({ size }) => size?.of === 'chips' && size.unit === 'money');
  const open = bareAmountOf(steps.find(isOpen));
  if (hasSign || open === null) return hasSign || game.speaksMoney;
  if (open / bigBlind < 2) return false;
  return open < 2 || game.speaksMoney;
}

/** An open of this size, in big blinds, is money at a table whose blinds nobody has told. */
const LARGEST_OPEN_BB = 8;

/** Money without blinds tells no size at all. */
export function needsBlinds({ game, steps }: ToldHand): boolean {
  if (game.blinds) return false;
  if (game.straddle?.size && game.straddle.size.unit !== 'bb') return true;
  const stacks = Object.values(game.stacks);
  const sizes = steps.flatMap(({ size }) => (size?.of === 'chips' ? size : []));
  return (
    [...stacks, ...sizes].some(({ unit }) => unit === 'money') ||
    (bareAmountOf(steps.find(isOpen)) ?? 0) > LARGEST_OPEN_BB
  );
}

/** A bare number is money where the blinds are told in money, unless that makes it too small for a bet. */
export function sizeInBb(
  { amount, unit }: Extract<ToldSize, { of: 'chips' }>,
  { bigBlind, speaksMoney }: Stakes,
  leastBb: number,
): number {
  const asMoney = amount / bigBlind;
  if (unit === 'money') return asMoney;
  return unit === null && speaksMoney && asMoney > Math.max(leastBb, 0.9) ? asMoney : amount;
}

/** A bare number is money or big blinds, whichever makes the more usual stack. */
export function stackInBb({ amount, unit }: ToldStack, bigBlind: number, usualBb: number): number {
  const asMoney = amount / bigBlind;
  if (unit !== null) return unit === 'money' ? asMoney : amount;
  const distance = (bb: number) => Math.abs(Math.log(bb / usualBb));
  return distance(asMoney) < distance(amount) ? asMoney : amount;
}

/** "45k", "1.8m" */
export const timesOf = (letter = '') => ({ k: 1000, m: 1_000_000 })[letter.toLowerCase()] ?? 1;
