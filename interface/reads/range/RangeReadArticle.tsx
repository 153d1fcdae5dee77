/*
 * Puts together the whole account of a range: the policy tiles, a headline with its reasons, and a
 * breakdown of both ranges that can be folded away. useRangeStory derives the texts, rows and
 * hands from the read; its tips and hands go into useEvidenceTooltip, and the bind that comes back
 * is passed to each part that shows claims. The lens closes a loop: HowHeResponds sets it, and it
 * flows back into useRangeStory so that the tiers of the chosen line find their own hands. The
 * tooltip itself is rendered last, outside both parts, so it works for either.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { formatPctShort as pct } from '../../../poker/numberFormats';
import type { NodeAnnotation } from '../../../reads/annotations/nodeAnnotations';
import type { NodeRead } from '../../../readWorker/ranges/nodeRead';
import { OpenMark } from '../../pieces/OpenMark';
import { AnnotationChips } from '../AnnotationChips';
import { ClaimText } from '../ClaimLine';
import { ReadPanel } from '../ReadPanel';
import { READ_ICONS } from '../readIcons';
import { ShapeRadar } from '../ShapeRadar';
import { useEvidenceTooltip } from '../useEvidenceTooltip';
import { EquityStrip } from './EquityStrip';
import { HowHeResponds } from './HowHeResponds';
import { PolicyGrid } from './PolicyGrid';
import { RangeClassTable } from './RangeClassTable';
import { RangeReadsList } from './RangeReadsList';
import { identityIcon, rangeAccent, rangeShapeAxes } from './rangeShape.view';
import { type Seats, useRangeStory } from './rangeStory';

type RangeReadArticleProps = Seats & {
  nodeRead: NodeRead;
  /** "checked to" */
  facing: string;
  /**
   * Spread over the chips by slot: at most three for "policy", two for "price" and two for
   * "range". Those of "range" serve a second time in the header of the breakdown.
   */
  annotations: readonly NodeAnnotation[];
  /** "summary" says what the range does and why, "detail" what both ranges are made of. */
  part?: 'all' | 'summary' | 'detail';
  /** See `PolicyGrid`. */
  filter?: { active: string | null; onChange: (code: string | null) => void };
  /** Hears whose answer is looked at. */
  onVillainLens?: (code: string | null) => void;
};

