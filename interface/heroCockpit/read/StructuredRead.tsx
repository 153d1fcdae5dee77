/*
 * Lays out the full read of a decision, from the heading down to the takeaway. The parts are
 * worked out from the decision by plain functions, while the hero's hand and the ranges come from
 * the replay store. Parts such as the verdict, the sections or the takeaway drop out when they
 * have no content. The decision is also put into AnalysisSnapshotContext, where the widgets inside
 * the read can find it.
 */
import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import type { PlayerRanges } from '../../../reads/preflop/rangeRows';
import type { DecisionMistake, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { capitalized } from '../../../words/forms';
import { ActionIcon, insightEnding, PreflopRangesPanel } from '../../decisionPanel';
import { classes } from '../../look';
import { cardsOf, useReplay } from '../../replay';
import type { FacingSituation } from '../../replay/analysis/facingSituation';
import { AnalysisSnapshotContext, BREAKDOWN_SECTIONS } from '../../widgets';
import { streetOfDecision } from '../cockpitDecision';
import { breakdownOf, type DecisionVerdict, decisionHeading, lossText, verdictOf } from './decisionRead.view';
import { LinkedCoachText } from './LinkedCoachText';
import { toPlainText } from './plainText';
import { SituationChips } from './SituationChips';

export type StructuredReadProps = {
  decision: DecisionSnapshot;
  /**
   * Null leaves the headline to the solver's verb and the figures to what the decision itself
   * tells, as decisionHeading arranges it.
   */
  situation: FacingSituation | null;
  heroPos: string | null;
  /** Leads to the figures behind the verdict. */
  onOpenFull: () => void;
};

/** The verdict on a decision, and the coach's words about it in their sections. */
export function StructuredRead({ decision, situation, heroPos, onOpenFull }: StructuredReadProps) {
  const analysis = useReplay(({ analysisData }) => analysisData);
  // Joined into a string, the cards compare by value. An array built inside the selector would
  // differ from the last one at every run.
  const heroHand = useReplay(({ hand }) => cardsOf(hand?.preflopSummary?.cards).join(''));
  const verdict = verdictOf(decision);
  // breakdownOf leaves one section for each type, which lets the type be the React key below.
  const { opening, sections, closing } = breakdownOf(decision);
  // An empty opening counts as none. The text of the mistake then takes its place, with its links,
  // though MisstepLine has already shown it in plain form.
  const said = opening || decision.mistake?.text;
  const playerRanges = analysis?.playerRanges as PlayerRanges | null | undefined;
  // The ranges come with the analysis and not with the decision, so the street must be checked
  // here: without that they would also stand under a flop or river decision. An empty object
  // counts as no ranges.
  const hasRanges = streetOfDecision(decision) === 'preflop' && Object.keys(playerRanges ?? {}).length > 0;
  const isSilent = !verdict && !said && sections.length === 0 && !hasRanges;
  // insightEnding is asked only when verdict, words, sections and ranges are all missing. What it
  // gives is either a note with a title or an approximation, told apart by the 'in' check at the
  // end of the article.
  const ending = isSilent ? insightEnding(analysis, decision) : null;
  return (
    <AnalysisSnapshotContext value={decision}>
      <article className="space-y-4">
        <Heading {...decisionHeading(decision, situation)} />
        <MisstepLine mistake={decision.mistake} street={streetOfDecision(decision)} />
        <SituationChips decision={decision} />
        <Rule>Coach's read</Rule>
        {verdict && (
          <VerdictRow {...verdict} isSolved={Boolean(decision.solver?.comboStrategy)} onOpenFull={onOpenFull} />
        )}
        {said && <LinkedCoachText text={said} decision={decision} />}
        {sections.map(({ type, label, content }) => (
          <Section key={type} type={type} label={label}>
            <LinkedCoachText text={content} decision={decision} />
          </Section>
        ))}
        {hasRanges && <PreflopRangesPanel playerRanges={playerRanges} heroPos={heroPos} heroHand={heroHand} inline />}
        {closing && (
          <section>
            <h4 className="type-caption mb-2 text-text-2">Takeaway</h4>
            <TakeawayQuote>{toPlainText(closing)}</TakeawayQuote>
          </section>
        )}
        {ending && (
          <p className="text-text-2">
            {'note' in ending ? `${ending.note.title}. ${ending.note.text}` : ending.approximation}
          </p>
        )}
      </article>
    </AnalysisSnapshotContext>
  );
}

/** In a narrow window the table and the streets above say as much. */
const Heading = ({ eyebrow, headline, stats }: ReturnType<typeof decisionHeading>) => (
  <header className="max-[1024px]:hidden">
    <p className="type-caption text-text-2">{eyebrow}</p>
    <h3 className="type-heading">{headline}</h3>
    <dl className="type-small flex flex-wrap gap-x-4 empty:hidden">
      {stats.map(({ key, value }) => (
        <div key={key} className="flex gap-1.5">
          <dt className="text-text-2">{key}</dt>
          <dd className="font-semibold">{value}</dd>
        </div>
      ))}
    </dl>
  </header>
);

type MisstepLineProps = { mistake: DecisionMistake | null | undefined; street: string };

/**
 * Shows nothing for a mistake without text, even if its loss is known. A loss that isn't a finite
 * number drops only the figure. The sign doesn't matter: 2.43 and -2.43 both read "−2.4bb".
 */
function MisstepLine({ mistake, street }: MisstepLineProps) {
  if (!mistake?.text) return null;
  const loss = lossText(mistake.evLoss);
  return (
    <div className="flex gap-3 rounded-xl border border-line-strong bg-card p-3">
      <TriangleAlert size={16} strokeWidth={1.75} className="mt-0.5 shrink-0 text-[#e8503b]" aria-hidden />
      <div className="min-w-0">
        <p className="type-caption text-text-2">
          {street && `${street} · `}Misstep {loss && <b className="text-[#e8503b] normal-case">{loss}</b>}
        </p>
        <p className="type-small">{toPlainText(mistake.text)}</p>
      </div>
    </div>
  );
}

const Rule = ({ children }: { children: string }) => (
  <h4 className="type-caption flex items-center gap-3 text-text-2">
    {children}
    <span aria-hidden className="h-px flex-1 bg-linear-to-r from-line-strong to-transparent" />
  </h4>
);

/**
 * The keys are verbs as parseActionLabel spells them. Partial makes the lookup admit undefined, so
 * the fallback in VerdictRow can't be forgotten without a type error.
 */
const VERB_STYLES: Partial<Record<string, { text: string; ring: string }>> = {
  raise: { text: 'text-accent', ring: 'border-accent' },
  bet: { text: 'text-accent', ring: 'border-accent' },
  check: { text: 'text-white', ring: 'border-white/60' },
  fold: { text: 'text-white/60', ring: 'border-white/30' },
  'all-in': { text: 'text-white', ring: 'border-white' },
};
/**
 * For verbs without an entry, such as "call", and for the empty verb.
 */
const OTHER_VERB = { text: 'text-good', ring: 'border-good' };

type VerdictRowProps = DecisionVerdict & { isSolved: boolean; onOpenFull: () => void };

/**
 * An empty verb can get here, since verdictOf returns null only when the strategy is missing too.
 * It then shows the check icon beside the word "Play". The frequency is already text: 0.62 and 62
 * both arrive as "62%", and an unknown one as "—".
 */
function VerdictRow({ verb, frequency, isSolved, onOpenFull }: VerdictRowProps) {
  const { text, ring } = VERB_STYLES[verb] ?? OTHER_VERB;
  return (
    <div className="flex items-center gap-3">
      <span className={classes('grid size-10 shrink-0 place-items-center rounded-full border-2', ring)}>
        <ActionIcon verb={verb || 'check'} size={18} className={text} />
      </span>
      <strong className={classes('min-w-0 flex-1 truncate font-mono text-[28px] leading-8', text)}>
        {capitalized(verb) || 'Play'}
      </strong>
      {isSolved ? (
        <button
          type="button"
          onClick={onOpenFull}
          className="flex h-9 items-center gap-2 rounded-control px-3 transition hover:bg-card-hover"
        >
          <b className="font-semibold text-[17px]">{frequency}</b>
          <span className="type-small text-text-2">Full →</span>
        </button>
      ) : (
        <span className="type-small flex items-center gap-2 rounded-full border border-line-strong px-3 py-0.5 text-text-2">
          <span aria-hidden className="size-1.5 rounded-full bg-accent" />
          Coach only
        </span>
      )}
    </div>
  );
}

/**
 * Icon and accent are looked up by type. A type that BREAKDOWN_SECTIONS doesn't know gets the
 * quiet colour and no icon, but keeps its label and its words.
 */
function Section({ type, label, children }: { type: string; label: string; children: ReactNode }) {
  const { icon: Icon, accent = 'text-text-2' } = BREAKDOWN_SECTIONS.get(type) ?? {};
  return (
    <section>
      <h4 className={classes('type-caption mb-1 flex items-center gap-2', accent)}>
        {Icon && <Icon size={14} strokeWidth={1.75} aria-hidden />}
        {label}
      </h4>
      {children}
    </section>
  );
}

/**
 * Takes a bare string and renders no Markdown, so the caller has to strip the marks with
 * toPlainText first. The large quotation mark is decoration and hidden from screen readers.
 */
const TakeawayQuote = ({ children }: { children: string }) => (
  <blockquote className="flex gap-3 rounded-xl border border-line-strong bg-card p-4">
    <span aria-hidden className="h-6 font-title text-[40px] text-accent leading-10">
      “
    </span>
    <p>{children}</p>
  </blockquote>
);
