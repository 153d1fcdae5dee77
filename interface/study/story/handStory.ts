/*
 * Turns a hand in chips into a story told in big blinds. The posts and then the actions run once,
 * in order, through one mutable Table of stacks, bets, folds and pot. Each street's block is
 * opened from the table as it stands before that street's first action is played. The ending is
 * read from the table after the last action, so it depends on the bets still lying in front.
 */
import type { BettingStreet } from '../../../handHistory/handRecord';
import type { Card } from '../../../poker/cards';
import { formatStudyBb } from '../../../poker/numberFormats';
import { compareKeys, type RankKey } from '../../../poker/solvedHand';
import { madeHandWords, rankKeyOf } from './madeHandWords';
import type { StoryAction, StoryHand } from './storyHand';

/** A hand as it is told: every amount in big blinds, as a text. */
export type HandStory = {
  /**
   * Only the hero's cards are given here. Those of others come out in the ending, if there is a
   * showdown.
   */
  seats: { seat: string; name: string; stackBb: string; hero: boolean; cards: Card[] }[];
  blocks: StoryBlock[];
  end: StoryEnd | null;
};

/** A street on which somebody acted. */
export type StoryBlock = {
  street: BettingStreet;
  label: string;
  /** Those that came with the street. */
  cards: Card[];
  /** The pot and the players left when it began. */
  potBb: string;
  players: number;
  /** Before the flop: "SB 0.5bb, BB 1bb" */
  blinds: string | null;
  actions: StoryRow[];
};

export type StoryRow = {
  seat: string;
  /**
   * There is no all-in here: a shove is told as the bet, raise or call it amounts to, with "all
   * in" in the note.
   */
  move: 'fold' | 'check' | 'call' | 'bet' | 'raise';
  verb: string;
  /**
   * The player's total on this street for a raise, the chips added for a call or a bet, null for a
   * fold or a check.
   */
  amount: string | null;
  /** "33% pot, all in" */
  note: string | null;
  hero: boolean;
  /** Its place among the hero's actions after the flop came. */
  decisionOrdinal: number | null;
};

export type StoryEnd = {
  potBb: string;
  shown: { seat: string; name: string; cards: Card[]; made: string | null; hero: boolean; won: boolean }[];
  /** Null for a split pot, too. */
  winner: string | null;
  /**
   * The amount has no sign of its own, so a loss of 3bb is "3.0bb" with the sign "loss".
   */
  outcome: { amountBb: string; sign: 'win' | 'loss' | 'even' } | null;
  how: string | null;
};

const STREETS = {
  preflop: { label: 'Preflop', cards: [0, 0] },
  flop: { label: 'Flop', cards: [0, 3] },
  turn: { label: 'Turn', cards: [3, 4] },
  river: { label: 'River', cards: [4, 5] },
} satisfies Record<BettingStreet, { label: string; cards: [from: number, to: number] }>;

export function buildHandStory(hand: StoryHand): HandStory {
  const { players, board, heroIndex, posts, actions, bigBlind } = hand;
  const bb = (chips: number) => `${(chips / bigBlind).toFixed(1)}bb`;
  const table: Table = {
    stacks: players.map(({ startingStack }) => startingStack),
    inFront: players.map(() => 0),
    folded: new Map(),
    pot: 0,
  };
  // The posts must be paid before the preflop block is opened, or its pot would leave out the
  // blinds.
  for (const { playerIndex, amount, isDead } of posts) pay(table, playerIndex, amount, isDead);

  const blocks: StoryBlock[] = [];
  // Finds the block of a street or opens it. A new one copies the pot and the number of players at
  // that moment, so it has to be asked for before the action is played.
  const blockOf = (street: BettingStreet): StoryBlock => {
    const known = blocks.find(block => block.street === street);
    if (known) return known;
    const block: StoryBlock = {
      street,
      label: STREETS[street].label,
      cards: board.slice(...STREETS[street].cards),
      potBb: bb(table.pot),
      players: players.length - table.folded.size,
      blinds: street === 'preflop' ? blindsLine(hand) : null,
      actions: [],
    };
    blocks.push(block);
    return block;
  };

  let { street } = blockOf('preflop');
  let decisions = 0;
  for (const action of actions) {
    // Bets count per street. After the last action `inFront` still holds the bets of the last
    // street played, which is what uncalled() compares.
    if (action.street !== street) table.inFront.fill(0);
    street = action.street;
    const block = blockOf(street);
    const hero = action.playerIndex === heroIndex;
    // play() moves the chips as it describes them, so each action may pass through it just once.
    // `decisions` goes up only for the hero's actions after the flop came, which numbers them 0,
    // 1, 2 across the streets.
    block.actions.push({
      seat: players[action.playerIndex]!.position,
      ...play(table, action, bb),
      hero,
      decisionOrdinal: hero && street !== 'preflop' ? decisions++ : null,
    });
  }
  return {
    seats: players.map(({ name, position, startingStack, cards }, index) => ({
      seat: position,
      name,
      stackBb: formatStudyBb(startingStack / bigBlind),
      hero: index === heroIndex,
      cards: index === heroIndex ? cards : [],
    })),
    blocks: blocks.filter(block => block.actions.length > 0 || block.blinds),
    end: endOf(hand, table, bb),
  };
}

/** The chips while the hand is told. */
type Table = {
  stacks: number[];
  /** What everybody has bet on this street. */
  inFront: number[];
  /** Who gave up, and where. */
  folded: Map<number, BettingStreet>;
  pot: number;
};
type ToBb = (chips: number) => string;

/**
 * A dead post leaves the stack and enters the pot, but doesn't count towards the bet that others
 * must match.
 */
