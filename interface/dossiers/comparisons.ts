/*
 * Puts a player's figures into short words, first against a population and then against the user.
 * Each text is built from optional parts, and whatever is unknown or not telling drops out before
 * the rest is joined with a dot.
 */
import type { HeadToHeadResults } from '../../bridge/requests';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import { LEAST_DECISIONS } from '../../insights/findings/chance';
import { type JudgedStats, type Population, sideOfPlayer } from '../../insights/opponents/population';
import { isTellingResult } from '../../insights/sessions/rateRange';
import { countOf } from '../../words/forms';

const WORDS = {
  vpip_pct: { high: 'loose', normal: 'normal', low: 'tight' },
  pfr_pct: { high: 'aggro', normal: 'normal', low: 'passive' },
  three_bet_pct: { high: 'wide range', normal: 'normal range', low: 'narrow range' },
};

type Compared = JudgedStats & Pick<PlayerStatsRow, keyof typeof WORDS>;

/** The words below his main figures: "vs avg 26 · loose". What is not known yet has none. */
export function comparisons(player: Compared, population: Population) {
  // Passes on the empty result when no side can be told, so callers must expect no word.
  const wordOf = (stat: keyof typeof WORDS) => {
    const side = sideOfPlayer(player, stat, population);
    return side && WORDS[stat][side];
  };
  // Either part may be missing: the average without population stats, the word without a side.
  const against = (stat: 'vpip_pct' | 'pfr_pct') =>
    [population.stats && `vs avg ${population.stats[stat].avg.toFixed(0)}`, wordOf(stat)].filter(Boolean).join(' · ');
  return { vpip: against('vpip_pct'), pfr: against('pfr_pct'), threeBet: wordOf('three_bet_pct') ?? '' };
}

/** "in 80 pots · winning": those that both entered. What luck may have brought has no word. */
export function againstHimText({ hands_played: hands, hero_result_bb_x100 }: HeadToHeadResults): string {
  const resultBb = hero_result_bb_x100 / 100;
  // Needs both enough hands and a rate per hand that passes the test for chance.
  const isTelling = hands >= LEAST_DECISIONS && isTellingResult(resultBb / hands, hands);
  const word = isTelling && (resultBb > 0 ? 'winning' : 'losing');
  return [`in ${countOf(hands, 'pot')}`, word].filter(Boolean).join(' · ');
}
