import { roundTo } from '../../figures/rounding';
import type { HandRecord } from '../../handHistory/handRecord';
import type { SizeToken } from '../../insights/pool/hotspots';
import { SIZE_TOKENS } from '../../insights/pool/poolRead';
import { BREAK_EVEN_BY_SIZE } from '../../insights/pool/pressureReads';
import { POOL_TEXTURE_TENDENCIES, type PressureRow, type TextureDimension } from '../../insights/pool/pressureRows';
import { BET_SIZE_STEPS } from '../../insights/pool/readAdvice';
import { type Card, countBySuit, rankOf, suitOf } from '../../poker/cards';
import type { PotProfile, SolvedStreet } from '../../solver/street';
import { isStraightPossible } from '../boardSummary';
import type { FlopSpot } from '../flopSpot';
import { actionsOn } from '../handActions';
import type { HeroDecision } from '../heroDecisions';

/** How the player pool answers in a spot. Percentages are whole numbers. */
export type PoolTendency = { pressure?: PressureRead; checkRaise?: CheckRaiseRead };

export type PressureRead = {
  /** What the hero can do, "c-bet half", or what he has done, "c-bet ¾ pot". */
  action: string;
  stance: PoolStance;
  /** By what is special of this board, and how sure each figure is. */
  onThisBoard: { foldPct: number; dim: string; cut: string; conf: PoolConfidence }[];
  /** `hero` marks what he did. */
  sizing: { foldPct: number; label: string; hero: boolean }[];
  /** What comes of the next bet, by the card before it. */
  runoutOutlook: { runout: string; foldPct: number }[];
  /** "x>b" */
  line: string;
};
export type CheckRaiseRead = { stance: PoolStance; foldPct: number; conf: PoolConfidence };
export type PoolStance = 'overfolds' | 'sticky' | 'neutral';
type PoolConfidence = 'high' | 'med' | 'low';

const POT_TYPES: Record<PotProfile, PressureRow['pot_type']> = { srp: 'SRP', '3bp': '3BP', '4bp': '4BP' };

const STREETS: readonly SolvedStreet[] = ['flop', 'turn', 'river'];

/** On a decision after the flop. Null where the tables have no such line. */
export function poolTendencyOf(hand: HandRecord, spot: FlopSpot, decision: HeroDecision): PoolTendency | null {
  const { street, actionIndex, input } = decision;
  const streets = STREETS.slice(0, STREETS.indexOf(street as SolvedStreet) + 1);
  const ownLine = streets.map(each => ownActions(hand, each, actionIndex));
  const line = `${ownLine.join('>')}${input.potOdds.isFacingBet ? 'r' : 'b'}`;
  const find = (player_line: string) =>
    POOL_TEXTURE_TENDENCIES.find(
      row =>
        row.pot_type === POT_TYPES[spot.profile] &&
        row.player_line === player_line &&
        row.pos === spot.heroSide &&
        (row.role === 'the raiser') === (spot.raiser === spot.heroSide),
    );
  const row = find(line);
  if (!row) return null;
  const size = sizeOf(decision);
  const betSize = size === null ? row.lead_size : SIZE_TOKENS[size]!;
  const onThisBoard = slicesOf(row, input.board, betSize);
  if (onThisBoard.length === 0) return null;

  const foldPct = Math.round(onThisBoard.reduce((sum, slice) => sum + slice.foldPct, 0) / onThisBoard.length);
  const stance = stanceOf(foldPct - BREAK_EVEN_BY_SIZE[betSize] * 100);
  const conf = (['high', 'med', 'low'] as const).find(one => onThisBoard.some(slice => slice.conf === one))!;
  return {
    pressure: {
      action: size === null ? row.term_label : row.term_label.replace(/ .+/, ` ${BET_SIZE_STEPS[size]!.label}`),
      stance,
      onThisBoard,
      sizing: row.size_breakdown.map(({ size: token, fold }) => {
        const place = SIZE_TOKENS.indexOf(token);
        return { foldPct: toPct(fold), label: BET_SIZE_STEPS[place]!.label, hero: place === size };
      }),
      runoutOutlook: (find(`${line}>b`)?.texture_breakdowns.runout ?? []).map(({ value, fold }) => ({
        runout: CUTS.runout![value]!,
        foldPct: toPct(fold),
      })),
      line,
    },
    ...(line.endsWith('xr') && { checkRaise: { stance, foldPct, conf } }),
  };
}

