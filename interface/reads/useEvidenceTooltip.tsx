import { type HTMLAttributes, type RefCallback, type SyntheticEvent, useEffect, useMemo, useState } from 'react';
import type { EvidenceMap } from '../../reads/outlook/evidence';
import { EvidenceTooltip } from './EvidenceTooltip';

/** Spread over the element of a marked word. */
type ClaimProps = HTMLAttributes<HTMLElement> & { 'data-claim': string; ref: RefCallback<HTMLElement> };
export type BindClaim = (claim: string) => ClaimProps;

type Shown = { claim: string; word: HTMLElement; place: DOMRect };

/** One tooltip for all marked words of a read. Words without evidence stay silent. */
export function useEvidenceTooltip(evidence: EvidenceMap | null, { dev = false } = {}) {
  const [shown, setShown] = useState<Shown | null>(null);
  const bind = useMemo(() => bindTo(evidence, setShown), [evidence]);
  const isShown = shown !== null;
  useEffect(() => {
    if (!isShown) return;
    const hide = () => setShown(null);
    addEventListener('scroll', hide, true);
    return () => removeEventListener('scroll', hide, true);
  }, [isShown]);
  const entry = shown && evidence?.get(shown.claim);
  return {
    bind,
    tipNode: entry ? <EvidenceTooltip entry={entry} place={shown.place} dev={dev} /> : null,
    hasTip: !!entry,
  };
}

function bindTo(
  evidence: EvidenceMap | null,
  setShown: (change: (now: Shown | null) => Shown | null) => void,
): BindClaim {
  const show = ({ currentTarget: word }: SyntheticEvent<HTMLElement>) => {
    const claim = word.dataset.claim!;
    if (evidence?.has(claim)) setShown(() => ({ claim, word, place: word.getBoundingClientRect() }));
  };
  const hide = () => setShown(() => null);
  /** A word that is gone can't be left any more. */
  const goWith = (word: HTMLElement | null) => () => setShown(now => (now?.word === word ? null : now));
  return claim => {
    const entry = evidence?.get(claim);
    return {
      'data-claim': claim,
      ref: goWith,
      onPointerEnter: show,
      onPointerLeave: hide,
      ...(entry && { tabIndex: 0, 'aria-description': entry.text, onFocus: show, onBlur: hide }),
    };
  };
}
