import { potSize, uncalledBet } from '../../betting/pots';
import type { BettingStreet, HandRecord } from '../handRecord';
import { POSITIONS } from '../positions';
import { NO_FIXES, startAssuming, type ToldAssumption, type ToldFixes } from './assumptions';
import { dealTold, holdingOf, winnerOf } from './dealTold';
import type { ToldBoard, ToldHolding, ToldLine } from './line';
import { NO_HAND } from './notToRead';
import { findPlay } from './playing/findPlay';
import { type Misfit, toBb } from './playing/handState';
import { listAssumptions } from './playing/listAssumptions';
import { ask, askWhatHappened, type ToldQuestion } from './questions';
import { readWritten } from './readWritten';
import { type ToldStake, tableOf } from './toldTable';
import { writeTold } from './writeTold';

export type HandRead = {
  status: 'hand';
  /** A hand history that the importer reads. */
  text: string;
  record: HandRecord;
  /** What the words left open. */
  assumptions: ToldAssumption[];
  /** The hand ends with this decision of the hero. */
  openStreet: BettingStreet | null;
};

export type LineReading =
  | (HandRead & {
      /** How much had to be bent or guessed: 0 for a line that can be played as it stands. */
      cost: number;
      /** Deeds that can't have been done so. The hand is played without them, or by somebody else. */
      misfits: Misfit[];
    })
  | ToldQuestion
  | { status: 'no_hand'; suggestion: string };

const CASH = 'cash game';

type Options = { stake?: ToldStake | null; fixes?: ToldFixes };

/** Turns a line of play into a hand history: the cheapest reading of what it leaves open that can be played. */
export function playLine(told: ToldLine, { stake = null, fixes = NO_FIXES }: Options = {}): LineReading {
  const isCash = fixes.values.get('gameType') === CASH;
  const line = {
    ...told,
    table: { ...told.table, ...(isCash && { isTournament: false }) },
    streets: mendBoard(told.streets, fixes.board),
  };
  const hero = fixes.cards ? holdingOf(fixes.cards) : line.hero.cards;
  const missing = missingIn(line, hero, stake);
  if (missing || !hero) return missing!;

  const said = { ...line.table, blinds: inOrder(line.table.blinds), isTournament: isTournament(line) };
  const found = findPlay(line, tableOf(said, stake, startAssuming(fixes)), fixes);
  const { betting, end, street: lastStreet, setting, misfits } = found.state;
  const { straddle, anteBb } = setting.table;
  const { openStreet } = end!;

  const assume = startAssuming(fixes);
  const { isTournament: isCalledTournament, blinds, hasAnte } = told.table;
  // Some only sound like it, since they name a short stack.
  if (isCalledTournament && !blinds && hasAnte === null && stake?.type !== 'mtt') {
    assume.choice('gameType', 'tournament', ['tournament', CASH], 'The game', 'Your text reads like a tournament.');
  }
  // Where only a table without an ante fits, the line has told it.
  const isWithoutAnte = anteBb === 0 && !fixes.values.has('ante');
  const table = tableOf(isWithoutAnte ? { ...said, hasAnte: false } : said, stake, assume);
  listAssumptions(line, found, assume);
  const positions = POSITIONS[betting.players.length]!;
  const heroPosition = positions[found.state.hero!]!;
  const seats = betting.players.map(({ chips, staked, dead, hasFolded }, place) => ({
    position: positions[place]!,
    stackBb: toBb(chips + staked + dead),
    hasFolded,
  }));
  const live = seats.filter(({ hasFolded }) => !hasFolded).map(({ position }) => position);
  const rivals = live.filter(position => position !== heroPosition);
  const { streets, shown, winner: toldWinner = null, hasFlushDraw = false } = line;
  const others = shown && !openStreet && rivals.length === 1 ? [[rivals[0]!, shown] as const] : [];
  const cards = dealTold({ hero, others, streets, hasFlushDraw, lastStreet }, assume);
  const winner = openStreet ? [] : winnerOf({ live, hero: heroPosition, winner: toldWinner }, cards, assume);
  const played = {
    seats,
    ...(straddle && { straddle: { position: positions[straddle.place]!, addedBb: straddle.addedBb } }),
    moves: found.steps.map(({ place, type, ...step }) => ({ ...step, position: positions[place]!, action: type })),
    potBb: toBb(potSize(betting.players) - (uncalledBet(betting.players)?.amount ?? 0)),
  };
  const text = writeTold({ played, cards, hero: heroPosition, table, winner });
  return {
    status: 'hand',
    text,
    record: readWritten(text, { isOver: openStreet === null }),
    assumptions: assume.assumptions,
    openStreet,
    cost: found.cost,
    misfits: [...misfits],
  };
}

/** Puts other cards on the streets that were played. Of a card whose suit the player doesn't name, only the rank changes. */
function mendBoard(streets: ToldLine['streets'], board: ToldBoard): ToldLine['streets'] {
  const mended = (['flop', 'turn', 'river'] as const).flatMap(street => {
    const [before, { cards, ...suits } = { cards: null }] = [streets[street], board[street]];
    if (!before || !cards) return [];
    const withSuits = cards.map(({ rank, suit }, i) => ({ rank, suit: suit ?? before.cards[i]?.suit ?? null }));
    return [[street, { ...before, ...suits, cards: withSuits }]];
  });
  return { ...streets, ...Object.fromEntries(mended) };
}

/** What only the text can tell. */
function missingIn(line: ToldLine, hero: ToldHolding | null, stake: ToldStake | null): LineReading | null {
  const { table, stacks, streets } = line;
  const all = Object.values(streets);
  const isEmpty = all.every(({ cards, deeds }) => cards.length + deeds.length === 0);
  if (!hero) {
    return isEmpty ? { status: 'no_hand', suggestion: NO_HAND } : ask('heroCards', 'Which two cards did you hold?');
  }
  // The stake of a tournament says nothing about its blinds.
  const hasStake = stake?.type === 'cash' && !isTournament(line);
  const deeds = all.flatMap(({ deeds }) => deeds);
  const isSizeOpen = deeds.some(({ action, size }) => (action === 'bet' || action === 'raise') && !size);
  const speaksMoney =
    [...stacks, ...deeds].some(({ size }) => size?.unit === 'money') ||
    (line.hasOtherMoney && isSizeOpen && !isTournament(line));
  if (speaksMoney && !inOrder(table.blinds) && !hasStake) {
    return ask('stakes', 'What were the blinds? Your amounts are in money.');
  }
  if (!line.hero.seat && isEmpty) return askWhatHappened();
  return (streets.flop?.cards.length ?? 3) < 3 ? ask('flopCards', 'Which three cards came on the flop?') : null;
}

/** Who names an ante, or blinds in chips, and no game plays a tournament. */
function isTournament({ table: { isTournament, blinds, hasAnte } }: ToldLine): boolean | null {
  return isTournament ?? ((blinds?.bb ?? 0) >= (hasAnte ? 10 : LEAST_CHIPS) || null);
}
const LEAST_CHIPS = 100;

/** Some name the big blind first, or no small one. */
function inOrder(blinds: ToldLine['table']['blinds']): ToldLine['table']['blinds'] {
  if (!blinds) return null;
  const [sb, bb] = [Math.min(blinds.sb, blinds.bb), Math.max(blinds.sb, blinds.bb)];
  return bb > 0 ? { sb: sb > 0 ? sb : bb / 2, bb } : null;
}
