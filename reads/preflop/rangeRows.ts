import type { ClassWeights } from '../../poker/rangeText';
import type {
  ChartAction,
  ChartCell,
  ChartDecision,
  ChartDecisionRequest,
  LineAction,
} from '../../study/preflop/chartDecision';
import { playName } from '../../study/preflop/chartPlays';
import { type ChartFamily, shareOfDeals } from '../../study/preflop/chartReading';
import { chartSeatLabel, normalizePositionName } from '../../study/seatLabels';
import { fillText } from '../../words/fillText';
import { capitalized } from '../../words/forms';
import type { PreflopLine } from './preflopLine';

/** The range of one player before the flop, as an analysis or a drill gives it. */
export type PlayerRangeEntry = {
  position: string;
  /** "RFI", "FLAT_VS_OPEN" */
  scenario: string;
  versus?: string | null;
  label?: string;
  /** Missing where no chart has the spot. */
  rangeObject?: ClassWeights;
  rangeSummary?: RangeSummary;
  matched?: boolean;
  /** "exact", "close", "approximate", "extrapolated" */
  matchQuality?: string;
  /** Something is known of short stacks, though no chart matched. */
  hasHint?: boolean;
  suggestions?: string[];
  requestedStack?: number;
  stackBB?: number;
  gameType?: string;
  /** The game type was guessed. */
  gameTypeFallback?: boolean;
  players?: number;
  /** The range is what somebody does so, and is shown like a chart. */
  action?: LineAction;
  /** By starting hand. */
  actionColors?: Record<string, string>;
  actionMap?: Record<string, string>;
};
export type PlayerRanges = Record<string, PlayerRangeEntry>;

export type RangeSummary = {
  /** In percent of all hands. */
  vpip?: number;
  shape?: string;
  /** How much of each family of hands it holds. */
  densities?: Partial<Record<string, number>>;
  insights?: { type: string; icon?: string; text: string; detail?: string }[];
};

/** What stands beside the table for one player. */
export type PreflopRangeRow = Partial<PlayerRangeEntry> & {
  key: string;
  /** What he can do now, the hands with which he went on, or a range as it was given. */
  mode: 'decision' | 'held' | 'static';
  position: string;
  decision?: ChartFamily;
  /** What put him on his line. */
  action?: LineAction;
  /** Why there is no range. */
  state?: 'loading' | 'missingChart' | 'offChart' | 'notCharted';
  /** From a chart. */
  cells?: Record<string, ChartCell>;
  shares?: ChartDecision['shares'];
  missing?: string[];
  /** The range that came to the decision: "open". "hands" for all of them. */
  priorName?: string;
  chartNote?: string;
  heldShare?: number;
};

/** A row for which a chart is still to be asked, or one that needs none. */
export type PendingRow = PreflopRangeRow & { request?: ChartDecisionRequest; entry?: PlayerRangeEntry };

const SCENARIO_DECISIONS: Partial<Record<string, ChartFamily>> = {
  RFI: 'rfi',
  SHOVE: 'rfi',
  FOLD_RFI_OPPORTUNITY: 'rfi',
  '3BET_VS_OPEN': 'open',
  FLAT_VS_OPEN: 'open',
  SHOVE_VS_OPEN: 'open',
  FOLD_VS_OPEN: 'open',
  '4BET_VS_3BET': '3bet',
  '4BET_SHOVE': '3bet',
  FLAT_VS_3BET: '3bet',
  FOLD_VS_3BET: '3bet',
  '5BET_SHOVE': '4bet',
  FLAT_VS_4BET: '4bet',
  FOLD_VS_4BET: '4bet',
};

type Wanted = {
  playerRanges: PlayerRanges | null | undefined;
  /** Null where the rows don't follow a replay. */
  line: PreflopLine | null;
  heroPos?: string | null;
  /** The hero's first decision has a chart, too. */
  heroDecides?: boolean;
};

