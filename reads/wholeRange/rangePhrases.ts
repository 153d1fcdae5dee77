import { actionKindOf, formatActionCode, inThirdPerson } from '../../poker/actionCodes';
import { TIER_WORDS } from '../../poker/handClassWords';
import { hasMoreNuts } from '../../readWorker/ranges/classifyNodeRead';
import type { Tier } from '../../readWorker/ranges/regionTable';
import { gerundActionWords } from '../../study/playWords';
import { copyText } from '../copy/copy';
import type { RangeReadContext } from './rangeContext';

/** Part of a range, as those who do something: "the air hands check". */
export const tierHands = (tier: Tier) => (tier === 'air' ? 'air hands' : TIER_WORDS[tier]);

/** A line as something that is done, and as what somebody does: "betting 3.3bb", "bets 3.3bb". */
export function actionPhrases(code: string): { noun: string; verb: string } {
  if (actionKindOf(code) === 'all-in') return { noun: 'shoving', verb: 'shoves' };
  const words = formatActionCode(code).toLowerCase();
  return { noun: gerundActionWords(words), verb: inThirdPerson(words) };
}

const FREQUENCIES = [
  [0.85, 'almost every time'],
  [0.7, 'usually'],
  [0.55, 'more often than not'],
  [0.47, 'about half the time'],
  [0.4, 'nearly half the time'],
  [0.25, 'sometimes'],
  [Number.NEGATIVE_INFINITY, 'once in a while'],
] as const;
/** How often a range does something. */
export const rangeFrequencyPhrase = (share: number) => FREQUENCIES.find(([least]) => share >= least)![1];

/** Why the player who acts is ahead: "BTN has the stronger range and more of the strong made hands". */
export function edgeClause({ axes, seat }: RangeReadContext): string {
  const { advantage, advantageReason } = axes;
  const eqPhrase = `${seat} has ${advantage.band === 'strong_hero' ? 'the stronger range' : 'a small edge'}`;
  const why = advantageReason.band === 'none' ? 'plain' : advantageReason.band;
  return copyText(`range.clause.edge.${why}`, { eqPhrase });
}

/** Why the other one is. */
export function villainEdgeClause({ axes, heroNut, villNut, strongAdv }: RangeReadContext): string {
  const eqPhrase = `he has ${axes.advantage.band === 'strong_villain' ? 'the stronger range' : 'a small edge'}`;
  const why = hasMoreNuts(villNut, heroNut) ? 'nut' : strongAdv <= -0.06 ? 'value' : 'plain';
  return copyText(`range.clause.villain_edge.${why}`, { eqPhrase });
}
