import { createContext, useContext, useMemo } from 'react';
import type { HandRefs } from '../../reads/wholeRange/handRefs';
import { analytics } from '../analytics';
import { useReplayStore } from '../replay';
import { useStudyStore } from '../solves';
import { type HighlightPlace, highlightOf, isSameHighlight } from '../solves/evidence';

/** Lights hands in the ranges of the decision that a read is about. */
export type HandLight = {
  /** While somebody points at their name. Null ends it. */
  show: (refs: HandRefs | null, named?: { claim: string; phrase: string }) => void;
  /** Until he leaves the ranges, or presses the name again. */
  keep: (refs: HandRefs) => void;
};

/** Where there are no ranges beside a read, its words light nothing. */
export const HandLightContext = createContext<HandLight | null>(null);
export const useHandLight = () => useContext(HandLightContext);

const LONGEST_PHRASE = 60;

/** For the node of a solve. */
export function useRangesLight(place: HighlightPlace | null): HandLight | null {
  const study = useStudyStore();
  const replay = useReplayStore();
  return useMemo(() => {
    if (!place) return null;
    return {
      show(refs, named) {
        const { evidenceHighlight, setEvidenceHighlight } = study.getState();
        if (!refs && !evidenceHighlight) return;
        if (refs && named) {
          const phrase = named.phrase.trim().slice(0, LONGEST_PHRASE);
          analytics.rangePhraseHovered({ claim: named.claim, phrase, label: refs.label });
        }
        setEvidenceHighlight(refs && highlightOf(refs, place));
      },
      keep(refs) {
        const { pinnedClaim, setPinnedClaim } = study.getState();
        const highlight = highlightOf(refs, place);
        const isKept = replay.getState().viewMode === 'range' && isSameHighlight(pinnedClaim?.highlight, highlight);
        setPinnedClaim(isKept ? null : { highlight });
        replay.getState().setViewMode('range', 'claim_pin');
      },
    };
  }, [study, replay, place]);
}
