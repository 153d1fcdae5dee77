/*
 * Shows the caps of one shortcut, given as a list.
 */
import { KeyCaps } from '../../../interface/pieces/KeyCaps';

export const Scene = () => <KeyCaps keys={['Mod+o']} />;