/** Why a whole range plays as it does. */
export function RangeReadArticle(props: RangeReadArticleProps) {
  const { nodeRead, seat, villainSeat, facing, annotations, part = 'all', filter, onVillainLens } = props;
  // Counts only while part is "all", the one case with a button to toggle it.
  const [isOpen, setOpen] = useState(false);
  // The place of the chosen line in nodeRead.responses. Null until a tab is pressed, which means
  // the default from firstResponse.
  const [lens, setLens] = useState<number | null>(null);
  // A new object on each render, which does no harm to the memo in useRangeStory: that depends on
  // the two strings and not on the object.
  const seats = { seat, villainSeat };
  const { identity, reads, rows, tips, hands } = useRangeStory(nodeRead, seats, lens);
  const { bind, tipNode } = useEvidenceTooltip(tips, hands);
  // Both depend on the read alone, so opening the breakdown or changing the lens does not work
  // them out again.
  const { axes, accent } = useMemo(
    () => ({ axes: rangeShapeAxes(nodeRead), accent: rangeAccent(nodeRead) }),
    [nodeRead],
  );
  const Icon = READ_ICONS[identityIcon(identity)];
  const { equityCurves, responses, policy } = nodeRead;
  // "detail" is open without a button, "summary" never shows the breakdown, and "all" follows the
  // button.
  const hasDetail = part === 'detail' || (part === 'all' && isOpen);
  return (
    <article className="@container space-y-4">
      {part !== 'detail' && (
        <>
          <PolicyGrid mix={policy.mix} who={`${seat} range`} filter={filter} />
          <header className="flex items-start gap-3">
            <div className="min-w-0 flex-1">
              <p className="type-caption text-text-2">
                {seat} range · {facing} · {nodeRead.street}
              </p>
              <h2 className="mt-2 flex gap-2.5 font-title text-[29px] leading-[1.08]">
                <Icon size={24} strokeWidth={1.75} color={accent} className="mt-1 shrink-0" aria-hidden />
                {identity.headline}
              </h2>
              <p className="mt-1.5 font-title text-[17px] text-text-2 italic leading-6">{identity.qualifier}</p>
            </div>
            <div className="@max-[320px]:hidden">
              <ShapeRadar axes={axes} accent={accent} size={72} />
            </div>
          </header>
          <div className="flex flex-wrap gap-1.5 empty:hidden">
            <AnnotationChips annotations={annotations} slots={['policy']} max={3} isQuiet />
            <AnnotationChips annotations={annotations} slots={['price']} max={2} isQuiet />
            <AnnotationChips annotations={annotations} slots={['range']} max={2} isQuiet />
          </div>
          <p className="text-[15px] leading-[1.75]">
            <ClaimText parts={identity.voice} bind={bind} />
          </p>
          {reads.length > 0 && (
            <section>
              <h3 className="type-caption mb-2 text-text-2">Range reads</h3>
              <RangeReadsList reads={reads} bind={bind} />
            </section>
          )}
        </>
      )}
      {part === 'all' && (
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={() => setOpen(!isOpen)}
          className="type-small flex min-h-9 w-full items-center gap-2 rounded-full border border-line px-4 text-left hover:bg-card-hover"
        >
          <OpenMark isOpen={isOpen} isAside />
          {isOpen
            ? 'Hide the range breakdown'
            : `Range breakdown: ${seat} against ${villainSeat}, and how ${villainSeat} responds`}
        </button>
      )}
      {hasDetail && (
        <>
          <ReadPanel className="space-y-4">
            <header className="flex flex-wrap items-center justify-between gap-2">
              <h3 className="font-semibold text-[14px]">Range vs range</h3>
              <RangeAside annotations={annotations}>{strongAside(nodeRead, seats)}</RangeAside>
            </header>
            {equityCurves && <EquityStrip curves={equityCurves} {...seats} />}
            <RangeClassTable rows={rows} {...seats} bind={bind} />
          </ReadPanel>
          {responses.length > 0 && (
            <HowHeResponds
              nodeRead={nodeRead}
              {...seats}
              lens={lens}
              onLens={place => {
                // The place is kept here for the tabs and the hands, while the parent is told the
                // action's label. It hears only of presses: the line shown at first is not
                // reported.
                setLens(place);
                // The place was found by searching this same list for a label taken from it, so
                // the entry exists.
                onVillainLens?.(responses[place]!.label);
              }}
              bind={bind}
            />
          )}
        </>
      )}
      {tipNode}
    </article>
  );
}

/**
 * The children are the fallback, shown only when no annotation has the slot "range". They are
 * worked out by the caller in either case.
 */
type RangeAsideProps = { annotations: readonly NodeAnnotation[]; children: ReactNode };

/** What the solver has a tag for says more than a figure. */
const RangeAside = ({ annotations, children }: RangeAsideProps) =>
  annotations.some(({ slot }) => slot === 'range') ? (
    <AnnotationChips annotations={annotations} slots={['range']} max={2} />
  ) : (
    <p className="type-small text-text-2">{children}</p>
  );

/** "strong-made 12% BB": who has more of the strong hands, and how much more. */
function strongAside({ boardMap, actor }: Pick<NodeRead, 'boardMap' | 'actor'>, { seat, villainSeat }: Seats) {
  // Signed from the side of "oop": above zero that side has more of the strong hands, below zero
  // the other has.
  const advantage = boardMap.strong_advantage;
  // Must come before the sign is read, because 0 > 0 is false and would credit an even board to
  // the side that is not "oop".
  if (advantage === 0) return 'strong-made even';
  // True when the sign and the actor's side agree. With −0.12 and an actor other than "oop" it is
  // false === false, so the advantage is the hero's; with "oop" acting it is false === true, and
  // it is the villain's.
  const isHero = advantage > 0 === (actor === 'oop');
  // The seat already tells the direction, so the figure goes without its sign.
  return `strong-made ${pct(Math.abs(advantage))} ${isHero ? seat : villainSeat}`;
}
