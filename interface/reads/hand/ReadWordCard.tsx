import type { ReactNode } from 'react';
import type { CopyPart } from '../../../reads/copy/copy';
import type { MixRow } from '../../../reads/outlook/verdict';
import type { ReadWord } from '../../../reads/readWord/readWord';
import { LoadingShape } from '../../pieces/LoadingShape';
import { ClaimText } from '../ClaimLine';
import { ReadPanel } from '../ReadPanel';
import { READ_WORD_ICONS } from '../readIcons';
import { READ_WORD_AXES } from '../readLook';
import { ShapeRadar } from '../ShapeRadar';
import type { BindClaim } from '../useEvidenceTooltip';
import { SolverLineStrip } from './MixDisplays';

type ReadWordCardProps = {
  word: ReadWord;
  mix: readonly MixRow[];
  bind: BindClaim;
  /** The sentence that says why. Null where `prose` says it. */
  read: readonly CopyPart[] | null;
  solverLine: boolean;
  /** Of the host: its tags, what the solver plays, and the coach's words. */
  chips?: ReactNode;
  policy?: ReactNode;
  prose?: ReactNode;
  /** Stands in the place of the coach's words. */
  note?: ReactNode;
  children?: ReactNode;
};

/** The play by its name, which is what a player will quote, and then why. */
export function ReadWordCard(props: ReadWordCardProps) {
  const { word, mix, bind, read, solverLine, chips, policy, prose, note, children } = props;
  const Icon = READ_WORD_ICONS[word.icon];
  const axes = READ_WORD_AXES.map(([name, color]) => ({ name, color, value: word.mags[name] }));
  return (
    <ReadPanel className="@container relative space-y-4">
      <header className="flex items-start gap-3">
        <div className="min-w-0 flex-1">
          <p className="type-caption text-text-2">
            {word.stance} · {word.street}
          </p>
          <h2 className="mt-2 flex gap-2.5 font-title text-[30px] leading-[1.05]">
            <Icon size={24} strokeWidth={1.75} color={word.color} className="mt-1 shrink-0" aria-hidden />
            {word.name}
          </h2>
          <div className="mt-2 flex min-h-6 flex-wrap items-center gap-x-3 gap-y-1.5">
            {word.qualifier && <p className="font-title text-[18px] text-text-2 italic leading-6">{word.qualifier}</p>}
            {chips}
          </div>
        </div>
        <div className="@max-[300px]:hidden">
          <ShapeRadar axes={axes} accent={word.color} size={prose ? 64 : 84} />
        </div>
      </header>
      {read && read.length > 0 && (
        <p className="text-[15px] leading-[1.75]">
          <ClaimText parts={read} bind={bind} />
        </p>
      )}
      {policy}
      {prose && <div className="space-y-3">{prose}</div>}
      {note}
      {children}
      {solverLine && <SolverLineStrip mix={mix} bind={bind} />}
    </ReadPanel>
  );
}

type PendingReadCardProps = { eyebrow?: string | null; policy?: ReactNode; prose?: ReactNode };

/** The same before its name is known. What is there already stands where it will stay. */
export const PendingReadCard = ({ eyebrow, policy, prose }: PendingReadCardProps) => (
  <ReadPanel className="space-y-4">
    <header>
      {eyebrow ? (
        <p className="type-caption text-text-2">{eyebrow}</p>
      ) : (
        <LoadingShape className="my-0.5 h-3 w-[120px]" />
      )}
      <LoadingShape className="mt-2 h-8 w-[210px]" />
      <LoadingShape className="mt-1 h-6 w-[140px]" />
    </header>
    {policy}
    {prose && <div className="space-y-3">{prose}</div>}
  </ReadPanel>
);
