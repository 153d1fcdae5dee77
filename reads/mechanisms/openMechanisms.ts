import { formatPct as pct } from '../../poker/numberFormats';
import { exampleClasses } from '../../study/blockerImpact';
import { capitalized } from '../../words/forms';
import { copyText, namingClause } from '../copy/copy';
import { AHEAD_FROM } from '../decision/donors';
import { valueCheckPremise } from '../line/lineFilterReads';
import { asBluffs, withHands } from '../phrases/handNames';
import { joinList } from '../phrases/lists';
import { frequencyPhrase, stabLowPhrase } from '../phrases/scales';
import { type Mechanism, type MechanismContext, namesIn } from './mechanism';

const isCheck = ({ played }: MechanismContext) => played.play === 'check';
const isBet = ({ played }: MechanismContext) => played.play === 'bet';
/** Some stories tell the player that he is ahead. */
const isAhead = ({ beats }: MechanismContext) => beats < 0.5;
const isOften = (stab: number | null) => stab !== null && stab >= 0.55;
const isRiver = ({ street }: MechanismContext) => street === 'river';
const withHandsOrNull = (names: string | null) => names && withHands(names);
const stabFreq = ({ stab }: MechanismContext) => frequencyPhrase(stab!);
const stabEvidence = ({ stab, vsStab }: MechanismContext) => ({ stab: pct(stab), vsStabEq: pct(vsStab!.eq) });

