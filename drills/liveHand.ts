import { legalMoves } from '../betting/betting';
import type { ActionScriptEntry, HandFlags, HandRecord } from '../handHistory/handRecord';
import { seatName } from '../handHistory/positions';
import { isDecision } from '../study/handActions';
import { DRILL_CHIPS_PER_BB } from './actionTexts';
import { type DrilledHand, type HandPlay, playDrilled, recordOfDrilled, withSeats } from './drilledHand';

/** An entry of the script. What the player sent comes back under his own id. */
type LiveEntry = ActionScriptEntry & { _meta?: { clientActionId: string } };

/** A hand in play as its player sees it. Drills write the button "BTN", and a street begins with its card. */
export function liveHandOf(id: string, hand: DrilledHand) {
  const { seats, villain, concept, choices } = hand;
  const play = playDrilled(hand);
  const record: HandRecord = withSeats(recordOfDrilled(hand), seats);
  let played = 0;
  const actionScript = record.actionScript.map((entry): LiveEntry => {
    if (entry.isNewStreet || !isDecision(entry)) return entry;
    const { clientActionId } = choices[played++]!;
    return clientActionId ? { ...entry, _meta: { clientActionId } } : entry;
  });
  const { street } = play;
  const isNewStreet = play.toAct !== null && actionScript.at(-1)!.street !== street;
  const info: HandFlags & { villainPos: string } = { ...record.info, villainPos: seatName(seats[villain]!) };
  return {
    ...record,
    _id: id,
    coachHandId: id,
    source: 'drill-play' as const,
    concept,
    info,
    actionScript: isNewStreet ? [...actionScript, { isNewStreet: true as const, street }] : actionScript,
  };
}

/** What the next bet or raise may be, in big blinds. */
export function betConstraintsOf({ betting, toAct }: HandPlay) {
  const raiseTo = toAct === null ? null : legalMoves(betting).raiseTo;
  const inBb = (chips: number) => chips / DRILL_CHIPS_PER_BB;
  const least = inBb(raiseTo?.least ?? 0);
  return { minBet: least, minRaise: least, maxBet: inBb(raiseTo?.most ?? 0) };
}