function pay(table: Table, player: number, chips: number, isDead = false) {
  table.stacks[player]! -= chips;
  table.pot += chips;
  if (!isDead) table.inFront[player]! += chips;
}

const VERBS = { fold: 'folds', check: 'checks', call: 'calls', bet: 'bets', raise: 'raises to' };

function play(table: Table, { type, playerIndex, street, ...size }: StoryAction, bb: ToBb) {
  // The pot and the bets are read before pay() changes them, as the share of the pot and the kind
  // of shove depend on the state before this action.
  const potBefore = table.pot;
  const toMatch = Math.max(...table.inFront);
  const before = table.inFront[playerIndex]!;
  const isPassive = type === 'fold' || type === 'check';
  // A raise to 9 with 0.5 in front adds 8.5. Without any size nothing is added, and a total below
  // what is already in front can't take chips back out.
  const added = isPassive ? 0 : Math.max(0, size.amount ?? (size.toTotal ?? before) - before);
  if (type === 'fold') table.folded.set(playerIndex, street);
  pay(table, playerIndex, added);

  const total = before + added;
  // With 2.5 to match, a shove to 40 in total is a raise and one to 2 is a call. With nothing in
  // front of anybody it is a bet.
  const shoved = toMatch === 0 ? 'bet' : total > toMatch ? 'raise' : 'call';
  const move = type === 'allin' ? shoved : type;
  // Any call, bet or raise that empties the stack counts as all-in, even if the script doesn't say
  // so.
  const isAllIn = type === 'allin' || (added > 0 && table.stacks[playerIndex]! < LEAST_CHIPS);
  const hasPotShare = move === 'bet' && street !== 'preflop' && potBefore > 0;
  const notes = [hasPotShare && `${Math.round((added / potBefore) * 100)}% pot`, isAllIn && 'all in'];
  return {
    move,
    verb: VERBS[move],
    amount: isPassive ? null : bb(move === 'raise' ? total : added),
    note: notes.filter(Boolean).join(', ') || null,
  };
}

/** Sums of cents are never quite zero. */
const LEAST_CHIPS = 1e-6;

/**
 * Adds up everything a position posted, dead chips included: a small blind of 0.5bb with an ante
 * of 0.1bb counts as 0.6bb. Null without posts, and then a preflop block without actions is left
 * out of the story.
 */
function blindsLine({ posts, players, bigBlind }: StoryHand): string | null {
  const sums = new Map<string, number>();
  for (const { playerIndex, amount } of posts) {
    const { position } = players[playerIndex]!;
    sums.set(position, (sums.get(position) ?? 0) + amount);
  }
  return Array.from(sums, ([seat, chips]) => `${seat} ${formatStudyBb(chips / bigBlind)}`).join(', ') || null;
}

function endOf({ players, board, heroIndex, heroResult }: StoryHand, table: Table, bb: ToBb): StoryEnd | null {
  const left = [...players.keys()].filter(index => !table.folded.has(index));
  const isShowdown = left.length > 1 && board.length === 5;
  // With one player left he wins whatever the board. With several, a winner needs all five board
  // cards, so a hand that stops earlier has none. Index 0 is a valid winner, hence the comparisons
  // with null.
  const winnerIndex = left.length === 1 ? left[0]! : isShowdown ? bestHand(left, players, board) : null;
  const winner = winnerIndex === null ? null : players[winnerIndex]!.position;
  const shown = left
    .filter(index => isShowdown && players[index]!.cards.length > 0)
    .map(index => {
      const { position, name, cards } = players[index]!;
      const made = madeHandWords([...cards, ...board]);
      return { seat: position, name, cards, made, hero: index === heroIndex, won: index === winnerIndex };
    });
  if (heroResult === null && shown.length === 0 && winner === null) return null;

  // The hero's own fold is told before anything else, even when others go on to a showdown. If he
  // only watched, index -1 finds no fold.
  const foldedOn = table.folded.get(heroIndex);
  let how: string | null = null;
  if (foldedOn) how = foldedOn === 'preflop' ? 'Folded preflop' : `Folded on the ${foldedOn}`;
  else if (shown.length > 0) how = 'At showdown';
  else if (winner !== null)
    how = winnerIndex === heroIndex ? 'Taken without a showdown' : `${winner} took it unopposed`;
  return {
    potBb: bb(table.pot - uncalled(table)),
    shown,
    winner,
    outcome: heroResult === null ? null : { amountBb: bb(Math.abs(heroResult)), sign: signOf(heroResult) },
    how,
  };
}

const signOf = (chips: number) => (chips > 0 ? 'win' : chips < 0 ? 'loss' : 'even');

/** What nobody matched goes back to who bet it. */
function uncalled({ inFront }: Table): number {
  // Bets of 50 and 20 leave 30 unmatched, and two equal highest bets leave 0. toSorted works on a
  // copy, so the seats in `inFront` keep their order.
  const [most = 0, next = 0] = inFront.toSorted((a, b) => b - a);
  return most - next;
}

/** Whose hand wins the pot alone. Unknown cards play the board. */
function bestHand(left: number[], players: StoryHand['players'], board: Card[]): number | null {
  const keys = left.map(index => rankKeyOf([...players[index]!.cards, ...board]));
  // If one hand can't be ranked, nobody is named as the winner rather than comparing only the
  // rest.
  if (!keys.every((key): key is RankKey => key !== null)) return null;
  const best = keys.reduce((highest, key) => (compareKeys(key, highest) > 0 ? key : highest));
  // The keys stand in the order of `left`, so `place` links a player to his key. Two players equal
  // to the best make it a split, which is null.
  const winners = left.filter((_, place) => compareKeys(keys[place]!, best) === 0);
  return winners.length === 1 ? winners[0]! : null;
}
