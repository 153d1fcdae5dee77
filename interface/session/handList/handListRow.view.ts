import { seatName } from '../../../handHistory/positions';
import { lossOfHand, lossText } from '../../../study/lossOfHand';
import { findHandTags, readTagIds } from '../../handTags/handTags';
import { type HandAnalysisRecord, isStudyAnalysis } from '../../replay/hand/handAnalysis';
import { hasNotes } from '../../replay/hand/storedNotes';
import { isTournament } from '../../sessions/sessionLabels';
import type { HandEntries } from '../openSession';
import type { SessionHand } from '../sessionHand';

/** One hand of the list. */
export function handListRowView(hand: SessionHand, entries: HandEntries = {}) {
  const { hero_cards, hero_position, hero_winning_bb, is_vpip } = hand;
  return {
    cards: hero_cards?.match(/../g) ?? [],
    position: hero_position && seatName(hero_position),
    /** Flop, turn, river and showdown. Who only watched came nowhere. */
    saw: [hand.saw_flop, hand.saw_turn, hand.saw_river, hand.is_showdown].map(seen => Boolean(hero_position && seen)),
    tags: findHandTags(readTagIds(entries.tags ?? hand.tags)).map(({ id }) => id),
    hasNotes: hasNotes(entries.notes ?? hand.notes),
    stakes: stakesOf(hand),
    score: scoreView(hand.analysis),
    result: resultView(hero_winning_bb ?? 0),
    isFolded: is_vpip === 0,
  };
}

/** Only of a hand with something to learn. A study names its mistakes and what they cost, others only give a score. */
function scoreView(analysis: HandAnalysisRecord | null) {
  const score = analysis?.handScore ?? null;
  const flag = score === null ? null : flagOf(analysis!, score);
  if (!flag) return null;
  const loss = lossText(lossOfHand(analysis));
  const name = [flag.name, loss].filter(Boolean).join(' ');
  return { score, tone: flag.tone, title: `${name} · GTO score ${score}` };
}

function flagOf(analysis: HandAnalysisRecord, score: number) {
  const { mistakes = [], inaccuracies } = analysis;
  if (isStudyAnalysis(analysis) && inaccuracies) {
    if (mistakes.length > 0) return MISTAKE;
    return inaccuracies.length > 0 ? ({ name: 'Inaccuracy', tone: 'warning' } as const) : null;
  }
  if (score < 40) return MISTAKE;
  return score < 60 ? ({ name: 'Inaccuracy', tone: 'neutral' } as const) : null;
}
const MISTAKE = { name: 'Mistake', tone: 'max' } as const;

/** The blinds of a tournament change, the stacks of a cash game do. */
function stakesOf({ game_type, small_blind, big_blind, effective_stack }: SessionHand): string {
  if (isTournament({ game_type }) && small_blind && big_blind) {
    return `${compactChips(small_blind)}/${compactChips(big_blind)}`;
  }
  const stackBb = Math.round(effective_stack ?? 100);
  return stackBb === 0 ? '' : `${stackBb}bb`; // who only watched has none
}

/** "1.5k", "2m" */
function compactChips(chips: number): string {
  if (chips < 1) return String(chips);
  if (chips < 1000) return chips.toFixed(0);
  const [figure, unit] = chips < 1e6 ? [chips / 1000, 'k'] : [chips / 1e6, 'm'];
  return figure.toFixed(Number.isInteger(figure) ? 0 : 1) + unit;
}

/** "+2.3", "-3", "0" */
function resultView(resultBb: number) {
  const rounded = Number(resultBb.toFixed(1)) || 0; // -0.04 is no loss
  return { text: `${rounded > 0 ? '+' : ''}${rounded}`, sign: Math.sign(rounded) };
}
