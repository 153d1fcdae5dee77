import type {
  DrillActAnswer,
  DrillActRequest,
  DrillPlayEvents,
  DrillPlaySession,
  DrillPlayTable,
  Refusal,
} from '../../bridge/service';
import { choiceOf, playDrilled, recordOfDrilled } from '../../drills/drilledHand';
import { betConstraintsOf, liveHandOf } from '../../drills/liveHand';
import { userChannel } from '../../drills/userChannel';
import { whisperOf } from '../../drills/whisper';
import type { Channels } from '../ground/channels';
import { type Answer, refuse } from '../ground/http';
import type { State } from '../ground/state';
import type { HandStorage } from '../hands/handStorage';
import { type HandDealer, handWishOf } from './dealing';
import type { DrillPlayStorage, StoredDrillHand, StoredDrillSession } from './drillPlayStorage';
import { type HandStudies, pendingIdOf, TABLE_ID } from './handStudies';
import type { OpponentTurns } from './opponentTurns';
import { tableOf, terminalOf } from './table';

type Parts = {
  state: State;
  channels: Channels;
  storage: DrillPlayStorage;
  hands: HandStorage;
  deal: HandDealer;
  opponent: OpponentTurns;
  studies: Pick<HandStudies, 'start'>;
};
export type Play = ReturnType<typeof createPlay>;
type NextHand = { table: DrillPlayTable; pendingSeedCount: number };

/** The page waits 35 seconds for an answer. A solve that takes longer is given up. */
const ANSWER_MS = 25_000;
const MOST_SEEDS = 5;

export const SESSION_OVER = refuse(409, 'This session has ended');
export const NOTHING_FITS = refuse(422, 'No hand can be dealt that fits your choice');

