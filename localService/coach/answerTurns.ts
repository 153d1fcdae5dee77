import type { CoachChunk, CoachStreamEvents } from '../../bridge/service';
import { cardsOn } from '../../handHistory/board';
import type { HandRecord } from '../../handHistory/handRecord';
import { handInWords } from '../../study/coach/question/handInWords';
import { studiedPlays } from '../../study/coach/spot/studiedPlays';
import { resultOf } from '../../study/headline';
import { withOpenDecision } from '../../study/openDecision';
import type { HandAnalysis } from '../../study/studyRecords';
import type { Spots } from '../drills/spots';
import type { Channels } from '../ground/channels';
import { type Message, modelSettings } from '../ground/languageModel';
import type { HandStorage } from '../hands/handStorage';
import type { CoachStorage, StoredTurn } from './coachStorage';
import { answerByModel } from './model/modelCoach';
import { createReplies, type ReplyParts } from './replies';

export type CoachParts = ReplyParts & {
  coach: CoachStorage;
  channels: Channels;
  hands: HandStorage;
  spots: Spots;
};

/** So many questions and replies a language model hears of the same chat. */
const TOLD_BEFORE = 4;
const languageModel = modelSettings();

/** Answers the questions of chats from the solves of their hands, each on its channel. */
export function startAnswering({ coach, channels, hands, spots, ...parts }: CoachParts) {
  const replyTo = createReplies(parts);
  let isStopping = false;

  async function answer(turn: StoredTurn) {
    const tell = <Name extends keyof CoachStreamEvents>(event: Name, data: CoachStreamEvents[Name]) => {
      if (turn.channel && !isStopping) channels.publish(turn.channel, event, data);
    };
    const write = createWriter(chunk => tell('coach_chunk', chunk));
    try {
      const { hand, analysis, isOpen } = await askedHand(turn);
      const turns = coach.turnsOf(turn.chat_id);
      const solving = { id: String(turn.id), tool: 'strategy_engine', label: 'Solving the next street' };
      const reply = await replyTo(turn, turns, {
        ...{ hand, isOpen, isDrilled: turn.spot_id !== null, plays: studiedPlays(hand, analysis) },
        onSolving: status => tell('coach_tool', { ...solving, status }),
        writeFrom: languageModel && (notes => writeFrom(notes, turn, turns, { hand, isOpen }, write)),
      });
      if (isStopping) return;
      coach.endTurn(turn.id, 'done', reply);
      write(reply);
      tell('coach_complete', { content: reply, chatId: String(turn.chat_id) });
    } catch (error) {
      if (isStopping) return; // it is answered after the next start
      console.error(`[LocalService] The question ${turn.id} could not be answered:`, error);
      coach.endTurn(turn.id, 'failed', null);
      tell('coach_error', { message: 'The coach could not answer.', retryable: true });
    }
  }

  /** A hand may also wait for the player's decision, which is none in its record yet. */
  async function askedHand({ user_id, hand_id, spot_id }: StoredTurn): Promise<AskedHand> {
    if (spot_id !== null) return (await spots.askedSpot(user_id, spot_id))!;
    const { record, analysis, told } = hands.hand(String(hand_id))!;
    const openStreet = told?.openStreet ?? null;
    const hand = openStreet ? withOpenDecision(record, openStreet) : record;
    return { hand, analysis: analysis!, isOpen: openStreet !== null };
  }

  return {
    answer,
    stop() {
      isStopping = true;
    },
  };
}

/** Tells a growing text by its new pieces. A text that goes on in another way starts over. */
function createWriter(tell: (chunk: CoachChunk) => void) {
  let told = '';
  let seq = 0;
  return function write(text: string) {
    if (told.startsWith(text)) return; // a second try often begins like the first
    // A reply that the end of the service cut off is told from its start, too.
    const reset = !told || !text.startsWith(told);
    tell({ delta: reset ? text : text.slice(told.length), seq, reset });
    told = text;
    seq += 1;
  };
}

type AskedHand = { hand: HandRecord; analysis: HandAnalysis; isOpen: boolean };

/** What the player's language model writes from notes on the hand, most fitting first. */
function writeFrom(
  notes: string[],
  { id, question }: StoredTurn,
  turns: readonly StoredTurn[],
  { hand, isOpen }: Pick<AskedHand, 'hand' | 'isOpen'>,
  onText: (begun: string) => void,
): Promise<string | null> {
  const before = turns.filter(turn => turn.id < id && turn.reply).slice(-TOLD_BEFORE);
  const { card1, card2 } = hand.preflopSummary.cards!;
  const asked = {
    question,
    before: before.flatMap(({ question, reply }): Message[] => [
      { role: 'user', content: question },
      { role: 'assistant', content: reply! },
    ]),
    hand: [
      `${handInWords(hand, isOpen)}.`,
      `"i" is the player, who holds ${card1}${card2}. The stacks: ${hand.info.effStack}bb.`,
      `The board: ${cardsOn(hand.board).join(' ')}. ${resultOf(hand)}`,
    ].join(' '),
    notes,
  };
  return answerByModel(languageModel!, asked, onText);
}
