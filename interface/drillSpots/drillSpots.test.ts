/*
 * Checks the pure functions behind the drill screens without rendering anything: the story of a
 * spot, the answer buttons and their sizes, the dragged bar, the verdict, the quick take and the
 * range queries. Most tests are tables whose rows hold a partial spot or situation and the text
 * expected from it. Partial spots are laid over FLOP, so a row names just what differs, and small
 * helpers flatten the structured results into one line to compare. Action texts such as "bet 18"
 * count chips, ten to a big blind, while fields ending in BB count big blinds.
 */
import { expect, test } from 'vitest';
import type { DrillSpot } from '../../drills/drillSpot';
import { preflopPresetsOf } from '../../drills/preflopSizes';
import { handArchetypeOf } from '../../study/archetype';
import { type AnswerSituation, answerText, answerView, sizeText } from './answer/answerButtons.view';
import { draggedSize } from './answer/betSize';
import { quickTakeText } from './result/quickTakeText';
import { type GivenAnswer, resultView } from './result/result.view';
import { rangeQueriesOf, spotRangesOf } from './result/spotRanges';
import { spotStory } from './story/spotStory.view';

/**
 * The base that partial spots are spread over. Changing a value here moves expectations far below:
 * the pot of 5.5 is told in several stories, and it turns a bet of 1.8 into "33% pot" and an
 * all-in of 100 into "1818% pot".
 */
const FLOP: DrillSpot = {
  _id: '\0',
  street: 'FLOP',
  heroCards: 'AhKd',
  heroPosition: 'BTN',
  villainPosition: 'BB',
  heroPositionRelative: 'ip',
  potType: 'SRP',
  gameType: 'cash',
  effectiveStackBB: 100,
  potBB: 5.5,
  actionHistory: ['check'],
};
/**
 * Goes on top of FLOP and never stands alone: the cards, the stack of 100 and the pot type still
 * come from there. "raise 25" is the open to 2.5BB that the stories tell.
 */
const OPEN: Partial<DrillSpot> = {
  street: 'PREFLOP',
  concept: 'preflop-3bet-vs-open',
  heroPosition: 'BB',
  villainPosition: 'BTN',
  potBB: 4,
  actionHistory: ['raise 25'],
};

/**
 * The whole story as the player reads it. Nothing is put between the parts, so the spaces in the
 * expected texts have to come from spotStory itself.
 */
const told = (spot: Partial<DrillSpot>) => {
  // The row is spread last, so its fields win over those of FLOP, also where it sets null, as for
  // a missing villain.
  const { parts, tail } = spotStory({ ...FLOP, ...spot });
  // A part is either plain text or a list of pieces, which are joined first.
  return parts.map(part => (typeof part === 'string' ? part : part.join(''))).join('') + tail;
};

