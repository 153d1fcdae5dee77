import { SEAT, seatCalled } from './seatWords';
import { AMOUNT, stackIn } from './stacks';
import type { ToldGame, ToldHand, ToldStep } from './toldHand';

/**
 * Notes who has straddled, and to how much, and answers the text without it. A straddle counts as the big blind, and who posted it as
 * the first to call it.
 */
export function readStraddle(text: string, game: ToldGame): string {
  if (!/straddl/i.test(text)) return text;
  const told = [...text.matchAll(STRADDLE)];
  const [, before, , behind] = told.find(([, before, , behind]) => before ?? behind) ?? [];
  const amount = told.map(([, , small, , large]) => small ?? large).find(Boolean);
  const isHero = /^(?:i|hero)$/i.test(before ?? '');
  const seat = seatCalled(behind ?? before ?? '') ?? 'UTG';
  const stack = amount === undefined ? null : stackIn(amount);
  game.straddle = { seat, amount: stack && stack.unit !== 'bb' ? stack.amount : null };
  const withoutNames = text.replace(STRADDLER, seat);
  return withoutNames.replace(STRADDLE, ' ') + (isHero ? `. I am ${seat}.` : '');
}

/** Who names no size posts twice the big blind. */
export const straddledBlinds = ({ bb }: { bb: number }, { amount }: NonNullable<ToldGame['straddle']>) => ({
  sb: bb,
  bb: amount && amount > bb ? amount : 2 * bb,
});

const ACTS =
  '(?:calls?|called|folds?|folded|checks?|checked|raises?|raised|jams?|shoves?|limps?|defends?|[3-5]-?bets?)';
/** "The straddle calls", "I'm in the straddle" */
const STRADDLER = new RegExp(
  `\\b(?:the +)?straddle(?:r\\b|(?= +${ACTS}\\b))|(?<=\\b(?:in|from) +(?:the +)?)straddle\\b`,
  'gi',
);
/** "UTG straddles to 10", "with a $4 straddle", "straddle on the button" */
const STRADDLE = new RegExp(
  `(?:(?<!\\w)(${SEAT}|i|hero) +(?:(?:has|have|puts?|posts?|on|an?|the) +)*)?(?:\\b(?:with|an?|the) +)*(?:${AMOUNT} +)?(?<!\\w)straddl(?:e[sd]?|ing)\\b(?: +(?:is +|was +)?(?:on|from|in) +(?:the +)?(${SEAT}))?(?:(?: +(?:is|was|it|to|for|of|on))* +${AMOUNT})?`,
  'gi',
);

type Played = Pick<ToldHand, 'steps' | 'seats'>;

/** What is called before the first raise is the straddle. */
export function withStraddle<Told extends Played>(told: Told, { straddle }: ToldGame): Told {
  if (!straddle) return told;
  const { seat } = straddle;
  const { hero } = told.seats;
  const isHis = ({ player }: ToldStep) => player === seat || (player === 'hero' && hero === seat);
  const firstRaise = told.steps.findIndex(({ action }) => ['raise', 'jam', 'bet'].includes(action));
  const steps = told.steps
    .map((step, at) =>
      step.action === 'call' && (firstRaise < 0 || at < firstRaise) ? { ...step, action: 'limp' as const } : step,
    )
    .filter(step => !(isHis(step) && step.action === 'check' && step.street === 'preflop'));
  // Behind the blinds he is the first to act. Elsewhere his turn comes as it is told.
  const isFirst = seat === 'UTG' && (hero === seat || steps.some(isHis));
  const posted: ToldStep = {
    street: 'preflop',
    player: seat,
    action: 'limp',
    isAllIn: false,
    size: null,
    isMentioned: false,
  };
  return { ...told, steps: isFirst ? [posted, ...steps] : steps };
}
