/*
 * Shows tabs with and without a count. The chosen value is held here and starts at hands.
 */
import { useState } from 'react';
import { Tabs } from '../../../interface/pieces/Tabs';

const TABS = [
  { value: 'overview', label: 'Overview' },
  { value: 'hands', label: 'Hands', count: 12408 },
  { value: 'players', label: 'Players', count: 31 },
];

export function Scene() {
  const [tab, setTab] = useState('hands');
  return <Tabs label="Session" value={tab} onChange={setTab} tabs={TABS} />;
}
