/*
 * Shows the acting side's strategy as a grid, under a heading whose colour key gives the
 * frequencies of one hand. Pointing at a cell changes that hand for as long as the pointer stays,
 * while clicking changes the chosen hand, which the caller holds. The look of the cells is worked
 * out in strategyCells, which takes the props whole, and the card of a pointed hand is built here
 * from the same node.
 */
import { useState } from 'react';
import type { SolveViewerNode } from '../../../poker/solverNode';
import type { SolveViewer } from '../../../study/solves';
import type { ComboFilter } from '../../solves/comboFilter';
import type { EvidenceHighlight } from '../../solves/evidence';
import { toPopoverCombos } from '../ranges/comboGrid.view';
import { CellFillToggle } from './CellFillToggle';
import { ColorKey } from './ColorKey';
import { PanelHeading } from './PanelHeading';
import { StudyGrid } from './StudyGrid';
import { strategyCells } from './strategyCells';

type StrategyPanelProps = {
  node: SolveViewerNode;
  viewer: SolveViewer;
  handClass: string;
  ownClass: string | null;
  combo: string | null;
  onClassChange: (handClass: string) => void;
  onComboChange: (handClass: string, combo: string) => void;
  highlight: EvidenceHighlight | null;
  actionFilter: string | null;
  comboFilter: ComboFilter | null;
  fillsByReach: boolean;
  onFillChange: (fillsByReach: boolean) => void;
  /** Then its frequencies would be advice that nobody can give. */
  isOwnUnknown: boolean;
};

/** What the player to act does with every hand that he can hold. */
export function StrategyPanel(props: StrategyPanelProps) {
  // The two filters' effect on the cells, the highlight and the fill setting reach the grid
  // through props itself, so a prop that strategyCells needs must stay in StrategyPanelProps under
  // the same name.
  const { node, viewer, handClass, ownClass, combo, onClassChange, onComboChange, comboFilter } = props;
  // Null while nothing is pointed at. StudyGrid sets it through onPoint, and this panel never
  // clears it itself.
  const [pointed, setPointed] = useState<string | null>(null);
  // The hand that the heading speaks of. Pointing at a hand that isn't in this range leaves the
  // chosen one there, which may itself be absent and is then said to be so.
  const read = pointed && node.classes[pointed] ? pointed : handClass;
  // When false, the key keeps its colours but gets no frequencies. Without an own hand ownClass is
  // null, which no read hand equals, so the mix is told.
  const isTold = !(props.isOwnUnknown && read === ownClass);
  return (
    <section aria-label="Strategy">
      <PanelHeading
        title={`${viewer.positions[node.actor].toUpperCase()} range`}
        eyebrow="Strategy"
        beside={
          <>
            {comboFilter && <span className="mr-1 rounded-full bg-white/10 px-2 text-[12px] leading-5">Filtered</span>}
            <CellFillToggle fillsByReach={props.fillsByReach} onChange={props.onFillChange} />
          </>
        }
      >
        {(node.classes[read] || read === ownClass) && (
          <span className="shrink-0 text-[13px] text-text-2">
            {read === ownClass && 'Your '}
            <b className="font-study text-text">{read}</b>
            {!node.classes[read] && ' is not in this range'}
          </span>
        )}
        <ColorKey
          label="Action color key"
          menu={node.menu}
          mix={isTold ? (read ? node.classes[read] : node.aggregate) : null}
        />
      </PanelHeading>
      <StudyGrid
        label="Strategy by starting hand"
        cellOf={strategyCells(props)}
        onChoose={onClassChange}
        onPoint={setPointed}
        cardOf={hand =>
          node.classes[hand]
            ? {
                handClass: hand,
                combos: toPopoverCombos(node.combos[hand]),
                board: node.board,
                menu: node.menu,
                mix: node.classes[hand],
                activeCombo: hand === handClass ? combo : null,
                // Passes the hand of the card too, since the card may belong to a pointed hand
                // that isn't the chosen one.
                onSelectCombo: chosen => onComboChange(hand, chosen),
              }
            : null
        }
      />
    </section>
  );
}
