import { type Stake, uncalledBet } from './pots';

/**
 * The betting of one hand of no-limit hold'em, as plain data: no cards, no names. Every function answers with the betting
 * afterwards and leaves the one before as it was, so moves can be tried. Amounts are whole chips, in cash games cents.
 */
export type Betting = {
  /** In the order in which they act after the flop: clockwise, the button last. Each is known by his place here. */
  players: Bettor[];
  /** Who still has to act on this street, the next one first. */
  toAct: number[];
  /** What a player needs in front of him to stay in. It is the whole big blind, even if that one is all-in for less. */
  bet: number;
  /** By how much a raise tops the bet at least. */
  minRaise: number;
  bigBlind: number;
};

export type Bettor = Stake & {
  /** What he has left. */
  chips: number;
  /** What lies in front of him on this street. */
  inFront: number;
  /** The bet of this street when he last acted; null while he has not. */
  answeredBet: number | null;
};

/** Everybody antes for himself. "dead" is what nobody has to match: a missed small blind, one ante for the whole table. */
export type Post = { player: number; type: 'ante' | 'sb' | 'bb' | 'straddle' | 'dead'; amount: number };

export type Opening = {
  /** In the order of `players`. So between two the big blind comes first, and the small blind, who has the button, last. */
  stacks: readonly number[];
  bigBlind: number;
  /** In the order in which they are paid, those of late players behind the blinds. Without a blind nobody faces a bet. */
  posts: readonly Post[];
};

/** Takes the posts, and tells what was paid: nobody posts more than he has. */
export function startBetting({ stacks, bigBlind, posts: owed }: Opening): {
  betting: Betting;
  posts: (Post & { isAllIn: boolean })[];
} {
  const players = stacks.map(
    (chips): Bettor => ({ chips, inFront: 0, staked: 0, dead: 0, hasFolded: false, answeredBet: null }),
  );
  const posts = owed.flatMap(post => {
    const player = players[post.player]!;
    const amount = Math.min(post.amount, player.chips);
    if (amount === 0) return [];
    player.chips -= amount;
    player[post.type === 'dead' ? 'dead' : 'staked'] += amount;
    if (isBet(post)) player.inFront += amount;
    return [{ ...post, amount, isAllIn: player.chips === 0 }];
  });
  // Who straddles from a blind has posted a part of it before.
  const owedBy = players.map((_, player) =>
    owed.reduce((sum, post) => (post.player === player && isBet(post) ? sum + post.amount : sum), 0),
  );
  const bet = Math.max(...owedBy);
  const lastBlind = owed.findLast(({ type }) => type === 'straddle') ?? owed.find(({ type }) => type === 'bb');
  const toAct = whoMustAct(players, clockwiseAfter(lastBlind?.player ?? -1, players));
  return { betting: { players, toAct, bet, minRaise: Math.max(bet, bigBlind), bigBlind }, posts };
}

const isBet = ({ type }: Post) => type !== 'ante' && type !== 'dead';

export type LegalMoves = {
  /** What he adds when he calls: 0 is a check. */
  call: number;
  /** What he may have in front of him after a bet or raise. Equal when he can only go all-in, null when he may not raise. */
  raiseTo: { least: number; most: number } | null;
};

/** What the next player may do. He can always fold. */
export function legalMoves({ players, toAct, bet, minRaise }: Betting): LegalMoves {
  const place = toAct[0];
  if (place === undefined) throw new Error('legalMoves: nobody has to act on this street any more');
  const { chips, inFront, answeredBet } = players[place]!;
  const allIn = inFront + chips;
  // As in most online rooms: an all-in for less than a full raise doesn't open the betting again for those who have acted,
  // but several together do, once they add up to one. The next raise tops the highest by as much as the last full one.
  const isOpen = answeredBet === null || bet - answeredBet >= minRaise;
  const hasRival = players.some((other, i) => i !== place && !other.hasFolded && other.chips > 0);
  return {
    call: Math.min(chips, bet - inFront),
    raiseTo: isOpen && hasRival && allIn > bet ? { least: Math.min(allIn, bet + minRaise), most: allIn } : null,
  };
}

