/*
 * Works out the performance once and gives the same object to two cards, one on the page and one
 * in a modal over it. A filter changed in the full window is therefore still set after closing it.
 * The only state kept here is whether the modal is open.
 */
import { useState } from 'react';
import type { SessionPerformanceRow, SessionSittingLink } from '../../bridge/requests';
import { Modal } from '../pieces/Modal';
import { PerformanceCard } from './PerformanceCard';
import { usePerformance } from './usePerformance';

type PerformanceChartProps = {
  sessions: SessionPerformanceRow[];
  links: SessionSittingLink[];
  onImport: () => void;
};

/** The player's results over time. They can fill the whole window. */
export function PerformanceChart({ sessions, links, onImport }: PerformanceChartProps) {
  const performance = usePerformance(sessions, links);
  const [isFull, setFull] = useState(false);
  const card = { performance, onImport };
  return (
    <>
      <PerformanceCard {...card} onToggleFull={() => setFull(true)} />
      <Modal isOpen={isFull} onClose={() => setFull(false)} className="overflow-y-auto bg-ground p-8">
        <PerformanceCard {...card} isFull onToggleFull={() => setFull(false)} />
      </Modal>
    </>
  );
}
