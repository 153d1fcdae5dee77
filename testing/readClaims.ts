/*
 * Checks sentences and tags about a poker hand, or about a whole range, against solved figures and
 * returns a message for what they contradict. Each claim pairs a pattern with a predicate: when
 * the pattern matches, the predicate must hold, and words captured by the pattern reach it as
 * slots. For a single hand, toldOf first turns the figures into a Told, which the predicates
 * share; for a range, the figures come from a solver node and the nodes its actions lead to. A
 * text that matches no pattern yields nothing, so an empty result means that no known claim
 * failed. Claims are tested independently of each other, so one text can fail several, and the
 * order of the tables only sets the order of messages.
 */
import { sumOf } from '../figures/sums';
import { classifyCombo } from '../poker/comboClass';
import type { SolveViewerNode } from '../poker/solverNode';
import { asBluffs, classDisplayName, withHands } from '../reads/phrases/handNames';
import { cardsOf } from '../study/archetype';
import type { SolvedFigures, SolvedPart } from './solvedFigures';

/** A sentence that says something about the hand, and what the solve must say then. Slots of the sentence come as they stand. */
type Claim = [says: RegExp, isTrue: (it: Told, slots: string[]) => boolean];

/** The figures of a hand, and of them what its play is about. */
type Told = SolvedFigures & {
  /** What the hand does most: all sizes of a bet together. */
  does: 'X' | 'F' | 'C' | 'B';
  /**
   * True when the main action and the best action of another kind lie so near in ev that either
   * could be chosen. It looks at ev alone, while isClose also looks at how often the hand mixes.
   */
  isEven: boolean;
  /** That, or it often does something else. */
  isClose: boolean;
  /** The bet or raise that is spoken of. For a hand that makes none every one that its range makes. */
  bets: SolvedFigures['actions'];
  /**
   * Set only when the hand can check and that check is answered. Predicates that read it with `!`
   * need it to be there, while those that use `?.` or test it first also work without it.
   */
  check: SolvedFigures['actions'][number] | undefined;
};

/**
 * Codes that begin with B, R or A all become 'B', so that different sizes add up as one kind of
 * play. Any other code keeps its first letter, and the cast relies on that being X, F or C.
 */
const kindOf = (code: string) => (/^[BRA]/.test(code) ? 'B' : (code[0] as Told['does']));

/**
 * Works out once what the predicates need. The figures must hold at least one action that is
 * spoken of, because the reductions below have no start value and throw on an empty list.
 */
function toldOf(figures: SolvedFigures): Told {
  const { actions, pot } = figures;
  const playedAs = (kind: Told['does']) => actions.filter(({ code }) => kindOf(code) === kind);
  // Counts every action of the kind, rare all-ins included, and so can exceed namedShareOf. It
  // serves only isClose: a main play made less than 65% of the time counts as close even if its ev
  // is clearly best.
  const shareOf = (kind: Told['does']) => playedAs(kind).reduce((sum, { freq }) => sum + freq, 0);
  // An all-in is spoken of only where it is the rule.
  const named = actions.filter(({ code, freq }) => code[0] !== 'A' || freq > 0.5);
  // Leaves out the rare all-ins. With a bet at 0.3, an all-in at 0.3 and a check at 0.4, betting
  // counts as 0.3 here, so the hand is said to check.
  const namedShareOf = (kind: Told['does']) => sumOf(named, ({ code, freq }) => (kindOf(code) === kind ? freq : 0));
  // Compares the kinds by their total, not by their single actions: bets at 0.3 and 0.25 beat a
  // check at 0.45. On a tie the kind listed first stays, because only a greater share replaces it.
  const does = named
    .map(({ code }) => kindOf(code))
    .reduce((best, one) => (namedShareOf(one) > namedShareOf(best) ? one : best));
  // The one action that stands for the main kind. Of bets at 0.3 and 0.25 it is the first, and its
  // ev alone enters the gap.
  const most = named
    .filter(({ code }) => kindOf(code) === does)
    .reduce((best, one) => (one.freq > best.freq ? one : best));
  // Taken from all actions and not from the named ones, so a rare all-in still counts as an
  // alternative to a check or call. Other bet sizes are no alternative to a bet, since they are of
  // the same kind.
  const others = actions.filter(({ code }) => kindOf(code) !== does);
  // Negative when a less frequent kind of play has the higher ev. If there is no other kind, the
  // maximum of nothing is -Infinity and the gap becomes Infinity, so the hand isn't even.
  const gap = most.ev - Math.max(...others.map(({ ev }) => ev));
  // Only answered bets can be judged by folds and calls, and sizes played below 0.01 are dropped.
  // If the hand's main bet fails this test, `bets` ends up empty: predicates built on `every` then
  // hold and those built on `some` fail, unless they check the length.
  const made = actions.filter(({ code, isAnswered, played }) => kindOf(code) === 'B' && isAnswered && played >= 0.01);
  // The fixed 2 decides up to a pot of 100, and above that the share of the pot does: at a pot of
  // 300 a gap of 6 in either direction is still even.
  const isEven = Math.abs(gap) <= Math.max(2, 0.02 * pot);
  return {
    ...figures,
    does,
    isEven,
    isClose: isEven || shareOf(does) < 0.65,
    bets: does === 'B' ? made.filter(one => one === most) : made,
    check: actions.find(({ code, isAnswered }) => code === 'X' && isAnswered),
  };
}

