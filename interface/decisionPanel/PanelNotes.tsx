/*
 * Two small notes for the decision panel, both without state: one shows a picture, title and text
 * handed to it, the other is a fixed warning that the figures come from a neighbouring spot.
 */
import { EmptyState } from '../pieces/EmptyState';
import { StateIllustration } from '../pieces/StateIllustration';
import type { PanelNote } from './decisionPanel.view';

export const PanelNoteView = ({ note: { variant, title, text } }: { note: PanelNote }) => (
  <EmptyState picture={<StateIllustration variant={variant} className="size-28" />} title={title} text={text} />
);

/** The figures below are not those of the played line. */
export const ClosestSpotNote = () => (
  <p className="flex gap-2 text-[12px] text-text-2 leading-[18px]">
    <span aria-hidden className="mt-1.5 size-1.5 shrink-0 rounded-full bg-caution" />
    <span>
      <b className="font-medium text-text">Closest spot in this solve.</b> The solver rarely plays your line, so these
      numbers come from its nearest spot.
    </span>
  </p>
);