// The history runs through all the streets in one list, and the story has to split it. In the
// river row "check, bet 18, call" is the flop, two checks are the turn, and the rest is the river.
// Its jam is what remains of the stack: 100 - 2.5 - 1.8 = 95.7, written as "all-in 957". In the
// rows with a decisionStep the story tells just the villain's last step, and that only if it was
// on the street of the spot; a step from the flop gives "Action on you" on the turn.
test.each<[string, Partial<DrillSpot>, string]>([
  [
    'an open that was called',
    {},
    "You pick up AhKd on the button. You open to 2.5BB, BB calls. BB checks. 5.5BB in the pot. What's your play?",
  ],
  [
    'a river with an all-in',
    {
      _id: '\u0001',
      street: 'RIVER',
      heroPosition: 'BB',
      villainPosition: 'BTN',
      potBB: 100,
      actionHistory: ['check', 'bet 18', 'call', 'check', 'check', 'check', 'all-in 957'],
    },
    "Holding AhKd at 100BB effective. BTN opens 2.5BB, you flat from BB. Flop: you check, BTN bets 1.8BB, you call. Turn: you check, BTN checks. You check, BTN jams for 95.7BB. Pot is 100BB. What's your move?",
  ],
  [
    'an open before the flop',
    OPEN,
    "You pick up AhKd in the BB. BTN opens to 2.5BB and it folds to you. 4BB in the pot. What's your play?",
  ],
  [
    'the first to act in a short tournament',
    { ...OPEN, heroPosition: 'UTG', villainPosition: null, gameType: 'mtt', effectiveStackBB: 15, actionHistory: [] },
    "You pick up AhKd UTG at 15BB effective. You act first. 4BB in the pot. What's your play?",
  ],
  [
    'everybody has folded',
    { ...OPEN, heroPosition: 'CO', villainPosition: null, actionHistory: [] },
    "You pick up AhKd in the CO. It folds to you. 4BB in the pot. What's your play?",
  ],
  [
    'a 4-bet pot',
    { potType: '4BP', actionHistory: [] },
    "4-bet pot on the button. AhKd at 100BB effective. 5.5BB in the pot. What's your play?",
  ],
  [
    'a hand that is being played',
    { street: 'TURN', decisionStep: 2, lastVillainStep: { street: 'turn', type: 'bet', bb: 4.5 } },
    "Turn: BB bets 4.5BB. 5.5BB in the pot. What's your move?",
  ],
  [
    'he has not acted on this street',
    { street: 'TURN', decisionStep: 2, lastVillainStep: { street: 'flop', type: 'bet', bb: 4.5 } },
    "Turn: Action on you. 5.5BB in the pot. What's your move?",
  ],
  ['and its end', { decisionStep: 3, terminal: true }, 'Hand complete.'],
])('the story of a spot: %s', (_name, spot, expected) => {
  // Compares the full text, so punctuation and spacing count too.
  expect(told(spot)).toBe(expected);
});

/** "Check, Bet 2.75 (1 to 100)" */
function offered(situation: AnswerSituation): string {
  // The proposed size goes into each button that takes one, as if the player had left the slider
  // alone.
  const { buttons, sizes, proposedBB } = answerView(situation);
  // No chip value is passed, so answerText uses its default, and 3 big blinds come out as "Bet
  // 30".
  const texts = buttons.map(button => answerText(button, proposedBB));
  // The range stays in big blinds, unlike the answers before it. Where sizes is null no brackets
  // are added, so a row without them also checks that there is no size to choose.
  return texts.join(', ') + (sizes ? ` (${sizes.minBB} to ${sizes.maxBB})` : '');
}
/**
 * Taken from the real presets instead of being written out, so the rows below also notice when
 * those change. The default has to be 10 for "Raise 100" to come out.
 */
const flatSizes = preflopPresetsOf({ _id: '', solverTags: ['[PREFLOP:SCENARIO:FLAT_VS_OPEN]'] });
/**
 * The second raise, 120, is the 12 big blinds that the row below faces. The smallest preset is 22,
 * less than twice that bet.
 */
const fourBetSizes = preflopPresetsOf({
  _id: '',
  solverTags: ['[PREFLOP:SCENARIO:4BET_VS_3BET]'],
  actionHistory: ['raise 25', 'raise 120'],
});

