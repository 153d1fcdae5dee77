/*
 * Chooses one copy template from the play, the showdown figures and the make-up of the opponent's
 * range, then fills its slots with linked phrases. The branches return early and run from special
 * to general: no range, nobody has bet, a showdown price, then the plain call, fold and raise.
 * Moving one up would take decisions from those it passes. What none of them takes ends in a mixed
 * wording.
 */
import { type CopyPart, claimLink, copyParts, copyText } from '../copy/copy';
import type { ReadDecision } from '../decision/readDecision';
import { LEAST_LOSS, showdownOf } from '../outlook/showdown';
import { classDisplayName } from '../phrases/handNames';
import type { RoleShares } from '../range/rangeRoles';

/**
 * The names serve as keys of the shares and as endings of the link targets, so renaming one
 * changes both.
 */
type Role = 'beats' | 'pairs' | 'draws' | 'air';

/** The paragraph for a decision that no story fits. */
export function composeLegacyRead(decision: ReadDecision, shares: RoleShares): CopyPart[] {
  const { facts, isFacing, canBet, played, isPruned, answer, comingStreet } = decision;
  const { play } = played;
  // A role with 2% or less counts as absent: it is left out of lists, and its link gets a null
  // target.
  const has = (role: Role) => shares[role] > 0.02;
  const bucketLink = (role: Role, words: string) => claimLink(words, has(role) ? `b-${role}` : null);
  const priceLink = (words: string) => claimLink(words, facts.PRICE ? 'price' : null);
  const raiseLink = (words: string) => claimLink(words, isPruned || answer ? 'foldraise' : null);
  // Entries come out in the order in which the literal was written, so that order is also the
  // order of the words in the sentence.
  const rolesOf = (words: Partial<Record<Role, string>>) =>
    (Object.entries(words) as [Role, string][])
      .filter(([role]) => has(role))
      .map(([role, text]) => bucketLink(role, text));

  if (!facts.RANGE) return withoutRange(decision);
  if (!isFacing) {
    if (play === 'check') {
      const airClaim = bucketLink('air', 'the air you already beat');
      return copyParts(`legacy.open_check.${facts.REMOVES ? 'removes' : 'no_removes'}`, { airClaim });
    }
    // `serialJoin` gives an empty string for an empty list, which is what lets `||` bring in the
    // general wording.
    const payClause =
      serialJoin(rolesOf({ pairs: 'the pairs', draws: 'the draws' })) || 'everything with a real piece of the board';
    return copyParts(comingStreet ? 'legacy.open_bet' : 'legacy.open_bet_river', {
      airClaim: bucketLink('air', 'the air'),
      payClause,
    });
  }

  const showdown = showdownOf(facts.SHOWDOWN_PRICE);
  if (showdown && play === 'call') {
    // Goes before the comparison with the price, since a hand that hardly loses is explained by
    // its ties.
    if (showdown.lose < LEAST_LOSS && showdown.tie > 0.3) {
      const even = facts.MATCHUP?.donors.find(([, equity]) => Math.abs(equity - 0.5) <= 0.05);
      return copyParts('legacy.bluff_catch.cannot_lose', {
        chopName: even ? classDisplayName(even[0]) : 'the same hand',
      });
    }
    // The `!` leans on `showdown`, which was made from the same figure and is not null here. Ahead
    // 0.30 against a required 0.25 is paid, 0.20 is close.
    const isPaid = showdown.ahead >= facts.SHOWDOWN_PRICE!.required_equity;
    return copyParts('legacy.bluff_catch.call', {
      priceClause: priceLink('clear the price'),
      tailClause: copyText(`legacy.bluff_catch.clause.tail.${isPaid ? 'blockers' : 'close'}`),
    });
  }
  if (showdown && play === 'fold') {
    return copyParts('legacy.bluff_catch.fold', { priceClause: priceLink('equity sits under the price') });
  }

  const beatsClause = (words: string) => bucketLink('beats', words);
  // The floor of 0.001 keeps out a range whose shares are all zero, where 0 >= 0 would pass. A
  // call that fails here ends in the mixed wording.
  if (play === 'call' && shares.pairs + shares.draws + shares.air >= Math.max(shares.beats, 0.001)) {
    const air = has('draws') ? 'his high-card floats' : 'a lot of high-card floats';
    // Two names at most, so the weak pairs are named only when draws or air are missing.
    const softClause =
      serialJoin(rolesOf({ draws: 'the draws', air, pairs: 'the weak pairs' }).slice(0, 2)) ||
      'the hands he is betting';
    if (!canBet) return copyParts('legacy.value_farm_call.all_in', { softClause });
    if (isPruned) return copyParts('legacy.value_farm_call.pruned', { softClause });
    return copyParts('legacy.value_farm_call.live', {
      softClause,
      raiseClause: raiseLink('raising folds the junk out'),
      beatsClause: beatsClause('has you beat'),
    });
  }
  if (play === 'fold') {
    return copyParts('legacy.fold', {
      beatsClause: beatsClause('have you beat'),
      priceClause: priceLink('equity does not clear the price'),
    });
  }
  if (play === 'raise') {
    if (shares.beats > 0.45) {
      return copyParts('legacy.raise.value', {
        beatsClause: beatsClause('has you beat right now'),
        foldraiseClause: raiseLink('the air lets go on the spot'),
      });
    }
    return copyParts('legacy.raise.pressure', {
      payClause: serialJoin(rolesOf({ pairs: 'the pairs', draws: 'draws' })) || 'the weaker hands',
      foldraiseClause: raiseLink('the air folds out'),
    });
  }

  // Reached, among others, by calls where the better hands outweigh the rest.
  const presentClause = serialJoin(
    rolesOf({ beats: 'made hands', pairs: 'pairs', draws: 'draws', air: 'high-card floats' }),
  );
  return copyParts('legacy.fallback.mixed', { presentClause });
}

/** Nobody knows what he holds, and at best how the hand stands against it. */
function withoutRange({ facts, played, isPruned }: ReadDecision): CopyPart[] {
  const ahead = facts.STANDING?.vs_actual_range?.ahead ?? null;
  // Between 0.45 and 0.55 the standing explains neither play. Such hands, and raises, get the
  // empty fallback.
  if (ahead !== null && ahead >= 0.55 && played.play === 'call') {
    return copyParts('legacy.standing.call', { tailClause: isPruned ? '.' : '; a raise folds them out.' });
  }
  const isBehind = ahead !== null && ahead <= 0.45 && played.play === 'fold';
  return copyParts(isBehind ? 'legacy.standing.fold' : 'legacy.fallback.empty');
}

/** With a comma before the last of three. */
const serialJoin = (items: readonly string[]) =>
  items.length > 2 ? `${items.slice(0, -1).join(', ')}, and ${items.at(-1)}` : items.join(' and ');
