import { setTimeout as wait } from 'node:timers/promises';
import type { HandRecord } from '../../handHistory/handRecord';
import { answerBeforeFlop } from '../../study/coach/answer';
import { aside, linesOf } from '../../study/coach/answers/lines';
import { termAnswer } from '../../study/coach/answers/term';
import type { Asked } from '../../study/coach/question/asked';
import { MATTERS, type Matter } from '../../study/coach/question/matters';
import { isLater } from '../../study/coach/question/streets';
import { wordsAsked } from '../../study/coach/question/wordsAsked';
import { handSupposed } from '../../study/coach/spot/handSupposed';
import { playBeforeAhead } from '../../study/coach/spot/streetAhead';
import { type StudiedPlay, studiedPlays } from '../../study/coach/spot/studiedPlays';
import type { ReadMessage } from '../hands/told/textReader';
import { allInAnswersOf, knownEquities } from '../solving/allIns';
import type { SolveQueue } from '../solving/solveQueue';
import { RANK, type Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import type { StoredTurn } from './coachStorage';
import { createTalkReader, type Question, type TalkedHand } from './readTalks';

export type ReplyParts = { solves: Solves; queue: SolveQueue; calls: StudyCalls; readMessage: ReadMessage };
type About = TalkedHand & {
  /** Hears when a street has to be solved first, and when that is over. */
  onSolving: (status: 'processing' | 'completed') => void;
  /** What the player's language model makes of these answers, most fitting first. It gives null where nothing comes of it. */
  writeFrom: ((answers: string[]) => Promise<string | null>) | null;
};

/** The matters that most questions touch. */
const BESIDE: readonly Matter[] = ['play', 'strength', 'hisHands', 'hisPlay', 'price', 'nextCards', 'sizes', 'myRange'];
/** Nobody waits longer for an answer. What is solved later is there when he asks again. */
const LONGEST_WAIT_MS = 20_000;
const UNSOLVED = "The next street isn't solved yet, so I can't tell just now. Please ask me again in a moment.";
const NOD = 'All right. What else do you want to know of this hand?';
const SHORT_NOD = 'All right.';
const FOREIGN = 'I understand only English.';

/** The coach: he reads a message, finds the spot that it is about, and gives the answer of its matter. */
export function createReplies({ solves, queue, calls, readMessage }: ReplyParts) {
  const readTurn = createTalkReader(readMessage);

  /** The reply to a message. `turns` are all of its chat, in their order. */
  async function replyTo(turn: StoredTurn, turns: readonly StoredTurn[], about: About): Promise<string> {
    const term = termAnswer(wordsAsked(turn.question));
    if (term) return term;
    // Who got the pot without a decision has only the hand to ask about.
    if (about.plays.length === 0) return calls.wholeHandAnswer(about.hand, [], []);
    const { questions, instead, isSure, isAimed } = await readTurn(turn, turns, about);
    if (questions.length === 0) return turns.some(({ reply }) => reply === NOD) ? SHORT_NOD : NOD;
    const answers = await Promise.all(questions.map(question => answerOn(question, about)));
    const written = await about.writeFrom?.([...answers, ...(await answersBeside(questions[0]!, about))]);
    if (written) return written;
    const reply = linesOf(...answers);
    const last = turns.findLast(({ id }) => id < turn.id)?.reply ?? '';
    const [other] = instead;
    // Who hears the same again has missed what matters most in it, or asks something else, or has only nodded.
    if (aside(last).endsWith(aside(reply))) {
      if (isSure) return inShort(reply);
      return other ? aside(await answerOn(other, about)) : SHORT_NOD;
    }
    // What may be the answer to another question isn't shouted.
    if (isSure) return isAimed ? reply : aside(reply);
    return linesOf(
      `I take it that you ask ${MATTERS[questions[0]!.asked.matter]}.`,
      aside(reply),
      other && `If you ask ${MATTERS[other.asked.matter]}:`,
      other && aside(inShort(await answerOn(other, about))),
    );
  }

  /** What the other answers say of the same spot. */
  async function answersBeside({ asked, play }: Question, about: About): Promise<string[]> {
    const others = BESIDE.filter(matter => matter !== asked.matter);
    const answers = others.map(matter => answerOn({ asked: { ...asked, matter }, play }, about));
    // Nobody has asked for these, so one that fails must not cost him his reply.
    return (await Promise.allSettled(answers)).flatMap(one => (one.status === 'fulfilled' ? one.value : []));
  }

  async function answerOn({ asked, play }: Question, about: About): Promise<string> {
    const { hand, plays, isDrilled } = about;
    if (asked.matter === 'foreign') return FOREIGN;
    if (asked.matter === 'wholeHand' && isDrilled)
      return answerOn({ asked: { ...asked, matter: 'play', isPast: true }, play: plays.at(-1)! }, about);
    if (asked.matter === 'wholeHand')
      return calls.wholeHandAnswer(hand, plays, await allInAnswersOf(hand, calls), asked.subject);
    if (play.street === 'preflop' || asked.matter === 'charts') return answerOnPreflop(asked, play, hand, plays);
    const before = playBeforeAhead(plays, play, asked);
    return (
      (before && (await answerAhead({ asked, play: before }, about))) ??
      calls.answerAfterFlop({ hand, play, asked, artifact: solveOf(play) }, false)
    );
  }

  async function answerOnPreflop(asked: Asked, meant: StudiedPlay, hand: HandRecord, plays: readonly StudiedPlay[]) {
    const play = meant.street === 'preflop' ? meant : (plays.findLast(({ street }) => street === 'preflop') ?? meant);
    const other = handSupposed(hand, play, asked);
    const about = other ? { hand: other, play: studiedPlays(other, null).at(-1)! } : { hand, play };
    const allIns = await allInAnswersOf(about.hand, calls);
    const allIn = allIns[about.play.snapshotIndex] ?? null;
    return answerBeforeFlop({ ...about, allIn, equities: knownEquities() }, asked, other !== null);
  }

  /** Has the street solved that is supposed behind a decision. Null where there is none. */
  async function answerAhead({ asked, play }: Question, { hand, onSolving }: About): Promise<string | null> {
    const solve = solveOf(play);
    // Where no solve leads on, what the next card changes is all that can be told.
    if (!solve)
      return calls.answerAfterFlop({ hand, play, asked: { ...asked, matter: 'nextCards' }, artifact: null }, false);
    const ahead = await calls.streetAhead({ hand, play, asked, artifact: solve });
    if (!ahead) return null;
    onSolving('processing');
    const solveKey = queue.request(ahead.problem, RANK.watched);
    await Promise.race([queue.finished(solveKey), wait(LONGEST_WAIT_MS, undefined, { ref: false })]);
    onSolving('completed');
    const there = { ...ahead.play, ref: { ...ahead.play.ref!, solveKey } };
    const artifact = solveOf(there);
    if (!artifact) return UNSOLVED;
    const answer = await calls.answerAfterFlop({ hand, play: there, asked: ahead.asked, artifact }, true);
    const isFurther = asked.street !== null && isLater(asked.street, there.street);
    return linesOf(
      isFurther && `How to play the ${asked.street} hangs on the ${there.street}, which comes first:`,
      answer,
    );
  }

  const solveOf = ({ ref }: StudiedPlay) => (ref && solves.readArtifact(ref.solveKey)?.artifact) ?? null;

  return replyTo;
}

/** The heading, and what stands first below it. */
function inShort(reply: string): string {
  const lines = reply.split('\n\n');
  return lines.slice(0, 1 + lines.findIndex((line, place) => place > 0 && !line.endsWith(':'))).join('\n\n') || reply;
}
