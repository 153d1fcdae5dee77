/**
 * What the `*.bench.ts` files share. `npm run bench` runs each of them as a program of its own; each prints one line for a
 * measurement, beside a floor that was measured in the same run, since absolute figures differ from machine to machine.
 */
export function reportBench(name: string, line: { value: number; floor: number; unit: string; floorName: string }) {
  const ratio = (line.value / line.floor).toFixed(2);
  console.log(`${name}: ${shown(line.value)} ${line.unit}, ratio ${ratio} to ${line.floorName} (${shown(line.floor)})`);
}

/** The best of a few runs: the one that other programs disturbed least. */
export function fastestMs(run: () => void, runs = 5): number {
  const times = Array.from({ length: runs }, () => {
    const startedMs = performance.now();
    run();
    return performance.now() - startedMs;
  });
  return Math.min(...times);
}

const shown = (value: number) => value.toLocaleString('en', { maximumSignificantDigits: 3 });
