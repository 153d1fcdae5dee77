/*
 * Shows coach texts beside each other for one solved decision: a fixed sample and the comment that
 * came with the snapshot. Both pass through `linked` before they reach `CoachMarkdown`; the second
 * is also split into parts, each drawn on its own.
 */
import type { DecisionSnapshot } from '../../../bridge/service';
import { CoachMarkdown, linkGlossaryTerms, linkSolverPhrases, splitCoachBreakdown } from '../../../interface/widgets';
import { Box } from '../examples/Box';
import { useSolvedDecision } from '../examples/solvedDecision';

export const room = 'width';

/**
 * `Comment` and `linked` are constants declared further down, which works because they are read
 * when the scene renders, after the module has run.
 */
export function Scene() {
  const snapshot = useSolvedDecision();
  return (
    <div className="flex flex-wrap items-start gap-4">
      <Comment snapshot={snapshot} />
      <Breakdown snapshot={snapshot} />
    </div>
  );
}

const HITS = ['equity', 'pot-odds', 'top-pair', 'mdf', 'in-position'].map(slug => ({ slug }));
/**
 * The solver phrases go first: the terms they linked are handed to the glossary pass along with
 * the changed text.
 */
const linked = (text: string, snapshot: DecisionSnapshot) => {
  const { text: withPhrases, linkedTerms } = linkSolverPhrases(text, snapshot);
  return linkGlossaryTerms(withPhrases, HITS, linkedTerms);
};

const TOOL_STEPS = ['range_analyzer', 'odds_calculator', 'equity_analyzer', 'strategy_engine', 'mistake_detector'];

/**
 * Besides ordinary markdown it holds a link with its own scheme, a tag alone on a line, and bare
 * `<` and `~` signs, which a parser could take for markup.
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

/** All that a text can hold. */
const Comment = ({ snapshot }: { snapshot: DecisionSnapshot }) => (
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
  // The text is linked whole and split afterwards. A snapshot without a comment gives an empty
  // string here, and a null result draws nothing.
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
