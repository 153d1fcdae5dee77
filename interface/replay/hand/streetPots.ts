/*
 * Corrects pots in a hand's script and header when the stored figures fit one particular counting
 * error. The script is first reduced to steps that carry the expected error, and the hand is
 * changed only if these explain every jump between neighbouring pots. The running excess is then
 * taken off each entry, and the excess left at the end of a street off the header's pot for the
 * next one.
 */
import { roundChips } from '../../../figures/rounding';
import type { HandHeader, HandPost, PlayerChipsEntry, ScriptAction } from '../../../handHistory/handRecord';
import { oncePerHand } from './oncePerHand';
import { addsChips, BETTING_STREETS, isAction, isBigBlind, isSmallBlind, type ReplayHand } from './replayHand';

/**
 * `overcount` is what a raiser had in front before raising. It shows up only in the next step's
 * `pot`: the small blind with 1 in front raises to a `potAfter` of 9, and the next `pot` says 10.
 */
type PotStep = { place: number; entry: ScriptAction; pot: number; potAfter: number; overcount: number };

/** Some records count the chips that a raiser already had in front a second time, in every pot that follows. */
export const repairStreetPots = oncePerHand(hand => {
  const { actionScript, header } = hand;
  if (!actionScript) return hand;
  const steps = potSteps(hand);
  // Pots that already join up are left alone, as are scripts with fewer than two steps. A single
  // jump of another size also leaves the hand as it is.
  if (isExplainedBy(steps, () => 0) || !isExplainedBy(steps, ({ overcount }) => overcount)) return hand;

  const script = [...actionScript];
  const tooMuchAfter: Partial<Record<ScriptAction['street'], number>> = {};
  let tooMuch = 0;
  for (const { place, entry, pot, potAfter, overcount } of steps) {
    const action = { ...entry.action, pot: roundChips(pot - tooMuch), potAfter: roundChips(potAfter - tooMuch) };
    script[place] = { ...entry, action };
    // Added after the entry is corrected, because a raise inflates the pots behind it and not its
    // own. A collect empties the pot and the excess with it.
    tooMuch = entry.action.type === 'collect' ? 0 : roundChips(tooMuch + overcount);
    tooMuchAfter[entry.street] = tooMuch;
  }
  return { ...hand, actionScript: script, ...(header && { header: withPots(header, tooMuchAfter) }) };
});

function potSteps({ actionScript = [], playerChips, header, posts }: ReplayHand): PotStep[] {
  const steps: PotStep[] = [];
  const inFront = new Map<number, number>();
  actionScript.forEach((entry, place) => {
    if (!isAction(entry) || entry.street === 'showdown') return;
    const { type, amount = 0, pot, potAfter } = entry.action;
    if (!isAmount(pot) || !isAmount(potAfter)) return;
    // Chips in front count for one street only.
    if (entry.street !== steps.at(-1)?.entry.street) inFront.clear();

    const seat = entry.playerIndex;
    const blind = entry.street === 'preflop' ? blindPostedBy(seat, playerChips, header, posts) : 0;
    // The blind stands in only until the seat's first step; after that the map holds the seat's
    // total, even when it is 0.
    const before = inFront.get(seat) ?? blind;
    const added = addsChips(entry) ? amount : type === 'bet-returned' ? -amount : 0;
    inFront.set(seat, roundChips(before + added));
    steps.push({ place, entry, pot, potAfter, overcount: type === 'raise' ? before : 0 });
  });
  return steps;
}

/** Whether each pot differs from the one before by just what `jumpAfter` says. */
const isExplainedBy = (steps: PotStep[], jumpAfter: (step: PotStep) => number) =>
  steps.every((step, i) => {
    const last = steps[i - 1];
    if (!last) return true;
    const isTaken = last.entry.action.type === 'collect';
    // After a collect the next pot has to be about 0; otherwise it continues from the last
    // `potAfter`.
    const jump = step.pot - (isTaken ? 0 : last.potAfter);
    return Math.abs(jump - (isTaken ? 0 : jumpAfter(last))) <= 0.005;
  });

/** The pot at the start of a street is that at the end of the one before. */
function withPots(header: HandHeader, tooMuchAfter: Partial<Record<ScriptAction['street'], number>>): HandHeader {
  if (!header.pots) return header;
  const pots = { ...header.pots };
  let tooMuch = 0;
  BETTING_STREETS.forEach((street, i) => {
    const next = BETTING_STREETS[i + 1] ?? 'showdown';
    // A street without steps keeps the excess of the one before, so after an all-in on the flop
    // the later pots are lowered too.
    tooMuch = tooMuchAfter[street] ?? tooMuch;
    if (isAmount(pots[next])) pots[next] = roundChips(pots[next] - tooMuch);
  });
  return { ...header, pots };
}

/** By what he posted, which can be less than the blind, or by his position when the record tells no posts of his. */
export function blindPostedBy(
  seat: number,
  playerChips: PlayerChipsEntry[] = [],
  header?: HandHeader,
  posts: HandPost[] = [],
): number {
  const posted = new Map(posts.filter(post => post.playerIndex === seat).map(({ type, amount }) => [type, amount]));
  // The position is asked only if the seat has no posts at all; a seat with just an ante gets 0.
  const player = posted.size === 0 ? playerChips[seat] : undefined;
  const [bb, sb] = [header?.bb || 0, header?.sb || 0];
  // With a big blind of 2, a post of 1.5 counts as 1.5 and one of 3 as 2.
  if (posted.has('bb') || isBigBlind(player)) return Math.min(bb, posted.get('bb') ?? bb);
  return posted.has('sb') || isSmallBlind(player) ? Math.min(sb, posted.get('sb') ?? sb) : 0;
}

const isAmount = (value: number | null | undefined): value is number => Number.isFinite(value);
