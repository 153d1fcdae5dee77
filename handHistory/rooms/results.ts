import { roundChips } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { ParsedHand, ParsedInfo, ParsedSeat, SourceLine } from '../parsedHand';
import { readAmount } from './amounts';
import { collectedOf, collectsWithoutReturned, countsReturnedBet, potOf } from './betting';
import { holeCards, readCards } from './cards';
import { endStreet, playerAt, type Reading } from './reading';

/** "Seat 3: anna (button) showed [Ah Kd] and won ($5) with a pair of Aces". */
export function readResult({ hand, wins }: Reading, source: SourceLine, nameStart: number) {
  const line = source.raw;
  const player = playerAt(hand, line, nameStart);
  if (player === null) return;
  let at = nameStart + player.length + 1;
  while (line[at] === '(') at = line.indexOf(')', at) + 2;
  if (line.startsWith('folded', at)) return;

  const type = line.startsWith('showed', at) ? 'showed' : line.startsWith('mucked', at) ? 'muck' : 'collected';
  const cards = type === 'collected' ? undefined : holeCards(readCards(line, at));
  const amount = wonAmount(line, at);
  if (type === 'collected' && amount === 0) return;
  hand.summary.push({ player, type, ...(amount > 0 && { amount, won: true }), ...cards });
  if (amount > 0) wins.push({ player, type: 'collect', amount, metadata: source });
}

/** All that "won ($5)", "won 5€" or "collected ($5)" name. Who cashed out has won his showdown, but not the pot. */
function wonAmount(line: string, from: number): number {
  if (line.includes('pot not awarded', from)) return 0;
  let amount = 0;
  WON.lastIndex = from;
  for (let won = WON.exec(line); won; won = WON.exec(line)) amount += readAmount(line, won.index);
  return roundChips(amount);
}

const WON = /(?:won|collected) \D{0,5}\d/g;

/** "Total pot $9 | Rake $0.40 | Jackpot $0.10": the rake is all that the house keeps. Without a "|" it is not named. */
export function readRake(info: ParsedInfo, line: string) {
  const [, ...fees] = line.split('|');
  if (fees.length === 0) return;
  info.rake = roundChips(sumOf(fees, fee => (/\d/.test(fee) ? readAmount(fee) : 0)));
}

/** Settles what only the whole text can tell. */
export function finish(reading: Reading): ParsedHand {
  const { hand, wins, cancelled } = reading;
  if (hand.seats.length === 0) throw new Error('it has no seats, or is not in English');
  if (!reading.isSummary) throw new Error('it ends before its summary');
  if (cancelled) returnEverything(reading, cancelled);
  else endStreet(reading);

  if (collectedOf(hand) === 0) hand.showdown.push(...wins);
  const pot = potOf(hand);
  if (countsReturnedBet(hand, reading.silentlyReturned)) {
    // In tournaments some rooms round the returned bet to whole chips, so a part of a chip may be left over.
    const smallestPot = hand.info.gametype === 'tournament' ? 1 : 0;
    hand.showdown = collectsWithoutReturned(hand).filter(({ amount = 1 }) => amount >= smallestPot);
  }
  // No room keeps half of a pot: the text is cut off between its winners. A pot of 0 has no winner: the only blind went back.
  const hasCashout = hand.showdown.some(({ cashout }) => cashout);
  if (!cancelled && !hasCashout && pot > 0 && collectedOf(hand) <= pot / 2)
    throw new Error('it does not tell who wins its pot');

  for (const seat of reading.latecomers) seatLatecomer(hand, seat);
  hand.table.maxseats ||= Math.max(...hand.seats.map(({ seatno }) => seatno));
  return hand;
}

/**
 * He gets the next free seat behind the player whose turn was before his, and the chips that he played: nothing tells the
 * rest of his stack.
 */
function seatLatecomer(hand: ParsedHand, seat: ParsedSeat) {
  const turn = hand.preflop.findIndex(({ player }) => player === seat.player);
  const blinds = hand.posts.filter(({ player, type }) => player !== seat.player && type !== 'ante');
  const before = turn > 0 ? hand.preflop[turn - 1] : (blinds.find(({ type }) => type === 'bb') ?? blinds[0]);
  const seatBefore = hand.seats.find(({ player }) => player === before?.player)?.seatno ?? 0;

  const taken = new Set(hand.seats.map(({ seatno }) => seatno));
  const nextFree = (from: number): number => (taken.has(from) ? nextFree(from + 1) : from);
  const next = nextFree(seatBefore + 1);
  seat.seatno = next > Math.max(hand.table.maxseats, ...taken) ? nextFree(1) : next;
  seat.chips = paidBy(hand, seat.player);
}

/** Nobody wins a cancelled hand. */
function returnEverything({ hand, street }: Reading, metadata: SourceLine) {
  for (const { player } of hand.seats) {
    const amount = paidBy(hand, player);
    if (amount > 0) hand[street].push({ player, type: 'bet-returned', amount, metadata });
  }
}

function paidBy(hand: ParsedHand, name: string): number {
  const isHis = ({ player }: { player: string }) => player === name;
  return potOf({
    ...hand,
    posts: hand.posts.filter(isHis),
    preflop: hand.preflop.filter(isHis),
    flop: hand.flop.filter(isHis),
    turn: hand.turn.filter(isHis),
    river: hand.river.filter(isHis),
  });
}
