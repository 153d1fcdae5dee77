/*
 * Puts one read together as a full card, from the spot and the advice down to the evidence.
 * ReadCard gathers what the insight functions derive from the read, such as explanation, fold
 * spread and advised size, and leaves out the sections for which there is nothing. The verdict
 * type sets the accent colour throughout, and the material chooses between two wordings and a few
 * extras. The card keeps no state of its own; a request for the evidence goes to the parent
 * through onEvidence.
 */
import { Info, PenLine } from 'lucide-react';
import type { ReactNode } from 'react';
import { archetypeFoldSpread } from '../../insights/archetypes/archetypeTables';
import { MADE_HAND_NAMES } from '../../insights/opponents/revealedHands';
import { bulletsOf, lineExplanationFor } from '../../insights/pool/lineExplanations';
import { type ExampleHand, type PoolRead, SIZE_TOKENS, signedWhole, toWholePct } from '../../insights/pool/poolRead';
import { advisedSize, readAdvice } from '../../insights/pool/readAdvice';
import { boardScopeSentence, HIGH_CARDS, heroRoleLabel, textureLabel } from '../../insights/pool/readWords';
import { capitalized } from '../../words/forms';
import { PlayingCard } from '../table';
import { BreakdownView } from './BreakdownView';
import { CallOuts } from './CallOuts';
import { FoldCharts } from './FoldCharts';
import { SuitTextureDots } from './glyphs';
import { Highlighted } from './Highlighted';
import { LineBars } from './LineBars';
import { CONFIDENCE_LEVELS, useLook } from './material';
import { PlayerTypeSplit } from './PlayerTypeSplit';
import { faded } from './palette';
import { FoldableSection, ReadSection } from './ReadSection';
import { ConfidenceDots, VerdictBadge } from './readMarks';
import { SpotDiagram } from './SpotDiagram';

const MDF_NOTE =
  'Minimum Defense Frequency — the fold rate a defender needs so a bluff breaks even. If the pool folds above MDF, bluffs print; below MDF, they call too often for bluffs to work.';

/**
 * Needed because rate is no plain count of his folds. EvidenceFile prints the same figure as
 * "Shrunk to pool".
 */
const ESTIMATE_NOTE =
  'An estimate from what he has folded so far and what the pool folds. The fewer bets he has answered, the nearer it is to the pool.';

