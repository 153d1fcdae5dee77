import { sumOf } from '../../figures/sums';
import { copyText } from '../copy/copy';
import { lineRungs, mergeByWord } from './lineRungs';
import type { ToldLine } from './villainLine';

/** "his flop check means the hands that beat you already bet, so". Null where his line says nothing of the kind. */
export function valueCheckPremise(line: ToldLine | undefined): string | null {
  const rungs = lineRungs((line?.classes ?? []).filter(one => one.ladder.length > 0));
  const [most] = rungs.sort((a, b) => b.info - a.info);
  if (most?.noun !== 'check' && most?.noun !== 'call') return null;
  const absent = mergeByWord(most.wouldnt, 'mass').filter(({ isThreat }) => isThreat);
  if (sumOf(absent, ({ mass }) => mass) < 0.02) return null;
  return copyText(`read.line_filter.premise.value_${most.noun}`, { street: most.street });
}
