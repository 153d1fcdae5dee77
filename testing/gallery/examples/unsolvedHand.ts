/*
 * Prepares a drilled hand with three players on the flop, analysed by a coach's words alone. The
 * hand is read from its short notation, hero's decisions are drawn from it, and each becomes a
 * snapshot joined with the remark of the same index. The result is one replay hand that carries
 * its analysis.
 */
import type { HandAnalysisRecord, ReplayHand } from '../../../interface/replay';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { heroDecisions } from '../../../study/heroDecisions';
import { readShortHand } from '../../shortHand';

/**
 * The remarks below depend on these cards: Kh7h with AhTh gives the nut flush draw, the Ks on the
 * turn pairs the board, and the 9d misses.
 */
const hand = readShortHand({
  hero: 'BB',
  cards: 'AhTh',
  board: 'Kh7h2cKs9d',
  preflop: 'CO r2.5, BTN c, SB f, BB c',
  flop: 'BB x, CO b3, BTN c, BB c',
  turn: 'BB x, CO x, BTN b9, BB c, CO f',
  river: 'BB x, BTN b22, BB c',
});

/**
 * Looked up by snapshotIndex, so the order must follow hero's decisions. An empty entry, or an
 * index past the end, adds nothing to its snapshot.
 */
const SAID: Partial<DecisionSnapshot>[] = [
  { streetComment: 'Call: two players are in already, and the price is good.' },
  {},
  {
    streetComment:
      'You hold the nut flush draw, and two opponents pay you when it comes.\n\n**Math:** You need 21% equity and have 34%. The pot odds alone are enough to call.\n\n**Ranges:** The CO bets into two players, so his range is strong. A raise would fold out what you beat.\n\n**Plan:** Call, and bet the flush for value.\n\n---\n> **Takeaway:** With the nut draw against two players, **call** and keep them in.',
    solverTags: ['[BOARD:WETNESS:SEMI_WET]', '[RANGE:ADVANTAGE:VILLAIN_STRONG]'],
  },
  { streetComment: 'The board has paired, so your flush may no longer be the best hand.' },
  {
    streetComment: 'The price has become too high for a draw that can lose when it comes.',
    mistake: { text: 'You called with **a draw** and had the price for half of it.', evLoss: 2.4 },
    solverTags: ['[BOARD:TEXTURE:PAIRED]'],
  },
];

/** `?isSilent=1` leaves the coach without a word, as in a hand that nobody has solved. */
const isSilent = new URLSearchParams(location.search).has('isSilent');
/**
 * Both lists of the analysis come from this one, which keeps their snapshotIndex values in step.
 */
const decisions = heroDecisions(hand);
const analysis: HandAnalysisRecord = {
  headline: 'A draw that missed',
  handScore: 58,
  studyUnsupported: { llmOnly: true, reason: 'More than two players saw the flop, and the solver plays with two.' },
  snapshots: decisions.map(({ snapshotIndex, street, action, input }) => ({
    index: snapshotIndex,
    street: street.toUpperCase(),
    heroAction: action.type,
    snapshotInput: input,
    ...(!isSilent && SAID[snapshotIndex]),
  })),
  decisionPointIndices: decisions.map(({ actionIndex, snapshotIndex, street }) => ({
    actionIndex,
    snapshotIndex,
    street: street.toUpperCase(),
  })),
};

/** A drilled hand that the solver doesn't know, and what a coach says about it all the same. */
export const unsolvedHand: ReplayHand = { ...hand, _id: '7', source: 'drill-play', analysis };
