import { potSize, uncalledBet } from '../../betting/pots';
import type { Suit } from '../../poker/cards';
import type { BettingStreet, HandRecord } from '../handRecord';
import { POSITIONS, seatName } from '../positions';
import { type Assume, startAssuming, type ToldAssumption, type ToldFixes } from './assumptions';
import { dealTold, winnerOf } from './dealTold';
import type { ToldLine } from './line';
import { type FoundPlay, findPlay } from './playing/findPlay';
import { type Misfit, type PlayedStep, toBb } from './playing/handState';
import { NO_HAND, type ToldQuestion } from './questions';
import { readWritten } from './readWritten';
import type { ToldHolding } from './toldHand';
import { type ToldStake, tableOf } from './toldTable';
import { writeTold } from './writeTold';

export type LineReading =
  | {
      status: 'hand';
      /** A hand history that the importer reads. */
      text: string;
      record: HandRecord;
      assumptions: ToldAssumption[];
      /** The line ends with this decision of the hero. */
      openStreet: BettingStreet | null;
      /** How much had to be bent or guessed: 0 for a line that can be played as it stands. */
      cost: number;
      /** Deeds that can't have been done so. The hand is played without them, or by somebody else. */
      misfits: Misfit[];
    }
  | ToldQuestion
  | { status: 'no_hand'; suggestion: string };

type Options = { stake?: ToldStake | null; fixes?: ToldFixes };

/** Turns a line of play into a hand history: the cheapest reading of what it leaves open that can be played. */
export function playLine(line: ToldLine, { stake = null, fixes = NO_FIXES }: Options = {}): LineReading {
  const hero = fixes.cards ? holdingOf(fixes.cards) : line.hero.cards;
  const isEmpty = Object.values(line.streets).every(({ cards, deeds }) => cards.length + deeds.length === 0);
  if (!hero)
    return isEmpty ? { status: 'no_hand', suggestion: NO_HAND } : ask('heroCards', 'Which two cards did you hold?');
  const blinds = inOrder(line.table.blinds);
  const isInChips = blinds !== null && blinds.bb >= (line.table.hasAnte ? 10 : LEAST_CHIPS);
  const isTournament = line.table.isTournament ?? (isInChips || null);
  const needsBlinds = !blinds && (stake?.type !== 'cash' || isTournament === true) && speaksMoney(line);
  if (needsBlinds) return ask('stakes', 'What were the blinds? Your amounts are in money.');
  if (line.streets.flop && line.streets.flop.cards.length === 0) {
    return ask('flopCards', 'Which three cards came on the flop?');
  }

  const said = { ...line.table, blinds, isTournament };
  const found = findPlay(line, tableOf(said, stake, startAssuming(fixes)), fixes);
  if (!found) return ask('actions', 'Who did what, from first to last?');
  const assume = startAssuming(fixes);
  // Where only a table without an ante fits, the line has told it.
  const hasNoAnte = found.state.setting.table.anteBb === 0 && !fixes.values.has('ante');
  const table = tableOf(hasNoAnte ? { ...said, hasAnte: false } : said, stake, assume);
  const positions = POSITIONS[found.state.betting.players.length]!;
  listAssumptions(line, found, assume);

  const { steps, cost, state } = found;
  const { betting, end, street: lastStreet } = state;
  const openStreet = end!.openStreet;
  const seats = betting.players.map(({ chips, staked, dead, hasFolded }, place) => ({
    position: positions[place]!,
    stackBb: toBb(chips + staked + dead),
    hasFolded,
  }));
  const { straddle } = state.setting.table;
  const played = {
    seats,
    ...(straddle && { straddle: { position: positions[straddle.place]!, addedBb: straddle.bb } }),
    moves: steps.map(({ street, place, type, addedBb, isAllIn }) => ({
      street,
      position: positions[place]!,
      action: type,
      addedBb,
      isAllIn,
    })),
    potBb: toBb(potSize(betting.players) - (uncalledBet(betting.players)?.amount ?? 0)),
  };
  const cards = dealTold({ hero, others: [], streets: line.streets, hasFlushDraw: false, lastStreet }, assume);
  const heroPosition = positions[state.hero!]!;
  const live = seats.filter(({ hasFolded }) => !hasFolded).map(({ position }) => position);
  const winner = openStreet ? [] : winnerOf({ live, hero: heroPosition, winner: null }, cards, assume);
  const text = writeTold({ played, cards, hero: heroPosition, table, winner });
  return {
    status: 'hand',
    text,
    record: readWritten(text, { isOver: openStreet === null }),
    assumptions: assume.assumptions,
    openStreet,
    cost,
    misfits: [...state.misfits],
  };
}

