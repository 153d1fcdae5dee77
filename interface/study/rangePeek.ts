import { useEffect, useRef, useState } from 'react';
import { useStudy, useStudyStore } from '../solves/studyStore';

/** Who goes to the ranges from the word that showed them needs a moment. */
const STAYS_MS = 260;
const SCREEN = '[data-range-screen]';
export const COACH_COLUMN = '[data-coach-column]';

/**
 * Shows the ranges while somebody points at words about hands in them. They stay, with these hands lit, as long as he is on his way
 * there, and then under his pointer.
 */
export function useRangePeek(isAllowed: boolean) {
  const study = useStudyStore();
  const isPointedAt = useStudy(({ evidenceHighlight }) => evidenceHighlight !== null);
  const [isStaying, setStaying] = useState(false);
  const isPeeking = isAllowed && (isPointedAt || isStaying);
  /** A pointer may get from the word to the ranges in one movement, and rest there. */
  const isOnRanges = useRef(false);
  useEffect(() => {
    if (!isAllowed) return;
    return study.subscribe(
      ({ evidenceHighlight }) => evidenceHighlight,
      (now, before) => {
        setStaying(true);
        study.getState().setPinnedClaim(now ? null : { highlight: before });
      },
    );
  }, [study, isAllowed]);

  const end = () => {
    setStaying(false);
    study.getState().setEvidenceHighlight(null);
    study.getState().setPinnedClaim(null);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: `end` only reads the store
  useEffect(() => {
    if (!isPeeking) {
      isOnRanges.current = false;
      return setStaying(false);
    }
    let timer: ReturnType<typeof setTimeout> | undefined;
    let lastX: number | null = null;
    const endSoon = () => {
      clearTimeout(timer);
      timer = setTimeout(end, STAYS_MS);
    };
    if (!isPointedAt && !isOnRanges.current) endSoon();
    const follow = ({ target, clientX }: PointerEvent) => {
      const isComing = lastX === null || clientX < lastX;
      lastX = clientX;
      const element = target instanceof Element ? target : null;
      isOnRanges.current = Boolean(element?.closest(SCREEN));
      if (isOnRanges.current) return clearTimeout(timer);
      const isInColumn = element?.closest(COACH_COLUMN);
      if (isInColumn && isPointedAt) return clearTimeout(timer);
      if (!isInColumn || isComing) endSoon();
    };
    document.addEventListener('pointermove', follow);
    return () => {
      clearTimeout(timer);
      document.removeEventListener('pointermove', follow);
    };
  }, [isPeeking, isPointedAt]);
  return { isPeeking, end };
}

/** Whether anybody has been in the column. The ranges are drawn in advance then, so that they open within a moment. */
export function useColumnVisit(isAllowed: boolean) {
  const [hasVisited, setVisited] = useState(false);
  useEffect(() => {
    if (!isAllowed || hasVisited) return;
    const listen = ({ target }: Event) => {
      if (target instanceof Element && target.closest(COACH_COLUMN)) setVisited(true);
    };
    const listening = new AbortController();
    for (const kind of ['pointerover', 'focusin']) document.addEventListener(kind, listen, listening);
    return () => listening.abort();
  }, [isAllowed, hasVisited]);
  return isAllowed && hasVisited;
}
