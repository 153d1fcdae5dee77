/*
 * Builds the report about one session or sitting. The stored rows are shaped into a list of
 * NightHand, from which decision quality, drift, arc, opponents and pivotal pots are derived.
 * After the other queries the full records of the telling hands are read, in small steps that
 * yield to other work, for the luck in all-ins, a showdown collision and river bets. These
 * findings and the arc flow into the story and its tags. An unknown id gives an empty report of
 * the same shape.
 */
import { setImmediate } from 'node:timers/promises';
import type { LocalIntelOptions, LocalIntelReport, StyleMeasure } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';
import { buildAGameDrift, type StyleDecisions } from '../../insights/sessions/night/aGameDrift';
import { computeHandAllInEv, type HandAllInEv, summarizeAllInEv } from '../../insights/sessions/night/allInEv';
import { type RiverBet, readRiverBet, summarizeBluffs } from '../../insights/sessions/night/bluffSuccess';
import { countConfrontations } from '../../insights/sessions/night/confrontations';
import { buildDecisionQuality, type ScoredHand } from '../../insights/sessions/night/decisionQuality';
import { type RecordedFacts, readLocalSignals } from '../../insights/sessions/night/localSignals';
import { type NightHand, splitHeroCards } from '../../insights/sessions/night/nightHands';
import { describeOpponent } from '../../insights/sessions/night/opponents';
import { findPivotalPots } from '../../insights/sessions/night/pivotalPots';
import { buildSessionArc } from '../../insights/sessions/night/sessionArc';
import { pickCollision, type RankedCollision, readCollision } from '../../insights/sessions/night/showdownCollision';
import { textureTagsOf } from '../../insights/sessions/night/textureTags';
import type { Connection } from '../database/connection';
import { buildMeta, createIntelSubjects } from './intelSubjects';
import { prepareNights, type StoredNight } from './queries/nights';
import { preparePlayerStats } from './queries/playerStats';

/**
 * Compared with the hands played, so hands merely watched do not help to reach it.
 */
const LEAST_HANDS = 20;
/** Between two steps the process answers others. An all-in takes half a millisecond. */
const RECORDS_PER_STEP = 25;

export const emptyLocal = (id: number): LocalIntelReport => ({
  sessionId: id,
  sufficient: false,
  meta: { room: null, stakes: null, handCount: 0, durationLabel: null, title: null },
  decisionQuality: null,
  aGameDrift: null,
  sessionArc: null,
  textureTags: [],
  opponents: [],
  pivotalPots: [],
  story: {
    redLine: null,
    tiltAfterLoss: null,
    arcShape: null,
    cardDead: null,
    stackOff: null,
    narrative: { beats: [], quiet: true },
  },
  tableCount: null,
  measure: null,
});

