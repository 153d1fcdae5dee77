/*
 * Shows reads as a ranked, numbered list in which a click on a row unfolds the full ReadCard
 * beneath it. The list component holds two pieces of state, the open row's id and the read whose
 * evidence is on display, while rankAttackableLines decides the order. ReadRow draws the summary
 * and reports clicks, and ReadCard asks for the evidence. EvidenceFile is mounted beside the list;
 * a read opens it and null closes it.
 */
import { useState } from 'react';
import { lineExplanationFor } from '../../insights/pool/lineExplanations';
import { type PoolRead, pctLabel, signedWhole } from '../../insights/pool/poolRead';
import { rankAttackableLines } from '../../insights/pool/readAdvice';
import { OpenMark } from '../pieces/OpenMark';
import { TipArea } from '../pieces/TipArea';
import { EvidenceFile } from './EvidenceFile';
import { LineBars } from './LineBars';
import { OnMaterial, useLook } from './material';
import { ReadCard } from './ReadCard';
import { ConfidenceDots, PoolVsBreakEvenBar, VerdictBadge } from './readMarks';

/** The lines on which an opponent can be attacked or paid, in his case file. The best one is open. */
export function AttackableLinesList({ reads }: { reads: PoolRead[] }) {
  const ranked = rankAttackableLines(reads);
  // The start value is taken at mount alone. When reads change later, the chosen id stays, and if
  // the new ranking lacks it, no row is open. An empty ranking starts with null.
  const [openId, setOpenId] = useState(ranked[0]?.id ?? null);
  // Kept apart from openId, and as the whole read, so the evidence stays up whatever happens to
  // the open row.
  const [evidence, setEvidence] = useState<PoolRead | null>(null);
  // Counted by type, so other kinds of read do not add to it: attack, attack and value give 2.
  const attackable = reads.filter(({ type }) => type === 'attack').length;
  // This exit stands below the hooks because React needs them to run in the same order on each
  // render.
  if (reads.length === 0) return <p className="py-6 text-center">No reads match these filters.</p>;
  return (
    <OnMaterial material="paper">
      <TipArea className="text-(--read-text)">
        <div className="mb-2 flex flex-wrap items-baseline justify-between gap-x-6 gap-y-1">
          <p className="max-w-[60ch] text-[13px] leading-5">
            Where the money goes in and they break. Each line is scannable; open one for the size, the board, and what
            to do.
          </p>
          <p className="font-mono text-(--read-soft) text-[11px] leading-4">
            {attackable} ATTACKABLE LINES · RANKED BY EDGE
          </p>
        </div>
        <ol className="@container divide-y divide-(--read-line) border-(--read-line) border-y">
          {ranked.map((read, index) => {
            // One id is compared with every row, so opening a row closes the one before it.
            // Clicking the open row stores null and leaves the list closed.
            const isOpen = read.id === openId;
            return (
              <li key={read.id}>
                <ReadRow
                  read={read}
                  index={index}
                  isOpen={isOpen}
                  onToggle={() => setOpenId(isOpen ? null : read.id)}
                />
                {isOpen && (
                  <div className="mb-3 rounded-lg border border-(--read-line) bg-(--read-ground) px-6 py-5 max-md:px-4">
                    <ReadCard read={read} onEvidence={() => setEvidence(read)} />
                  </div>
                )}
              </li>
            );
          })}
        </ol>
      </TipArea>
      <EvidenceFile read={evidence} onClose={() => setEvidence(null)} />
    </OnMaterial>
  );
}

type ReadRowProps = { read: PoolRead; index: number; isOpen: boolean; onToggle: () => void };

function ReadRow({ read, index, isOpen, onToggle }: ReadRowProps) {
  const { color } = useLook().verdicts[read.type];
  return (
    <button
      type="button"
      aria-expanded={isOpen}
      onClick={onToggle}
      className="grid w-full grid-cols-[24px_minmax(0,1fr)_auto_16px] items-center gap-x-4 py-3 text-left transition hover:bg-(--read-fill) @2xl:grid-cols-[24px_minmax(0,1.3fr)_minmax(90px,1fr)_56px_112px_16px]"
    >
      <span className="font-mono text-(--read-soft) text-[12px]">{String(index + 1).padStart(2, '0')}</span>
      <span className="min-w-0">
        <span className="flex items-baseline gap-2">
          <b className="truncate text-[15px] leading-5">{lineExplanationFor(read)?.name ?? read.short}</b>
          <span className="shrink-0 font-mono text-(--read-soft) text-[11px] uppercase">
            {read.potType} · {read.sizeToken === 'overbet' ? 'ovr' : `${read.sizeToken}%`}
          </span>
        </span>
        <span className="mt-1.5 flex items-end gap-3">
          <LineBars line={read.playerLine} color={color} height={14} />
          <span className="truncate text-(--read-soft) text-[12px] leading-4">{read.grainLabel}</span>
        </span>
      </span>
      <span className="hidden @2xl:block">
        <PoolVsBreakEvenBar read={read} />
      </span>
      <span className="hidden whitespace-nowrap text-right leading-5 @2xl:block">
        <b className="block text-[16px]">{pctLabel(read.rate)}</b>
        <span className="text-(--read-soft) text-[12px]">{signedWhole((read.rate - read.pool) * 100)} pts</span>
      </span>
      <span className="flex flex-col items-end">
        <VerdictBadge type={read.type} isSmall />
        <ConfidenceDots confidence={read.confidence} size={5} />
      </span>
      <OpenMark isOpen={isOpen} isAside />
    </button>
  );
}
