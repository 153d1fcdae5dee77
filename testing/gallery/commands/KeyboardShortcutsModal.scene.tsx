/*
 * Puts the list of keyboard shortcuts behind a button that opens it.
 */
import { KeyboardShortcutsModal } from '../../../interface/commands/KeyboardShortcutsModal';
import { Opener } from '../examples/Opener';

export const Scene = () => <Opener name="Shortcuts">{state => <KeyboardShortcutsModal {...state} />}</Opener>;
