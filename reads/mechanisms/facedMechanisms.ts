/*
 * Supplies the stories for a fold, a call or a raise against a bet. Each entry works from one
 * shared MechanismContext: `when` picks the decisions, `isTrue` holds the claim against the solve,
 * and the remaining callbacks turn the same figures into copy. The conditions overlap, so the
 * order of the array carries meaning: narrow stories stand before broad ones. The helpers below
 * the table are constants that its callbacks reach only when they are run, after the module has
 * loaded.
 */
import { formatPct as pct } from '../../poker/numberFormats';
import { capitalized } from '../../words/forms';
import { copyText, namingClause } from '../copy/copy';
import { LEAST_LOSS } from '../outlook/showdown';
import { classDisplayName, withHands } from '../phrases/handNames';
import { relationPhrase, shareWord } from '../phrases/scales';
import {
  asSeveral,
  beatenHands,
  betterHands,
  bluffs,
  inEveryRegister,
  type Mechanism,
  type MechanismContext,
  unmadeAmongBeaten,
} from './mechanism';

const isCall = ({ played }: MechanismContext) => played.play === 'call';
/**
 * Handed over directly as the `when` of value_raise while the table is being built, so it has to
 * be declared above the table.
 */
const isRaise = ({ played }: MechanismContext) => played.play === 'raise';
/**
 * The `!` checks nothing at run time, and without a price this throws. That is why clean_fold,
 * bluffcatch_call and draw_call test `price` before they compare equities.
 */
const needed = ({ price }: MechanismContext) => price!.required_equity;
const equity = ({ price }: MechanismContext) => price!.equity_vs_live_range;
const oneDecimal = { digits: 1 };

/** Who beats most of what bets catches no bluffs: he is paid. */
const isBluffCatcher = ({ truths }: MechanismContext) => truths.ahead < 0.7;
/**
 * Below 0.35 a call with a draw belongs to draw_call and is kept out of bluffcatch_call, while
 * value_farm_call turns it away with or without a draw. Exactly 0.35 is not far behind.
 */
const isFarBehind = ({ truths }: MechanismContext) => truths.ahead < 0.35;

