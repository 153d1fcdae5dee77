import type { LineReading } from '../playLine';
import { askWhatHappened } from '../questions';
import type { LineOption } from '.';

type Hand = Extract<LineReading, { status: 'hand' }>;
type PlayedOption = Omit<LineOption, 'played'> & { played: Hand };

/** What bending a line costs, in the measure of the model's own doubts. */
const COST_SHARE = 0.015;
/** What a figure of the text speaks against a line that doesn't point at it. */
const FIGURE_LEFT = 1.5;

/** Chooses among what the model has read, and says whether the player should look at it first. */
export function chooseReading(
  options: readonly LineOption[],
): (Hand & { isSure: boolean }) | Exclude<LineReading, Hand> {
  const question = options.map(({ played }) => played).find(played => played.status !== 'hand');
  const best = bestOf(options);
  // Without his cards, for example, the model finds hands, too, but believes in none of them.
  if (question && (!best || chanceOfAll(options.filter(isPlayed)) < chanceOfAll(options) / 2)) return question;
  if (!best) return askWhatHappened();
  // "He checks the flop, I bet, he folds": the hand came to a street of which no card is told.
  for (const { played, streetsLeft } of options)
    if (played.status !== 'hand' && streetsLeft < best.streetsLeft) return played;
  const isSure = chanceOf(doubtsOf(best, options)) >= SURE_FROM;
  return { ...best.played, isSure: isSure && !best.isLacking };
}

/** The likeliest play that needs little bending and leaves out little, and of its readings, which may differ in stacks, the likeliest. */
export function bestOf(options: readonly LineOption[]): PlayedOption | null {
  const best = bestBy(options.filter(isPlayed), option => logChanceOf(option, options));
  if (!best) return null;
  const alike = options.filter(isPlayed).filter(({ played }) => isSamePlay(played, best.played));
  return bestBy(alike, ({ logChance }) => logChance);
}

function bestBy(options: readonly PlayedOption[], chanceOf: (option: PlayedOption) => number): PlayedOption | null {
  const merits = options.map(option => ({
    option,
    merit: chanceOf(option) - COST_SHARE * option.played.cost - FIGURE_LEFT * option.figuresLeft,
  }));
  return merits.toSorted((a, b) => b.merit - a.merit)[0]?.option ?? null;
}

/** How likely the hand is in which all of them end that come to the same. */
const logChanceOf = ({ played }: PlayedOption, options: readonly LineOption[]) =>
  Math.log(chanceOfAll(options.filter(option => isSamePlay(option.played, played))));

const chanceOfAll = (options: readonly LineOption[]) =>
  options.reduce((sum, { logChance }) => sum + Math.exp(logChance), 0);

const isPlayed = (option: LineOption): option is PlayedOption => option.played.status === 'hand';

/** What speaks for and against a reading, in the order of `WEIGHTS`. */
export function doubtsOf(best: PlayedOption, options: readonly LineOption[]): number[] {
  const { cost, assumptions } = best.played;
  const all = Math.log(chanceOfAll(options));
  return [
    all,
    // Each word that the model says costs a little, so a long hand seems less sure though nothing speaks against it.
    (best.logChance / best.length) * 10,
    // What the other readings leave to it
    Math.exp(logChanceOf(best, options) - all),
    Math.min(10, cost / 50),
    Number(assumptions.some(({ field }) => field === 'heroPos')),
  ];
}

/** By tools/toldReader/fitDoubts.py, from texts that the model hadn't seen. */
const BIAS = 1.784;
const WEIGHTS = [1.175, 1.987, 2.099, -1.246, -1.42];
const SURE_FROM = 0.923;

const chanceOf = (doubts: readonly number[]) =>
  1 / (1 + Math.exp(-BIAS - doubts.reduce((sum, doubt, i) => sum + doubt * WEIGHTS[i]!, 0)));

/** The same players do the same. Their stacks, the antes and the suits that nobody told may differ, and so what half a pot is. */
function isSamePlay(one: LineReading, other: Hand): boolean {
  if (one.status !== 'hand' || one.openStreet !== other.openStreet) return false;
  const [deeds, others] = [deedsOf(one), deedsOf(other)];
  return (
    deeds.length === others.length &&
    deeds.every(({ what, bb }, i) => what === others[i]!.what && Math.abs(bb - others[i]!.bb) <= NEAR * Math.max(bb, 1))
  );
}
const NEAR = 0.15;

function deedsOf({ text, openStreet }: Hand): { what: string; bb: number }[] {
  const { players, hero_player_id: hero, rounds, big_blind_amount: bigBlind } = JSON.parse(text).ohh as WrittenHand;
  const streets = rounds.filter(({ street }) => street !== 'Showdown');
  const deeds = streets.flatMap(({ street, cards = [], actions }) => [
    { who: -1, what: `${street} ${cards.map(card => card[0]).sort()}`, bb: 0 },
    ...actions
      .filter(({ action }) => !action.startsWith('Post'))
      .map(({ player_id: who, action, amount = 0 }) => ({ who, what: `${who} ${action}`, bb: amount / bigBlind })),
  ]);
  // What others answer to the last bet of the hero counts for nothing that is said of him.
  const street = deeds.findLastIndex(({ who }) => who === -1);
  const own = Math.max(
    street,
    deeds.findLastIndex(({ who }) => who === hero),
  );
  return [{ what: `${players.length} ${hero}`, bb: 0 }, ...(openStreet === null ? deeds.slice(0, own + 1) : deeds)];
}

type WrittenHand = {
  players: object[];
  hero_player_id: number;
  big_blind_amount: number;
  rounds: { street: string; cards?: string[]; actions: { player_id: number; action: string; amount?: number }[] }[];
};
