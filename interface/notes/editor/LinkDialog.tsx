/*
 * Asks for an address and writes it to the link at the selection. The form starts with the address
 * the selection has already, and saving sends the typed text through linkAddress. A whole address
 * sets the link, a blank field removes it, and other text that gives null keeps the dialog open
 * with an error.
 */
import type { Editor } from '@tiptap/react';
import { type FormEvent, useId, useState } from 'react';
import { Button } from '../../pieces/Button';
import { Dialog } from '../../pieces/Dialog';
import { Field } from '../../pieces/Field';
import { linkAddress } from './linkAddress';

type LinkDialogProps = { editor: Editor; isOpen: boolean; onClose: () => void };

/** Asks where the selected words lead. No address takes the link away. */
export const LinkDialog = ({ isOpen, onClose, editor }: LinkDialogProps) => (
  <Dialog isOpen={isOpen} onClose={onClose} title="Link">
    <AddressForm editor={editor} onClose={onClose} />
  </Dialog>
);

function AddressForm({ editor, onClose }: Omit<LinkDialogProps, 'isOpen'>) {
  const formId = useId();
  // useState takes this on the form's first render only, so a later change of the selection
  // doesn't overwrite what is being typed.
  const [typed, setTyped] = useState<string>(editor.getAttributes('link').href ?? '');
  const [isRefused, setRefused] = useState(false);

  function save(event: FormEvent) {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    const href = linkAddress(typed);
    // Null alone doesn't tell removal from refusal. Spaces give null and go on to unsetLink, while
    // "two words.com" gives null too but isn't blank, so it is refused.
    if (typed.trim() && !href) return setRefused(true);
    // With just the cursor in a link, this widens the selection to the whole link, so that all of
    // its words change together.
    const chain = editor.chain().focus().extendMarkRange('link');
    (href ? chain.setLink({ href, target: '_blank' }) : chain.unsetLink()).run();
    onClose();
  }

  return (
    <form id={formId} onSubmit={save} className="space-y-4">
      <Field
        label="Enter URL:"
        data-first
        placeholder="https://"
        value={typed}
        onChange={event => {
          setTyped(event.target.value);
          // The error is about the text that was submitted, so it goes with the next change.
          setRefused(false);
        }}
        error={isRefused ? 'Notes can link to web pages and mail addresses.' : null}
      />
      <div className="flex justify-end gap-2">
        <Button onClick={onClose}>Cancel</Button>
        <Button type="submit" look="main">
          {typed.trim() || !editor.isActive('link') ? 'Save Link' : 'Remove Link'}
        </Button>
      </div>
    </form>
  );
}
