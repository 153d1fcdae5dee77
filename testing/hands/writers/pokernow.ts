/*
 * Writes hands as a CSV log with the columns entry, at and order. entriesOf tells one hand in the
 * order of play, and writePokernow stamps the entries with rising times and then reverses the
 * whole list. While a hand is told, the map inFront keeps the chips that each seat has bet on the
 * current street, so posts, actions and streets have to be built in sequence.
 */
import type { Card } from '../../../handHistory/parsedHand';
import { solve } from '../../../poker/solvedHand';
import type { PlayedAction, PlayedHand, PlayedPost } from '../playedHand';
import { hiddenName } from './codes';
import { actionsOn, dealtStreets, heroOf, playerAt } from './facts';
import { inFull, type Money } from './words';

/** A log of all that happens at the table, the newest entry first. */
export function writePokernow(hands: PlayedHand[]): string {
  const lines = hands.flatMap((hand, i) =>
    entriesOf(hand, i + 1).map((entry, e) => {
      // Entries of a hand lie 100 ms apart, and the order column rises with them: a hand that
      // starts at 1000 ms gives 100000 for its first entry and 110001 for the second.
      const atMs = hand.startedAtMs + 100 * e;
      // Names stand in quotation marks inside an entry, so these are doubled, as CSV asks for
      // within a quoted field.
      return `"${entry.replaceAll('"', '""')}",${new Date(atMs).toISOString()},${atMs * 100 + e}`;
    }),
  );
  return `entry,at,order\n${lines.reverse().join('\n')}\n`;
}

function entriesOf(hand: PlayedHand, number: number): string[] {
  const { id, button, boards, pots, showdown } = hand;
  const money: Money = inFull;
  const name = (seat: number) => `"${playerAt(hand, seat).name} @ ${hiddenName(playerAt(hand, seat).name)}"`;
  const hero = heroOf(hand);
  // The button can rest at a seat without a player. The header then speaks of a dead button and
  // doesn't look up a name for it.
  const hasButton = hand.players.some(({ seat }) => seat === button);
  const stacks = hand.players
    .filter(({ cards }) => cards)
    .map(({ seat, chips }) => `#${seat} ${name(seat)} (${money(chips)})`);

  // What a player has in front of him: calls and bets name all of it.
  let inFront = new Map<number, number>();
  const actionEntries = (actions: PlayedAction[]) =>
    actions.map(action => {
      const { seat, type, amount, isAllIn } = action;
      // Has to come before the sums below, since a returned bet has an amount too and would be
      // added to the chips in front.
      if (type === 'bet-returned') return `Uncalled bet of ${money(amount)} returned to ${name(seat)}`;
      if (!amount) return `${name(seat)} ${type}s`;
      // Actions hold only the chips they add: with 100 in front, a raise that adds 200 is written
      // as 'to 300'.
      const total = (inFront.get(seat) ?? 0) + amount;
      inFront.set(seat, total);
      return `${name(seat)} ${type}s ${type === 'raise' ? 'to ' : ''}${money(total)}${isAllIn ? ' and go all in' : ''}`;
    });
  const postEntry = ({ seat, type, amount }: PlayedPost, i: number) => {
    // Antes and dead blinds don't count towards later bets. After an ante of 10 and a big blind of
    // 100, a player has 100 in front of him.
    if (type !== 'dead' && type !== 'ante') inFront.set(seat, (inFront.get(seat) ?? 0) + amount);
    const isLate = type === 'bb' && hand.posts.findIndex(post => post.type === 'bb') < i;
    return `${name(seat)} posts a ${isLate ? 'missed big blind' : POST_WORDS[type]} of ${money(amount)}`;
  };
  const winWords = (seat: number) => {
    if (showdown.length === 0) return '';
    // Needs the winner's cards and the first board, which is why a win without a showdown returns
    // before this.
    const { description, cards } = solve([...playerAt(hand, seat).cards!, ...boards[0]!]);
    return ` with ${description} (combination: ${written(cards)})`;
  };

  return [
    `-- starting hand #${number} (id: ${id.toString(36)})  (No Limit Texas Hold'em) ${hasButton ? `(dealer: ${name(button)})` : '(dead button)'} --`,
    `Player stacks: ${stacks.join(' | ')}`,
    ...(hero ? [`Your hand is ${written(hero.cards!)}`] : []),
    ...hand.posts.map(postEntry),
    ...actionEntries(actionsOn(hand, 'preflop')),
    ...dealtStreets(hand).flatMap(({ street, before, cards }) => {
      // Bets start from nothing on each new street. The preflop actions are already written by now
      // because they stand earlier in the array.
      inFront = new Map();
      const title = `${street[0]!.toUpperCase()}${street.slice(1)}`;
      // The new cards are in brackets behind the earlier ones. On the flop there are none before,
      // and the extra space leaves two behind the colon.
      const dealt = before.length ? `${written(before)} [${written(cards)}]` : ` [${written(cards)}]`;
      return [`${title}: ${dealt}`, ...actionEntries(actionsOn(hand, street))];
    }),
    ...showdown
      .filter(({ isMucked }) => !isMucked)
      .map(({ seat }) => `${name(seat)} shows a ${written(playerAt(hand, seat).cards!)}.`),
    ...pots.flatMap(({ shares }) =>
      shares.map(({ seat, amount }) => `${name(seat)} collected ${money(amount)} from pot${winWords(seat)}`),
    ),
    `-- ending hand #${number} --`,
  ];
}

const POST_WORDS = {
  sb: 'small blind',
  bb: 'big blind',
  ante: 'ante',
  straddle: 'straddle',
  dead: 'missing small blind',
};

const SUITS: Record<string, string> = { c: '♣', d: '♦', h: '♥', s: '♠' };
/**
 * A card is a rank and a suit letter: 'Th' becomes '10♥'.
 */
const written = (cards: Card[]) => cards.map(card => card[0]!.replace('T', '10') + SUITS[card[1]!]).join(', ');
