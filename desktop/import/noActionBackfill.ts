/*
 * Adds the missing facts about players without a decision to hands classified earlier, then
 * rebuilds those players. Hands are read in steps that go on from the last id seen, and the facts
 * of a step are inserted before the next one is fetched. The mark of completion is written last,
 * so a run that is cut off or throws starts again from the first hand.
 */
import { classifyHand } from '../../classification/classifyHand';
import type { NoActionFact } from '../../classification/facts';
import type { HandRecord } from '../../handHistory/handRecord';
import type { HandWithoutNoActionFacts } from '../analytics/queries/factRepairs';
import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';
import type { MainProcess } from './mainProcess';
import { pause } from './pacing';
import { rebuildPlayers } from './rebuildPlayers';

/**
 * Any other stored version makes the whole pass run again.
 */
const DONE = { key: 'no_action_facts_built', version: 'v1' };
const HANDS_PER_STEP = 500;

/** Earlier versions kept nothing of a player without a decision. Finds such players in the classified hands. */
export async function backfillNoActionFacts(database: DatabaseService, vov: VovService, main: MainProcess) {
  if (database.getPreference(DONE.key) === DONE.version) return;
  const startedMs = performance.now();
  let [candidates, rows] = [0, 0];
  let step = vov.findHandsWithoutNoActionFacts(0, HANDS_PER_STEP);
  // Only a null lastId ends the loop: a step whose hands yield no facts must not stop it.
  while (step.lastId !== null) {
    const facts = step.hands.flatMap(findNoActionFacts);
    vov.insertNoActionFacts(facts);
    candidates += step.hands.length;
    rows += facts.length;
    await pause(main.isInteractive());
    step = vov.findHandsWithoutNoActionFacts(step.lastId, HANDS_PER_STEP);
  }
  // Not only those found just now: an earlier run may have been cut off.
  const players = vov.getActorsWithoutDecision();
  await rebuildPlayers(vov, players, main);
  database.setPreference(DONE.key, DONE.version);
  const ms = Math.round(performance.now() - startedMs);
  console.info(
    `[NoActionBackfill] ${rows} no-decision rows from ${candidates} candidate hands, ${players.length} players rebuilt in ${ms}ms`,
  );
}

/** None for a hand that can't be read. */
function findNoActionFacts({ id, session_id, raw_data, hasOnlyHero }: HandWithoutNoActionFacts): NoActionFact[] {
  // A failure in parsing or classifying costs just this hand, which still counts as a candidate.
  try {
    const parsed: HandRecord = JSON.parse(raw_data);
    const { heroSeatIndex } = parsed.info;
    const othersActed = parsed.actionScript.some(entry => !entry.isNewStreet && entry.playerIndex !== heroSeatIndex);
    // If hasOnlyHero is 1 but the script holds no action except the hero's, heroOnly stays false.
    const heroOnly = hasOnlyHero === 1 && othersActed;
    return classifyHand({ parsed, handDbId: id, sessionId: session_id }, Date.now(), { heroOnly }).noActionFacts;
  } catch (error) {
    console.warn(`[NoActionBackfill] Hand ${id} can't be read (non-fatal):`, error);
    return [];
  }
}