/**
 * All three limits must hold. Ahead 0.5, behind 0.4 and equity 0.52 pass; ahead 0.5 with behind
 * 0.45 fails, because the lead of 0.05 is under 0.08.
 */
const isAhead = ({ range }: Told) => range.ahead >= 0.49 && range.ahead - range.behind >= 0.08 && range.equity >= 0.515;
/**
 * Rests on equity alone and doesn't include isAhead, so a claim that needs both has to ask for
 * both.
 */
const isFarAhead = ({ range }: Told) => range.equity >= 0.75;
/**
 * Not the opposite of isAhead: a hand with 0.48 ahead and 0.48 behind is neither. The equity limit
 * keeps out hands that are behind now but win more than half the time, such as 0.6 behind with
 * 0.55 equity.
 */
const isBehind = ({ range }: Told) => range.behind >= 0.5 && range.equity <= 0.5;
/**
 * Has to hold at each size counted in `bets`. The length is tested first because `every` is true
 * of an empty list, and without a bet nobody calls.
 */
const isCalledByBetter = ({ bets }: Told) => bets.length > 0 && bets.every(({ goesOn }) => goesOn.behind >= 0.58);
/**
 * Stricter than isUnpaid: at each counted size at most 12% of the hands that go on may be worse.
 * Like isCalledByBetter it is false when there is no bet to judge.
 */
const isNeverPaid = ({ bets }: Told) => bets.length > 0 && bets.every(({ goesOn }) => goesOn.ahead <= 0.12);
/**
 * One paying size is enough, and no bets means not paid. The share of worse callers needed grows
 * with the better ones but stays between 0.25 and 0.5: with 0.1 behind it is 0.25, with 0.3 behind
 * 0.375, and with 0.45 behind it stops at 0.5.
 */
const isPaid = ({ bets }: Told) =>
  bets.some(
    ({ calls, goesOn }) =>
      calls.ahead >= Math.min(0.5, Math.max(0.25, 1.25 * calls.behind)) &&
      calls.equity >= 0.49 &&
      goesOn.equity >= 0.44,
  );
/**
 * Not the negation of isPaid, since the limits overlap on purpose for borderline hands: calls with
 * 0.5 ahead and 0.5 equity, and 0.46 equity against all that go on, satisfy both. Having no bet
 * counts as unpaid.
 */
const isUnpaid = ({ bets }: Told) =>
  bets.length === 0 ||
  bets.some(({ calls, goesOn }) => calls.ahead <= 0.52 || calls.equity <= 0.52 || goesOn.equity <= 0.47);
/** A bet that the range makes once in a hundred times may count as one or not. */
const foldsWorse = ({ bets }: Told) =>
  bets.every(({ folds, played }) => played < 0.015 || folds.share < 0.03 || folds.ahead >= 0.53);
/**
 * The part of his whole range that bets after a check although this hand beats it. If 0.4 of the
 * range bets and the hand is ahead of 0.3 of that, the result is 0.12. After a check, `raises`
 * stands for his bets. Without an answered check there are none, hence 0.
 */
const bluffs = ({ check }: Told) => (check ? check.raises.share * check.raises.ahead : 0);
/** The bet is worth no less than a check. */
const bluffPays = (it: Told) => it.does === 'B' && it.bets.every(({ ev }) => ev >= it.actions[0]!.ev - 0.01 * it.pot);
/**
 * Compares the whole code and not just its first letter. The action must exist, or reading its ev
 * throws, so claims about calling may only match texts about a hand that can both call and fold.
 */
const worthOf = ({ actions }: Told, wanted: string) => actions.find(({ code }) => code === wanted)!.ev;
/**
 * Positive when calling is worth more than folding: a call at 5 and a fold at -2 give 7. Claims
 * allow a margin around 0, so a call and a fold of nearly equal worth can satisfy sentences for
 * either.
 */
const callGains = (it: Told) => worthOf(it, 'C') - worthOf(it, 'F');
/** What folds to a bet, and would have bet after a check. */
const foldsOrStabs = ({ bets, check }: Told) => bets.map(({ folds }) => folds.those(check!.raises.does));
/** Ties count half. */
const beatenIn = ({ ahead, even }: SolvedPart) => ahead + even / 2;
/**
 * The slot is a percentage as text and the figure a fraction: "43" fits 0.415, as 43 and 41.5
 * differ by less than 2 points. A missing slot parses to NaN, whose comparison is false, so the
 * claim counts as contradicted.
 */
const isNear = (slot: string | undefined, figure: number) => Math.abs(Number.parseFloat(slot!) - 100 * figure) <= 2;
/**
 * Builds a predicate that accepts the number if it fits at least one counted bet, because the text
 * needn't say which size it means. With no counted bets it is false.
 */
