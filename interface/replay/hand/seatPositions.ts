/*
 * Relabels the players of a hand by their rank in the order of play. The ranks are first turned
 * into one label for each name and checked against the posts; then the labels are written into
 * copies of the parts that name a position. Where no labels can be told, players keep theirs and
 * the hand comes back as it was.
 */
import type { PositionLabel } from '../../../handHistory/handRecord';
import { POSITIONS } from '../../../handHistory/positions';
import type { ReplayHand } from './replayHand';
import type { SeatRanks } from './seatRanks';

/** Gives the players the positions that their order of play means. The same hand when they have them already. */
export function applySeatPositions(hand: ReplayHand, ranks: SeatRanks): ReplayHand {
  const positions = positionsByRank(hand, ranks);
  const { playerChips = [], players, info, preflopSummary, spoilers } = hand;
  const newPos = (player: { name: string; pos: PositionLabel }) => positions?.get(player.name) ?? player.pos;
  if (playerChips.every(player => newPos(player) === player.pos)) return hand;

  const moved = new Map<PositionLabel, PositionLabel>();
  for (const player of playerChips) {
    // Spoilers are followed from old label to new; where players shared a label, the first one
    // decides.
    if (positions?.has(player.name) && !moved.has(player.pos)) moved.set(player.pos, newPos(player));
  }
  const hero = playerChips.find(player => player.hero);
  // A label other than the hero's old one stays, such as the '' of a watched hand.
  const followHero = <Pos extends string | undefined>(pos: Pos) => (hero && pos === hero.pos ? newPos(hero) : pos);
  return {
    ...hand,
    playerChips: playerChips.map(player => ({ ...player, pos: newPos(player) })),
    ...(players && {
      players: players.map(player => ({
        ...player,
        pos: newPos(player),
        postflopOrder: ranks.rank.get(player.name) ?? player.postflopOrder,
      })),
    }),
    ...(info && { info: { ...info, heroPos: followHero(info.heroPos) } }),
    ...(preflopSummary && { preflopSummary: { ...preflopSummary, pos: followHero(preflopSummary.pos) } }),
    ...(spoilers && { spoilers: spoilers.map(shown => ({ ...shown, pos: moved.get(shown.pos) ?? shown.pos })) }),
  };
}

/** Null when the order contradicts the big blind, or leaves out somebody who was dealt in. */
function positionsByRank({ posts = [] }: ReplayHand, { rank, dealtIn }: SeatRanks): Map<string, PositionLabel> | null {
  // The number of ranked names picks the row of labels, so a missing player could shift the
  // others.
  const labels = POSITIONS[rank.size];
  if (!labels || [...dealtIn].some(name => !rank.has(name))) return null;
  const positions = new Map([...rank].map(([name, place]) => [name, labels[place]!]));
  const bigBlinds = posts.filter(({ type }) => type === 'bb').map(({ name }) => positions.get(name));
  // Two players need a posted big blind that lands on BB; three or more pass without such a post.
  const isToldByPosts = rank.size === 2 || bigBlinds.length > 0;
  return isToldByPosts && !bigBlinds.includes('BB') ? null : positions;
}
