/*
 * Chooses the one story that explains how a range plays and gathers the evidence for it.
 * identityIn walks RANGE_MECHANISMS from top to bottom: `when` tests the context, `tell` writes
 * the text or declines with null, and the first text wins. The list is thus a ranking, with narrow
 * stories above broad ones and an entry that fits anything at the end. The winner's claim keys are
 * then looked up in EVIDENCE, and builders that return null leave no entry in the map.
 */
import { actionKindOf, formatActionCode, isSizedAggression } from '../../poker/actionCodes';
import { formatPctShort as pct } from '../../poker/numberFormats';
import { type CopyPart, claimLink, copyParts, copyText } from '../copy/copy';
import { shareWord } from '../phrases/scales';
import { type RangeReadContext, type RangeRegister, strongChecks } from './rangeContext';
import {
  betFoldEvidence,
  capEvidence,
  commitEvidence,
  evidenceOf,
  priceEvidence,
  type RangeEvidence,
  type RangeEvidenceMap,
  rangeEdgeEvidence,
  stabEvidence,
  strongCheckEvidence,
} from './rangeEvidence';
import { committedIdentity, type IdentityClause, identityOf, lineIdentity, strategicIdentity } from './rangeIdentity';
import { edgeClause, rangeFrequencyPhrase, tierHands, villainEdgeClause } from './rangePhrases';

/** Why a range plays as it does: its name, a line under it, and the sentence that argues it. */
export type RangeIdentity = Told & { register: RangeRegister; evidence: RangeEvidenceMap };
type Told = { mech: RangeMechanismId; headline: string; qualifier: string; voice: CopyPart[] };

type RangeMechanismId =
  | 'both_lines_collect'
  | `price_${'overfolds' | 'over_defends' | 'at_price'}`
  | 'attack_capped'
  | 'range_bet'
  | 'polar_attack'
  | 'press_edge'
  | 'fold_pressure'
  | 'check_gets_bet_at'
  | 'check_into_strength'
  | 'range_check'
  | 'sorted_split'
  | 'split_line'
  | `split_${IdentityClause['key']}`
  | IdentityClause['key'];

type Mechanism = {
  when: (it: RangeReadContext) => boolean;
  /** `isClose`: the range plays two ways that are nearly as good. Null where the story is none then. */
  tell: (it: RangeReadContext, isClose: boolean) => Told | null;
  /**
   * Names the claims the voice may lean on. Listing a key doesn't promise an entry, because
   * evidenceFor leaves out a builder that returns null.
   */
  evidence: readonly ClaimKey[];
};
type ClaimKey = keyof typeof EVIDENCE;

/**
 * overlapEvidence, polarEvidence and marginEvidence are declared further down and can stand here
 * only because function declarations are hoisted; as const arrows they would be read too early and
 * the module would fail to load. `satisfies` checks the builders yet keeps the literal keys that
 * ClaimKey is made of.
 */
const EVIDENCE = {
  edge: rangeEdgeEvidence,
  cap: capEvidence,
  betfold: betFoldEvidence,
  stab: stabEvidence,
  commit: commitEvidence,
  strongcheck: strongCheckEvidence,
  price: priceEvidence,
  overlap: overlapEvidence,
  polar: polarEvidence,
  margin: marginEvidence,
} satisfies Record<string, (it: RangeReadContext) => RangeEvidence | null>;

const isPressing = ({ axes }: RangeReadContext) => ['attack', 'pressure'].includes(axes.lean.band);
const isAhead = ({ axes }: RangeReadContext) => ['strong_hero', 'slight_hero'].includes(axes.advantage.band);
/**
 * isAhead and isBehind can both be false, when the advantage band favours neither side. Code that
 * tests only one of them therefore puts the even case with the other.
 */
const isBehind = ({ axes }: RangeReadContext) => ['strong_villain', 'slight_villain'].includes(axes.advantage.band);
/**
 * A missing share counts as 0, so the stories that ask for a minimum of checking don't hold then.
 */
const checkShareOf = ({ read }: RangeReadContext) => read.policy.checkShare ?? 0;
/** Bet and check both make money. */
const hasBothDeals = ({ toBet, toCheck }: RangeReadContext) =>
  (toBet?.share ?? 0) >= 0.15 && (toCheck?.share ?? 0) >= 0.15;