const ofBets =
  (slot: string | undefined, part: 'folds' | 'goesOn' | 'calls', figure: 'share' | 'equity' | 'ahead') => (it: Told) =>
    it.bets.some(bet => isNear(slot, bet[part][figure]));

/** As exactly as the solve knows it. */
const callPays = (it: Told) => callGains(it) >= -Math.max(1.5, 0.01 * it.pot);
/** He bets after the check no more than about half the time. */
const staysSmall = ({ check }: Told) => !check || check.raises.share <= 0.55;

/**
 * Fixes the board first and returns a function from hand to name, since the same hand is named
 * differently on different boards. areMost and isLargest both use it, so they compare names made
 * in the same way.
 */
const nameOn = (board: string[]) => (hand: string) => classDisplayName(classifyCombo(cardsOf(hand), board).desc);
/** "ace-high and low pocket pairs" are most of the hands of a part that stand so to the hand, and most of them do. */
function areMost(names: string | undefined, part: SolvedPart, side: 'ahead' | 'behind', { board }: Told): boolean {
  const nameOf = nameOn(board);
  // Splits the phrase into single names and gathers the hands of each within the part. A hand
  // belongs to a name if any of four spellings fits: with "hands" added by the helper, plain, as
  // bluffs, or simply followed by " hands".
  const named = names!
    .split(/, | and /)
    .map(name =>
      part.those(hand =>
        [withHands(nameOf(hand)), nameOf(hand), asBluffs(nameOf(hand)), `${nameOf(hand)} hands`].includes(name),
      ),
    );
  // Weighs each named group by how much of it stands on the wanted side: shares of 0.2 at 0.9 and
  // 0.1 at 0.8 give 0.18 + 0.08 = 0.26.
  const together = named.reduce((sum, some) => sum + some.share * some[side], 0);
  // Every named group must itself lie at least half on that side, so a large group can't carry a
  // wrong one. Together they need 45% of all such hands: for a part with share 0.5 and 0.8 ahead
  // that is 0.45 × 0.4 = 0.18, which 0.26 meets.
  return named.every(some => some[side] >= 0.5) && together >= 0.45 * part.share * part[side];
}

/** How much of his range has this name. All pocket pairs are one thing. */
function isLargest(name: string | undefined, { range, board }: Told): boolean {
  const nameOf = nameOn(board);
  // The anchors make the replacement apply to whole names only. Since the three kinds of pairs
  // merge, the text has to say "pocket pairs"; "overpairs" is no group of its own here and would
  // fail.
  const groupOf = (hand: string) =>
    withHands(nameOf(hand)).replace(/^(overpairs|(low|middle) pocket pairs)$/, 'pocket pairs');
  // First collects the names that occur, then measures each one, so that the named group can be
  // compared with all its rivals.
  const shares = new Map<string, number>();
  // Uses `those` just to visit the hands: the callback notes the group of each and the returned
  // part is dropped.
  range.those(hand => {
    shares.set(groupOf(hand), 0);
    // Picks no hand, as only the visit matters.
    return false;
  });
  // Setting a key that is already in the map adds no entry, so changing the map during this loop
  // doesn't prolong it.
  for (const group of shares.keys()) shares.set(group, range.those(hand => groupOf(hand) === group).share);
  // The tolerance lets nearly equal groups both count as largest: 0.214 passes against 0.218. A
  // name that isn't among the groups gives undefined, and the comparison is then false.
  return shares.get(name!)! >= Math.max(...shares.values()) - 0.005;
}

