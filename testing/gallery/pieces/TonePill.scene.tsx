/*
 * Shows a pill for each of six tones, with the tone's name as its text.
 */
import { TonePill } from '../../../interface/pieces/TonePill';

const TONES = ['street', 'confirmed', 'recent', 'inkStreet', 'inkConfirmed', 'paper'] as const;

export const Scene = () => (
  <div className="flex flex-wrap gap-2">
    {TONES.map(tone => (
      <TonePill key={tone} tone={tone}>
        {tone}
      </TonePill>
    ))}
  </div>
);
