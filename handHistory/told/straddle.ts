import type { PositionLabel } from '../handRecord';
import { seatName } from '../positions';
import { stackInBb } from './amounts';
import type { Assume } from './assumptions';
import type { Seating } from './seating';
import { SEAT, seatCalled } from './seatWords';
import { AMOUNT, stackIn } from './stacks';
import type { ToldGame, ToldHand } from './toldHand';

/** Notes who has straddled, and to how much, and answers the text without it. */
export function readStraddle(text: string, game: ToldGame): string {
  if (!/straddl/i.test(text)) return text;
  const told = [...text.matchAll(STRADDLE)];
  const [, before, , behind] = told.findLast(([, before, , behind]) => before ?? behind) ?? [];
  const amount = told.map(([, , small, , large]) => small ?? large).findLast(Boolean);
  const isHero = /^(?:i|hero)$/i.test(before ?? '');
  // "The straddle calls" speaks of somebody, and he is under the gun unless his seat is told.
  const seat = seatCalled(behind ?? before ?? '') ?? (text.search(STRADDLER) < 0 ? null : 'UTG');
  game.straddle = { player: isHero ? 'hero' : seat, size: amount ? stackIn(amount) : (game.straddle?.size ?? null) };
  const withoutNames = text.replace(STRADDLER, seat ?? '');
  return withoutNames.replace(STRADDLE, ' ') + (isHero && seat ? `. I am ${seat}.` : '');
}

const ACTS =
  '(?:calls?|called|folds?|folded|checks?|checked|raises?|raised|opens?|opened|jams?|shoves?|limps?|defends?|[3-5]-?bets?)';
/** "The straddle calls", "I'm in the straddle" */
const STRADDLER = new RegExp(
  `\\b(?:the +)?straddle(?:r\\b|(?= +${ACTS}\\b))|(?<=\\b(?:in|from) +(?:the +)?)straddle\\b`,
  'gi',
);
/** "UTG straddles to 10", "with a $4 straddle", "straddle on the button" */
const STRADDLE = new RegExp(
  `(?:(?<!\\w)(${SEAT}|i|hero) +(?:(?:has|have|puts?|posts?|on|an?|the) +)*)?(?:\\b(?:with|an?|the) +)*(?:${AMOUNT} +)?(?<!\\w)(?:(?:double|re)[ -]?)?straddl(?:e[sd]?|ing)\\b(?: +(?:is +|was +)?(?:(?:on|from|in|the) +)+(${SEAT})(?! +${ACTS}))?(?:(?: +(?:is|was|it|to|for|of|on))* +\\(?${AMOUNT}\\)?)?`,
  'gi',
);

/** Mostly the player behind the big blind. But who has straddled isn't the first to act, so then it is the button. */
export function assumedStraddler(
  { steps }: ToldHand,
  { positions, hero, villain, positionOf }: Pick<Seating, 'positions' | 'hero' | 'villain' | 'positionOf'>,
  assume: Assume,
): PositionLabel {
  const button = positions.at(-1)!;
  const behindBlinds = positions[2] ?? button;
  const player = steps[0]?.player ?? 'hero';
  const first = player === 'hero' ? hero : player === 'villain' || player === 'both' ? villain : positionOf(player);
  const usual = seatName(first === behindBlinds ? button : behindBlinds);
  const seats = [...new Set([behindBlinds, button])].map(seatName);
  const chosen = assume.choice('straddler', usual, seats, 'Who straddled', "You didn't say who it was.");
  return positions.find(position => seatName(position) === chosen)!;
}

/** What the straddler has in front of him, in big blinds. */
export function straddleBb({ straddle }: ToldGame, bigBlind: number, assume: Assume): number {
  if (!straddle) return 0;
  return straddle.size
    ? Math.max(1, stackInBb(straddle.size, bigBlind, USUAL_BB))
    : assume.number('straddleBB', USUAL_BB, 'Straddle, in bb', 'You named no size, so it is twice the big blind.');
}
const USUAL_BB = 2;
