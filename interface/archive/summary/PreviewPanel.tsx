/*
 * Puts the summary of one group into one of two frames: a drawer, or an aside that slides in from
 * the right. Both hold the same SessionSummaryPanel and close through the same call, which sets
 * the archive's preview to null. The component keeps no state, so what is shown follows from its
 * props alone.
 */
import { X } from 'lucide-react';
import { motion } from 'motion/react';
import { standsAtRight } from '../../kit/rightPanel';
import { classes } from '../../look/classes';
import { appear } from '../../look/motion';
import { Drawer } from '../../pieces/Drawer';
import { IconButton } from '../../pieces/IconButton';
import { PANEL_WIDTH } from '../archiveLayout';
import { preview } from '../archiveVisit';
import { groupTitle, type SessionGroup } from '../sessionGroups';
import { SessionSummaryPanel } from './SessionSummaryPanel';

const close = () => preview(null);

/** The summary of one row: beside the list where there is room, else over it. */
export function PreviewPanel({ group, isBeside }: { group: SessionGroup | null; isBeside: boolean }) {
  // The drawer is rendered even without a group and learns through isOpen that it is closed. Title
  // and content therefore have to cope with null.
  if (!isBeside) {
    return (
      <Drawer isOpen={group !== null} onClose={close} title={group ? groupTitle(group) : ''}>
        {group && <SessionSummaryPanel group={group} />}
      </Drawer>
    );
  }
  // Beside the list there is no closed form: without a group the aside is simply not rendered.
  if (!group) return null;
  return (
    <motion.aside
      ref={standsAtRight}
      aria-label="Preview"
      initial={{ opacity: 0, x: 24 }}
      animate={{ opacity: 1, x: 0 }}
      transition={{ ...appear.transition, duration: 0.2 }}
      className={classes('flex flex-col', PANEL_WIDTH)}
    >
      <header className="flex items-start justify-between gap-4 p-6 pb-0">
        <h2 className="type-title line-clamp-2 [overflow-wrap:anywhere]" title={groupTitle(group)}>
          {groupTitle(group)}
        </h2>
        <IconButton icon={X} label="Close preview" onClick={close} />
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto p-6">
        <SessionSummaryPanel group={group} />
      </div>
    </motion.aside>
  );
}
