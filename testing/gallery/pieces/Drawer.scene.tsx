/*
 * Shows a drawer with a select and a question inside it. Opener's state is spread onto the drawer,
 * which so learns whether it is open and how to close.
 */
import { useState } from 'react';
import { Drawer } from '../../../interface/pieces/Drawer';
import { Select } from '../../../interface/pieces/Select';
import { Asked } from '../examples/Asked';
import { askToDelete } from '../examples/askToDelete';
import { Opener } from '../examples/Opener';

const SEATS = [
  { value: 'minimal', label: 'Minimal' },
  { value: 'pill', label: 'Pill' },
];

/** With a dialog that opens above it. */
export function Scene() {
  // Held outside the drawer, so the choice outlives its closing.
  const [seats, setSeats] = useState('pill');
  return (
    <Opener name="Drawer">
      {state => (
        <Drawer {...state} title="Table Settings">
          <div className="space-y-4">
            <Select label="Seats" value={seats} onChange={setSeats} options={SEATS} />
            <Asked name="Confirm above" ask={askToDelete} />
          </div>
        </Drawer>
      )}
    </Opener>
  );
}