/** Everything that can be worked out: who is ahead, who pays, who folds, what is close, and what a call keeps in. */
const READ_CLAIMS: Claim[] = [
  [/^(Slow Play|You are far ahead)|You are far ahead/, isFarAhead],
  [/\bYou are ahead\b(?! of|,? enough)|You are the favourite/, isAhead],
  [/You are ahead enough/, isAhead],
  [/worse hands will not pay/, it => it.bets.length > 0 && isUnpaid(it)],
  [
    /not paying a bet yet, and better hands will not fold/,
    it => isCalledByBetter(it) && it.bets.some(({ folds }) => folds.behind <= 0.155),
  ],
  [/only his strongest hands call/, isCalledByBetter],
  [/Checking gives up the value/, it => isPaid(it) && it.bets.some(({ ev }) => ev > it.actions[0]!.ev + 1)],
  [
    /you are well ahead of|that are paying you|drawing thin/,
    it => it.check!.raises.ahead >= 0.53 && it.check!.raises.equity >= 0.55,
  ],
  [/Most of (what bets into you|his bets|his betting range) /, it => it.range.ahead >= 0.49],
  [/showdown ahead/, isAhead],
  [/(against|into) better hands/, it => it.range.behind >= 0.04],
  [/(?<!you |folding )are close(?! to even)/, it => it.isClose],
  [/outdraw you|charges worse hands/, it => !it.isRiver && isAhead(it)],
  [/put money in with hands you beat/, it => bluffs(it) >= 0.07 && (it.foldsAfterCheck ?? 0) <= 0.6],
  [/and not much else/, it => it.range.ahead <= 0.51],
  [
    /fold to a bet are largely the ones that bluff when you check/,
    it =>
      foldsOrStabs(it).some((both, place) => both.share >= 0.45 * it.bets[place]!.folds.share && both.ahead >= 0.49),
  ],
  [/You beat (\[?most of (his|what he)|most of)/, it => it.range.ahead >= 0.5],
  [/Most of what is left, you beat/, it => it.range.ahead >= 0.5],
  [/What is left is mostly hands that beat you|Most of what is left has you beat/, it => it.range.behind >= 0.5],
  [
    /(Too much|Much) of his (betting )?range has you beat|betting range has you beat too often/,
    it => it.range.behind >= 0.38,
  ],
  [/You are behind most of his range right now|^Behind most/, it => it.range.behind >= 0.5],
  [/You are behind most of his range(?! right now)/, isBehind],
  [/behind almost everything/i, it => it.range.behind >= 0.85],
  [/You beat his bluffs and lose to his value/, it => it.range.ahead >= 0.1 && it.range.behind >= 0.09],
  [/no showdown value/, it => it.range.ahead <= 0.15],
  [
    /little showdown value|Your hand is weak/,
    it => it.range.share > 0 && it.range.equity <= 0.52 && it.range.ahead <= 0.5,
  ],
  [/showdown value you have|keeps your showdown value/, it => it.range.ahead >= 0.2],
  [/Nothing he bets( here)? has you beat|Nothing in his betting range beats you/, it => it.range.behind <= 0.02],
  [/it beats almost nothing/, it => it.range.ahead <= 0.12],

  [/[Ww]orse hands (still )?(call(?! you)|pay)|hands willing to pay|value from worse/, isPaid],
  [/Put the stack in for value|Bet to get paid by that range/, isPaid],
  [/for value and protection/, it => !it.isRiver && isPaid(it)],
  [/^Peel|for the chance to improve/, it => !it.isRiver && (it.range.ahead <= 0.56 || it.range.equity <= 0.53)],
  [/Check with a draw|Check this marginal hand/, it => !it.isRiver && it.range.equity <= 0.82],
  [/^Semibluff/, it => !it.isRiver && (it.range.ahead <= 0.56 || it.range.equity <= 0.53)],
  [
    /hands that can still catch up/,
    it => !it.isRiver && it.bets.every(({ folds }) => folds.share >= 0.15 && folds.ahead >= 0.5),
  ],
  [/nearly all of it worse|worse hands stay in the pot/, it => it.bets.some(({ folds }) => folds.ahead >= 0.8)],
  [/make better hands fold/, it => it.bets.every(({ folds }) => folds.share >= 0.2 && folds.behind >= 0.45)],
  [/[Yy]our outs|with outs to/, it => !it.isRiver && it.bets.every(({ goesOn }) => goesOn.equity > goesOn.ahead)],
  [/beat some of the hands that go on/, it => it.bets.every(({ goesOn }) => goesOn.ahead >= 0.13)],
  [/Even many of his bluffs/, it => it.range.behind >= 0.5],
  [
    /^(Pure|Blocker) Bluff|^Bluff Raise/,
    it => it.range.equity <= 0.52 && it.bets.some(({ folds }) => folds.ahead <= 0.9),
  ],
  [/[Tt]ake the showdown/, it => (it.foldsAfterCheck ?? 0) < 0.6],
  [/can still pay you/, isPaid],
  [
    /must improve before they can pay|improve enough to (call|pay)|nothing worth paying with|his hands are this weak/,
    it => isAhead(it) && isUnpaid(it),
  ],
  [/Worse hands will not call|nothing worse pays a bet|only gets action from better/, isNeverPaid],
  [
    /(?<!Mostly )better (hands|ones) (call|stay)|what calls has you beat|[Bb]etter hands are the ones that call|A bet gets action from better/,
    isCalledByBetter,
  ],
  [/[Ww]orse hands (mostly )?fold|What you beat (mostly )?folds to a bet/, foldsWorse],
  [/raising gets action from better/, it => it.bets.some(({ goesOn }) => goesOn.behind >= 0.5)],
  [/keeps the hands that beat you/, it => foldsWorse(it) && it.bets.every(({ goesOn }) => goesOn.behind >= 0.5)],
  [/mostly hands you beat\. Call to keep/, foldsWorse],
  [/^Clean Value/, it => it.bets.some(({ calls }) => calls.ahead >= 0.55)],
  [/Worse hands call you/, it => it.bets.some(({ calls }) => calls.ahead >= 0.55)],
  [/gets called by worse hands/, isPaid],
  [/Mostly better hands call/, it => it.bets.some(({ calls }) => calls.behind >= 0.48)],
  [/Only better calls/, it => it.bets.some(({ calls }) => calls.ahead <= 0.1)],
  [
    /gives up right away|hands that fold to a bet, so bet|Takes it down/,
    it => it.bets.every(({ folds }) => folds.share >= 0.3),
  ],
  [
    /[Cc]heck(ing)? .*(let|gives) his weaker hands|check and let him bluff|a check lets him bluff|Let (him bluff|Him Bluff)|lets those hands pay you/,
    it => (it.foldsAfterCheck ?? 0) <= 0.56,
  ],
  [/You mostly fold to (the|that) bet/, it => it.foldsAfterCheck! >= 0.5],
  [/You mostly go on against (the|that) bet/, it => it.foldsAfterCheck! <= 0.5],
  [/Most of those hands could still catch up/, it => !it.isRiver && it.bets.every(({ folds }) => folds.ahead >= 0.5)],
  [/enough for a bluff of this size|At this size that is enough/, bluffPays],
  [
    /You win ([\d.]+)% of the time against this bet/,
    (it, [slot]) => isNear(slot, it.range.equity) && callGains(it) > 0,
  ],
  [/he goes on ([\d.]+)% of the time/, (it, [slot]) => ofBets(slot, 'goesOn', 'share')(it)],
  [/He folds a lot/, it => it.bets.every(({ folds }) => folds.share >= 0.48)],
  [/a bet folds out much of his range/, it => it.bets.some(({ folds }) => folds.share >= 0.33)],
  [
    /He (?:would raise a bet|raises your bet) ~?([\d.]+)% of the time/,
    (it, [slot]) => it.bets.some(({ raises }) => isNear(slot, raises.share)),
  ],
  [/([\d.]+)% of his range bets then although you beat it/, (it, [slot]) => isNear(slot, bluffs(it))],
  [/Expect a raise|He will raise often/, it => it.bets.every(({ raises }) => raises.share >= 0.18)],
  [/He rarely raises/, it => it.bets.every(({ raises }) => raises.share <= 0.07)],
  [
    /ways? to win when (he continues|called)/,
    it => !it.isRiver && it.bets.every(({ goesOn }) => goesOn.equity >= 0.13),
  ],

  [
    /[Cc]heck (to|and) let his weaker hands bluff|gives his weaker hands room to bluff|a check lets him bluff|check and let him bluff|He still bluffs/,
    it => bluffs(it) >= 0.07,
  ],
  [
    /Let (him bluff|Him Bluff)|tries to bluff at the pot|He still bets hands that you beat|Hands that would fold to a bet bluff/,
    it => bluffs(it) >= 0.07,
  ],
  [
    /mostly with .* you are ahead of|most of that is .* that you beat|you beat most of those bets/,
    it => it.check!.raises.ahead >= 0.5,
  ],
  [
    /most of what bets has you beat|mostly with .* that (have you beat\.|beat you\.|have you in bad shape)/,
    it => (it.check?.raises ?? it.range).behind >= 0.49,
  ],
  [/pot small|Control the pot/, staysSmall],
  [/largest part of his range is ([^(.]+?)(?: \(|\.)/, (it, [name]) => isLargest(name, it)],
  [/mostly with (?!hands)(.*) you are ahead of/, (it, [names]) => areMost(names, it.check!.raises, 'ahead', it)],
  [/most of that is (.*) that you beat/, (it, [names]) => areMost(names, it.check!.raises, 'ahead', it)],
  [
    /mostly with (?!hands)(.*) that (?:have you beat\.|beat you\.|have you in bad shape)/,
    (it, [names]) => areMost(names, it.check!.raises, 'behind', it),
  ],
  [/has you beat(?: too often)?, mostly with ([^.]*)\./, (it, [names]) => areMost(names, it.range, 'behind', it)],
  [/You beat most of what he bets, mostly ([^.]*)\./, (it, [names]) => areMost(names, it.range, 'ahead', it)],
  [/betting (?!plenty of)(.*) into you/, (it, [names]) => areMost(names, it.range, 'ahead', it)],
  [/folds out the (?!weak|hands)(.*) you beat/, (it, [names]) => areMost(names, it.range, 'ahead', it)],
  [/and keep his (?!weaker)(.*) in /, (it, [names]) => areMost(names, it.range, 'ahead', it)],
  [
    /(?:above all with|call this bet, especially|worse ones do, especially) ([^.]*)\./,
    (it, [names]) => it.bets.some(({ calls }) => areMost(names, calls, 'ahead', it)),
  ],
  [/(?:catches the|just enough) (?!bluffs)([^.]*?) bluffs/, (it, [names]) => areMost(names, it.range, 'ahead', it)],
  [/still beat his (.*?) bluffs/, (it, [names]) => areMost(names, it.check!.raises, 'ahead', it)],
  [/Check\/Fold|[Cc]heck and (mostly )?fold/, it => it.foldsAfterCheck! >= 0.55],
  [/gives? up the pot/, it => it.range.equity <= 0.12],

  [/Either Works|Both actions work|worth about the same|Close to a/, it => it.isEven],
  [/thin value bet and a check are close/, it => it.isEven && isPaid(it)],
  [/Close Call|Calling and folding are close/, it => Math.abs(callGains(it)) <= Math.max(3, 0.02 * it.pot)],
  [/Folding gives up a little/, it => callGains(it) > 0],
  [/Let it go|close fold|enough for you to call|\. Fold\.$/, it => callGains(it) <= Math.max(1.5, 0.01 * it.pot)],
  [/A raise loses value/, it => it.actions.every(({ code, ev }) => !'RA'.includes(code[0]!) || ev < worthOf(it, 'C'))],
  [/could still catch up/, it => it.bets.some(({ folds }) => folds.equity <= 0.92)],
  [
    /It is a close fold|[Cc]alling is close|come out close in EV/,
    it => Math.abs(callGains(it)) <= Math.max(3, 0.02 * it.pot),
  ],
  [/(?<!Not )enough bluffs to call|bluffs (just )?enough|not need to bluff much|price is good enough/, callPays],
  [
    /([\d.]+)% of his range folds to a bet but bluffs when you check(?:, and you beat (every one|nearly all))?/,
    (it, [share, most]) =>
      foldsOrStabs(it).some(both => isNear(share, both.share) && beatenIn(both) >= (most ? 0.75 : 0)),
  ],
  [
    /bet themselves when you check|folds out some hands that would bluff/,
    it => foldsOrStabs(it).some(both => both.share * both.ahead >= 0.03),
  ],
  [
    /Hands that would fold to a bet bluff when you check(, and you beat nearly all)?/,
    (it, [most]) => foldsOrStabs(it).some(both => both.share >= 0.05 && beatenIn(both) >= (most ? 0.75 : 0.5)),
  ],
  [/Folding gives up a little value/, it => callGains(it) > 0],
  [
    /draw has the equity at this price|price (just covers it|is cheap)/,
    it => callPays(it) && it.range.equity >= it.required - 0.005,
  ],
  [/comes back on top with ([\d.]+)%/, (it, [slot]) => it.bets.some(({ raises }) => isNear(slot, raises.share))],
  [/He gives up with ([\d.]+)% of his range/, (it, [slot]) => ofBets(slot, 'folds', 'share')(it)],
  [/almost exactly the equity the call needs/, it => Math.abs(it.range.equity - it.required) <= 0.035],
  [/Calling gains nothing over folding/, it => Math.abs(callGains(it)) <= Math.max(2, 0.02 * it.pot)],
  [/Calling costs too much/, it => callGains(it) <= -Math.max(1.5, 0.01 * it.pot)],
  [/Bluffing does not work/, it => it.does === 'X' && it.actions[0]!.freq >= 0.8],
  [
    /keeps? (those|worse|the weaker) hands in|keep (the weaker hands|them) in/,
    // A call for the last chips leaves nobody anything to fold to.
    it => !it.isFacing || it.actions.some(({ code }) => /^[RA]/.test(code)),
  ],
  [/You have the price now/, it => it.range.equity >= it.required && !it.isRiver],
  [/Good price/, it => it.range.equity >= it.required],
  [
    /Not enough equity|wins too rarely|don't have the equity|does not bluff enough|Not enough bluffs/,
    it => it.range.equity < it.required,
  ],
  [/draw is live|to see a card|free card|next card|another street|streets to come|outdraw/i, it => !it.isRiver],

  [/You have the nut advantage/, ({ nuts }) => nuts.own >= nuts.his + 0.02],
  [/You have (far more|somewhat more|more) of the strongest hands/, ({ bestTenth: { own, his } }) => own > his],
  [/He has more of the strongest hands/, ({ bestTenth: { own, his } }) => his > own],
  [/considerably more nutted hands/, ({ nuts }) => nuts.own >= 1.4 * nuts.his],
  [/He has the nut advantage/, ({ nuts }) => nuts.his >= nuts.own + 0.02],
  [/near the bottom of your range/, it => it.standing <= 0.46],
  [/Almost anything else you could hold/, it => it.standing <= 0.28],
  [/one of the best hands you can have here/i, it => it.standing >= 0.88],
  [/near the top of your range/, it => it.standing >= 0.68],
  [/Very few hands in your range are stronger/, it => it.standing >= 0.85],

  [
    /^You have ([\d.]+)% equity against (?:his range|the range that bets)/,
    (it, [slot]) => isNear(slot, it.range.equity),
  ],
  [
    /(?:and|only) ([\d.]+)% against the hands that go on when you bet/,
    (it, [slot]) => ofBets(slot, 'goesOn', 'equity')(it),
  ],
  [/He folds ([\d.]+)% of (?:his range|the time)/, (it, [slot]) => ofBets(slot, 'folds', 'share')(it)],
  [/He continues ([\d.]+)% of the time/, (it, [slot]) => ofBets(slot, 'goesOn', 'share')(it)],
  [
    /([\d.]+)% (?:equity )?(?:against(?! it)|when he)/,
    (it, [slot]) =>
      isNear(slot, it.range.equity) ||
      ofBets(slot, 'goesOn', 'equity')(it) ||
      (!!it.check && isNear(slot, it.check.raises.equity)),
  ],
  [
    /([\d.]+)% of his range goes on and you have ([\d.]+)% against/,
    (it, [share, equity]) => it.bets.some(({ goesOn }) => isNear(share, goesOn.share) && isNear(equity, goesOn.equity)),
  ],
  [/\*?([\d.]+)%\*? of the hands that call a bet are worse/, (it, [slot]) => ofBets(slot, 'calls', 'ahead')(it)],
  [/You are ahead of ([\d.]+)% of (?:his range|what he bets)/, (it, [slot]) => isNear(slot, it.range.ahead)],
  [/You beat (?:only )?([\d.]+)% of/, (it, [slot]) => isNear(slot, it.range.ahead)],
  [
    /bets (about half the time|more often than not)/,
    it => !it.check || (it.check.raises.share >= 0.4 && it.check.raises.share <= 0.72),
  ],
  [/[Hh]e bets ([\d.]+)% of the time/, (it, [slot]) => !it.check || isNear(slot, it.check.raises.share)],
];

/**
 * Covers raises and all-ins too, because kindOf has turned them into 'B'.
 */
const isAggressive = ({ does }: Told) => does === 'B';
/**
 * Measured against the callers alone, without those who raise. With no counted bets it holds, and
 * the tag then depends on isAggressive.
 */
const goesOnWeak = ({ bets }: Told) => bets.every(({ calls }) => calls.equity <= 0.52);
/**
 * Both ends belong to the band, and the bands used below overlap, so a hand near a border may
 * carry either tag: a standing of 0.2 fits both the lower middle and the bottom.
 */
const isShare = (least: number, most: number) => (it: Told) => it.standing >= least && it.standing <= most;
/**
 * Adds up the actions whose code begins with one of the letters. With 'BRA', bets at 0.4 and 0.35
 * make 0.75 and pass. Rare all-ins count here, unlike in the choice of `does`.
 */
const plays = (letters: string) => (it: Told) =>
  it.actions.reduce((sum, { code, freq }) => (letters.includes(code[0]!) ? sum + freq : sum), 0) >= 0.7;

/** What a tag says of a hand, in whatever words it is told. */
const TAG_CLAIMS: Claim[] = [
  [/CHECK:TRAP/, it => it.does === 'X' && isFarAhead(it) && !(it.isRiver && it.isLast)],
  [/CHECK:PROTECT_RANGE|RANGE_PROTECTION/, it => it.does === 'X' && it.range.equity >= 0.55],
  [/REASONING:PROTECT_WEAK_RANGE/, it => it.does === 'X'],
  [/ACTION:CHECK:POT_CONTROL/, it => (it.check?.raises.share ?? 0) <= 0.45],
  [/POT_CONTROL/, it => it.does === 'X' && it.range.equity >= 0.35 && it.range.equity <= 0.8],
  [/ACTION:CHECK:REALIZE_EQ/, it => (it.check?.raises.share ?? 0) <= 0.45 || it.foldsAfterCheck! <= 0.6],
  [/REALIZE_EQ/, it => 'XC'.includes(it.does) && !it.isRiver],
  [/CHECK:WEAK/, it => it.does === 'X' && it.range.equity <= 0.5],
  [/(BET|RAISE|ALLIN):VALUE|EXTRACT_VALUE/, it => isAggressive(it) && isPaid(it)],
  [/:PROTECTION\]|VALUE_PROTECT|DENY_EQUITY/, it => isAggressive(it) && isAhead(it) && !it.isRiver],
  [/SEMI_BLUFF/, it => !it.isRiver],
  [/:(SEMI_)?BLUFF(_POLARIZED)?\]|TO_BLUFF|INTO_BLUFF/, it => isAggressive(it) && goesOnWeak(it)],
  [/BLUFF_CATCH\]/, it => it.does === 'C' && it.range.ahead >= 0.12 && it.range.behind >= 0.2],
  [/CALL:POT_ODDS/, it => it.does === 'C' && it.range.equity >= 0.85 * it.required],
  [/ALLIN:COMMITTED/, it => it.does !== 'F' && it.range.equity >= 0.4],
  [/SPR:STRATEGY/, it => it.does !== 'F'],
  [/PROTECTION_PRIORITY|BUILD_POT|MULTI_STREET/, it => !it.isRiver],
  [/DRAW_HEAVY_BOARD|WETNESS|NEXT_STREET|VULNERABLE/, it => !it.isRiver],
  [/VALUE_PREMIUM/, it => it.range.equity >= 0.5],
  [/STRENGTH:RANGE_TOP/, isShare(0.75, 1)],
  [/RANGE_UPPER_MID/, isShare(0.5, 1)],
  [/RANGE_LOWER_MID/, isShare(0.1, 0.5)],
  [/RANGE_BOTTOM/, isShare(0, 0.28)],
  [/MANDATORY_CHECK/, plays('X')],
  [/MANDATORY_(BET|RAISE)/, plays('BRA')],
  [/MANDATORY_CALL/, plays('C')],
];

