/*
 * Shows the solver's choice as a coloured word with an icon, the margin beside it and the mix as a
 * bar, followed by the reasons. What is shown comes from the verdict and the chips, and the host
 * can add its own parts below. The margin word, the coin, the bar, the sentence and the chips all
 * use the one `bind` of the parent, so the card holds no state. Optional parts that are empty
 * leave no gap.
 */
import type { ReactNode } from 'react';
import type { CopyPart } from '../../../reads/copy/copy';
import type { OutlookChip } from '../../../reads/outlook/chips';
import type { Verdict } from '../../../reads/outlook/verdict';
import { ClaimText } from '../ClaimLine';
import { ReadPanel } from '../ReadPanel';
import { CHIP_ICONS, VERDICT_ICONS } from '../readIcons';
import { VERDICT_COLORS } from '../readLook';
import type { BindClaim } from '../useEvidenceTooltip';
import { MarginCoin, MixBar } from './MixDisplays';

/**
 * The parts stand in a fixed order: sentence, numbered chips, host chips, prose, note, children.
 */
type VerdictCardProps = {
  verdict: Verdict;
  /**
   * Null and an empty list both leave out the paragraph.
   */
  read: readonly CopyPart[] | null;
  /**
   * Their order is what the reader sees as numbers, so it should arrive already ranked. The ids
   * serve as keys and must differ.
   */
  chips: readonly OutlookChip[];
  bind: BindClaim;
  hostChips?: ReactNode;
  prose?: ReactNode;
  note?: ReactNode;
  children?: ReactNode;
};

/** What the solver does, for a play that has no name. */
export function VerdictCard({ verdict, read, chips, bind, hostChips, prose, note, children }: VerdictCardProps) {
  // `coin` may be empty, and then the header ends with the margin word.
  const { play, word, marginWord, mix, coin } = verdict;
  // `play` is the key into both the icon and the colour table, so a new kind of play needs an
  // entry in each. Without an icon React cannot render the card.
  const Icon = VERDICT_ICONS[play];
  const color = VERDICT_COLORS[play];
  return (
    <ReadPanel className="space-y-4">
      <header className="flex flex-wrap items-center gap-3">
        <span className="grid size-9 place-items-center rounded-control bg-white/6">
          <Icon size={20} strokeWidth={1.75} color={color} aria-hidden />
        </span>
        <h2 className="font-bold text-[32px] leading-9" style={{ color }}>
          {word}
        </h2>
        <span
          {...bind('margin')}
          className="type-caption cursor-help rounded-full bg-white/6 px-2.5 py-0.5 text-text-2"
        >
          {marginWord}
        </span>
        {coin && <MarginCoin coin={coin} bind={bind} />}
      </header>
      <MixBar mix={mix} bind={bind} />
      {read && read.length > 0 && (
        <p className="text-[15px] leading-[1.75]">
          <ClaimText parts={read} bind={bind} />
        </p>
      )}
      {chips.length > 0 && (
        <ol className="space-y-3">
          {chips.map(({ id, icon, label, claim, evidence }, place) => {
            // Needs a capital letter, since JSX reads a lowercase name as an HTML tag. The number
            // beside it counts from one in two digits: place 0 prints 01 and place 9 prints 10.
            const ChipIcon = CHIP_ICONS[icon];
            return (
              <li key={id} {...bind(claim)} className="flex cursor-help gap-3">
                <span className="font-study text-[12px] text-text-2 leading-5">
                  {String(place + 1).padStart(2, '0')}
                </span>
                <ChipIcon size={16} strokeWidth={1.75} className="mt-0.5 shrink-0 text-good" aria-hidden />
                <div className="min-w-0">
                  <h3 className="font-semibold text-[14.5px] leading-5">{label}</h3>
                  <p className="text-[13.5px] text-text-2 leading-5">{evidence.text}</p>
                </div>
              </li>
            );
          })}
        </ol>
      )}
      {hostChips}
      {prose && <div className="space-y-3">{prose}</div>}
      {note}
      {children}
    </ReadPanel>
  );
}
