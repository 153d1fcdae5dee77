import { type Blinds, canEnter, clockwiseAfter, firstBlinds, nextBlinds } from './blinds';
import type { PlayedHand, PlayedTable } from './playedHand';
import type { Style } from './players';
import { type LateBlind, playHand, type Sitter } from './playHand';
import { regularOf } from './population';
import type { Random } from './random';

/** What a room knows beyond blinds and antes. */
export type Customs = {
  /** What a player may post who has just come or missed his blinds. */
  lateBlinds: LateBlind[];
  straddles: boolean;
  runsTwice: boolean;
  /** Whether losers may hide their cards at the showdown. */
  mucks: boolean;
};

export type Sitting = {
  random: Random;
  table: PlayedTable;
  startedAtMs: number;
  /** Tells apart the hands that are dealt at several tables in the same second. */
  number: number;
  heroName: string;
  heroStyle: Style;
  customs: Customs;
  /** Every rare thing becomes frequent: short stacks, all-ins, late blinds, odd names. */
  isNasty: boolean;
  /** So many players may come. */
  regulars: number;
  /** How they play, by turns. Usually a mix of all. */
  otherStyles?: Style[];
};

/** The hero's hands at one cash table, without end. Players come, go, sit out and buy more chips. */
export function* playCashSitting(sitting: Sitting): Generator<PlayedHand> {
  const { random, table, isNasty, customs, heroName } = sitting;
  let sitters: Sitter[] = [];
  for (let seat = 1; seat <= sitting.table.maxSeats; seat++) sitters.push(newcomer(sitting, seat, sitters));
  seatHero(sitters, sitting);
  let blinds = firstBlinds(random.pick(sitters).seat, sitters);
  let startedAtMs = sitting.startedAtMs;

  for (;;) {
    const playing = sitters.filter(({ isSittingOut }) => !isSittingOut);
    const next = clockwiseAfter(blinds.bigBlind, playing)[0]!;
    const canStraddle = customs.straddles && playing.length > 3 && !next.owes && next.chips > 2 * table.bigBlind;
    const hand = playHand(
      {
        ...blinds,
        id: handIdAt(sitting, startedAtMs),
        startedAtMs,
        table,
        sitters,
        hero: sitters.find(({ name }) => name === heroName)!.seat,
        straddler: canStraddle && random.chance(isNasty ? 0.15 : 0.005) ? next.seat : undefined,
        runsTwice: customs.runsTwice && random.chance(isNasty ? 0.5 : 0.1),
        canMuck: customs.mucks,
      },
      random,
    );
    yield hand;
    startedAtMs += handLengthMs(hand, random);
    sitters = changePlaces(takeResults(sitters, hand), sitting);
    blinds = letIn(sitters, blinds, sitting);
  }
}

/** Grows with time, as in real rooms. */
export const handIdAt = ({ number }: Sitting, timeMs: number) => timeMs - Date.UTC(2019, 0) + (number % 1000);

export const handLengthMs = ({ actions }: PlayedHand, random: Random) =>
  1000 * (8 + actions.length * random.between(1, 5));

export const takeResults = (sitters: Sitter[], { players }: PlayedHand): Sitter[] =>
  sitters.map((sitter, i) => ({ ...sitter, chips: sitter.chips + players[i]!.net }));

export const seatHero = (sitters: Sitter[], { random, heroName, heroStyle }: Sitting) =>
  Object.assign(random.pick(sitters), { name: heroName, style: heroStyle });

/** Somebody who is not at the table yet. */
export function newcomer(sitting: Sitting, seat: number, present: Sitter[]): Sitter {
  const { random, isNasty, regulars, otherStyles } = sitting;
  const number = random.below(regulars);
  const regular = regularOf(number, isNasty);
  if (present.some(({ name }) => name === regular.name)) return newcomer(sitting, seat, present);
  const style = otherStyles?.[number % otherStyles.length] ?? regular.style;
  return { ...regular, style, seat, chips: buyIn(sitting), isSittingOut: false };
}

const buyIn = ({ random, table, isNasty }: Sitting) =>
  table.bigBlind * random.pick(isNasty ? [1, 2, 3, 8, 20, 40, 100, 250] : [40, 60, 80, 100, 100, 100, 150]);

function changePlaces(sitters: Sitter[], sitting: Sitting): Sitter[] {
  const { random, table, isNasty, heroName } = sitting;
  const often = isNasty ? 10 : 1;
  const staying = sitters
    .filter(({ name, chips }) => name === heroName || !random.chance(chips ? 0.005 * often : 0.5))
    .map(sitter => {
      const isShort = sitter.chips < 70 * table.bigBlind;
      const refills = sitter.chips === 0 || (isShort && !isNasty && random.chance(0.4));
      const leaves = !sitter.isSittingOut && random.chance(0.003 * often) && (isNasty || sitter.name !== heroName);
      return {
        ...sitter,
        chips: refills ? (isNasty ? buyIn(sitting) : 100 * table.bigBlind) : sitter.chips,
        isSittingOut: sitter.isSittingOut || leaves,
        owes: undefined,
      };
    });
  for (let seat = 1; seat <= sitting.table.maxSeats; seat++) {
    const isTaken = staying.some(other => other.seat === seat);
    if (!isTaken && (staying.length < 2 || random.chance(0.15))) {
      staying.push({ ...newcomer(sitting, seat, staying), isSittingOut: true, owes: undefined });
    }
  }
  return staying.sort((a, b) => a.seat - b.seat);
}

/** Moves the blinds on and lets those play who wait for it. They owe blinds, unless the game starts anew with them. */
function letIn(sitters: Sitter[], last: Blinds, { random, customs }: Sitting): Blinds {
  const playing = () => sitters.filter(({ isSittingOut }) => !isSittingOut);
  if (playing().length < 3) {
    for (const sitter of sitters) sitter.isSittingOut = false;
    return firstBlinds(clockwiseAfter(last.button, playing())[0]!.seat, playing());
  }
  const blinds = nextBlinds(last, playing());
  for (const sitter of sitters) {
    if (!sitter.isSittingOut || !canEnter(sitter.seat, blinds) || random.chance(0.6)) continue;
    sitter.isSittingOut = false;
    sitter.owes = customs.lateBlinds.length ? random.pick(customs.lateBlinds) : undefined;
  }
  return blinds;
}
