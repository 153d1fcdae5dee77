/*
 * Shows the empty state with one action, which does nothing when clicked.
 */
import { Upload } from 'lucide-react';
import { PatternsEmptyState } from '../../../interface/patterns';

export const Scene = () => (
  <PatternsEmptyState actions={[{ label: 'Import Hands', onClick: () => {}, icon: Upload }]} />
);
