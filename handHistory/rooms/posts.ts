import { roundChips } from '../../figures/rounding';
import type { ParsedHand, PostType } from '../parsedHand';
import { readAmount } from './amounts';
import type { Play } from './plays';
import { betsOf, type Reading } from './reading';

/** Reads blinds, antes and straddles, also those of a player who missed some and pays them now. */
export function post(reading: Reading, { player, line, at, source }: Play, kind = kindOfPost(line.slice(at))) {
  const { info, posts } = reading.hand;
  const total = sumOfAmounts(line, at);
  const add = (type: PostType, amount: number) => {
    if (amount <= 0) return;
    const entry = betsOf(reading).post(player, type, roundChips(amount), source);
    if (line.includes('all-in', at)) entry.allin = true;
    posts.push(entry);
  };

  switch (kind) {
    case 'sb': {
      // A second small blind of a hand is one that was missed before, as is one from a seat that owes none.
      const isMissed = posts.some(({ type }) => type === 'sb') || line.includes('out of position', at);
      return add(isMissed || sitsBehindBigBlind(reading.hand, player) ? 'dead' : 'sb', total);
    }
    case 'both':
      add('dead', Math.min(info.sb, total));
      return add('bb', total - info.sb);
    case 'ante':
      info.ante = Math.max(info.ante ?? 0, total);
      return add('ante', total);
    case 'missed': {
      // Of a late post one big blind counts as a bet, the rest is dead. Less than that is all dead, unless it is his last chip.
      const isLastChip = betsOf(reading).leftOf(player) === total;
      const live = total >= info.bb ? info.bb : isLastChip ? total : 0;
      add('dead', total - live);
      return add('bb', live);
    }
    case 'straddle':
      // Who has posted a blind already only adds what is missing.
      return add(kind, total - betsOf(reading).frontOf(player));
    default:
      return add(kind, total);
  }
}

/** Players may post in another order than they sit. The button sits last, but owes the small blind when only two play. */
function sitsBehindBigBlind({ posts, seats, table }: ParsedHand, player: string): boolean {
  const poster = posts.find(({ type }) => type === 'bb');
  if (!poster) return false;
  const lastSeat = (table.button ?? 0) - (seats.length === 2 ? 1 : 0);
  const [own, big] = [player, poster.player].map(name => {
    const seatno = seats.find(seat => seat.player === name)?.seatno ?? 0;
    return seatno <= lastSeat ? seatno + MOST_SEATS : seatno;
  });
  return own! > big!;
}

const MOST_SEATS = 100;

/** "anna has big blind (0.25)", but not "anna has timed out". */
export function takeBlind(reading: Reading, play: Play) {
  if (play.line.includes(' blind (', play.at)) post(reading, play);
}

type PostKind = PostType | 'both' | 'missed';

const POST_KINDS: [words: string, kind: PostKind][] = [
  ['small & big', 'both'],
  ['blind + dead', 'both'],
  ['ante', 'ante'],
  ['small blind', 'sb'],
  ['dead', 'missed'],
  ['big blind', 'bb'],
  ['button blind', 'bb'],
  ['straddle', 'straddle'],
];

const kindOfPost = (words: string) => POST_KINDS.find(([part]) => words.includes(part))?.[1] ?? 'missed';

/** "[$1 + $2]" is one post of 3. */
function sumOfAmounts(line: string, at: number): number {
  const plus = line.slice(at).search(/ \+ \D?\d/);
  return readAmount(line, at) + (plus === -1 ? 0 : readAmount(line, at + plus));
}
