import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../poker/actionCodes';
import { normalizePositionName } from '../seatLabels';
import type { AskedSubject, CoachQuestion } from './question/coachQuestion';
import { talkQuestion } from './question/talk';

/**
 * "Is it why he goes all-in, or what an all-in is worth?" Where the hand leaves only one of them, he isn't asked back. Any other question
 * stays as it is.
 */
export function settled(questions: readonly CoachQuestion[], hand: HandRecord): CoachQuestion[] {
  const [only] = questions;
  const offered = only?.talk && 'mayMean' in only.talk ? only.talk.mayMean : [];
  const possible = offered.filter(one => one.questions.every(question => isPossible(question, hand)));
  if (possible.length === 0 || possible.length === offered.length) return [...questions];
  const [left, ...others] = possible;
  return others.length > 0
    ? [talkQuestion({ mayMean: possible })]
    : left!.questions.map(question => ({ ...question, heard: left!.words }));
}

const OF_HIS_PAST: readonly AskedSubject[] = ['hisReason'];
const JUDGED: readonly AskedSubject[] = ['verdict', 'mistakes'];

/** Nobody asks why something was done that wasn't, or whether it was right. And who names his own seat asks for his own range. */
function isPossible(
  { subject, actions, streets, condition, preflop, holdings }: CoachQuestion,
  hand: HandRecord,
): boolean {
  const { heroSeatIndex } = hand.info;
  const isOfHero = JUDGED.includes(subject);
  if (preflop?.seat && normalizePositionName(preflop.seat) === normalizePositionName(hand.info.heroPos)) return false;
  if (!(isOfHero || OF_HIS_PAST.includes(subject)) || actions.length === 0 || condition || holdings.length > 0)
    return true;
  return hand.actionScript.some(
    entry =>
      !entry.isNewStreet &&
      (entry.playerIndex === heroSeatIndex) === isOfHero &&
      (streets.length === 0 || streets.some(street => street === entry.street)) &&
      actions.some(type => isSuch(type, entry)),
  );
}

const isSuch = (type: ActionKind, { action }: ScriptAction) =>
  type === 'all-in'
    ? Boolean(action.allin)
    : type === action.type || (isSizedAggression(type) && isSizedAggression(action.type));