/** Some name the big blind first, or no small one. */
function inOrder(blinds: ToldLine['table']['blinds']): ToldLine['table']['blinds'] {
  if (!blinds) return null;
  const [sb, bb] = [Math.min(blinds.sb, blinds.bb), Math.max(blinds.sb, blinds.bb)];
  return bb > 0 ? { sb: sb > 0 ? sb : bb / 2, bb } : null;
}

const LEAST_CHIPS = 100;
const NO_FIXES: ToldFixes = { stacks: new Map(), cards: null, values: new Map() };

const ask = (missing: string, question: string): ToldQuestion => ({
  status: 'question',
  question,
  missingFields: [missing],
});

const holdingOf = (cards: [string, string]): ToldHolding => {
  const [first, second] = cards.map(card => ({ rank: card[0]!, suit: card[1] as Suit }));
  return { cards: [first!, second!], isSuited: null };
};

const speaksMoney = ({ stacks, streets }: ToldLine) =>
  [...stacks, ...Object.values(streets).flatMap(({ deeds }) => deeds)].some(({ size }) => size?.unit === 'money');

function listAssumptions(line: ToldLine, found: FoundPlay, assume: Assume) {
  const { state, steps, depthBb } = found;
  const { hero, betting } = state;
  const players = betting.players.length;
  const nameAt = (place: number) => seatName(POSITIONS[players]![place]!);
  if (!line.hero.seat) assume.choice('heroPos', nameAt(hero!), SEATS, 'Your seat', "You didn't say where you sat.");
  const seated = steps.flatMap(({ place, toldAs }) => (toldAs && toldAs !== 'somebody' ? place : []));
  const others = steps.flatMap(({ place, toldAs }) =>
    toldAs === 'somebody' && place !== hero && !seated.includes(place) ? place : [],
  );
  const [villain, ...more] = new Set(others.toReversed());
  if (villain !== undefined) {
    assume.choice('villainPos', nameAt(villain), SEATS, "Your opponent's seat", "You didn't say where he sat.");
  }
  if (more.length > 0) {
    const names = more.map(nameAt).join(', ');
    assume.fact('otherSeats', names, `Also in the pot: ${names}`, "You didn't say where they sat.");
  }
  const { straddle } = state.setting.table;
  if (straddle) {
    const options = [...new Set([nameAt(2), nameAt(players - 1)]), 'nobody'];
    const reason = 'Else the players could not have acted in this order.';
    assume.choice('straddler', nameAt(straddle.place), options, 'Who straddled', reason);
  }
  if (line.table.players !== players) {
    assume.number('players', players, 'Players at the table', "You didn't say how many were at the table.");
  }
  if (line.stacks.length === 0) {
    assume.number('effStackBB', depthBb, 'Effective stack', "You didn't say how deep you were.");
  }
  const ended = whoEnded(found);
  if (ended) {
    const label = `${nameAt(ended.place)} answers the last bet`;
    assume.choice('ending', 'folds', ['folds', 'calls'], label, "You didn't say what he did.");
  }
  for (const { usual } of steps) {
    if (usual) assume.number(usual.field, usual.bb, usual.label, 'You named no size, so it is a usual one.');
  }
}

/** Who had to answer the last bet of a hand that is over, where the line doesn't tell what he did. */
function whoEnded({ steps, state }: FoundPlay): PlayedStep | undefined {
  if (state.end!.openStreet) return undefined;
  const lastTold = steps.findLastIndex(({ toldAs }) => toldAs !== null);
  const hasActed = (place: number) =>
    steps.slice(0, lastTold).some(step => step.place === place && step.type !== 'fold');
  return steps
    .slice(lastTold + 1)
    .find(({ place, type }) => type !== 'check' && place !== state.hero && hasActed(place));
}

const SEATS = ['UTG', 'UTG+1', 'CO', 'BTN', 'SB', 'BB'];
