import { potSize, uncalledBet } from '../../betting/pots';
import type { Suit } from '../../poker/cards';
import type { BettingStreet, HandRecord } from '../handRecord';
import { POSITIONS, seatName } from '../positions';
import { type Assume, startAssuming, type ToldAssumption, type ToldFixes } from './assumptions';
import { dealTold, winnerOf } from './dealTold';
import type { LineDeed, LineSize, ToldLine } from './line';
import { COST } from './playing/costs';
import { type Misfit, type PlayedStep, toBb } from './playing/handState';
import type { TableToTry } from './playing/lineToPlay';
import { type FoundPlay, searchPlay } from './playing/searchPlay';
import { placesOf } from './playing/seatPlaces';
import type { ToldQuestion } from './questions';
import { readWritten } from './readWritten';
import type { ToldHolding, ToldSeat } from './toldHand';
import { type ToldStake, tableOf } from './toldTable';
import { type ToldTable, writeTold } from './writeTold';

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
  | ToldQuestion;

type Options = { stake?: ToldStake | null; fixes?: ToldFixes };

/** Turns a line of play into a hand history: the cheapest reading of what it leaves open that can be played. */
export function playLine(line: ToldLine, { stake = null, fixes = NO_FIXES }: Options = {}): LineReading {
  const hero = fixes.cards ? holdingOf(fixes.cards) : line.hero.cards;
  if (!hero) return ask('heroCards', 'Which two cards did you hold?');
  const { blinds } = line.table;
  const isInChips = blinds !== null && blinds.bb >= (line.table.hasAnte ? 10 : LEAST_CHIPS);
  const isTournament = line.table.isTournament ?? (isInChips || null);
  const needsBlinds = !blinds && (stake?.type !== 'cash' || isTournament === true) && speaksMoney(line);
  if (needsBlinds) return ask('stakes', 'What were the blinds? Your amounts are in money.');
  if (line.streets.flop && line.streets.flop.cards.length === 0) {
    return ask('flopCards', 'Which three cards came on the flop?');
  }

  const assume = startAssuming(fixes);
  const table = tableOf({ ...line.table, isTournament }, stake, assume);
  const found = findPlay(line, table, fixes);
  if (!found) return ask('actions', 'Who did what, from first to last?');
  const positions = POSITIONS[found.players]!;
  listAssumptions(line, found, table, assume);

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
  const heroPosition = positions[found.hero]!;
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

const STREETS: readonly BettingStreet[] = ['preflop', 'flop', 'turn', 'river'];

const USUAL_STACK_BB = { cash: 100, mtt: 40 };
/** With less, the cents of a small table come to nothing. */
const LEAST_STACK_BB = 0.5;
/** How deep a table is taken to be when the told bets need more. */
const DEEPER_BB = [100, 150, 200, 300, 500, 1000, 5000];

const inBb = ({ unit, amount }: LineSize, bigBlind: number) => (unit === 'money' ? amount / bigBlind : amount);

function findPlay(line: ToldLine, table: ToldTable, fixes: ToldFixes): Found | null {
  const stacks = line.stacks.map(({ of, size }) => ({ of, bb: Math.max(LEAST_STACK_BB, inBb(size, table.bb)) }));
  const toldStack = (name: string) => stacks.find(({ of }) => of === name)?.bb;
  const others = stacks.map(({ bb }) => bb);
  const usual = table.isTournament ? USUAL_STACK_BB.mtt : USUAL_STACK_BB.cash;
  const fixedBb = Number(fixes.values.get('effStackBB')) || null;
  const toldBb = toldStack('all') ?? toldStack('hero') ?? (others.length > 0 ? Math.max(...others) : null);

  const stackBbOf = (place: number, players: number, hero: number | null) => {
    const fixed = fixes.stacks.get(seatName(POSITIONS[players]![place]!));
    if (fixed) return Math.max(fixed, LEAST_STACK_BB);
    const own = stacks.find(({ of }) =>
      of === 'hero' ? place === hero : of !== 'all' && of !== 'somebody' && placesOf(of, players)[0] === place,
    );
    return own?.bb ?? (place === hero ? null : (toldStack('somebody') ?? null));
  };
  const last = STREETS.findLast(street => street === 'preflop' || line.streets[street] || line.question === street)!;
  const streets = STREETS.slice(0, STREETS.indexOf(last) + 1).map(street => ({
    street,
    deeds: line.streets[street]?.deeds ?? [],
  }));
  if (streets.length > 1 && streets[0]!.deeds.length === 0) streets[0]!.deeds = USUAL_OPENING;
  const search = (defaultStackBb: number) =>
    searchPlay({
      tables: tablesFor(line, table, fixes),
      streets,
      question: line.question,
      sbBb: table.sb / table.bb,
      anteBb: table.ante / table.bb,
      bigBlind: table.bb,
      stackBbOf,
      defaultStackBb,
      fixes: fixes.values,
    });
  const found = search(fixedBb ?? toldBb ?? usual);
  const needed = found?.state.neededBb ?? 0;
  const deeper = needed > 0 && !fixedBb ? search(DEEPER_BB.find(bb => bb >= needed) ?? needed) : null;
  return stepsOf(deeper ?? found);
}

type Found = FoundPlay & { players: number; hero: number; steps: PlayedStep[] };
function stepsOf(found: FoundPlay | null): Found | null {
  if (!found) return null;
  const steps: PlayedStep[] = [];
  for (let one = found.state.lastStep; one; one = one.before) steps.unshift(one.step);
  return { ...found, players: found.state.setting.table.players, hero: found.state.hero!, steps };
}

const USUAL_OPENING: LineDeed[] = [
  { player: 'somebody', action: 'raise', size: null },
  { player: 'somebody', action: 'call', size: null },
];

function tablesFor(
  { table: { players }, hero, streets }: ToldLine,
  { isTournament }: ToldTable,
  fixes: ToldFixes,
): TableToTry[] {
  const told = Number(fixes.values.get('players')) || players;
  const wanted = Math.min(10, Math.max(2, Math.round(told ?? (isTournament ? 8 : 6))));
  const counts = [2, 3, 4, 5, 6, 7, 8, 9, 10].filter(count => told !== null || count >= wanted);
  const heroSeat = (fixes.values.get('heroPos') as ToldSeat | undefined) ?? hero.seat;
  // Who limps for more than the big blind calls a straddle.
  const opening = streets.preflop?.deeds ?? [];
  const firstRaise = opening.findIndex(({ action }) => action !== 'call' && action !== 'fold' && action !== 'check');
  const limp = opening.slice(0, firstRaise < 0 ? undefined : firstRaise).find(({ size }) => size)?.size;
  const limpBb = limp?.unit === 'bb' ? limp.amount : 0;
  return counts
    .flatMap((count): TableToTry[] => {
      const distance = Math.abs(count - wanted);
      const cost = told === null ? distance * 2 : distance === 0 ? 0 : COST.otherTable + distance * 30;
      const plain = { players: count, hero: heroSeat, straddle: null, cost };
      const straddle = { bb: limpBb > 1.2 ? limpBb : 2 };
      const more = limpBb > 1.2 ? COST.straddleTold : COST.straddle;
      return [
        plain,
        ...(heroSeat ? [{ ...plain, hero: null, cost: cost + COST.heroSitsElsewhere }] : []),
        ...(isTournament || count < 4
          ? []
          : [
              { ...plain, straddle: { ...straddle, place: 2 }, cost: cost + more },
              { ...plain, straddle: { ...straddle, place: count - 1 }, cost: cost + more + 31 },
            ]),
      ];
    })
    .toSorted((a, b) => a.cost - b.cost);
}

function listAssumptions(line: ToldLine, found: Found, table: ToldTable, assume: Assume) {
  const { players, hero, steps } = found;
  const nameAt = (place: number) => seatName(POSITIONS[players]![place]!);
  if (!line.hero.seat) assume.choice('heroPos', nameAt(hero), OPTIONS, 'Your seat', "You didn't say where you sat.");
  const unseated = [...new Set(steps.filter(({ toldAs }) => toldAs === 'somebody').map(({ place }) => place))].filter(
    place => place !== hero && !steps.some(step => step.place === place && step.toldAs && step.toldAs !== 'somebody'),
  );
  const [villain, ...others] = unseated.toReversed();
  if (villain !== undefined) {
    assume.choice('villainPos', nameAt(villain), OPTIONS, "Your opponent's seat", "You didn't say where he sat.");
  }
  if (others.length > 0) {
    const names = others.map(nameAt).join(', ');
    assume.fact('otherSeats', names, `Also in the pot: ${names}`, "You didn't say where they sat.");
  }
  if (line.table.players !== players) {
    assume.number('players', players, 'Players at the table', "You didn't say how many were at the table.");
  }
  if (line.stacks.length === 0) {
    const usual = table.isTournament ? USUAL_STACK_BB.mtt : USUAL_STACK_BB.cash;
    assume.number('effStackBB', usual, 'Effective stack', "You didn't say how deep you were.");
  }
  for (const { usual } of steps) {
    if (usual) assume.number(usual.field, usual.bb, usual.label, 'You named no size, so it is a usual one.');
  }
}

const OPTIONS = ['UTG', 'UTG+1', 'CO', 'BTN', 'SB', 'BB'];