/** Somebody has bet. */
export const FACED_MECHANISMS = [
  {
    id: 'cannot_lose',
    hisHands: 'all',
    tellsStanding: true,
    tag: 'freeroll',
    // Rests on the showdown figures alone, so there is no `isTrue`. The null test has to come
    // before the fields are read.
    when: it => isCall(it) && it.showdown !== null && it.showdown.lose < LEAST_LOSS && it.showdown.tie > 0.3,
    evidence: ({ showdown }) =>
      copyText(showdown!.ahead < 0.02 ? 'cannot_lose.evidence.split' : 'cannot_lose.evidence.full', {
        tie: shareWord(showdown!.tie),
      }),
    ...inEveryRegister(it => {
      // Takes the first donor with an equity of roughly 0.44 to 0.56, in the order of the list,
      // not the one nearest to 0.5. Without a matchup or such a donor the text speaks of made
      // hands.
      const even = it.facts.MATCHUP?.donors.find(([, eq]) => Math.abs(eq - 0.5) <= 0.06);
      return it.say(it.showdown!.ahead < 0.02 ? 'cannot_lose.lead.split' : 'cannot_lose.lead.any', 0, {
        chopName: even ? withHands(classDisplayName(even[0])) : 'made hands',
      });
    }),
  },
  {
    id: 'bluff_catch_price',
    hisHands: 'all',
    tellsStanding: true,
    tag: 'bluffcatch',
    // Winning 0.30 at showdown against a required 0.25 passes if at least 0.1 is lost as well. The
    // null test guards the two reads of `showdown` after it.
    when: it =>
      isCall(it) &&
      isBluffCatcher(it) &&
      it.showdown !== null &&
      it.showdown.ahead >= needed(it) &&
      it.showdown.lose >= 0.1,
    isTrue: ({ truths }) => truths.isCallPaid,
    evidence: it =>
      copyText('bluff_catch_price.evidence', { beat: pct(it.showdown!.ahead), req: pct(needed(it), oneDecimal) }),
    ...inEveryRegister(it => it.say('bluff_catch_price.lead.any', 8)),
  },
  {
    id: 'clean_fold',
    hisHands: 'threats',
    tellsStanding: true,
    when: it => it.played.play === 'fold' && it.price !== undefined,
    // A missing gain counts as 0. The fold is told only where calling would gain no more than
    // `evenGap`.
    isTrue: ({ truths }) => (truths.callGains ?? 0) <= truths.evenGap,
    evidence: it =>
      copyText('clean_fold.evidence', { reqEq: pct(needed(it)), relation: relationPhrase(equity(it), needed(it)) }),
    ...inEveryRegister(it => {
      // One function serves both registers, so it sorts out closeness itself. A fold that has the
      // price but cards still to come goes first, even when it is close, because the other
      // wordings would give the wrong reason for it.
      const isClose = it.truths.isCloseCall;
      if (foldsForLater(it)) return it.say(isClose ? 'clean_fold.lead.later_close' : 'clean_fold.lead.later', 9);
      if (isClose) return it.say('clean_fold.lead.close', 16);
      const dead = betterHands(it);
      const first = it.say('clean_fold.lead.clear', 9, {
        whatClaim: namingClause('clean_fold.clause.what', 'deadName', dead),
        bkKey: it.truths.behind > 0.02 ? 'b-beats' : 'lead',
      });
      // The clear fold is told in two parts, returned as one list. `asSeveral` makes the name fit
      // a plural verb: "top pair" becomes "top pair hands", while "sets" stays.
      const second = it.say('clean_fold.lead.clear_story', 9, {
        deadNameClauseV2: namingClause('clean_fold.clause.dead_name_v2', 'deadName', asSeveral(dead)),
      });
      return [...first, ...second];
    }),
  },
  {
    id: 'bluffcatch_call',
    hisHands: 'all',
    tellsStanding: true,
    tag: 'bluffcatch',
    // The negated pair mirrors draw_call, so no call can match both. `unmadeAmongBeaten` gives 0
    // without a range or when the hand beats 2% or less, which rules those out. With 0.40 beaten
    // and 0.24 of it unmade the result is 0.6, and the story fits.
    when: it =>
      isCall(it) &&
      isBluffCatcher(it) &&
      !(isFarBehind(it) && it.drawName !== null) &&
      it.price !== undefined &&
      unmadeAmongBeaten(it) >= 0.5,
    isTrue: ({ truths }) => truths.isCallPaid,
    evidence: it =>
      copyText('bluffcatch_call.evidence', {
        donorNames: beatenHands(it) ?? 'high-card bluffs',
        priceClause: `. You need ${pct(needed(it), oneDecimal)} to call and hold ${pct(equity(it), oneDecimal)}`,
      }),
    ...inEveryRegister(it => {
      const who = bluffs(it);
      // Both signs of a close call are needed here. A close register without a thin call goes on
      // to the clear wording.
      if (it.played.register === 'close' && it.truths.isThinCall) {
        return it.say('bluffcatch_call.lead.close', 19, { whoBare: who ? `${who} bluffs` : 'bluffs' });
      }
      // The shorter claim needs a name for the bluffs and a hand that beats no more than half. The
      // note on raises joins from a raise frequency of 0.1.
      return it.say(
        who && it.truths.ahead <= 0.5 ? 'bluffcatch_call.lead.clear' : 'bluffcatch_call.lead.clear_more',
        18,
        {
          me: capitalized(it.heroName),
          who: who ? `the ${who} bluffs` : 'his bluffs',
          priceLineText: copyText(`bluffcatch_call.price_room.${priceRoom(it)}`),
          raiseNote:
            raiseFreq(it) >= 0.1 ? ' The solver mixes in some raises too, but the call is the spine of the plan.' : '',
        },
      );
    }),
  },
  {
    id: 'draw_call',
    hisHands: 'all',
    tellsStanding: true,
    // Equity may fall a little short if cards are to come and the call is played at least 90% of
    // the time: needing 0.25, a hand with 0.22 still passes, since the floor is 0.20. On the river
    // `drawName` is null, so nothing matches there.
    when: it =>
      isCall(it) &&
      isFarBehind(it) &&
      it.drawName !== null &&
      it.price !== undefined &&
      (equity(it) >= needed(it) || isImpliedOddsCall(it)),
    isTrue: ({ truths }) => truths.isCallPaid,
    evidence: it =>
      copyText('draw_call.evidence', {
        ahead: pct(it.truths.ahead),
        req: pct(needed(it), oneDecimal),
        eq: pct(equity(it), oneDecimal),
      }),
    ...inEveryRegister(it => {
      const behindWord = copyText(`draw_call.word.${it.truths.behind >= 0.9 ? 'behind_all' : 'behind_most'}`);
      const draw = it.drawName;
      if (it.played.register === 'close' && it.truths.isEven) {
        return it.say('draw_call.lead.close', 22, { draw, priceClause: drawPrice(it) });
      }
      return isImpliedOddsCall(it)
        ? it.say('draw_call.lead.implied', 23, {
            behindWord,
            draw,
            who: asSeveral(betterHands(it)) ?? 'the hands that beat you now',
          })
        : it.say('draw_call.lead.clear', 21, { behindWord, draw, priceClause: drawPrice(it) });
    }),
  },
  {
    id: 'value_farm_call',
    hisHands: 'others',
    tag: 'keepin',
    // Looser than `isTrue` because of ties: ahead 0.4 and behind 0.2 gets in here, but is then
    // denied for being ahead of less than half.
    when: it => isCall(it) && it.facts.RANGE !== undefined && it.truths.behind <= 0.5 && !isFarBehind(it),
    isTrue: ({ truths }) => truths.ahead >= 0.5,
    // `soft` counts ties too: behind 0.3 gives 70%.
    evidence: it =>
      copyText(it.canBet ? 'value_farm_call.evidence' : 'value_farm_call.evidence_all_in', {
        soft: pct(1 - it.truths.behind),
      }),
    voice(it) {
      const who = beatenHands(it);
      if (!it.canBet) return it.say('value_farm_call.lead.all_in', 10, { mostly: who ? `, mostly ${who}` : '' });
      // Raising is mentioned only if it is a real option and there is a reason against it: it was
      // pruned, or better hands call it and the choice isn't even.
      if (!mayRaise(it) || !(it.isPruned || (it.truths.isCalledByBetter && !it.truths.isEven))) {
        return it.say('value_farm_call.lead.clear', 10, {
          betStillClauseV1: namingClause('value_farm_call.clause.bet_still_v1', 'who', who),
          betStillClauseV2: namingClause('value_farm_call.clause.bet_still_v2', 'who', who),
        });
      }
      const lead = it.say('value_farm_call.lead.clear_raiselive', 10, {
        favorClaim: `it folds out the ${who ?? 'junk'} he is betting and keeps the hands that beat you`,
        rkKey: raiseKey(it),
        mostClauseV2: namingClause('value_farm_call.clause.most_v2', 'who', who),
      });
      return it.isPruned ? [...lead, ...it.say('value_farm_call.lead.pruned_note', 10)] : lead;
    },
    close(it) {
      const who = beatenHands(it);
      const claims = {
        moneyClaimV1: who
          ? `his bet is full of ${who} that cannot beat you, and calling keeps them in`
          : 'most of his bet cannot beat you, and calling keeps exactly those hands in',
        aheadClaimV2: `he is still betting ${who ?? 'hands'} you beat`,
      };
      if (!mayRaise(it)) return it.say('value_farm_call.lead.close', 15, claims);
      const closingClaimV3 = `calling keeps his weaker hands in the pot${who ? `, mostly ${who}` : ''}`;
      return it.say('value_farm_call.lead.close_raiselive', 15, { ...claims, closingClaimV3, rkKey: raiseKey(it) });
    },
  },
  {
    id: 'pressure_raise',
    hisHands: 'threats',
    when: it => isRaise(it) && it.truths.behind > 0.45,
    // The null test also covers `voice`, which reads `bet!` and so must not run before this has
    // passed.
    isTrue: ({ truths: { bet, isPaid, behind } }) => bet !== null && !isPaid && behind >= 0.4 && bet.folds.share >= 0.2,
    evidence: it => copyText('pressure_raise.evidence', { beats: pct(it.truths.behind) }),
    voice(it) {
      // On the river no card can come to help, so the clause is dropped there whatever the equity.
      const isLive = it.street !== 'river' && it.truths.bet!.continues.equity >= 0.2;
      return it.say('pressure_raise.lead.clear', 0, {
        rkKey: raiseKey(it),
        liveClause: isLive ? ' You still have ways to win when called.' : '',
      });
    },
    close: null,
  },
  {
    id: 'value_raise',
    hisHands: 'others',
    when: isRaise,
    // `when` takes any raise, so this entry has to stay behind pressure_raise, or it would be
    // asked first about raises with weak hands.
    isTrue: ({ truths }) => truths.isPaid && truths.isAhead,
    evidence: it => copyText('value_raise.evidence', { chargedShare: pct(1 - it.truths.behind) }),
    voice: it => it.say('value_raise.lead.clear', 0),
    close: null,
  },
] as const satisfies Mechanism[];

