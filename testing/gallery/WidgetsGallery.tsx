/*
 * Draws the analysis widgets over one decision in three states: as given, from an empty snapshot,
 * and from the overfull copy that tooMuch derives from it. Widgets renders the same set each time,
 * so a missing or oversized value can be compared with its normal look. Text and Breakdown run
 * only over the given snapshot, and both send their text through linked before it is drawn as
 * markdown. The range grids read constants declared further down, which works because components
 * read them at render time, after the module has loaded. With `?edges` none of this is drawn and
 * EdgeWords takes its place.
 */
import type { ComponentProps, ReactNode } from 'react';
import type { DecisionSnapshot } from '../../bridge/service';
import { MistakeBadge } from '../../interface/table/analysis/MistakeBadge';
import { PokerTable } from '../../interface/table/PokerTable';
import {
  ActionFrequencyBars,
  ANALYSIS_CARDS,
  BlockerEffects,
  CoachMarkdown,
  EquityPanel,
  linkGlossaryTerms,
  linkSolverPhrases,
  RangeComposition,
  RangeGrid,
  renderAnalysisTool,
  SituationInsights,
  splitCoachBreakdown,
} from '../../interface/widgets';
import { RangePainter } from './RangePainter';

/**
 * Each name is handed to renderAnalysisTool, and also serves as React key and, in angle brackets,
 * as the label of its box.
 */
const TOOLS = ['mix', 'blockers', 'board_texture', 'optimal_action', 'equity', 'hero_range'];
/**
 * Text marks the first two of these as completed and leaves the status of the other three
 * undefined, so moving an entry changes which steps look done.
 */
const TOOL_STEPS = ['range_analyzer', 'odds_calculator', 'equity_analyzer', 'strategy_engine', 'mistake_detector'];

/**
 * What explains a decision, with every card open: over a solved one, without data, and with too much. `?edges` shows only
 * words at the edges of the window.
 */
export function WidgetsGallery({ snapshot }: { snapshot: DecisionSnapshot }) {
  // The whole query string is compared, so `?edges=1` or `?edges&x` still shows the full gallery.
  if (location.search === '?edges') return <EdgeWords snapshot={snapshot} />;
  return (
    <main className="h-full overflow-y-auto p-6">
      <Group title="A solved decision">
        <Text snapshot={snapshot} />
        <Breakdown snapshot={snapshot} />
        <Widgets snapshot={snapshot} />
      </Group>
      <Group title="Without data">
        <Widgets snapshot={{}} />
      </Group>
      <Group title="Too much">
        <Widgets snapshot={tooMuch(snapshot)} />
      </Group>
      <Group title="Ranges">
        <Box name="small" className="w-auto">
          <RangeGrid range={RANGE} cellSize={24} highlightHand="AKs" />
        </Box>
        <Box name="painted" className="w-[600px]">
          <RangePainter />
        </Box>
        <Box name="large" className="w-auto">
          <RangeGrid range={RANGE} cellSize={60} actionMap={ACTIONS} customColors={COLORS} highlightHand="AKs" />
        </Box>
      </Group>
      <PokerTable />
    </main>
  );
}

/**
 * The title is both the visible heading and the accessible name of the section, which lets a group
 * be found by its label.
 */
const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <section aria-label={title} className="mb-12">
    <h1 className="type-title mb-4">{title}</h1>
    <div className="flex flex-wrap items-start gap-4">{children}</div>
  </section>
);

type BoxProps = { name: string; className?: string; children: ReactNode };

/**
 * A given className replaces the default width instead of adding to it, so a caller that passes
 * only spacing would leave the box without a width.
 */
const Box = ({ name, className = 'w-[380px]', children }: BoxProps) => (
  <section aria-label={name} className={`rounded-xl border border-line-strong bg-raised-2 p-4 ${className}`}>
    {children}
  </section>
);

/**
 * Everything read from the snapshot is optional here, which is why an empty object is a valid
 * input. The cards come from the ANALYSIS_CARDS map in its own order, each with the width stored
 * beside it; the tools and the hand-wired combinations follow.
 */