/** Up to a bet of half the pot. */
const SMALL_PRICE = 0.25;

/** The first that holds, and has something to say, speaks. */
export const RANGE_MECHANISMS: readonly Mechanism[] = [
  {
    // A missing foldStab counts as no overlap and fails. The two 0.2 limits make sure that both
    // lines are really played: an overlap of 0.15 with 0.9 checks and 0.1 aggression is left to
    // later entries.
    when: it => {
      const { read, aggro } = it;
      return (read.foldStab?.overlap ?? 0) >= 0.1 && checkShareOf(it) >= 0.2 && aggro >= 0.2;
    },
    tell: ({ betWord }, isClose) => ({
      mech: 'both_lines_collect',
      headline: copyText('range.both_lines_collect.name'),
      qualifier: copyText('range.both_lines_collect.qualifier'),
      voice: isClose
        ? copyParts('range.both_lines_collect.close', { betWord })
        : copyParts('range.both_lines_collect.voice'),
    }),
    evidence: ['overlap'],
  },
  {
    // tellDefence reads axes.price and read.price without a null check, so this test has to come
    // first. A mix without a call is left to later entries even when there is a price.
    when: ({ axes, read }) =>
      axes.price !== null && read.policy.mix.some(({ label }) => actionKindOf(label) === 'call'),
    tell: tellDefence,
    evidence: ['price', 'edge'],
  },
  {
    // The assertion below holds because a capped villain is the first case strategicIdentity
    // answers. The spread has to come before mech and voice so that these replace its values; the
    // `key` it brings along is dropped in identityIn.
    when: it => it.axes.villainShape.band === 'capped' && isPressing(it),
    tell: it => ({
      ...strategicIdentity(it)!,
      mech: 'attack_capped',
      // A bet that he mostly calls takes no pot.
      voice:
        (it.toBet?.share ?? 0) >= 0.5
          ? copyParts('range.attack_capped.voice', { betWord: it.answeredBetWord })
          : copyParts('range.identity.capped.voice'),
    }),
    evidence: ['cap', 'betfold'],
  },
  {
    // Stands above press_edge because the two can hold together, and a range that bets at least
    // 0.8 of the time from ahead should get this stronger wording. In the close register it
    // declines, and the search goes on.
    when: it => isSizedAggression(it.lead.label) && it.lead.freq >= 0.8 && isAhead(it),
    tell: (it, isClose) =>
      isClose
        ? null
        : {
            mech: 'range_bet',
            headline: copyText('range.range_bet.name'),
            qualifier: copyText('range.range_bet.qualifier', { eqClause: 'this board belongs to your range' }),
            voice: copyParts('range.range_bet.voice', { edgeClauseText: edgeClause(it) }),
          },
    evidence: ['edge'],
  },
  {
    when: ({ axes }) => axes.polarity.band === 'polar',
    tell: ({ betWord }, isClose) =>
      isClose
        ? null
        : {
            mech: 'polar_attack',
            headline: copyText('range.polar_attack.name'),
            qualifier: copyText('range.polar_attack.qualifier'),
            voice: copyParts('range.polar_attack.voice', { betWord }),
          },
    evidence: ['polar'],
  },
  {
    // Takes the ranges that press from ahead without reaching the limits above. Since it declines
    // when close, such a range can still arrive at fold_pressure below.
    when: it => isPressing(it) && isAhead(it),
    tell: (it, isClose) =>
      isClose
        ? null
        : {
            mech: 'press_edge',
            headline: copyText('range.press_edge.name'),
            qualifier: copyText('range.press_edge.qualifier'),
            voice: copyParts('range.press_edge.voice', {
              edgeClauseText: edgeClause(it),
              villainSeat: it.villainSeat,
            }),
          },
    evidence: ['edge'],
  },
  {
    // The toBet assertion below relies on a fold_heavy band coming only with a toBet. The voice
    // splits on isBehind, so an even range gets the 'ahead' wording too.
    when: it => isPressing(it) && it.axes.betPressure?.band === 'fold_heavy',
    tell: it => ({
      mech: 'fold_pressure',
      headline: copyText('range.identity.bet_moves_him.name'),
      qualifier: copyText('range.identity.bet_moves_him.qualifier', {
        betWord: it.answeredBetWord,
        betFold: pct(it.toBet!.share),
      }),
      voice: isBehind(it)
        ? copyParts('range.fold_pressure.voice.behind', { villainEdgeClauseText: villainEdgeClause(it) })
        : copyParts('range.fold_pressure.voice.ahead'),
    }),
    evidence: ['edge', 'betfold'],
  },
  {
    // Needs real checking as well as a villain who attacks it: at a check share of 0.4 the story
    // is skipped however often he bets. The toCheck assertion relies on a stab_heavy band coming
    // only with a toCheck.
    when: it => checkShareOf(it) >= 0.45 && it.axes.checkPressure?.band === 'stab_heavy',
    tell: ({ toCheck, villainSeat }, isClose) => {
      const stabPhrase = rangeFrequencyPhrase(toCheck!.share);
      return {
        mech: 'check_gets_bet_at',
        headline: copyText('range.identity.check_attacked.name'),
        qualifier: copyText('range.check_gets_bet_at.qualifier'),
        voice: isClose
          ? copyParts('range.check_gets_bet_at.close', { stabPhrase })
          : copyParts('range.check_gets_bet_at.voice', { villainSeat, stabPhrase }),
      };
    },
    evidence: ['stab'],
  },
  {
    // Who is ahead by his equity alone doesn't hold the top of the board.
    when: it => checkShareOf(it) >= 0.55 && isBehind(it) && it.strongAdv < 0 && (it.villNut ?? 0) >= (it.heroNut ?? 0),
    tell: ({ villainSeat }, isClose) =>
      isClose
        ? null
        : {
            mech: 'check_into_strength',
            headline: copyText('range.check_into_strength.name'),
            qualifier: copyText('range.check_into_strength.qualifier'),
            voice: copyParts('range.check_into_strength.voice', { villainSeat }),
          },
    evidence: ['edge'],
  },
  {
    // The lead must be the check itself and the check share at least 0.75; a range that checks 0.6
    // of the time is left to the entries below.
    when: it => actionKindOf(it.lead.label) === 'check' && checkShareOf(it) >= 0.75,
    tell: tellRangeCheck,
    evidence: ['strongcheck', 'stab', 'edge'],
  },
  {
    // In the close register this declines, and the next entry picks the same commitment up in
    // tellSplit. Otherwise the headline and qualifier come from committedIdentity, while mech and
    // voice are replaced after the spread, so the voice is the 'sorted' one even where the key is
    // 'selective'.
    when: ({ commitment }) => commitment !== null,
    tell({ commitment }, isClose) {
      if (isClose) return null;
      const { tier, action } = commitment!;
      const words = { tierWord: tierHands(tier), actionName: formatActionCode(action).toLowerCase() };
      return {
        ...committedIdentity(commitment!),
        mech: 'sorted_split',
        voice: copyParts('range.identity.sorted.voice', words),
      };
    },
    evidence: ['commit'],
  },
  {
    // tellSplit doesn't return null, so a close range gets no further than this entry.
    when: ({ register }) => register === 'close',
    tell: tellSplit,
    evidence: ['margin', 'edge', 'cap', 'betfold', 'stab', 'commit'],
  },
  {
    // Reached only outside the close register and without a commitment, as the two entries above
    // have taken those. identityOf can still find a capped villain here, one whom the range
    // doesn't press. This entry must stay last: anything after it would not be asked.
    when: () => true,
    tell(it) {
      const { key, ...told } = identityOf(it);
      return { mech: key, ...told };
    },
    evidence: ['edge', 'cap', 'betfold', 'stab', 'commit'],
  },
];