/** The hand wins often enough for the price, if only nobody bet any more. */
const foldsForLater = (it: MechanismContext) => it.comingStreet !== null && equity(it) >= needed(it);

/**
 * What is left after the play itself and the folds, so it means raises only when the play is a
 * call. Calling 0.7 and folding 0.1 leaves 0.2. A mix without a fold entry counts as no folds.
 */
const raiseFreq = ({ chain, played }: MechanismContext) =>
  1 - played.share - (chain.policy.mix.find(({ label }) => label === 'F')?.freq ?? 0);
const mayRaise = (it: MechanismContext) => raiseFreq(it) >= 0.05 || it.isPruned;
const raiseKey = ({ answer, isPruned }: MechanismContext) => (answer || isPruned ? 'foldraise' : 'lead');

/**
 * Equity 0.36 against a needed 0.25 is "clear", 0.30 is "ok" and 0.26 is "thin", as is anything
 * short of the price. The result completes a copy key, so a new word needs a text of its own.
 */
function priceRoom(it: MechanismContext) {
  const room = equity(it) - needed(it);
  return room >= 0.08 ? 'clear' : room >= 0.03 ? 'ok' : 'thin';
}

/**
 * Cheap means 1.3 times the needed equity: with 0.20 needed, 0.30 is cheap and 0.22 merely covers
 * it.
 */
const drawPrice = (it: MechanismContext) =>
  copyText(`draw_call.word.${equity(it) >= 1.3 * needed(it) ? 'price_cheap' : 'price_covers'}`);

/** A little short of the price, and called all the same. */
const isImpliedOddsCall = (it: MechanismContext) =>
  it.comingStreet !== null && it.played.share >= 0.9 && equity(it) < needed(it) && equity(it) >= 0.8 * needed(it);
