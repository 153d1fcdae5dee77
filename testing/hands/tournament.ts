/*
 * Plays one tournament from the hero's table and yields his hands one by one, each with the
 * places, prizes and bounties it decided. The terms are drawn once; then each round picks the
 * blind level by the clock, plays a hand, books the chips, works out who finished and refills the
 * empty seats. The other tables are not played: `elsewhere` merely counts their players and
 * shrinks by chance. All draws come from the sitting's one `random`, so adding or moving a draw
 * changes everything after it for the same seed.
 */
import { sum } from '../../figures/sums';
import { firstBlinds, nextBlinds } from './blinds';
import type { PlayedHand, PlayedTable, PlayedTournament, TournamentFinish } from './playedHand';
import { playHand, type Sitter } from './playHand';
import { handIdAt, handLengthMs, newcomer, type Sitting, seatHero, takeResults } from './sitting';

/** What stays the same from the first hand to the last. */
type Terms = PlayedTournament & {
  entrants: number;
  /** Half of each bounty goes on the head of who wins it. */
  hasGrowingBounties: boolean;
};

const FIRST_STACK = 1500;
const LEVEL_MS = 6 * 60_000;
const BIG_BLINDS = [
  20, 30, 50, 80, 100, 150, 200, 300, 400, 500, 600, 800, 1000, 1200, 1600, 2000, 3000, 4000, 6000, 8000, 10_000,
  16_000, 20_000, 30_000, 40_000, 60_000, 80_000, 100_000,
];
/**
 * Levels count from 1, so antes begin at the fifth big blind, 100.
 */
const FIRST_LEVEL_WITH_ANTES = 5;

/** The hero's hands in one tournament, until he is out or has won. Players of other tables fill the empty seats. */
export function* playTournament(sitting: Sitting): Generator<PlayedHand, void> {
  const { random, heroName, isNasty } = sitting;
  const terms = drawTerms(sitting);
  const { entrants, bounty } = terms;
  // `bounty` is set on a sitter just when bounties grow. `finishesOf` relies on this to tell a
  // personal bounty from the fixed one in the terms.
  const comesIn = (seat: number, present: Sitter[], chips: number): Sitter => ({
    ...newcomer(sitting, seat, present),
    chips,
    ...(terms.hasGrowingBounties && { bounty }),
  });

  let sitters: Sitter[] = [];
  for (let seat = 1; seat <= sitting.table.maxSeats; seat++) sitters.push(comesIn(seat, sitters, FIRST_STACK));
  seatHero(sitters, sitting);
  // This is 0 when the entrants fill just one table; then no seat is refilled.
  let elsewhere = entrants - sitters.length;
  let blinds = firstBlinds(random.pick(sitters).seat, sitters);
  let startedAtMs = sitting.startedAtMs;

  for (;;) {
    for (const sitter of sitters) {
      // The same draw sends a player away or brings him back. For the hero the result is false, so
      // he keeps playing.
      if (random.chance(isNasty ? 0.05 : 0.004)) sitter.isSittingOut = !sitter.isSittingOut && sitter.name !== heroName;
    }
    const hero = sitters.find(({ name }) => name === heroName)!.seat;
    const table = tableAt(sitting, terms, startedAtMs);
    const id = handIdAt(sitting, startedAtMs);
    const canMuck = sitting.customs.mucks;
    const hand = playHand({ ...blinds, id, startedAtMs, table, sitters, hero, runsTwice: false, canMuck }, random);

    // The stacks must be settled first, since `finishesOf` counts the survivors by their chips.
    sitters = takeResults(sitters, hand);
    // At least one player stays elsewhere: from 2 the loss is at most 1. The last one disappears
    // from the count by taking a seat here.
    if (elsewhere > 1) elsewhere -= Math.floor(elsewhere * 0.024 * random.next() + random.next());
    const finishes = finishesOf(hand, sitters, elsewhere, terms);
    yield { ...hand, finishes };
    if (finishes.some(({ seat, place }) => seat === hero || place === 1)) return;

    startedAtMs += handLengthMs(hand, random);
    const chipsElsewhere = entrants * FIRST_STACK - sum(sitters.map(({ chips }) => chips));
    // The part of a won bounty that grows goes on the winner's head after the hand is yielded, so
    // it counts from the next hand on. `takeResults` has copied the sitters, so those handed to
    // `playHand` keep their old bounties.
    for (const { eliminatedBy: by } of finishes) {
      const winner = sitters.find(({ seat }) => seat === by?.seat);
      if (winner?.bounty && by) winner.bounty += by.addedToOwn;
    }
    sitters = sitters.filter(({ chips }) => chips > 0);
    for (let seat = 1; seat <= sitting.table.maxSeats && elsewhere > 0; seat++) {
      if (sitters.some(other => other.seat === seat)) continue;
      sitters.push(comesIn(seat, sitters, Math.floor(chipsElsewhere / elsewhere)));
      elsewhere--;
    }
    // Newcomers were added at the end; this restores the order of seats before the blinds move on.
    sitters.sort((a, b) => a.seat - b.seat);
    blinds = nextBlinds(blinds, sitters);
  }
}