export function identityIn(it: RangeReadContext): RangeIdentity {
  const { register } = it;
  for (const { when, tell, evidence } of RANGE_MECHANISMS) {
    // A failed `when` gives false and a declined `tell` gives null; both move on to the next
    // entry. The register is turned into isClose here, so the entries get the same answer to that
    // question.
    const told = when(it) && tell(it, register === 'close');
    if (!told) continue;
    const { mech, headline, qualifier, voice } = told;
    // Evidence is built for the chosen story alone. The fields are listed one by one so that
    // extras from a spread, such as `key`, don't leak into the result.
    return { mech, headline, qualifier, voice, register, evidence: evidenceFor(evidence, it) };
  }
  throw new Error('identityIn: the last story must always hold');
}

export function evidenceFor(keys: readonly ClaimKey[], it: RangeReadContext): RangeEvidenceMap {
  // The map keeps the order of the keys. A builder's null means that the context has no data for
  // the claim, and the entry is then left out rather than stored empty.
  const found = keys.map(key => [key, EVIDENCE[key](it)] as const);
  return new Map(found.filter((entry): entry is [ClaimKey, RangeEvidence] => entry[1] !== null));
}

/** The family of a story: it is the same whether the range is close or not. */
export const mechanismFamily = (mech: RangeMechanismId) => mech.replace(/^split_/, '');

