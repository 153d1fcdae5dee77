import type { PlayedAction, PlayedHand, PlayedPost } from '../playedHand';
import { datePieces, describeScore, inBrief, inFull, ordinal, roles, scoreOf } from './words';

const CURRENCY_CODES = { $: 'USD', '€': 'EUR' };
const STREET_NAMES = { flop: 'FLOP', turn: 'TURN', river: 'RIVER' };
const ET_BEHIND_CET_MS = 6 * 3600_000;

export function writePokerstarsHand(hand: PlayedHand): string {
  const { table, button } = hand;
  const money = moneyOf(hand);
  const name = nameOf(hand);
  return [
    `${header(hand)} - ${dates(hand.startedAtMs)}`,
    `Table '${table.name}' ${table.maxSeats}-max Seat #${button} is the button`,
    ...hand.players.map(({ seat, chips, bounty, isSittingOut, name }) => {
      const price = bounty ? `, ${inBrief(bounty, table.currency)} bounty` : '';
      return `Seat ${seat}: ${name} (${money(chips)} in chips${price}) ${isSittingOut ? 'is sitting out' : ''}`;
    }),
    ...hand.posts.filter(({ type }) => type !== 'dead').map(post => `${name(post.seat)}: ${postWords(hand, post)}`),
    '*** HOLE CARDS ***',
    ...hand.players
      .filter(({ seat, cards }) => seat === hand.hero && cards)
      .map(({ name, cards }) => `Dealt to ${name} [${cards!.join(' ')}]`),
    ...actionLines(hand, 'preflop'),
    ...streetLines(hand),
    ...showdownLines(hand),
    ...finishLines(hand),
    '*** SUMMARY ***',
    ...summaryLines(hand),
  ].join('\r\n');
}

export const writePokerstarsFile = (hands: string[]) =>
  `\uFEFF${hands.map(hand => `${hand}\r\n\r\n\r\n\r\n`).join('')}`;

const moneyOf =
  ({ table }: PlayedHand) =>
  (chips: number) =>
    table.tournament ? String(chips) : inBrief(chips, table.currency);

const nameOf = (hand: PlayedHand) => (seat: number) => hand.players.find(player => player.seat === seat)!.name;

function header({ id, table }: PlayedHand): string {
  const { tournament, currency, smallBlind, bigBlind } = table;
  const code = CURRENCY_CODES[currency];
  if (!tournament) {
    const stakes = `${inBrief(smallBlind, currency)}/${inBrief(bigBlind, currency)}`;
    return `PokerStars Hand #${id}:  Hold'em No Limit (${stakes} ${code})`;
  }
  const { prizeShare, bounty, fee, level } = tournament;
  const price = [prizeShare, bounty, fee].filter(part => part > 0).map(part => inFull(part, currency));
  const blinds = `Level ${roman(level)} (${smallBlind}/${bigBlind})`;
  return `PokerStars Hand #${id}: Tournament #${tournament.id}, ${price.join('+')} ${code} Hold'em No Limit - ${blinds}`;
}

function dates(timeMs: number): string {
  const written = (ms: number) => {
    const { year, month, day, hour, minute, second } = datePieces(ms);
    return `${year}/${month}/${day} ${hour}:${minute}:${second}`;
  };
  return `${written(timeMs)} CET [${written(timeMs - ET_BEHIND_CET_MS)} ET]`;
}

const roman = (level: number) => {
  const tens = 'X'.repeat(Math.floor(level / 10));
  return tens + ['', 'I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX'][level % 10];
};

const POST_WORDS = { sb: 'small blind', bb: 'big blind', ante: 'the ante', straddle: 'straddle', dead: '' };

function postWords(hand: PlayedHand, { seat, type, amount, isAllIn }: PlayedPost): string {
  const money = moneyOf(hand);
  const dead = type === 'bb' && hand.posts.find(post => post.seat === seat && post.type === 'dead');
  const what = dead ? `small & big blinds ${money(dead.amount + amount)}` : `${POST_WORDS[type]} ${money(amount)}`;
  return `posts ${what}${isAllIn ? ' and is all-in' : ''}`;
}

