import { setImmediate } from 'node:timers/promises';
import type { LocalIntelMeta, LocalIntelOptions, LocalIntelReport } from '../../bridge/requests';
import { buildAGameDrift, type StyleBaseline } from '../../insights/sessions/night/aGameDrift';
import { summarizeAllIns } from '../../insights/sessions/night/allInActivity';
import { computeHandAllInEv, summarizeAllInEv } from '../../insights/sessions/night/allInEv';
import { readRiverBet, summarizeBluffs } from '../../insights/sessions/night/bluffSuccess';
import { LONG_FOLD_RUN, readCardDead, readCardDeadChapter } from '../../insights/sessions/night/cardDead';
import { countConfrontations } from '../../insights/sessions/night/confrontations';
import {
  buildDecisionQuality,
  type ScoredHand,
  withoutTiltWindow,
} from '../../insights/sessions/night/decisionQuality';
import { type NightHand, splitHeroCards, sumOf } from '../../insights/sessions/night/nightHands';
import { describeOpponent } from '../../insights/sessions/night/opponents';
import { findPivotalPots } from '../../insights/sessions/night/pivotalPots';
import { buildSessionArc, type SessionArc } from '../../insights/sessions/night/sessionArc';
import { buildSessionStory, type FormatBucket } from '../../insights/sessions/night/sessionStory';
import { pickCollision, readCollision } from '../../insights/sessions/night/showdownCollision';
import {
  readArcShape,
  readNoStopLoss,
  readRedLine,
  readStackOffs,
  readTiltAfterLoss,
} from '../../insights/sessions/night/signals';
import { averageStyle, formatBucketOf } from '../../insights/sessions/night/styleBaseline';
import { type TextureTag, textureTagsOf } from '../../insights/sessions/night/textureTags';
import type { Connection } from '../database/connection';
import { type Excluded, type IntelSubject, prepareIntelSubjects } from './queries/intelSubjects';
import { type IntelScope, prepareNights } from './queries/nights';
import { preparePlayerStats } from './queries/playerStats';

const LEAST_HANDS = 20;
const LEAST_SCORED_HANDS = 150;
const BASELINE_DAYS = 90;
const REG_BATTLE_HANDS = 50;
/** Between two steps the process answers others. An all-in takes a millisecond or two. */
const RECORDS_PER_STEP = 25;

export const emptyLocal = (id: number): LocalIntelReport => ({
  ...{ sessionId: id, sufficient: false },
  meta: { room: null, stakes: null, handCount: 0, durationLabel: null, title: null },
  ...{ decisionQuality: null, aGameDrift: null, sessionArc: null, textureTags: [], opponents: [], pivotalPots: [] },
  story: {
    ...{ redLine: null, tiltAfterLoss: null, arcShape: null, cardDead: null, stackOff: null },
    narrative: { beats: [], quiet: true },
  },
  tableCount: null,
});

/** What a report is about, and how it is compared. */
type Night = {
  subject: IntelSubject;
  scope: IntelScope;
  excluded: Excluded;
  bucket: FormatBucket;
  tableCount: number | null;
};

