import type { HandRecord } from '../../../handHistory/handRecord';
import type { StreetReach } from '../../../solver/street';
import { capitalized } from '../../../words/forms';
import { isRight, playUnsolved, type UnsolvedPlay } from '../../coach/unsolved/unsolvedPlay';
import { unsolvedSpot, withChipsLeft } from '../../coach/unsolved/unsolvedSpot';
import type { Spot } from './spot';
import type { StudiedPlay } from './studiedPlays';

/** What to do in a pot that no solve knows, and whether the player did so. Null where he is still to decide. */
export type LikelyPlay = UnsolvedPlay & { wasRight: boolean | null };

/** A decision in a pot that no solve knows, with what both are likely to hold. Null where nobody can tell that. */
export function likelySpot(hand: HandRecord, play: StudiedPlay): Spot | null {
  const decision = withChipsLeft(hand, { ...play, raises: null, isNearest: false });
  const spot = unsolvedSpot(hand, decision);
  if (!spot) return null;
  const held = (range: readonly StreetReach[]) => range.map(one => ({ ...one, reach: one.root_weight }));
  const { node, combo } = spot;
  const likely = playUnsolved(spot);
  return {
    node: { ...node, range_oop: held(node.range_oop), range_ip: held(node.range_ip) },
    words: capitalized(play.street),
    play,
    isPlayed: true,
    side: node.actor,
    combo,
    odds: decision.input.potOdds,
    isOtherSize: false,
    hisDeed: null,
    foldsNeeded: null,
    errorChips: 0,
    likely: {
      ...likely,
      reason: likely.reason.replaceAll('**', ''),
      wasRight: play.row.played === '' ? null : isRight(spot, likely),
    },
    after: () => null,
  };
}
