import type { PlayedHand } from './playedHand';
import { createRandom } from './random';
import { playCashSitting } from './sitting';
import { customsOf, type WrittenRoom, writeFile } from './writers';

export type SessionOptions = {
  seed: number;
  hands: number;
  /** PokerStars unless told otherwise. */
  room?: WrittenRoom;
  /** 2 to 10, usually 6. */
  seats?: number;
  bigBlindCents?: number;
  heroName?: string;
  /** Every rare thing becomes frequent: short stacks, all-ins, late blinds, odd names. */
  isNasty?: boolean;
};

/**
 * One sitting at one table, as the room writes it to a file, with the truth beside it:
 * `const { text, hands } = generateSession({ seed: 1, hands: 500 })`. The same options give the same text.
 */
export function generateSession(options: SessionOptions): { text: string; hands: PlayedHand[] } {
  const { seed, room = 'pokerstars', seats = 6, bigBlindCents = 10, heroName = 'Hero', isNasty = false } = options;
  const smallBlind = Math.floor(bigBlindCents / 2);
  const sitting = playCashSitting({
    random: createRandom(seed),
    table: { name: 'Halley', maxSeats: seats, smallBlind, bigBlind: bigBlindCents, ante: 0, currency: '$' },
    seats,
    startedAtMs: Date.UTC(2026, 0, 5, 19) + seed * 86_400_000,
    firstId: 250_000_000_000 + seed * 100_000_000,
    heroName,
    customs: customsOf(room),
    population: 400,
    isNasty,
  });
  const hands = Array.from({ length: options.hands }, () => sitting.next().value as PlayedHand);
  return { text: writeFile(hands, room), hands };
}