function tellDefence(it: RangeReadContext): Told {
  const { axes, read } = it;
  const { band } = axes.price!;
  const { continueShare, mdf, requiredEq } = read.price!;
  const shares = { continueShare: pct(continueShare), mdf: pct(mdf) };
  if (band === 'overfolds') {
    // The 'edge' given to claimLink is also a claim key in this story's evidence list, so the two
    // names have to stay in step. Without a villain edge the tail is empty and the voice stands
    // alone.
    const edgeTail = isBehind(it) ? `: ${claimLink(villainEdgeClause(it), 'edge')}` : '';
    // A bet of 50 into 100 asks for 50 of a final pot of 200, which is 0.25 and still gets the
    // cheap wording. A pot-sized bet asks for 100 of 300, about 0.33, and gets the dear one.
    const how = requiredEq <= SMALL_PRICE ? 'overfolds' : 'overfolds.dear';
    return {
      mech: 'price_overfolds',
      headline: copyText('range.priced_defense.name.overfolds'),
      qualifier: copyText(`range.priced_defense.qualifier.${how}`),
      voice: copyParts(`range.priced_defense.voice.${how}`, { edgeTail }),
    };
  }
  const how = band === 'over_defends' ? band : 'default';
  // Affects only the qualifier and is measured apart from the band: continuing with 0.63 against
  // an mdf of 0.66 is within 0.04 and told as at the price, 0.58 is not.
  const isAtPrice = Math.abs(continueShare - mdf) <= 0.04;
  // Who is behind beats little of what bets.
  const voice = how === 'over_defends' && isBehind(it) ? 'over_defends.behind' : how;
  return {
    mech: `price_${band}`,
    headline: copyText(`range.priced_defense.name.${how}`),
    qualifier: copyText(`range.priced_defense.qualifier.${isAtPrice ? 'at_price' : 'off_price'}`, shares),
    voice: copyParts(`range.priced_defense.voice.${voice}`),
  };
}

function tellRangeCheck(it: RangeReadContext, isClose: boolean): Told {
  const { seat, villainSeat, toCheck, read } = it;
  const checkWords = shareWord(checkShareOf(it));
  const stabPhrase = toCheck ? rangeFrequencyPhrase(toCheck.share) : '';
  const isAttacked = (toCheck?.share ?? 0) >= 0.3;
  // The voice key is put together from this and the trapping flag. A toCheck share of 0.35 with
  // half or more of the strong hands checking gives 'stab_strong'; a share of 0.2 without that
  // gives 'behind'; no toCheck gives 'plain', where stabPhrase is empty.
  const kind = !toCheck ? 'plain' : isAttacked ? 'stab' : 'behind';
  const isTrapping = (strongChecks(it)?.share ?? 0) >= 0.5;
  const firstClause = copyText(`range.range_check.${read.actor === 'oop' ? 'first' : 'checked_to'}`, {
    much: checkShareOf(it) >= 0.95 ? 'the whole range' : 'most of the range',
  });
  return {
    mech: 'range_check',
    headline: copyText('range.range_check.name'),
    qualifier: copyText('range.range_check.qualifier', { seat, checkWords }),
    voice: isClose
      ? copyParts('range.range_check.close', {
          seat,
          checkWords,
          stabTail: isAttacked ? `, and he bets at it ${stabPhrase}.` : '.',
        })
      : copyParts(`range.range_check.voice.${kind}${isTrapping ? '_strong' : ''}`, {
          firstClause,
          villainSeat,
          stabPhrase,
        }),
  };
}

