import { roundChips } from '../../figures/rounding';
import { boardOf } from '../board';
import {
  type Card,
  type ParsedAction,
  type ParsedHand,
  type ParsedInfo,
  type ParsedPost,
  type ParsedSeat,
  type ParsedTable,
  PLAY_MONEY,
  type SourceLine,
} from '../parsedHand';
import { readAmount } from './amounts';
import { collectedOf, collectsWithoutReturned, countsReturnedBet, followBets, potOf } from './betting';
import { buttonOf, postedStakes } from './blinds';
import { holeCards } from './cards';
import type { RoomFormat } from './format';
import { readBlinds, readCurrency, readGame, readPrice, readStakesCurrency } from './game';
import { monthNumber } from './months';
import { emptyHand } from './reading';
import { childOf, childrenOf, readXml, type XmlElement } from './xml';

/** iPoker's clients write an XML document for each session: a general part, then a "game" for each hand. */
export const ipoker: RoomFormat = {
  handStart: /<game\s/,
  readInfo: text => readInfo(readSession(text.slice(0, text.indexOf('<round no="1"')))),
  parseHand,
  session: {
    start: /<session\s/,
    join: (session, hand) => {
      const end = hand.indexOf(GAME_END);
      return end === -1 ? session + hand : `${session}${hand.slice(0, end)}${GAME_END}\n</session>`;
    },
  },
};

const GAME_END = '</game>';

const readSession = (text: string) => childOf(readXml(text), 'session');

/** Stakes, table and tournament stand in the session's general part, id and time in the hand's own. */
function readInfo(session: XmlElement | undefined): ParsedInfo {
  const game = childOf(session, 'game');
  const handid = game?.attributes.get('gamecode');
  if (!game || !handid) throw new Error('it has no game code');

  const general = childOf(session, 'general');
  // These fields are short. On a broken text without an end, the expressions that read them could run away.
  const textOf = (name: string) => childOf(general, name)?.text.trim().slice(0, 200) ?? '';
  const stakes = textOf('gametype');
  const rules = readGame(stakes);
  const isRealMoney = ['', 'real'].includes(textOf('mode'));
  const gameno = textOf('tournamentcode') || /, (\d+)/.exec(textOf('tablename'))?.[1];
  const isTournament = textOf('tournamentname') !== '' || textOf('tournamentcode') !== '';
  return {
    handid,
    ...(isTournament && gameno && { gameno }),
    room: 'ipoker',
    gametype: isTournament ? 'tournament' : 'cashgame',
    ...rules,
    ...(isTournament
      ? readPrice(textOf('buyin') || textOf('totalbuyin'))
      : { currency: isRealMoney ? (readCurrency(stakes) ?? readStakesCurrency(textOf('currency'))) : PLAY_MONEY }),
    ...(isTournament || rules.limit === 'fixedlimit' ? postedBlinds(game) : readBlinds(stakes)),
    ...readDate(childOf(game, 'general', 'startdate')?.text ?? ''),
  };
}

/** A tournament names no blinds, and a fixed limit game the sizes of the bets: "Holdem L $1/$2". */
const postedBlinds = (game: XmlElement): Pick<ParsedInfo, 'sb' | 'bb'> => {
  const posted = (kind: Play['kind']) => readPlays(game, 0).find(post => post.kind === kind)?.amount ?? 0;
  return { sb: posted('sb'), bb: posted('bb') };
};

/** "2026-07-20 21:00:05", older ones "07-Apr-2014 00:57:23". Some have no seconds. */
function readDate(text: string): Pick<ParsedInfo, 'year' | 'month' | 'day' | 'hour' | 'min' | 'sec'> {
  const [first = '', month = '', last = '', hour, min, sec] = text.trim().split(/[-/ :]/);
  if (!last) return {};
  const [year, day] = first.length === 4 ? [first, last] : [last, first];
  return { year, month: monthNumber(month), day, hour, min, sec };
}

