import type { PlayerArchetype } from '../../opponents/archetype';
import { type Counterplays, counterplaysAgainst } from '../../opponents/counterplay';
import type { PopulationOf } from '../../opponents/population';
import { bbPer100 } from '../figures';
import { initialOf, type OpponentStats, readOpponent, type TendencyTag } from '../opponentRead';
import { chanceBb, POT_SHARE } from '../rateRange';

/** The regular opponents that cost or pay the player most. */
export type RegsLedger = { entries: RegsLedgerEntry[] };
export type RegsLedgerEntry = {
  villainName: string;
  roomId: number;
  /** The hero's result in the hands in which both put money in. */
  netBb: number;
  hands: number;
  /** False while luck alone may have brought the result. */
  isTelling: boolean;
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

/** Standard errors that are left to luck. Of hundreds of opponents those at both ends lie far off without any reason. */
const ERRORS = 3;

const TENDENCY_NOTES: Record<TendencyTag, string> = {
  'Over-folds to 3-bets': 'Over-folds to 3-bets. 3-bet him lighter.',
  '3-bets relentlessly': '3-bets relentlessly. Tighten your opens in his seat.',
  'Aggressive postflop': 'Aggressive postflop. Let him barrel into your strong range.',
  'Calls down wide': 'Calls down too wide. Value-bet thinner.',
};

/** `variance` is that of single hands. */
export const buildRegsLedger = (
  records: RegularRecord[],
  populationOf: PopulationOf,
  variance: number,
): RegsLedger => ({
  entries: records.map(({ villainName, roomId, hands, netBb, stats }) => {
    const isTelling = Math.abs(bbPer100(netBb, hands)) > chanceBb(hands, POT_SHARE * variance, ERRORS);
    const { tendencyTag, archetype, exploit } = readOpponent(stats, populationOf);
    return {
      villainName,
      roomId,
      netBb,
      hands,
      isTelling,
      tendencyTag,
      archetype,
      initial: initialOf(villainName),
      note:
        exploit ??
        (tendencyTag
          ? TENDENCY_NOTES[tendencyTag]
          : isTelling
            ? noteOnResult(netBb, counterplaysAgainst(archetype))
            : 'Too early to tell: luck alone can bring as much.'),
    };
  }),
});

function noteOnResult(netBb: number, counterplays: Counterplays): string {
  if (netBb >= 20) return 'Your best customer. Seek this table.';
  if (netBb > -20) return 'A familiar regular in your pool.';
  // Against who bets and raises with anything, more calls win, and not fewer.
  if (!counterplays.has('respect')) return 'Wins the big pots.';
  return 'Wins the big pots. You may be stacking off too light, so pick smaller fights.';
}
