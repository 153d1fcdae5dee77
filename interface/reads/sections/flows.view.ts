// Only the gallery shows this.
import { groupBy } from '../../../figures/groupBy';
import { sumOf } from '../../../figures/sums';
import type { TransitionFlow } from '../../../reads/outlook/transition';
import { FLOW } from '../readLook';

type FlowNode = { name: string; mass: number; top: number; height: number };

/** Ribbons from what his hands were to what the card has made of them. */
export function layoutFlows(flows: readonly Pick<TransitionFlow, 'from' | 'to' | 'same' | 'share'>[]) {
  // Shares needn't add up to 1, as the caller may have dropped some. The 1 avoids a division by
  // zero when there is nothing to share out.
  const total = sumOf(flows, ({ share }) => share) || 1;
  const lefts = layOut(
    groupBy(flows, ({ from }) => from),
    total,
  );
  const rights = layOut(
    groupBy(flows, ({ to }) => to),
    total,
  );
  // The side with more nodes has more gaps and less room. Its room sets the thickness for both
  // ends of a ribbon.
  const room = roomFor(Math.max(lefts.length, rights.length));
  // Keyed by the node object, not by its name, because a name can stand on both sides and each
  // needs its own cursor.
  const cursors = new Map([...lefts, ...rights].map(node => [node, node.top]));
  // Returns where the ribbon starts and moves the cursor past it, so ribbons of one node stack in
  // the order of `flows`.
  const advance = (node: FlowNode, thickness: number) => {
    const at = cursors.get(node)!;
    cursors.set(node, at + thickness);
    return at;
  };
  const ribbons = flows.map(({ from, to, same, share }) => {
    const thickness = Math.max(3, (share / total) * room);
    const y1 = advance(lefts.find(({ name }) => name === from)!, thickness);
    const y2 = advance(rights.find(({ name }) => name === to)!, thickness);
    return { key: `${from} ${to}`, same, shape: ribbon(y1, y2, thickness) };
  });
  return { lefts, rights, ribbons };
}

/**
 * Three nodes cost two gaps; none cost nothing.
 */
const roomFor = (nodes: number) => FLOW.height - FLOW.nodeGap * Math.max(0, nodes - 1);

/** One below the other, and all of them in the middle. */
function layOut(groups: ReadonlyMap<string, readonly { share: number }[]>, total: number): FlowNode[] {
  const room = roomFor(groups.size);
  let at = 0;
  const nodes = [...groups].map(([name, flows]) => {
    const mass = sumOf(flows, ({ share }) => share);
    // The minimum of 6 can make the column taller than the room.
    const node = { name, mass, top: at, height: Math.max(6, (mass / total) * room) };
    at += node.height + FLOW.nodeGap;
    return node;
  });
  // `at` has one gap too many after the last node. A column that is too tall starts at 0.
  const free = Math.max(0, FLOW.height - (at - FLOW.nodeGap));
  return nodes.map(node => ({ ...node, top: node.top + free / 2 }));
}

/**
 * Along the top edge, down by the thickness, back along the bottom edge and closed.
 */
function ribbon(y1: number, y2: number, thickness: number): string {
  const [from, to, middle] = [FLOW.nodeWidth, FLOW.width - FLOW.nodeWidth, FLOW.width / 2];
  const there = `M${from} ${y1}C${middle} ${y1} ${middle} ${y2} ${to} ${y2}`;
  const [back1, back2] = [y1 + thickness, y2 + thickness];
  return `${there}V${back2}C${middle} ${back2} ${middle} ${back1} ${from} ${back1}Z`;
}
