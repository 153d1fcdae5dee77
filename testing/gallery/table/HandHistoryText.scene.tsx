/*
 * Draws the history text without props, once the import above has run for its side effects.
 */
import '../examples/replayedHand';
import { HandHistoryText } from '../../../interface/table/history/HandHistoryText';

export const Scene = () => <HandHistoryText />;
