/*
 * Measures how many hands a second `classifyHand` gets through, against merely parsing the same
 * records from JSON. Records and texts are made before the timed runs, and the fixed seed keeps
 * the hands comparable between runs.
 */
import { processHands } from '../handHistory/processHands';
import { fastestMs, reportBench } from '../testing/benchmark';
import { generateSession } from '../testing/hands/sessions';
import { classifyHand } from './classifyHand';

const HANDS = 5000;
const records = processHands(generateSession({ seed: 1, hands: HANDS }).text);
const texts = records.map(record => JSON.stringify(record));

/**
 * A run must go through all the hands once: 50 ms would be 5000 / 0.05 = 100,000 hands a second.
 */
const perSecond = (run: () => void) => HANDS / (fastestMs(run) / 1000);

reportBench('classify hands', {
  value: perSecond(() => {
    for (const [index, parsed] of records.entries()) classifyHand({ parsed, handDbId: index, sessionId: 1 }, 0);
  }),
  floor: perSecond(() => {
    for (const text of texts) JSON.parse(text);
  }),
  unit: 'hands/s',
  floorName: 'reading their records',
});
