/*
 * Plays two generated sessions of 3000 hands into a library and checks what is told about fifteen
 * regulars against the styles they were generated with. The hook fills `files` with one entry for
 * each regular and `hands` with the hands as they were played; the tests only read them. The first
 * test searches the sentences for words that do not suit a style. The second lets `decide` answer
 * the advised bluffs in spots taken from `hands`.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { classifyArchetype } from '../../insights/opponents/archetype';
import { counterplaysAgainst } from '../../insights/opponents/counterplay';
import { buildStatThresholdInsights } from '../../insights/opponents/statThresholds';
import type { PoolRead } from '../../insights/pool/poolRead';
import { advisedSize, BET_SIZE_STEPS } from '../../insights/pool/readAdvice';
import { buildVillainReads } from '../../insights/pool/villainReads';
import { FULL_DECK } from '../../poker/cards';
import { openLibrary } from '../../testing/analytics';
import type { PlayedHand } from '../../testing/hands/playedHand';
import { decide, STYLES, type Style } from '../../testing/hands/players';
import { regularOf } from '../../testing/hands/population';
import { createRandom } from '../../testing/hands/random';
import { generateSession } from '../../testing/hands/sessions';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 120_000, hookTimeout: 120_000 }); // thousands of hands, on a machine that may be busy

const { caller, regular, rock, maniac } = STYLES;
/**
 * The styles are dealt out in turn, so fifteen regulars make six files of `regular` and three of
 * each other style.
 */
const OTHERS = { regulars: 15, otherStyles: [caller, regular, rock, regular, maniac] };

/** What the files of an opponent tell, and the lines on which he has folded enough to bet into him, whoever he is. */
type File = { style: Style; sentences: string[]; lines: PoolRead[] };
const files: File[] = [];
const hands: PlayedHand[] = [];

beforeAll(async () => {
  const { vov, importText } = openLibrary();
  for (const seed of [311, 312]) {
    const session = generateSession({ seed, hands: 3000, ...OTHERS });
    hands.push(...session.hands);
    await importText(session.text);
  }
  for (const [number, style] of Array.from(
    { length: OTHERS.regulars },
    (_, number) => [number, styleOf(number)] as const,
  )) {
    const { name } = regularOf(number, false);
    const player = vov.getVillainProfileSummary(name)!;
    const insights = await vov.getVillainInsights(name);
    const { preflop, postflop, exploitable } = buildStatThresholdInsights(player);
    // In the mode 'summary' the lines and boards of the context would be empty.
    const context = await vov.getVillainPatternsContext(name, 'full');
    const lines = buildVillainReads(context, counterplaysAgainst(classifyArchetype(player).archetype));
    // A missing `shortTip` becomes an empty string, since a regular expression would read
    // undefined as the word "undefined".
    const sentences = [
      ...[...preflop, ...postflop, ...exploitable].map(({ text }) => text),
      ...insights.flatMap(({ headline, narrative, shortTip = '' }) => [headline, narrative, shortTip]),
    ];
    files.push({ style, sentences, lines });
  }
});

/**
 * Number 7 gives 7 % 5 = 2, a rock.
 */
const styleOf = (number: number) => OTHERS.otherStyles[number % OTHERS.otherStyles.length]!;
const filesOf = (style: Style) => files.filter(file => file.style === style);

// Steals and 3-bets of which his own folds say that they pay are told of everybody. That he calls a double barrel is no reason to
// fire one.
const BLUFFS = /folds out|steal (them|their|pots)|probe|(?<!(a|call) double )barrel|fire|take (it|the pot)|bluff them/i;

test('a caller is never bluffed, a maniac never respected, and who folds is robbed', () => {
  // One list for each regular of the style: `flat` asks about all of them together, `every` about
  // each one alone.
  const told = (style: Style, words: RegExp) =>
    filesOf(style).map(({ sentences }) => sentences.filter(text => words.test(text)));
  expect(told(caller, BLUFFS).flat()).toEqual([]);
  expect(told(maniac, /respect/i).flat()).toEqual([]);
  expect(told(caller, /value/i).every(sentences => sentences.length > 0)).toBe(true);
  expect(told(rock, BLUFFS).flat().length).toBeGreaterThan(0);
});

test('the bluffs that are advised win against the way he plays', () => {
  const profits = files.flatMap(({ style, lines }) =>
    lines.filter(({ type }) => type !== 'value').map(line => bluffProfit(style, line)),
  );
  // With too few bluffs the share below would hang on one or two of them. Of 40, five may lose
  // (0.125), but not six (0.15).
  expect(profits.length).toBeGreaterThan(20);
  expect(profits.filter(profit => profit < 0).length / profits.length).toBeLessThan(0.15);
});

/** Of a bluff on the line's street, in pots: the first bet that each player of his style faced alone, in the size that is advised. */
function bluffProfit(style: Style, line: PoolRead): number {
  const { fraction } = BET_SIZE_STEPS[advisedSize(line).index]!;
  const random = createRandom(1);
  const answers = hands.flatMap(hand => {
    // Without a bet on this street the two lines below work on undefined, which does no harm: the
    // check after them drops the hand.
    const bet = hand.actions.find(({ street, type }) => street === line.street && type === 'bet');
    const folded = hand.actions.slice(0, hand.actions.indexOf(bet!)).filter(({ type }) => type === 'fold');
    const left = hand.players.filter(({ seat, cards }) => cards && !folded.some(action => action.seat === seat));
    const [faced] = left.filter(({ seat }) => seat !== bet?.seat);
    // Exactly two players may be left, the one who bet and the one who faces it, and the latter
    // has to play the style in question.
    if (!bet || !faced || left.length !== 2 || STYLE_OF.get(faced.name) !== style) return [];
    const [cards, board] = [faced.cards!, hand.boards[0]!.slice(0, BOARD_SIZES[line.street])].map(codesOf);
    // The pot is 100 before the bet and already holds the bet when he decides: a fraction of 0.5
    // makes a bet of 50 into a pot of 150.
    const spot = { chips: 1e5, inFront: 0, bet: 100 * fraction, pot: 100 * (1 + fraction), bigBlind: 2, raises: 0 };
    const others = { callers: 0, opponents: 1, behind: 0, isAggressor: false };
    return decide({ ...spot, ...others, cards: cards as [number, number], board: board! }, style, random) === 'fold'
      ? 1
      : -fraction;
  });
  // A fold wins one pot, any other answer loses the bet. At a fraction of 0.5, four folds in ten
  // answers give (4 - 6 * 0.5) / 10 = 0.1 pots.
  return answers.reduce((sum, won) => sum + won, 0) / answers.length;
}

const BOARD_SIZES = { flop: 3, turn: 4, river: 5 };
const codesOf = (cards: readonly string[]) => cards.map(card => FULL_DECK.indexOf(card as (typeof FULL_DECK)[number]));
/**
 * Names come from the same call as in the hook, so a player at the table is found under the style
 * of his file.
 */
const STYLE_OF = new Map(
  Array.from({ length: OTHERS.regulars }, (_, number) => [regularOf(number, false).name, styleOf(number)]),
);