// The proposals can be traced through answerView. After a check it is half the pot: 6 / 2 = 3, so
// "Bet 30". With a pot of 60 that would be 30, but the stack caps it at 20. Against a bet of 4
// into 10 it is 4 + (10 + 4) / 2 = 11, and the least raise is 2 * 4 = 8. Facing 60 with 100,
// doubling the bet would exceed the stack, so just the shove remains. In the last row the least
// size is 22 and not 24, because a preset lowers it.
test.each<[string, AnswerSituation, string]>([
  ['after a check', { actions: ['bet 45', 'check'], potBB: 6 }, 'Check, Bet 30 (1 to 100)'],
  ['less is left than is proposed', { actions: ['bet 45'], potBB: 60, stackBB: 20 }, 'Bet 200 (1 to 20)'],
  ['against a bet', { actions: ['raise 120', 'call'], potBB: 10, facingBetBB: 4 }, 'Call, Raise 110 (8 to 100)'],
  [
    'a raise would take the whole stack',
    { actions: ['raise 999', 'call', 'fold'], facingBetBB: 60 },
    'Fold, Call, Raise 1000',
  ],
  ['all-in is the only bet', { actions: ['all-in'], stackBB: 7.5 }, 'Bet 75'],
  ['all-in is the only raise', { actions: ['all-in', 'call', 'fold'], facingBetBB: 5 }, 'Fold, Call, Raise 1000'],
  [
    'with a short stack against an open',
    { actions: ['all-in', 'fold'], street: 'PREFLOP', facingBetBB: 2, stackBB: 15 },
    'Fold, Raise 150',
  ],
  ['nothing is known', { potBB: 6 }, 'Fold, Check, Bet 30'],
  [
    'against an open, whatever the concept',
    {
      actions: ['call', 'raise 100', 'fold'],
      street: 'PREFLOP',
      facingBetBB: 2.5,
      preflopPresets: flatSizes.presets,
      preflopDefaultBB: flatSizes.defaultSize,
    },
    'Fold, Call, Raise 100 (5 to 100)',
  ],
  [
    'every size that is offered before the flop can be chosen, and is allowed',
    {
      actions: ['raise 220', 'fold'],
      street: 'PREFLOP',
      facingBetBB: 12,
      preflopPresets: fourBetSizes.presets,
      preflopDefaultBB: fourBetSizes.defaultSize,
    },
    'Fold, Call, Raise 220 (22 to 100)',
  ],
])('what can be answered: %s', (_name, situation, expected) => {
  // The order of the buttons is checked as well: it is fixed by answerView, whatever the order of
  // the actions.
  expect(offered(situation)).toBe(expected);
});

test('a raise by a share of the pot counts the call', () => {
  const { sizes } = answerView({ actions: ['raise 120', 'call'], potBB: 10, facingBetBB: 4 });
  // The pot after the call is 10 + 4 = 14, and the bet of 4 is added to each share of it: 4 + 0.33
  // * 14 = 8.62, shown as 8.6, up to 4 + 14 = 18 for the whole pot.
  expect(sizes!.presets.map(({ label, size }) => `${label} ${sizeText(size)}`)).toEqual([
    '33% 8.6',
    '50% 11',
    '75% 14.5',
    'Pot 18',
  ]);
});

// The street is written in capitals here and looked up in lower case, so this also covers that
// step.
test('a turn offers the overbet of its solver', () => {
  const { sizes } = answerView({ actions: ['bet 45', 'check'], potBB: 6, street: 'TURN' });
  // Overbets are appended after the usual shares, hence the last preset: 150% of 6 is 9.
  expect(sizes!.presets.at(-1)).toEqual({ label: '150%', size: 9 });
});

// The maximum is no half step on purpose. At share 1 rounding gives 57.5, which is brought back to
// 57.3. A share of 0.5376 gives 31.27 and rounds to 31.5, while 0.537 gives 31.23 and rounds to
// 31. A share below zero counts as zero.
test.each([
  [1, 57.3],
  [0.5376, 31.5],
  [0.537, 31],
  [-1, 1],
])('a bar that is dragged to %f gives %f', (share, expected) => {
  expect(draggedSize(share, 1, 57.3)).toBe(expected);
});

const BET = { action: 'bet 18', freq: 70 };
/**
 * The bet is played more often, so it is what the solver's side shows, while a check is still part
 * of the mix.
 */
const MIXED: Partial<DrillSpot> = { comboStrategy: { topActions: [BET, { action: 'check', freq: 30 }] } };

