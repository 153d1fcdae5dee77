/*
 * Lists the pressure reads as rows and opens one of them in a drawer, from which its evidence can
 * be opened in turn. The list component holds two reads in state, one for the drawer and one for
 * the evidence file, and null means closed. A press on a row sets the first, the card in the
 * drawer sets the second, and stepping in the drawer moves through reads in the order in which
 * they were passed. Column heads, grid tracks and row cells are written separately and must stay
 * in the same order.
 */
import { memo, useState } from 'react';
import { topArchetypeLeaks } from '../../../insights/archetypes/archetypeTables';
import { lineExplanationFor } from '../../../insights/pool/lineExplanations';
import { type PoolRead, signedWhole, toWholePct } from '../../../insights/pool/poolRead';
import { readEdge } from '../../../insights/pool/readAdvice';
import { HIGH_CARDS, textureLabel } from '../../../insights/pool/readWords';
import { ArchetypeFace } from '../../poolReads/ArchetypeFace';
import { EvidenceFile } from '../../poolReads/EvidenceFile';
import { SuitTextureDots } from '../../poolReads/glyphs';
import { LineBars } from '../../poolReads/LineBars';
import { LineChip, PotPill } from '../../poolReads/LineChip';
import { lineStepsOf } from '../../poolReads/lineSteps';
import { useLook } from '../../poolReads/material';
import { ReadCard } from '../../poolReads/ReadCard';
import { VerdictBadge } from '../../poolReads/readMarks';
import { lineFamilyLabel } from '../lineFamilies';
import { ReadDrawer } from '../ReadDrawer';
import { type ListColumn, ReadsList } from '../ReadsList';

/** High card, texture and leaks need a wide list. */
const WIDE = 'hidden @min-[950px]:flex';
/**
 * Eleven columns, matching the tracks of PRESSURE_ROW_GRID. PressureReadRow supplies the cells
 * from "Pot" onwards and none for "#".
 */
const COLUMNS: ListColumn[] = [
  { label: '#' },
  { label: 'Pot' },
  { label: 'Line' },
  { label: 'Pattern' },
  { label: 'High card', className: WIDE },
  { label: 'Texture', className: WIDE },
  { label: 'Leaks', className: WIDE },
  { label: 'Type' },
  { label: 'Fold', isRight: true },
  { label: 'Edge', isRight: true },
  { label: '' },
];
/**
 * Eight tracks in a narrow list and eleven from 950px. The difference is the three WIDE columns,
 * which are hidden below that width and so take up no track. A column added or moved needs the
 * same change here, in COLUMNS and in the row.
 */
const PRESSURE_ROW_GRID =
  'grid-cols-[30px_52px_84px_minmax(140px,1.5fr)_100px_76px_52px_18px] @min-[950px]:grid-cols-[30px_52px_110px_minmax(150px,1.5fr)_84px_118px_64px_100px_76px_52px_18px]';

/** The lines with which the pool can be put under pressure, and the one that is open in full. */
export function PressureReadsList({ reads }: { reads: PoolRead[] }) {
  const [open, setOpen] = useState<PoolRead | null>(null);
  // Kept apart from open, so closing the drawer or stepping to another read leaves the evidence
  // file on the read it was opened for.
  const [evidence, setEvidence] = useState<PoolRead | null>(null);
  const { verdicts } = useLook();

  // Moves the drawer to the neighbouring read, found by id. Past either end the index hits nothing
  // and the drawer stays where it is: on the last of 5 reads, 4 + 1 gives reads[5], which is
  // undefined. If the open read is no longer in reads, findIndex gives -1, so a step forward lands
  // on the first read and a step back does nothing.
  function step(by: 1 | -1) {
    const next = reads[reads.findIndex(({ id }) => id === open?.id) + by];
    if (next) setOpen(next);
  }
  return (
    <>
      <ReadsList
        items={reads}
        columns={COLUMNS}
        grid={PRESSURE_ROW_GRID}
        keyOf={read => read.id}
        openKey={open?.id ?? null}
        onOpen={setOpen}
      >
        {read => <PressureReadRow read={read} />}
      </ReadsList>
      <ReadDrawer
        isOpen={open !== null}
        onClose={() => setOpen(null)}
        onStep={step}
        className="w-[960px] max-w-[96%]"
        header={
          open && (
            <>
              <LineChip potType={open.potType} steps={stepsOf(open)} />
              <LineBars line={open.playerLine} color={verdicts[open.type].color} height={18} />
            </>
          )
        }
      >
        {open && <ReadCard key={open.id} read={open} onEvidence={() => setEvidence(open)} />}
      </ReadDrawer>
      <EvidenceFile read={evidence} onClose={() => setEvidence(null)} />
    </>
  );
}

/** The last step is called by what it means after the others: "stab", "barrel". */
const stepsOf = ({ playerLine, short }: PoolRead) => [
  ...lineStepsOf(playerLine)
    .map(({ verb }) => verb)
    .slice(0, -1),
  short.split(' ')[0]!,
];

/**
 * One element shared by the cells that have nothing to show. React allows the same element in
 * several places.
 */
const NOTHING = <span className="text-text-3">—</span>;

/**
 * With memo a row is not drawn again when the list renders for another reason, such as opening the
 * drawer, as long as it gets the same read object.
 */
const PressureReadRow = memo(({ read }: { read: PoolRead }) => {
  const { color } = useLook().verdicts[read.type];
  // Either can be missing, and its cell then shows the dash.
  const { high, texture } = read.board;
  // The faces overlap in the row, and the first leak is raised so that the next does not cover it.
  // With no leaks the cell shows the dash.
  const leaks = topArchetypeLeaks(read);
  // Spread onto both the fold and the edge cell, so the two figures explain themselves in the same
  // words. For 'value' reads the edge lies in too few folds, for the others in too many.
  const tip = {
    'data-tip':
      read.type === 'value'
        ? 'pool folds under break-even (they call too much)'
        : 'pool fold above break-even (attackable edge)',
    'data-tip-side': 'left',
  };
  return (
    <>
      <span>
        <PotPill potType={read.potType} />
      </span>
      <span data-tip={read.situation} data-tip-side="left">
        <LineBars line={read.playerLine} color={color} height={22} hasTokens />
      </span>
      <b className="truncate font-semibold text-[14px]">
        {lineExplanationFor(read)?.name ?? lineFamilyLabel(read.family)}
      </b>
      <span className={WIDE}>{high ? HIGH_CARDS.get(high)!.label : NOTHING}</span>
      <span className={`${WIDE} items-center gap-2`}>
        {texture ? (
          <>
            <SuitTextureDots texture={texture} />
            {textureLabel(texture)}
          </>
        ) : (
          NOTHING
        )}
      </span>
      <span className={`${WIDE} -space-x-2.5`}>
        {leaks.length === 0 && NOTHING}
        {leaks.map(({ name, fold, delta }, place) => (
          <ArchetypeFace
            key={name}
            archetype={name}
            size={30}
            className={place === 0 ? 'relative z-[1]' : undefined}
            tip={`${name} folds ${Math.round(fold)}% here (${signedWhole(delta)} vs field)`}
          />
        ))}
      </span>
      <VerdictBadge type={read.type} isSmall />
      <span className="text-right font-bold text-[20px]" style={{ color }} {...tip}>
        {toWholePct(read.pool)}
        <span className="text-[12px]">%</span>
      </span>
      <span className="text-right text-[12px] text-text-2" {...tip}>
        {signedWhole(readEdge(read) * 100)}
      </span>
      <span className="text-right text-[18px] text-text-3" aria-hidden>
        ›
      </span>
    </>
  );
});