function parseHand(text: string): ParsedHand {
  if (!text.includes(GAME_END)) throw new Error('it ends in the middle');
  const session = readSession(text);
  const info = readInfo(session);
  const general = childOf(session, 'general');
  const game = childOf(session, 'game')!;
  const hand = emptyHand(text, info);
  hand.seats = readSeats(game);
  const bets = followBets(hand.seats, info.bb);
  hand.posts = readPosts(readPlays(game, 0), bets, info.bb);
  const stakes = postedStakes(hand.posts);
  const isNamed = info.gametype === 'cashgame' && info.limit !== 'fixedlimit';
  Object.assign(info, isNamed ? { ante: stakes.ante } : stakes);
  // Who leaves after he folded or went all-in gives up nothing more.
  const done = new Set(hand.posts.filter(({ allin }) => allin).map(({ player }) => player));
  STREETS.forEach((street, index) => {
    for (const play of readPlays(game, index + 1)) {
      if (play.kind === 'fold' && done.has(play.player)) continue;
      const action = readAction(play, bets);
      if (action.type === 'fold' || action.allin) done.add(play.player);
      hand[street].push(action);
    }
    hand[street].push(...bets.endStreet());
  });

  const cards = childrenOf(game, 'round').flatMap(round => childrenOf(round, 'cards'));
  const isDealtTo = ({ attributes }: XmlElement) => attributes.get('type') === 'Pocket';
  hand.board = boardOf(cards.filter(element => !isDealtTo(element)).flatMap(readCards));
  readPocketCards(hand, cards.filter(isDealtTo), childOf(general, 'nickname')?.text.trim());
  readWinnings(hand, game, info.gametype === 'cashgame' && !childOf(general, 'client_version'));
  hand.table = readTable(general, game, hand);
  return hand;
}

const STREETS = ['preflop', 'flop', 'turn', 'river'] as const;

const playersOf = (game: XmlElement) => childrenOf(childOf(game, 'general', 'players'), 'player');

const readSeats = (game: XmlElement): ParsedSeat[] =>
  playersOf(game).map(player => ({
    player: player.attributes.get('name') ?? '',
    seatno: Number(player.attributes.get('seat')),
    chips: readAmount(player.attributes.get('chips') ?? ''),
    metadata: sourceOf(player),
  }));

function readTable(general: XmlElement | undefined, game: XmlElement, { seats, posts }: ParsedHand): ParsedTable {
  const name = childOf(general, 'tablename');
  const dealer = playersOf(game).findIndex(player => player.attributes.get('dealer') === '1');
  // Six players sit on the seats 1, 3, 5, 6, 8 and 10. Older files don't tell the table's size.
  const isSixMax = seats.every(({ seatno }) => [1, 3, 5, 6, 8, 10].includes(seatno));
  return {
    name: name?.text.trim(),
    button: buttonOf(seats[dealer], seats, posts),
    maxseats: Number(childOf(general, 'tablesize')?.text) || (isSixMax ? 6 : 10),
    metadata: name ? sourceOf(name) : [],
  };
}

// ---- What the players do ----

type Play = { player: string; kind: keyof typeof PLAY_CODES; amount: number; metadata: SourceLine };

/** The `type` of an action. All amounts are the chips added, only a raise names what lies in front afterwards. */
const PLAY_CODES = { fold: 0, sb: 1, bb: 2, call: 3, check: 4, bet: 5, 'all-in': 7, ante: 15, raise: 23 };
const LEAVES = '9';
const KINDS = new Map(Object.entries(PLAY_CODES).map(([kind, code]) => [String(code), kind as Play['kind']]));
KINDS.set(LEAVES, 'fold');

/** The actions of a round stand player by player. Their numbers tell the order of play. */
function readPlays(game: XmlElement, round: number): Play[] {
  const actions = childrenOf(game, 'round')
    .filter(({ attributes }) => attributes.get('no') === String(round))
    .flatMap(element => childrenOf(element, 'action'));
  return actions
    .filter(({ attributes }) => attributes.get('type') !== LEAVES || isDealtIn(game, attributes.get('player')))
    .toSorted((a, b) => Number(a.attributes.get('no')) - Number(b.attributes.get('no')))
    .flatMap(({ attributes, tag, lineno }) => {
      const amount = readAmount(attributes.get('sum') || '0');
      const kind = KINDS.get(attributes.get('type') ?? '');
      // Other codes tell who joins or sits out.
      if (!kind && amount === 0) return [];
      if (!kind) throw new Error(`it has an unknown action: ${tag}`);
      return [{ player: attributes.get('player') ?? '', kind, amount, metadata: { lineno, raw: tag } }];
    });
}

