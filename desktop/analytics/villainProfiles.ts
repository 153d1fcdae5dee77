/*
 * Turns stored statistics, insights and shown hands into one profile for each opponent who was met
 * often enough. buildVillainProfiles reads the statistics of all names at once, adds them up over
 * rooms, gathers the session evidence if there is a scope, and then goes through the names one
 * after another. Failing insights or evidence cost a profile only that part, while failing
 * statistics reject the whole call. Evidence has a path of its own: decisions are grouped by hand,
 * summed up, ordered by pot, and told from the raw record.
 */
import { setImmediate } from 'node:timers/promises';
import type { VillainProfile, VillainProfiles, VillainSessionEvidence } from '../../bridge/service';
import { type PlayerStatsRow, playersOverRooms } from '../../classification/playerStatsRow';
import { groupBy } from '../../figures/groupBy';
import { toOneDecimal } from '../../figures/rounding';
import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { classifyArchetype } from '../../insights/opponents/archetype';
import type { Hint } from '../../insights/opponents/hints';
import { fillTendenciesFromStats, selectTopTendencies } from '../../insights/opponents/profileTendencies';
import { readableVillainLine } from '../../insights/opponents/readableLine';
import type { Connection } from '../database/connection';
import type { createHabits } from './habits';
import { prepareFacts } from './queries/facts';
import { preparePlayerStats } from './queries/playerStats';
import { type EvidenceScope, prepareVillainEvidence, type ShownDecision } from './queries/villainEvidence';
import { findShownCards } from './showdownExamples';

const LEAST_HANDS = 20;
const MOST_TENDENCIES = 3;
/**
 * One hand more is read than told, so a record that yields no text can be replaced by the next
 * largest.
 */
const SHOWDOWNS = { read: 5, told: 4 };
const LOG = '[VillainProfileBuilder]';

/** Tells the service what we know of the opponents in the hands that it gets. */
export function createVillainProfiles(
  db: Connection,
  { getVillainInsights }: Pick<ReturnType<typeof createHabits>, 'getVillainInsights'>,
) {
  const { getPlayerStatsBatch } = preparePlayerStats(db);
  const { getHandsForClassification } = prepareFacts(db);
  const { getThreeBetCounts, getShownDecisions } = prepareVillainEvidence(db);

  /** By name. Who neither 3-bet nor showed a hand is missing. */
  function gatherVillainSessionEvidence(names: string[], scope: EvidenceScope): Map<string, VillainSessionEvidence> {
    const threeBets = getThreeBetCounts(names, scope);
    const shown = groupBy(getShownDecisions(names, scope), ({ name }) => name);
    const evidence = names.map((name): [string, VillainSessionEvidence] => {
      const showdownHands = tellShowdowns(name, shown.get(name) ?? []);
      return [name, { threeBetHeroCount: threeBets.get(name) ?? 0, showdownHands }];
    });
    return new Map(evidence.filter(([, e]) => e.threeBetHeroCount > 0 || e.showdownHands.length > 0));
  }

  /** The largest pots first. */
  function tellShowdowns(name: string, decisions: ShownDecision[]): string[] {
    // A hand can have several decisions, so they are grouped first; otherwise one long hand could
    // fill all five places. The cut comes before the records are fetched, which keeps reading and
    // parsing to five of them.
    const hands = [...groupBy(decisions, ({ handId }) => handId).values()]
      .map(summarize)
      .sort((a, b) => b.potBbX10 - a.potBbX10)
      .slice(0, SHOWDOWNS.read);
    // Looked up by id, so the order in which the rows come back does not matter and the order by
    // pot is kept.
    const texts = new Map(
      getHandsForClassification(hands.map(({ handId }) => handId)).map(({ id, raw_data }) => [id, raw_data]),
    );
    return hands.flatMap(hand => tellShowdown(name, hand, texts.get(hand.handId)) ?? []).slice(0, SHOWDOWNS.told);
  }

  async function findHints(name: string, stats: PlayerStatsRow): Promise<Hint[]> {
    let tendencies: Hint[] = [];
    try {
      // Awaited inside the try, so a rejected promise ends in the catch as well, with tendencies
      // still empty.
      tendencies = selectTopTendencies(await getVillainInsights(name));
    } catch (error) {
      const reason = error instanceof Error ? error.message : error;
      console.warn(`${LOG} ${name}: insight generation failed, falling back to tendency analyzer`, reason);
    }
    return fillTendenciesFromStats(stats, tendencies);
  }

  /** Profiles are worth sending without it. */
  function tryToGather(names: string[], scope: EvidenceScope) {
    try {
      return gatherVillainSessionEvidence(names, scope);
    } catch (error) {
      console.warn(`${LOG} No evidence of the session (non-fatal):`, error);
      // The same as without a scope: the profiles then have null for their sessionNotes.
      return null;
    }
  }

  return {
    gatherVillainSessionEvidence,

    /**
     * The profiles of the opponents whom we know well enough. Positions are by name, the room is null for all of them, and the scope
     * says which hands the profiles are made for. Others are answered between two opponents.
     */
    async buildVillainProfiles(
      names: string[],
      positions: Record<string, string>,
      roomId: number | null,
      scope: EvidenceScope | null,
    ): Promise<VillainProfiles> {
      if (names.length === 0) return {};
      console.info(`${LOG} Building profiles for ${names.length} villains: ${names.join(', ')}`);
      // Undefined in place of null asks for the rows of all rooms.
      const rows = getPlayerStatsBatch(names, roomId ?? undefined);
      console.info(`${LOG} Found stats for ${rows.length}/${names.length} villains in VOV`);
      const statsOf = playersOverRooms(rows); // as in his case file
      // A map knows just the given names. A plain object would answer for a player called
      // 'constructor' with a function.
      const positionOf = new Map(Object.entries(positions));
      const evidenceOf = scope ? tryToGather(names, scope) : null;

      const profiles: [string, VillainProfile][] = [];
      for (const name of names) {
        const stats = findKnown(name, statsOf);
        if (!stats) continue;
        const { total_hands: hands } = stats;
        console.info(`${LOG} ${name}: ${hands} hands — building profile...`);
        const [position, { archetype }] = [positionOf.get(name) ?? '', classifyArchetype(stats)];
        // The profile gets all of these hints, and the texts of the first three as its tendencies.
        const hints = await findHints(name, stats);
        profiles.push([
          name,
          {
            name,
            position,
            stats: profileStats(stats),
            archetype,
            confidence: confidenceOf(hands),
            tendencies: hints.slice(0, MOST_TENDENCIES).map(({ text }) => text),
            hints,
            sessionNotes: evidenceOf?.get(name) ?? null,
          },
        ]);
        const summary = `${hands}h → ${archetype ?? '?'} | ${hints.length} hints`;
        console.info(`${LOG} ✓ ${name} (${position || '?'}) ${summary}`);
        // Lets waiting events be handled between two players, so a long list of names does not
        // block the process throughout.
        await setImmediate();
      }
      console.info(`${LOG} Done — ${profiles.length} profiles built (${names.length - profiles.length} skipped)`);
      return Object.fromEntries(profiles);
    },
  };
}