const actionLines = (hand: PlayedHand, street: string) =>
  hand.actions.filter(action => action.street === street).map(action => actionLine(hand, action));

function actionLine(hand: PlayedHand, { seat, type, amount, raiseBy, raiseTo, isAllIn }: PlayedAction): string {
  const money = moneyOf(hand);
  const name = nameOf(hand)(seat);
  const ending = isAllIn ? ' and is all-in' : '';
  switch (type) {
    case 'fold':
      return `${name}: folds `;
    case 'check':
      return `${name}: checks `;
    case 'call':
      return `${name}: calls ${money(amount)}${ending}`;
    case 'bet':
      return `${name}: bets ${money(amount)}${ending}`;
    case 'raise':
      return `${name}: raises ${money(raiseBy!)} to ${money(raiseTo!)}${ending}`;
    case 'bet-returned':
      return `Uncalled bet (${money(amount)}) returned to ${name}`;
  }
}

const STREETS = [
  { street: 'flop', from: 0, to: 3 },
  { street: 'turn', from: 3, to: 4 },
  { street: 'river', from: 4, to: 5 },
] as const;

/** The streets that were dealt. What was dealt twice comes at the end, first the one board, then the other. */
function streetLines(hand: PlayedHand): string[] {
  const [board, secondBoard] = hand.boards as [string[], string[]?];
  const commonCards = secondBoard ? board.findIndex((card, i) => card !== secondBoard[i]) : board.length;
  const streetLine = (cards: string[], { street, from, to }: (typeof STREETS)[number], times = '') => {
    const before = from ? `[${cards.slice(0, from).join(' ')}] ` : '';
    return `*** ${times}${STREET_NAMES[street]} *** ${before}[${cards.slice(from, to).join(' ')}]`;
  };
  const once = STREETS.filter(({ to }) => to <= commonCards);
  const twice = secondBoard ? STREETS.filter(({ to }) => to > commonCards) : [];
  return [
    ...once.flatMap(dealt => [streetLine(board, dealt), ...actionLines(hand, dealt.street)]),
    ...twice.map(dealt => streetLine(board, dealt, 'FIRST ')),
    ...twice.map(dealt => streetLine(secondBoard!, dealt, 'SECOND ')),
  ];
}

/** For each board: who plays for the last side pot opens first and is paid, then the pot below. */
function showdownLines(hand: PlayedHand): string[] {
  const { boards, showdown, pots } = hand;
  const money = moneyOf(hand);
  const name = nameOf(hand);
  const potNames = pots.map((_, i) => (pots.length === 1 ? 'pot' : i === 0 ? 'main pot' : sidePotName(hand, i)));
  const isWonByFold = showdown.length === 0;

  const lines = boards.flatMap((board, b) => {
    const times = boards.length === 1 ? '' : ['FIRST ', 'SECOND '][b]!;
    const opened = new Set<number>();
    const potLines = pots.map((pot, i) => {
      const opening = showdown.filter(({ seat }) => pot.contenders.includes(seat));
      return { i, opening, paid: pot.shares.filter(share => share.board === b) };
    });
    const shown = potLines.reverse().flatMap(({ i, opening, paid }) => [
      ...opening
        .filter(({ seat }) => !opened.has(seat) && opened.add(seat))
        .map(({ seat, isMucked }) => {
          if (isMucked) return `${name(seat)}: mucks hand `;
          const cards = cardsOf(hand, seat);
          return `${name(seat)}: shows [${cards.join(' ')}] (${describeScore(scoreOf([...cards, ...board]))})`;
        }),
      ...paid.map(({ seat, amount }) => `${name(seat)} collected ${money(amount)} from ${potNames[i]}`),
    ]);
    return isWonByFold ? shown : [`*** ${times}SHOW DOWN ***`, ...shown];
  });
  return isWonByFold ? [...lines, `${name(pots[0]!.contenders[0]!)}: doesn't show hand `] : lines;
}

