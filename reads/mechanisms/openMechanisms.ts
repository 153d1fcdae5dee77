/*
 * Supplies the stories for a check or a bet when nobody has bet yet. The checks divide largely on
 * `stab`, how often the opponent bets after one: some stories need it high, one needs it low and
 * one needs it missing, while the last entry takes any check that has the figure and so must stay
 * last. Missing figures are settled by the number after `??`, which decides whether they pass a
 * test or fail it. `when` and `isTrue` also make the later `!` reads valid, so the wording
 * callbacks depend on those having passed.
 */
import { formatPct as pct } from '../../poker/numberFormats';
import { winsByOuts } from '../../readWorker/truths/handTruths';
import { exampleClasses } from '../../study/blockerImpact';
import { capitalized } from '../../words/forms';
import { copyText, namingClause } from '../copy/copy';
import { valueCheckPremise } from '../line/valueCheckPremise';
import { frequencyPhrase } from '../phrases/scales';
import {
  beatenBettors,
  beatenHands,
  betterBettors,
  bluffingHands,
  folds,
  isBet,
  isCheck,
  isRiver,
  type Mechanism,
  type MechanismContext,
  payers,
  payingHands,
} from './mechanism';

/**
 * An unknown frequency isn't often, but neither is it seldom: whoever negates this has to test for
 * null as well, as quiet_strong does.
 */
const isOften = ({ stab }: MechanismContext) => stab !== null && stab >= 0.55;
/**
 * Callers must have ruled out null, through `isOften` or a test of their own.
 */
const stabFreq = ({ stab }: MechanismContext) => frequencyPhrase(stab!);
/** What the hand wins from the hands that bet after a check, and from those that go on against a bet. Null where few do. */
const vsStab = ({ truths: { check } }: MechanismContext) =>
  check && check.bets.share > 0.02 ? check.bets.equity : null;
/**
 * With 2% or less going on, the equity would rest on a handful of hands, so it counts as unknown.
 */
const vsCont = ({ truths: { bet } }: MechanismContext) =>
  bet && bet.continues.share > 0.02 ? bet.continues.equity : null;
/** Weaker hands call a bet as they are, or get no card any more that could help them. */
const needsNoCard = (it: MechanismContext) => isRiver(it) || it.truths.isPaid;
/** The showdown is next, and he can have better hands. */
const avoidsBetter = (it: MechanismContext) => isRiver(it) && it.truths.behind > 0.05;

/**
 * Both stories that use this have a `when` that fails on a null equity, so there is a figure to
 * print.
 */
const stabEvidence = (it: MechanismContext) => ({ stab: pct(it.stab), vsStabEq: pct(vsStab(it)) });

