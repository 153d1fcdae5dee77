import { potSize } from '../../betting/pots';
import { type DrilledHand, type HandPlay, playDrilled } from '../../drills/drilledHand';
import type { TableNow } from '../../drills/opponent';
import type { SolveQueue } from '../solving/solveQueue';
import { RANK } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import type { HandSolves } from './handSolves';

type Parts = { handSolves: HandSolves; queue: SolveQueue; calls: StudyCalls };
export type OpponentTurns = ReturnType<typeof createOpponentTurns>;

/** What is solved for a hand while its player thinks. */
type Ahead = {
  /** So many choices had been made. */
  step: number;
  /** It is behind a call or a check that he may not make. */
  isGuess: boolean;
  key: string | null;
  isWrong: boolean;
};

/** Lets the opponent act, and has the street solved that may come next. */
export function createOpponentTurns({ handSolves, queue, calls }: Parts) {
  const ahead = new Map<string, Ahead>();
  const solvedAhead = new Map<string, string[]>();

  /** Nobody gets to a street that was only guessed. */
  function drop(handId: string) {
    const last = ahead.get(handId);
    ahead.delete(handId);
    if (!last?.isGuess) return;
    last.isWrong = true;
    if (last.key) withdraw(last.key);
  }

  /** A solve that has begun goes on: it ends sooner than a solver that was stopped would be ready again. */
  function withdraw(key: string) {
    if (queue.stateOf(key)?.status === 'queued') queue.withdraw(key);
  }

  return {
    /** Plays on to the player's next decision or to the end of the hand. */
    async playOn(hand: DrilledHand, untilMs: number): Promise<DrilledHand> {
      let played = hand;
      for (;;) {
        const play = playDrilled(played);
        if (play.toAct === null || play.toAct === hand.hero) return played;
        const street = await handSolves.lastSolved(played, untilMs);
        const turn = { cards: hand.cards.villain, table: tableNow(play) };
        const choice = await calls.chooseForOpponent(street, turn);
        played = { ...played, choices: [...played.choices, { choice }] };
      }
    },

    /** The player thinks. A call or a check of his may lead to the next street, and all cards are dealt already. */
    lookAhead(handId: string, hand: DrilledHand) {
      const step = hand.choices.length;
      if (ahead.get(handId)?.step === step) return;
      const called = { ...hand, choices: [...hand.choices, { choice: 'call' as const }] };
      const after = playDrilled(called);
      const isGuess = after.end === null && after.street !== playDrilled(hand).street;
      const own: Ahead = { step, isGuess, key: null, isWrong: false };
      ahead.set(handId, own);
      handSolves
        .request(isGuess ? called : hand, RANK.played)
        .then(key => {
          own.key = key;
          if (!key) return;
          solvedAhead.set(handId, [...(solvedAhead.get(handId) ?? []), key]);
          if (own.isWrong) withdraw(key);
        })
        .catch(error => console.error('[LocalService] No street could be solved ahead (non-fatal):', error));
    },

    /** The player has decided. */
    decided(handId: string, { choice }: DrilledHand['choices'][number]) {
      if (choice !== 'call') drop(handId);
    },
    forget: drop,

    /** The hand is over. Answers everything that was solved ahead for it. */
    takeSolved(handId: string): string[] {
      const keys = solvedAhead.get(handId) ?? [];
      solvedAhead.delete(handId);
      return keys;
    },
  };
}

function tableNow({ betting, street, board, toAct }: HandPlay): TableNow {
  const { chips, inFront } = betting.players[toAct!]!;
  const toCall = Math.min(chips, betting.bet - inFront);
  return { street, board, pot: potSize(betting.players), toCall, allIn: inFront + chips };
}
