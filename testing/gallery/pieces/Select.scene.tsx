/*
 * Shows a select of four seats, whose choice is held here and starts at Right.
 */
import { useState } from 'react';
import { Select } from '../../../interface/pieces/Select';

const SEATS = ['Auto', 'Left', 'Right', 'Bottom'].map(value => ({ value, label: value }));

export function Scene() {
  const [seat, setSeat] = useState('Right');
  return <Select label="Hero position" value={seat} onChange={setSeat} options={SEATS} />;
}
