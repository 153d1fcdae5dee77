import type { SolversPlay } from '../../study/bestPlay';
import type { BetFigures, CheckFigures, HandFigures, RangePart } from '../record/handFigures';
import type { HeroAction } from '../record/stepChainRecord';

/**
 * What is true of the held hand, whatever it is called. A sentence about who is ahead, who pays, who folds or what is close asks
 * here first, and where nothing is known it isn't said.
 */
export type HandTruths = {
  /** What the hand wins from his whole range, and how much of it is weaker or stronger as the cards lie. */
  equity: number;
  ahead: number;
  behind: number;
  isAhead: boolean;
  isFarAhead: boolean;
  isBehind: boolean;
  /** How much of his own range the hand beats. Null where much of all hands is the same, as when the board plays. */
  place: number | null;
  /** The bet or raise that the hand makes, or of those that it doesn't make the smallest that its range does. */
  bet: BetFigures | null;
  /** More worse hands than better ones call it. */
  isPaid: boolean;
  /** A bluff makes better hands fold. This bet loses the worse ones alone. */
  foldsOnlyWorse: boolean;
  /** The hands that go on are better, and those that fold worse. For a hand that doesn't bet, whatever the size. */
  isCalledByBetter: boolean;
  /** Next to nothing worse goes on, whatever the size. */
  isNeverPaid: boolean;
  /** His calling hands are as good as all there. */
  blocksNoCalls: boolean;
  /** Clearly more of them are gone than any two cards take, and more than of the hands that fold: he calls less often. */
  blocksCalls: boolean;
  check: CheckFigures | null;
  /** The hand checks, and lets go when he bets. */
  foldsToBet: boolean;
  /** The hand checks, and seldom lets go when he bets. */
  staysAfterBet: boolean;
  /** He often bets after a check, which then neither keeps the pot small nor brings a card for free. */
  isBetAt: boolean;
  keepsPotSmall: boolean;
  /** How much of his range bets after a check although the hand beats it. None where the hand folds to the bet: it wins nothing then. */
  bluffs: number;
  /** What a call earns more than a fold, in solver chips. Null where the two aren't the choice. */
  callGains: number | null;
  /** A call costs nothing, measured by the solve's own values. */
  isCallPaid: boolean;
  /** Calling and folding are worth the same. */
  isCloseCall: boolean;
  /** A call earns next to nothing, however good the price looks. */
  isThinCall: boolean;
  /** So few chips between two plays mean nothing in this pot. */
  evenGap: number;
  /** The two best plays are worth the same. */
  isEven: boolean;
};

/** A solve is exact to a small part of the pot. */
const evenGapIn = (potChips: number) => Math.max(1.5, 0.01 * potChips);

const MOSTLY = 0.55;
const MUCH_THE_SAME = 0.3;
const NOTHING: RangePart = { share: 0, equity: 0, ahead: 0, even: 0, families: {} };
const behindIn = ({ share, ahead, even }: RangePart) => (share > 0 ? 1 - ahead - even : 0);

/** More worse hands than better ones call, and neither draws nor raises make up for it. */
export const isPaying = ({ calls, continues }: BetFigures) =>
  calls.share >= 0.03 && isMostlyWorse(calls) && calls.equity >= 0.5 && continues.equity >= 0.45;
/** Where many split the pot, few hands are worse, and fewer may be better. */
const isMostlyWorse = (part: RangePart) => part.ahead >= Math.min(0.5, Math.max(0.25, 1.3 * behindIn(part)));

/** What goes on is ahead of the hand, and cards to come can change that. A made hand wins its share as it is. */
export const winsByOuts = ({ continues }: BetFigures) => continues.equity >= Math.max(0.15, continues.ahead + 0.08);

export function handTruths(figures: HandFigures, mix: readonly HeroAction[], played: SolversPlay): HandTruths {
  const { pot, place, bets, check } = figures;
  const range = figures.range ?? NOTHING;
  const { equity, ahead } = range;
  const behind = behindIn(range);
  const isBetting = played.play === 'bet' || played.play === 'raise';
  const asked = isBetting ? bets.filter(({ code }) => code === played.code) : bets;
  const other = mix.find(({ label, freq }) => freq >= 0.02 && asked.some(({ code }) => code === label));
  const bet = asked.find(({ code }) => code === other?.label) ?? asked[0] ?? null;
  const isOfAll = (holds: (one: BetFigures) => boolean) => asked.length > 0 && asked.every(holds);
  const evOf = (code: string) => mix.find(({ label }) => label === code)?.ev;
  const [call, fold] = [evOf('C'), evOf('F')];
  const callGains = call === undefined || fold === undefined ? null : call - fold;
  const evenGap = evenGapIn(pot);
  const isBetAt = (check?.bets.share ?? 0) >= 0.4;
  const foldsToBet = (check?.heroFolds ?? 0) >= MOSTLY;
  return {
    equity,
    ahead,
    behind,
    // Of hands that mostly split the pot fewer are worse, and fewer yet are better.
    isAhead: ahead >= 0.5 && ahead - behind >= 0.1 && equity >= 0.52,
    isFarAhead: ahead >= 0.8 && equity >= 0.82,
    isBehind: behind >= MOSTLY && equity <= 0.48,
    place: range.even >= MUCH_THE_SAME ? null : place,
    bet,
    isPaid: bet !== null && isPaying(bet),
    foldsOnlyWorse: bet !== null && bet.folds.ahead >= 0.85,
    isCalledByBetter: isOfAll(
      ({ continues, folds }) => behindIn(continues) >= 0.6 && (folds.share < 0.02 || folds.ahead >= 0.55),
    ),
    isNeverPaid: isOfAll(({ continues }) => continues.share > 0 && continues.ahead <= 0.1),
    blocksNoCalls: bet !== null && bet.calls.share > 0.05 && bet.blocked <= 0.04,
    blocksCalls: bet !== null && bet.calls.share > 0.05 && bet.blocked >= Math.max(0.15, bet.blockedFolds),
    check,
    foldsToBet,
    staysAfterBet: (check?.heroFolds ?? 1) <= 0.25,
    isBetAt,
    keepsPotSmall: played.play === 'check' && !isBetAt && !foldsToBet,
    bluffs: check && !foldsToBet ? check.bets.share * check.bets.ahead : 0,
    callGains,
    isCallPaid: callGains === null || callGains >= -evenGap,
    isThinCall: callGains !== null && callGains <= 2 * evenGap,
    isCloseCall: callGains !== null && Math.abs(callGains) <= evenGap,
    evenGap,
    isEven: played.gap !== null && Math.abs(played.gap) <= evenGap,
  };
}
