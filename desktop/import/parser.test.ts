/*
 * Checks the parser service with generated hands, both as a text and as a file in a temporary
 * folder. The console is silenced, since the service logs each call and each failure.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { createEmptyStats } from '../../handHistory/sessionStats';
import { generateSession } from '../../testing/hands/sessions';
import { getParserService } from './parser';

const folder = mkdtempSync(join(tmpdir(), 'parser-'));
beforeAll(() => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterAll(() => {
  rmSync(folder, { recursive: true });
  vi.restoreAllMocks();
});

test('a file answers as its text does, in whatever encoding it is', async () => {
  const { text } = generateSession({ seed: 1, hands: 20, room: 'ggpoker' });
  const path = join(folder, 'hands.txt');
  // UTF-16 with a byte order mark, neither of which may show in the result: it has to equal that
  // of the plain string.
  writeFileSync(path, Buffer.from(`\uFEFF${text}`, 'utf16le'));

  const parser = getParserService();
  const result = await parser.parseFile(path);
  expect(result).toEqual(parser.parseContent(text));
  expect(result).toMatchObject({ handCount: 20, room: 'ggpoker', gameType: 'cashgame' });
  expect(result).not.toHaveProperty('errors');
});

test('a text without hands is an answer, a missing file an error', async () => {
  // The whole object is compared, so a field added to the result has to be added here too.
  expect(getParserService().parseContent('milk, eggs')).toEqual({
    hands: [],
    handCount: 0,
    room: 'unknown',
    gameType: 'unknown',
    vpipHands: 0,
    pfrHands: 0,
    sessionStats: createEmptyStats(),
    errors: ['No valid hands found in content'],
  });
  // The prefix comes from `parseFile`, the rest from the error of `readFile`.
  await expect(getParserService().parseFile(join(folder, 'gone.txt'))).rejects.toThrow('Failed to read file: ENOENT');
});
