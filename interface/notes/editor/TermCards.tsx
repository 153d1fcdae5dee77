/*
 * Shows a card for the marked word under the pointer. The mark's data attributes say what it is
 * about: glossary terms get their definition, other types a way to the solver's data. Words and
 * card share one timer. Leaving either starts it and entering either stops it, which lets the
 * pointer cross the gap between them without losing the card.
 */
import { type MouseEvent, type ReactNode, useContext, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { GLOSSARY } from '../../../study/glossary/glossary';
import { AnalysisSnapshotContext, SolverTermHoverCard } from '../../widgets';

/**
 * The box is measured once, on entering the word, in coordinates of the window, which is also what
 * the card's fixed position counts in.
 */
type Term = { type: string; id: string; box: DOMRect };

const GAP_PX = 12;
const CLOSES_AFTER_MS = { term: 200, card: 150 };

/** Explains the marked terms of the text in it, while the pointer is on one. */
export function TermCards({ children, className }: { children: ReactNode; className?: string }) {
  const [term, setTerm] = useState<Term | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const keep = () => clearTimeout(timer.current);
  const closeAfter = (ms: number) => {
    // Stops the earlier timer first. Its id is about to be overwritten, and after that keep could
    // no longer cancel it.
    keep();
    timer.current = setTimeout(() => setTerm(null), ms);
  };
  const enter = ({ target }: MouseEvent) => {
    // The listener is on the container and the target may lie inside a mark, so the search goes
    // upwards. Where marks are nested, the innermost one counts.
    const mark = (target as Element).closest<HTMLElement>('.solver-highlight');
    // Ordinary text ends here, and so do events from the card, which React passes up to this div
    // through the portal.
    if (!mark) return;
    keep();
    const { highlightType = '', highlightId = '' } = mark.dataset;
    setTerm({ type: highlightType, id: highlightId, box: mark.getBoundingClientRect() });
  };
  const leave = ({ target }: MouseEvent) => {
    if ((target as Element).closest('.solver-highlight')) closeAfter(CLOSES_AFTER_MS.term);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithMouseEvents: only says more about words that can be read
    <div className={className} onMouseOver={enter} onMouseOut={leave}>
      {children}
      {term &&
        createPortal(
          <TermCard key={term.id} term={term} onEnter={keep} onLeave={() => closeAfter(CLOSES_AFTER_MS.card)} />,
          document.body,
        )}
    </div>
  );
}

/**
 * Setting the bottom edge makes the card grow upwards, so its height needn't be known. A word at
 * 300 in a window 800 high gives 800 - 300 + 12 = 512, which is 12 px above the word.
 */
function TermCard({ term, onEnter, onLeave }: { term: Term; onEnter: () => void; onLeave: () => void }) {
  const { type, id, box } = term;
  const width = type === 'glossary' ? 260 : 320;
  // Centers the card over the word, then keeps it off the edges. A word at 20, 60 wide, would put
  // a glossary card at 50 - 130 = -80, so it starts at 12 instead. In a window too narrow for the
  // card the left edge wins, because Math.max comes last.
  const left = Math.max(GAP_PX, Math.min(box.left + box.width / 2 - width / 2, innerWidth - width - GAP_PX));
  return (
    <div
      role="tooltip"
      onMouseEnter={onEnter}
      onMouseLeave={onLeave}
      style={{ width, left, bottom: innerHeight - box.top + GAP_PX }}
      className="fixed z-50 rounded-xl border border-line-strong bg-raised-2 p-4 shadow-raised"
    >
      {type === 'glossary' ? <Definition slug={id} /> : <SolverData type={type} />}
    </div>
  );
}

function Definition({ slug }: { slug: string }) {
  // An unknown slug gives an empty card instead of an exception.
  const { name, definition } = GLOSSARY.get(slug) ?? {};
  return (
    <>
      <p className="type-caption mb-1 text-accent">{name}</p>
      <p className="text-[12px] text-text-2 leading-[19px]">{definition}</p>
    </>
  );
}

function SolverData({ type }: { type: string }) {
  const snapshot = useContext(AnalysisSnapshotContext);
  if (!snapshot) return <p className="type-small text-text-2">No snapshot data available</p>;
  return (
    <p className="type-small">
      <SolverTermHoverCard type={type}>View {type} data</SolverTermHoverCard>
    </p>
  );
}
