/*
 * Plays the service behind the hand drills: it deals six-handed hands, applies the hero's actions,
 * lets a random opponent reply and makes up the study of each finished hand. `answer` routes a
 * request to the one table there is, whose current hand is a `createHand` closure with its own
 * betting state and script. A hand that ends in `act` moves to `waiting`, and stays there until
 * the test calls `study`, which takes it out and returns the news in the order to be sent. Amounts
 * are chips inside a hand and big blinds in requests and results, with 10 chips to the big blind.
 */
import { type Choice, endStreet, legalMoves, move, startBetting } from '../betting/betting';
import { makePots, potSize, sharePot } from '../betting/pots';
import type {
  AnalysisSummary,
  DrillActRequest,
  DrillPlayEvents,
  DrillPlaySession,
  DrillPlayTable,
  HandTerminal,
  LiveHand,
  LiveScriptEntry,
  StudyDecision,
} from '../bridge/service';
import { sumOf } from '../figures/sums';
import type { HandPost, PlayerChipsEntry, ScriptAction, ScriptStreet } from '../handHistory/handRecord';
import { type Card, cardCode, FULL_DECK } from '../poker/cards';
import { rankCodes } from '../poker/ranking';
import { createRandom, type Random } from './hands/random';

/**
 * A union of pairs, one for each event, so that a name can only stand beside its own kind of
 * event.
 */
export type DrillNews = {
  [Name in keyof DrillPlayEvents]: [name: Name, event: DrillPlayEvents[Name]];
}[keyof DrillPlayEvents];
type Answer = { status: number; body: unknown };

/**
 * The place in this list is the player index everywhere: in the betting, the script, the cards and
 * `hero`.
 */
const SEATS = ['SB', 'BB', 'UTG', 'HJ', 'CO', 'BTN'];
const STREETS = ['preflop', 'flop', 'turn', 'river'] as const;
const BIG_BLIND = 10;
const bb = (chips: number) => chips / BIG_BLIND;

/**
 * Answers what the drills of whole hands ask of the service, in memory and by the rules, with an opponent who plays at random.
 * Whoever has it decides when the study of a hand is done, and what of its news arrives.
 */
