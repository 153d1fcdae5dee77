import { formatPct as pct } from '../../poker/numberFormats';
import { winsByOuts } from '../../readWorker/truths/handTruths';
import { capitalized } from '../../words/forms';
import { copyText, namingClause } from '../copy/copy';
import { frequencyPhrase } from '../phrases/scales';
import {
  beatenBettors,
  beatenHands,
  betterBettors,
  bluffingHands,
  inEveryRegister,
  type Mechanism,
  type MechanismContext,
  payers,
} from './mechanism';

const isCheck = ({ played }: MechanismContext) => played.play === 'check';
const isBet = ({ played }: MechanismContext) => played.play === 'bet';
const isRiver = ({ street }: MechanismContext) => street === 'river';
/** How often he bets after a check. Null where he doesn't act next. */
const stabOf = ({ truths }: MechanismContext) => truths.check?.bets.share ?? null;
const isOftenBetAt = (it: MechanismContext) => (stabOf(it) ?? 0) >= 0.45;
const stabFreq = (it: MechanismContext) => frequencyPhrase(stabOf(it)!);
const stabEvidence = ({ truths: { check } }: MechanismContext) => ({
  stab: pct(check!.bets.share),
  vsStabEq: pct(check!.bets.equity),
});
const betEvidence = ({ truths: { bet } }: MechanismContext) => ({
  betFold: pct(bet!.folds.share),
  betCont: pct(bet!.continues.share),
  vsContEq: pct(bet!.continues.equity),
});

/** What the hand does when he bets at its check. */
const planFor = ({ truths: { foldsToBet, staysAfterBet } }: MechanismContext) =>
  copyText(`plan.${foldsToBet ? 'folds' : staysAfterBet ? 'stays' : 'open'}`);

/** Where he may bet after the check. */
const checkPlan = (it: MechanismContext) => (it.truths.check ? ` ${planFor(it)}` : '');

const goesOn = ({ truths: { bet } }: MechanismContext) => (bet && bet.continues.share > 0.02 ? bet.continues : null);
const hasOuts = ({ street, truths: { bet } }: MechanismContext) => street !== 'river' && winsByOuts(bet!);
const foldsOut = ({ truths: { bet } }: MechanismContext) => bet?.folds.share ?? 0;

/** What comes after the check of a hand that wins little. */
function quietPlan(it: MechanismContext) {
  if (isRiver(it) && it.truths.ahead <= 0.05) return 'lost';
  if (it.truths.foldsToBet) return 'folds';
  if (!it.truths.keepsPotSmall) return 'bet';
  return isRiver(it) ? 'river' : 'non_river';
}