/**
 * Returns each failing tag once, however many of its claims fail, whereas contradictions reports
 * every failed claim of a text.
 */
export function tagContradictions(tags: readonly string[], figures: SolvedFigures): string[] {
  const told = toldOf(figures);
  // All patterns that match a tag must hold. ACTION:CHECK:POT_CONTROL also matches the plain
  // POT_CONTROL, so it needs few bets after the check as well as a checking hand of middling
  // equity. Tags have no slots, hence the empty list.
  return tags.flatMap(tag =>
    TAG_CLAIMS.some(([says, isTrue]) => says.test(tag) && !isTrue(told, [])) ? `${figures.place}: ${tag}` : [],
  );
}

/** The claims of a text that the solve contradicts. */
export function contradictions(texts: readonly string[], figures: SolvedFigures): string[] {
  const told = toldOf(figures);
  return texts.flatMap(text => {
    // Removes the targets of links before the brackets and stars, so the patterns see running
    // text: "**Bet** into his [range](x)" becomes "Bet into his range". Stripping the targets
    // first also keeps their words from matching a claim.
    const plain = text.replace(/\]\([^)]*\)/g, '').replace(/[[*]/g, '');
    return READ_CLAIMS.flatMap(([says, isTrue]) => {
      // Only the first match of a pattern in a text is checked, so a second number in the same
      // wording goes unread. The patterns have no global flag and therefore keep no position from
      // one text to the next.
      const found = says.exec(plain);
      // Dropping the first entry leaves the captured slots. An optional group that didn't take
      // part arrives as undefined, which some predicates use to choose a milder limit. The message
      // quotes both the matched words and the whole text.
      return found && !isTrue(told, found.slice(1)) ? `${figures.place}: "${found[0]}" in "${plain}"` : [];
    });
  });
}

