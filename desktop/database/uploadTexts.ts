import { extractVillainInfo, type Villain } from '../../handHistory/villains';
import type { prepareHands } from './queries/hands';

/** Some hands of a session or sitting as the service takes them. */
export type UploadPart = {
  /** What the room wrote, with an empty line between two hands. */
  text: string;
  /** How many hands have a text. */
  usedHands: number;
  villains: Villain[];
};

/** Puts the hands of an upload together again, some at a time, so that nobody waits behind a long night. */
export const createUploadTexts = ({ getRawRecords }: Pick<ReturnType<typeof prepareHands>, 'getRawRecords'>) => ({
  /** In the given order. */
  readUploadPart(handIds: number[]): UploadPart {
    const records = getRawRecords(handIds).map(readRecord);
    const texts = records.flatMap(record => handSourceText(record) ?? []);
    // The last position of each counts.
    const villains = new Map(records.flatMap(villainsOf).map(villain => [villain.name, villain]));
    return { text: texts.join('\n\n'), usedHands: texts.length, villains: [...villains.values()] };
  },
});

/** The record of a hand, or null when it is damaged. Old versions kept the room's text in other places. */
export function readRecord(rawData: string) {
  try {
    const record = JSON.parse(rawData);
    return record && typeof record === 'object' ? record : null;
  } catch {
    return null;
  }
}

/** What the room wrote. Null for a hand that has lost it. */
export function handSourceText(record: ReturnType<typeof readRecord>): string | null {
  const text = record?.raw?.original ?? record?.original ?? record?.text;
  return (typeof text === 'string' && text.trim()) || null;
}

export function villainsOf(record: ReturnType<typeof readRecord>): Villain[] {
  try {
    return record ? extractVillainInfo(record) : [];
  } catch (error) {
    console.warn('[AnalysisService] extractVillainInfo: failed to parse raw_data', error);
    return [];
  }
}