/** Nobody has bet. The first that holds and has a voice speaks. */
export const OPEN_MECHANISMS = [
  {
    id: 'ambush',
    hisHands: 'others',
    tag: 'induce',
    when: it =>
      isCheck(it) && isOftenBetAt(it) && it.truths.check!.bets.ahead >= 0.6 && it.truths.check!.bets.equity >= 0.6,
    evidence: it => copyText('ambush.evidence', stabEvidence(it)),
    voice(it) {
      const prey = beatenBettors(it);
      return it.say('ambush.lead.clear', 2, {
        stabFreq: stabFreq(it),
        preyClauseA: namingClause('ambush.clause.prey_a', 'prey', prey),
        preyClauseB: namingClause('ambush.clause.prey_b', 'prey', prey),
      });
    },
    close: null,
  },
  {
    id: 'slow_play',
    hisHands: 'all',
    when: it =>
      isCheck(it) &&
      it.truths.isFarAhead &&
      !(isRiver(it) && it.isLastToAct) &&
      (foldsOut(it) >= 0.35 || (stabOf(it) ?? 0) >= 0.25),
    evidence: it => copyText('slow_play.evidence', { eq: pct(it.truths.equity), fold: pct(foldsOut(it)) }),
    ...inEveryRegister(it =>
      foldsOut(it) >= 0.35
        ? it.say('slow_play.lead.any', 15)
        : it.say('slow_play.lead.bets', 15, { stab: pct(stabOf(it)) }),
    ),
  },
  {
    id: 'white_flag',
    hisHands: 'threats',
    tellsStanding: true,
    when: it =>
      isCheck(it) &&
      it.played.register === 'clear' &&
      (it.truths.place ?? 1) <= 0.25 &&
      it.truths.isNeverPaid &&
      !it.truths.isAhead,
    evidence: ({ truths }) => copyText('white_flag.evidence', { place: pct(truths.place) }),
    voice: it =>
      it.say('white_flag.lead.clear', 3, {
        quietClause: copyText(`white_flag.clause.quiet.${quietPlan(it)}`),
        heroHasPrefix: copyText('white_flag.clause.hero_has_prefix.named', { heroDesc: capitalized(it.heroName) }),
      }),
    close: null,
  },
  {
    id: 'brace',
    hisHands: 'others',
    when({ truths: { check }, ...it }) {
      if (it.played.play !== 'check' || !check || check.bets.share < 0.55) return false;
      return check.bets.equity <= 0.45 && check.bets.ahead + check.bets.even <= 0.45;
    },
    evidence: it => copyText('brace.evidence', stabEvidence(it)),
    voice(it) {
      const threats = betterBettors(it);
      const bluffs = it.truths.bluffs >= 0.08 ? bluffingHands(it) : null;
      const first = it.say('brace.lead.clear', 12, {
        stabFreq: stabFreq(it),
        threatsClauseV1: namingClause('brace.clause.threats_v1', 'threats', threats),
        threatsClauseV2: namingClause('brace.clause.threats_v2', 'threats', threats),
      });
      const second = it.say('brace.lead.clear_bluffs', 12, {
        bluffsClause: bluffs ? copyText('brace.clause.bluffs', { bluffs }) : '',
        plan: planFor(it),
      });
      return [...first, ...second];
    },
    close: null,
  },
  {
    id: 'nothing_to_charge',
    hisHands: 'others',
    when: it => isCheck(it) && it.truths.isCalledByBetter && it.truths.bluffs >= 0.08 && it.truths.ahead >= 0.25,
    evidence: it => copyText('nothing_to_charge.evidence', { ...betEvidence(it), bluffs: pct(it.truths.bluffs) }),
    voice: it => it.say('nothing_to_charge.lead.clear', 4),
    close: it => it.say('nothing_to_charge.lead.close', 4),
  },
  {
    id: 'charge_window',
    hisHands: 'all',
    tag: 'deny',
    when: it =>
      isBet(it) &&
      it.truths.isAhead &&
      it.deck !== null &&
      (it.deck.losses >= 8 || it.deck.losses / it.deck.total >= 0.2) &&
      (it.truths.bet?.continues.equity ?? 0) >= 0.45,
    evidence: ({ deck }) =>
      copyText('charge_window.evidence', {
        losses: deck!.losses,
        total: deck!.total,
        worstClause: deck!.worst ? copyText('charge_window.clause.worst.named', { worst: deck!.worst }) : '',
      }),
    voice: it => it.say('charge_window.lead.clear', 5),
    close: ({ deck, say }) =>
      say('charge_window.lead.close', 5, { losses: deck!.losses, total: deck!.total, worst: deck!.worst }),
  },
  {
    id: 'value_farm_bet',
    hisHands: 'all',
    when: it => isBet(it) && it.truths.isPaid,
    evidence: it => copyText('value_farm_bet.evidence', betEvidence(it)),
    voice(it) {
      const who = payers(it);
      const { share, ahead } = it.truths.bet!.calls;
      const often = share * ahead >= 0.25 ? 'clear' : 'seldom';
      return it.say(`value_farm_bet.lead.${often}`, 6, {
        betContFreq: frequencyPhrase(share * ahead),
        payersClauseV1: namingClause('value_farm_bet.clause.payers_v1', 'payers', who),
        payersClauseV2: namingClause('value_farm_bet.clause.payers_v2', 'payers', who),
      });
    },
    close: null,
  },
  {
    id: 'pressure_bet',
    hisHands: 'threats',
    tag: 'semibluff',
    when: ({ truths: { bet, isAhead, isNeverPaid }, ...it }) =>
      it.played.play === 'bet' &&
      (!isAhead || isNeverPaid) &&
      bet !== null &&
      bet.folds.share >= 0.35 &&
      bet.continues.equity < 0.45,
    evidence: it =>
      copyText('pressure_bet.evidence', {
        ...betEvidence(it),
        gainsClause:
          hasOuts(it) && it.deck?.gains ? `, with ${it.deck.gains} of ${it.deck.total} next cards improving you` : '',
      }),
    voice(it) {
      const isWorsePaying = it.truths.bet!.continues.ahead >= 0.15;
      const outs = hasOuts(it) && (it.deck?.gains ?? 0) >= 6 ? 'live' : isWorsePaying ? 'ahead' : 'none';
      return it.say('pressure_bet.lead.clear', 7, {
        outsTailV1: copyText(`pressure_bet.clause.outs_v1.${outs}`),
        outsTailV2: copyText(`pressure_bet.clause.outs_v2.${outs}`),
      });
    },
    close: it =>
      it.say('pressure_bet.lead.close', 7, {
        foldClaim: `he folds to a bet ${frequencyPhrase(it.truths.bet!.folds.share)}`,
      }),
  },
  {
    id: 'cheap_bluff',
    hisHands: 'threats',
    when(it) {
      const { bet, isAhead, isPaid, foldsOnlyWorse } = it.truths;
      if (!isBet(it) || isAhead || isPaid || bet === null || bet.folds.share < 0.2) return false;
      if ((it.played.gap ?? 0) < 0) return false;
      return !foldsOnlyWorse || hasOuts(it);
    },
    evidence: it => copyText('pressure_bet.evidence', { ...betEvidence(it), gainsClause: '' }),
    voice: it => it.say(`cheap_bluff.lead.${hasOuts(it) ? 'live' : 'none'}`, 24, { folds: pct(foldsOut(it)) }),
    close: null,
  },
  {
    id: 'protect',
    hisHands: 'all',
    when: it =>
      isBet(it) &&
      it.truths.isAhead &&
      !isRiver(it) &&
      foldsOut(it) >= 0.25 &&
      (it.truths.bet?.folds.ahead ?? 0) >= 0.6,
    evidence: it => copyText('pressure_bet.evidence', { ...betEvidence(it), gainsClause: '' }),
    voice: it => it.say('protect.lead.clear', 24, { folds: pct(foldsOut(it)) }),
    close: null,
  },
  {
    id: 'range_read_check',
    hisHands: 'others',
    when: it => isCheck(it) && it.truths.isCalledByBetter && it.truths.ahead >= 0.25,
    evidence: it => copyText('range_read_check.evidence', { ahead: pct(it.truths.ahead), ...betEvidence(it) }),
    voice(it) {
      if (!it.truths.isAhead)
        return it.say(`range_read_check.lead.clear_${it.truths.behind >= 0.4 ? 'behind' : 'even'}`, 17);
      if (!it.truths.keepsPotSmall) return it.say('range_read_check.lead.clear_bet_at', 17, { plan: checkPlan(it) });
      const who = beatenHands(it);
      return it.say('range_read_check.lead.clear', 17, {
        who: who ? `his ${who}` : 'his weaker hands',
        tail: copyText(`range_read_check.clause.tail.${isRiver(it) ? 'river' : 'non_river'}`),
      });
    },
    close: it => it.say('range_read_check.lead.close', 17),
  },
  {
    id: 'worse_when_called',
    hisHands: 'others',
    when: it =>
      isCheck(it) && it.truths.equity >= 0.45 && (goesOn(it)?.equity ?? 1) <= Math.min(0.5, it.truths.equity - 0.08),
    evidence: it => copyText('range_read_check.evidence', { ahead: pct(it.truths.ahead), ...betEvidence(it) }),
    voice: it =>
      it.say(`worse_when_called.lead.${isRiver(it) && it.isLastToAct ? 'showdown' : 'clear'}`, 26, {
        equity: pct(it.truths.equity),
        called: pct(goesOn(it)!.equity),
      }),
    close: null,
  },
  {
    id: 'keep_in',
    hisHands: 'all',
    when: it =>
      isCheck(it) &&
      it.truths.isAhead &&
      !(isRiver(it) && it.isLastToAct) &&
      foldsOut(it) >= 0.2 &&
      it.truths.bet!.folds.ahead >= 0.85,
    evidence: it => copyText('slow_play.evidence', { eq: pct(it.truths.equity), fold: pct(foldsOut(it)) }),
    voice: it => it.say('keep_in.lead.any', 0, { folds: pct(foldsOut(it)) }),
    close: null,
  },
  {
    id: 'weak_check',
    hisHands: 'others',
    when: it => isCheck(it) && it.truths.isBehind && !it.truths.isPaid && (goesOn(it)?.share ?? 0) >= 0.45,
    evidence: it => copyText('value_farm_bet.evidence', betEvidence(it)),
    voice: it => it.say('weak_check.lead.clear', 27, { continues: pct(goesOn(it)!.share), plan: checkPlan(it) }),
    close: null,
  },
  {
    id: 'pure_check_plan',
    hisHands: 'others',
    when: it => isCheck(it) && !it.truths.isEven && (stabOf(it) ?? 0) >= 0.25,
    evidence: it =>
      it.played.share > 0.995
        ? copyText('pure_check_plan.evidence', stabEvidence(it))
        : copyText('pure_check_plan.evidence_mixed', { share: pct(it.played.share), ...stabEvidence(it) }),
    voice: it =>
      it.say(it.played.share >= 0.9 ? 'pure_check_plan.lead.clear' : 'pure_check_plan.lead.lean', 14, {
        stabFreq: stabFreq(it),
        plan: planFor(it),
      }),
    close: null,
  },
] as const satisfies Mechanism[];
