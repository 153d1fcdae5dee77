/*
 * Gives a word in the coach's text a card with the name and definition that the glossary keeps
 * under its slug.
 */
import type { ReactNode } from 'react';
import { GLOSSARY } from '../../../study/glossary/glossary';
import { ExplainedTerm } from './ExplainedTerm';

/** A poker term that says what it means. */
export function GlossaryTermTooltip({ slug, children }: { slug: string; children: ReactNode }) {
  const entry = GLOSSARY.get(slug);
  // An unknown slug, say from a link the glossary has no entry for, leaves the words bare and
  // unmarked.
  if (!entry) return children;
  return (
    <ExplainedTerm
      placement="top"
      className="w-[260px] p-4"
      mark="cursor-help decoration-[1.5px] decoration-white/25 decoration-dotted hover:text-white"
      content={
        <>
          <p className="type-caption mb-1 text-accent">{entry.name}</p>
          <p className="text-[12px] text-text-2 leading-[19px]">{entry.definition}</p>
        </>
      }
    >
      {children}
    </ExplainedTerm>
  );
}
