/*
 * Shows the hand on the table beside the ways to pass on its link: copying it, a post on X, a text
 * for Discord and, where the browser has one, its own share sheet. `shareTexts` builds the strings
 * from the headline and the id, and the buttons only hand them to the clipboard, a new window or
 * the sheet. Both copying buttons use the same `useCopy`, so copying for Discord also turns the
 * first button to its copied state.
 */
import { Check, Copy, MessageCircle, Send, Share2 } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { Dialog } from '../../pieces/Dialog';
import { type HandAnalysisRecord, useReplayStore } from '../../replay';
import { PokerTable } from '../../table';
import { copyText } from './copyText';
import { shareTexts } from './shareTexts';

const COPIED_FOR_MS = 2000;

type ShareHandModalProps = {
  isOpen: boolean;
  onClose: () => void;
  analysis: Pick<HandAnalysisRecord, 'headline' | 'handScore'>;
  /** The id on the service. */
  handId?: string | null;
};

/** Passes on a link to the hand on the table. Only where there is a public site: whoever opens this asks `outside` first. */
export const ShareHandModal = ({ isOpen, onClose, ...hand }: ShareHandModalProps) => (
  <Dialog isOpen={isOpen} onClose={onClose} title="Share Hand" className="max-w-4xl">
    <SharedHand {...hand} />
  </Dialog>
);

function SharedHand({ analysis, handId }: Pick<ShareHandModalProps, 'analysis' | 'handId'>) {
  const { link, title, postUrl, discord, sheet } = shareTexts(analysis, handId);
  const [isCopied, copy] = useCopy();
  const replay = useReplayStore();
  // Runs when the content mounts and not on each render, so a step that the replay takes
  // afterwards isn't undone.
  useEffect(() => replay.getState().setCurrentActionIndex(-1), [replay]);

  async function openSheet() {
    try {
      await navigator.share(sheet);
    } catch (error) {
      // Closing the sheet without sharing rejects with an AbortError. That is an ordinary choice
      // of the player, so only other failures are logged.
      if ((error as Error).name !== 'AbortError') console.error('Share failed:', error);
    }
  }

  return (
    <div className="grid gap-6 md:grid-cols-[1fr_260px]">
      <div className="min-w-0">
        <PokerTable showControls={false} widePlayerPositions />
        <div className="mt-3 flex items-center gap-3">
          {(analysis.handScore ?? 0) > 0 && <ScoreSquare score={analysis.handScore!} />}
          <p className="line-clamp-2 font-medium">{title}</p>
        </div>
      </div>
      <div className="flex flex-col gap-3">
        <Button look="main" icon={isCopied ? Check : Copy} onClick={() => copy(link, 'Failed to copy:')} data-first>
          {isCopied ? 'Copied!' : 'Copy Link'}
        </Button>
        <div className="flex gap-2 [&>*]:flex-1 [&>*]:px-2!">
          <Button icon={Send} onClick={() => window.open(postUrl, '_blank')}>
            X
          </Button>
          <Button icon={MessageCircle} onClick={() => copy(discord, 'Discord copy failed:')}>
            Discord
          </Button>
          {'share' in navigator && (
            <Button icon={Share2} onClick={openSheet}>
              More
            </Button>
          )}
        </div>
        <p className="type-small select-all break-all rounded-control border border-line bg-card px-3 py-2 text-text-2">
          {link}
        </p>
        <p className="type-small text-text-2">Anyone with the link can view this hand analysis</p>
      </div>
    </div>
  );
}

/**
 * Needs a score of 0 or more: below that `find` gives undefined and reading `ground` would throw.
 * The caller draws it only for scores above 0. A score of 79 fails the bound of 80 and takes the
 * ground that starts at 60.
 */
const ScoreSquare = ({ score }: { score: number }) => (
  <span
    className={classes(
      'grid size-11 shrink-0 place-items-center rounded-xl bg-linear-to-br font-bold text-[17px] text-on-accent',
      SCORE_GROUNDS.find(({ from }) => score >= from)!.ground,
    )}
  >
    {score}
  </span>
);
/**
 * Must stay ordered from high to low, because `find` takes the first bound that the score reaches.
 * With 0 in front, every score would get the lowest ground.
 */
const SCORE_GROUNDS = [
  { from: 80, ground: 'from-good to-[#2fae63]' },
  { from: 60, ground: 'from-accent to-[#5b9dff]' },
  { from: 40, ground: 'from-caution to-accent' },
  { from: 0, ground: 'from-bad to-bad' },
];

/** Whether something was copied a moment ago, and what copies. */
function useCopy() {
  const [isCopied, setCopied] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // The cleanup reads the ref when it runs, not when the effect starts, so it clears the timer
  // that was started last.
  useEffect(() => () => clearTimeout(timer.current), []);
  async function copy(text: string, failure: string) {
    try {
      await copyText(text);
      // Reached only once `copyText` has succeeded. When it throws, the failure is logged and the
      // button doesn't claim a copy.
      setCopied(true);
      timer.current = setTimeout(() => setCopied(false), COPIED_FOR_MS);
    } catch (error) {
      console.error(failure, error);
    }
  }
  // Without `as const` this would be an array whose items are either a boolean or a function, and
  // callers couldn't call the second one.
  return [isCopied, copy] as const;
}