/** How often a decision's range takes the actions with these letters, and how often the other answers one of them so. */
type RangeShares = { does: (letters: string) => number; answers: (letters: string, answer: string) => number[] };
type RangeClaim = [says: RegExp, isTrue: (it: RangeShares, slot: string) => boolean];

/**
 * The list has one entry for each check that leads to another decision, and the first is enough.
 * Without such a check the share is 0, so claims that he bets fail and the claim that he mostly
 * checks behind holds.
 */
const betsAfterCheck = ({ answers }: RangeShares) => answers('X', 'BRA')[0] ?? 0;
/** What is said of a whole range by "BTN" against "BB". */
const RANGE_CLAIMS: RangeClaim[] = [
  [/BB gives up with ([\d.]+)% of his range/, ({ answers }, slot) => answers('BRA', 'F').some(f => isNear(slot, f))],
  [/folds out ([\d.]+)% of his range/, ({ answers }, slot) => answers('BRA', 'F').some(f => isNear(slot, f))],
  [/BTN bets with ([\d.]+)% of the range/, ({ does }, slot) => isNear(slot, does('BRA'))],
  [/BTN checks ([\d.]+)% of the time/, ({ does }, slot) => isNear(slot, does('X'))],
  [/it continues ([\d.]+)%/, ({ does }, slot) => isNear(slot, 1 - does('F'))],
  [/the whole range checks/, ({ does }) => does('X') >= 0.93],
  [/Almost every hand bets/, ({ does }) => does('BRA') >= 0.78],
  [/takes the pot more often than not/, ({ answers }) => answers('BRA', 'F').some(folds => folds >= 0.48)],
  [/BB bets (?:more often than not|usually|almost every time)/, it => betsAfterCheck(it) >= 0.53],
  [/BB mostly checks behind/, it => betsAfterCheck(it) <= 0.32],
];

