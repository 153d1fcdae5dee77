/*
 * Draws one insight as an expandable card, with a short lead and a figure on its face and the
 * fuller account inside. The narrative is first split into parts; the lead becomes the title, the
 * hero's figure may stand in for a missing metric, and the detail yields both the chain of streets
 * and the remaining text. Blocks inside the card appear only when their own piece of data is
 * there, so a sparse insight gives a shorter card.
 */
import { ChevronRight, Crosshair, Eye, Trophy } from 'lucide-react';
import { Fragment } from 'react';
import type { VillainInsight } from '../../../insights/opponents/villainInsights';
import { countOf } from '../../../words/forms';
import { LinePathChips } from '../../opponents/LinePathChips';
import { PlayingCard } from '../../table';
import { insightBoardExamples } from '../case/boardExamples';
import { Emphasized } from './Emphasized';
import { ExpandableCard } from './ExpandableCard';
import { detailAfterLead, parseInsightNarrative, streetChain } from './narrative';

/**
 * Looked up by the insight's kind. The tendency entry must stay, as it also serves kinds that have
 * no entry here.
 */
const LOOKS: Record<string, { icon: typeof Eye; tone: string; figure: string }> = {
  exploit: { icon: Crosshair, tone: 'text-accent', figure: 'text-accent' },
  strength: { icon: Trophy, tone: 'text-[#19A84E]', figure: 'text-[#19A84E]' },
  tendency: { icon: Eye, tone: 'text-text-2', figure: 'text-white/50' },
};
/** Their keys name the line that they are about. */
const LINE_FAMILIES = [
  'villain_line_barrel',
  'villain_line_float',
  'showdown_line_quality',
  'preflop_range_quality',
  'limp_pattern',
];

/** A habit in one spot or line. */
export function PatternCard({ insight }: { insight: VillainInsight }) {
  const { key, kind, family, headline, narrative, evidence, opps } = insight;
  const { icon, tone, figure: figureTone } = LOOKS[kind] ?? LOOKS.tendency!;
  const parts = parseInsightNarrative(narrative, headline);
  // The stat parsed from the narrative is only a reserve, used when the evidence has no display
  // value.
  const figure = figureOf(insight, parts.heroStat);
  // A chain needs at least two streets to be drawn, since a single one shows no progression.
  // Street names serve as keys there, so they must not repeat within a chain.
  const chain = streetChain(parts.detail);
  const detail = detailAfterLead(parts);
  return (
    <ExpandableCard
      icon={icon}
      iconTone={tone}
      title={<Emphasized text={parts.lead} />}
      opps={opps}
      figure={figure && <span className={`shrink-0 font-mono text-[13px] ${figureTone}`}>{figure}</span>}
    >
      {opps > 0 && <p className="text-[12px]">{countOf(opps, 'opportunity', 'opportunities')} observed</p>}
      {chain.length >= 2 && (
        <p className="flex flex-wrap items-center gap-1.5">
          {chain.map(({ street, pct }, place) => (
            <Fragment key={street}>
              {place > 0 && <ChevronRight size={12} strokeWidth={1.75} aria-hidden />}
              <span className="rounded bg-white/5 px-2 py-0.5">
                <span className="type-caption mr-1.5">{street}</span>
                <b className="font-mono text-text">{pct}</b>
              </span>
            </Fragment>
          ))}
        </p>
      )}
      {LINE_FAMILIES.includes(family) && <LinePathChips insightKey={key} />}
      {detail && (
        <p>
          <Emphasized text={detail} />
        </p>
      )}
      {parts.qualifier && <p className="text-[12px] text-text-2">{parts.qualifier}</p>}
      {insightBoardExamples(`${headline} ${narrative}`, evidence).map(board => (
        <p key={board.label} className="flex items-center gap-3">
          <span className="flex gap-0.5">
            {board.cards.map(card => (
              <PlayingCard key={card} card={card} size="xs" />
            ))}
          </span>
          {board.label}
          {board.behavior && <span className={board.isWeak ? 'text-[#19A84E]' : undefined}>{board.behavior}</span>}
        </p>
      ))}
    </ExpandableCard>
  );
}

/** "62% vs 45%". Results in big blinds are told in the text alone. */
export function figureOf({ evidence }: Pick<VillainInsight, 'evidence'>, heroStat: string | null): string | null {
  const { displayValue, baselineDisplay } = evidence.primaryMetric;
  // An empty display value also falls through to the hero's stat, which comes without its sign:
  // "62" becomes "62%".
  const figure = displayValue || (heroStat && `${heroStat}%`);
  // Matches a bare amount such as "12.5 BB" or "3bb" and drops it, while "62%" passes. With null
  // the card leaves out its figure.
  if (!figure || /^[\d.]+\s*BB\s*$/i.test(figure)) return null;
  return baselineDisplay ? `${figure} vs ${baselineDisplay}` : figure;
}