export function createDrillDealer({ seed = 1, hero = 'BB' }: { seed?: number; hero?: 'BB' | 'BTN' } = {}) {
  // One generator serves the shuffles and the opponent's choices of all hands. The same seed with
  // the same actions gives the same session, but another action in one hand can change the cards
  // of the next.
  const random = createRandom(seed);
  const sessionId = `session-${seed}`;
  // Finished hands by the id of their study, in the order in which they ended. Only `act` adds to
  // it: a new hand can't be over yet, as the opponent has nothing to fold to before the hero's
  // first turn.
  const waiting = new Map<string, PlayedHand>();
  const studied: AnalysisSummary[] = [];
  const failed: string[] = [];
  let hands = 0;
  let seeds = 0;
  let played: PlayedHand | null = null;
  let lastAct: { id: string; answer: Answer } | null = null;

  function deal() {
    hands++;
    // Each hand uses up one prefetched seed if there is one. Without any, hands are dealt all the
    // same and the count stays at 0.
    seeds = Math.max(0, seeds - 1);
    played = createHand(`hand-${seed}-${hands}`, SEATS.indexOf(hero), random);
  }
  const tableNow = (): DrillPlayTable => ({
    tableId: 't1',
    liveHand: played?.record() ?? null,
    betConstraints: { minBet: 1, minRaise: 2, maxBet: 100 },
    terminal: played?.terminal() ?? null,
    handsPendingIds: [...waiting.keys()],
    pendingAnalysisQueue: [...waiting].map(([pendingAnalysisId, hand]) => ({
      pendingAnalysisId,
      heroCards: hand.heroCards,
      board: hand.board(),
      conceptId: 'facing-cbet',
      heroEvRealizedBB: hand.terminal()!.result.heroEvRealizedBB,
      terminatedAt: 0,
    })),
    recentAnalyses: studied,
    handsCompletedIds: studied.map(({ handId }) => handId),
    handsCompletedCount: studied.length,
    handsFailedIds: failed,
    startedAt: 0,
    endedAt: null,
  });
  // The caller's config replaces the concept and the format, but not the pipeline, which is spread
  // last.
  const session = (config = {}): DrillPlaySession => ({
    sessionId,
    engine: 'random',
    config: { conceptId: 'facing-cbet', format: 'cash', ...config, analysisPipeline: 'study' },
    seedSource: 'concept',
    signature: null,
    status: 'active',
    summary: null,
    tables: [tableNow()],
  });

  /** A request that comes twice is one action. */
  function actOnce(request: DrillActRequest): Answer {
    // Refusals are kept too, so a repeated id gets the same 400 or 409 again. Only the latest id
    // is remembered: an older one counts as a new action.
    if (lastAct?.id !== request.clientActionId) lastAct = { id: request.clientActionId, answer: act(request) };
    return lastAct.answer;
  }
  function act(request: DrillActRequest): Answer {
    if (!played || played.terminal()) return { status: 409, body: { message: 'This hand is over.' } };
    // The length before the action. The patch then holds just what came after it: the hero's
    // action, the opponent's replies, new streets and the payout.
    const known = played.record().actionScript.length;
    if (!played.act(request)) return { status: 400, body: { message: `Nobody can ${request.type} here.` } };
    const terminal = played.terminal();
    if (terminal) waiting.set(terminal.pendingAnalysisId, played);
    const { actionScript, playerChips, board, spoilers } = played.record();
    return ok({
      liveHandPatch: { actionScript: actionScript.slice(known), playerChips, board, spoilers },
      terminal,
      betConstraints: tableNow().betConstraints,
    });
  }
  function dealNext(): Answer {
    // The hand must be over, but its study needn't be: several hands can wait while the next is
    // played.
    if (played && !played.terminal()) return { status: 409, body: { message: 'A hand is being played.' } };
    deal();
    return ok({ table: tableNow(), pendingSeedCount: seeds });
  }

  return {
    sessionId,
    liveHand: () => played?.record() ?? null,
    /** Hands that were dealt, and the ids of those that are over. */
    dealtCount: () => hands,
    waitingIds: () => [...waiting.keys()],
    studiedIds: () => studied.map(({ handId }) => handId),

    /** The path without its start: "/session-1/tables/t1/act". */
    answer(method: string, path: string, body: unknown): Answer {
      // Starting a session deals its first hand. This goes by the empty path, and the later routes
      // by the end of the path alone, so session and table ids in it aren't compared with
      // anything.
      if (method === 'POST' && path === '') {
        deal();
        return ok(session(body as object));
      }
      if (method === 'GET') return ok(session());
      if (path.endsWith('/act')) return actOnce(body as DrillActRequest);
      if (path.endsWith('/next-hand')) return dealNext();
      if (path.endsWith('/prefetch-seeds')) {
        seeds += (body as { n: number }).n;
        return ok({ pendingSeedCount: seeds });
      }
      // Any other request succeeds with an empty body and changes nothing.
      return ok({});
    },

    /** What is told about the study of a finished hand, from its start to its end. */
    study(pendingAnalysisId: string, fails = false): DrillNews[] {
      // The id must be one of `waitingIds`. It is taken out at once, so a hand can be studied only
      // once, whether that fails or not.
      const hand = waiting.get(pendingAnalysisId)!;
      waiting.delete(pendingAnalysisId);
      const ref = { drillSessionId: sessionId, drillTableId: 't1', handId: hand.id, pendingAnalysisId };
      if (fails) {
        failed.push(hand.id);
        return [['analysis_failed', { ...ref, error: 'The solver broke.' }]];
      }
      const decisions = hand.decisions();
      const streets = [...new Set(decisions.map(({ street }) => street))];
      // Each mistake costs 1.34bb. One gives a score of 100 - 12 * 1.34 = 83.92, so 84, and two
      // give 68. From six on the floor of 10 holds.
      const lossBb = sumOf(decisions, ({ evLossBb = 0 }) => evLossBb);
      const summary: AnalysisSummary = {
        handId: hand.id,
        pendingAnalysisId,
        conceptId: 'facing-cbet',
        evDeltaBB: hand.terminal()!.result.heroEvRealizedBB,
        heroCards: hand.heroCards,
        board: hand.board(),
        headline: lossBb > 0 ? 'The fold came too early' : 'Nothing to hold against you',
        tlDr: null,
        handScore: Math.max(10, Math.round(100 - 12 * lossBb)),
        mistakeCount: decisions.filter(({ label }) => label === 'mistake').length,
        inaccuracyCount: decisions.filter(({ label }) => label === 'inaccuracy').length,
        pipeline: 'study-v3',
        narrationStatus: 'ready',
        completedAt: 0,
      };
      studied.push(summary);
      // First the streets that are being solved, then the grades street by street, then the whole
      // analysis still without a headline, and last the words. A client that follows the news sees
      // the numbers before the text.
      return [
        [
          'study_step',
          { ...ref, step: 'streets', streets: Object.fromEntries(streets.map(name => [name, 'solving'])) },
        ],
        ...streets.map((street): DrillNews => {
          const own = decisions.filter(decision => decision.street === street);
          return ['study_step', { ...ref, step: 'graded', street, decisions: own }];
        }),
        [
          'analysis_complete',
          {
            ...summary,
            ...ref,
            pipeline: 'study-v3',
            headline: null,
            analysis: {
              pipeline: 'study-v3',
              decisions,
              handScore: summary.handScore!,
              mistakes: [],
              inaccuracies: [],
            },
          },
        ],
        ['study_hand', { ...ref, phase: 'narrated', headline: summary.headline!, tlDr: 'You see it in the numbers.' }],
      ];
    },
  };
}

