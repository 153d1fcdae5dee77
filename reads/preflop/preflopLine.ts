import type { HandAction, HandRecord } from '../../handHistory/handRecord';
import { priceText } from '../../study/preflop/callPrice';
import { chartPriceAt } from '../../study/preflop/chartAtTable';
import type { LineAction } from '../../study/preflop/chartDecision';
import { CHART_FAMILIES, type ChartFamily } from '../../study/preflop/chartReading';
import { chartSeatLabel } from '../../study/seatLabels';

/** A decision that charts know, and who takes it. */
type ChartSpot = {
  playerIndex: number;
  seat: string;
  decision: ChartFamily;
  /** Whose raise he answers. */
  versus: string | null;
  /** What a call costs him, as charts are asked for it. */
  price?: string;
};

/** Where the play before the flop stands: whose turn it is, and who is still in with a range that charts know. */
export type PreflopLine = {
  /** Null also where charts say nothing about the one whose turn it is. */
  acting: ChartSpot | null;
  /** In the order of the players. */
  held: (ChartSpot & { action: LineAction })[];
};

type ActionKind = 'fold' | 'check' | 'call' | 'raise';

const KINDS: Partial<Record<string, ActionKind>> = {
  fold: 'fold',
  check: 'check',
  call: 'call',
  bet: 'raise',
  raise: 'raise',
  allin: 'raise',
  'all-in': 'raise',
};
/** Null for what nobody decides, such as a bet that comes back. */
export const classifyScriptAction = ({ type }: Pick<HandAction, 'type'>) => KINDS[type.toLowerCase()] ?? null;

/** After an entry of the script, -1 for its start. Null for a hand in which nobody does anything. */
export function derivePreflopLine(hand: Partial<HandRecord>, actionIndex: number): PreflopLine | null {
  const { actionScript = [], playerChips = [] } = hand;
  const actions = actionScript.flatMap((entry, index) => {
    const kind = entry.isNewStreet ? null : classifyScriptAction(entry.action);
    return kind ? [{ ...(entry as Exclude<typeof entry, { isNewStreet: true }>), index, kind }] : [];
  });
  if (actions.length === 0) return null;

  // Who only folds is gone before it is his turn: nobody wants to step through the whole table.
  const matters = (player: number) =>
    actions.some(({ playerIndex, kind }) => playerIndex === player && (kind !== 'fold' || playerChips[player]?.hero));
  const raisers: number[] = [];
  const hasActed = new Set<number>();
  const held = new Map<number, PreflopLine['held'][number]>();
  let acting: ChartSpot | null = null;

  const seatOf = (player: number) => chartSeatLabel(playerChips[player]?.pos);
  const spotOf = (playerIndex: number): ChartSpot | null => {
    const [opener, threeBettor] = raisers;
    const isCharted = [
      !hasActed.has(playerIndex),
      !hasActed.has(playerIndex),
      playerIndex === opener,
      playerIndex === threeBettor,
    ];
    const decision = isCharted[raisers.length] ? CHART_FAMILIES[raisers.length]! : null;
    const versus = raisers.length > 0 ? seatOf(raisers.at(-1)!) : null;
    return decision && { playerIndex, seat: seatOf(playerIndex), decision, versus };
  };

  for (const { index, street, playerIndex, action, kind } of actions) {
    const isAhead = index > actionIndex;
    if (street !== 'preflop') {
      if (isAhead) break;
      continue;
    }
    const spot = spotOf(playerIndex);
    const isLimp = kind === 'call' && spot?.decision === 'rfi';
    if (isAhead && matters(playerIndex)) {
      acting = kind === 'check' || isLimp ? null : spot;
      if (acting) acting = { ...acting, price: priceText(chartPriceAt(hand as HandRecord, index)) };
      if (acting) held.delete(playerIndex);
      break;
    }
    if (kind === 'check') continue;
    if (kind === 'fold' || !spot || isLimp) held.delete(playerIndex);
    else {
      const line = kind === 'raise' && action.allin ? 'jam' : kind;
      held.set(playerIndex, { ...spot, action: line, price: priceText(chartPriceAt(hand as HandRecord, index)) });
    }
    if (kind === 'raise') raisers.push(playerIndex);
    hasActed.add(playerIndex);
  }
  return { acting, held: [...held.values()].sort((a, b) => a.playerIndex - b.playerIndex) };
}