/** A number is what he wants in front of him after a bet or raise. Who has nothing to call checks by "call". */
export type Choice = 'fold' | 'call' | number;

export type Action = {
  type: 'fold' | 'check' | 'call' | 'bet' | 'raise';
  /** The chips that he added. */
  amount: number;
  /** A raise only: by how much it tops the bet before, and what lies in front of the player afterwards. */
  raiseBy?: number;
  raiseTo?: number;
  isAllIn: boolean;
};

/**
 * The next player makes his choice, as far as the rules allow: too little becomes the least raise, too much all that he has,
 * and who may not raise calls.
 */
export function move(betting: Betting, choice: Choice): { betting: Betting; action: Action } {
  const { toAct, bet, minRaise, bigBlind } = betting;
  const { call, raiseTo } = legalMoves(betting);
  const place = toAct[0]!;
  const { chips, inFront, staked, dead } = betting.players[place]!;
  const isRaise = typeof choice === 'number' && raiseTo !== null;
  const total = isRaise
    ? Math.min(raiseTo.most, Math.max(raiseTo.least, choice))
    : inFront + (choice === 'fold' ? 0 : call);
  const amount = total - inFront;

  const players = betting.players.with(place, {
    chips: chips - amount,
    inFront: total,
    staked: staked + amount,
    dead,
    hasFolded: choice === 'fold',
    answeredBet: Math.max(bet, total),
  });
  const behind = isRaise ? clockwiseAfter(place, players).slice(0, -1) : toAct.slice(1);
  const type = isRaise ? (bet > 0 ? 'raise' : 'bet') : choice === 'fold' ? 'fold' : amount > 0 ? 'call' : 'check';
  const isAllIn = chips === amount;
  return {
    betting: {
      players,
      toAct: whoMustAct(players, behind),
      bet: Math.max(bet, total),
      minRaise: Math.max(minRaise, total - bet),
      bigBlind,
    },
    action:
      type === 'raise' ? { type, amount, raiseBy: total - bet, raiseTo: total, isAllIn } : { type, amount, isAllIn },
  };
}

/** Gives back what nobody called, and lets the next street begin. When nobody has to act on it, the betting is over. */
export function endStreet(betting: Betting): {
  betting: Betting;
  returned: { player: number; amount: number } | null;
} {
  if (betting.toAct.length > 0) throw new Error(`endStreet: player ${betting.toAct[0]} still has to act`);
  const returned = uncalledBet(betting.players);
  const players = betting.players.map(({ chips, staked, dead, hasFolded }, place): Bettor => {
    const back = returned?.player === place ? returned.amount : 0;
    return { chips: chips + back, inFront: 0, staked: staked - back, dead, hasFolded, answeredBet: null };
  });
  const toAct = whoMustAct(players, clockwiseAfter(-1, players));
  const { bigBlind } = betting;
  return { betting: { players, toAct, bet: 0, minRaise: bigBlind, bigBlind }, returned };
}

/** Everybody's places once round the table, from the player behind `place` to the one who sits there. */
function clockwiseAfter(place: number, players: readonly Bettor[]): number[] {
  const places = players.map((_, i) => i);
  return [...places.slice(place + 1), ...places.slice(0, place + 1)];
}

/** A player with chips only acts while another one has chips left, too, or when he faces a larger bet than his own. */
function whoMustAct(players: readonly Bettor[], inOrder: readonly number[]): number[] {
  const live = players.filter(({ hasFolded }) => !hasFolded);
  const isContested = live.filter(({ chips }) => chips > 0).length > 1;
  const most = Math.max(...live.map(({ inFront }) => inFront));
  return inOrder.filter(place => {
    const { hasFolded, chips, inFront } = players[place]!;
    return !hasFolded && chips > 0 && (isContested || inFront < most);
  });
}