/** A read in full: the line on a table, what to do, why it works, and where it works best. */
export function ReadCard({ read, onEvidence }: { read: PoolRead; onEvidence: () => void }) {
  // On paper the card itself shows the confidence and the bars of the line; on the other material
  // both are left out here.
  const { verdicts, isPaper } = useLook();
  // The type is weighed against the pool right below. With a pool of 0.40 under a break-even of
  // 0.50, a value read alone gets its reasons; with the pool at or above break-even, the other
  // types do. Where the two disagree, "Why it works" is left out, as its arguments would
  // contradict the verdict.
  const { type, breakdown, examples } = read;
  // The reasons say why the pool folds, or why it pays.
  const hasReasons = read.pool < read.breakeven ? type === 'value' : type !== 'value';
  // Passed on to the line bars, the advice box and the breakdown. FoldCharts and FoldRates look up
  // the same colour from the type themselves.
  const { color } = verdicts[type];
  // A line may have no explanation. The title then falls back to the read's pattern, the context
  // prints nothing, and both the reasons and the call outs disappear, while the advice and the
  // charts remain.
  const explanation = lineExplanationFor(read);
  // Without a spread the section by player type is skipped. CallOuts derives the spread again from
  // the same read, so its deltas match the ones shown there.
  const spread = archetypeFoldSpread(read);
  // In the diagram's line the read is spread first and then overridden: line becomes the player's
  // line, and sizeToken the advised size instead of the read's own. Put the spread last and the
  // diagram would show the size of the read, while FoldCharts still marks the advised one.
  return (
    <article className="@container text-(--read-text)">
      <header className="flex items-start justify-between gap-6">
        <div className="min-w-0">
          <h3 className="text-balance font-bold text-[22px] leading-7 tracking-[-0.01em]">
            {explanation?.name ?? read.pattern}
          </h3>
          <p className="mt-1 max-w-[68ch] text-(--read-soft) text-[14px] leading-[22px]">
            {read.situation} {explanation?.context}
          </p>
        </div>
        <div className="flex shrink-0 flex-col items-end gap-1.5">
          <VerdictBadge type={type} />
          {isPaper && (
            <span className="flex items-center gap-2 text-(--read-soft) text-[12px]">
              <ConfidenceDots confidence={read.confidence} />
              {CONFIDENCE_LEVELS[read.confidence].label}
            </span>
          )}
        </div>
      </header>
      <div className="mt-3 flex flex-wrap items-center gap-2">
        <Chip>{heroRoleLabel(read)}</Chip>
        <BoardScopeChip read={read} />
        {isPaper && (
          <span className="ml-2">
            <LineBars line={read.playerLine} color={color} height={18} />
          </span>
        )}
      </div>

      <div className="mt-4 grid items-center gap-x-8 gap-y-4 @2xl:grid-cols-2">
        <SpotDiagram
          spot={read.exampleSpot}
          line={{ ...read, line: read.playerLine, sizeToken: SIZE_TOKENS[advisedSize(read).index] }}
          felt={isPaper ? 'clay' : 'bone'}
        />
        <FoldRates read={read} />
      </div>

      <p
        className="mt-4 flex gap-3 border-l-[3px] px-4 py-3 font-semibold text-[15px] leading-6"
        style={{ borderColor: color, background: faded(color, 12) }}
      >
        <span className="type-caption shrink-0 whitespace-nowrap pt-1" style={{ color }}>
          DO →
        </span>
        {readAdvice(read)}
      </p>
      {read.read && (
        <p className="mt-2 text-(--read-soft) text-[14px] leading-[22px]">
          {read.read} {type !== 'value' && read.adjustment}
        </p>
      )}

      {explanation && hasReasons && (
        <section className="mt-5">
          <h4 className="type-caption mb-2 flex items-center gap-2 text-(--read-soft)">
            <PenLine size={14} strokeWidth={2} className="text-accent" aria-hidden />
            Why it works
          </h4>
          <ul className="flex flex-col gap-1.5 text-[14px] leading-[22px]">
            {bulletsOf(explanation.why).map(reason => (
              <li key={reason} className="flex gap-3">
                <span className="mt-[9px] size-[5px] shrink-0 rounded-full bg-accent" aria-hidden />
                <span>
                  <Highlighted text={reason} />
                </span>
              </li>
            ))}
          </ul>
        </section>
      )}
      {explanation && <CallOuts read={read} exploit={explanation.exploit} />}
      <FoldCharts read={read} />
      {breakdown.length > 0 && (
        <FoldableSection title={isPaper ? 'Where it sharpens · run-out' : 'Board & run-out'}>
          <BreakdownView breakdown={breakdown} color={color} />
        </FoldableSection>
      )}
      {spread && (
        <ReadSection title="By player type">
          <PlayerTypeSplit spread={spread} />
        </ReadSection>
      )}
      {examples.length > 0 && (
        <FoldableSection title={`Caught showing down · ${examples.length}`}>
          <CaughtShowingDown examples={examples} />
        </FoldableSection>
      )}
      <ReadSection title="Evidence">
        <div className="flex flex-wrap items-center justify-between gap-x-6 gap-y-2 text-[13px]">
          <p className="text-(--read-soft) italic">{read.evidence}</p>
          <button
            type="button"
            onClick={onEvidence}
            className="h-8 rounded-md px-2 font-semibold underline decoration-(--read-bar) underline-offset-4 transition hover:bg-(--read-fill)"
          >
            {isPaper ? '⊞ Open evidence file' : 'Open evidence file ▸'}
          </button>
        </div>
      </ReadSection>
    </article>
  );
}

/**
 * Without a tip the attribute data-tip is not rendered at all, since React omits undefined
 * attributes.
 */
const Chip = ({ children, tip }: { children: ReactNode; tip?: string }) => (
  <span
    data-tip={tip}
    className="inline-flex h-7 items-center gap-2 whitespace-nowrap rounded-full border border-(--read-line) bg-(--read-fill) px-3 font-semibold text-[13px]"
  >
    {children}
  </span>
);

/**
 * Names the boards for which the read holds, by high card, by suit texture or by both, with the
 * full sentence as its tip.
 */
