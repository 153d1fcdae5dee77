import { brotliCompressSync, brotliDecompressSync, gunzipSync } from 'node:zlib';
import type { SolveCombo } from '../../poker/solverNode';
import { streetDecisions, usedBetSizes } from '../../solver/betting';
import { readHands } from '../../solver/hands';
import type { StreetArtifact, StreetProblem, StreetReach } from '../../solver/street';
import { writeStreet } from '../../solver/writeStreet';

/**
 * A solve with its shares in half percents and its values in half chips. It takes a tenth of the room, and everything else in it
 * follows from the problem: the menus, who gets where, and how whole classes play.
 */
export function packSolve({ metadata, viewer }: StreetArtifact): Uint8Array {
  const { nodes, board, street, positions } = viewer;
  const [root] = nodes;
  const rangeOf = (side: 'oop' | 'ip') =>
    root![`range_${side}`].map(({ combo, root_weight }: StreetReach): [string, number] => [combo, root_weight]);
  const problem: StreetProblem = {
    board,
    positions,
    profile: metadata.profile,
    potChips: root!.pot,
    stackChips: root!.stack_oop,
    ranges: { oop: rangeOf('oop'), ip: rangeOf('ip') },
    betSizes: metadata.bet_sizes,
  };
  const shares: number[] = [];
  const values: number[] = [];
  for (const { combos, menu, ...node } of nodes) {
    const byCombo = new Map(
      Object.values(combos)
        .flat()
        .map((solved): [string, SolveCombo] => [solved.combo, solved]),
    );
    const inOrder = node[`range_${node.actor}`].map(({ combo }) => byCombo.get(combo)!);
    const units = inOrder.map(({ frequencies }) => shareUnits(frequencies));
    // Neighbours play alike, so one action after the other packs best.
    for (const [action] of menu.entries()) {
      if (action > 0) shares.push(...units.map(hand => hand[action]!));
      values.push(...inOrder.map(({ action_ev }) => Math.round(action_ev![action]! * VALUE_UNITS)));
    }
  }
  const head = Buffer.from(JSON.stringify({ metadata, street, problem } satisfies Head));
  const sizes = Uint32Array.of(head.length, shares.length);
  const body = [sizes, head, Uint8Array.from(shares), Int16Array.from(values)];
  const bytes = Buffer.concat(
    body.map(({ buffer, byteOffset, byteLength }) => Buffer.from(buffer, byteOffset, byteLength)),
  );
  return Buffer.concat([Buffer.of(PACKED), brotliCompressSync(bytes)]);
}

/** The most frequent action takes what rounding leaves. The first one follows from the others. */
function shareUnits(frequencies: number[]): number[] {
  const units = frequencies.map(frequency => Math.round(frequency * SHARE_UNITS));
  units[units.indexOf(Math.max(...units))]! += SHARE_UNITS - units.reduce((sum, unit) => sum + unit, 0);
  return units;
}

type Head = Pick<StreetArtifact, 'metadata'> & Pick<StreetArtifact['viewer'], 'street'> & { problem: StreetProblem };

const SHARE_UNITS = 200;
/** Of two halves of a percent one is read a little higher and one a little lower: whole percents then add up to 100, not to 101. */
const HALF_LEAN = 0.001;
const VALUE_UNITS = 2;
/** How a packed solve begins. Zipped text begins in another way. */
const PACKED = 1;
export const isPacked = (artifact: Uint8Array) => artifact[0] === PACKED;

/** Reads a solve as it is stored: packed, or as zipped JSON text. */
export const openArtifact = (artifact: Uint8Array): StreetArtifact =>
  isPacked(artifact) ? unpackSolve(artifact) : JSON.parse(gunzipSync(artifact).toString());

function unpackSolve(packed: Uint8Array): StreetArtifact {
  const bytes = brotliDecompressSync(packed.subarray(1));
  const [headLength, shareCount] = [bytes.readUInt32LE(0), bytes.readUInt32LE(4)];
  const sharesAt = 8 + headLength;
  const { metadata, street, problem }: Head = JSON.parse(bytes.toString('utf8', 8, sharesAt));
  const hands = readHands(problem.ranges, problem.board);
  const { potChips, stackChips, betSizes } = problem;
  const decisions = streetDecisions({ potChips, stackChips, sizes: usedBetSizes(betSizes, street)[street] });

  let shareAt = sharesAt;
  let valueAt = sharesAt + shareCount;
  const frequencies: Float64Array[] = [];
  const values: Float64Array[] = [];
  for (const { actor, actions } of decisions) {
    const count = hands[actor].combos.length;
    const shares = new Float64Array(count * actions.length);
    const worth = new Float64Array(count * actions.length);
    const nextLean = new Float64Array(count).fill(HALF_LEAN);
    for (const [action] of actions.entries()) {
      for (let hand = 0; hand < count; hand++) {
        const place = hand * actions.length;
        if (action === 0) shares[place] = 1;
        else {
          const units = bytes[shareAt++]!;
          let share = units / SHARE_UNITS;
          if (units % 2 === 1) {
            share += nextLean[hand]!;
            nextLean[hand]! *= -1;
          }
          shares[place + action] = share;
          shares[place]! -= share;
        }
        worth[place + action] = bytes.readInt16LE(valueAt) / VALUE_UNITS;
        valueAt += 2;
      }
    }
    frequencies.push(shares);
    values.push(worth);
  }
  const { rounds, exploitability_pct: exploitabilityPct, solve_key: solveKey, elapsed_ms: elapsedMs } = metadata;
  return writeStreet(
    { problem, street },
    { hands, decisions, frequencies, values, rounds, exploitabilityPct },
    { solveKey, elapsedMs },
  );
}