/** How one session or sitting went. */
export function createLocalIntel(db: Connection) {
  const subjects = prepareIntelSubjects(db);
  const nights = prepareNights(db);
  const { getPlayerStatsBatch } = preparePlayerStats(db);

  function findNight(id: number, isSitting: boolean): Night | null {
    if (isSitting) {
      const sitting = subjects.findSitting(id);
      if (!sitting) return null;
      const tableCount = sitting.table_count || null;
      const title = tableCount !== null && tableCount > 1 ? `${tableCount} tables` : null;
      return {
        subject: { ...sitting, title, game_type: 'cash', sitting_id: id, is_collection: 0 },
        scope: { sittingId: id },
        excluded: { sessionId: null, sittingId: id },
        ...{ bucket: 'cash', tableCount },
      };
    }
    const subject = subjects.findSession(id);
    if (!subject) return null;
    return {
      subject,
      scope: { sessionId: id },
      excluded: { sessionId: id, sittingId: null },
      bucket: formatBucketOf(subject.game_type),
      tableCount: subjects.resolveTableCount(subject.sitting_id),
    };
  }

  /** The hero's usual style in this format. */
  function query90DayBaseline({ excluded, bucket }: Night): StyleBaseline | null {
    const since = startOfBaseline();
    const ofSittings =
      excluded.sittingId === null ? null : averageStyle(subjects.getSittingStyles(excluded.sittingId, since));
    return ofSittings ?? averageStyle(subjects.getSessionStyles(excluded, bucket, since));
  }

  function queryDecisionBaseline({ excluded, bucket }: Night) {
    const scores = subjects.getMeanScore(excluded, bucket, startOfBaseline());
    return scores && scores.hands >= LEAST_SCORED_HANDS ? scores : null;
  }

  /** What only the records of the hands tell. Those of the others are not read: a long session has a hundred megabytes. */
  async function readStories(stored: StoredNight, hands: NightHand[]) {
    const allIns = new Set(stored.allIns.map(({ handId }) => handId));
    const riverBets = new Set(stored.riverBets);
    const isShown = ({ isShowdown, heroCards }: NightHand) => isShowdown && heroCards.length === 2;
    const telling = hands.filter(hand => allIns.has(hand.handId) || riverBets.has(hand.handId) || isShown(hand));

    const [evs, collisions, bets] = [[], [], []] as [
      NonNullable<ReturnType<typeof computeHandAllInEv>>[],
      NonNullable<ReturnType<typeof readCollision>>[],
      NonNullable<ReturnType<typeof readRiverBet>>[],
    ];
    for (let start = 0; start < telling.length; start += RECORDS_PER_STEP) {
      const step = telling.slice(start, start + RECORDS_PER_STEP);
      const records = nights.readRecords(step.map(({ handId }) => handId));
      for (const hand of step) {
        const { handId, bb } = hand;
        const record = records.get(handId) ?? '';
        if (allIns.has(handId)) evs.push(...listOf(computeHandAllInEv(handId, record)));
        if (isShown(hand)) collisions.push(...listOf(readCollision(handId, bb, record)));
        if (riverBets.has(handId)) bets.push(...listOf(readRiverBet(handId, record)));
      }
      await setImmediate();
    }
    return { allInEv: summarizeAllInEv(evs), collision: pickCollision(collisions), bluff: summarizeBluffs(bets) };
  }

  async function queryLocalSignals(night: Night, stored: StoredNight, hands: NightHand[], arc: SessionArc | null) {
    const { bucket, tableCount, subject } = night;
    const collection = subject.is_collection === 1;
    const cardDead = collection ? null : readCardDead(hands);
    const arcShape =
      arc && !collection ? readArcShape(arc.peakBb, arc.troughBb, arc.points.at(-1)?.cumulativeBb ?? 0) : null;
    const tiltAfterLoss = collection ? null : readTiltAfterLoss(hands);
    const stories = await readStories(stored, hands);
    const results = new Map(hands.map(({ handId, bb }) => [handId, bb]));
    const resultOf = (handId: number) => results.get(handId) ?? 0;

    return {
      ...{ redLine: readRedLine(hands), tiltAfterLoss, arcShape, cardDead, stackOff: readStackOffs(hands) },
      narrative: buildSessionStory({
        ...{ ...stories, hands, arcShape, tiltAfterLoss, bucket, tableCount, collection, seed: subject.id },
        netBb: sumOf(hands, ({ bb }) => bb),
        cardDead: cardDead && {
          ...cardDead,
          chapter: cardDead.fired ? readCardDeadChapter(hands, LONG_FOLD_RUN) : null,
        },
        allIn: bucket === 'cash' ? summarizeAllIns(stored.allIns, resultOf, stories.allInEv) : null,
      }),
    };
  }

  function querySessionOpponents({ opponents, preflopDecisions }: StoredNight, hands: NightHand[]) {
    const confrontations = countConfrontations(preflopDecisions);
    const results = new Map(hands.map(({ handId, bb }) => [handId, bb]));
    const stats = getPlayerStatsBatch(opponents.map(({ name }) => name)).sort((a, b) => b.total_hands - a.total_hands);
    return opponents.map(({ name, hands, handIds }) =>
      describeOpponent({
        ...{ name, hands },
        netBb: sumOf(JSON.parse(handIds) as number[], handId => results.get(handId) ?? 0),
        // Of his rows in several rooms the one with most hands.
        stats: stats.find(row => row.player_name === name) ?? null,
        confrontations: confrontations.get(name) ?? null,
      }),
    );
  }

  return {
    async getLocalIntel(id: number, options?: LocalIntelOptions): Promise<LocalIntelReport> {
      const night = findNight(id, options?.sitting === true);
      if (!night) return emptyLocal(id);
      const { subject, scope, tableCount } = night;
      const stored = nights.readNight(scope);
      const hands = nightHandsOf(stored, 'sittingId' in scope);
      const styleBaseline = query90DayBaseline(night);
      const quality = buildDecisionQuality(scoredHandsOf(stored, hands, 'sittingId' in scope));
      const decisionQuality = subject.is_collection ? withoutTiltWindow(quality) : quality;
      const handCount = subject.hand_count ?? 0;
      const aGameDrift = buildAGameDrift(subject, styleBaseline, {
        ...{ decisionQuality, handCount, decisionBaseline: queryDecisionBaseline(night) },
      });
      const sessionArc = buildSessionArc(hands);
      const opponents = querySessionOpponents(stored, hands);
      const texture = textureTagsOf({
        tiltSignature: aGameDrift.tiltSignature,
        peakToTrough: sessionArc ? sessionArc.peakBb - sessionArc.troughBb : 0,
        threeBetPct: subject.three_bet_pct ?? 0,
        threeBetBaseline: styleBaseline?.threeBet ?? null,
        regBattle: opponents.some(opponent => opponent.hands >= REG_BATTLE_HANDS),
        tableCount,
      });
      return {
        ...{ sessionId: id, sufficient: handCount >= LEAST_HANDS, meta: buildMeta(subject) },
        ...{ decisionQuality, aGameDrift, sessionArc, opponents, tableCount },
        textureTags: [...texture, ...behavioralTagsOf(night, hands)],
        pivotalPots: findPivotalPots(hands),
        story: await queryLocalSignals(night, stored, hands, sessionArc),
      };
    },
  };
}

