/*
 * Lists the strengths and focus areas of a session in two columns, each finding with chips for the
 * hands that prove it. Both columns run through the same component, and the tone picks their
 * heading, icon and colour. `findingView` reads each finding against the journey, and a click on a
 * chip passes the found entry to `onOpenHand`.
 */
import { ArrowRight, Check, Flag, type LucideIcon } from 'lucide-react';
import { PlayingCard } from '../../table';
import type { JourneyEntry } from '../journey';
import { FINDING_TINTS, type Finding, findingView } from './findings.view';

type OpenHand = (entry: JourneyEntry) => void;
type StrengthsAndFocusAreasProps = {
  strengths: readonly Finding[];
  fixes: readonly Finding[];
  journeyEntries: readonly JourneyEntry[];
  onOpenHand?: OpenHand;
};

/** What went well and what to work on, each with the hands that show it. */
export function StrengthsAndFocusAreas({ strengths, fixes, ...hands }: StrengthsAndFocusAreasProps) {
  // With just one side filled, its column returns null for the other and the grid gives the
  // remaining one the full width.
  if (strengths.length === 0 && fixes.length === 0) return null;
  return (
    <div className="grid gap-x-12 gap-y-8 @min-[640px]:auto-cols-fr @min-[640px]:grid-flow-col">
      <FindingsColumn tone="good" items={strengths} {...hands} />
      <FindingsColumn tone="bad" items={fixes} {...hands} />
    </div>
  );
}

/**
 * Follows the keys of `FINDING_TINTS`, so a new tint needs a lens below too. Tints have to be
 * six-digit hex colours: the badge appends `2e` as alpha for its background, turning `#5FB985`
 * into `#5FB9852e`, about 18% opaque.
 */
type Tone = keyof typeof FINDING_TINTS;

const FINDING_LENSES: Record<Tone, { eyebrow: string; Icon: LucideIcon }> = {
  good: { eyebrow: 'Strengths', Icon: Check },
  bad: { eyebrow: 'Focus areas', Icon: Flag },
};

/**
 * The journey and the click handler pass through unchanged; the two lists are replaced by one list
 * and its tone.
 */
type FindingsColumnProps = Omit<StrengthsAndFocusAreasProps, 'strengths' | 'fixes'> & {
  tone: Tone;
  items: readonly Finding[];
};

function FindingsColumn({ tone, items, journeyEntries, onOpenHand }: FindingsColumnProps) {
  const { eyebrow, Icon } = FINDING_LENSES[tone];
  if (items.length === 0) return null;
  return (
    <section aria-label={eyebrow}>
      <h2 className="type-caption flex gap-2 text-text-2">
        {eyebrow}
        <span className="text-text">{items.length}</span>
      </h2>
      <ul className="mt-4 space-y-5">
        {items.map((item, place) => {
          // Needs the whole journey, since both the cited entry and its hand number are found
          // there.
          const finding = findingView(item, journeyEntries);
          // Null means the finding has neither a badge nor a text to serve as title, so it gets no
          // row.
          if (!finding) return null;
          // `hands` holds each entry once and at most three, which makes the hand number a unique
          // key for the chips. When no cited hand is found it is empty, and `empty:hidden` removes
          // the row along with its margin.
          const { title, body, impact, hands } = finding;
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: findings are never sorted
            <li key={place} className="flex gap-3">
              <span
                className="mt-0.5 grid size-5 shrink-0 place-items-center rounded-full"
                style={{ color: FINDING_TINTS[tone], background: `${FINDING_TINTS[tone]}2e` }}
              >
                <Icon size={12} strokeWidth={2.5} aria-hidden />
              </span>
              <div className="min-w-0">
                <h3 className="font-semibold">
                  {title}
                  {impact && <span className="type-small ml-2 font-medium text-text-2">{impact}</span>}
                </h3>
                {body && <p className="type-small mt-0.5 text-text-2">{body}</p>}
                <div className="mt-2 flex flex-wrap gap-2 empty:hidden">
                  {hands.map(hand => (
                    <CitedHandChip key={hand.number} {...hand} onOpen={onOpenHand} />
                  ))}
                </div>
              </div>
            </li>
          );
        })}
      </ul>
    </section>
  );
}

/**
 * `number` counts from 1 through the whole journey, not through the hands of this finding.
 */
type CitedHandChipProps = { entry: JourneyEntry; number: number; onOpen?: OpenHand };

/**
 * Cards appear only when at least two are known, and then just the first two, so a chip never
 * shows half a hand. Without `onOpen` a click does nothing.
 */
const CitedHandChip = ({ entry, number, onOpen }: CitedHandChipProps) => (
  <button
    type="button"
    title={`Open hand ${number}`}
    onClick={() => onOpen?.(entry)}
    className="inline-flex h-10 items-center gap-2 rounded-control border border-line-strong bg-card px-2.5 font-semibold text-[11px] tracking-[0.06em] transition hover:bg-card-hover"
  >
    HAND {number}
    {entry.heroCards && entry.heroCards.length >= 2 && (
      <span className="flex gap-0.5">
        {entry.heroCards.slice(0, 2).map(card => (
          <PlayingCard key={card} card={card} size="xs" variant="review" />
        ))}
      </span>
    )}
    <ArrowRight size={12} strokeWidth={2} className="text-text-2" aria-hidden />
  </button>
);
