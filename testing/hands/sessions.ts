import type { PlayedHand } from './playedHand';
import { STYLES, type Style } from './players';
import { createRandom } from './random';
import { type Customs, playCashSitting, type Sitting } from './sitting';
import { playTournament } from './tournament';
import { customsOf, type WrittenRoom, writeFile } from './writers';

export type SessionOptions = {
  seed: number;
  /** A tournament may end earlier, when the hero is out or has won. */
  hands: number;
  /** PokerStars unless told otherwise. */
  room?: WrittenRoom;
  isTournament?: boolean;
  /** 2 to 10 players, usually 6. */
  seats?: number;
  bigBlindCents?: number;
  currency?: '$' | '€';
  heroName?: string;
  /** A regular unless told otherwise. */
  heroStyle?: Style;
  startedAtMs?: number;
  /** Every rare thing becomes frequent: short stacks, all-ins, late blinds, odd names. */
  isNasty?: boolean;
  /** How many others play there, usually 400. */
  regulars?: number;
  /** How they play, by turns. Usually a mix of all. */
  otherStyles?: Style[];
  /** Leaves out what some rooms don't have, so that `writeFile` can write the same hands for each of them. */
  isForEveryRoom?: boolean;
};

/**
 * One sitting at one table: the file that the room would write, and what truly happened.
 * `const { text, hands } = generateSession({ seed: 1, hands: 500, room: 'ggpoker' })`
 * The same options always give the same text.
 */
export function generateSession(options: SessionOptions): { text: string; hands: PlayedHand[] } {
  const { seed, room = 'pokerstars', isTournament = false, seats = 6, isNasty = false } = options;
  const { bigBlindCents = 10, currency = '$', heroName = 'Hero', heroStyle = STYLES.regular } = options;
  const random = createRandom(seed);
  const startedAtMs = options.startedAtMs ?? FIRST_EVENING_MS + seed * DAY_MS;
  const sitting: Sitting = {
    random,
    table: {
      name: `${random.pick(TABLE_NAMES)} ${random.pick(['II', 'III', 'IV', 'V'])}`,
      maxSeats: seats,
      // $0.02/$0.05 and $0.10/$0.25, all others are half
      smallBlind: bigBlindCents % 2 ? Math.floor(bigBlindCents * 0.4) : bigBlindCents / 2,
      bigBlind: bigBlindCents,
      ante: 0,
      currency,
    },
    startedAtMs,
    number: seed,
    heroName,
    heroStyle,
    customs: options.isForEveryRoom ? COMMON_CUSTOMS : customsOf(room),
    isNasty,
    regulars: options.regulars ?? (isNasty ? 50 : 400),
    otherStyles: options.otherStyles,
  };
  const sittingHands = isTournament ? playTournament(sitting) : playCashSitting(sitting);
  const hands: PlayedHand[] = [];
  for (const hand of sittingHands) if (hands.push(hand) >= options.hands) break;
  return { text: writeFile(hands, room), hands };
}

const DAY_MS = 24 * 3600_000;
const FIRST_EVENING_MS = Date.UTC(2024, 0, 7, 19);

const COMMON_CUSTOMS: Customs = { lateBlinds: [], straddles: false, runsTwice: false, mucks: false };

const TABLE_NAMES =
  'Amalthea Ariel Callisto Dione Elara Ganymede Himalia Janus Larissa Miranda Nereid Oberon Pandora'.split(' ');
