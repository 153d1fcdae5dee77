/*
 * Draws the tab of one combo and, while that tab is active, a panel with the suits of the same
 * hand. The rows come from the node's combos under one hand class, and a pick goes up through
 * onSelect, so the chosen combo lives with the caller. The state used here is only whether the
 * panel is open.
 */
import { formatActionCode } from '../../../poker/actionCodes';
import { formatPctShort } from '../../../poker/numberFormats';
import type { SolveCombo, SolveViewerNode } from '../../../poker/solverNode';
import { handClassOfCombo } from '../../../poker/startingHands';
import { classes } from '../../look';
import { moveByArrows } from '../../pieces/chooseByArrows';
import { OpenMark } from '../../pieces/OpenMark';
import { OpenPanel, useOpenPanel } from '../../pieces/OpenPanel';
import { mixBackground } from '../../study';
import { ComboChip } from '../../table';

type ComboStrategyPickerProps = {
  node: SolveViewerNode;
  /** Whose strategy the tab shows. */
  combo: string;
  isActive: boolean;
  /**
   * Null matches no combo, so nothing gets the "You" mark then.
   */
  heroCombo: string | null;
  onSelect: (combo: string) => void;
};

/** The tab of one hand. Once it is chosen, it leads to the other suits of the same hand. */
export function ComboStrategyPicker({ node, combo, isActive, heroCombo, onSelect }: ComboStrategyPickerProps) {
  const handClass = handClassOfCombo(combo);
  // A class that the node doesn't list gives an empty array, and rows without weight are left out:
  // weights 1, 0.5 and 0 leave two.
  const live = (node.combos[handClass] ?? []).filter(({ input_weight }) => input_weight > 0);
  const panel = useOpenPanel({ placement: 'bottom-end', gapPx: 4 });
  // With a single live row there is nothing else to pick, so the active tab neither opens nor
  // selects anything.
  const canOpen = isActive && live.length > 1;
  // The button takes either the panel's handlers or its own click, never both: an inactive tab has
  // to be selected first and can open only on a later press.
  return (
    <>
      <button
        ref={panel.refs.setReference}
        type="button"
        role="tab"
        aria-selected={isActive}
        tabIndex={isActive ? 0 : -1}
        title={isActive ? undefined : 'Show the strategy for this combo'}
        className={tabLook(isActive)}
        {...(canOpen ? panel.getReferenceProps() : { onClick: () => !isActive && onSelect(combo) })}
      >
        <ComboChip combo={combo} dim={!isActive} />
        {combo === heroCombo && <You />}
        {canOpen && <OpenMark isOpen={panel.isOpen} />}
      </button>
      {canOpen && (
        <OpenPanel panel={panel} label={`${handClass} combinations`}>
          <div className="max-h-80 w-[308px] overflow-y-auto rounded-xl border border-line-strong bg-raised p-1.5 shadow-raised">
            <p className="type-caption px-2 py-1 text-text-2">
              {handClass} · {live.length} combos
            </p>
            <div role="listbox" aria-label={`${handClass} combinations`} onKeyDown={moveByArrows}>
              {live.map(one => (
                <ComboOption
                  key={one.combo}
                  node={node}
                  row={one}
                  isChosen={one.combo === combo}
                  isOwn={one.combo === heroCombo}
                  onChoose={() => {
                    onSelect(one.combo);
                    // Closes also when the row was already the chosen one, as this handler doesn't
                    // compare the two.
                    panel.close();
                  }}
                />
              ))}
            </div>
          </div>
        </OpenPanel>
      )}
    </>
  );
}

/**
 * Shared with the whole-range tab in StrategyFor, so that both tabs look alike.
 */
export const tabLook = (isActive: boolean) =>
  classes(
    'type-small flex h-8 items-center gap-1.5 rounded-lg px-2.5 transition',
    isActive ? 'bg-white/10 text-text' : 'text-text-2 hover:text-text',
  );

const You = () => <span className="text-[11px] text-text-2">You</span>;

type ComboOptionProps = {
  node: SolveViewerNode;
  row: SolveCombo;
  isChosen: boolean;
  isOwn: boolean;
  onChoose: () => void;
};

function ComboOption({ node: { menu }, row, isChosen, isOwn, onChoose }: ComboOptionProps) {
  const { combo, frequencies } = row;
  const most = Math.max(...frequencies);
  // The frequencies run in the order of the menu, so the place of the largest names the action:
  // 0.2, 0.7 and 0.1 give menu[1] at 0.7. In a tie the earlier action wins, and an empty list
  // gives no code, so the label stays blank.
  const code = menu[frequencies.indexOf(most)];
  return (
    <button
      type="button"
      role="option"
      aria-selected={isChosen}
      onClick={onChoose}
      className={classes(
        'type-small flex h-9 w-full items-center gap-2 rounded-lg px-2 text-left hover:bg-white/6',
        isChosen && 'bg-white/8',
      )}
    >
      <ComboChip combo={combo} />
      {isOwn && <You />}
      <span
        aria-hidden
        className="ml-auto h-1.5 w-14 rounded-full"
        style={{ background: mixBackground(menu, frequencies) }}
      />
      <span className="w-28 truncate text-right text-text-2">
        {code && `${formatActionCode(code)} ${formatPctShort(most)}`}
      </span>
    </button>
  );
}
