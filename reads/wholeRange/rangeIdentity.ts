/*
 * Finds a short description of a range: a key, a headline, a qualifier and a voice. identityOf
 * asks strategicIdentity first, which looks at the pressure between the two ranges and then for a
 * tier committed to one action. Only when that gives null does lineIdentity describe the most
 * frequent actions. lineIdentity ends in an unconditional return, so identityOf has an answer even
 * for a range where nothing stands out.
 */
import { formatActionCode, isSizedAggression } from '../../poker/actionCodes';
import { formatPctShort as pct } from '../../poker/numberFormats';
import { capitalized } from '../../words/forms';
import { type CopyPart, copyParts, copyText } from '../copy/copy';
import type { RangeReadContext } from './rangeContext';
import { actionPhrases, rangeFrequencyPhrase, tierHands } from './rangePhrases';

/** What a range is like, as long as nothing explains it better. */
export type IdentityClause = {
  /**
   * These keys also serve as mechanism ids, bare or after `split_`, and buildRangeReads compares
   * them as plain strings. Renaming one here without renaming it there changes which reads are
   * left out, with no type error.
   */
  key: 'capped' | 'bet_moves_him' | 'check_attacked' | 'selective' | 'sorted' | 'line' | 'mixed_line';
  headline: string;
  qualifier: string;
  /** The sentence that says why, with marked words. */
  voice: CopyPart[];
};

export const identityOf = (it: RangeReadContext): IdentityClause => strategicIdentity(it) ?? lineIdentity(it);

/** By what the two ranges do to each other. Null where nothing stands out. */
export function strategicIdentity(it: RangeReadContext): IdentityClause | null {
  const { axes, toBet, toCheck, villainSeat, answeredBetWord: betWord, commitment } = it;
  // The order of the tests is their precedence: a capped villain is told as such even when he also
  // folds a lot to a bet or often bets at a check.
  if (axes.villainShape.band === 'capped') {
    return {
      key: 'capped',
      headline: copyText('range.identity.capped.name'),
      qualifier: copyText('range.identity.capped.qualifier', { value: pct(axes.villainShape.value ?? 0) }),
      voice: copyParts('range.identity.capped.voice'),
    };
  }
  // The band alone is not enough, since the qualifier prints toBet.share. Without toBet the next
  // test gets its turn.
  if (axes.betPressure?.band === 'fold_heavy' && toBet) {
    return {
      key: 'bet_moves_him',
      headline: copyText('range.identity.bet_moves_him.name'),
      qualifier: copyText('range.identity.bet_moves_him.qualifier', { betWord, betFold: pct(toBet.share) }),
      voice: copyParts('range.identity.bet_moves_him.voice'),
    };
  }
  if (axes.checkPressure?.band === 'stab_heavy' && toCheck) {
    const stabPhrase = rangeFrequencyPhrase(toCheck.share);
    return {
      key: 'check_attacked',
      headline: copyText('range.identity.check_attacked.name'),
      qualifier: copyText('range.identity.check_attacked.qualifier', { villainSeat, stabPhrase }),
      voice: copyParts('range.identity.check_attacked.voice'),
    };
  }
  // A null commitment is passed on as null, which sends identityOf to lineIdentity.
  return commitment && committedIdentity(commitment);
}

/** A part of the range that always does the same. */
export function committedIdentity(commitment: NonNullable<RangeReadContext['commitment']>): IdentityClause {
  const { tier, action, freq, doOthersWait } = commitment;
  const words = {
    tierWord: tierHands(tier),
    tierWordCap: capitalized(tierHands(tier)),
    actionName: formatActionCode(action).toLowerCase(),
    freq: pct(freq),
  };
  // 'selective' needs both a sized bet or raise and doOthersWait; a tier that mostly checks is
  // 'sorted'. The key also selects the copy, so a further key would need its own name, qualifier
  // and voice.
  const key = isSizedAggression(action) && doOthersWait ? 'selective' : 'sorted';
  return {
    key,
    headline: copyText(`range.identity.${key}.name`, words),
    qualifier: copyText(`range.identity.${key}.qualifier`, words),
    voice: copyParts(`range.identity.${key}.voice`, words),
  };
}

/** By what it does most. */
export function lineIdentity({ lead, second, seat, villainSeat, aggro, strongAdv }: RangeReadContext): IdentityClause {
  const { noun: leadNoun, verb: leadVerb } = actionPhrases(lead.label);
  // Only then the range really holds more of them.
  const isStronger = strongAdv > 0;
  // With a second action, a lead of 0.6 is told here but only as a leaning, 0.7 is told as clear,
  // and 0.5 goes on to the mixed cases. A lone action counts as clear whatever its frequency.
  if (!second || lead.freq >= 0.55) {
    const isClear = !second || lead.freq >= 0.7;
    return {
      key: 'line',
      headline: isClear
        ? copyText('range.identity.line.name', { leadNoun })
        : copyText('range.identity.line.name.leans', { LeadNounCap: capitalized(leadNoun) }),
      qualifier: copyText('range.identity.line.qualifier', { seat, leadVerb, freq: pct(lead.freq) }),
      // Strong hands are a reason to bet, not to check.
      voice: copyParts(
        isStronger && isSizedAggression(lead.label) ? 'range.identity.line.voice' : 'range.identity.line.voice.plain',
        {
          seat,
          leadVerb,
        },
      ),
    };
  }
  // From here on second exists and the lead is below 0.55. An aggro from 0.25 to 0.75, both
  // included, gets the key 'selective' under the mixed_line headline; outside that span the two
  // leading actions are named with their frequencies.
  if (aggro >= 0.25 && aggro <= 0.75) {
    return {
      key: 'selective',
      headline: copyText('range.identity.mixed_line.name'),
      qualifier: copyText('range.identity.line_selective.qualifier', { seat, aggro: pct(aggro) }),
      voice: copyParts(
        isStronger ? 'range.identity.line_selective.voice' : 'range.identity.line_selective.voice.plain',
        { seat, villainSeat },
      ),
    };
  }
  const { noun: secondNoun } = actionPhrases(second.label);
  return {
    key: 'mixed_line',
    headline: copyText('range.identity.mixed_line.name'),
    qualifier: copyText('range.identity.mixed_line.qualifier', {
      leadNoun,
      leadFreq: pct(lead.freq),
      secondNoun,
      secondFreq: pct(second.freq),
    }),
    voice: copyParts('range.identity.mixed_line.voice', { leadNoun, secondNoun }),
  };
}
