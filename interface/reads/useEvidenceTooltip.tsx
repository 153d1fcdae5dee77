import {
  type HTMLAttributes,
  type KeyboardEvent,
  type RefCallback,
  type SyntheticEvent,
  useEffect,
  useMemo,
  useState,
} from 'react';
import type { HandRefs } from '../../reads/wholeRange/handRefs';
import { type ClaimTip, EvidenceTooltip } from './EvidenceTooltip';
import { type HandLight, useHandLight } from './handLight';

/** Spread over the element of a marked word. */
type ClaimProps = HTMLAttributes<HTMLElement> & { 'data-claim': string; ref: RefCallback<HTMLElement> };
export type BindClaim = (claim: string) => ClaimProps;

/** By the claims that the texts mark. */
type ClaimTips = ReadonlyMap<string, ClaimTip>;
type Shown = { claim: string; word: HTMLElement; place: DOMRect };

type Options = {
  dev?: boolean;
  /** The hands that a word is about. They light up with it, and a press keeps them. Keep the function. */
  handsOf?: (claim: string, phrase: string) => HandRefs | null;
  /** Which words could have some, so that the keyboard gets to them. */
  hasHands?: (claim: string) => boolean;
};

/** One tooltip for all marked words of a read. Words without evidence stay silent, though their hands may light up. */
export function useEvidenceTooltip(
  evidence: ClaimTips | null,
  { dev = false, handsOf = noHands, hasHands = nothing }: Options = {},
) {
  const [shown, setShown] = useState<Shown | null>(null);
  const light = useHandLight();
  const bind = useMemo(
    () => bindTo({ evidence, setShown, light, handsOf, hasHands }),
    [evidence, light, handsOf, hasHands],
  );
  useEffect(() => {
    if (!shown) return;
    // What scrolls elsewhere leaves the word where it is.
    const hide = ({ target }: Event) => (target as Node).contains(shown.word) && setShown(null);
    const hideByKey = ({ key }: globalThis.KeyboardEvent) => key === 'Escape' && setShown(null);
    addEventListener('scroll', hide, true);
    addEventListener('keydown', hideByKey, true);
    return () => {
      removeEventListener('scroll', hide, true);
      removeEventListener('keydown', hideByKey, true);
    };
  }, [shown]);
  useEffect(() => {
    if (!shown || !light) return;
    const phrase = shown.word.textContent;
    light.show(handsOf(shown.claim, phrase), { claim: shown.claim, phrase });
    return () => light.show(null);
  }, [shown, light, handsOf]);
  const entry = shown && evidence?.get(shown.claim);
  return {
    bind,
    tipNode: entry ? <EvidenceTooltip entry={entry} place={shown.place} dev={dev} /> : null,
    hasTip: !!entry,
  };
}

const noHands = () => null;
const nothing = () => false;

type Binding = Required<Omit<Options, 'dev'>> & {
  evidence: ClaimTips | null;
  setShown: (change: (now: Shown | null) => Shown | null) => void;
  light: HandLight | null;
};

function bindTo({ evidence, setShown, light, handsOf, hasHands }: Binding): BindClaim {
  const canLight = (claim: string) => light !== null && hasHands(claim);
  const show = ({ currentTarget: word }: SyntheticEvent<HTMLElement>) => {
    const claim = word.dataset.claim!;
    if (evidence?.has(claim) || canLight(claim)) {
      setShown(() => ({ claim, word, place: word.getBoundingClientRect() }));
    }
  };
  const hide = () => setShown(() => null);
  /** A word that is gone can't be left any more. */
  const goWith = (word: HTMLElement | null) => () => setShown(now => (now?.word === word ? null : now));
  const keep = ({ currentTarget: word }: SyntheticEvent<HTMLElement>) => {
    const refs = handsOf(word.dataset.claim!, word.textContent);
    if (refs) light!.keep(refs);
  };
  /** A real button hears these keys as a click. */
  const keepByKey = (event: KeyboardEvent<HTMLElement>) => {
    const isOwn = event.target === event.currentTarget && event.currentTarget.tagName !== 'BUTTON';
    if (!isOwn || !['Enter', ' '].includes(event.key)) return;
    event.preventDefault();
    keep(event);
  };
  return claim => {
    const entry = evidence?.get(claim);
    const isPressed = canLight(claim);
    return {
      'data-claim': claim,
      ref: goWith,
      onPointerEnter: show,
      onPointerLeave: hide,
      ...((entry || isPressed) && {
        tabIndex: 0,
        'aria-description': entry?.text || undefined,
        onFocus: show,
        onBlur: hide,
      }),
      ...(isPressed && { role: 'button', onClick: keep, onKeyDown: keepByKey }),
    };
  };
}