function BoardScopeChip({ read: { board } }: { read: PoolRead }) {
  // Stays falsy when the board has no high card, and also when HIGH_CARDS has no entry for it.
  const highCard = board.high && HIGH_CARDS.get(board.high)?.label;
  // With neither part there would be an empty pill. One part is enough for a chip, and the dot
  // between them needs both.
  if (!highCard && !board.texture) return null;
  return (
    <Chip tip={boardScopeSentence(board)}>
      {highCard}
      {highCard && board.texture && <span className="size-[3px] rounded-full bg-(--read-soft)" aria-hidden />}
      {board.texture && (
        <>
          <SuitTextureDots texture={board.texture} />
          {textureLabel(board.texture)}
        </>
      )}
    </Chip>
  );
}

/** How often he folds, the others do, and somebody must. */
function FoldRates({ read }: { read: PoolRead }) {
  const { verdicts, less } = useLook();
  // From the player to the field to the threshold, so that the eye can run down from him to what
  // is required. His row is missing without a villain; the other two are there for each read. The
  // labels are the React keys, and a tip also becomes the spoken label of its info icon.
  const rows = [
    ...(read.hasVillain
      ? [
          {
            label: 'Them',
            sub: read.grainLabel,
            value: read.rate,
            color: verdicts[read.type].color,
            tip: ESTIMATE_NOTE,
          },
        ]
      : []),
    { label: 'Field', sub: 'population', value: read.pool, color: 'var(--read-bar)', tip: undefined },
    { label: 'Required', sub: 'break-even', value: read.breakeven, color: less, tip: MDF_NOTE },
  ];
  // The bars share a fixed scale from 0 to 100%, unlike those in FoldCharts, so their lengths can
  // be compared directly: 0.62 fills 62% of the track. A value above 1 is capped in the bar so
  // that it cannot run out of the track, but not in the number beside it.
  return (
    <div>
      <h4 className="type-caption mb-2 text-(--read-soft)">Expected fold rate</h4>
      <dl className="flex flex-col gap-3">
        {rows.map(({ label, sub, value, color, tip }) => (
          <div key={label}>
            <div className="flex items-baseline justify-between gap-3 text-[14px] leading-5">
              <dt className="min-w-0 truncate">
                <b className="font-semibold">{label}</b>{' '}
                {tip && (
                  <span role="img" aria-label={tip} data-tip={tip} className="inline-block px-0.5 align-[-2px]">
                    <Info size={13} strokeWidth={1.75} aria-hidden />
                  </span>
                )}{' '}
                <span className="text-(--read-soft) text-[12px]">{sub}</span>
              </dt>
              <dd className="font-bold text-[18px]">{toWholePct(value)}%</dd>
            </div>
            <div className="mt-1 h-[9px] rounded-full bg-(--read-fill)" aria-hidden>
              <div
                className="h-full rounded-full"
                style={{ width: `${Math.min(100, value * 100)}%`, background: color }}
              />
            </div>
          </div>
        ))}
      </dl>
    </div>
  );
}

/**
 * Shows hands in which the cards were seen, with the board beneath. A hand without a madeHand is
 * called "Showdown". The result is rounded before it gets its sign, so 12.4 big blinds count as
 * 12. Hands are keyed by handId, which must be unique among the examples; cards can be their own
 * keys, since none occurs twice in one hand.
 */
const CaughtShowingDown = ({ examples }: { examples: ExampleHand[] }) => (
  <ul className="flex flex-wrap gap-x-8 gap-y-3">
    {examples.map(({ handId, cards, board, madeHand, resultBb }) => (
      <li key={handId} className="flex items-center gap-3 text-[13px] leading-5">
        <span className="flex gap-1">
          {cards.map(card => (
            <PlayingCard key={card} card={card} size="md" variant="review" />
          ))}
        </span>
        <span>
          {capitalized(madeHand ? MADE_HAND_NAMES[madeHand] : 'showdown')} <b>{signedWhole(Math.round(resultBb))}bb</b>
          <span className="mt-0.5 flex gap-0.5">
            {board.map(card => (
              <PlayingCard key={card} card={card} size="xs" />
            ))}
          </span>
        </span>
      </li>
    ))}
  </ul>
);
