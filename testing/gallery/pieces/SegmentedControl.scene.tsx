/*
 * Shows a choice of five periods, held here. Each period's value is also its label.
 */
import { useState } from 'react';
import { SegmentedControl } from '../../../interface/pieces/SegmentedControl';

const PERIODS = ['7d', '30d', '90d', '1y', 'all'].map(value => ({ value, label: value }));

export function Scene() {
  const [period, setPeriod] = useState('30d');
  return <SegmentedControl label="Period" value={period} onChange={setPeriod} options={PERIODS} />;
}
