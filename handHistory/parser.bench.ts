/*
 * Measures how fast `parseHands` and `processHands` get through the same generated sessions, held
 * against a bare loop over the characters; the slices are made beforehand, so that generating them
 * is not timed.
 */
import { sumOf } from '../figures/sums';
import { fastestMs, reportBench } from '../testing/benchmark';
import { generateSession } from '../testing/hands/sessions';
import { parseHands } from './parser';
import { processHands } from './processHands';

// The importer reads a file in slices and stores each before it reads the next.
const HANDS_IN_SLICE = 100;
const slices = Array.from({ length: 200 }, (_, seed) => generateSession({ seed, hands: HANDS_IN_SLICE }).text);
const hands = slices.length * HANDS_IN_SLICE;
const megabytes = sumOf(slices, slice => slice.length) / 1e6;

/**
 * Must be set before the first `report`, which reads it. The sum also has to pass the check in
 * `msForAllSlices`, and character codes soon add up to more than 100.
 */
const onePassMs = msForAllSlices(slice => {
  let sum = 0;
  for (let at = 0; at < slice.length; at++) sum += slice.charCodeAt(at);
  return sum;
});

report('parseHands', slice => parseHands(slice).parsedHands.length);
report('processHands', slice => processHands(slice).length);

function report(name: string, readSlice: (slice: string) => number) {
  const seconds = msForAllSlices(readSlice) / 1000;
  const floorSeconds = onePassMs / 1000;
  const floorName = 'one plain pass over the text';
  reportBench(name, { value: hands / seconds, floor: hands / floorSeconds, unit: 'hands/s', floorName });
  reportBench(name, { value: megabytes / seconds, floor: megabytes / floorSeconds, unit: 'MB/s', floorName });
}

function msForAllSlices(readSlice: (slice: string) => number) {
  return fastestMs(() => {
    // `parseHands` skips a broken hand instead of throwing, so without this check lost hands would
    // pass for speed.
    for (const slice of slices) if (readSlice(slice) < HANDS_IN_SLICE) throw new Error('Not every hand was read');
  });
}
