/*
 * Works out which place in `hands` comes next and writes it to `currentHandIndex`. Plain steps
 * follow `navOrderHandIds` when it is filled and the list otherwise, while filtered steps go
 * through the hands that the side list shows. State is read afresh through `get` on each call, so
 * the answers follow every change of filter, order or list. A move without a target leaves the
 * state as it was and reports that.
 */
import { seatName } from '../../handHistory/positions';
import { cardsOf, type ReplayHand } from './hand/replayHand';
import type { GetReplay, HandFilter, ReplayState, SetReplay } from './replayState';

type Direction = 1 | -1;
type FilteredMove =
  | { success: true }
  | { success: false; message: string; isAtEnd: true }
  | { success: false; message: string; isAtStart: true };

/** Moving from hand to hand. Only the place changes: the screen that owns the list then loads the hand there. */
export function createHandNavigation(set: SetReplay, get: GetReplay) {
  // Any index may be passed, also the -1 that the searches give for none: no hand lies there, so
  // the result is false.
  const goToHandByIndex = (index: number) => {
    const exists = get().hands[index] !== undefined;
    if (exists) set({ currentHandIndex: index });
    return exists;
  };
  const goToFilteredHand = (direction: Direction): FilteredMove => {
    const state = get();
    const target = nextFilteredHand(state, direction);
    if (target !== undefined) {
      set({ currentHandIndex: target });
      return { success: true };
    }
    const missing = filteredHandsName(state);
    return direction === 1
      ? { success: false, message: `No more ${missing}`, isAtEnd: true }
      : { success: false, message: `No previous ${missing}`, isAtStart: true };
  };

  return {
    goToHandByIndex,
    getHasNextHand: () => navigationTarget(get(), 1) !== -1,
    getHasPreviousHand: () => navigationTarget(get(), -1) !== -1,
    goToNextHand: () => goToHandByIndex(navigationTarget(get(), 1)),
    goToPreviousHand: () => goToHandByIndex(navigationTarget(get(), -1)),
    selectHandById: (id: number | string) => goToHandByIndex(placeOfHand(get().hands, id)),
    getCurrentHand: () => get().hands[get().currentHandIndex] ?? null,
    getFilteredHandIndices: () => filteredHandIndices(get()),
    goToNextFilteredHand: () => goToFilteredHand(1),
    goToPrevFilteredHand: () => goToFilteredHand(-1),
  };
}

/**
 * Ids are compared as numbers, so "12" finds 12. A hand without an `_id` is never matched.
 */
const placeOfHand = (hands: ReplayHand[], id: number | string | undefined) =>
  id === undefined ? -1 : hands.findIndex(({ _id }) => _id !== undefined && Number(_id) === Number(id));

/** -1 for none. From a hand outside the order one gets to its first or last hand. */
function navigationTarget({ hands, currentHandIndex, navOrderHandIds }: ReplayState, direction: Direction): number {
  // Without an order of its own, stepping goes to the neighbour in the list and stops at both
  // ends.
  if (navOrderHandIds.length === 0) {
    const target = currentHandIndex + direction;
    return hands[target] ? target : -1;
  }
  const current = hands[currentHandIndex]?._id;
  const place = current === undefined ? -1 : navOrderHandIds.findIndex(id => Number(id) === Number(current));
  // With the order 7, 3, 9 and a current hand 5, next leads to 7 and previous to 9.
  if (place === -1) return placeOfHand(hands, navOrderHandIds.at(direction === 1 ? 0 : -1));
  // Past either end the id is undefined, which `placeOfHand` turns into -1. An id whose hand is
  // not in `hands` gives -1 too; it is not skipped.
  return placeOfHand(hands, navOrderHandIds[place + direction]);
}

/** Key moments are stepped through in their own order, everything else in that of the list. */
function nextFilteredHand(state: ReplayState, direction: Direction): number | undefined {
  const { currentHandIndex, sidebarViewMode } = state;
  const places = filteredHandIndices(state);
  // With key moments at places 8, 2, 5 and the current hand at 2, next is 5 and previous 8,
  // whatever their size.
  if (sidebarViewMode === 'timeline') {
    const current = places.indexOf(currentHandIndex);
    return current === -1 ? places.at(direction === 1 ? 0 : -1) : places[current + direction];
  }
  // These places ascend, so the current hand need not be among them: from 5 in 1, 4, 6 one gets to
  // 6 or 4.
  return direction === 1
    ? places.find(place => place > currentHandIndex)
    : places.findLast(place => place < currentHandIndex);
}

function filteredHandsName({ sidebarViewMode, handFilter }: ReplayState): string {
  if (sidebarViewMode === 'insight_review') return 'hands in this insight';
  if (sidebarViewMode === 'timeline') return 'insights';
  return handFilter === 'all' ? 'hands' : `${handFilter} hands`;
}

/** The places of the hands that the list beside the table shows. */
function filteredHandIndices(state: ReplayState): number[] {
  const { hands, sidebarViewMode, insightReviewHandIds, milestones, handFilter, searchQuery } = state;
  // Filter and search don't apply to key moments. Their order is kept, and those without a hand in
  // `hands` drop out.
  if (sidebarViewMode === 'timeline') {
    return milestones
      .map(({ handId, handIndex }) =>
        hands.findIndex(
          ({ remote_id, index_in_session }) =>
            (handId != null && String(remote_id) === String(handId)) ||
            (handIndex != null && index_in_session === handIndex),
        ),
      )
      .filter(place => place !== -1);
  }
  // An insight lists its hands by `id`, not `_id`, and ignores filter and search. While it has no
  // ids, both apply as in the plain list.
  const isListed =
    sidebarViewMode === 'insight_review' && insightReviewHandIds.length > 0
      ? ({ id }: ReplayHand) => id !== undefined && insightReviewHandIds.includes(id)
      : (hand: ReplayHand) => HAND_FILTERS[handFilter](hand) && isFound(hand, searchQuery);
  return hands.flatMap((hand, place) => (isListed(hand) ? place : []));
}

/**
 * A hand without a known result counts as 0 and is thus neither won nor lost.
 */
const HAND_FILTERS: Record<HandFilter, (hand: ReplayHand) => boolean> = {
  all: () => true,
  vpip: ({ info }) => info?.isVPIP ?? false,
  won: ({ info }) => (info?.heroWinning ?? 0) > 0,
  lost: ({ info }) => (info?.heroWinning ?? 0) < 0,
  analyzed: ({ analysis_status, analysis }) => analysis_status === 'complete' || Boolean(analysis),
};

/** By the hero's position or his cards. */
function isFound({ info, preflopSummary }: ReplayHand, query: string): boolean {
  // An empty query is part of any text, so it finds every hand.
  const pos = info?.heroPos || preflopSummary?.pos || '';
  const texts = [pos, seatName(pos), cardsOf(preflopSummary?.cards).join('')];
  return texts.some(text => text.toLowerCase().includes(query.toLowerCase()));
}
