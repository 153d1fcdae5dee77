import { formatPct as pct } from '../../poker/numberFormats';
import { copyText } from '../copy/copy';
import { LEAST_LOSS } from '../outlook/showdown';
import { classDisplayName, withHands } from '../phrases/handNames';
import { shareWord } from '../phrases/scales';
import {
  beatenHands,
  betterHands,
  bluffs,
  inEveryRegister,
  losesToBluffs,
  type Mechanism,
  type MechanismContext,
} from './mechanism';

const isCall = ({ played }: MechanismContext) => played.play === 'call';
const isRaise = ({ played }: MechanismContext) => played.play === 'raise';
const needed = ({ price }: MechanismContext) => price!.required_equity;
const equity = ({ truths }: MechanismContext) => truths.equity;
const oneDecimal = { digits: 1 };

/** Somebody has bet. The first that holds and has a voice speaks. */
export const FACED_MECHANISMS = [
  {
    id: 'cannot_lose',
    hisHands: 'all',
    tellsStanding: true,
    tag: 'freeroll',
    when: it => isCall(it) && it.showdown !== null && it.showdown.lose < LEAST_LOSS && it.showdown.tie > 0.3,
    evidence: ({ showdown }) =>
      copyText(showdown!.ahead < 0.02 ? 'cannot_lose.evidence.split' : 'cannot_lose.evidence.full', {
        tie: shareWord(showdown!.tie),
      }),
    ...inEveryRegister(it => {
      const even = it.facts.MATCHUP?.donors.find(([, eq]) => Math.abs(eq - 0.5) <= 0.06);
      return it.say(it.showdown!.ahead < 0.02 ? 'cannot_lose.lead.split' : 'cannot_lose.lead.any', 0, {
        chopName: even ? withHands(classDisplayName(even[0])) : 'made hands',
      });
    }),
  },
  {
    id: 'clean_fold',
    hisHands: 'threats',
    tellsStanding: true,
    when: it =>
      it.played.play === 'fold' &&
      it.price !== undefined &&
      (foldsForLater(it) || equity(it) < needed(it)) &&
      (it.truths.callGains ?? 0) <= it.truths.evenGap &&
      !isEitherWay(it),
    evidence: it =>
      copyText('clean_fold.evidence', { reqEq: pct(needed(it), oneDecimal), eq: pct(equity(it), oneDecimal) }),
    ...inEveryRegister(it => {
      const isClose = it.truths.isCloseCall;
      if (foldsForLater(it)) return it.say(isClose ? 'clean_fold.lead.later_close' : 'clean_fold.lead.later', 9);
      const isShort = it.comingStreet !== null && needed(it) - equity(it) > 0.04;
      if (isClose) return it.say(`clean_fold.lead.${isShort ? 'close_short' : 'close'}`, 16);
      if (it.truths.behind >= 0.5 && losesToBluffs(it)) return it.say('clean_fold.lead.weak', 9);
      const better = it.truths.behind >= 0.5 ? betterHands(it) : null;
      return it.say(it.truths.behind >= 0.5 ? 'clean_fold.lead.clear' : 'clean_fold.lead.price', 9, {
        especially: better ? `, mostly with ${better}` : '',
      });
    }),
  },
  {
    id: 'draw_call',
    hisHands: 'all',
    tellsStanding: true,
    when: it =>
      isCall(it) &&
      it.truths.ahead < 0.5 &&
      it.truths.isCallPaid &&
      it.drawName !== null &&
      it.price !== undefined &&
      (equity(it) >= needed(it) || isImpliedOddsCall(it)),
    evidence: it =>
      copyText('draw_call.evidence', {
        ahead: pct(it.truths.ahead),
        req: pct(needed(it), oneDecimal),
        eq: pct(equity(it), oneDecimal),
      }),
    ...inEveryRegister(it => {
      if (it.truths.behind < 0.55)
        return it.say('draw_call.lead.live', 21, { draw: it.drawName, priceClause: drawPrice(it) });
      const behindWord = copyText(`draw_call.word.${it.truths.behind >= 0.9 ? 'behind_all' : 'behind_most'}`);
      const draw = it.drawName;
      return isImpliedOddsCall(it)
        ? it.say('draw_call.lead.implied', 23, { behindWord, draw })
        : it.say('draw_call.lead.clear', 21, { behindWord, draw, priceClause: drawPrice(it) });
    }),
  },
  {
    id: 'bluffcatch_call',
    hisHands: 'all',
    tellsStanding: true,
    tag: 'bluffcatch',
    // What wins by its outs catches nothing.
    when: it =>
      isCall(it) &&
      it.price !== undefined &&
      it.truths.isCallPaid &&
      !it.truths.isAhead &&
      it.truths.ahead >= Math.max(0.15, 0.6 * it.truths.equity) &&
      bluffs(it) !== null,
    evidence: it =>
      copyText('bluffcatch_call.evidence', {
        ahead: pct(it.truths.ahead),
        req: pct(needed(it), oneDecimal),
        eq: pct(equity(it), oneDecimal),
      }),
    ...inEveryRegister(it => {
      const who = bluffs(it);
      if (it.played.register === 'close' && it.truths.isCloseCall)
        return it.say('bluffcatch_call.lead.close', 19, { who });
      return it.say('bluffcatch_call.lead.clear', 18, {
        who,
        priceLineText: copyText(`bluffcatch_call.price_room.${priceRoom(it)}`),
        raiseNote: raiseFreq(it) >= 0.1 ? ' The solver mixes in some raises, too.' : '',
      });
    }),
  },
  {
    id: 'bluff_catch_price',
    hisHands: 'all',
    tellsStanding: true,
    tag: 'bluffcatch',
    when: it =>
      isCall(it) &&
      it.showdown !== null &&
      it.truths.isCallPaid &&
      equity(it) >= needed(it) &&
      !it.truths.isAhead &&
      it.truths.ahead >= 0.15 &&
      it.truths.behind >= 0.2 &&
      !isEitherWay(it),
    evidence: it =>
      copyText('bluff_catch_price.evidence', { beat: pct(it.truths.ahead), req: pct(needed(it), oneDecimal) }),
    ...inEveryRegister(it =>
      it.say('bluff_catch_price.lead.any', 8, { eq: pct(it.truths.equity), req: pct(needed(it)) }),
    ),
  },
  {
    id: 'value_farm_call',
    hisHands: 'others',
    tag: 'keepin',
    when: it => isCall(it) && it.truths.isAhead,
    evidence: it => copyText('value_farm_call.evidence', { ahead: pct(it.truths.ahead), eq: pct(equity(it)) }),
    voice(it) {
      const who = beatenHands(it);
      if (!it.canBet) {
        return it.say('value_farm_call.lead.all_in', 10, { mostly: who ? `, mostly ${who}` : '' });
      }
      return it.truths.isCalledByBetter
        ? it.say('value_farm_call.lead.raise_loses', 10, { who: who ?? 'hands' })
        : it.say('value_farm_call.lead.clear', 10, { who: who ?? 'plenty of worse hands' });
    },
    close: null,
  },
  {
    id: 'price_call',
    hisHands: 'all',
    tellsStanding: true,
    when: it => isCall(it) && it.price !== undefined && hasRoom(it),
    evidence: it => copyText('value_farm_call.evidence', { ahead: pct(it.truths.ahead), eq: pct(equity(it)) }),
    voice: it => it.say('price_call.lead.clear', 28, { eq: pct(equity(it)), req: pct(needed(it)) }),
    close: null,
  },
  {
    id: 'pressure_raise',
    hisHands: 'threats',
    when: ({ truths: { bet, behind, isPaid }, ...it }) =>
      it.played.play === 'raise' && bet !== null && !isPaid && behind >= 0.4 && bet.folds.share >= 0.2,
    evidence: ({ truths: { bet, behind } }) =>
      copyText('pressure_raise.evidence', { behind: pct(behind), folds: pct(bet!.folds.share) }),
    voice(it) {
      const isLive = it.street !== 'river' && it.truths.bet!.continues.equity >= 0.2;
      return it.say('pressure_raise.lead.clear', 0, {
        liveClause: isLive ? ' You still have ways to win when called.' : '',
      });
    },
    close: null,
  },
  {
    id: 'value_raise',
    hisHands: 'others',
    when: it => isRaise(it) && it.truths.isPaid && it.truths.isAhead,
    evidence: ({ truths: { bet } }) =>
      copyText('value_farm_bet.evidence', {
        betCont: pct(bet!.continues.share),
        vsContEq: pct(bet!.continues.equity),
      }),
    voice: it => it.say('value_raise.lead.clear', 0),
    close: null,
  },
] as const satisfies Mechanism[];

