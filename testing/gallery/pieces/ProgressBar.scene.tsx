/*
 * Shows a labelled bar with `pct` at 42.
 */
import { ProgressBar } from '../../../interface/pieces/ProgressBar';

export const Scene = () => <ProgressBar label="Import" pct={42} />;
