/*
 * Turns a parsed hand into the record that the rest of the program works with. The hand is first
 * played through, which yields the players, the actions by street and the pots; the players' chips
 * are worked out from that. Street summaries, flags, header, action script and posts are then
 * built from these results, so the two steps have to come first. Hands that are not hold'em or
 * lack a big blind are refused before any of this.
 */
import { roundChips, toBb } from '../figures/rounding';
import { handFlags } from './handFlags';
import { handHeader } from './handHeader';
import type {
  ActionScriptEntry,
  HandPost,
  HandRecord,
  PlayerChipsEntry,
  ScriptAction,
  StreetSummary,
} from './handRecord';
import { heroLetters, heroPreflopLetters } from './heroFacts';
import type { ParsedHand, ParsedPost } from './parsedHand';
import { playerChips } from './playerChips';
import { type PlayedHand, playThrough } from './playThrough';

/** Makes the record of one hold'em hand. Raises an error with the reason when there is none. */
export function toHandRecord(hand: ParsedHand): HandRecord {
  const { info, board, seats, summary, rawText } = hand;
  if (info.pokertype !== 'holdem') throw new Error(`The game is ${info.pokertype}, not hold'em`);
  // Asked this way round, the test also refuses NaN and a missing value. The pots below are
  // divided by this number.
  if (!(info.bb > 0)) throw new Error('The hand has no big blind');

  const played = playThrough(hand);
  const { players, hero, actions, pots } = played;
  const { flop, turn, river } = actions;
  const chips = playerChips(played, info.bb);
  const { card1, card2, card3, card4, card5 } = board;
  // Without an action on the flop this stays undefined even if `board` has the cards. The flop
  // summary and `handFlags` both go by it.
  const flopCards = flop.length > 0 && card1 && card2 && card3 ? [card1, card2, card3] : undefined;
  // The largest pot of the streets, so it needn't be known on which one the hand ended.
  const totalPot = Math.max(pots.preflop, pots.flop, pots.turn, pots.river, pots.showdown);

  // Not spread: adding fields behind a spread is ten times slower.
  const flopSummary = Object.assign(streetSummary(flop, pots.flop, flopCards, info.bb), {
    heroFlopSummary: heroLetters(flop, hero),
  });
  // The hero's letters are set even where `streetSummary` answers an empty object.
  const turnSummary = Object.assign(streetSummary(turn, pots.turn, card4, info.bb), {
    heroTurnSummary: heroLetters(turn, hero),
  });
  const riverSummary = Object.assign(streetSummary(river, pots.river, card5, info.bb), {
    heroRiverSummary: heroLetters(river, hero),
  });

  // `spoilers` lists the known cards of everyone but the hero. Players whose cards are unknown are
  // left out of it, though they stay in `players`.
  return {
    preflopSummary: { cards: hero?.cards, pos: hero?.pos, heroPreflopSummary: heroPreflopLetters(played) },
    flopSummary,
    turnSummary,
    riverSummary,
    players: players.map(({ pos, name, cards, preflopOrder, postflopOrder }) => ({
      pos,
      name,
      cards,
      preflopOrder,
      postflopOrder,
    })),
    info: handFlags(hand, played, chips, flopCards),
    notes: [],
    header: handHeader(hand, played),
    board,
    actionScript: actionScript(actions, hand.posts),
    playerChips: chips,
    totalPot: { amount: totalPot, bb: toBb(totalPot, info.bb) },
    raw: {
      // Without their lines, which stand in the text below: a hand takes 7 % less room so.
      seats: seats.map(({ player, seatno, chips }) => ({ player, seatno, chips })),
      info,
      summary,
      original: rawText,
    },
    indexInCollection: 0,
    spoilers: players.flatMap(({ pos, cards, isHero }) => (cards && !isHero ? [{ pos, cards }] : [])),
    posts: hand.posts.map(post => toHandPost(post, chips)),
  };
}

/** Empty for a street without actions or without its cards. */
function streetSummary<Dealt>(
  street: ScriptAction[],
  pot: number,
  board: Dealt | undefined,
  bigBlind: number,
): Partial<StreetSummary<Dealt>> {
  if (street.length === 0 || board === undefined) return {};
  // A player who checks and later calls on the same street counts once.
  const playersInvolved = new Set(street.map(({ playerIndex }) => playerIndex)).size;
  // A pot of 7 at a big blind of 2 is 3.5 big blinds.
  return { pot, potBB: toBb(pot, bigBlind), board, playersInvolved };
}

/** The whole hand as one list. Each street begins with a marker; so do posts beyond the blinds. */
function actionScript(actions: PlayedHand['actions'], posts: ParsedPost[]): ActionScriptEntry[] {
  const script: ActionScriptEntry[] = [];
  // Nothing follows this marker in the script before the next street: the posts themselves stand
  // in the record's `posts`.
  if (posts.some(({ type }) => type !== 'sb' && type !== 'bb')) script.push({ isNewStreet: true, street: 'posts' });
  for (const street of ['preflop', 'flop', 'turn', 'river', 'showdown'] as const) {
    // A street without actions gets no marker either, so a marker here always has at least one
    // action behind it.
    if (actions[street].length > 0) script.push({ isNewStreet: true, street }, ...actions[street]);
  }
  return script;
}

/**
 * Posts are matched to `chips` by name, so each poster must have an entry there: reading the stack
 * of a name that isn't found raises an error. Rounding keeps 0.3 - 0.1 at 0.2 instead of
 * 0.19999999999999998.
 */
function toHandPost({ player, amount, type }: ParsedPost, chips: PlayerChipsEntry[]): HandPost {
  const playerIndex = chips.findIndex(({ name }) => name === player);
  const stack = chips[playerIndex]!.chips;
  return { name: player, amount, type, playerIndex, chips: stack, chipsAfter: roundChips(stack - amount) };
}
