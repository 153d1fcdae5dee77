/*
 * Draws the groups of shortcuts in a dialog, leaving out those whose screen isn't available.
 */
import { useHasScreen } from '../kit';
import { Dialog, KeyCaps } from '../pieces';
import { KEYBOARD_SHORTCUT_GROUPS } from './keyboardShortcuts';

export function KeyboardShortcutsModal({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const hasScreen = useHasScreen();
  // A shortcut without a path is tied to no screen and stays. Keys merged under one label share
  // the path of the first command, so they come and go together. A group left with no shortcuts
  // still shows its title.
  const isUsable = ({ path }: { path?: string }) => !path || hasScreen(path);
  return (
    <Dialog isOpen={isOpen} onClose={onClose} title="Keyboard Shortcuts" className="max-h-[80vh] max-w-lg">
      <div className="space-y-6">
        {KEYBOARD_SHORTCUT_GROUPS.map(({ title, shortcuts }) => (
          <section key={title}>
            <h3 className="type-caption mb-2 text-text-2">{title}</h3>
            <dl className="divide-y divide-line">
              {shortcuts.filter(isUsable).map(({ keys, label }) => (
                <div key={label} className="type-small flex items-center justify-between gap-4 py-2">
                  <dt>{label}</dt>
                  <dd>
                    <KeyCaps keys={keys} />
                  </dd>
                </div>
              ))}
            </dl>
          </section>
        ))}
      </div>
    </Dialog>
  );
}
