/*
 * Draws the answer buttons of a drill in several situations, and below them the last answer picked
 * in any of them.
 */
import { useState } from 'react';
import { DrillActionButtons } from '../../../interface/drillSpots';

/**
 * The name is only a heading and key; the rest is spread onto the buttons as props. Pot, bet and
 * stack are each left out somewhere.
 */
const SITUATIONS = [
  { name: 'after a check', actions: ['bet 30', 'check'], potBB: 6 },
  { name: 'against a bet', actions: ['raise 120', 'call', 'fold'], potBB: 10, facingBetBB: 4 },
  { name: 'against an all-in', actions: ['call', 'fold'], facingBetBB: 90 },
  { name: 'all-in alone', actions: ['all-in'], stackBB: 12 },
  { name: 'while the next spot comes', actions: ['bet 30', 'check'], potBB: 6, disabled: true },
];

export const room = 'width';

export const Scene = () => {
  const [answer, setAnswer] = useState('');
  return (
    <div className="space-y-6">
      {SITUATIONS.map(({ name, ...situation }) => (
        <div key={name}>
          <p className="type-small mb-2 text-text-2">{name}</p>
          <DrillActionButtons {...situation} onSelect={setAnswer} />
        </div>
      ))}
      <output aria-label="Answer">{answer}</output>
    </div>
  );
};