/** Who leaves before the deal gives up no cards. Some files tell the hero's cards only, so plays count as well. */
const isDealtIn = (game: XmlElement, player: string | undefined) =>
  childrenOf(game, 'round')
    .flatMap(({ children }) => children)
    .some(({ name, attributes }) => {
      const type = attributes.get('type') ?? '';
      return attributes.get('player') === player && (name === 'cards' || (type !== LEAVES && KINDS.has(type)));
    });

function readPosts(plays: Play[], bets: Bets, bigBlind: number): ParsedPost[] {
  const posts: ParsedPost[] = [];
  for (const { player, kind, amount, metadata } of plays) {
    if (amount === 0) continue;
    if (kind !== 'sb' && kind !== 'bb' && kind !== 'ante') throw new Error(`it has an unknown post: ${metadata.raw}`);
    // Who comes back pays what he missed: a second small blind, both blinds, or more than a big one.
    const paysBoth = plays.some(play => play.player === player && play.kind === 'bb');
    const isMissed = kind === 'sb' && (paysBoth || posts.some(({ type }) => type === 'sb'));
    const dead = isMissed ? amount : kind === 'bb' ? Math.max(0, roundChips(amount - bigBlind)) : 0;
    if (dead > 0) posts.push(bets.post(player, 'dead', dead, metadata));
    if (amount > dead) posts.push(bets.post(player, kind, roundChips(amount - dead), metadata));
  }
  return posts;
}

type Bets = ReturnType<typeof followBets>;

function readAction({ player, kind, amount, metadata }: Play, bets: Bets): ParsedAction {
  switch (kind) {
    case 'fold':
    case 'check':
      return { player, type: kind, metadata };
    case 'call':
    case 'bet':
      return bets.add(player, amount, metadata, kind);
    case 'raise':
      return bets.add(player, amount - bets.frontOf(player), metadata, kind);
    case 'all-in':
      return bets.add(player, amount, metadata);
    default:
      throw new Error(`it has a post after the cards: ${metadata.raw}`);
  }
}

// ---- Cards and winnings ----

const sourceOf = ({ lineno, tag }: XmlElement): SourceLine => ({ lineno, raw: tag });

/** "S10 DA": the suit comes first. "X" is a card that was not shown. */
const readCards = ({ text }: XmlElement): Card[] =>
  Array.from(
    text.matchAll(/([CDHS])(10|[2-9TJQKA])/g),
    ([, suit = '', rank = '']) => (rank === '10' ? 'T' : rank) + suit.toLowerCase(),
  );

/** Everybody's cards stand where they were dealt, also those that were shown at the end only. */
function readPocketCards(hand: ParsedHand, dealt: XmlElement[], nickname: string | undefined): void {
  const actions = [...hand.preflop, ...hand.flop, ...hand.turn, ...hand.river];
  const stayed = new Set([...hand.posts, ...actions].map(({ player }) => player));
  for (const { type, player } of actions) if (type === 'fold') stayed.delete(player);

  for (const element of dealt) {
    const player = element.attributes.get('player');
    const cards = readCards(element);
    if (!player || cards.length === 0) continue;
    const isHero = player === nickname;
    if (isHero) {
      hand.hero = player;
      hand.holecards = holeCards(cards);
    }
    const isShown = !isHero || (stayed.size > 1 && stayed.has(player));
    if (isShown) hand.showdown.push({ player, type: 'show', ...holeCards(cards), metadata: sourceOf(element) });
  }
}

function readWinnings(hand: ParsedHand, game: XmlElement, isOlderCash: boolean): void {
  let rake = 0;
  for (const element of playersOf(game)) {
    const { attributes } = element;
    const amount = readAmount(attributes.get('win') || '0');
    rake += readAmount(attributes.get('rakeamount') || '0');
    const player = attributes.get('name') ?? '';
    if (amount > 0) hand.showdown.push({ player, type: 'collect', amount, metadata: sourceOf(element) });
  }
  if (rake > 0) hand.info.rake = roundChips(rake);
  // Tournaments and older files count the bet that nobody called among the winnings.
  const returned = STREETS.flatMap(street => hand[street]).find(({ type }) => type === 'bet-returned')?.amount ?? 0;
  // A small returned bet may go unnoticed, since the rake hides it: once the rake was one cent of a pot of fifteen.
  const pot = potOf(hand);
  const isHidden = isOlderCash && returned > 0 && roundChips(pot - collectedOf(hand) + returned) <= pot / 10;
  if (isHidden || countsReturnedBet(hand, returned)) hand.showdown = collectsWithoutReturned(hand);
}
