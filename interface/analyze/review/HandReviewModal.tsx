/*
 * Holds the player's edits to a hand that has been read but not yet analysed. The panel shows and
 * changes them, and `correctionsOf` boils them down to corrections when the hand is confirmed or
 * read again. The header keeps showing the hand as it was read, since edits don't touch
 * `parsedData`.
 */
import { Sparkles } from 'lucide-react';
import { motion } from 'motion/react';
import { useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import type { HandCorrections, ParsedHandCheck } from '../../../bridge/service';
import { useCommands } from '../../commands/useCommands';
import { HandInfoHeader } from '../../handReview';
import { Button } from '../../pieces';
import { PokerTable, SimpleReplayControls } from '../../table';
import { correctionsOf, unedited } from './corrections';
import { HandCheckPanel } from './HandCheckPanel';

type HandReviewModalProps = {
  /**
   * A new object counts as a new reading and drops the edits, so the caller must pass the same one
   * until the hand has been read again.
   */
  parsedData: ParsedHandCheck;
  /**
   * Null means that there is nothing to correct.
   */
  onConfirm: (corrections: HandCorrections | null) => void;
  onCancel: () => void;
  /**
   * The corrections go along with the text because the edits held here are reset when the new
   * reading arrives.
   */
  onApplyCorrection: (text: string, corrections: HandCorrections | null) => void;
  /** The hand is being read again. */
  isReparsing: boolean;
};

/** Shows how a told hand was read, on the table around it and in facts, before it is analysed. */
export function HandReviewModal({
  parsedData,
  onConfirm,
  onCancel,
  onApplyCorrection,
  isReparsing,
}: HandReviewModalProps) {
  useCommands(COMMANDS.tableCover, { close: onCancel });
  const [edits, setEdits] = useState(() => unedited(parsedData));
  // The reading that `edits` belongs to.
  const [edited, setEdited] = useState(parsedData);
  // Setting state while rendering makes React start over with the new values before it renders the
  // children, so the panel never gets old edits with a new check. In an effect, one render would
  // mix them. The second pass finds both equal, which ends it.
  if (edited !== parsedData) {
    setEdited(parsedData);
    // Corrections that come back in `parsedData.parsedHand.corrections` are not lost by this, as
    // `correctionsOf` starts from them.
    setEdits(unedited(parsedData));
  }
  return (
    <motion.div
      initial={{ opacity: 0 }}
      animate={{ opacity: 1 }}
      transition={{ duration: 0.25 }}
      className="@container flex h-full flex-col"
    >
      <header className="flex shrink-0 flex-wrap items-center justify-between gap-x-4 gap-y-2 border-line border-b px-4 py-2">
        <Button look="quiet" onClick={onCancel}>
          Cancel
        </Button>
        <div className="@max-[44rem]:order-last @max-[44rem]:w-full">
          <HandInfoHeader selectedHand={parsedData.virtualHand} />
        </div>
        <Button
          look="main"
          icon={Sparkles}
          disabled={isReparsing}
          onClick={() => onConfirm(correctionsOf(parsedData, edits))}
        >
          Analyze hand
        </Button>
      </header>
      <div className="flex min-h-0 flex-1 @max-[44rem]:flex-col @max-[44rem]:overflow-y-auto">
        <div className="flex min-w-0 flex-1 flex-col px-4 @max-[44rem]:flex-none">
          <div className="mx-auto min-h-0 w-full max-w-[48rem] flex-1 @max-[44rem]:h-72 @max-[44rem]:flex-none">
            <PokerTable showControls={false} fitsHeight />
          </div>
          <SimpleReplayControls />
        </div>
        <div className="flex w-[360px] shrink-0 flex-col border-line border-l @max-[44rem]:w-full @max-[44rem]:border-t @max-[44rem]:border-l-0 min-[1500px]:w-[420px] min-[1800px]:w-[460px]">
          <HandCheckPanel
            check={parsedData}
            edits={edits}
            onEdit={changes => setEdits({ ...edits, ...changes })}
            onApplyCorrection={text => onApplyCorrection(text, correctionsOf(parsedData, edits))}
            isReparsing={isReparsing}
          />
        </div>
      </div>
    </motion.div>
  );
}
