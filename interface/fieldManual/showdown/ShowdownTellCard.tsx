/*
 * Shows one showdown tell in full: an example hand if there is one, the main figures with the
 * advice, the results by bet size and the breakdowns by board. Everything is derived from the
 * group passed in, and the tell's type selects the colour, the heading and the figure that is
 * measured. The breakdowns appear only where there are at least two slices to compare, and the
 * parts that draw bars rely on that. The one piece of state is whether the archetype and run-out
 * list is open.
 */
import { useState } from 'react';
import { boardFromArchetype } from '../../../insights/pool/boardArchetypes';
import { inThousands, toWholePct } from '../../../insights/pool/poolRead';
import { HERO_ROLE_LABELS, RUNOUT_LABELS } from '../../../insights/pool/readWords';
import {
  peakSlice,
  type ShowdownTellGroup,
  TELL_METRICS,
  type TellSlice,
  type TellType,
} from '../../../insights/pool/showdownTells';
import { RunoutIcon, SuitTextureDots } from '../../poolReads/glyphs';
import { ReadSection } from '../../poolReads/ReadSection';
import { SpotDiagram } from '../../poolReads/SpotDiagram';
import { PlayingCard } from '../../table';
import { CompositionBar } from '../CompositionBar';
import { LineTimeline } from './LineTimeline';
import { TELL_KINDS, TellKindLabel } from './tellKinds';

/**
 * Keyed by the size as text. A size that is not listed is shown as it came.
 */
const SIZE_LABELS = new Map([
  ['33', '⅓ pot'],
  ['50', '½ pot'],
  ['66', '⅔ pot'],
  ['75', '¾ pot'],
  ['100', 'pot'],
  ['na', 'no bet'],
]);

/** What a line turns up with, and what to do against it. */
export function ShowdownTellCard({ group }: { group: ShowdownTellGroup }) {
  const { tell_type: type, exampleSpot: spot, sizes, scopes } = group;
  const { color } = TELL_KINDS[type];
  // The diagram takes the line as an object with its street and what is faced, whereas
  // LineTimeline needs just the key.
  const line = { line: group.line_key, street: group.street, facing: group.facing };
  // Compared by value, so sizes that tie for the highest are all highlighted. With no sizes this
  // is -Infinity, which does no harm because the list is drawn only from two sizes up.
  const best = Math.max(...sizes.map(({ gets_there }) => gets_there));
  return (
    <article className="@container">
      <div className={spot ? 'grid gap-8 @3xl:grid-cols-2' : undefined}>
        {spot && (
          <div className="flex flex-col gap-4">
            <SpotDiagram spot={spot} line={line} subject="villain" />
            <LineTimeline spot={spot} line={group.line_key} />
            <p className="text-[13px] text-text-2">
              A real {group.pot_type} hand that reached showdown on this line. Both hands shown.
            </p>
          </div>
        )}
        <div className="max-w-[640px]">
          <div className="flex flex-wrap items-center gap-3">
            <TellKindLabel type={type} size={18} />
            <span className="rounded-full border border-line-strong px-3 py-1 font-semibold text-[13px]">
              {tellRangeLabel(group)}
            </span>
          </div>
          <p className="mt-2 text-text-2">{group.line_story}</p>
          <dl className="my-5 flex gap-10">
            <Figure label="Wins at showdown" value={group.gets_there} color={color} />
            <Figure label="Strong when shown" value={group.strong_when_shown} />
          </dl>
          <CompositionBar composition={group.composition} barFrom={0.02} legendFrom={0.04} />
          <p className="mt-5 border-l-[3px] px-4 py-2 font-semibold" style={{ borderColor: color }}>
            <span className="type-caption mr-3" style={{ color }}>
              Do
            </span>
            {group.directive}
          </p>
        </div>
      </div>
      {sizes.length > 1 && (
        <ReadSection title="By bet size (win at showdown)">
          <ul className="flex gap-8 text-center">
            {sizes.map(({ size, gets_there }) => (
              <li key={size} className={gets_there === best ? undefined : 'text-text-2'}>
                <b className="block text-[20px]">{toWholePct(gets_there)}%</b>
                <span className="text-[12px]">{SIZE_LABELS.get(size) ?? size}</span>
              </li>
            ))}
          </ul>
        </ReadSection>
      )}
      <TellScopes scopes={scopes} type={type} />
      <p className="mt-6 text-[13px] text-text-2">
        {inThousands(group.n_sd)} showdowns · {group.tier} · when this line reaches showdown
      </p>
    </article>
  );
}

/**
 * Without a colour the figure keeps the one it inherits.
 */
const Figure = ({ label, value, color }: { label: string; value: number; color?: string }) => (
  <div>
    <dt className="type-caption text-text-2">{label}</dt>
    <dd className="type-figure" style={{ color }}>
      {toWholePct(value)}%
    </dd>
  </div>
);

/** "Their range · as Raiser" */
function tellRangeLabel({ hero_role, role, pot_type }: ShowdownTellGroup): string {
  // The order of the tests matters. Limped pots are settled first, whichever of the two fields
  // says so, and never reach the lookup below.
  if (hero_role === 'limped' || pot_type === 'limped') return 'Their range · as Limper';
  // A blind defender who called in a single-raised pot gets a fixed wording, ahead of the general
  // one.
  if (hero_role === 'caller' && role === 'blind_def' && pot_type === 'SRP') return 'Their range · as Preflop Caller';
  // Any role other than 'pfr' is looked up as 'caller'. The lookup may have no words for the pot
  // type, and the label then stops at "Their range". Words containing "Preflop Raiser" are
  // shortened to "Raiser".
  const words = HERO_ROLE_LABELS[hero_role === 'pfr' ? 'aggressor' : 'caller'][pot_type];
  return words ? `Their range · as ${words.replace('Preflop Raiser', 'Raiser')}` : 'Their range';
}

