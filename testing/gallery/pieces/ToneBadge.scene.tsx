/*
 * Shows each tone twice, first with a tooltip and then small.
 */
import { ToneBadge } from '../../../interface/pieces/ToneBadge';

/**
 * The literal types let each word pass as a tone, where plain strings would be too wide.
 */
const TONES = ['neutral', 'plain', 'max', 'hero', 'warning'] as const;

export const Scene = () => (
  <div className="flex flex-wrap gap-2">
    {TONES.map(tone => (
      <ToneBadge key={tone} tone={tone} tooltip={{ title: tone, body: 'What this word means for the hand.' }}>
        {tone}
      </ToneBadge>
    ))}
    {TONES.map(tone => (
      <ToneBadge key={tone} tone={tone} size="sm">
        3-bet
      </ToneBadge>
    ))}
  </div>
);
