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
type Guess = { key: string | null; isWrong: boolean };

/** Lets the opponent act, and has the street solved that may come next. */
export function createOpponentTurns({ handSolves, queue, calls }: Parts) {
  const guesses = new Map<string, Guess>();
  const solvedAhead = new Map<string, string[]>();

  /** He did something else, so nobody gets to that street. */
  function drop(handId: string) {
    const guess = guesses.get(handId);
    guesses.delete(handId);
    if (!guess) return;
    guess.isWrong = true;
    if (guess.key) withdraw(guess.key);
  }

  /** One that has begun is there sooner than the solver would be after being stopped. */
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
      drop(handId);
      const called = { ...hand, choices: [...hand.choices, { choice: 'call' as const }] };
      const after = playDrilled(called);
      const isNextStreet = after.end === null && after.street !== playDrilled(hand).street;
      const guess: Guess = { key: null, isWrong: false };
      if (isNextStreet) guesses.set(handId, guess);
      handSolves
        .request(isNextStreet ? called : hand, RANK.watched)
        .then(key => {
          guess.key = key;
          if (!key) return;
          if (guess.isWrong) withdraw(key);
          else solvedAhead.set(handId, [...(solvedAhead.get(handId) ?? []), key]);
        })
        .catch(error => console.error('[LocalService] No street could be solved ahead (non-fatal):', error));
    },

    /** He has decided. */
    decided(handId: string, { choice }: DrilledHand['choices'][number]) {
      if (choice === 'call') guesses.delete(handId);
      else drop(handId);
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
