/*
 * Supplies fallback stories for explaining a decision, each pairing conditions on the play and the
 * hand's figures with an evidence text and a lead sentence. The conditions come first: the text
 * builders assert that a bet, price or gap exists, so they may run only once the entry's
 * conditions have held. Several entries share an evidence text, so rewording one touches its
 * neighbours. The helpers below the table are read only when an entry's functions run.
 */
import { type Play, playOf } from '../../poker/actionCodes';
import { formatPct as pct } from '../../poker/numberFormats';
import { winsByOuts } from '../../readWorker/truths/handTruths';
import { capitalized } from '../../words/forms';
import { copyText, namingClause } from '../copy/copy';
import { thirdPerson } from '../phrases/actions';
import { frequencyPhrase, gapPhrase } from '../phrases/scales';
import {
  folds,
  inEveryRegister,
  isBet,
  isCheck,
  isRiver,
  type Mechanism,
  type MechanismContext,
  payers,
} from './mechanism';

/**
 * The street is tested first, so on the river bet may be null; on earlier streets the caller must
 * know that it exists.
 */
const hasOuts = ({ street, truths: { bet } }: MechanismContext) => street !== 'river' && winsByOuts(bet!);
const betEvidence = ({ truths: { bet } }: MechanismContext) => ({
  betFold: pct(bet!.folds.share),
  betCont: pct(bet!.continues.share),
  vsContEq: pct(bet!.continues.equity),
  gainsClause: '',
});