/**
 * The copy freezes the answer at this moment. `studied` and `failed` go into the table as they are
 * and grow later, which would otherwise change answers already given, also the one kept in
 * `lastAct`.
 */
const ok = (body: unknown): Answer => ({ status: 200, body: structuredClone(body) });

type PlayedHand = ReturnType<typeof createHand>;

/** The button opens, and the big blind calls. Both then play to the end. */
function createHand(id: string, hero: number, random: Random) {
  // Shuffled by a random comparison, then dealt from the end. The five board cards are drawn now,
  // so nothing that is done later changes them; `board` only uncovers them.
  const deck = [...FULL_DECK].sort(() => random.next() - 0.5);
  const draw = () => deck.pop()!;
  const cards = SEATS.map(() => [draw(), draw()] as [Card, Card]);
  const runout = Array.from({ length: 5 }, draw);
  const villain = hero === 1 ? 5 : 1;
  const opening = startBetting({
    stacks: SEATS.map(() => 100 * BIG_BLIND),
    bigBlind: BIG_BLIND,
    posts: [
      { player: 0, type: 'sb', amount: BIG_BLIND / 2 },
      { player: 1, type: 'bb', amount: BIG_BLIND },
    ],
  });
  // Replaced by a new state with each move. `opening` keeps the first one's posts for `record`.
  let { betting } = opening;
  let street = 0;
  // Null as long as the hand is played. Setting it is what ends the hand for `terminal` and for
  // the opponent.
  let wonChips: number | null = null;
  /** What came back to each player at the end. */
  let paid: number[] = [];
  let isShown = false;
  const script: LiveScriptEntry[] = [{ isNewStreet: true, street: 'preflop' }];

  function take(choice: Choice, clientActionId?: string) {
    const place = betting.toAct[0]!;
    // The script tells pot and chips on both sides of the action, so the state before the move is
    // kept beside the one after it.
    const before = betting;
    const { betting: after, action } = move(betting, choice);
    betting = after;
    const player = after.players[place]!;
    script.push({
      street: STREETS[street]!,
      playerIndex: place,
      action: {
        type: action.type,
        amount: action.amount,
        allin: action.isAllIn && action.amount > 0,
        pot: potSize(before.players),
        potAfter: potSize(after.players),
        chips: before.players[place]!.chips,
        chipsAfter: player.chips,
        chipsInFront: player.inFront,
      },
      ...(clientActionId && { _meta: { clientActionId } }),
    });
    goOn();
  }

  /** To the next decision, or to the end. */
  function goOn() {
    // Counted once, since ending a street makes nobody fold.
    const left = betting.players.filter(({ hasFolded }) => !hasFolded).length;
    // Usually one round, which brings somebody to act. When all chips are in, nobody has a turn on
    // the new street either, and the loop runs on to the river.
    while (betting.toAct.length === 0 && left > 1 && street < 3) {
      betting = endStreet(betting).betting;
      street++;
      script.push({ isNewStreet: true, street: STREETS[street]! });
    }
    // With one player left the hand ends at once, even if he still stands in `toAct`. `street`
    // stays where it was, so the board shows no further cards.
    if (betting.toAct.length === 0 || left === 1) payOut(left > 1);
  }
  function payOut(isShowdown: boolean) {
    const pot = potSize(betting.players);
    // Nobody may be left to act when a street ends, but after a fold somebody can be. A bet that
    // wasn't called comes back here: if the opponent bets 28 into 55 and the hero folds, 28 are
    // returned and the pot goes from 83 to 55.
    const { betting: settled, returned } = endStreet({ ...betting, toAct: [] });
    isShown = isShowdown;
    const enter = (type: string, place: number, amount: number, chips: number, at: ScriptStreet) =>
      script.push({ street: at, playerIndex: place, action: { type, amount, chips, chipsAfter: chips + amount } });
    if (returned) {
      const { chips } = betting.players[returned.player]!;
      enter('bet-returned', returned.player, returned.amount, chips, STREETS[street]!);
      // Completes the entry that `enter` has just pushed, so nothing may be pushed in between.
      Object.assign((script.at(-1) as ScriptAction).action, { pot, potAfter: pot - returned.amount, chipsInFront: 0 });
    }
    // The collecting is always told under this street, also after a fold. Whether cards were shown
    // is told by `isShown`.
    script.push({ isNewStreet: true, street: 'showdown' });
    const strengths = cards.map(own => rankCodes([...own, ...runout].map(cardCode)));
    const won = SEATS.map(() => 0);
    for (const share of makePots(settled.players).flatMap(one => sharePot(one, strengths)))
      won[share.player]! += share.amount;
    won.forEach((amount, place) => {
      if (amount > 0) enter('collect', place, amount, settled.players[place]!.chips, 'showdown');
    });
    // `betting` isn't replaced by the settled state, so `record` adds this to its chips. In the
    // example the opponent has 947 left and gets 55 + 28, which makes 1030.
    paid = won.map((amount, place) => amount + (returned?.player === place ? returned.amount : 0));
    // What he collects less what he put in after any return. The hero who folds in the example has
    // lost 25 chips, or 2.5bb.
    wonChips = won[hero]! - potSize([settled.players[hero]!]);
  }
  function letVillainPlay() {
    // The second condition is needed because the opponent can still be in `toAct` after a fold has
    // ended the hand.
    while (betting.toAct[0] === villain && wonChips === null) {
      const { call, raiseTo } = legalMoves(betting);
      // Half the pot, kept within the legal sizes: 55 chips on the flop give 28. Null where no
      // raise is allowed, and a call then takes its place in the list below.
      const size = raiseTo && Math.min(raiseTo.most, Math.max(raiseTo.least, Math.round(potSize(betting.players) / 2)));
      take(random.pick<Choice>(call > 0 ? ['fold', 'call', 'call', size ?? 'call'] : ['call', size ?? 'call']));
    }
  }

  // UTG, HJ and CO fold, BTN raises to 25 chips, SB folds and BB calls. That puts 55 chips in the
  // pot and brings the flop.
  for (const choice of ['fold', 'fold', 'fold', 25, 'fold', 'call'] as Choice[]) take(choice);
  // On the flop BB acts first. If the hero is on the button, the opponent has to move before the
  // hand is handed out.
  letVillainPlay();

  const board = () => runout.slice(0, [0, 3, 4, 5][street]);
  const terminal = (): HandTerminal | null =>
    wonChips === null
      ? null
      : {
          analysisPending: true,
          pendingAnalysisId: `study-of-${id}`,
          terminalReason: isShown ? 'showdown' : 'fold',
          result: { heroEvRealizedBB: bb(wonChips) },
        };
  return {
    id,
    heroCards: cards[hero]!,
    board,
    terminal,

    act({ type, bbSize = 0, clientActionId }: DrillActRequest): boolean {
      const { call, raiseTo } = legalMoves(betting);
      // A check needs nothing to pay, and a call something. A fold always passes, and any other
      // type counts as a bet or raise.
      const isPossible =
        type === 'check' ? call === 0 : type === 'call' ? call > 0 : type === 'fold' || raiseTo !== null;
      if (!isPossible) return false;
      // The betting knows no check: it is a call of nothing. A size is the total in front of him,
      // so 3.5bb become 35 chips.
      take(
        type === 'fold' ? 'fold' : type === 'check' || type === 'call' ? 'call' : bbSize * BIG_BLIND,
        clientActionId,
      );
      // When this returns, it is the hero's turn again or the hand is over. `act` never has to ask
      // whose turn it is.
      letVillainPlay();
      return true;
    },

    record(): LiveHand {
      const [card1, card2] = cards[hero]!;
      const [shown1, shown2] = cards[villain]!;
      // Cards of streets not yet reached are undefined.
      const [flop1, flop2, flop3, turn, river] = board();
      return {
        _id: id,
        coachHandId: id,
        source: 'drill-play',
        concept: 'facing-cbet',
        header: { bb: BIG_BLIND, sb: BIG_BLIND / 2, gametype: 'cashgame', currency: '', room: 'drill' },
        info: { potType: 'srp', heroPos: SEATS[hero], villainPos: SEATS[villain], heroSeatIndex: hero },
        preflopSummary: { cards: { card1, card2 }, pos: SEATS[hero], heroPreflopSummary: '' },
        board: { card1: flop1, card2: flop2, card3: flop3, card4: turn, card5: river },
        players: SEATS.map((pos, place) => ({ pos, name: nameOf(place), preflopOrder: 0, postflopOrder: place })),
        playerChips: betting.players.map(
          ({ chips }, place) =>
            ({
              pos: SEATS[place],
              name: nameOf(place),
              hero: place === hero,
              chips: 100 * BIG_BLIND,
              chipsAfter: chips + (paid[place] ?? 0),
              bb: 100,
              bbAfter: bb(chips + (paid[place] ?? 0)),
            }) as PlayerChipsEntry,
        ),
        posts: opening.posts.map(
          ({ player, type, amount }): HandPost => ({
            name: nameOf(player),
            playerIndex: player,
            type,
            amount,
            chips: 100 * BIG_BLIND,
            chipsAfter: 100 * BIG_BLIND - amount,
          }),
        ),
        actionScript: [...script],
        spoilers: isShown ? [{ pos: SEATS[villain], cards: { card1: shown1, card2: shown2 } }] : [],
      } as unknown as LiveHand;
    },

    /** Each third one was wrong. */
    decisions(): StudyDecision[] {
      const counts = new Map<string, number>();
      // `actionIndex` counts every entry of the script, new streets too. Preflop fills places 0 to
      // 6 and the flop opens at 7, so a hero in BB first decides at 8, which is correct, and one
      // on BTN at 9, which is a mistake.
      return script.flatMap((entry, actionIndex): StudyDecision[] => {
        if (entry.isNewStreet || entry.playerIndex !== hero || !isDecision(entry)) return [];
        const { street, action } = entry;
        const heroOrdinal = counts.get(street) ?? 0;
        counts.set(street, heroOrdinal + 1);
        if (street === 'preflop') return [];
        const isWrong = actionIndex % 3 === 0;
        // The code with the chips in front of him: a bet of 35 chips is "B35". A check has none,
        // and is just "X".
        const playedActionId = `${CODES[action.type]}${action.chipsInFront || ''}`;
        const amountBb = bb(action.chipsInFront ?? 0);
        const best = isWrong ? (action.type === 'check' ? 'bet 3.5bb' : 'check') : undefined;
        // Must name the same play as `best`: "B35" is 35 chips, the 3.5bb of the text above.
        const other = action.type === 'check' ? { actionId: 'B35', amountBb: 3.5 } : { actionId: 'X', amountBb: null };
        const played = ['bet', 'raise'].includes(action.type) ? `${action.type} ${amountBb}bb` : action.type;
        return [
          {
            street,
            heroOrdinal,
            actionIndex,
            graded: true,
            played,
            best: best ?? played,
            playedActionId,
            bestActionId: isWrong ? other.actionId : playedActionId,
            label: isWrong ? 'mistake' : 'correct',
            mistake: isWrong,
            evLossBb: isWrong ? 1.34 : 0,
            actions: [
              {
                actionId: playedActionId,
                amountBb: amountBb || null,
                frequency: isWrong ? 0.08 : 0.82,
                evBb: 1.2,
                lossBb: isWrong ? 1.34 : 0,
              },
              { ...other, frequency: isWrong ? 0.92 : 0.18, evBb: isWrong ? 2.54 : 1.1, lossBb: isWrong ? 0 : 0.1 },
            ],
          },
        ];
      });
    },
  };
}

const nameOf = (place: number) => `Player ${SEATS[place]}`;
const CODES: Record<string, string> = { check: 'X', call: 'C', fold: 'F', bet: 'B', raise: 'R' };
/**
 * Leaves out "collect" and "bet-returned", which stand in the script under a player but aren't his
 * choice.
 */
const isDecision = ({ action }: ScriptAction) => action.type in CODES;