/** Two ways that are nearly as good. */
function tellSplit(it: RangeReadContext): Told {
  const { toBet, toCheck, commitment, answeredBetWord: betWord } = it;
  const strategic = strategicIdentity(it);
  const hasBoth = hasBothDeals(it);
  const line = lineIdentity(it);
  const both = {
    headline: copyText('range.split_line.name.both_deals'),
    qualifier: copyText('range.split_line.qualifier.both_deals'),
  };
  // The headline prefers the strategic story, then the two deals, then the line. The voice below
  // ranks them differently: two deals come first, then a commitment, then the strategic or line
  // voice. A capped villain can thus keep his headline while the voice speaks of both deals.
  const { headline, qualifier } = strategic ?? (hasBoth ? both : line);
  const voice = () => {
    if (hasBoth) {
      return copyParts('range.split_line.tail.both_deals', {
        betWord,
        foldWords: shareWord(toBet!.share),
        stabPhrase: rangeFrequencyPhrase(toCheck!.share),
      });
    }
    if (!commitment) return (strategic ?? line).voice;
    return copyParts('range.split_line.tail.commit', {
      tierWord: tierHands(commitment.tier),
      actionName: formatActionCode(commitment.action).toLowerCase(),
    });
  };
  // Follows the order of the headline, not that of the voice. The prefix marks the close register,
  // and mechanismFamily takes it off again so that the reads are filtered as for the plain story.
  const mech = strategic
    ? (`split_${strategic.key}` as const)
    : hasBoth
      ? 'split_line'
      : (`split_${line.key}` as const);
  return { mech, headline, qualifier, voice: voice() };
}

function overlapEvidence({ read: { foldStab }, betName, villActor, villainSeat }: RangeReadContext) {
  // foldStab holds both halves of the comparison, so without it there is no claim. The refs are
  // the overlapping hands only, not everything that folds or bets.
  if (!foldStab) return null;
  const { foldsToBet, stabsAfterCheck, overlap, overlapRefs, betLabel } = foldStab;
  return evidenceOf(
    copyText('range.both_lines_collect.evidence', {
      betName,
      foldsToBet: pct(foldsToBet),
      stabsAfterCheck: pct(stabsAfterCheck),
      overlap: pct(overlap),
    }),
    'foldStab{foldsToBet,stabsAfterCheck,overlap}',
    { ...overlapHands(villainSeat), actor: villActor, combos: overlapRefs, responseAction: betLabel },
  );
}
export const overlapHands = (villainSeat: string) => ({
  color: '#E0B341',
  label: `the hands ${villainSeat} fires at your check yet folds to your bet`,
});

function polarEvidence({ axes }: RangeReadContext) {
  const { detail = {} } = axes.polarity;
  // Tiers are told in POLAR_ORDER, not in the order of detail. The test is against undefined, so a
  // tier that bets 0 is still told and only one without a figure is skipped.
  const told = POLAR_ORDER.flatMap(tier =>
    detail[tier] === undefined ? [] : `${tierHands(tier)} bet ${pct(detail[tier])}`,
  );
  return evidenceOf(`${told.join('; ')}.`, 'tierPolicy[].mix (aggressive share)');
}
/** Both ends first. */
const POLAR_ORDER = ['strong', 'draw', 'pair', 'air'] as const;

/** What a range earns with its actions belongs to other hands each, so only how often it takes them is compared. */
function marginEvidence({ lead, second }: RangeReadContext) {
  const tell = ({ label, freq }: typeof lead) => `${formatActionCode(label)} ${pct(freq)}`;
  // 0.5 against 0.35 differs by 0.15 and is called near-even; 0.7 against 0.3 isn't. Without a
  // second action a dash takes its place.
  const isEven = second !== null && lead.freq - second.freq <= 0.2;
  return evidenceOf(
    copyText('range.split_line.evidence.margin', {
      leadText: tell(lead),
      secondText: second ? tell(second) : '—',
      tailClause: isEven ? ', near-even frequencies.' : '.',
    }),
    'policy.mix',
  );
}
