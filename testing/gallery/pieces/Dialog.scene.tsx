/*
 * Shows a dialog that Opener opens and closes through the two props it hands to the function. Both
 * buttons call the same `onClose`, so Rename closes the dialog as Cancel does and keeps no name.
 */
import { Button } from '../../../interface/pieces/Button';
import { Dialog } from '../../../interface/pieces/Dialog';
import { Field } from '../../../interface/pieces/Field';
import { Opener } from '../examples/Opener';

export const Scene = () => (
  <Opener name="Dialog">
    {({ isOpen, onClose }) => (
      <Dialog
        isOpen={isOpen}
        onClose={onClose}
        title="Rename session"
        lead="The new name is kept on this computer."
        actions={
          <>
            <Button onClick={onClose}>Cancel</Button>
            <Button look="main" onClick={onClose}>
              Rename
            </Button>
          </>
        }
      >
        <Field label="Name" defaultValue="Saturday night" data-first />
      </Dialog>
    )}
  </Opener>
);
