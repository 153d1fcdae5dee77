import type { PlayerArchetype } from '../../opponents/archetype';
import { initialOf, type OpponentStats, readOpponent, type TendencyTag } from '../opponentRead';
import { type Confrontation, type ConfrontationCounts, narrateConfrontation } from './confrontations';

/** Somebody whom the hero met often in a session. */
export type SessionOpponent = {
  name: string;
  /** The hero's result in the hands in which both put money in. */
  netBb: number;
  /** All that they were dealt together. */
  hands: number;
  tendencyTag: TendencyTag | null;
  archetype: PlayerArchetype | null;
  exploit: string | null;
  initial: string;
  arrow: '▲' | '▼' | '·';
  confrontation: Confrontation | null;
};

export type MetOpponent = {
  name: string;
  hands: number;
  netBb: number;
  stats: OpponentStats | null;
  confrontations: ConfrontationCounts | null;
};

export const describeOpponent = ({ name, hands, netBb, stats, confrontations }: MetOpponent): SessionOpponent => ({
  name,
  netBb,
  hands,
  ...readOpponent(stats),
  initial: initialOf(name),
  arrow: arrowOf(netBb),
  confrontation: confrontations && { ...confrontations, narrative: narrateConfrontation(confrontations) },
});

function arrowOf(netBb: number): SessionOpponent['arrow'] {
  if (netBb >= 15) return '▲';
  return netBb <= -15 ? '▼' : '·';
}