/** For hands that no other story fits: they come last. */
export const SPARE_MECHANISMS = [
  {
    id: 'slow_play',
    hisHands: 'all',
    // A check by the last to act on the river ends the hand, so there is no later bet to wait for
    // and the story is ruled out.
    when: it => isCheck(it) && !(isRiver(it) && it.isLastToAct) && folds(it) >= 0.35,
    isTrue: ({ truths }) => truths.isFarAhead,
    evidence: it => copyText('slow_play.evidence', { eq: pct(it.truths.equity), fold: pct(folds(it)) }),
    ...inEveryRegister(it => it.say('slow_play.lead.any', 15)),
  },
  {
    id: 'keep_in',
    hisHands: 'all',
    // Fewer folds are enough than for slow_play, but isTrue asks more of them: at 0.25 folds
    // slow_play is out, and this holds only if folds.ahead is 0.85 or more.
    when: it => isCheck(it) && !(isRiver(it) && it.isLastToAct) && folds(it) >= 0.2,
    isTrue: ({ truths }) => truths.isAhead && truths.bet!.folds.ahead >= 0.85,
    evidence: it => copyText('slow_play.evidence', { eq: pct(it.truths.equity), fold: pct(folds(it)) }),
    ...inEveryRegister(it => it.say('keep_in.lead.any', 0, { folds: pct(folds(it)) })),
  },
  {
    id: 'worse_when_called',
    hisHands: 'others',
    // The cap is the lower of 0.5 and equity less 0.08: equity 0.70 gives 0.50, equity 0.50 gives
    // 0.42. The null test also covers the assertions in the texts below.
    when: it =>
      isCheck(it) && it.truths.bet !== null && it.truths.bet.continues.equity <= Math.min(0.5, it.truths.equity - 0.08),
    evidence: it => copyText('worse_when_called.evidence', betEvidence(it)),
    ...inEveryRegister(it =>
      it.say(`worse_when_called.lead.${isRiver(it) && it.isLastToAct ? 'showdown' : 'clear'}`, 26, {
        equity: pct(it.truths.equity),
        called: pct(it.truths.bet!.continues.equity),
      }),
    ),
  },
  {
    id: 'few_pay',
    hisHands: 'all',
    when: isBet,
    isTrue: ({ truths }) => truths.isPaid,
    evidence: it => copyText('value_farm_bet.evidence', betEvidence(it)),
    ...inEveryRegister(it => {
      const who = payers(it);
      // The product is the part of his whole range that continues and is behind: 0.5 × 0.6 = 0.30
      // takes the clear lead, 0.4 × 0.5 = 0.20 the few_pay one.
      const { share, ahead } = it.truths.bet!.continues;
      return it.say(share * ahead >= 0.25 ? 'value_farm_bet.lead.clear' : 'few_pay.lead.any', 6, {
        betContFreq: frequencyPhrase(share * ahead),
        payersClauseV1: namingClause('value_farm_bet.clause.payers_v1', 'payers', who),
        payersClauseV2: who ? `, especially ${who}` : '',
      });
    }),
  },
  {
    id: 'protect',
    hisHands: 'all',
    when: it => (isBet(it) || it.played.play === 'raise') && !isRiver(it) && folds(it) >= 0.25,
    // With folds.equity at most 0.9, the folding hands give up at least a tenth of the equity, so
    // there is something to protect against.
    isTrue: ({ truths: { isAhead, bet } }) => isAhead && bet!.folds.ahead >= 0.6 && bet!.folds.equity <= 0.9,
    evidence: it => copyText('pressure_bet.evidence', betEvidence(it)),
    ...inEveryRegister(it => it.say('protect.lead.any', 24, { folds: pct(folds(it)) })),
  },
  {
    id: 'cheap_bluff',
    hisHands: 'threats',
    // A gap of null counts as 0 and passes; only a negative one fails.
    when: it => isBet(it) && folds(it) >= 0.2 && (it.played.gap ?? 0) >= 0,
    isTrue: it => !it.truths.isAhead && (!it.truths.foldsOnlyWorse || hasOuts(it)),
    evidence: it => copyText('pressure_bet.evidence', betEvidence(it)),
    ...inEveryRegister(it =>
      it.say(`cheap_bluff.lead.${hasOuts(it) ? 'live' : 'none'}`, 24, { folds: pct(folds(it)) }),
    ),
  },
  {
    id: 'price_call',
    hisHands: 'all',
    tellsStanding: true,
    // Asks for three points above the price: needing 0.28 means having at least 0.31.
    when: it =>
      it.played.play === 'call' &&
      it.price !== undefined &&
      it.truths.equity >= it.price.required_equity + 0.03 &&
      !it.truths.isThinCall,
    evidence: it => copyText('price_call.evidence', { ahead: pct(it.truths.ahead), eq: pct(it.truths.equity) }),
    ...inEveryRegister(it =>
      it.say('price_call.lead.any', 28, { eq: pct(it.truths.equity), req: pct(it.price!.required_equity) }),
    ),
  },
  {
    id: 'either_way',
    hisHands: 'all',
    when: it => it.played.gap !== null,
    isTrue: ({ truths }) => truths.isEven,
    evidence: ({ played }) => copyText('co_optimal.evidence.gap', { gapPhrase: gapPhrase(played.gap!) }),
    ...inEveryRegister(it =>
      it.say('either_way.lead.any', 1, {
        Other: capitalized(PLAYING[bestOther(it)]),
        mostly: it.played.share >= 0.9 ? 'almost always' : 'mostly',
        does: thirdPerson(it.played.play),
      }),
    ),
  },
] as const satisfies Mechanism[];

const PLAYING: Record<Play, string> = {
  fold: 'folding',
  check: 'checking',
  call: 'calling',
  bet: 'betting',
  raise: 'raising',
};

/**
 * Drops the rows of the same play, so another bet size is no alternative to a bet. At least one
 * row must remain, since reduce throws on an empty list; on equal EV the earlier row stays.
 */
function bestOther({ chain: { policy }, isFacing, played }: MechanismContext): Play {
  const others = policy.mix.filter(({ label }) => playOf(label, isFacing) !== played.play);
  return playOf(others.reduce((best, one) => (one.ev > best.ev ? one : best)).label, isFacing);
}
