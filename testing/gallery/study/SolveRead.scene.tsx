import { useEffect, useMemo, useState } from 'react';
import {
  CHIP_ICONS,
  ClaimText,
  ComboPipsChip,
  READ_ICONS,
  READ_WORD_ICONS,
  ReadPanel,
  RoleSwatch,
  SupportingLinesList,
  useEvidenceTooltip,
} from '../../../interface/reads';
import { type LedgerReadState, SolveReadingLoader, useStudyRead } from '../../../interface/solveReads';
import { useStudy } from '../../../interface/solves';
import { splitClaimLinks } from '../../../reads/copy/copy';
import { buildFiredReads } from '../../../reads/fired/firedReads';
import { buildReadOutlook } from '../../../reads/outlook/buildReadOutlook';
import { classifyReadWord } from '../../../reads/readWord/readWord';
import { Box } from '../examples/Box';
import { StudiedHand } from '../examples/StudiedHand';

export const room = 'window';

/** Whatever decision of the hand is studied, the reasons for it stand beside it. */
export const Scene = () => (
  <div className="flex h-full">
    <StudiedHand />
    <Reasons />
  </div>
);

function Reasons() {
  const artifactId = useStudy(study => study.graph.rootArtifactId);
  const nodeIndex = useStudy(study => study.nodeIndex);
  const combo = useStudy(study => study.combo);
  const read = useStudyRead(artifactId && nodeIndex !== null ? { artifactId, nodeIndex, combo } : null);
  const waitedMs = useWaitedMs(`${artifactId} ${nodeIndex} ${combo}`, read.status === 'ready');
  const isWaiting = ['idle', 'building', 'deepening'].includes(read.status);
  return (
    <div className="w-[420px] shrink-0 overflow-y-auto p-4">
      <Box name="Reasons" className="">
        {isWaiting && <SolveReadingLoader />}
        {read.status === 'failed' && <p role="alert">{read.failReason}</p>}
        {read.status === 'ready' && (
          <>
            <p className="type-small text-text-2">
              {combo ?? 'Whole range'} · {read.chain?.decision} · {waitedMs} ms
            </p>
            {read.chain && <ToldDecision read={read} chain={read.chain} />}
            <ul className="type-small mt-4 break-all text-text-2">
              {read.tags?.map(tag => (
                <li key={tag}>{tag}</li>
              ))}
            </ul>
          </>
        )}
      </Box>
    </div>
  );
}

type ToldDecisionProps = { read: LedgerReadState; chain: NonNullable<LedgerReadState['chain']> };

/** Its name, the paragraph, its tags, his range and what fired. The evidence shows under the pointer. */
function ToldDecision({ read, chain }: ToldDecisionProps) {
  const { nextStreet, record } = read;
  const { outlook, word, reads } = useMemo(() => {
    const potBB = record?.decision_math.pot_bb;
    const told = buildReadOutlook(chain, { nextStreet, record, potBB });
    const name = classifyReadWord(chain);
    return {
      outlook: told,
      word: name,
      reads: buildFiredReads(chain, { cls: name?.cls, mech: told.read.mech, record }),
    };
  }, [chain, nextStreet, record]);
  const { bind, tipNode } = useEvidenceTooltip(outlook.evidence);
  const Icon = word && READ_WORD_ICONS[word.icon];
  return (
    <div className="mt-3 flex flex-col gap-4">
      <header>
        <p className="type-caption text-text-2">{word ? `${word.stance} · ${word.street}` : outlook.header.line}</p>
        <h2 className="mt-1 flex items-center gap-2 font-title text-[30px] leading-tight">
          {Icon && <Icon size={24} strokeWidth={1.75} color={word.color} aria-hidden />}
          {word?.name ?? outlook.verdict.word}
        </h2>
        {word?.qualifier && <p className="font-title text-[18px] text-text-2 italic">{word.qualifier}</p>}
      </header>
      <p className="type-body">
        <ClaimText parts={outlook.read.parts} bind={bind} />
      </p>
      <ul className="flex flex-wrap gap-2 empty:hidden">
        {outlook.chips.map(({ id, icon, label, claim }) => {
          const ChipIcon = CHIP_ICONS[icon];
          return (
            <li
              key={id}
              className="type-small flex items-center gap-1.5 rounded-full bg-white/5 px-3 py-1"
              {...bind(claim)}
            >
              <ChipIcon size={14} strokeWidth={1.75} aria-hidden />
              {label}
            </li>
          );
        })}
      </ul>
      {outlook.range && (
        <ReadPanel>
          <h3 className="type-caption text-text-2">{outlook.range.eyebrow}</h3>
          <ul className="type-small mt-3 grid gap-3">
            {outlook.range.buckets.map(({ role, label, shareLabel, line1, line2, combos }) => (
              <li key={role}>
                <p className="flex items-center gap-2" {...bind(`b-${role}`)}>
                  <RoleSwatch role={role} />
                  {label} <b className="ml-auto">{shareLabel}</b>
                </p>
                {[line1, line2].map(
                  line => line && <p key={line.label} className="text-text-2">{`${line.label}: ${line.text}`}</p>,
                )}
                <p className="mt-1 flex flex-wrap gap-1">
                  {combos.map(combo => (
                    <ComboPipsChip key={combo} combo={combo} />
                  ))}
                </p>
              </li>
            ))}
          </ul>
        </ReadPanel>
      )}
      <ul className="grid gap-3">
        {reads.map(({ type, icon, label, gist }) => {
          const FiredIcon = READ_ICONS[icon];
          return (
            <li key={type} className="flex gap-3">
              <FiredIcon size={18} strokeWidth={1.5} className="mt-0.5 shrink-0 text-text-2" aria-hidden />
              <div>
                <h3 className="font-semibold text-[14.5px]">{label}</h3>
                <p className="type-small text-text-2">
                  <ClaimText parts={splitClaimLinks(gist.replaceAll('*', ''))} bind={bind} />
                </p>
              </div>
            </li>
          );
        })}
      </ul>
      <SupportingLinesList supporting={outlook.supporting} bind={bind} />
      {tipNode}
    </div>
  );
}

/** From the moment a question is another one until it is answered. */
function useWaitedMs(question: string, isAnswered: boolean): number {
  const [waited, setWaited] = useState({ question: '', ms: 0 });
  const [asked, setAsked] = useState({ question: '', atMs: 0 });
  useEffect(() => setAsked({ question, atMs: performance.now() }), [question]);
  useEffect(() => {
    if (isAnswered && asked.question === question && waited.question !== question) {
      setWaited({ question, ms: Math.round(performance.now() - asked.atMs) });
    }
  }, [isAnswered, asked, question, waited]);
  return waited.ms;
}