type StoredNight = ReturnType<ReturnType<typeof prepareNights>['readNight']>;

const listOf = <Item>(item: Item | null): Item[] => (item === null ? [] : [item]);

/** Not spread: with twenty thousand hands that alone would take a fifth of a second. */
function nightHandsOf({ hands, analyses }: StoredNight, isSitting: boolean): NightHand[] {
  const analysisOf = new Map(analyses.map(analysis => [analysis.handId, analysis]));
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
  return hands
    .filter(({ score }) => score !== null)
    .map(({ handId, index, indexInSession, timestamp, heroCards, score }, place) => ({
      ...{ handId, indexInSession: isSitting ? place : indexInSession, timestamp, heroCards, score: score! },
      resultBb: stored.hands[index]!.resultBb,
      mistakes: analysisOf.get(handId)!.mistakes,
      snapshots: analysisOf.get(handId)!.snapshots,
    }));
}

function behavioralTagsOf({ bucket, subject }: Night, hands: NightHand[]): TextureTag[] {
  const { fired, depthBb, handsStuck } = readNoStopLoss(hands);
  if (!fired || bucket !== 'cash' || subject.is_collection) return [];
  return [{ id: 'no-stop-loss', label: `Stuck ${depthBb}bb+ for ${handsStuck} hands`, dotColor: '#E74C3C' }];
}

function buildMeta(subject: IntelSubject): LocalIntelMeta {
  const { room, stakes, hand_count, title, session_start, session_end, active_ms } = subject;
  const spanMs = Date.parse(session_end ?? '') - Date.parse(session_start ?? '');
  const minutes = Math.floor((active_ms ?? spanMs) / 60_000);
  return { room, stakes, handCount: hand_count ?? 0, durationLabel: durationOf(active_ms ?? spanMs, minutes), title };
}

function durationOf(ms: number, minutes: number): string | null {
  if (!(ms > 0)) return null;
  return minutes >= 60 ? `${Math.floor(minutes / 60)}h ${minutes % 60}m` : `${minutes}m`;
}

function startOfBaseline(): string {
  const start = new Date();
  start.setDate(start.getDate() - BASELINE_DAYS);
  return start.toISOString();
}