/**
 * The last parameter is the node the texts speak of. `nodes` must hold the nodes that follow it,
 * since the other player's answers are read there.
 */
export function rangeContradictions(
  texts: readonly string[],
  nodes: readonly SolveViewerNode[],
  { menu, aggregate, edges, board, history }: SolveViewerNode,
): string[] {
  // `menu` and `aggregate` run in parallel: the share at a place belongs to the code at the same
  // place. A menu of X, B and R with 0.5, 0.3 and 0.2 gives 0.5 for 'BRA'.
  const shareOf = (at: Pick<SolveViewerNode, 'menu' | 'aggregate'>, letters: string) =>
    at.menu.reduce((sum, code, place) => sum + (letters.includes(code[0]!) ? at.aggregate[place]! : 0), 0);
  const shares: RangeShares = {
    does: letters => shareOf({ menu, aggregate }, letters),
    // Gives one share for each matching action instead of a total. Two bet sizes yield two fold
    // shares, and the claims accept a number that fits either.
    answers: (letters, answer) =>
      menu.flatMap((code, place) => {
        // The edges follow the order of the menu as well, so the same place finds where an action
        // leads.
        const { kind, child_node_index } = edges[place]!;
        // Actions that end the hand lead to no decision, and a child may also be absent from
        // `nodes`. Either way `next` is falsy and the action adds nothing to the list.
        const next = kind === 'decision' && nodes.find(({ node_index }) => node_index === child_node_index);
        return next && letters.includes(code[0]!) ? shareOf(next, answer) : [];
      }),
  };
  return texts.flatMap(text => {
    // Takes away single brackets and stars only. Unlike in contradictions, the target of a link
    // would stay in the text.
    const plain = text.replace(/[[\]*]/g, '');
    return RANGE_CLAIMS.flatMap(([says, isTrue]) => {
      const found = says.exec(plain);
      // These claims take at most one slot, and those without a number ignore it. The message
      // names the board and the actions so far, because the text alone doesn't tell which spot it
      // came from.
      return found && !isTrue(shares, found[1] ?? '') ? `${board.join(' ')} after "${history.join()}": "${plain}"` : [];
    });
  });
}
