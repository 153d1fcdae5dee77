import { toWhole } from '../figures/rounding';
import type { HandRecord } from '../handHistory/handRecord';
import { walkActionScript } from './decisionWalker';
import type { HandFact, NoActionFact, SpotFact } from './facts';
import { buildHandFact } from './handFact';
import {
  ANONYMOUS_ROOM_IDS,
  buildHeroVillainStatsDeltas,
  buildPlayerStatsDeltas,
  type HeroVillainStatsDelta,
  type PlayerStatsDelta,
} from './playerStats';

/** A stored hand: its record, its own row and its session's. */
export type HandToClassify = { parsed: HandRecord; handDbId: number; sessionId: number };

export type ClassificationResult = {
  handFact: HandFact;
  /** In the order of the decisions. */
  spotFacts: SpotFact[];
  noActionFacts: NoActionFact[];
  playerStatsDeltas: PlayerStatsDelta[];
  heroVillainStatsDeltas: HeroVillainStatsDelta[];
};

/**
 * Everything that the statistics know about a hand. The time counts for a hand without one of its own. With `heroOnly`
 * only the hero gets facts, when there is a hero.
 */
export function classifyHand(
  { parsed, handDbId, sessionId }: HandToClassify,
  nowMs: number,
  { heroOnly = false } = {},
): ClassificationResult {
  const isHeroOnly = heroOnly && parsed.info.heroSeatIndex >= 0;
  const handFact = buildHandFact(parsed, handDbId, sessionId, nowMs);
  const spotFacts = walkActionScript(parsed, handFact, isHeroOnly);
  const noActionFacts = buildNoActionFacts(parsed, handFact, spotFacts, isHeroOnly);
  const isAnonymous = ANONYMOUS_ROOM_IDS.includes(handFact.room_id);
  const hasStats = (fact: SpotFact | NoActionFact) => !isAnonymous || fact.actor_is_hero === 1;
  const countedFacts = spotFacts.filter(hasStats);
  return {
    handFact,
    spotFacts,
    noActionFacts,
    playerStatsDeltas: buildPlayerStatsDeltas(handFact, countedFacts, noActionFacts.filter(hasStats)),
    heroVillainStatsDeltas: buildHeroVillainStatsDeltas(handFact, countedFacts),
  };
}

/** One for each name that has no decision. */
function buildNoActionFacts(
  { playerChips, info }: HandRecord,
  { hand_id, session_id, ts }: HandFact,
  spotFacts: SpotFact[],
  heroOnly: boolean,
): NoActionFact[] {
  const names = new Set(spotFacts.map(fact => fact.actor_name));
  const facts: NoActionFact[] = [];
  for (const [index, { name, winLossBB }] of playerChips.entries()) {
    const isHero = index === info.heroSeatIndex;
    if (name === '' || names.has(name) || (heroOnly && !isHero)) continue;
    names.add(name);
    const result_bb_x100 = toWhole(winLossBB * 100);
    facts.push({ hand_id, session_id, ts, actor_name: name, actor_is_hero: Number(isHero), result_bb_x100 });
  }
  return facts;
}
