import { isDeepStrictEqual } from 'node:util';
import type { HandRecord } from '../../handHistory/handRecord';
import { remember } from '../../poker/remember';
import { handClassOfCombo } from '../../poker/startingHands';
import { withOwnRanks } from '../../study/coach/hands/namedHands';
import type { Asked } from '../../study/coach/question/asked';
import { handInWords } from '../../study/coach/question/handInWords';
import { inBigBlinds } from '../../study/coach/question/inBigBlinds';
import type { Talk } from '../../study/coach/question/readMessage';
import { playMeant, type StudiedPlay } from '../../study/coach/spot/studiedPlays';
import type { ReadMessage } from '../hands/told/textReader';
import type { StoredTurn } from './coachStorage';

/** The hand that a talk is about. `isOpen`: its last decision is still to be taken. `isDrilled`: only that one was ever the player's. */
export type TalkedHand = { hand: HandRecord; isOpen: boolean; isDrilled: boolean; plays: readonly StudiedPlay[] };
export type Question = { asked: Asked; play: StudiedPlay };
/** Where a message isn't clear, `instead` is what else it may ask. `isAimed`: the decision that is meant is clear. */
type HeardTurn = { questions: Question[]; instead: Question[]; isSure: boolean; isAimed: boolean };

/** So many messages back a question may lead. */
const TAKEN_UP = 6;
const MOST_CHATS = 50;
/** How likely a decision has to be to be meant for sure. */
const AIMED_FROM = 0.7;

/** Hears what a message asks in the light of those before it, each thing with the decision that is meant. */
export function createTalkReader(readMessage: ReadMessage) {
  /** How far each chat was read, and what its next message can take up. */
  const read = new Map<number, { turnId: number; talk: Talk | null }>();

  async function readOn(begun: Talk | null, turn: StoredTurn, before: StoredTurn | undefined, about: TalkedHand) {
    const { hand, isOpen, isDrilled, plays } = about;
    const looksAt = isDrilled ? plays.at(-1)!.snapshotIndex : turn.focus_index;
    // What is taken up is taken to the decision to which he has turned since.
    const hasTurned = looksAt !== null && looksAt !== (before?.focus_index ?? null);
    const talkBefore = begun && hasTurned ? { ...begun, decision: looksAt } : begun;
    const { asked, instead, isSure, talk } = await readMessage(turn.question, talkBefore, handInWords(hand, isOpen));
    const ownClass = handClassOfCombo(Object.values(hand.preflopSummary.cards!).join(''));
    const questionsIn = (some: readonly Asked[]) =>
      some
        .filter(({ matter }) => matter !== 'remark')
        .map(one => ({ ...inBigBlinds(one, hand), hands: withOwnRanks(one.hands, ownClass) }))
        .map((asked): Question => ({ asked, play: playMeant(plays, asked, looksAt) }))
        .map(withPair);
    const questions = questionsIn(asked);
    const decision = questions.at(-1)?.play.snapshotIndex ?? talk.decision;
    const heard: HeardTurn = {
      questions: questions.filter(isFirstOfItsKind),
      instead: questionsIn(instead),
      isSure,
      isAimed: questions.every(
        ({ asked, play: { snapshotIndex } }) =>
          snapshotIndex === looksAt || (asked.chances[snapshotIndex] ?? 1) >= AIMED_FROM,
      ),
    };
    return { heard, talk: { ...talk, decision } };
  }

  /** One that can't be read is left out: it has no answer, and must not cost the next question its own. */
  async function readAgain(begun: Talk | null, turn: StoredTurn, before: StoredTurn | undefined, about: TalkedHand) {
    try {
      return (await readOn(begun, turn, before, about)).talk;
    } catch (error) {
      console.warn(`[LocalService] The question ${turn.id} could not be read again (non-fatal):`, error);
      return begun;
    }
  }

  /** `turns` are all of the chat, in their order. */
  return async function readTurn(
    turn: StoredTurn,
    turns: readonly StoredTurn[],
    about: TalkedHand,
  ): Promise<HeardTurn> {
    const earlier = turns.filter(({ id }) => id < turn.id);
    const known = read.get(turn.chat_id);
    let talk = known?.talk ?? null;
    if (known?.turnId !== earlier.at(-1)?.id) {
      // What was read before the service started is read again, as far back as it may matter.
      talk = null;
      const from = Math.max(0, earlier.length - TAKEN_UP);
      for (const [place, one] of earlier.entries()) {
        if (place >= from) talk = await readAgain(talk, one, earlier[place - 1], about);
      }
    }
    const { heard, talk: next } = await readOn(talk, turn, earlier.at(-1), about);
    read.delete(turn.chat_id);
    remember(read, MOST_CHATS, turn.chat_id, () => ({ turnId: turn.id, talk: next }));
    return heard;
  };
}

/** Nobody raises so much as long as a call costs less. */
const PAIRS_BELOW_BB = 5;

/** "Is 22 ok?" Before the flop that is a pair, and no raise. */
function withPair({ asked, play }: Question): Question {
  const { size } = asked;
  const isOpen = size && 'bb' in size && size.unit === 'open' && /^([2-9])\1$/.test(String(size.bb));
  if (!isOpen || play.street !== 'preflop' || play.input.potOdds.betAmountBB >= PAIRS_BELOW_BB) return { asked, play };
  const pair = String(size.bb);
  return { asked: { ...asked, matter: 'play', size: null, hands: [{ words: pair, ranks: pair }] }, play };
}

/** An answer tells all of its matter, so nobody gets two of them for the same hands and cards. */
function isFirstOfItsKind(question: Question, place: number, questions: readonly Question[]): boolean {
  const keyOf = ({ play, asked: { matter, hands, card } }: Question) => [play.snapshotIndex, matter, hands, card];
  return questions.findIndex(one => isDeepStrictEqual(keyOf(one), keyOf(question))) === place;
}
