/*
 * Gathers the texts, rows and tooltips of a read together with a lookup from claim keys to hands.
 * Work is split over two memos: the story depends on the read and the seats, the lookup also on
 * the lens, so changing the line leaves the story as it is. Components bind their elements under
 * the same key functions that fill the maps here, and a key built differently finds no hands.
 */
import { useMemo } from 'react';
import { litHands } from '../../../reads/annotations/nodeAnnotations';
import type { HandRefs } from '../../../reads/wholeRange/handRefs';
import { rangeClassRows } from '../../../reads/wholeRange/rangeClasses';
import { tellRange } from '../../../reads/wholeRange/rangeReads';
import { firstResponse, tierResponses } from '../../../reads/wholeRange/responses';
import type { NodeRead } from '../../../readWorker/ranges/nodeRead';
import type { ClaimTip } from '../EvidenceTooltip';
import { tierClaim } from './HowHeResponds';
import { readClaim } from './RangeReadsList';

/** Who acts, and the other one. */
export type Seats = { seat: string; villainSeat: string };

/** All that a range is told from, worked out once for a read. */
export function useRangeStory(nodeRead: NodeRead, { seat, villainSeat }: Seats, lens: number | null) {
  const story = useMemo(() => {
    const { identity, reads } = tellRange(nodeRead, seat, villainSeat);
    const rows = rangeClassRows(nodeRead);
    const refs = new Map<string, HandRefs>();
    const tips = new Map<string, ClaimTip>();
    // Hands are taken out of the entry: the tip gets them as lit, and the plain references go into
    // refs for the grid.
    for (const [claim, { refs: hands, ...entry }] of identity.evidence) {
      tips.set(claim, hands ? { ...entry, lit: litHands(hands, { nodeRead, seat, villainSeat }) } : entry);
      if (hands) refs.set(claim, hands);
    }
    // Reads without hands are left out, just as RangeReadsList does not bind them.
    for (const [place, { refs: hands }] of reads.entries()) if (hands) refs.set(readClaim(place), hands);
    for (const { key, refs: hands } of rows) refs.set(classClaim(key), hands);
    return { identity, reads, rows, refs, tips };
  }, [nodeRead, seat, villainSeat]);

  const hands = useMemo(() => {
    // Only null falls back to the first response, so place 0 is kept. With no responses at all the
    // tiers are empty.
    const response = nodeRead.responses[lens ?? firstResponse(nodeRead)];
    const tiers = response ? tierResponses(nodeRead, response) : [];
    const answers = new Map(tiers.map(({ tier, refs }) => [tierClaim(tier), refs]));
    // The story is asked first, then the tiers of the current line; an unknown claim gives null.
    const handsOf = (claim: string) => story.refs.get(claim) ?? answers.get(claim) ?? null;
    // False for an unknown claim and also for a known one whose list of combos is empty.
    return { handsOf, hasHands: (claim: string) => (handsOf(claim)?.combos.length ?? 0) > 0 };
  }, [story, nodeRead, lens]);
  return { ...story, hands };
}

export const classClaim = (key: string) => `class-${key}`;
