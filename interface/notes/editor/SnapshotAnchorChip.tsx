import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { MapPin } from 'lucide-react';
import { createContext, useContext } from 'react';
import type { SnapshotAnchorAttrs } from './snapshotAnchorNode';

/** Leads the table to a decision, by its place in the script. Without it an anchor only names the decision. */
export const SnapshotJump = createContext<((actionIndex: number) => void) | null>(null);

export function SnapshotAnchorChip({ node }: NodeViewProps) {
  const jump = useContext(SnapshotJump);
  const { actionIndex, street, pot_bb, label } = node.attrs as SnapshotAnchorAttrs;
  return (
    <NodeViewWrapper as="span" contentEditable={false}>
      <button
        type="button"
        onClick={() => jump?.(actionIndex)}
        className="mx-0.5 inline-flex select-none items-center gap-1 rounded-md bg-white/8 px-1.5 align-baseline text-[0.9em] leading-5 hover:bg-white/12"
      >
        <MapPin size={12} strokeWidth={1.75} className="text-accent" aria-hidden />
        {label || `${street} · ${pot_bb}bb`}
      </button>
    </NodeViewWrapper>
  );
}
