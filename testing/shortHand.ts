import type { HandRecord } from '../handHistory/handRecord';
import { parseHands } from '../handHistory/parser';
import { toHandRecord } from '../handHistory/toHandRecord';

/** A hand in brief. Amounts are in big blinds, and the players are called by their seats. */
export type ShortHand = {
  /** In the order of play before the flop. Six of them when left out. */
  seats?: string[];
  hero: string;
  /** "KhKd" */
  cards: string;
  /** "Ks7d2c5h9s" */
  board?: string;
  /** "UTG r2.5, SB c": f, x, c, b and r, the last with the total. Who isn't named before the flop folds. */
  preflop: string;
  flop?: string;
  turn?: string;
  river?: string;
  stacks?: Partial<Record<string, number>>;
  /** That the big blind pays for everybody. */
  anteBb?: number;
  tournament?: boolean;
};

const SIX = ['UTG', 'MP', 'CO', 'BTN', 'SB', 'BB'];
const STREETS = ['flop', 'turn', 'river'] as const;

export const readShortHand = (hand: ShortHand): HandRecord =>
  toHandRecord(parseHands(writeShortHand(hand)).parsedHands[0]!);

/** Writes a short hand as the history of a room, for tests of what happens to a hand that is read. */
export function writeShortHand(hand: ShortHand): string {
  const { seats = SIX, hero, cards, board = '', preflop, stacks = {}, anteBb = 0, tournament = false } = hand;
  const money = (bb: number) => (tournament ? `${Math.round(bb * 100)}` : `$${Number(bb.toFixed(2))}`);
  const dealt = board.match(/../g) ?? [];
  const smallBlind = seats.at(-2)!;
  const button = seats.length === 2 ? smallBlind : seats.at(-3)!;
  const inFront = new Map<string, number>([
    [smallBlind, 0.5],
    [seats.at(-1)!, 1],
  ]);
  const left = new Set(seats);
  let pot = anteBb;

  const play = (line: string): string[] =>
    line.split(', ').map(step => {
      const [seat = '', code = ''] = step.split(' ');
      const own = inFront.get(seat) ?? 0;
      const highest = Math.max(0, ...inFront.values());
      const total = code === 'c' ? Math.min(highest, stacks[seat] ?? 100) : Number(code.slice(1));
      if (code === 'f') left.delete(seat);
      if (code === 'f' || code === 'x') return `${seat}: ${code === 'f' ? 'folds' : 'checks'} `;
      inFront.set(seat, total);
      if (code === 'c') return `${seat}: calls ${money(total - own)}`;
      if (code[0] === 'b') return `${seat}: bets ${money(total)}`;
      return `${seat}: raises ${money(total - highest)} to ${money(total)}`;
    });
  /** Puts the bets into the pot, and tells what nobody has called. */
  const gather = (): string[] => {
    const [highest, next] = [...inFront].sort(([, a], [, b]) => b - a);
    const uncalled = (highest?.[1] ?? 0) - (next?.[1] ?? 0);
    pot += [...inFront.values()].reduce((sum, bb) => sum + bb, -uncalled);
    inFront.clear();
    return uncalled > 0 ? [`Uncalled bet (${money(uncalled)}) returned to ${highest![0]}`] : [];
  };

  const out = seats.filter(seat => !preflop.split(', ').some(step => step.startsWith(`${seat} `)));
  const before = [
    ...(out.length > 0 ? play(out.map(seat => `${seat} f`).join(', ')) : []),
    ...play(preflop),
    ...gather(),
  ];
  const after = STREETS.flatMap((street, i) => {
    const size = i + 3;
    if (dealt.length < size) return [];
    const shown =
      i === 0 ? `[${dealt.slice(0, 3).join(' ')}]` : `[${dealt.slice(0, size - 1).join(' ')}] [${dealt[size - 1]}]`;
    const line = hand[street];
    return [`*** ${street.toUpperCase()} *** ${shown}`, ...(line ? [...play(line), ...gather()] : [])];
  });
  const game = tournament ? 'Tournament #3001, $10+$1 USD ' : '';
  const blinds = tournament ? '- Level I (50/100)' : `(${money(0.5)}/${money(1)} USD)`;
  return [
    `PokerStars Hand #24000000001: ${game} Hold'em No Limit ${blinds} - 2024/01/03 20:15:00 CET [2024/01/03 14:15:00 ET]`,
    `Table 'Elara' ${Math.max(6, seats.length)}-max Seat #${seats.indexOf(button) + 1} is the button`,
    ...seats.map((seat, i) => `Seat ${i + 1}: ${seat} (${money(stacks[seat] ?? 100)} in chips)`),
    `${smallBlind}: posts small blind ${money(0.5)}`,
    `${seats.at(-1)}: posts big blind ${money(1)}`,
    ...(anteBb > 0 ? [`${seats.at(-1)}: posts the ante ${money(anteBb)}`] : []),
    '*** HOLE CARDS ***',
    `Dealt to ${hero} [${cards.slice(0, 2)} ${cards.slice(2)}]`,
    ...before,
    ...after,
    `${[...left][0]} collected ${money(pot)} from pot`,
    '*** SUMMARY ***',
    `Total pot ${money(pot)} | Rake ${money(0)}`,
    ...(dealt.length > 0 ? [`Board [${dealt.join(' ')}]`] : []),
  ].join('\n');
}