/** Nobody has bet. The first that holds and has a voice speaks. */
export const OPEN_MECHANISMS = [
  {
    id: 'ambush',
    tag: 'induce',
    when: it => isCheck(it) && isOften(it.stab) && (it.vsStab?.eq ?? 0) >= 0.58,
    evidence: it => copyText('ambush.evidence', stabEvidence(it)),
    voice(it) {
      const prey = withHandsOrNull(namesIn(it.vsStab, 'ahead'));
      return it.say('ambush.lead.clear', 2, {
        stabFreq: stabFreq(it),
        preyClauseA: namingClause('ambush.clause.prey_a', 'prey', prey),
        preyClauseB: namingClause('ambush.clause.prey_b', 'prey', prey),
      });
    },
    close(it) {
      const prey = withHandsOrNull(namesIn(it.vsStab, 'ahead'));
      const preyClauseC = namingClause('ambush.clause.prey_c', 'prey', prey);
      return it.say('ambush.lead.close', 2, { stabFreq: stabFreq(it), preyClauseC });
    },
  },
  {
    id: 'white_flag',
    when: it => isCheck(it) && it.played.register === 'clear' && Math.max(it.standing?.pct ?? 1, it.place ?? 1) <= 0.45,
    evidence: it =>
      copyText('white_flag.evidence', {
        heroPct: pct(it.place),
        jamOrScoreClause: isJamming(it)
          ? `, and checked to, he moves all in ${pct(jamFreq(it))} of the time`
          : ', and betting scores clearly worse in the solve',
      }),
    voice(it) {
      if (isJamming(it)) {
        const next = isRiver(it) ? 'route to showdown, and betting never offers one.' : 'look at what happens next.';
        const talksClause = `, and it talks loudly. With ${it.heroName} you want the cheapest possible ${next}`;
        return it.say('white_flag.lead.clear_jam', 3, { talksClause });
      }
      return it.say('white_flag.lead.clear', 3, {
        quietClause: copyText(`white_flag.clause.quiet.${isRiver(it) ? 'river' : 'non_river'}`),
        heroHasPrefix: copyText('white_flag.clause.hero_has_prefix.named', { heroDesc: capitalized(it.heroName) }),
      });
    },
    close: null,
  },
  {
    id: 'brace',
    when: it => isCheck(it) && isOften(it.stab) && (it.vsStab?.eq ?? 1) <= 0.45,
    evidence: it => copyText('brace.evidence', stabEvidence(it)),
    voice(it) {
      const threats = withHandsOrNull(namesIn(it.vsStab, 'behind'));
      const bluffs = namesIn(it.vsStab, 'ahead', 1);
      const first = it.say('brace.lead.clear', 12, {
        stabFreq: stabFreq(it),
        threatsClauseV1: namingClause('brace.clause.threats_v1', 'threats', threats),
        threatsClauseV2: namingClause('brace.clause.threats_v2', 'threats', threats),
      });
      const second = it.say('brace.lead.clear_bluffs', 12, {
        bluffsClauseV1: bluffs
          ? ` You still beat the ${asBluffs(bluffs)} bluffs, so see his bet and the price before deciding anything.`
          : ' There is nothing here worth betting first; see his bet and the price before deciding anything.',
        bluffsClauseV2: bluffs
          ? `mixed with ${asBluffs(bluffs)} bluffs you beat. Check, and play against the actual bet instead of guessing now.`
          : 'so check and play against the actual bet instead of guessing now.',
      });
      return [...first, ...second];
    },
    close(it) {
      const [threat, bluff] = [namesIn(it.vsStab, 'behind', 1), namesIn(it.vsStab, 'ahead', 1)];
      const names = threat && bluff ? { threats: withHands(threat), bluffs: asBluffs(bluff) } : null;
      return it.say('brace.lead.close', 12, {
        stabFreqFires: stabFreq(it),
        mixClauseV1: names ? copyText('brace.clause.mix_v1.named', names) : copyText('brace.clause.mix_v1.generic'),
        mixClauseV2: names
          ? `: the ${names.threats} have you, the ${names.bluffs} bluffs do not. See what he does first.`
          : '. See what he does first.',
      });
    },
  },
  {
    id: 'quiet_strong',
    when: it =>
      isCheck(it) &&
      isAhead(it) &&
      it.stab !== null &&
      !isOften(it.stab) &&
      ((it.vsStab?.eq ?? 0) >= AHEAD_FROM || (it.standing?.pct ?? 0) >= 0.7),
    evidence(it) {
      const slots = {
        checkBackShare: pct(1 - it.stab!),
        percentileClause: it.standing ? `, and your hand sits at the ${pct(it.standing.pct)} mark of this range` : '',
      };
      return it.isLastToAct
        ? copyText('quiet_strong.evidence_closes', { ...slots, street: it.comingStreet })
        : copyText('quiet_strong.evidence', slots);
    },
    voice(it) {
      const claim = it.isLastToAct ? stabPhrase(it, 'He', 'bets', '') : null;
      return it.say(isRiver(it) ? 'quiet_strong.lead.clear_river' : 'quiet_strong.lead.clear', 13, {
        stabClaimV1: claim ?? copyText(`quiet_strong.clause.stab_claim_v1.${it.stab! < 0.4 ? 'mostly' : 'half'}`),
        stabClaimV2: claim ?? stabPhrase(it, 'He', 'stabs', ' at the check'),
      });
    },
    close(it) {
      const prey = withHandsOrNull(namesIn(it.vsStab, 'ahead'));
      const stabClaimV1 = stabPhrase(it, 'he', 'attacks', ' it');
      if (isRiver(it)) {
        return it.say('quiet_strong.lead.close_river', 21, {
          stabClaimV1,
          stabClaimV2: stabPhrase(it, 'he', 'bets', ' when checked to'),
          preyClauseV1: namingClause('quiet_strong.clause.prey_v1_river', 'prey', prey),
        });
      }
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
    when: it =>
      isCheck(it) && (it.facts.BRANCH_CONTRAST?.supports === 'check' || (it.answer !== null && it.answer.fold >= 0.45)),
    evidence(it) {
      const contrast = it.facts.BRANCH_CONTRAST;
      if (!contrast) return copyText('nothing_to_charge.evidence.fold', { betFold: pct(it.answer!.fold) });
      const ahead = contrast.hero_ahead_of_overlap;
      return copyText('nothing_to_charge.evidence.overlap', {
        foldsToBet: pct(contrast.folds_to_bet),
        stabsAfterCheck: pct(contrast.stabs_after_check),
        aheadClause: ahead === null ? '' : `, and you are ahead of ${pct(ahead)} of the overlap`,
      });
    },
    voice: it =>
      it.say(
        (it.facts.BRANCH_CONTRAST?.fold_and_stab_overlap ?? 0) >= 0.1
          ? 'nothing_to_charge.lead.clear_overlap'
          : 'nothing_to_charge.lead.clear',
        4,
      ),
    close: it =>
      it.say('nothing_to_charge.lead.close', 4, { claimKey: it.facts.BRANCH_CONTRAST?.supports ? 'whyline' : 'lead' }),
  },
  {
    id: 'charge_window',
    tag: 'deny',
    when: it =>
      isBet(it) &&
      isAhead(it) &&
      it.deck !== null &&
      (it.deck.losses >= 8 || it.deck.losses / it.deck.total >= 0.2) &&
      (it.vsCont?.eq ?? 1) >= 0.45,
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
    when: it => isBet(it) && it.answer !== null && 1 - it.answer.fold >= 0.35 && (it.vsCont?.eq ?? 0) >= AHEAD_FROM,
    evidence: it =>
      copyText('value_farm_bet.evidence', { betCont: pct(1 - it.answer!.fold), vsContEq: pct(it.vsCont!.eq) }),
    voice(it) {
      const payers = withHandsOrNull(namesIn(it.vsCont, 'ahead'));
      const lead = it.say('value_farm_bet.lead.clear', 6, {
        betContFreq: frequencyPhrase(1 - it.answer!.fold),
        payersClauseV1: namingClause('value_farm_bet.clause.payers_v1', 'payers', payers),
        payersClauseV2: namingClause('value_farm_bet.clause.payers_v2', 'payers', payers),
      });
      const premise = valueCheckPremise(it.facts.LINE_FILTER);
      const [first, ...rest] = lead;
      if (!premise || !first) return lead;
      const goesOn = { ...first, s: first.s.charAt(0).toLowerCase() + first.s.slice(1) };
      return [{ s: `${capitalized(premise)} ` }, goesOn, ...rest];
    },
    close(it) {
      const payers = withHandsOrNull(namesIn(it.vsCont, 'ahead'));
      const beaten = (it.vsCont?.families ?? []).filter(({ eq, weight }) => eq >= AHEAD_FROM && weight >= 0.02);
      const examples = exampleClasses(
        beaten.flatMap(({ family }) => it.facts.RANGE?.shown[family]?.refs ?? []),
        2,
      );
      return it.say('value_farm_bet.lead.close', 20, {
        payers: payers ?? 'worse hands',
        egClause: examples.length > 0 ? ` (hands like ${examples.join(', ')})` : '',
        tail: isRiver(it) ? '' : ', which call now and may not later',
      });
    },
  },
  {
    id: 'pressure_bet',
    tag: 'semibluff',
    when: it => isBet(it) && it.answer !== null && it.answer.fold >= 0.4 && (it.vsCont?.eq ?? 1) < 0.45,
    evidence: ({ answer, vsCont, deck }) =>
      copyText('pressure_bet.evidence', {
        betFold: pct(answer!.fold),
        vsContEq: pct(vsCont!.eq),
        gainsClause: deck?.gains ? `, with ${deck.gains} of ${deck.total} next cards improving you` : '',
      }),
    voice(it) {
      const outs = (it.deck?.gains ?? 0) >= 6 ? 'live' : 'none';
      return it.say('pressure_bet.lead.clear', 7, {
        outsTailV1: copyText(`pressure_bet.clause.outs_v1.${outs}`),
        outsTailV2: copyText(`pressure_bet.clause.outs_v2.${outs}`),
      });
    },
    close: it =>
      it.say('pressure_bet.lead.close', 7, {
        foldClaim: `he does fold to a bet ${frequencyPhrase(it.answer!.fold)}`,
      }),
  },
  {
    id: 'range_read_check',
    when: it => isCheck(it) && it.stab === null,
    evidence: it =>
      copyText(it.answer ? 'range_read_check.evidence_answered' : 'range_read_check.evidence', {
        beats: pct(it.beats),
      }),
    voice(it) {
      if (it.beats >= 0.4) return it.say('range_read_check.lead.clear_beats', 17);
      const who = it.donors.length > 0 ? `the ${withHands(joinList(it.donors))}` : 'his second-best hands';
      return it.say('range_read_check.lead.clear', 17, {
        beatsKey: it.beats > 0.02 ? 'b-beats' : 'lead',
        donorClause: `check and let ${who} stick around`,
        riverTail: copyText(`range_read_check.clause.river_tail.${isRiver(it) ? 'river' : 'non_river'}`),
      });
    },
    close: it => it.say('range_read_check.lead.close', 17),
  },
  {
    id: 'pure_check_plan',
    when: it => isCheck(it) && it.stab !== null,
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

const jamFreq = ({ traces }: MechanismContext) => traces.check?.aggregate?.A ?? 0;
const isJamming = (it: MechanismContext) => jamFreq(it) >= 0.4;

/** After a check that ends the street he has the next one to bet. */
const stabPhrase = (
  { stab, isLastToAct, comingStreet }: MechanismContext,
  subject: string,
  verb: string,
  tail: string,
) =>
  isLastToAct
    ? stabLowPhrase(stab!, subject, 'bets', ` the ${comingStreet}`)
    : stabLowPhrase(stab!, subject, verb, tail);