/** A call that earns something, and needs no other reason. */
const hasRoom = (it: MechanismContext) => equity(it) >= needed(it) + 0.03 && !it.truths.isThinCall;

/** A hand that both calls and folds, since both are worth the same: neither needs a reason. */
const isEitherWay = ({ truths, played }: MechanismContext) => truths.isCloseCall && played.share < 0.75;

/** The hand wins often enough for the price, if only nobody bet any more. */
const foldsForLater = (it: MechanismContext) => it.comingStreet !== null && equity(it) >= needed(it);

const raiseFreq = ({ chain, played }: MechanismContext) =>
  1 - played.share - (chain.policy.mix.find(({ label }) => label === 'F')?.freq ?? 0);

function priceRoom(it: MechanismContext) {
  if (it.truths.isThinCall) return 'thin';
  const room = equity(it) - needed(it);
  return room >= 0.08 ? 'clear' : room >= 0.03 ? 'ok' : 'thin';
}

const drawPrice = (it: MechanismContext) =>
  copyText(
    `draw_call.word.${equity(it) >= 1.3 * needed(it) && !it.truths.isThinCall ? 'price_cheap' : 'price_covers'}`,
  );

/** A little short of the price, and called all the same. */
const isImpliedOddsCall = (it: MechanismContext) =>
  it.comingStreet !== null && equity(it) < needed(it) && equity(it) >= 0.8 * needed(it);