export function preflopRows({ playerRanges, line, heroPos, heroDecides = false }: Wanted): PendingRow[] {
  const entries = Object.entries(playerRanges ?? {});
  const isHero = (position: string) => isSameSeat(position, heroPos);
  const base = chartRequestBase((entries.find(([, { position }]) => isHero(position)) ?? entries[0])?.[1]);
  if (line && base) {
    const { acting, held } = line;
    return [...(acting ? [{ ...acting, action: undefined }] : []), ...held].map(
      ({ playerIndex, seat, decision, versus, action, price }) => ({
        key: `p${playerIndex}`,
        mode: action ? 'held' : 'decision',
        position: seat,
        decision,
        versus,
        action,
        request: { ...requestOf(decision, seat, versus, base, action), price },
      }),
    );
  }
  return entries.map(([key, entry]) => {
    const { position, scenario, versus } = entry;
    const decision = isHero(position) ? SCENARIO_DECISIONS[scenario] : undefined;
    if (!decision || (decision === 'rfi' && !heroDecides)) return givenRow(key, entry);
    return {
      key,
      mode: 'decision',
      position,
      decision,
      versus: versus ? chartSeatLabel(versus) : null,
      entry,
      request: requestOf(decision, position, versus, chartRequestBase(entry)!),
    };
  });
}

export const isSameSeat = (position: string, heroPos: string | null | undefined) =>
  Boolean(heroPos) && normalizePositionName(position) === normalizePositionName(heroPos);

type RequestBase = Pick<ChartDecisionRequest, 'stackBB' | 'gameType' | 'players'>;

/** Which charts are wanted for the table that an entry comes from. */
export function chartRequestBase(entry: PlayerRangeEntry | undefined): RequestBase | null {
  if (!entry) return null;
  const { requestedStack, stackBB, gameType = 'cash', gameTypeFallback, players } = entry;
  const stack = requestedStack ?? stackBB ?? 0;
  return {
    stackBB: stack > 0 ? Math.round(stack) : 100,
    ...(gameTypeFallback ? { gameType: 'mtt', players: 8 } : { gameType, players }),
  };
}

/** In this order, so that equal requests are equal texts. */
const requestOf = (
  decision: ChartFamily,
  position: string,
  versus: string | null | undefined,
  { stackBB, gameType, players }: RequestBase,
  branch?: LineAction,
): ChartDecisionRequest => ({ decision, position, versus: versus ?? undefined, stackBB, gameType, players, branch });

/** `answer` is null where the service had none, and undefined until it comes. */
export function resolveRow(
  { request, entry, ...row }: PendingRow,
  answer: ChartDecision | null | undefined,
  playerRanges: PlayerRanges | null | undefined,
): PreflopRangeRow {
  if (!request) return row;
  if (answer === undefined) return { ...row, state: 'loading' };
  // A range for the very spot says more than a chart for another depth.
  const isNearer = entry?.rangeObject && entry.matchQuality === 'exact' && answer?.stackBB !== request.stackBB;
  if (answer?.hands && !isNearer)
    return row.action
      ? buildHeldRow(row, answer, request.stackBB)
      : buildDecisionRow({ ...entry, ...row, action: undefined }, answer, request.stackBB);
  const given = entry ?? Object.values(playerRanges ?? {}).find(({ position }) => isSameSeat(position, row.position));
  return given?.rangeObject ? givenRow(row.key, given) : { ...row, state: 'missingChart' };
}

function givenRow(key: string, entry: PlayerRangeEntry): PreflopRangeRow {
  const { rangeObject, rangeSummary = rangeObject && { vpip: shareOfDeals(rangeObject) * 100 }, ...given } = entry;
  const { action, scenario, versus } = given;
  const decision = SCENARIO_DECISIONS[scenario];
  if (!rangeObject || !action || !decision) return { ...entry, key, mode: 'static', rangeSummary };
  return {
    ...entry,
    key,
    mode: 'held',
    decision,
    rangeSummary,
    label: heldLineLabel(decision, versus, action),
    cells: cellsOf(rangeObject, action),
    heldShare: rangeSummary!.vpip,
    priorName: 'hands',
  };
}

const cellsOf = (range: ClassWeights, action: LineAction): Record<string, ChartCell> =>
  Object.fromEntries(Object.entries(range).map(([hand, weight]) => [hand, { weight, [action]: weight }]));