// Each expected text reads: verdict, the player's play with its note, the solver's play with its
// note, then the start of the guide if there is one. An empty note leaves a bare comma. The share
// of a raise leaves out the call, as the buttons do: facing 4 into 10, a raise to 14.5 is (14.5 -
// 4) / 14 = 75%, and one to 11 is 50%.
test.each<[string, Partial<DrillSpot>, GivenAnswer, string]>([
  [
    'a size',
    MIXED,
    { action: 'Bet 55', sizeBB: 5.5, sizingResult: 'wrong' },
    'Way off on sizing | Bet 5.5 BB, 100% pot | Bet 1.8bb, 33% pot',
  ],
  [
    'all of it',
    MIXED,
    { action: 'Bet 1000', sizeBB: 100, sizingResult: 'wrong', isAllIn: true },
    'Way off on sizing | All-in, 1818% pot | Bet 1.8bb, 33% pot',
  ],
  [
    'a raise, whose share is that of its button',
    { potBB: 10, actionHistory: ['bet 40'], comboStrategy: { topActions: [{ action: 'raise 110', freq: 100 }] } },
    { action: 'Raise 145', sizeBB: 14.5, sizingResult: 'wrong' },
    'Way off on sizing | Raise 14.5 BB, 75% pot | Raise 11bb, 50% pot',
  ],
  ['a check', MIXED, { action: 'Check' }, 'In the Mix | Check,  | Bet 1.8bb, 33% pot'],
  ['no solve', {}, { action: 'Check' }, 'No solver data | Check,  | ?, '],
  [
    'a flat that the solver raises: the sizes of a 3-bet are told',
    {
      ...OPEN,
      solverTags: ['[PREFLOP:SCENARIO:FLAT_VS_OPEN]'],
      comboStrategy: { topActions: [{ action: 'raise 100', freq: 100 }] },
      optimalStrategy: { recommendedAction: { action: 'raise 100' } },
    },
    { action: 'Raise 100', sizeBB: 10, sizingResult: 'correct' },
    'Correct! | Raise 10 BB,  | Raise 10bb, to 10bb | A 3-bet to 9–11bb',
  ],
])('the answer beside the solver: %s', (_name, spot, answer, expected) => {
  const { verdict, own, solver, guide } = resultView({ ...FLOP, ...spot }, answer);
  const plays = [own, solver].map(({ text, note }) => `${text}, ${note}`);
  // Seventeen characters reach just to the end of "A 3-bet to 9–11bb"; the wording after that is
  // free to change. A row without a guide fails if one appears.
  expect([verdict.message, ...plays, ...(guide ? [guide.slice(0, 17)] : [])].join(' | ')).toBe(expected);
});

// The stored choice is a check although the spot's own mix favours the bet, so the test can tell
// which of the two is shown.
test('a verdict that was given stays, beside what the solver`s choice was then', () => {
  const given = { resultBanner: 'Correct!', resultSubtext: 'As it was', resultTone: 'success' } as const;
  const { verdict, solver } = resultView(
    { ...FLOP, ...MIXED },
    { action: 'Check' },
    { ...given, optimalAction: 'check' },
  );
  // The note tells the frequency, 30, which is still looked up in the mix of the spot.
  expect(solver).toEqual({ text: 'Check', note: 'Played 30% of the time' });
  // The stored result holds a tone but no type, so the type has to be worked out by resultView.
  expect(verdict).toMatchObject({ message: 'Correct!', subtext: 'As it was', tone: 'success', type: 'correct' });
});

/**
 * A mix of two plays where the bet gets what the check leaves: checked(3) is a bet at 97%. The
 * casts allow features and board to hold just the fields given here.
 */
const checked = (freq: number, tags: string[] = [], equityVsRange = 0): Partial<DrillSpot> => ({
  comboStrategy: {
    topActions: [
      { action: 'check', freq },
      { action: 'bet 18', freq: 100 - freq },
    ],
  },
  handFeatures: { handNotation: 'AKo', equityVsRange } as DrillSpot['handFeatures'],
  boardAnalysis: { textureTags: tags } as unknown as DrillSpot['boardAnalysis'],
});