/** How one session or sitting went. */
export function createLocalIntel(db: Connection) {
  const subjects = createIntelSubjects(db);
  const nights = prepareNights(db);
  const { getVillainProfileSummary } = preparePlayerStats(db);

  /** A record is read only where it can matter: those of a long session are a hundred megabytes. */
  async function readRecordedFacts(stored: StoredNight, hands: NightHand[]): Promise<RecordedFacts> {
    const allIns = new Set(stored.allIns.map(({ handId }) => handId));
    const riverBets = new Set(stored.riverBets);
    const isShown = ({ isShowdown, heroCards }: NightHand) => isShowdown && heroCards.length === 2;
    // A hand can be telling for several reasons at once; its record is then read once and given to
    // each reader concerned.
    const telling = hands.filter(hand => allIns.has(hand.handId) || riverBets.has(hand.handId) || isShown(hand));

    const evs: (HandAllInEv | null)[] = [];
    const collisions: (RankedCollision | null)[] = [];
    const bets: (RiverBet | null)[] = [];
    // 60 hands make steps of 25, 25 and 10. The records of a step go out of scope before the next
    // are read, so they need not be in memory together.
    for (let start = 0; start < telling.length; start += RECORDS_PER_STEP) {
      const step = telling.slice(start, start + RECORDS_PER_STEP);
      const records = nights.readRecords(step.map(({ handId }) => handId));
      for (const hand of step) {
        const record = records.get(hand.handId) ?? ''; // deleted meanwhile
        if (allIns.has(hand.handId)) evs.push(computeHandAllInEv(hand.handId, record));
        if (isShown(hand)) collisions.push(readCollision(hand.handId, hand.bb, record));
        if (riverBets.has(hand.handId)) bets.push(readRiverBet(hand.handId, record));
      }
      // Gives the event loop a turn after each step. The database can change in that pause, which
      // is why a hand listed before may have no record in a later step.
      await setImmediate();
    }
    return {
      allInEv: summarizeAllInEv(evs.filter(ev => ev !== null)),
      collision: pickCollision(collisions.filter(collision => collision !== null)),
      bluff: summarizeBluffs(bets.filter(bet => bet !== null)),
    };
  }

  function describeOpponents({ opponents, preflopDecisions }: StoredNight, played: NightHand[]) {
    const confrontations = countConfrontations(preflopDecisions);
    // The results are the hero's, so netBb is what he won or lost in the hands of playedIds.
    // Someone with 30 hands at the table but an empty playedIds comes out at 0.
    const results = new Map(played.map(({ handId, bb }) => [handId, bb]));
    return opponents.map(({ name, hands, playedIds }) =>
      describeOpponent({
        name,
        hands,
        netBb: sumOf(playedIds, handId => results.get(handId) ?? 0),
        stats: getVillainProfileSummary(name),
        confrontations: confrontations.get(name) ?? null,
      }),
    );
  }

  return {
    async getLocalIntel(id: number, options?: LocalIntelOptions): Promise<LocalIntelReport> {
      // Without options, or with sitting left out, the id is that of a session. A sitting can have
      // the same number, so the caller has to say which is meant.
      const night = subjects.findNight(id, options?.sitting === true);
      if (!night) return emptyLocal(id);
      const { subject, scope } = night;
      const context = { ...night.context, isRunning: options?.isRunning === true };
      const isSitting = 'sittingId' in scope;
      const stored = nights.readNight(scope);
      const hands = nightHandsOf(stored, isSitting);
      // With 30 hands of which 10 were watched, 20 remain, just enough for sufficient.
      const playedHands = (subject.hand_count ?? 0) - subject.watched_count;

      const decisionQuality = buildDecisionQuality(scoredHandsOf(stored, hands, isSitting), context.collection);
      const decisions = styleDecisions(stored, hands);
      const measure = measureOf(stored);
      // Without a measure there is no number of players to match, so no baseline is sought.
      const styleBaseline = measure && subjects.query90DayBaseline(night, measure.players);
      const decisionBaseline = subjects.queryDecisionBaseline(night);
      const known = { decisionQuality, decisionBaseline, handCount: playedHands, decisions };
      const aGameDrift = buildAGameDrift(subject, styleBaseline, known);
      const sessionArc = buildSessionArc(hands);
      const opponents = describeOpponents(stored, hands);
      // What comes before this line runs in one stretch, with no pause in which this process could
      // do other work. A new query that has to agree with stored belongs above it.
      const recorded = await readRecordedFacts(stored, hands);
      // Needs both the arc and the recorded facts, so it follows them. Its tags are placed behind
      // the texture tags in the report.
      const { story, behavioralTags } = readLocalSignals(hands, sessionArc, recorded, stored.allIns, context);
      const textureTags = textureTagsOf({
        tiltSignature: aGameDrift.tiltSignature,
        // The big blinds of a tournament have no sum.
        peakToTrough: context.bucket === 'cash' && sessionArc ? sessionArc.peakBb - sessionArc.troughBb : 0,
        threeBetPct: subject.three_bet_pct ?? 0,
        threeBetBaseline: styleBaseline?.threeBet ?? null,
        opponents,
        tableCount: context.tableCount,
      });
      return {
        sessionId: id,
        sufficient: playedHands >= LEAST_HANDS,
        meta: buildMeta(subject),
        decisionQuality,
        aGameDrift,
        sessionArc,
        opponents,
        story,
        measure,
        tableCount: context.tableCount,
        textureTags: [...textureTags, ...behavioralTags],
        pivotalPots: findPivotalPots(hands),
      };
    },
  };
}