function drawTerms(sitting: Sitting): Terms {
  const { random, table, startedAtMs } = sitting;
  const price = random.pick([110, 220, 550, 1100, 2200, 5500, 10_900]);
  // The fee is an eleventh of the price and the prize share is what remains, so the parts add up
  // to the price: 1100 cents give a fee of 100 and, with a bounty, 500 + 500.
  const fee = Math.round(price / 11);
  const bounty = random.chance(0.35) ? Math.round((price - fee) / 2) : 0;
  return {
    id: Math.floor(handIdAt(sitting, startedAtMs) / 100),
    level: 1,
    prizeShare: price - fee - bounty,
    bounty,
    fee,
    entrants: table.maxSeats * random.pick([1, 1, 1, 4, 12, 30]),
    hasGrowingBounties: bounty > 0 && random.chance(0.7),
  };
}

function tableAt({ table, startedAtMs }: Sitting, terms: Terms, nowMs: number): PlayedTable {
  // After 20 minutes three levels of 6 minutes are over, so level 4 with a big blind of 80 is
  // played. The last level goes on without end.
  const level = 1 + Math.min(BIG_BLINDS.length - 1, Math.floor((nowMs - startedAtMs) / LEVEL_MS));
  const bigBlind = BIG_BLINDS[level - 1]!;
  // About an eighth of the big blind, in steps of 5: a big blind of 100 gives 15, one of 200 gives
  // 25.
  const ante = level < FIRST_LEVEL_WITH_ANTES ? 0 : 5 * Math.round(bigBlind / 40);
  return { ...table, name: '1', smallBlind: bigBlind / 2, bigBlind, ante, tournament: { ...terms, level } };
}

/** Who lost his last chips; of several the one who had fewer takes the worse place. The last player of all has won. */
function finishesOf(hand: PlayedHand, sitters: Sitter[], elsewhere: number, terms: Terms): TournamentFinish[] {
  const survivors = sitters.filter(({ chips }) => chips > 0);
  const left = survivors.length + elsewhere;
  const out = hand.players
    .filter(({ chips, net }) => chips + net === 0)
    .sort((a, b) => a.chips - b.chips)
    .map(({ seat, bounty }, i, all): TournamentFinish => {
      // With 5 players left and two out, the shorter stack gets place 7 and the other place 6.
      // Equal stacks get different places too, in the order of `hand.players`.
      const place = left + all.length - i;
      const finish = { seat, place, prize: prizeOf(place, terms) };
      const price = bounty ?? terms.bounty;
      if (!price) return finish;
      // A growing bounty of 501 adds 250 to the winner's own and pays 251; a fixed one is paid in
      // full.
      const addedToOwn = bounty ? Math.floor(price / 2) : 0;
      // The bounty goes to a winner of the last pot that the loser contended for. If that pot is
      // split, the first share takes it all.
      const pot = hand.pots.findLast(({ contenders, shares }) => shares.length > 0 && contenders.includes(seat))!;
      return { ...finish, eliminatedBy: { seat: pot.shares[0]!.seat, paid: price - addedToOwn, addedToOwn } };
    });
  return left > 1 ? out : [...out, { seat: survivors[0]!.seat, place: 1, prize: prizeOf(1, terms) }];
}

/** A fifth of the players is paid, each place less than the one before. */
function prizeOf(place: number, { entrants, prizeShare }: Terms): number {
  // Weights fall as 1, 1/2, 1/3. With 6 entrants and a share of 500, two places are paid: 3000 is
  // split into 2000 and 1000. Places beyond the list get 0.
  const weights = Array.from({ length: Math.ceil(entrants / 5) }, (_, i) => 1 / (i + 1));
  return Math.floor((entrants * prizeShare * (weights[place - 1] ?? 0)) / sum(weights));
}
