import type { ReactNode } from 'react';
import { FloatingCard, type FloatingCardProps } from '../../pieces/FloatingCard';

type ExplainedTermProps = Pick<FloatingCardProps, 'content' | 'placement' | 'closeAfterMs' | 'className'> & {
  /** How the word is marked. */
  mark: string;
  children: ReactNode;
};

/** A word of a text with a card, which pointer, click and keyboard open. */
export const ExplainedTerm = ({ mark, children, ...card }: ExplainedTermProps) => (
  <FloatingCard openAfterMs={0} opensByClick hasArrow {...card}>
    {/* biome-ignore lint/a11y/useSemanticElements: a button would not break between two lines */}
    <span role="button" tabIndex={0} className={`rounded-xs underline underline-offset-3 transition-colors ${mark}`}>
      {children}
    </span>
  </FloatingCard>
);