/**
 * The dimensions are keys into scopes, which is why they are kept as literals with as const. The
 * titles matter beyond display: ScopeSliceList compares them with 'Texture' and 'Run-out' to
 * choose its glyphs, so renaming one here alone loses them.
 */
const SCOPE_LISTS = [
  { dimension: 'board', title: 'Board high card' },
  { dimension: 'suit', title: 'Texture' },
  { dimension: 'runout', title: 'Run-out' },
] as const;

function TellScopes({ scopes, type }: { scopes: ShowdownTellGroup['scopes']; type: TellType }) {
  // Must stand above the early return below, since React needs the same hooks to run on each
  // render.
  const [isOpen, setIsOpen] = useState(false);
  const { heading, scope } = TELL_METRICS[type];
  // A missing dimension counts as 0 slices. One with a single slice is dropped as well, as there
  // is nothing to compare it with.
  const lists = SCOPE_LISTS.filter(({ dimension }) => (scopes[dimension]?.length ?? 0) > 1);
  // Both may be absent and then become empty lists, so the length tests below need no further
  // check.
  const { archetype = [], arch_runout: archRunout = [] } = scopes;
  // Without this the section would show a heading with nothing under it. The limits mirror those
  // in the markup: 2 or more slices for each part.
  if (lists.length === 0 && archetype.length < 2 && archRunout.length < 2) return null;
  return (
    <ReadSection title={`${heading} (% ${scope.unit})`}>
      <div className="grid gap-8 @3xl:grid-cols-2">
        {archetype.length > 1 && <BoardBars title="By board archetype" slices={archetype} type={type} />}
        <div className="grid content-start gap-x-8 gap-y-5 @md:grid-cols-2">
          {lists.map(({ dimension, title }) => (
            <ScopeSliceList key={dimension} title={title} slices={scopes[dimension]!} type={type} />
          ))}
        </div>
      </div>
      {archRunout.length > 1 && (
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
          className="my-3 h-8 rounded-lg px-2 font-semibold text-[13px] text-text-2 transition hover:bg-white/6"
        >
          {isOpen ? 'Hide archetype × run-out' : 'Archetype × run-out'}
        </button>
      )}
      {isOpen && <BoardBars slices={archRunout} type={type} />}
    </ReadSection>
  );
}

type SlicesProps = { title?: string; slices: TellSlice[]; type: TellType };

function ScopeSliceList({ title, slices, type }: SlicesProps) {
  const { figureOf } = TELL_METRICS[type].scope;
  // The highlight compares objects and not values, so it works only if the peak is one of the
  // objects in slices. Of two equal figures just one is marked.
  const peak = peakSlice(slices, type);
  return (
    <div>
      <h5 className="type-caption mb-1.5 text-text-2">{title}</h5>
      <ul className="text-[13px] leading-7">
        {slices.map(slice => (
          <li
            key={slice.val}
            className="flex items-center gap-2.5"
            style={slice === peak ? { color: TELL_KINDS[type].color, fontWeight: 700 } : undefined}
          >
            {title === 'Texture' && <SuitTextureDots texture={slice.val} />}
            {title === 'Run-out' && <RunoutIcon runout={slice.val} size={18} />}
            <span className="flex-1">{slice.label}</span>
            {toWholePct(figureOf(slice))}%
          </li>
        ))}
      </ul>
    </div>
  );
}

/**
 * Caps the bars in each list. Slices ranked lower are left out with no note of it.
 */
const MOST_BOARDS = 6;

/**
 * Needs at least one slice, because the scale is read from the first after sorting. Both uses in
 * TellScopes make sure of more than one.
 */
function BoardBars({ title, slices, type }: SlicesProps) {
  const { figureOf } = TELL_METRICS[type].scope;
  // toSorted returns a copy, so the order of the group's own data is left alone.
  const highest = slices.toSorted((a, b) => figureOf(b) - figureOf(a)).slice(0, MOST_BOARDS);
  // Bars are measured against the highest figure, not against 100%. Figures of 0.4, 0.3 and 0.02
  // give widths of 100%, 75% and 5%, and the last is raised to 8% so that it stays visible. The
  // floor of 0.01 prevents a division by zero when all figures are 0.
  const scale = Math.max(0.01, figureOf(highest[0]!));
  return (
    <div>
      {title && <h5 className="type-caption mb-2 text-text-2">{title}</h5>}
      <ul className="flex flex-col gap-2">
        {highest.map(slice => {
          // The same list serves plain archetypes and archetypes with a run-out. 'A/HHL@brick'
          // gives 'A/HHL' for the cards and 'brick' for the label, while 'A/HHL' alone leaves
          // runout undefined and the label is omitted.
          const [archetype, runout] = slice.val.split('@');
          return (
            <li key={slice.val} className="flex items-center gap-3 text-[13px]" title={slice.label}>
              <span className="flex gap-0.5">
                {boardFromArchetype(archetype!, ['s', 'h', 'd']).map(card => (
                  <PlayingCard key={card} card={card} size="sm" variant="review" />
                ))}
              </span>
              {runout && <span className="w-32 text-text-2">{RUNOUT_LABELS.get(runout) ?? runout}</span>}
              <b className="w-10 text-right">{toWholePct(figureOf(slice))}%</b>
              <span className="h-2 flex-1 rounded-full bg-white/6">
                <span
                  className="block h-full rounded-full"
                  style={{
                    width: `${Math.max(8, (figureOf(slice) / scale) * 100)}%`,
                    background: TELL_KINDS[type].color,
                  }}
                />
              </span>
            </li>
          );
        })}
      </ul>
    </div>
  );
}
