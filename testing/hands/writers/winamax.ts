/*
 * Writes hands as Winamax text, from the header through the streets to a summary by seat.
 * paymentsOf works out once who is paid from which pot, and the 'collected' lines, the total and
 * the winnings by seat all draw on that list, so they agree with each other. Chips that nobody
 * called are part of those payments, which is why the action lines leave out returned bets. Hands
 * are put into words by describe, which picks a phrase by the category that fastHandKey gives.
 */
import { sumOf } from '../../../figures/sums';
import { fastHandKey } from '../../../poker/solvedHand';
import type { PlayedHand, PlayedPost, PlayedStreet } from '../playedHand';
import { actionsOn, dealtIn, dealtStreets, heroOf, playerAt, roles, wonBy } from './facts';
import { actionWords, inBrief, type Money, timeText } from './words';

export const writeWinamax = (hands: PlayedHand[]): string => hands.map(hand => `${handText(hand)}\n\n\n`).join('');

function handText(hand: PlayedHand): string {
  const { table, posts, startedAtMs, showdown } = hand;
  const { tournament } = table;
  const money: Money = chips => (tournament ? String(chips) : `${inBrief(chips)}€`);
  const name = (seat: number) => playerAt(hand, seat).name;
  const hero = heroOf(hand);
  // A tournament table's number is filled up to three digits: 7 becomes 007.
  const tableName = tournament ? `${TITLE}(${tournament.id})#${table.name.padStart(3, '0')}` : table.name;
  const payments = paymentsOf(hand);
  // The total in the summary is the sum of these payments, so it includes chips that nobody
  // called.
  const paid = sumOf(payments, ({ amount }) => amount);

  const actionLines = (street: PlayedStreet) =>
    actionsOn(hand, street)
      .filter(({ type }) => type !== 'bet-returned')
      .map(action => `${name(action.seat)} ${actionWords(action, money)}`);
  // Describes the hand with the first board, so it may be called only for seats that have cards.
  const shown = (seat: number) => {
    const cards = playerAt(hand, seat).cards!;
    return { cards: `[${cards.join(' ')}]`, words: describe([...cards, ...hand.boards[0]!]) };
  };

  return [
    `${header(hand, money)} - ${timeText(startedAtMs)} UTC`,
    `Table: '${tableName}' ${table.maxSeats}-max (real money) Seat #${hand.button} is the button`,
    ...hand.players.map(({ seat, chips, bounty }) => {
      return `Seat ${seat}: ${name(seat)} (${money(chips)}${bounty ? `, ${inBrief(bounty)}€ bounty` : ''})`;
    }),
    '*** ANTE/BLINDS ***',
    ...posts.map((post, i) => `${name(post.seat)} ${postWords(post, posts.slice(0, i), money)}`),
    ...(hero ? [`Dealt to ${hero.name} [${hero.cards!.join(' ')}]`] : []),
    '*** PRE-FLOP *** ',
    ...actionLines('preflop'),
    ...dealtStreets(hand).flatMap(({ street, text }) => [
      `*** ${street.toUpperCase()} *** ${text.replace('] [', '][')}`,
      ...actionLines(street),
    ]),
    ...(showdown.length ? ['*** SHOW DOWN ***'] : []),
    ...showdown.map(({ seat }) => `${name(seat)} shows ${shown(seat).cards} (${shown(seat).words})`),
    ...payments.map(({ seat, amount, pot }) => `${name(seat)} collected ${money(amount)} from ${pot}`),
    '*** SUMMARY ***',
    `Total pot ${money(paid)} | ${hand.rake ? `Rake ${money(hand.rake)}` : 'No rake'}`,
    ...hand.boards.filter(board => board.length).map(board => `Board: [${board.join(' ')}]`),
    ...dealtIn(hand).flatMap(({ seat }) => {
      // A seat that won no pot stays at 0 even if its uncalled chips came back to it. One that did
      // win is credited with all its payments, the uncalled chips among them.
      const won = wonBy(hand, seat) && sumOf(payments, payment => (payment.seat === seat ? payment.amount : 0));
      const place = `Seat ${seat}: ${name(seat)}${roles(hand, seat)}`;
      // Without a showdown only the winner gets a line; the empty arrays vanish in flatMap.
      if (!showdown.length) return won ? `${place} won ${money(won)}` : [];
      if (!showdown.some(entry => entry.seat === seat)) return [];
      return `${place} showed ${shown(seat).cards} and ${won ? `won ${money(won)}` : 'lost'} with ${shown(seat).words}`;
    }),
  ].join('\n');
}

