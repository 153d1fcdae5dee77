import type { PlayerArchetype } from '../../opponents/archetype';
import { initialOf, type OpponentStats, readOpponent, type TendencyTag } from '../opponentRead';

/** The regular opponents that cost or pay the player most. */
export type RegsLedger = { entries: RegsLedgerEntry[] };
export type RegsLedgerEntry = {
  villainName: string;
  roomId: number;
  /** The hero's result in the hands in which both put money in. */
  netBb: number;
  hands: number;
  confidence: 'high' | 'medium';
  tendencyTag: TendencyTag | null;
  archetype: PlayerArchetype | null;
  note: string;
  initial: string;
};

/** The hero's record against somebody, with what is known of him. The room is the one in which they met most. */
export type RegularRecord = {
  villainName: string;
  roomId: number;
  hands: number;
  netBb: number;
  stats: OpponentStats | null;
};

const MANY_HANDS = 150;

const TENDENCY_NOTES: Record<TendencyTag, string> = {
  'Over-folds to 3-bets': 'Over-folds to 3-bets. 3-bet him lighter.',
  '3-bets relentlessly': '3-bets relentlessly. Tighten your opens in his seat.',
  'Aggressive postflop': 'Aggressive postflop. Let him barrel into your strong range.',
  'Calls down wide': 'Calls down too wide. Value-bet thinner.',
};

export const buildRegsLedger = (records: RegularRecord[]): RegsLedger => ({
  entries: records.map(({ villainName, roomId, hands, netBb, stats }) => {
    const { tendencyTag, archetype, exploit } = readOpponent(stats);
    return {
      villainName,
      roomId,
      netBb,
      hands,
      confidence: hands >= MANY_HANDS ? 'high' : 'medium',
      tendencyTag,
      archetype,
      initial: initialOf(villainName),
      note: exploit ?? (tendencyTag ? TENDENCY_NOTES[tendencyTag] : noteOnResult(netBb, archetype, stats?.wtsd_pct)),
    };
  }),
});

const CALL_LITTLE: ReadonlySet<PlayerArchetype | null> = new Set(['Shark', 'TAG', 'Rock', 'Nit']);
/** Who reaches the showdown less often, in percent, gives up easily. */
const FEW_SHOWDOWNS = 20;

/** A result says something of how he plays, unless his own figures deny it. */
function noteOnResult(netBb: number, archetype: PlayerArchetype | null, showdownPct?: number | null): string {
  if (netBb >= 20) {
    const callsLittle = CALL_LITTLE.has(archetype) || (showdownPct ?? FEW_SHOWDOWNS) < FEW_SHOWDOWNS;
    return `Your best customer. Seek this table${callsLittle ? '' : '; she calls down too wide vs your value bets'}.`;
  }
  if (netBb > -20) return 'A familiar regular in your pool.';
  // Against who bets and raises with anything, more calls win, and not fewer.
  if (archetype === 'Maniac') return 'Wins the big pots.';
  return 'Wins the big pots. You may be stacking off too light, so pick smaller fights.';
}
