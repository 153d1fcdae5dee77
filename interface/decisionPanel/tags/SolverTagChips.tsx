/*
 * Shows the tags of a decision as two groups that keyConcepts sorts out: the primary ones in a
 * numbered list with a sentence each, the rest as small cards in a grid. Both kinds get their
 * texts, figures and icon from tellTag, so a tag is worded alike in either place. The block holds
 * two pieces of state: the seed handed to keyConcepts, and whether the grid is expanded.
 */
import { useMemo, useState } from 'react';
import { describeSolverTag } from '../../../reads/tags/describeSolverTag';
import { keyConcepts, type VisibleTag } from '../../../reads/tags/keyConcepts';
import { classes } from '../../look';
import { FloatingCard } from '../../pieces/FloatingCard';
import { tagIcon } from './tagIcons';
import { tagTone } from './tagTones';

type SolverTagChipsProps = {
  tags?: readonly string[];
  className?: string;
  /** Only the first three. */
  primaryOnly?: boolean;
};

/**
 * How many cards the grid shows while closed. With nine in the rest, six are drawn and the button
 * reads "Show 3 More".
 */
const MOST_CARDS = 6;

/** What a decision is about: the concepts that matter most with a sentence each, and the others at hand. */
export function SolverTagChips({ tags = [], className, primaryOnly = false }: SolverTagChipsProps) {
  // Its texts keep their wording while the block is there.
  const [seed] = useState(() => Math.floor(Math.random() * 2147483647));
  const [isExpanded, setExpanded] = useState(false);
  // With primaryOnly the cut to three comes before keyConcepts sees the tags, so it goes by the
  // order of the caller and not by what matters most. The fixed seed is among the dependencies
  // because the result is built with it.
  const { primary, rest } = useMemo(
    () => keyConcepts(primaryOnly ? tags.slice(0, 3) : tags, seed),
    [tags, primaryOnly, seed],
  );
  // Stands below the hooks on purpose: React needs the same hooks in the same order at each
  // render, also when the tags come or go.
  if (tags.length === 0) return null;
  return (
    <section className={className}>
      <h3 className="type-caption mb-2 flex items-center gap-2 text-text-2">
        <span aria-hidden className="h-3 w-0.5 rounded-full bg-accent" />
        Key Concepts
        <span aria-hidden className="h-px flex-1 bg-line" />
        <span>{primary.length}</span>
      </h3>
      <ol>
        {primary.map((concept, place) => (
          <Concept key={concept.tag} concept={concept} place={place} />
        ))}
      </ol>
      {rest.length > 0 && (
        <div className="mt-2 grid grid-cols-3 gap-1.5">
          {(isExpanded ? rest : rest.slice(0, MOST_CARDS)).map(concept => (
            <SolverTagCard key={concept.tag} concept={concept} />
          ))}
        </div>
      )}
      {rest.length > MOST_CARDS && (
        <button
          type="button"
          aria-expanded={isExpanded}
          onClick={() => setExpanded(!isExpanded)}
          className="mt-1.5 h-8 w-full rounded-control text-[12px] text-text-2 transition hover:bg-card-hover hover:text-text"
        >
          {isExpanded ? 'Show Less' : `Show ${rest.length - MOST_CARDS} More`}
        </button>
      )}
    </section>
  );
}

/** The title says what the tag is. A text written for it explains it better than the general one. */
function tellTag({ tag, info }: VisibleTag) {
  // The values in info.dynamic are used twice, for the wording here and as separate figures below.
  const { text, subtext, color } = describeSolverTag(tag, info.dynamic);
  const { percentage, percent, sprValue } = info.dynamic;
  // Missing figures are dropped at run time, but the type of the list still allows undefined,
  // hence the "!" where the figures are drawn.
  const figures = [percentage, percent, sprValue && `SPR ${sprValue}`].filter(Boolean);
  // The explanation wins over the general subtext unless it is missing or empty. The colour goes
  // through tagTone, and Concept is the one that uses it.
  return { text, subtext: info.explanation || subtext, color: tagTone(color), figures, Icon: tagIcon(tag) };
}

function Concept({ concept, place }: { concept: VisibleTag; place: number }) {
  // A figure that the title already contains is not repeated beside it: "33%" is left out next to
  // "Pot odds 33%". The place counts from zero, so the third concept is numbered "03" and enters
  // 160 ms after the first.
  const { text, subtext, color, figures, Icon } = tellTag(concept);
  return (
    <li
      className="-mx-2 flex animate-[arrive_0.3s_ease-out_backwards] gap-3 rounded-lg px-2 py-1.5 transition hover:bg-card-hover motion-reduce:delay-0!"
      style={{ animationDelay: `${place * 80}ms` }}
    >
      <span aria-hidden className="w-4 shrink-0 font-mono text-[11px] text-text-2 leading-5">
        {String(place + 1).padStart(2, '0')}
      </span>
      <Icon size={16} strokeWidth={1.75} className="mt-0.5 shrink-0" style={{ color }} aria-hidden />
      <div className="min-w-0">
        <p className="type-small flex flex-wrap gap-x-2 font-semibold">
          {text}
          {figures.map(figure => !text.includes(figure!) && <Figure key={figure}>{figure!}</Figure>)}
        </p>
        {subtext && (
          <p className="line-clamp-2 text-[12px] text-text-2 leading-[18px]" title={subtext}>
            {subtext}
          </p>
        )}
      </div>
    </li>
  );
}

const Figure = ({ children }: { children: string }) => (
  <span className="rounded bg-white/8 px-1.5 font-normal text-[11px] text-text-2">{children}</span>
);

/**
 * The compact form of a concept: icon and title on the card, subtext and figures in a card that
 * floats above it. The button has no click handler; being a button, it can still take the keyboard
 * focus.
 */
function SolverTagCard({ concept }: { concept: VisibleTag }) {
  const { text, subtext, figures, Icon } = tellTag(concept);
  const card = (
    <button
      type="button"
      className={classes(
        'flex min-h-16 min-w-0 cursor-default flex-col items-center justify-center gap-1 rounded-lg bg-card px-1 py-2',
        'text-center text-[11px] text-text-2 leading-[14px] transition hover:bg-card-hover hover:text-text',
      )}
    >
      <Icon size={16} strokeWidth={1.75} aria-hidden />
      <span className="max-w-full [overflow-wrap:anywhere]">{text}</span>
    </button>
  );
  // Without a subtext there is nothing to float, so the button is returned bare.
  if (!subtext) return card;
  const content = (
    <>
      <p className="type-small font-semibold">{text}</p>
      <p className="text-[12px] text-text-2 leading-[18px]">{subtext}</p>
      {figures.length > 0 && (
        <p className="mt-1 flex gap-1">
          {figures.map(figure => (
            <Figure key={figure}>{figure!}</Figure>
          ))}
        </p>
      )}
    </>
  );
  return (
    <FloatingCard content={content} placement="top" isUntouchable hasArrow openAfterMs={0} className="w-[220px] p-3">
      {card}
    </FloatingCard>
  );
}