function Widgets({ snapshot }: { snapshot: DecisionSnapshot }) {
  const { solver, mistake } = snapshot;
  // Equity is divided by 100 for the panel, so 62 becomes 0.62, and a missing value becomes 0
  // rather than undefined.
  return (
    <>
      {[...ANALYSIS_CARDS].map(([type, { Card, width }]) => (
        <Box key={type} name={type} className={width}>
          <Card snapshot={snapshot} />
        </Box>
      ))}
      {TOOLS.map(tool => (
        <Box key={tool} name={`<${tool}>`}>
          {renderAnalysisTool(tool, snapshot)}
        </Box>
      ))}
      <Box name="compact">
        <EquityPanel
          handEquity={(solver?.handFeatures?.equityVsRange ?? 0) / 100}
          rangeAdvantage={solver?.rangeAdvantage}
          potOdds={snapshot.snapshotInput?.potOdds}
          heroRange={solver?.heroRange}
          comboStrategy={solver?.comboStrategy}
          compact
        />
        <BlockerEffects blockerImpact={solver?.blockerImpact} snapshot={snapshot} className="mt-6" compact />
      </Box>
      <Box name="insights">
        <SituationInsights solver={solver} snapshot={snapshot} />
        <ActionFrequencyBars mix={solver?.comboStrategy?.topActions} />
      </Box>
      <Box name="villain">
        <RangeComposition categories={solver?.villainRange?.categories} title="Villain" />
      </Box>
      <div className="w-[280px]">
        <MistakeBadge mistake={mistake ?? {}} isVisible />
      </div>
    </>
  );
}

/**
 * The glossary linker takes objects with a slug, so the plain slugs are wrapped.
 */
const HITS = ['equity', 'pot-odds', 'top-pair', 'mdf', 'in-position'].map(slug => ({ slug }));
/**
 * Solver phrases are linked first, and the terms they used up are handed to the glossary step.
 * Swapping the two calls would leave the glossary step without that list.
 */
const linked = (text: string, snapshot: DecisionSnapshot) => {
  const { text: withPhrases, linkedTerms } = linkSolverPhrases(text, snapshot);
  return linkGlossaryTerms(withPhrases, HITS, linkedTerms);
};

/**
 * One sample of each kind of markup in a reply: heading, inline code, a range link, a tool tag on
 * its own line, a numbered list, a quote, an outside link and a table. The bare `<`, `>` and `~`
 * stand there as ordinary text among the markup.
 */
const COMMENT = `## Don't fold top pair

You hold \`AhKh\` on \`Board: Ks 7d 2c\` and need little equity for the price. [Most of his range](range://villain:air) is
behind you, and MDF asks you to go on. Out of position you can still raise; blockers matter little.

<optimal_action>

1. Call with every top pair, \`AK\` and \`KQs\` first.
2. SPR < 3 and equity > 50%: nothing folds.

> **Takeaway:** ~16% equity is enough. Read more at [our page](https://example.com).

| Hand | Play |
| --- | --- |
| Top pair | Call |
| Queens | ~50% |
`;

/**
 * Drawn with streaming on, unlike the texts in Breakdown.
 */
const Text = ({ snapshot }: { snapshot: DecisionSnapshot }) => (
  <Box name="comment" className="w-[640px]">
    <CoachMarkdown
      tools={TOOL_STEPS.map((type, place) => ({ type, status: place < 2 ? 'completed' : undefined }))}
      currentSnapshot={snapshot}
      streaming
    >
      {linked(COMMENT, snapshot)}
    </CoachMarkdown>
  </Box>
);

/** The service's own comment, as the screens lay it out. */
function Breakdown({ snapshot }: { snapshot: DecisionSnapshot }) {
  // A snapshot without a street comment is split as an empty string. When the splitter finds no
  // breakdown, the whole box is left out.
  const breakdown = splitCoachBreakdown(linked(snapshot.streetComment ?? '', snapshot));
  if (!breakdown) return null;
  const { opening, sections, closing } = breakdown;
  return (
    <Box name="breakdown" className="w-[640px] space-y-4">
      <CoachMarkdown currentSnapshot={snapshot}>{opening}</CoachMarkdown>
      {sections.map(({ type, label, content }) => (
        <section key={type}>
          <h2 className="type-caption text-text-2">{label}</h2>
          <CoachMarkdown currentSnapshot={snapshot}>{content}</CoachMarkdown>
        </section>
      ))}
      <CoachMarkdown currentSnapshot={snapshot}>{`> ${closing}`}</CoachMarkdown>
    </Box>
  );
}