/** Nobody has bet. */
export const OPEN_MECHANISMS = [
  {
    id: 'ambush',
    hisHands: 'others',
    tag: 'induce',
    // Betting 0.6 of the time with 0.62 equity against those bets passes. An unknown equity counts
    // as 0 and fails.
    when: it => isCheck(it) && isOften(it) && (vsStab(it) ?? 0) >= 0.58,
    // `check!` holds because `when` needed an equity that comes from it. Being ahead is asked for
    // separately, since equity can also come from cards still to come.
    isTrue: ({ truths }) => !truths.foldsToBet && truths.check!.bets.ahead >= 0.55,
    evidence: it => copyText('ambush.evidence', stabEvidence(it)),
    voice(it) {
      const prey = beatenBettors(it);
      return it.say('ambush.lead.clear', 2, {
        stabFreq: stabFreq(it),
        preyClauseA: namingClause('ambush.clause.prey_a', 'prey', prey),
        preyClauseB: namingClause('ambush.clause.prey_b', 'prey', prey),
      });
    },
    close: it =>
      it.say('ambush.lead.close', 2, {
        stabFreq: stabFreq(it),
        preyClauseC: namingClause('ambush.clause.prey_c', 'prey', beatenBettors(it)),
      }),
  },
  {
    id: 'white_flag',
    hisHands: 'threats',
    tellsStanding: true,
    // A missing standing counts as 1, the top of the range, and fails. As only the clear register
    // gets in, `close` can be null.
    when: it => isCheck(it) && it.played.register === 'clear' && (it.facts.STANDING?.pct ?? 1) <= 0.45,
    // A hand that is weak on this board can still be among the better ones that he has here.
    isTrue: it => (isJamming(it) || it.truths.isNeverPaid) && (it.truths.place ?? 1) <= 0.45,
    // The reason given follows the one that let the story through: all-in bets first, otherwise
    // the worse score of betting. If the two plays score about even, the second claim would be
    // untrue and is left out.
    evidence: it =>
      copyText('white_flag.evidence', {
        heroPct: pct(it.truths.place),
        jamOrScoreClause: isJamming(it)
          ? `, and checked to, he moves all in ${pct(jamFreq(it))} of the time`
          : it.truths.isEven
            ? ''
            : ', and betting scores clearly worse in the solve',
      }),
    voice(it) {
      // The same test as in the evidence, so that both speak of the same reason.
      if (isJamming(it)) {
        const next = isRiver(it) ? 'route to showdown, and betting never offers one.' : 'look at what happens next.';
        const talksClause = `, and it talks loudly. With ${it.heroName} you want the cheapest possible ${next}`;
        return it.say('white_flag.lead.clear_jam', 3, { talksClause });
      }
      return it.say('white_flag.lead.clear', 3, {
        quietClause: copyText(`white_flag.clause.quiet.${quietPlan(it)}`),
        heroHasPrefix: copyText('white_flag.clause.hero_has_prefix.named', { heroDesc: capitalized(it.heroName) }),
      });
    },
    close: null,
  },
  {
    id: 'brace',
    hisHands: 'others',
    // The counterpart of ambush: bets are just as frequent, but the hand does badly against them.
    // Here an unknown equity counts as 1, so that it fails this upper limit.
    when: it => isCheck(it) && isOften(it) && (vsStab(it) ?? 1) <= 0.45,
    // Ties count on the player's side: ahead 0.35 and even 0.10 make 0.45, which passes.
    isTrue: ({ truths: { check } }) => check!.bets.ahead + check!.bets.even <= 0.51,
    evidence: it => copyText('brace.evidence', stabEvidence(it)),
    voice(it) {
      const threats = betterBettors(it);
      const bluffs = bluffingHands(it);
      const first = it.say('brace.lead.clear', 12, {
        stabFreq: stabFreq(it),
        threatsClauseV1: namingClause('brace.clause.threats_v1', 'threats', threats),
        threatsClauseV2: namingClause('brace.clause.threats_v2', 'threats', threats),
      });
      // `bluffingHands` is null when no names stand for enough of the beaten bettors. Each variant
      // then has a full ending without names, so the sentence still closes.
      const second = it.say('brace.lead.clear_bluffs', 12, {
        bluffsClauseV1: bluffs
          ? ` You still beat the ${bluffs} bluffs, so see his bet and the price before deciding anything.`
          : ' There is nothing here worth betting first; see his bet and the price before deciding anything.',
        bluffsClauseV2: bluffs
          ? `mixed with ${bluffs} bluffs you beat. Check, and play against the actual bet instead of guessing now.`
          : 'so check and play against the actual bet instead of guessing now.',
      });
      return [...first, ...second];
    },
    close(it) {
      const [threats, bluffs] = [betterBettors(it), bluffingHands(it)];
      // The named wording sets the two groups against each other, so one name alone is no use and
      // the generic text is taken.
      const names = threats && bluffs ? { threats, bluffs } : null;
      return it.say('brace.lead.close', 12, {
        stabFreqFires: stabFreq(it),
        mixClauseV1: names ? copyText('brace.clause.mix_v1.named', names) : copyText('brace.clause.mix_v1.generic'),
        mixClauseV2: names
          ? `: the ${threats} have you, the ${bluffs} bluffs do not. See what he does first.`
          : '. See what he does first.',
      });
    },
  },
  {
    id: 'quiet_strong',
    hisHands: 'all',
    // Either ground is enough: 0.55 equity against the hands that bet, or a standing of 0.7. The
    // null test is needed because `isOften` is false for an unknown frequency too, and `evidence`
    // subtracts the figure from 1.
    when: it =>
      isCheck(it) &&
      it.stab !== null &&
      !isOften(it) &&
      ((vsStab(it) ?? 0) >= 0.55 || (it.facts.STANDING?.pct ?? 0) >= 0.7),
    isTrue: ({ truths }) => truths.isAhead,
    evidence(it) {
      const { place } = it.truths;
      const slots = {
        checkBackShare: pct(1 - it.stab!),
        percentileClause: place === null ? '' : `, and your hand sits at the ${pct(place)} mark of this range`,
      };
      // When the check ends the street, the evidence names the coming one, so it has a template of
      // its own with that extra slot.
      return it.isLastToAct
        ? copyText('quiet_strong.evidence_closes', { ...slots, street: it.comingStreet })
        : copyText('quiet_strong.evidence', slots);
    },
    voice(it) {
      // For the last to act, both variants share one claim about the next street. `stabPhrase`
      // then puts in its own verb and tail.
      const claim = it.isLastToAct ? stabPhrase(it, 'He', 'bets', '') : null;
      // The order matters on the river, where both tests can hold: behind 0.10 gives
      // "clear_river", behind 0.03 gives "clear_paid".
      const words = avoidsBetter(it) ? 'clear_river' : needsNoCard(it) ? 'clear_paid' : 'clear';
      return it.say(`quiet_strong.lead.${words}`, 13, {
        stabClaimV1: claim ?? copyText(`quiet_strong.clause.stab_claim_v1.${it.stab! < 0.4 ? 'mostly' : 'half'}`),
        stabClaimV2: claim ?? stabPhrase(it, 'He', 'stabs', ' at the check'),
      });
    },
    close(it) {
      const prey = beatenHands(it);
      // The frequency picks the phrase: 0.45 is "half", 0.30 "now_and_then" and 0.10 "rare".
      const stabClaimV1 = stabPhrase(it, 'he', 'attacks', ' it');
      if (avoidsBetter(it)) {
        return it.say('quiet_strong.lead.close_river', 21, {
          stabClaimV1,
          stabClaimV2: stabPhrase(it, 'he', 'bets', ' when checked to'),
          preyClauseV1: namingClause('quiet_strong.clause.prey_v1_river', 'prey', prey),
        });
      }
      // Has to follow the river case above, because `needsNoCard` is true on any river and would
      // swallow it.
      if (needsNoCard(it)) return it.say('quiet_strong.lead.close_paid', 21, { stabClaimV1 });
      return it.say('quiet_strong.lead.close', 21, {
        stabClaimV1,
        stabClaimV2: stabPhrase(it, 'He', 'stabs', ' when checked to'),
        preyClauseV1: namingClause('quiet_strong.clause.prey_v1', 'prey', prey),
        preyClauseV2: namingClause('quiet_strong.clause.prey_v2', 'prey', prey),
      });
    },
  },
  {
    id: 'nothing_to_charge',
    hisHands: 'others',
    // Without a contrast the folds decide alone. They count as 0 when nothing is known of a bet,
    // so such a check isn't taken.
    when: it => isCheck(it) && (it.facts.BRANCH_CONTRAST?.supports === 'check' || folds(it) >= 0.45),
    // There must be bluffs to keep in, at least 0.08, and a cost to betting. Better hands calling
    // is enough in either register; folding out the bluffs counts only when the decision isn't
    // close.
    isTrue: it =>
      it.truths.bluffs >= 0.08 &&
      (it.truths.isCalledByBetter || (it.played.register !== 'close' && foldsOutBluffs(it))),
    evidence(it) {
      const contrast = it.facts.BRANCH_CONTRAST;
      if (!contrast) return copyText('nothing_to_charge.evidence.fold', { betFold: pct(folds(it)) });
      // Null means that nothing is known of the overlap, so the clause goes instead of showing a
      // figure.
      const ahead = contrast.hero_ahead_of_overlap;
      return copyText('nothing_to_charge.evidence.overlap', {
        foldsToBet: pct(contrast.folds_to_bet),
        stabsAfterCheck: pct(contrast.stabs_after_check),
        aheadClause: ahead === null ? '' : `, and you are ahead of ${pct(ahead)} of the overlap`,
      });
    },
    voice: it =>
      it.say(foldsOutBluffs(it) ? 'nothing_to_charge.lead.clear_overlap' : 'nothing_to_charge.lead.clear', 4),
    close: it => it.say('nothing_to_charge.lead.close', 4),
  },
  {
    id: 'charge_window',
    hisHands: 'all',
    tag: 'deny',
    // Many bad cards count by number or by share: 9 of 46 passes on the first, 7 of 30 on the
    // second. An unknown equity counts as 1 and passes, so a bet that hardly anyone continues
    // against is not shut out.
    when: it =>
      isBet(it) &&
      it.deck !== null &&
      (it.deck.losses >= 8 || it.deck.losses / it.deck.total >= 0.2) &&
      (vsCont(it) ?? 1) >= 0.45,
    isTrue: ({ truths }) => truths.isAhead,
    evidence: ({ deck }) =>
      copyText('charge_window.evidence', {
        losses: deck!.losses,
        total: deck!.total,
        worstClause: deck!.worst ? copyText('charge_window.clause.worst.named', { worst: deck!.worst }) : '',
      }),
    voice: it => it.say('charge_window.lead.clear', 5),
    close: it =>
      it.say('charge_window.lead.close', 5, {
        deckClause: `${it.deck!.losses} of the ${it.deck!.total} cards to come cut into your equity`,
        worstClause: namingClause('charge_window.clause.worst_close', 'worst', it.deck!.worst),
      }),
  },
  {
    id: 'value_farm_bet',
    hisHands: 'all',
    // If nothing is known of the bet, its folds are 0 and the first test passes, but the equity
    // then counts as 0 and the second one fails.
    when: it => isBet(it) && 1 - folds(it) >= 0.35 && (vsCont(it) ?? 0) >= 0.55,
    // A close bet must also beat the alternative by more than `evenGap`. A missing gap counts as
    // 0.
    isTrue: ({ truths, played }) =>
      truths.isPaid && (played.register !== 'close' || (played.gap ?? 0) > truths.evenGap),
    evidence: it => copyText('value_farm_bet.evidence', { betCont: pct(1 - folds(it)), vsContEq: pct(vsCont(it)) }),
    voice(it) {
      const who = payers(it);
      // The two multiply to how often a worse hand goes on: half the range continuing with 0.6 of
      // it beaten gives 0.3.
      const { share, ahead } = it.truths.bet!.continues;
      const lead = it.say('value_farm_bet.lead.clear', 6, {
        betContFreq: frequencyPhrase(share * ahead),
        payersClauseV1: namingClause('value_farm_bet.clause.payers_v1', 'payers', who),
        payersClauseV2: namingClause('value_farm_bet.clause.payers_v2', 'payers', who),
      });
      const premise = valueCheckPremise(it.facts.LINE_FILTER);
      // The premise becomes the start of the sentence, so the first letter of the old start is
      // lowered. The spread makes a new part and leaves the original as it was. An empty lead is
      // returned unchanged.
      const [first, ...rest] = lead;
      if (!premise || !first) return lead;
      const goesOn = { ...first, s: first.s.charAt(0).toLowerCase() + first.s.slice(1) };
      return [{ s: `${capitalized(premise)} ` }, goesOn, ...rest];
    },
    close: it =>
      it.say('value_farm_bet.lead.close', 20, {
        payers: payers(it) ?? 'worse hands',
        egClause: examplesOf(payingHands(it)),
        tail: isRiver(it) ? '' : ', which call now and may not later',
      }),
  },
  {
    id: 'pressure_bet',
    hisHands: 'threats',
    tag: 'semibluff',
    // An unknown equity counts as 1 and fails, so the callbacks below can rely on `bet`.
    when: it => isBet(it) && folds(it) >= 0.4 && (vsCont(it) ?? 1) < 0.45,
    evidence: it =>
      copyText('pressure_bet.evidence', {
        betFold: pct(folds(it)),
        vsContEq: pct(vsCont(it)),
        gainsClause: it.deck?.gains ? `, with ${it.deck.gains} of ${it.deck.total} next cards improving you` : '',
      }),
    voice(it) {
      const { bet } = it.truths;
      const isWorsePaying = bet!.continues.ahead >= 0.15;
      // Outs take precedence over worse hands that pay, and need both six improving cards and a
      // bet that wins by them. With four such cards and 0.20 beaten among those who go on, the
      // tail is "ahead".
      const outs = (it.deck?.gains ?? 0) >= 6 && winsByOuts(bet!) ? 'live' : isWorsePaying ? 'ahead' : 'none';
      return it.say('pressure_bet.lead.clear', 7, {
        outsTailV1: copyText(`pressure_bet.clause.outs_v1.${outs}`),
        outsTailV2: copyText(`pressure_bet.clause.outs_v2.${outs}`),
      });
    },
    close: it =>
      it.say('pressure_bet.lead.close', 7, { foldClaim: `he does fold to a bet ${frequencyPhrase(folds(it))}` }),
  },
  {
    id: 'range_read_check',
    hisHands: 'others',
    when: it => isCheck(it) && it.stab === null,
    // A close check needs both facts about a bet, that better hands call and only worse ones fold.
    // A clear one needs just a single reason.
    isTrue: ({ truths, played }) =>
      played.register === 'close'
        ? truths.isCalledByBetter && truths.foldsOnlyWorse
        : truths.isCalledByBetter || truths.isBehind,
    evidence: it =>
      copyText(it.answer ? 'range_read_check.evidence_answered' : 'range_read_check.evidence', {
        beats: pct(it.truths.behind),
      }),
    voice(it) {
      // A clear check that better hands don't call got here by being behind, so the wording speaks
      // of that alone.
      if (!it.truths.isCalledByBetter) {
        return it.say(`range_read_check.lead.${it.truths.ahead >= 0.2 ? 'clear_behind' : 'clear_weak'}`, 17);
      }
      if (it.truths.behind >= 0.4) return it.say('range_read_check.lead.clear_beats', 17);
      const who = beatenHands(it);
      return it.say('range_read_check.lead.clear', 17, {
        beatsKey: it.truths.behind > 0.02 ? 'b-beats' : 'lead',
        donorClause: `check and let ${who ? `the ${who}` : 'his second-best hands'} stick around`,
        riverTail: copyText(`range_read_check.clause.river_tail.${isRiver(it) ? 'river' : 'non_river'}`),
      });
    },
    close: it => it.say('range_read_check.lead.close', 17),
  },
  {
    id: 'pure_check_plan',
    hisHands: 'others',
    // No claim is tested, so it takes any check with a known frequency that the stories above have
    // left.
    when: it => isCheck(it) && it.stab !== null,
    // At 0.997 the check is as good as pure and its share goes unsaid; at 0.95 it is told too.
    evidence: ({ played, stab }) =>
      played.share > 0.995
        ? copyText('pure_check_plan.evidence', { stab: pct(stab) })
        : copyText('pure_check_plan.evidence_mixed', { share: pct(played.share), stab: pct(stab) }),
    voice: it =>
      it.say(it.played.share >= 0.9 ? 'pure_check_plan.lead.clear' : 'pure_check_plan.lead.lean', 14, {
        stabFreq: stabFreq(it),
      }),
    close: it => it.say('pure_check_plan.lead.close', 14, { attackClaim: `He attacks the check ${stabFreq(it)}` }),
  },
] as const satisfies Mechanism[];