/** `askedStackBb` is the depth that was wanted. */
export function buildDecisionRow(row: PreflopRangeRow, answer: ChartDecision, askedStackBb: number): PreflopRangeRow {
  const { hands, shares, missing, prior, stackBB, rangePct, isBorrowed } = answer;
  return {
    ...row,
    label: decisionLabel(row.decision!, row.versus),
    cells: hands,
    shares,
    missing,
    ...noted([...(stackBB === askedStackBb ? [] : [`${stackBB}bb chart`]), ...(isBorrowed ? [NEAREST] : [])]),
    priorName: prior?.label ?? 'hands',
    stackBB,
    rangeObject: Object.fromEntries(Object.entries(hands).map(([hand, { weight }]) => [hand, weight])),
    rangeSummary: { vpip: rangePct },
  };
}

/** How a chart differs from what was asked for. */
const noted = (notes: readonly string[]): Pick<PreflopRangeRow, 'chartNote' | 'matchQuality'> =>
  notes.length > 0 ? { chartNote: notes.join(', '), matchQuality: 'approximate' } : { matchQuality: 'exact' };

const NEAREST = 'nearest chart';

const PRIOR_NAMES: Record<ChartFamily, string> = { rfi: 'hands', open: 'hands', '3bet': 'open', '4bet': '3-bet' };

export function buildHeldRow(row: PreflopRangeRow, answer: ChartDecision, askedStackBb: number): PreflopRangeRow {
  const { hands, shares, branch, isBorrowed } = answer;
  const [decision, action] = [row.decision!, row.action!];
  const held = { ...row, label: heldLineLabel(decision, row.versus, action) };
  if (branch && !branch.charted) return { ...held, state: 'notCharted' };

  const used = branch?.action ?? action;
  const range = Object.entries(hands).flatMap(([hand, cell]) => (cell[used] ? [[hand, cell[used]] as const] : []));
  if (range.length === 0) return { ...held, state: 'offChart' };
  const rangeObject = Object.fromEntries(range);
  const notes = [
    ...(branch && branch.stackBB !== askedStackBb ? [`${branch.stackBB}bb chart`] : []),
    ...(isBorrowed ? [NEAREST] : []),
    ...(used === action ? [] : [`from the ${used === 'raise' ? 'raise' : 'all-in'} chart`]),
  ];
  return {
    ...held,
    cells: cellsOf(rangeObject, action),
    ...noted(notes),
    stackBB: branch?.stackBB ?? askedStackBb,
    heldShare: shares[used] ?? 0,
    priorName: PRIOR_NAMES[decision],
    rangeObject,
    rangeSummary: { vpip: shareOfDeals(rangeObject) * 100 },
  };
}

const DECISION_LABELS: Record<ChartFamily, string> = {
  rfi: 'open',
  open: 'vs {versus} open',
  '3bet': 'vs {versus} 3-bet',
  '4bet': 'vs {versus} 4-bet',
};
const HELD_LABELS: Record<ChartFamily, Record<LineAction, string>> = {
  rfi: { call: '', raise: 'open', jam: 'open all-in' },
  open: { call: 'call vs {versus} open', raise: '3-bet vs {versus}', jam: '3-bet all-in vs {versus}' },
  '3bet': { call: 'call vs {versus} 3-bet', raise: '4-bet vs {versus}', jam: '4-bet all-in vs {versus}' },
  '4bet': { call: 'call vs {versus} 4-bet', raise: '5-bet all-in vs {versus}', jam: '5-bet all-in vs {versus}' },
};

export const decisionLabel = (decision: ChartFamily, versus: string | null | undefined) =>
  fillText(DECISION_LABELS[decision], { versus });
export const heldLineLabel = (decision: ChartFamily, versus: string | null | undefined, action: LineAction) =>
  fillText(HELD_LABELS[decision][action], { versus });

const ACTION_NAMES: Record<Exclude<ChartAction, 'raise'>, string> = {
  jam: 'All-in',
  call: 'Call',
  fold: 'Fold',
  unknown: 'Not charted',
};

export const chartActionName = (action: ChartAction, decision: ChartFamily | undefined) =>
  action === 'raise' ? capitalized(playName(decision ?? 'rfi', 'raise')) : ACTION_NAMES[action];