/** Null for somebody who was hardly met. */
function findKnown(name: string, statsOf: Map<string, PlayerStatsRow>): PlayerStatsRow | null {
  const stats = statsOf.get(name);
  if (stats && stats.total_hands >= LEAST_HANDS) return stats;
  const reason = stats ? `only ${stats.total_hands} hands (min ${LEAST_HANDS})` : 'no VOV data';
  console.info(`${LOG} ${name}: ${reason}, skipping`);
  return null;
}

/**
 * From 100 to 499 hands it is moderate, below that low; findKnown has already turned away whoever
 * has fewer than 20.
 */
function confidenceOf(hands: number): VillainProfile['confidence'] {
  if (hands >= 500) return 'high';
  return hands >= 100 ? 'moderate' : 'low';
}

function profileStats(stats: PlayerStatsRow): VillainProfile['stats'] {
  // Null stays null, so a figure without a value is not taken for 0%. The vpip and pfr below
  // become 0 instead.
  const whole = (pct: number | null) => (pct === null ? null : Math.round(pct));
  const { aggression_factor } = stats;
  return {
    vpip: Math.round(stats.vpip_pct ?? 0),
    pfr: Math.round(stats.pfr_pct ?? 0),
    threeBet: whole(stats.three_bet_pct),
    foldTo3Bet: whole(stats.fold_to_3bet_pct),
    cbet: whole(stats.cbet_flop_pct),
    foldToCbet: whole(stats.fold_to_cbet_pct),
    wtsd: whole(stats.wtsd_pct),
    af: aggression_factor === null ? null : toOneDecimal(aggression_factor),
    wsd: whole(stats.wsd_pct),
    steal: whole(stats.steal_pct),
    foldToSteal: whole(stats.fold_to_steal_pct),
    hands: stats.total_hands,
  };
}

type ShownHand = Pick<ShownDecision, 'handId' | 'potBbX10' | 'resultBbX100' | 'linePrefix'>;

/** The decisions of one hand as a whole. The line is the one that led to his last street. */
function summarize(decisions: ShownDecision[]): ShownHand {
  const { handId, resultBbX100 } = decisions[0]!;
  const lastStreet = Math.max(...decisions.map(({ streetId }) => streetId));
  // The pot does not shrink from one decision to the next, so its largest value is the latest one,
  // whatever the order of the rows.
  return {
    handId,
    resultBbX100,
    potBbX10: Math.max(...decisions.map(({ potBbX10 }) => potBbX10)),
    linePrefix: decisions.find(({ streetId, linePrefix }) => streetId === lastStreet && linePrefix)?.linePrefix ?? null,
  };
}

/** Null when his cards are not known, or the record can't be read. */
function tellShowdown(name: string, hand: ShownHand, rawData: string | undefined): string | null {
  try {
    // A missing record becomes the empty text, which JSON.parse refuses, so it ends in the catch
    // like a damaged one.
    const record: HandRecord = JSON.parse(rawData ?? '');
    const { villainCards, boardCards, madeHand } = findShownCards(record, name);
    // Exactly two cards are told; a hand with fewer known cards, or with more, is left out.
    if (villainCards?.length !== 2) return null;
    const position = record.players.find(player => player.name === name)?.pos;
    const line = hand.linePrefix && readableVillainLine(hand.linePrefix);
    // A piece without a value is falsy and is filtered out below together with its brackets:
    // without board and line the text begins '[BTN] QsQc (set), '.
    const cards = [
      position && `[${seatName(position)}] `,
      villainCards.join(''),
      madeHand && ` (${madeHand})`,
      boardCards.length > 0 && ` on [${boardCards.join(' ')}]`,
      line && ` via ${line}`,
    ];
    // Pots are kept in tenths of a big blind: 595 is 59.5 and is told as 60BB.
    const outcome = `${Math.round(hand.potBbX10 / 10)}BB ${hand.resultBbX100 > 0 ? 'won' : 'lost'}`;
    return `${cards.filter(Boolean).join('')}, ${outcome}`;
  } catch {
    return null;
  }
}
