import { useState } from 'react';
import type { Card } from '../../../poker/cards';
import { comboClassCounts } from '../../../poker/comboClass';
import { countOf } from '../../../words/forms';
import { classes } from '../../look';
import { ComboChip } from '../../table';
import { ActionMixLegend } from './ActionMixLegend';
import { ComboGrid } from './ComboGrid';
import type { ShownCombo } from './comboGrid.view';

export type HandClassCard = {
  handClass: string;
  combos: readonly ShownCombo[];
  board?: readonly Card[];
  menu?: readonly string[];
  mix?: readonly number[] | null;
  subtitle?: string;
  activeCombo?: string | null;
  onSelectCombo?: (combo: string) => void;
};

/** All about one starting hand. `className` and `style` say where it stands beside its cell. */
export function HandClassPopover(props: HandClassCard & { className?: string; style?: React.CSSProperties }) {
  const { handClass, combos, board = [], menu, mix, subtitle, activeCombo, onSelectCombo, className, style } = props;
  const [pointed, setPointed] = useState<string | null>(null);
  const inRange = combos.filter(({ weight }) => weight > 0);
  const shown = menu ? inRange.find(({ combo, frequencies }) => combo === pointed && frequencies) : undefined;
  const made = board.length > 0 ? comboClassCounts(inRange, board) : [];
  return (
    <div
      className={classes(
        'absolute z-20 w-[296px] rounded-xl border border-line-strong bg-raised-2 p-3 text-left shadow-raised',
        'max-[760px]:hidden',
        !onSelectCombo && 'pointer-events-none',
        className,
      )}
      style={style}
    >
      <p className="flex items-baseline gap-2">
        <b className="font-study text-[15px]">{handClass}</b>
        {subtitle && <span className="text-[12px] text-text-2">{subtitle}</span>}
      </p>
      {made.length > 0 && (
        <p className="mb-2 text-[12px] text-text-2 leading-[18px]">
          {made.map(({ label, count }) => (count > 1 ? `${label} ×${count}` : label)).join(' · ')}
        </p>
      )}
      <ComboGrid
        handClass={handClass}
        combos={combos}
        board={board}
        menu={menu}
        activeCombo={activeCombo}
        onSelect={onSelectCombo}
        onHover={menu && setPointed}
      />
      {menu && (
        <div className="mt-2 border-line border-t pt-2">
          <p className="mb-1 flex h-6 items-center justify-between text-[12px] text-text-2">
            {shown ? <ComboChip combo={shown.combo} /> : `All ${countOf(inRange.length, 'combo')}`}
            {onSelectCombo && <span>Click to open</span>}
          </p>
          <ActionMixLegend menu={menu} mix={shown?.frequencies ?? mix} />
        </div>
      )}
    </div>
  );
}
