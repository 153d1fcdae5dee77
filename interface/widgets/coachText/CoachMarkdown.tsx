import { type ComponentProps, createContext, memo, useContext } from 'react';
import Markdown, { type Components, type Options } from 'react-markdown';
import remarkGfm from 'remark-gfm';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { AnalysisSnapshotContext } from '../cards/AnalysisSnapshotContext';
import './coachText.css';
import { expandAnalysisTags } from './expandAnalysisTags';
import { GlossaryTermTooltip } from './GlossaryTermTooltip';
import { markdownBlocks } from './markdownBlocks';
import { normalizeCoachMarkdown } from './normalizeCoachMarkdown';
import { SolverTermHoverCard } from './SolverTermHoverCard';
import { ToolStatusChip } from './ToolStatusChip';

type CoachMarkdownProps = {
  children: string;
  /** What the coach has done for the text. */
  tools?: { type: string; status?: string }[];
  /** The decision that the text is about. */
  currentSnapshot?: DecisionSnapshot | null;
  /** More of the text is on its way. */
  streaming?: boolean;
};

/**
 * A text of the coach, with its claims and terms to point at. Whoever has the text links its terms before: first
 * `linkSolverPhrases`, then `linkGlossaryTerms` with the words that are linked already.
 */
export function CoachMarkdown({ children, tools = [], currentSnapshot = null, streaming = false }: CoachMarkdownProps) {
  const around = useContext(AnalysisSnapshotContext);
  const blocks = markdownBlocks(normalizeCoachMarkdown(children));
  if (streaming) blocks.push(withBoldClosed(blocks.pop()!));
  return (
    <AnalysisSnapshotContext value={currentSnapshot ?? around}>
      <TaggedSnapshot value={currentSnapshot}>
        {tools.length > 0 && (
          <div className="mb-6 flex flex-wrap gap-2">
            {tools.map(({ type, status }, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: steps are only added
              <ToolStatusChip key={place} tool={type} status={status} />
            ))}
          </div>
        )}
        <div className="coach-text" data-streaming={streaming || undefined}>
          {blocks.map((block, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a text only grows at its end
            <MarkdownBlock key={place} text={block} />
          ))}
        </div>
      </TaggedSnapshot>
    </AnalysisSnapshotContext>
  );
}

/** Of a text that still grows: marks at its end may be half written, and bold words look so before their end has come. */
function withBoldClosed(text: string): string {
  const written = text.replace(/[\s*-]+$/, '');
  const isOpen = written.split('**').length % 2 === 0;
  return isOpen ? `${written}**` : written;
}

/** What tool tags in the text are about. */
const TaggedSnapshot = createContext<DecisionSnapshot | null>(null);

/** A finished block is never read again, or a long reply would stutter while it grows. */
const MarkdownBlock = memo(({ text }: { text: string }) => (
  <Markdown
    components={COMPONENTS}
    remarkPlugins={REMARK_PLUGINS}
    remarkRehypeOptions={REHYPE_OPTIONS}
    urlTransform={withoutScripts}
  >
    {text}
  </Markdown>
));

/** To the parser "<mix>" is HTML like any other. Without HTML it is text, and a paragraph of its own. */
function noHtml(this: { data: () => object }) {
  const data: { micromarkExtensions?: object[] } = this.data();
  data.micromarkExtensions = [...(data.micromarkExtensions ?? []), { disable: { null: ['htmlFlow', 'htmlText'] } }];
}

// "~3 to ~5 bets" strikes nothing out.
const REMARK_PLUGINS: Options['remarkPlugins'] = [[remarkGfm, { singleTilde: false }], noHtml];

const REHYPE_OPTIONS: Options['remarkRehypeOptions'] = {
  handlers: {
    // Addresses as they are written: those of claims are keys.
    link: (state, node) => ({
      type: 'element',
      tagName: 'a',
      properties: { href: node.url },
      children: state.all(node),
    }),
  },
};

/** Browsers pass over blanks and control characters in an address, so a script could hide behind them. */
const withoutScripts = (url: string) =>
  /^(?:javascript|vbscript|data):/i.test(url.replace(/[\s\p{Cc}]/gu, '')) ? undefined : url;

const Paragraph = ({ children }: ComponentProps<'p'>) => (
  <div className="paragraph">{expandAnalysisTags(children, useContext(TaggedSnapshot))}</div>
);

function Link({ href = '', children }: ComponentProps<'a'>) {
  const [, scheme, target = ''] = /^(range|glossary|solver):\/\/(.*)$/s.exec(href) ?? [];
  switch (scheme) {
    case 'range':
      return (
        <span className="claim" data-claim={target} data-range-link="">
          {children}
        </span>
      );
    case 'glossary':
      return <GlossaryTermTooltip slug={target}>{children}</GlossaryTermTooltip>;
    case 'solver':
      return <SolverTermHoverCard type={target}>{children}</SolverTermHoverCard>;
    default:
      return (
        <a href={href || undefined} target="_blank" rel="noopener noreferrer">
          {children}
        </a>
      );
  }
}

const Table = ({ children }: ComponentProps<'table'>) => (
  <div className="table-frame">
    <table>{children}</table>
  </div>
);

const COMPONENTS: Components = {
  p: Paragraph,
  a: Link,
  table: Table,
  img: ({ alt }) => alt, // a text brings no pictures from elsewhere
};
