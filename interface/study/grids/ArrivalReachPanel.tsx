/*
 * Shows the range of the player who isn't acting as a grid of starting hands, either as it arrives
 * or as it answers one action. The chosen lens and the node go into `arrivalReach`, whose view
 * supplies the reaches, mixes, marks and words that the heading, the tabs and the cells are built
 * from. The choice of lens is local state, but it is tied to the node and to the wish of another
 * screen and starts over when either changes.
 */
import { useState } from 'react';
import { actionKindOf, shortActionLabel } from '../../../poker/actionCodes';
import type { SolveSide, SolveViewerNode } from '../../../poker/solverNode';
import type { SolveViewer } from '../../../study/solves';
import { classes } from '../../look';
import { chooseByArrows } from '../../pieces/chooseByArrows';
import type { EvidenceHighlight } from '../../solves/evidence';
import { mixBackground } from '../actionMix';
import { ARRIVAL_COLOR } from '../ranges/ComboGrid';
import { ARRIVAL, arrivalReach, findResponse, responsesOf } from './arrivalReach';
import { ColorKey } from './ColorKey';
import { reachFill } from './cellFill';
import { PanelHeading } from './PanelHeading';
import { type StudyCell, StudyGrid } from './StudyGrid';

type ArrivalReachPanelProps = {
  node: SolveViewerNode;
  viewer: SolveViewer;
  highlight: EvidenceHighlight | null;
  /** An action code that another screen asks about. */
  villainLens: string | null;
  heroSide: SolveSide | null;
  /** The player's own hand, which stands here while somebody else decides. */
  ownClass: string | null;
  /**
   * True if left out. It is handed on to `reachFill`, which works out the height of the bars.
   */
  fillsByReach?: boolean;
};

/** What the player who doesn't act still holds, or how he would answer an action. */
export function ArrivalReachPanel(props: ArrivalReachPanelProps) {
  const { node, viewer, highlight, villainLens, heroSide, ownClass, fillsByReach = true } = props;
  // The lens has to be settled before the view is built, since the view's coloring and active
  // response depend on it.
  const [lens, setLens] = useLens(node, viewer, villainLens);
  const view = arrivalReach({ node, viewer, highlight, lens, heroSide });
  const { responses, active, evidenceNode, coloring, reaches, largest, lit, hatched } = view;
  const codes = responses.map(({ id }) => id);

  // Reach decides whether a cell is empty and has a bar, while the marks are judged apart from it:
  // a hand can be hatched though its reach is 0. Dimming starts only once some hand is lit, and
  // spares the hatched ones. The player's own hand is marked only if the side shown is his.
  const cellOf = (hand: string): StudyCell => {
    const reach = reaches.get(hand) ?? 0;
    const mix = view.mixOf(hand);
    // A mix exists only together with a coloring, which the assertion relies on. Without one the
    // bar has the plain arrival color.
    const background = mix ? mixBackground(coloring!.menu, mix) : ARRIVAL_COLOR;
    return {
      label: `${hand}: ${view.subtitleOf(hand)}`,
      isEmpty: reach <= 0,
      isInert: reach <= 0,
      isLit: lit.has(hand),
      isOwn: view.side === heroSide && hand === ownClass,
      stripes: hatched.has(hand) ? view.color : null,
      isDimmed: lit.size > 0 && !lit.has(hand) && !hatched.has(hand),
      bar: reach > 0 ? { height: reachFill(reach, largest, fillsByReach), background } : null,
    };
  };

  return (
    <section aria-label="Arrival reach">
      <PanelHeading
        title={view.title}
        eyebrow={view.eyebrow}
        beside={
          responses.length > 0 &&
          !evidenceNode && (
            <div
              role="tablist"
              aria-label="Villain range lens"
              onKeyDown={chooseByArrows}
              className="flex overflow-x-auto rounded-control border border-line p-px [scrollbar-width:none]"
            >
              {[ARRIVAL, ...codes].map(code => {
                // ARRIVAL stands first among the tabs and is no response, so this is undefined for
                // it.
                const response = findResponse(responses, code);
                // Goes by the view's `active` and not by the stored lens, so the tab that looks
                // chosen matches what the grid shows. The arrival tab is chosen when no response
                // is active.
                const isChosen = response ? response === active : !active;
                // Only the chosen tab can be reached by Tab; the others have a `tabIndex` of -1
                // and are left to the arrow keys, handled on the tab list.
                return (
                  <button
                    key={code}
                    type="button"
                    role="tab"
                    aria-selected={isChosen}
                    tabIndex={isChosen ? 0 : -1}
                    title={response?.label}
                    onClick={() => setLens(code)}
                    className={classes(
                      'h-7 shrink-0 rounded-lg px-2 text-[12px] transition',
                      isChosen ? 'bg-white/10 text-text' : 'text-text-2 hover:text-text',
                    )}
                  >
                    {response ? shortActionLabel(code, codes.indexOf(code), codes) : 'Arrival'}
                  </button>
                );
              })}
            </div>
          )
        }
      >
        <fieldset aria-label="Response color legend">
          {hatched.size > 0 ? (
            <span className="rounded-full bg-white/8 px-2.5 py-1 text-[12px] leading-4">
              hatched = {view.claim}, filtered away by his line
            </span>
          ) : (
            coloring && (
              <ColorKey
                label="Responses"
                menu={coloring.menu}
                isFolded={code => ['raise', 'all-in'].includes(actionKindOf(code))}
              />
            )
          )}
        </fieldset>
      </PanelHeading>
      <StudyGrid
        label="Arrival reach by starting hand"
        cellOf={cellOf}
        cardOf={hand =>
          (reaches.get(hand) ?? 0) > 0
            ? {
                handClass: hand,
                combos: view.combosOf(hand),
                board: view.board,
                menu: coloring?.menu,
                mix: view.mixOf(hand),
                subtitle: view.subtitleOf(hand),
              }
            : null
        }
      />
    </section>
  );
}

/** The player's choice holds until the node or the wish of another screen changes. */
function useLens(node: SolveViewerNode, viewer: SolveViewer, villainLens: string | null) {
  // A wish for an action that has no response at this node falls back to ARRIVAL.
  const wishFor = () => findResponse(responsesOf(node, viewer, null), villainLens)?.id ?? ARRIVAL;
  // The lens is kept together with the node and the wish it was chosen under, so a later render
  // can tell whether it still holds.
  const [state, setState] = useState(() => ({ nodeIndex: node.node_index, villainLens, lens: wishFor() }));
  const isNewWish = state.villainLens !== villainLens;
  if (!isNewWish && state.nodeIndex === node.node_index) {
    return [state.lens, (lens: string) => setState({ ...state, lens })] as const;
  }
  // A new wish is followed at once. If only the node has changed, the lens goes back to ARRIVAL,
  // even while the old wish still stands: a wish for one action isn't carried along from node to
  // node.
  const next = { nodeIndex: node.node_index, villainLens, lens: isNewWish ? wishFor() : ARRIVAL };
  // React allows a component to set its own state while rendering and then renders it again before
  // its children. The test above holds on that second run, which is what ends the loop; an effect
  // would let the old lens be painted first.
  setState(next); // before anything of the old one is drawn
  // Spreads `next` and not `state`, since `state` still has the old node and wish in this render,
  // and a choice stored with them would be dropped at once.
  return [next.lens, (lens: string) => setState({ ...next, lens })] as const;
}
