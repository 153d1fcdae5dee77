/*
 * Shows a dialog over the study view for choosing the card that follows an action closing the
 * street. The header tells the board, the line so far and the two positions. Below it stands
 * either a closing note, when five cards are out, or the atlas of card families with the matrix of
 * cards. The atlas holds the only state, the family under the pointer, and passes it to the matrix
 * to fade the rest. A chosen card closes the dialog and goes to the caller as a runout request.
 */
import { X } from 'lucide-react';
import { useState } from 'react';
import { formatActionCode } from '../../../poker/actionCodes';
import type { Card } from '../../../poker/cards';
import { STREET_WORDS, streetOfBoard } from '../../../study/solves';
import { IconButton } from '../../pieces/IconButton';
import { Modal } from '../../pieces/Modal';
import { boardMismatchReason, type RunoutRequest, type RunoutSource, runoutRequest } from '../../solves/runoutRequest';
import { StudyCard } from '../../table';
import { CardMatrix } from './CardMatrix';
import { nextCardFamilies } from './cardFamilies';

type NextCardChooserProps = {
  source: RunoutSource;
  /** The action that closes the street. */
  action: string;
  /**
   * Marks a card in the matrix and changes its hint, no more. Solved and unsolved cards send the
   * same kind of request, so the caller has to tell them apart.
   */
  isSolved: (card: Card) => boolean;
  onClose: () => void;
  onChoose: (request: RunoutRequest) => void;
};

/** Which card comes next? Its street is solved for it, or opened when it is solved already. */
export function NextCardChooser(props: NextCardChooserProps) {
  const { source, action, onClose } = props;
  const { viewer, node } = source;
  // The word 'next' stands in for the card that isn't known yet: a flop of three cards is looked
  // up as a board of four, which names the street to come and not the one that ends.
  const street = STREET_WORDS[streetOfBoard([...node.board, 'next'])];
  // With five cards out there is no card left to choose, so the atlas and the dashed place for the
  // next card are both left out.
  const isRiver = node.board.length === 5;

  return (
    <Modal isOpen onClose={onClose} className="items-center justify-center bg-black/60 p-4 backdrop-blur-sm">
      <div
        role="dialog"
        aria-modal
        aria-label={`Choose the next card after ${formatActionCode(action)}`}
        className="relative max-h-full w-full max-w-3xl overflow-y-auto rounded-card border border-line-strong bg-raised p-6 shadow-raised"
      >
        <header className="mb-6 flex items-center gap-4 pr-10">
          <span className="flex shrink-0 gap-1">
            {viewer.board.map(card => (
              <StudyCard key={card} card={card} />
            ))}
            {!isRiver && (
              <span className="grid h-[53px] w-[38px] place-items-center rounded-[5px] border border-text-3 border-dashed text-text-2">
                ?
              </span>
            )}
          </span>
          <div className="min-w-0">
            <p className="type-small text-text-2">
              {street} after {[...node.history, action].map(formatActionCode).join(' · ')}
            </p>
            <h2 className="type-title uppercase">
              {viewer.positions.oop} vs {viewer.positions.ip}
            </h2>
          </div>
          <IconButton icon={X} label="Close turn selector" onClick={onClose} className="absolute top-4 right-4" />
        </header>
        {isRiver ? <RiverEnd /> : <Atlas {...props} street={street} />}
      </div>
    </Modal>
  );
}

const RiverEnd = () => (
  <>
    <h3 className="font-semibold">The river strategy is complete.</h3>
    <p className="type-small text-text-2">
      Use the street path above to return to the turn or flop and explore another branch.
    </p>
  </>
);

/** Every card that can come, by what it changes. */
function Atlas({ source, action, isSolved, onClose, onChoose, street }: NextCardChooserProps & { street: string }) {
  const { root, viewer, node } = source;
  // Null while no family is pointed at, and then the matrix fades nothing.
  const [pointedFamily, setPointedFamily] = useState<string | null>(null);
  const families = nextCardFamilies(node.board);
  // Only whether there is a reason matters here, its text isn't shown. The families stay readable,
  // but the whole matrix is disabled, so no request can be made from a board that doesn't match.
  const isForeign = boardMismatchReason(root, viewer, node) !== null;
  return (
    <>
      <h3 className="font-semibold">{street} atlas</h3>
      <p className="type-small mb-3 text-text-2">
        {isForeign
          ? 'This street transition belongs to a different solved board. Return to the source action and reopen it.'
          : 'Pick a card to solve it'}
      </p>
      <ul aria-label="Card families" className="mb-4 flex flex-wrap gap-2">
        {families.map(({ id, label, detail, color, cards }) => (
          <li
            key={id}
            title={detail}
            onPointerEnter={() => setPointedFamily(id)}
            onPointerLeave={() => setPointedFamily(null)}
            className="flex items-center gap-2 rounded-full bg-white/5 px-3 py-1 text-[12px] leading-5"
          >
            <span className="size-2 rounded-full" style={{ background: color }} aria-hidden />
            {label}
            <span className="text-text-2">{cards.length}</span>
          </li>
        ))}
      </ul>
      <CardMatrix
        label={`${street.toLowerCase()} card matrix`}
        families={families}
        pointedFamily={pointedFamily}
        isSolved={isSolved}
        isDisabled={isForeign}
        onChoose={card => {
          // Closing comes before choosing, so if both handlers set the same state of the caller,
          // what onChoose sets is what remains.
          onClose();
          onChoose(runoutRequest(source, action, card));
        }}
      />
    </>
  );
}