/**
 * Three rows times three words put a link in each corner, at the middle of each side and in the
 * centre, where whatever opens from it has the least or the most room.
 */
const CORNERS = ['items-start', 'items-center', 'items-end'];

/** Words that stand at every edge. */
const EdgeWords = ({ snapshot }: { snapshot: DecisionSnapshot }) => (
  <main className="flex h-full flex-col justify-between">
    {CORNERS.map(corner => (
      <div key={corner} className="flex justify-between">
        {['equity', 'blocker', 'range'].map(type => (
          <div key={type}>
            <CoachMarkdown
              currentSnapshot={snapshot}
            >{`[${type}](solver://${type}) [odds](glossary://pot-odds)`}</CoachMarkdown>
          </div>
        ))}
      </div>
    ))}
  </main>
);

const NAME = 'Ace-high with an overcard and a backdoor flush draw to the nuts';

/** More kinds of hands than a card can list, with names that don't fit. */
function tooMuch(snapshot: DecisionSnapshot): DecisionSnapshot {
  // The three parts that get replaced are taken out, and the rest of the solver data passes
  // through untouched. Without a solver this starts from an empty object.
  const { heroRange, villainRange, blockerImpact, ...solver } = snapshot.solver ?? {};
  // Turns each category into five, one per draw flag, and splits its share evenly so the total
  // stays the same: 20 percent becomes five times 4. Called without a range, or with an undefined
  // one, it uses the hero's, so a missing villain range shows the hero's categories.
  const many = (range = heroRange) => ({
    categories: range?.categories?.flatMap(category =>
      ['OESD', 'GUTSHOT', 'FLUSH_DRAW', 'BACKDOOR_FD', 'COMBO_DRAW'].map(flag => ({
        ...category,
        archetype: { ...category.archetype, displayName: NAME, drawFlags: [flag] },
        percentOfRange: (category.percentOfRange ?? 0) / 5,
      })),
    ),
  });
  // Only the names and examples are replaced; the number of blocked entries stays as it was.
  const topBlocked = blockerImpact?.topBlocked?.map(blocked => ({
    ...blocked,
    name: NAME,
    examples: ['AhKd', 'AhKs', 'AhKc', 'AdKd', 'AsKd', 'AcKd'],
  }));
  // The new objects are built by spreading, so the snapshot passed in is not changed and can still
  // be drawn in the first group.
  return {
    ...snapshot,
    solver: {
      ...solver,
      heroRange: many(),
      villainRange: many(villainRange),
      blockerImpact: { ...blockerImpact, topBlocked },
    },
    mistake: {
      severity: 'Mistake',
      street: 'RIVER',
      played: 'Raise to 12,345.5 BB, all-in',
      best: NAME,
      evLoss: 12_345.678,
    },
  };
}

/**
 * How often each hand is in the range, from 0 to 1. Values such as 0.05 and 0.12 show how little
 * of a cell can be filled.
 */
const RANGE = {
  AA: 1,
  AKs: 1,
  AQs: 0.05,
  AJs: 0.5,
  ATs: 0.3,
  KK: 1,
  QQ: 0.8,
  AKo: 0.6,
  AQo: 0.12,
  KQs: 1,
  JTs: 0.4,
  T9s: 1,
};
/**
 * AQs, AJs and ATs are in the range but have no action here and no colour below, so the large grid
 * also shows cells without either.
 */
const ACTIONS: ComponentProps<typeof RangeGrid>['actionMap'] = {
  AA: 'raise',
  AKs: 'raise',
  KK: 'call',
  QQ: 'fold',
  AKo: '3bet',
  AQo: 'mixed',
  KQs: 'bluff',
  JTs: 'check',
  T9s: 'checkraise',
};
/**
 * Keyed by the same nine hands as the actions; the small grid gets neither map.
 */
const COLORS = {
  AA: 'bg-success',
  AKs: 'bg-success',
  KK: 'bg-primary',
  QQ: 'bg-dark-highlight',
  AKo: 'bg-danger',
  AQo: 'bg-gradient-mixed',
  KQs: 'bg-warning',
  JTs: 'bg-info',
  T9s: 'bg-purple',
};
