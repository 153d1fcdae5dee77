import type { BettingStreet } from '../../handRecord';
import { POSITIONS, seatName } from '../../positions';
import type { ToldFixes } from '../assumptions';
import type { LinePlayer, ToldLine, ToldStack } from '../line';
import type { ToldTable } from '../writeTold';
import { COST } from './costs';
import type { HandState, Misfit, PlayedStep } from './handState';
import { type DeedToPlay, isSeat, type LineToPlay, type Setting } from './lineToPlay';
import { searchPlay } from './searchPlay';
import { blindAt, placesOf } from './seatPlaces';
import { stackOddity } from './sizes';
import { tablesToTry } from './tablesToTry';

export type FoundPlay = {
  state: HandState;
  steps: PlayedStep[];
  cost: number;
  /** What everybody has whose stack nobody told. */
  depthBb: number;
  /** Why they have so much. */
  depthFrom: 'habit' | 'bets' | 'allIn';
};

const USUAL_DEPTH_BB = { cash: 100, mtt: 40 };
/** How deep a table is taken to be when the told bets need more. */
const DEEPER_BB = [100, 150, 200, 300, 500, 1000, 5000];
/** With less, the cents of a small table come to nothing. */
const LEAST_STACK_BB = 0.5;

/** The cheapest way to play a line. What somebody had left says what he began with only when the bets before are known. */
export function findPlay(line: ToldLine, table: ToldTable, fixes: ToldFixes): FoundPlay {
  if (!line.stacks.some(({ isLeft }) => isLeft)) return playAtDepth(line, table, fixes);
  const found = playAtDepth({ ...line, stacks: line.stacks.filter(({ isLeft }) => !isLeft) }, table, fixes);
  const stacks = line.stacks.map(stack => (stack.isLeft ? atStart(stack, found, table) : stack));
  return playAtDepth({ ...line, stacks }, table, fixes);
}

function atStart({ of, size }: ToldStack, { steps, state }: FoundPlay, table: ToldTable): ToldStack {
  const allIn = steps.findIndex(({ isAllIn }) => isAllIn);
  const bets = allIn < 0 ? steps : steps.slice(0, allIn);
  const rival = bets.findLast(({ place }) => place !== state.hero)?.place;
  const place =
    of === 'all' || of === 'hero'
      ? state.hero!
      : of === 'somebody'
        ? (rival ?? state.hero!)
        : placesOf(of, state.setting.table.players)[0]!;
  const leftBb = size.unit === 'money' ? size.amount / table.bb : size.amount;
  return { of, size: { unit: 'bb', amount: leftBb + stakedBb(bets, place, state.setting) } };
}

/** At a table that is as deep as the bets need. */
function playAtDepth(line: ToldLine, table: ToldTable, fixes: ToldFixes): FoundPlay {
  const stacks = stacksIn(line, table, fixes);
  const tables = tablesToTry(line, table, fixes);
  const streets = streetsIn(line);
  const usualBb = stacks.usualBb ?? (table.isTournament ? USUAL_DEPTH_BB.mtt : USUAL_DEPTH_BB.cash);
  let pace = 0;
  const playAt = (depthBb: number, isDepthBehindAnte = false): FoundPlay => {
    const toPlay: LineToPlay = {
      streets,
      question: line.question,
      tables,
      sbBb: table.sb / table.bb,
      bigBlind: table.bb,
      stackBbOf: stacks.of,
      defaultStackBb: depthBb,
      isDepthBehindAnte,
      fixes: fixes.values,
    };
    const found = searchPlay(toPlay, pace);
    // What was hard to play isn't easier with other stacks.
    pace = found.pace;
    const depthFrom = depthBb > usualBb ? 'bets' : 'habit';
    return { state: found.state, cost: found.cost + stacks.cost, steps: stepsOf(found.state), depthBb, depthFrom };
  };
  const fixedBb = Number(fixes.values.get('effStackBB'));
  if (fixedBb > 0) return playAt(Math.max(fixedBb, LEAST_STACK_BB));
  const deepEnough = (bb: number) => [usualBb, ...DEEPER_BB].find(depth => depth >= bb) ?? bb;
  const found = playAt(deepEnough(toldBetsBb(line, table.bb)));
  const { misfits, neededBb } = found.state;
  if (neededBb === 0 && !misfits.some(({ why }) => WITHOUT_CHIPS.includes(why))) {
    // Who can call an all-in of a told amount has as much.
    const allInBb = stacks.usualBb === null ? allInStackBb(found) : null;
    const own = allInBb && allInBb !== found.depthBb ? playAt(allInBb, true) : null;
    return own && own.cost <= found.cost ? { ...own, depthFrom: 'allIn' } : found;
  }
  // The line may only lack the stacks for it.
  const deepest = playAt(DEEPER_BB.at(-1)!);
  if (deepest.cost >= found.cost && neededBb === 0) return found;
  const fitting = playAt(deepEnough(mostStakedBb(deepest)));
  return fitting.cost <= found.cost ? fitting : found;
}

