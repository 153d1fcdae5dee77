import { type Action, type Betting, type Choice, endStreet, move, startBetting } from '../betting/betting';
import { sumOf } from '../figures/sums';
import type { BettingStreet } from '../handHistory/handRecord';
import { allInAmountBB, DRILL_CHIPS_PER_BB, drillActionKind } from './actionTexts';
import type { DrillSpot } from './drillSpot';
import { preflopSizesOf } from './preflopSizes';
import { isTournamentSpot, startStackOf, tableSeatsFor } from './seats';

/** The hand up to the player's decision, played by the rules of betting. */
export type SpotPlay = {
  /** In the order in which they act after the flop: the small blind first, the button last. */
  seats: string[];
  /** Places in `seats`. -1 for a villain that the spot doesn't name. */
  hero: number;
  villain: number;
  /** The blinds first. */
  steps: SpotStep[];
  /** Whose turn it is now. Null when nobody has anything left to decide. */
  toAct: number | null;
};

/** What is told of pot and stack is true after the action. */
export type SpotStep = {
  street: BettingStreet;
  /** In `seats`. */
  place: number;
  type: 'post' | Action['type'];
  isAllIn: boolean;
  /** The total of a bet or raise. What a call adds, where a blind doesn't count as the caller's own. */
  amountBB: number;
  inFrontBB: number;
  stackBB: number;
  potBB: number;
};

export const SPOT_STREETS: BettingStreet[] = ['preflop', 'flop', 'turn', 'river'];
export const spotStreetOf = ({ street = 'FLOP' }: DrillSpot) => street.toLowerCase() as BettingStreet;

export function playSpot(spot: DrillSpot): SpotPlay {
  const { heroPosition = 'BTN', villainPosition = 'BB', bbSizeChips: unit = DRILL_CHIPS_PER_BB } = spot;
  const order = tableSeatsFor(heroPosition, villainPosition);
  const seats = [...order.slice(-2), ...order.slice(0, -2)];
  const hero = seats.indexOf(heroPosition);
  const villain = seats.indexOf(villainPosition ?? '');

  const ante = isTournamentSpot(spot) ? 1 : 0;
  const potOf = ({ players }: Betting) => ante + sumOf(players, ({ staked }) => staked) / unit;
  const stackBB = startStackOf(spot);
  let { betting } = startBetting({
    stacks: seats.map(() => Math.round(stackBB * unit)),
    bigBlind: unit,
    posts: [
      { player: 0, type: 'sb', amount: unit / 2 },
      { player: 1, type: 'bb', amount: unit },
    ],
  });
  const steps = [0.5, 1].map(
    (blind, place): SpotStep => ({
      street: 'preflop',
      place,
      type: 'post',
      isAllIn: false,
      amountBB: blind,
      inFrontBB: blind,
      stackBB: stackBB - blind,
      potBB: ante + (place === 0 ? 0.5 : 1.5),
    }),
  );

  const choices = [...preflopChoices(spot, unit), ...historyChoices(spot, unit)];
  let street = 0;
  while (true) {
    const place = betting.toAct[0];
    if (place === undefined) {
      if (SPOT_STREETS[street] === spotStreetOf(spot) || street === 3) break;
      betting = endStreet(betting).betting;
      street++;
      continue;
    }
    // Before the flop a spot may leave out who has raised. Then it was the first who could.
    const isIn = place === hero || place === villain || (villain === -1 && choices.length > 0);
    if (isIn && choices.length === 0) break;
    const { inFront, answeredBet } = betting.players[place]!;
    const played = move(betting, isIn ? choices.shift()! : 'fold');
    betting = played.betting;
    const { type, isAllIn } = played.action;
    const player = betting.players[place]!;
    const ownBefore = type === 'call' && answeredBet !== null ? inFront : 0;
    steps.push({
      street: SPOT_STREETS[street]!,
      place,
      type,
      isAllIn,
      amountBB: type === 'fold' || type === 'check' ? 0 : (player.inFront - ownBefore) / unit,
      inFrontBB: player.inFront / unit,
      stackBB: player.chips / unit,
      potBB: potOf(betting),
    });
  }
  return { seats, hero, villain, steps, toAct: betting.toAct[0] ?? null };
}

/** A spot after the flop doesn't tell how the pot was made: its type and the usual sizes do. */
function preflopChoices(spot: DrillSpot, unit: number): Choice[] {
  const sizes = spotStreetOf(spot) === 'preflop' ? null : preflopSizesOf(spot);
  if (!sizes) return [];
  const raises = [
    sizes.openSize,
    ...(sizes.type === 'srp' ? [] : [sizes.threeBetSize]),
    ...(sizes.type === '4bp' ? [sizes.fourBetSize] : []),
  ];
  return [...raises.map(size => Math.round(size * unit)), 'call'];
}

const historyChoices = ({ actionHistory = [] }: DrillSpot, unit: number) =>
  actionHistory.map((text): Choice => {
    const kind = drillActionKind(text);
    if (kind === 'fold') return 'fold';
    if (kind !== 'bet' && kind !== 'raise' && kind !== 'allin') return 'call';
    return Math.round(allInAmountBB(text, unit) * unit) || Number.POSITIVE_INFINITY;
  });