function measureOf({ tables, postflop: { betsAndRaises, calls } }: StoredNight): StyleMeasure | null {
  const { total_hands: hands, players, threeBetChances } = tables;
  if (hands === 0) return null;
  // 180 players over 30 hands are 6 on average. Without calls the factor is null, as a division by
  // zero would give Infinity or NaN.
  return { players: players / hands, threeBetChances, aggressionFactor: calls === 0 ? null : betsAndRaises / calls };
}

/** Counted from the records of the last hands, which may have no facts yet. */
function styleDecisions({ tables, postflop }: StoredNight, hands: NightHand[]): StyleDecisions {
  const played = hands.filter(({ position }) => position).length;
  // Scales a count from the hands that have facts up to those played: 40 chances in 80 counted
  // hands become 50 when 100 were played. vpip and pfr take one chance for each played hand and
  // need no scaling.
  const inAll = (count: number) => (tables.total_hands === 0 ? 0 : (count / tables.total_hands) * played);
  return {
    vpip: played,
    pfr: played,
    threeBet: inAll(tables.threeBetChances),
    aggression: inAll(postflop.decisions),
  };
}

/** Not spread: with twenty thousand hands that alone would take a fifth of a second. */
function nightHandsOf({ hands, analyses }: StoredNight, isSitting: boolean): NightHand[] {
  const analysisOf = new Map(analyses.map(analysis => [analysis.handId, analysis]));
  // The order and length of stored.hands must be kept: scoredHandsOf uses index to get back to the
  // stored row.
  return hands.map((hand, index) => {
    const analysis = analysisOf.get(hand.handId);
    return {
      index,
      indexInSession: isSitting ? index : (hand.indexInSession ?? index),
      handId: hand.handId,
      timestamp: hand.timestamp,
      bb: hand.resultBb ?? 0,
      isShowdown: hand.isShowdown === 1,
      isVpip: hand.isVpip === 1,
      position: hand.position,
      potType: hand.potType,
      heroCards: splitHeroCards(hand.heroCards),
      effectiveStackBb: hand.effectiveStackBb,
      headline: analysis?.headline ?? null,
      score: analysis?.score ?? null,
    };
  });
}

/** Those of a sitting are numbered anew, since its hands come from several sessions. */
function scoredHandsOf(stored: StoredNight, hands: NightHand[], isSitting: boolean): ScoredHand[] {
  const analysisOf = new Map(stored.analyses.map(analysis => [analysis.handId, analysis]));
  // A score comes only from an analysis, so past this filter the lookups in analysisOf cannot
  // miss. place counts the hands that are left: two analysed hands of a sitting get 0 and 1,
  // whatever their indexes were. resultBb is taken from the stored row because an absent result is
  // still null there, whereas bb has turned it into 0.
  return hands
    .filter(({ score }) => score !== null)
    .map(({ handId, index, indexInSession, timestamp, heroCards, score }, place) => ({
      handId,
      indexInSession: isSitting ? place : indexInSession,
      timestamp,
      heroCards,
      score: score!,
      resultBb: stored.hands[index]!.resultBb,
      mistakes: analysisOf.get(handId)!.mistakes,
      snapshots: analysisOf.get(handId)!.snapshots,
      decisions: analysisOf.get(handId)!.decisions ?? 1,
    }));
}