const TITLE = 'Deepstack';

function header({ id, startedAtMs, table }: PlayedHand, money: Money): string {
  const { tournament, ante, smallBlind, bigBlind } = table;
  // The ante comes first and only if there is one: 10/50/100 with it, 50/100 without.
  const blinds = [...(ante ? [ante] : []), smallBlind, bigBlind].map(money).join('/');
  // The id is split at the thousands and the rest isn't padded: 1234567 gives 1234-567, and
  // 1234005 gives 1234-5. The last part is the start of the hand in whole seconds.
  const handId = `HandId: #${Math.floor(id / 1000)}-${id % 1000}-${Math.floor(startedAtMs / 1000)}`;
  const game = `${handId} - Holdem no limit (${blinds})`;
  if (!tournament) return `Winamax Poker - CashGame - ${game}`;
  const { prizeShare, bounty, fee, level } = tournament;
  const price = [prizeShare, bounty, fee].filter(part => part > 0).map(part => `${inBrief(part)}€`);
  return `Winamax Poker - Tournament "${TITLE}" buyIn: ${price.join(' + ')} level: ${level} - ${game}`;
}

function postWords({ type, amount }: PlayedPost, earlier: PlayedPost[], money: Money): string {
  if (type === 'ante') return `posts ante ${money(amount)}`;
  // Only posts before this one are passed in, so the first big blind is in position and a blind
  // that follows it is not.
  const isLate = earlier.some(post => post.type === 'bb');
  return `posts ${type === 'sb' ? 'small' : 'big'} blind ${money(amount)}${isLate ? ' out of position' : ''}`;
}

/** Chips that nobody called don't go back: they are won with the last pot, or as one more when others played for that. */
function paymentsOf({ pots, actions }: PlayedHand): { seat: number; amount: number; pot: string }[] {
  const back = actions.find(({ type }) => type === 'bet-returned');
  // If the last pot had a single contender, the uncalled chips can join it, since both go to the
  // same player. If several played for it, he may not be the one who wins it, so his chips need a
  // pot of their own.
  const isPotOfItsOwn = back !== undefined && pots.at(-1)!.contenders.length > 1;
  const allShares = pots.map(({ shares }) => shares);
  // The array is a new one made by map, so pushing to it leaves hand.pots as it was.
  if (isPotOfItsOwn) allShares.push([{ ...back, board: 0 }]);
  return allShares
    .flatMap((shares, i) => {
      // Names count the added pot too. One contested pot of 1000 with 200 uncalled becomes 'main
      // pot' and 'side pot 1', and after the reversal the 200 is listed first.
      const pot = allShares.length === 1 ? 'pot' : i === 0 ? 'main pot' : `side pot ${i}`;
      const extra = back && !isPotOfItsOwn && i === pots.length - 1 ? back.amount : 0;
      return shares.map(({ seat, amount }) => ({ seat, amount: amount + extra, pot }));
    })
    .reverse();
}

/**
 * Ranks run up to 14 for the ace. Those below 10 are written as digits, and the rest are looked up
 * from 10 on: 12 is index 2, 'Queens'.
 */
const rankWord = (rank: number | undefined) =>
  rank! < 10 ? String(rank) : ['Tens', 'Jacks', 'Queens', 'Kings', 'Aces'][rank! - 10]!;
/**
 * The words are plural, so the s at the end is cut for a single card: 'Kings' gives 'King high',
 * while 9 stays '9 high'.
 */
const high = (rank: number) => `${rankWord(rank).replace(/s$/, '')} high`;

/**
 * The place in this list is the category from fastHandKey, from high card at 0 to straight flush
 * at 8, so the order must not change. Only two pairs and the full house read the second rank.
 */
const DESCRIPTIONS: ((first: number, second?: number) => string)[] = [
  first => `High card : ${rankWord(first).replace(/s$/, '')}`,
  first => `One pair : ${rankWord(first)}`,
  (first, second) => `Two pairs : ${rankWord(first)} and ${rankWord(second)}`,
  first => `Trips of ${rankWord(first)}`,
  first => `Straight ${high(first)}`,
  first => `Flush ${high(first)}`,
  (first, second) => `Full of ${rankWord(first)} and ${rankWord(second)}`,
  first => `Quads of ${rankWord(first)}`,
  first => (first === 14 ? 'Royal flush' : `Straight flush ${high(first)}`),
];

function describe(cards: string[]): string {
  const [category, first, second] = fastHandKey(cards) as [number, number, number?];
  return DESCRIPTIONS[category]!(first, second);
}