/** Deals the hands of a session and plays them. Whatever is decided is stored at once, so a restart loses nothing. */
export function createPlay({ state, channels, storage, hands, deal, opponent, studies }: Parts) {
  /** In each session one step comes after the other. Hands are dealt ahead beside them. */
  const inTurn = createTurns();
  const aheadInTurn = createTurns();

  const finish = state.transaction((userId: string, { id, sessionId, hand }: StoredDrillHand): StoredDrillHand => {
    const record = recordOfDrilled(hand);
    hands.addPlayed(userId, id, record);
    const over: StoredDrillHand = {
      id,
      sessionId,
      hand,
      status: 'over',
      result: {
        handId: id,
        pendingAnalysisId: pendingIdOf(id),
        conceptId: hand.concept,
        evDeltaBB: record.info.heroWinningBB,
        heroCards: [record.preflopSummary.cards!.card1, record.preflopSummary.cards!.card2],
        board: playDrilled(hand).board,
        headline: null,
        tlDr: null,
        handScore: null,
        mistakeCount: 0,
        inaccuracyCount: 0,
        pipeline: null,
        narrationStatus: null,
        completedAt: null,
        terminatedAt: Date.now(),
      },
    };
    storage.storeHand(over);
    return over;
  });

  /** Lets the opponent act where it is his turn, also when the service was ended before he did. */
  async function playOn(
    stored: StoredDrillHand,
    userId: string,
    untilMs = Date.now() + ANSWER_MS,
  ): Promise<StoredDrillHand> {
    if (stored.status !== 'playing') return stored;
    const hand = await opponent.playOn(stored.hand, untilMs);
    const played = { ...stored, hand };
    if (!playDrilled(hand).end) {
      if (hand !== stored.hand) storage.storeHand(played);
      opponent.lookAhead(stored.id, hand);
      return played;
    }
    const over = finish(userId, played);
    studies.start(over, userId, opponent.takeSolved(over.id));
    return over;
  }

  function whisper({ id, sessionId, status, hand }: StoredDrillHand, userId: string, coachMode: unknown) {
    if (coachMode !== 'live' || status !== 'playing') return;
    const { street } = playDrilled(hand);
    const event: DrillPlayEvents['drill_coach'] = {
      sessionId,
      tableId: TABLE_ID,
      handId: id,
      street,
      actionIndex: liveHandOf(id, hand).actionScript.length,
      text: whisperOf(recordOfDrilled(hand), street as 'flop'),
    };
    // The answer has the table that it speaks of, so it goes first.
    setImmediate(() => channels.publish(userChannel(userId), 'drill_coach', event));
  }

  /** False when nothing can be dealt. */
  async function dealOne({ id, userId, config }: StoredDrillSession, isAwaited: boolean): Promise<boolean> {
    const boardsOf = () => storage.handsIn(id).map(({ hand }) => hand);
    const before = boardsOf();
    const hand = await deal(handWishOf(config)!, before, isAwaited ? 'awaited' : 'ahead');
    if (!hand) return false;
    // Meanwhile the same board may have been dealt to the player who was waiting.
    const isTaken = boardsOf().some(({ boardSig }, i) => i >= before.length && boardSig === hand.boardSig);
    if (isAwaited || !isTaken) storage.addHand(hands.reserveId(userId), id, hand);
    return true;
  }

  /** It may have ended while a step waited for its turn. */
  const hasEnded = ({ id }: StoredDrillSession) => storage.session(id)!.endedAtMs !== null;

  /** Nobody goes on here, so nothing more is solved for it. */
  function leave(session: StoredDrillSession) {
    const current = storage.currentHand(session.id);
    if (current) opponent.forget(current.id);
  }

  return {
    /** The record of a session. It waits while the opponent thinks. */
    sessionRecord: (session: StoredDrillSession): Promise<Omit<DrillPlaySession, 'summary'>> =>
      inTurn(session.id, async () => {
        const current = storage.currentHand(session.id);
        if (current && !hasEnded(session)) await playOn(current, session.userId);
        const { seedSource = 'concept', signature = null } = session.config;
        return {
          sessionId: session.id,
          engine: 'solver',
          config: { ...session.config, analysisPipeline: 'study' },
          seedSource,
          signature: seedSource === 'signature' ? signature : null,
          status: session.endedAtMs ? 'ended' : 'active',
          tables: [tableOf(session, storage.handsIn(session.id))],
        };
      }),

    act: (session: StoredDrillSession, request: Partial<DrillActRequest>): Promise<DrillActAnswer | Answer<Refusal>> =>
      inTurn(session.id, async () => {
        if (hasEnded(session)) return SESSION_OVER;
        const { type, bbSize, clientActionId, coachMode } = request;
        const untilMs = Date.now() + ANSWER_MS;
        const current = storage.currentHand(session.id);
        const isRepeated = ({ hand }: StoredDrillHand) =>
          hand.choices.some(choice => clientActionId !== undefined && choice.clientActionId === clientActionId);
        if (current && isRepeated(current)) {
          return answerOf(await playOn(current, session.userId), clientActionId!);
        }

        const stored = current && (await playOn(current, session.userId, untilMs));
        if (stored?.status !== 'playing') return refuse(409, 'This hand is over');
        const choice = choiceOf(playDrilled(stored.hand), type, bbSize);
        if (choice === null) return refuse(400, `You can't ${type} now`);
        const own = { choice, clientActionId: String(clientActionId ?? `act_${Date.now()}`) };
        const acted = { ...stored, hand: { ...stored.hand, choices: [...stored.hand.choices, own] } };
        storage.storeHand(acted);
        opponent.decided(stored.id, own);
        const played = await playOn(acted, session.userId, untilMs);
        whisper(played, session.userId, coachMode);
        return answerOf(played, own.clientActionId);
      }),

    nextHand: (session: StoredDrillSession, coachMode: unknown): Promise<NextHand | Answer<Refusal>> =>
      inTurn(session.id, async () => {
        if (hasEnded(session)) return SESSION_OVER;
        const current = storage.currentHand(session.id);
        if (current && (await playOn(current, session.userId)).status === 'playing') {
          return refuse(409, 'This hand is still played');
        }
        if (storage.waitingHands(session.id).length === 0 && !(await dealOne(session, true))) {
          return NOTHING_FITS;
        }
        const next: StoredDrillHand = { ...storage.waitingHands(session.id)[0]!, status: 'playing' };
        storage.storeHand(next);
        whisper(await playOn(next, session.userId), session.userId, coachMode);
        return {
          table: tableOf(session, storage.handsIn(session.id)),
          pendingSeedCount: storage.waitingHands(session.id).length,
        };
      }),

    /** Deals ahead, so that the next hand is there at once. Answers how many wait then. */
    dealAhead: (session: StoredDrillSession, count: number): Promise<number> =>
      aheadInTurn(session.id, async () => {
        for (;;) {
          const { length } = storage.waitingHands(session.id);
          const isOver = storage.session(session.id)!.endedAtMs !== null;
          if (isOver || length >= Math.min(count, MOST_SEEDS)) return length;
          if (!(await dealOne(session, false))) return length;
        }
      }),

    /** Ends a session for its player. What he has just done may end a hand, and that belongs to the report. */
    end: (session: StoredDrillSession): Promise<StoredDrillSession> =>
      inTurn(session.id, async () => {
        const current = storage.currentHand(session.id);
        if (current && !hasEnded(session)) {
          await playOn(current, session.userId).catch(error =>
            console.error('[LocalService] The last hand of a drill could not be played on (non-fatal):', error),
          );
        }
        storage.end(session.id, Date.now());
        leave(session);
        return storage.session(session.id)!;
      }),
    leave,
  };
}

/**
 * A queue for each name, such as the id of a session. A step begins when those given before it under the same name have ended,
 * failed or not, so no two of them change the same hand at once. Steps of different names don't wait for each other.
 */
function createTurns() {
  const lines = new Map<string, Promise<unknown>>();
  return <Result>(name: string, step: () => Promise<Result>): Promise<Result> => {
    const turn = (lines.get(name) ?? Promise.resolve()).then(step, step);
    const leave = () => {
      if (lines.get(name) === turn) lines.delete(name);
    };
    lines.set(name, turn);
    turn.then(leave, leave);
    return turn;
  };
}

/** What has happened since an action of the player, that one included. */
function answerOf(stored: StoredDrillHand, clientActionId: string): DrillActAnswer {
  const { actionScript, board, playerChips, spoilers, info } = liveHandOf(stored.id, stored.hand);
  const own = actionScript.findIndex(({ _meta }) => _meta?.clientActionId === clientActionId);
  return {
    liveHandPatch: { actionScript: actionScript.slice(own), board, playerChips, spoilers, info },
    terminal: terminalOf(stored),
    betConstraints: betConstraintsOf(playDrilled(stored.hand)),
  };
}
