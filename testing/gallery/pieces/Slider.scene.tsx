/*
 * Shows a slider whose format turns 0.5 into 50%.
 */
import { useState } from 'react';
import { Slider } from '../../../interface/pieces/Slider';

export function Scene() {
  const [volume, setVolume] = useState(0.5);
  return <Slider label="Volume" value={volume} onChange={setVolume} format={value => `${Math.round(value * 100)}%`} />;
}
