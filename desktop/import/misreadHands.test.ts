/*
 * Writes a generated session with one falsified amount to a temporary folder and runs it through
 * the real importer on an in-memory database, to show that a misread hand is still counted and
 * only warned about.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from '../database/databaseService';
import { createImporter } from './importer';

vi.spyOn(console, 'info').mockReturnValue();
const warn = vi.spyOn(console, 'warn').mockReturnValue();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-misread-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('a hand whose winner gets more than the others lose is stored, and the log names its file', async () => {
  const { text, hands } = generateSession({ seed: 1, hands: 40 });
  // Without the g flag only the first amount collected is doubled, say 3.5 to 7, so a single hand
  // gets a surplus.
  const doubled = text.replace(/(?<= collected \$)[\d.]+(?= from )/, amount => String(Number(amount) * 2));
  const path = join(folder, 'doubled.txt');
  writeFileSync(path, doubled);
  const database = createDatabaseService(':memory:');
  database.initialize();
  const needs = { emit: vi.fn(), isInteractive: () => false, enqueueVovClassification: vi.fn(), completeHand: vi.fn() };
  const importer = createImporter(database, needs);
  expect(await importer.importFile(path, 'stars')).toMatchObject({ handCount: 40 });
  const lines = warn.mock.calls.flat().filter(line => line.includes('misread'));
  // A list of one also proves that the other 39 hands raise no such warning.
  expect(lines).toEqual([expect.stringMatching(new RegExp(`Hand ${hands[0]!.id}\\d* was misread.*${path}$`))]);
});