const WITHOUT_CHIPS: Misfit['why'][] = ['isAllIn', 'isOver', 'noDecision'];

/** What the told bets come to. All-ins are as large as a stack. */
function toldBetsBb({ streets }: ToldLine, bigBlind: number): number {
  const sizeOf = ({ action, size }: DeedToPlay) => {
    if (!size || (action !== 'bet' && action !== 'raise')) return 0;
    return size.unit === 'bb' ? size.amount : size.unit === 'money' ? size.amount / bigBlind : 0;
  };
  return Object.values(streets).reduce((sum, { deeds }) => sum + Math.max(0, ...deeds.map(sizeOf)), 0);
}

function stacksIn(line: ToldLine, { bb: bigBlind }: ToldTable, fixes: ToldFixes) {
  const told = line.stacks.map(({ of, size: { unit, amount } }) => ({
    of,
    bb: Math.max(LEAST_STACK_BB, unit === 'money' ? amount / bigBlind : amount),
  }));
  const called = (name: LinePlayer | 'all') => told.find(({ of }) => of === name)?.bb ?? null;
  const isAt = (name: LinePlayer | 'all', place: number, players: number) =>
    name !== 'all' && name !== 'hero' && name !== 'somebody' && placesOf(name, players)[0] === place;
  return {
    cost: Math.round(told.reduce((sum, { bb }) => sum + stackOddity(bb), 0) * COST.doubledSize),
    usualBb: called('all') ?? called('hero') ?? (told.length > 0 ? Math.max(...told.map(({ bb }) => bb)) : null),
    of(place: number, players: number, hero: number | null): number | null {
      const fixed = fixes.stacks.get(seatName(POSITIONS[players]![place]!));
      if (fixed) return Math.max(fixed, LEAST_STACK_BB);
      const own = told.find(({ of }) => isAt(of, place, players))?.bb ?? null;
      return place === hero ? (called('hero') ?? own) : (own ?? called('somebody'));
    },
  };
}

function streetsIn({ streets, question }: ToldLine): LineToPlay['streets'] {
  const last = STREETS.findLast(street => street === 'preflop' || streets[street] || question === street)!;
  const reached = STREETS.slice(0, STREETS.indexOf(last) + 1);
  const told = reached.map(street => ({ street, deeds: streets[street]?.deeds ?? [] }));
  const [preflop, ...later] = told;
  if (later.length === 0 || preflop!.deeds.length > 0) return told;
  // Who begins with the flop leaves out that one raised and the others called.
  const names = new Set(later.flatMap(({ deeds }) => deeds.map(({ player }) => player)).filter(isSeat));
  const unseated = Math.max(...later.map(({ deeds }) => mostInARow(deeds)));
  const callers = Array.from({ length: Math.max(1, names.size, unseated) }, () => 'call' as const);
  const deeds = (['raise', ...callers] as const).map(action => ({ player: 'anybody' as const, action, size: null }));
  return [{ street: 'preflop', deeds }, ...later];
}

/** Two who are called "somebody" one behind the other are two players. */
function mostInARow(deeds: readonly DeedToPlay[]): number {
  let [most, row] = [0, 0];
  for (const { player } of deeds) {
    row = player === 'somebody' ? row + 1 : 0;
    most = Math.max(most, row);
  }
  return most;
}

const STREETS: readonly BettingStreet[] = ['preflop', 'flop', 'turn', 'river'];

function stepsOf({ lastStep }: HandState): PlayedStep[] {
  const steps: PlayedStep[] = [];
  for (let one = lastStep; one; one = one.before) steps.push(one.step);
  return steps.reverse();
}

/** What the first player had who went all-in, unless somebody shows later that he has more. */
function allInStackBb({ steps, state }: FoundPlay): number | null {
  const allIn = steps.findIndex(({ isAllIn }) => isAllIn);
  const isAnswered = steps.slice(allIn + 1).every(({ type }) => type === 'fold' || type === 'call');
  if (allIn < 0 || !isAnswered) return null;
  return stakedBb(steps, steps[allIn]!.place, state.setting);
}

function mostStakedBb({ steps, state }: FoundPlay): number {
  const bets = steps.filter(({ isAllIn }) => !isAllIn);
  return Math.max(0, ...bets.map(({ place }) => stakedBb(bets, place, state.setting))) + state.setting.table.anteBb;
}

/** With his blind. */
const stakedBb = (steps: readonly PlayedStep[], place: number, { line, table }: Setting) =>
  steps.reduce(
    (sum, step) => (step.place === place ? sum + step.addedBb : sum),
    blindAt(place, table.players, line.sbBb),
  );
