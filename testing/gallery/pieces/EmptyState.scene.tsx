/*
 * Shows the empty state with all four parts filled: picture, title, text and a button that has no
 * handler.
 */
import { Button } from '../../../interface/pieces/Button';
import { EmptyState } from '../../../interface/pieces/EmptyState';
import { StateIllustration } from '../../../interface/pieces/StateIllustration';

export const Scene = () => (
  <EmptyState
    picture={<StateIllustration />}
    title="Your results will appear here"
    text="Import a session to see your winnings over time"
    action={<Button look="main">Import session</Button>}
  />
);