/** Most of what folds to a bet bluffs after a check, and the hand beats it. */
function foldsOutBluffs({ facts: { BRANCH_CONTRAST: contrast } }: MechanismContext): boolean {
  if (!contrast) return false;
  // The overlap must be half of the folds and never under 0.1: with 0.5 folding it takes 0.25,
  // with 0.1 folding the floor applies. An unknown lead over the overlap counts as 0 and fails.
  const { fold_and_stab_overlap: overlap, folds_to_bet: folding, hero_ahead_of_overlap: ahead } = contrast;
  return overlap >= Math.max(0.1, folding / 2) && (ahead ?? 0) >= 0.5;
}

/**
 * A missing trace, aggregate or entry counts as no all-in bets, so `isJamming` is then false.
 */
const jamFreq = ({ traces }: MechanismContext) => traces.check?.aggregate?.A ?? 0;
const isJamming = (it: MechanismContext) => jamFreq(it) >= 0.4;

const examplesOf = (hands: string[]) => {
  // With no example the whole bracket goes, so the text shows no empty one.
  const classes = exampleClasses(hands, 2);
  return classes.length > 0 ? ` (hands like ${classes.join(', ')})` : '';
};

/** What comes after the check of a hand that wins little. */
function quietPlan(it: MechanismContext) {
  // The first match wins, so a river hand that beats 5% or less is "lost" even if he would fold to
  // a bet. The result completes a copy key.
  if (isRiver(it) && it.truths.ahead <= 0.05) return 'lost';
  if (it.truths.foldsToBet) return 'folds';
  if (!it.truths.keepsPotSmall) return 'bet';
  return isRiver(it) ? 'river' : 'non_river';
}

/** After a check that ends the street he has the next one to bet. */
const stabPhrase = (
  { stab, isLastToAct, comingStreet }: MechanismContext,
  subject: string,
  verb: string,
  tail: string,
) =>
  isLastToAct
    ? lowStabPhrase(stab!, subject, 'bets', ` the ${comingStreet}`)
    : lowStabPhrase(stab!, subject, verb, tail);
/** "He rarely stabs at the check" */
const lowStabPhrase = (stab: number, subject: string, verb: string, tail: string) =>
  copyText(`stab_low.${stab >= 0.4 ? 'half' : stab >= 0.25 ? 'now_and_then' : 'rare'}`, { subject, verb, tail });