const cardsOf = (hand: PlayedHand, seat: number) => hand.players.find(player => player.seat === seat)!.cards!;

const sidePotName = ({ pots }: PlayedHand, i: number) => (pots.length === 2 ? 'side pot' : `side pot-${i}`);

function finishLines(hand: PlayedHand): string[] {
  const { currency } = hand.table;
  const name = nameOf(hand);
  const bounties = hand.finishes.flatMap(({ seat, eliminatedBy: by }) => {
    if (!by) return [];
    const paid = inFull(by.paid, currency);
    if (!by.addedToOwn) return `${name(by.seat)} wins the ${paid} bounty for eliminating ${name(seat)}`;
    const own = hand.players.find(player => player.seat === by.seat)!.bounty! + by.addedToOwn;
    const growth = `their own bounty increases by ${inFull(by.addedToOwn, currency)} to ${inFull(own, currency)}`;
    return `${name(by.seat)} wins ${paid} for eliminating ${name(seat)} and ${growth}`;
  });
  const places = hand.finishes.map(({ seat, place, prize }) => {
    const received = inFull(prize, currency);
    if (place === 1) return `${name(seat)} wins the tournament and receives ${received} - congratulations!`;
    return `${name(seat)} finished the tournament in ${ordinal(place)} place${prize ? ` and received ${received}.` : ''}`;
  });
  return [...bounties, ...places];
}

function summaryLines(hand: PlayedHand): string[] {
  const { pots, rake, boards, players } = hand;
  const money = moneyOf(hand);
  const total = pots.reduce((sum, pot) => sum + pot.amount, 0);
  const each = pots.map((pot, i) => {
    const potName = i === 0 ? 'Main pot' : sidePotName(hand, i).replace('s', 'S');
    return ` ${potName} ${money(pot.amount - pot.rake)}.`;
  });
  const boardLines = boards.map(board => `Board [${board.join(' ')}]`);
  return [
    `Total pot ${money(total)}${pots.length > 1 ? each.join('') : ''} | Rake ${money(rake)} `,
    ...(boards.length > 1 ? ['Hand was run twice', `FIRST ${boardLines[0]}`, `SECOND ${boardLines[1]}`] : []),
    ...(boards.length === 1 && boards[0]!.length > 0 ? boardLines : []),
    ...players
      .filter(({ cards }) => cards)
      .map(({ seat, name }) => `Seat ${seat}: ${name}${roles(hand, seat)} ${outcome(hand, seat)}`),
  ];
}

function outcome(hand: PlayedHand, seat: number): string {
  const money = moneyOf(hand);
  const fold = hand.actions.find(action => action.seat === seat && action.type === 'fold');
  if (fold?.street === 'preflop') {
    const hasBet = [...hand.posts, ...hand.actions].some(
      entry => entry.seat === seat && entry.type !== 'ante' && entry.amount > 0,
    );
    return `folded before Flop${hasBet ? '' : " (didn't bet)"}`;
  }
  if (fold) return `folded on the ${fold.street[0]!.toUpperCase()}${fold.street.slice(1)}`;

  const won = hand.boards.map((_, b) =>
    hand.pots
      .flatMap(({ shares }) => shares)
      .reduce((sum, share) => sum + (share.seat === seat && share.board === b ? share.amount : 0), 0),
  );
  const opened = hand.showdown.find(entry => entry.seat === seat);
  if (!opened) return `collected (${money(won[0]!)})`;
  const cards = cardsOf(hand, seat);
  if (opened.isMucked) return `mucked [${cards.join(' ')}]`;
  const results = hand.boards.map((board, b) => {
    const words = describeScore(scoreOf([...cards, ...board]));
    return won[b] ? `won (${money(won[b])}) with ${words}` : `lost with ${words}`;
  });
  return `showed [${cards.join(' ')}] and ${results.join(', and ')}`;
}