const LETTERS: Partial<Record<string, string>> = { check: 'x', bet: 'b', call: 'c', raise: 'r' };

/** What the hero did on a street before a decision: "xc". */
const ownActions = (hand: HandRecord, street: SolvedStreet, before: number) =>
  actionsOn(hand, street)
    .filter(entry => entry.playerIndex === hand.info.heroSeatIndex && hand.actionScript.indexOf(entry) < before)
    .map(({ action }) => LETTERS[action.type] ?? '')
    .join('');

/** A bluff breaks even where the margin is 0. */
const stanceOf = (marginPct: number): PoolStance =>
  marginPct >= 5 ? 'overfolds' : marginPct <= -5 ? 'sticky' : 'neutral';

/** What the tables call their slices. */
const CUTS: Partial<Record<TextureDimension, Record<string, string>>> = {
  runout: {
    overcard: 'an overcard',
    brick: 'a blank',
    flush_completing: 'a flush card',
    straight_completing: 'a straight card',
    board_pairing: 'a card that pairs the board',
  },
  board: {
    A_or_K_high: 'an ace- or king-high flop',
    broadway_high: 'a broadway flop',
    middle_high: 'a middling flop',
    low_high: 'a low flop',
  },
  suit: { rainbow: 'a rainbow flop', two_tone: 'a two-tone flop', monotone: 'a flop of one suit' },
  paired: { paired: 'a paired flop' },
};

/** What a row knows of this board. Its boards were counted at one size: to another the pool folds more or less by as much as anywhere. */
function slicesOf(row: PressureRow, board: readonly Card[], betSize: SizeToken): PressureRead['onThisBoard'] {
  const { texture_breakdowns, size_breakdown, lead_size } = row;
  const foldTo = (token: SizeToken) => size_breakdown.find(({ size }) => size === token)!.fold;
  const more = foldTo(betSize) - foldTo(lead_size);
  const own = texturesOf(board);
  return Object.entries(CUTS).flatMap(([dim, words]) => {
    const value = own[dim as keyof typeof own];
    const slice = texture_breakdowns[dim as TextureDimension]?.find(one => one.value === value);
    return slice
      ? [{ foldPct: toPct(slice.fold + more), dim, cut: words[slice.value]!, conf: confidenceOf(slice.n) }]
      : [];
  });
}

function texturesOf(board: readonly Card[]) {
  const flop = board.slice(0, 3);
  const ranks = flop.map(rankOf);
  const top = Math.max(...ranks);
  return {
    board: top >= 13 ? 'A_or_K_high' : top >= 10 ? 'broadway_high' : top >= 6 ? 'middle_high' : 'low_high',
    suit: ['monotone', 'two_tone', 'rainbow'][new Set(flop.map(suitOf)).size - 1],
    paired: new Set(ranks).size < 3 ? 'paired' : null,
    runout: board.length > 3 ? runoutOf(board.slice(0, -1), board.at(-1)!) : null,
  };
}

function runoutOf(before: readonly Card[], card: Card): string {
  const board = [...before, card];
  if (before.some(dealt => rankOf(dealt) === rankOf(card))) return 'board_pairing';
  if (countBySuit(board)[suitOf(card)] === 3) return 'flush_completing';
  if (isStraightPossible(board) && !isStraightPossible(before)) return 'straight_completing';
  return before.every(dealt => rankOf(dealt) < rankOf(card)) ? 'overcard' : 'brick';
}

/** By the decisions that a slice was counted from. */
const confidenceOf = (n: number): PoolConfidence => (n >= 4000 ? 'high' : n >= 1000 ? 'med' : 'low');
const toPct = (fraction: number) => roundTo(fraction * 100, 0);

/** Up to these parts of the pot a bet counts as one of the sizes, in their order. What is larger is an overbet. */
const SIZES_UP_TO = [0.42, 0.62, 0.87, 1.05];

/** The place of the size that the hero chose. */
function sizeOf({ action, input: { pot_bb, potOdds } }: HeroDecision): number | null {
  if (action.amountBB === null || !['bet', 'raise'].includes(action.type)) return null;
  const toCall = potOdds.isFacingBet ? potOdds.betAmountBB : 0;
  const share = (action.amountBB - toCall) / (pot_bb + toCall);
  const place = SIZES_UP_TO.findIndex(most => share <= most);
  return place === -1 ? SIZES_UP_TO.length : place;
}
