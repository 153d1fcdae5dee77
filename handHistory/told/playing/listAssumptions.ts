/*
 * Compares what the line told with the play that was found for it and hands each gap to `assume`,
 * with the value that was played and a reason. Seats come first, then the straddle, the table
 * size, the depth and the bet sizes. It reads a finished play: `hero` must be a place by now and
 * `state.end` must be set. The field names matter, since corrections are looked up by them in
 * `fixes`.
 */
import { POSITIONS, seatName } from '../../positions';
import type { Assume } from '../assumptions';
import type { ToldLine } from '../line';
import type { FoundPlay } from './findPlay';
import type { PlayedStep } from './handState';

/** Lists what the line left open about the players, their stacks and their bets. */
export function listAssumptions(line: ToldLine, found: FoundPlay, assume: Assume) {
  const { state, steps, depthBb, depthFrom } = found;
  const { hero, betting, setting } = state;
  const players = betting.players.length;
  const nameAt = (place: number) => seatName(POSITIONS[players]![place]!);
  // A table without a hero seat drops the told one, so the place that was found is listed even
  // though a seat was named.
  if (!line.hero.seat || !setting.table.hero) {
    const reason = line.hero.seat ? 'In the seat that you named, nobody plays so.' : "You didn't say where you sat.";
    assume.choice('heroPos', nameAt(hero!), SEATS, 'Your seat', reason);
  }
  const seated = steps.flatMap(({ place, toldAs }) => (toldAs && toldAs !== 'somebody' ? place : []));
  const others = steps.flatMap(({ place, toldAs }) =>
    toldAs === 'somebody' && place !== hero && !seated.includes(place) ? place : [],
  );
  // The last unnamed player to act is the villain, and the set drops repeats: places 2, 4, 2 give
  // villain 2 and leave 4 for the other seats.
  const [villain, ...more] = new Set(others.toReversed());
  if (villain !== undefined) {
    assume.choice('villainPos', nameAt(villain), SEATS, "Your opponent's seat", "You didn't say where he sat.");
  }
  if (more.length > 0) {
    const names = more.map(nameAt).join(', ');
    assume.fact('otherSeats', names, `Also in the pot: ${names}`, "You didn't say where they sat.");
  }
  const { straddle } = setting.table;
  if (straddle) {
    // Place 2 is first after the blinds and the last place is the button. With three players both
    // are place 2, hence the set below.
    const seats = line.straddle?.by ? [straddle.place] : [2, players - 1];
    const options = [...new Set(seats.map(nameAt)), 'nobody'];
    const reason = line.straddle?.by
      ? 'So your text seems to say.'
      : line.straddle
        ? "You didn't say who it was."
        : 'Else the players could not have acted in this order.';
    assume.choice('straddler', nameAt(straddle.place), options, 'Who straddled', reason);
  }
  if (straddle && line.straddle?.size === null) {
    const reason = 'You named no size, so it is twice the big blind.';
    assume.number('straddleBB', straddle.bb, 'Straddle, in bb', reason);
  }
  if (line.table.players !== players) {
    const reason = line.table.players
      ? 'With as many as you named, nobody could have played so.'
      : "You didn't say how many were at the table.";
    assume.number('players', players, 'Players at the table', reason);
  }
  if (line.stacks.length === 0 && depthFrom !== 'allIn') {
    const isDeeper = depthFrom === 'bets';
    const reason = isDeeper ? 'Your bets would not fit into smaller stacks.' : "You didn't say how deep you were.";
    assume.number('effStackBB', depthBb, 'Effective stack', reason);
  }
  const ended = whoEnded(found);
  if (ended) {
    const label = `${nameAt(ended.place)} answers the last bet`;
    assume.choice('ending', 'folds', ['folds', 'calls'], label, "You didn't say what he did.");
  }
  // The listed size is the one that was played, which `roomyBb` may have made smaller than the
  // usual one.
  for (const { usual } of steps) {
    if (usual) assume.number(usual.field, usual.bb, usual.label, 'You named no size, so it is a usual one.');
  }
}

/** Who had to answer the last bet of a hand that is over, where the line doesn't tell what he did. */
function whoEnded({ steps, state }: FoundPlay): PlayedStep | undefined {
  if (state.end!.openStreet) return undefined;
  const lastTold = steps.findLastIndex(({ toldAs }) => toldAs !== null);
  // Blinds that fold without a word are passed over here. If place 3 raises, 5 reraises and 0, 1
  // and 3 then fold untold, only 3 has an earlier deed, so he is the one found.
  const hasActed = (place: number) =>
    steps.slice(0, lastTold).some(step => step.place === place && step.type !== 'fold');
  return steps
    .slice(lastTold + 1)
    .find(({ place, type }) => type !== 'check' && place !== state.hero && hasActed(place));
}

/**
 * `fixedSeat` turns "BTN" back into "BU" when a correction is read.
 */
const SEATS = ['UTG', 'UTG+1', 'CO', 'BTN', 'SB', 'BB'];
