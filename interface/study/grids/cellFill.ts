import { useState } from 'react';
import { readLocal, writeLocal } from '../../kit/localStore';

const KEY = 'ov_range_fill';

/** Whether each cell is filled by how much of its hand gets there, or to the top. */
export function useRangeFillPreference() {
  const [fillsByReach, setFillsByReach] = useState(() => readLocal(KEY) !== 'full');
  const change = (value: boolean) => {
    setFillsByReach(value);
    writeLocal(KEY, value ? 'reach' : 'full');
  };
  return [fillsByReach, change] as const;
}

/** The height of a cell's bar. The hand that most of gets there fills its cell, and a trace of another can be seen. */
export function reachFill(reach: number, largest: number, fillsByReach: boolean): number {
  return fillsByReach ? Math.min(1, Math.max(0.08, reach / Math.max(1e-6, largest))) : 1;
}
