import type { LineReading } from '../playLine';
import type { ToldReading } from '../readByRules';
import type { LineOption } from '.';

/** What bending a line costs, in the measure of the model's own doubts. */
const COST_SHARE = 0.01;

/** Chooses among what the model has read. What the written rules read as well is believed. */
export function chooseReading(byRules: ToldReading, options: readonly LineOption[]): ToldReading {
  const hands = options.flatMap(({ played, ...option }) => (played.status === 'hand' ? [{ ...option, played }] : []));
  const [best] = hands.toSorted((a, b) => doubtOf(a) - doubtOf(b));
  if (!best) return byRules;
  const isAgreed = byRules.status === 'hand' && playOf(byRules) === playOf(best.played);
  return { ...(isAgreed ? byRules : best.played), isSure: isAgreed };
}

type Hand = Extract<LineReading, { status: 'hand' }>;
const doubtOf = ({ logChance, played }: { logChance: number; played: Hand }) => -logChance + COST_SHARE * played.cost;

/** Who did what, for comparing two readings. */
function playOf({ text }: { text: string }): string {
  const { ohh } = JSON.parse(text);
  return JSON.stringify([ohh.hero_player_id, ohh.players.length, ohh.rounds]);
}