// Plays of one kind are added up before they are compared: in the row with two sizes, 35 + 25
// makes the bet 60%, ahead of the check at 40%, though the check is the most frequent single
// action. Equity separates a value bet (52) from a bluff (17.5), and on a wet board it decides
// whether protection is mentioned (70, but not 30).
test.each<[string, Partial<DrillSpot>, string]>([
  [
    'a bet that is ahead',
    checked(3, [], 52),
    'AKo is a clear bet here at 97% frequency. This hand plays well as a value bet',
  ],
  ['a bet that is behind', checked(3, [], 17.5), 'This hand plays well as a bluff'],
  ['on a wet board', checked(85, ['wet'], 70), 'Checking with AKo on this draw-heavy board protects'],
  ['on a wet board with a weak hand', checked(85, ['wet'], 30), 'With AKo, checking is preferred at 85% frequency.'],
  ['as often as another play', checked(50), 'check and bet are played equally often with AKo.'],
  ['on a dry one', checked(85), 'With AKo, checking is preferred at 85% frequency.'],
  ['nearly as good as another play', checked(60), 'Check is slightly preferred with AKo at 60%, though bet at 40%'],
  [
    'a bet in two sizes, in the words for a hand after the flop',
    {
      comboStrategy: {
        topActions: [
          { action: 'check', freq: 40 },
          { action: 'bet 18', freq: 35 },
          { action: 'bet 40', freq: 25 },
        ],
      },
      handFeatures: { archetype: handArchetypeOf('AhQd', ['Ac', '7d', '2s']) } as DrillSpot['handFeatures'],
    },
    'Bet is slightly preferred with top pair at 60%, though check at 40%',
  ],
  [
    'an all-in',
    {
      street: 'PREFLOP',
      comboStrategy: { topActions: [{ action: 'all-in 150', freq: 100 }] },
      handFeatures: { handNotation: 'AKo' },
    },
    'AKo is a clear all-in here at 100% frequency.',
  ],
  [
    'an open',
    {
      street: 'PREFLOP',
      actionHistory: [],
      comboStrategy: { topActions: [{ action: 'fold', freq: 100 }] },
      handFeatures: { handNotation: '72o' },
    },
    "Folding 72o is correct. It isn't strong enough to open from BTN.",
  ],
])('a quick take: %s', (_name, spot, expected) => {
  // Looks for a fragment, so a row pins down just the sentence it is about.
  expect(quickTakeText({ ...FLOP, ...spot })).toContain(expected);
});

// The villain's chart is the one for his latest raise: his open when the hero may 3-bet, his 3-bet
// when the hero had opened. With no villain there is no second query.
test.each<[string, Partial<DrillSpot>, string, string | null]>([
  ['an open that can be raised', OPEN, '3BET_VS_OPEN BB vs BTN', 'RFI BTN'],
  [
    'a 3-bet of his own open',
    { ...OPEN, concept: 'preflop-4bet-vs-3bet', heroPosition: 'CO', villainPosition: 'BB' },
    '4BET_VS_3BET CO vs BB',
    '3BET_VS_OPEN BB vs CO',
  ],
  ['nobody has raised', { ...OPEN, concept: 'preflop-rfi-open', villainPosition: null }, 'RFI_OPEN BB', null],
])('the ranges before the flop: %s', (_name, spot, hero, villain) => {
  const queries = rangeQueriesOf({ ...FLOP, _id: 'spot', ...spot })!;
  // Null stays null, so a missing query can be told from an empty text.
  const written = (query: typeof queries.villain) =>
    query && `${query.scenario} ${query.position}${query.versus ? ` vs ${query.versus}` : ''}`;
  expect([written(queries.hero), written(queries.villain)]).toEqual([hero, villain]);
  // With both charts missing the hero still gets his entry, under 0, and the villain gets none.
  expect(spotRangesOf(queries, [null, null])).toEqual({ 0: expect.objectContaining({ stackBB: 100, players: 6 }) });
});
