/*
 * A button and the state it opens, shared by scenes that show one dialog.
 */
import { type ReactNode, useState } from 'react';
import { Button } from '../../../interface/pieces/Button';

type OpenerProps = { name: string; children: (state: { isOpen: boolean; onClose: () => void }) => ReactNode };

/** The button that opens a dialog or drawer. */
export function Opener({ name, children }: OpenerProps) {
  // The child is rendered while closed too, with isOpen false, so it must hide itself.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button onClick={() => setOpen(true)}>{name}</Button>
      {children({ isOpen, onClose: () => setOpen(false) })}
    </>
  );
}
