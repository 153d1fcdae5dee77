/*
 * Slides in a sheet with the numbers behind one read, laid over the page in a modal. The read
 * itself is the switch: EvidenceFile opens the modal when it is not null and mounts Evidence for
 * it. Evidence turns the read into label and value rows, then prints them in order under the
 * pattern and the situation. Closing is left to the parent, which has to set the read back to
 * null.
 */
import { X } from 'lucide-react';
import { motion } from 'motion/react';
import { type PoolRead, pctLabel, signedWhole } from '../../insights/pool/poolRead';
import { exploitScore } from '../../insights/pool/readAdvice';
import { countOf } from '../../words/forms';
import { fromRight } from '../look/motion';
import { Modal } from '../pieces/Modal';
import { CONFIDENCE_LEVELS, MaterialColors, useLook } from './material';
import { ConfidenceDots } from './readMarks';

/** The figures behind a read, over everything else. */
export function EvidenceFile({ read, onClose }: { read: PoolRead | null; onClose: () => void }) {
  // Decides the sheet's own background; the text and line colours come from the variables used
  // inside MaterialColors.
  const { isPaper } = useLook();
  return (
    <Modal isOpen={read !== null} onClose={onClose} className="justify-end bg-black/50">
      <MaterialColors>
        <motion.aside
          role="dialog"
          aria-modal
          aria-label="Evidence file"
          {...fromRight}
          className={`h-full w-[380px] max-w-[92%] overflow-y-auto p-6 text-(--read-text) shadow-raised ${isPaper ? 'bg-[#EBD9C3]' : 'border-line-strong border-l bg-raised'}`}
        >
          {read && <Evidence read={read} onClose={onClose} />}
        </motion.aside>
      </MaterialColors>
    </Modal>
  );
}

/**
 * Split from the sheet so that the code below can rely on a read being there.
 */
function Evidence({ read, onClose }: { read: PoolRead; onClose: () => void }) {
  const { more, less } = useLook();
  const { hasVillain, pool, breakeven, rate, villainN, confidence } = read;
  // Takes a difference of two fractions: a pool of 0.55 over a break-even of 0.50 leaves 0.05,
  // shown as 5 points.
  const points = (difference: number) => `${signedWhole(difference * 100)} pts`;
  // Without a villain there are seven rows, and "thin" takes the place of the spot count; with one
  // there are nine. The 30 is only text here, as hasVillain has been decided before. The
  // comparison with the pool uses rate, the figure already shrunk towards the pool, so it is
  // milder than his raw count may suggest. Equal values take the "more" colour. Labels serve as
  // React keys and must differ.
  const rows: { label: string; value: string; color?: string }[] = [
    { label: 'Pool fold', value: pctLabel(pool) },
    { label: 'Break-even', value: pctLabel(breakeven) },
    { label: 'Edge vs break-even', value: points(pool - breakeven), color: pool >= breakeven ? more : less },
    { label: 'Pool sample', value: `${read.poolN} spots` },
    hasVillain
      ? { label: 'This player', value: countOf(villainN, 'spot') }
      : { label: 'This player', value: 'thin (<30)', color: less },
    ...(hasVillain
      ? [
          { label: 'They fold vs pool', value: points(rate - pool), color: rate >= pool ? more : less },
          { label: 'Shrunk to pool', value: pctLabel(rate) },
        ]
      : []),
    { label: 'ExploitScore', value: String(exploitScore(read)) },
    { label: 'Confidence', value: CONFIDENCE_LEVELS[confidence].label },
  ];
  // Rows without a colour pass undefined, which sets no style and lets the text colour of the
  // sheet through.
  return (
    <>
      <header className="flex items-center justify-between">
        <p className="type-caption text-(--read-soft)">Evidence file</p>
        <button
          type="button"
          aria-label="Close"
          onClick={onClose}
          className="grid size-8 place-items-center rounded-md transition hover:bg-(--read-fill)"
        >
          <X size={16} strokeWidth={1.75} aria-hidden />
        </button>
      </header>
      <h3 className="mt-3 font-bold text-[20px] leading-7">{read.pattern}</h3>
      <p className="mt-1 text-(--read-soft) text-[14px] leading-[22px]">{read.situation}</p>
      <dl className="mt-4 divide-y divide-(--read-line) border-(--read-line) border-y">
        {rows.map(({ label, value, color }) => (
          <div key={label} className="flex justify-between gap-4 py-2 text-[14px] leading-5">
            <dt className="text-(--read-soft)">{label}</dt>
            <dd className="font-bold" style={{ color }}>
              {value}
            </dd>
          </div>
        ))}
      </dl>
      <p className="mt-4 flex items-center gap-3 text-(--read-soft) text-[13px] italic leading-5">
        <ConfidenceDots confidence={confidence} size={7} />
        {read.evidence}
      </p>
    </>
  );
}
