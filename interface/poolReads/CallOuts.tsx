/*
 * Lists advice against particular kinds of players, with how far each folds from the field where
 * that is known. CallOuts joins the texts of the exploit with the deltas of the fold spread by
 * archetype name and drops names without a persona. ArchetypeCallOut then shows a row that opens
 * and closes by itself.
 */
import { useState } from 'react';
import { ARCHETYPE_PERSONAS, archetypeFoldSpread } from '../../insights/archetypes/archetypeTables';
import type { PlayerArchetype } from '../../insights/opponents/archetype';
import { type LineExplanation, stripHighlights } from '../../insights/pool/lineExplanations';
import { type PoolRead, signedWhole } from '../../insights/pool/poolRead';
import { ArchetypeFace } from './ArchetypeFace';
import { Highlighted } from './Highlighted';
import { useLook } from './material';
import { ReadSection } from './ReadSection';

type CallOut = { archetype: PlayerArchetype; text: string; delta?: number };

/** What to do against kinds of players who answer this line unlike the others. */
export function CallOuts({ read, exploit }: { read: PoolRead; exploit: LineExplanation['exploit'] }) {
  // Without a spread the advice is still shown, just without the "vs field" figure.
  const spread = archetypeFoldSpread(read)?.items ?? [];
  const callOuts = Object.entries(exploit).flatMap(([name, text]): CallOut[] => {
    // The cast checks nothing, as Object.entries yields plain strings. The persona test below does
    // the checking, and it must stay: ArchetypeFace reads the persona without a fallback and would
    // throw for an unknown name.
    const archetype = name as PlayerArchetype;
    // The delta is already in percentage points, so it is not multiplied by 100. It is undefined
    // when the spread lacks this archetype.
    const delta = spread.find(item => item.name === archetype)?.delta;
    return ARCHETYPE_PERSONAS.has(archetype) ? [{ archetype, text, delta }] : [];
  });
  // Leaves out the section with its title, rather than showing a heading over nothing.
  if (callOuts.length === 0) return null;
  return (
    <ReadSection title="Call outs">
      <div className="divide-y divide-(--read-line)">
        {callOuts.map(callOut => (
          <ArchetypeCallOut key={callOut.archetype} {...callOut} />
        ))}
      </div>
    </ReadSection>
  );
}

/** One line that opens into the whole advice. */
function ArchetypeCallOut({ archetype, text, delta }: CallOut) {
  // The state lives in the row, so several can be open at once, unlike the rows of
  // AttackableLinesList. Closed, the text loses its highlight marks and fades out on one line.
  const [isOpen, setIsOpen] = useState(false);
  // A delta of 0 counts as more and is shown, because the row tests for undefined and not for a
  // falsy value.
  const { more, less } = useLook();
  return (
    <button
      type="button"
      aria-expanded={isOpen}
      onClick={() => setIsOpen(!isOpen)}
      className="flex w-full items-center gap-3 rounded-md py-2 text-left text-[13px] leading-5 transition hover:bg-(--read-fill)"
    >
      <ArchetypeFace archetype={archetype} size={36} className="m-0.5" />
      <span className="min-w-0 flex-1">
        <b>{archetype}</b>
        {delta !== undefined && (
          <span className="ml-2 font-semibold text-[12px]" style={{ color: delta >= 0 ? more : less }}>
            {signedWhole(delta)} vs field
          </span>
        )}
        {isOpen ? (
          <span className="block">
            <Highlighted text={text} />
          </span>
        ) : (
          <span className="block overflow-hidden whitespace-nowrap text-(--read-soft) [mask-image:linear-gradient(90deg,#000_55%,transparent_96%)]">
            {stripHighlights(text)}
          </span>
        )}
      </span>
    </button>
  );
}
