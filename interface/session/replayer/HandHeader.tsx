/*
 * Draws the strip above a replayed hand: facts about the hand, the solve method dialog, the
 * buttons that the parent passes in, the tags and the workbench button. The facts come from the
 * hand in the replay store, the tags from the session's entries with the hand row behind them.
 * Whether the coach is open is held by the parent, so the button here just shows that state and
 * reports the click.
 */
import { PanelRight } from 'lucide-react';
import type { ReactNode } from 'react';
import type { HandRow } from '../../../bridge/rows';
import { HandTagList } from '../../handTags/HandTagList';
import { HandTagPicker } from '../../handTags/HandTagPicker';
import { readTagIds } from '../../handTags/handTags';
import { useAction } from '../../kit/action';
import { giveKeysToScreen } from '../../kit/keys';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { useReplay } from '../../replay/replayStore';
import { SolveMethodDialog } from '../../study/method/SolveMethodDialog';
import { HandInfoChips } from '../../table/history/HandInfoChips';
import { gameOf } from '../../table/history/handInfo.view';
import { saveTags, useHandEntries } from '../handEntries';

type HandHeaderProps = {
  hand: HandRow;
  hasCoach: boolean;
  onToggleCoach: () => void;
  /** What can be found out about the hand. */
  children: ReactNode;
};

/** What kind of hand it is, and what the player calls it. */
export function HandHeader({ hand, hasCoach, onToggleCoach, children }: HandHeaderProps) {
  // The store may hold no hand yet. The empty object then leaves both names undefined, and the
  // chips are skipped instead of the header failing.
  const { info, header } = useReplay(replay => replay.hand) ?? {};
  // Tags in the entries win over those of the row. The row steps in when there is no entry or its
  // tags are null or undefined, so a list emptied by the player does not bring the stored tags
  // back.
  const tagIds = readTagIds(useHandEntries(hand.id)?.tags ?? hand.tags);
  const changeTags = useAction('Failed to update tags', (ids: string[]) => saveTags(hand.id, ids), {
    message: 'Failed to save the tags',
  });

  return (
    // However many tags there are, the table keeps two thirds of the window.
    <header className="flex max-h-[21vh] min-h-12 shrink-0 flex-wrap items-center gap-x-4 gap-y-2 border-line border-b overflow-y-auto px-4 py-2 @max-[30rem]:gap-x-2 @max-[30rem]:pr-2">
      {info && <HandInfoChips inline handInfo={{ ...info, ...gameOf(header) }} />}
      <SolveMethodDialog />
      <div className="ml-auto flex flex-wrap items-center justify-end gap-2 @max-[30rem]:gap-0">
        {children}
        <HandTagList tags={tagIds} />
        <HandTagPicker selectedTags={tagIds} onTagsChange={changeTags} />
        <span className="h-4 w-px bg-line-strong @max-[30rem]:hidden" />
        <Button
          look="quiet"
          icon={PanelRight}
          aria-pressed={hasCoach}
          onMouseDown={giveKeysToScreen}
          onClick={onToggleCoach}
          className={classes('h-8! px-3! @max-[30rem]:gap-0! @max-[30rem]:px-2!', hasCoach && 'bg-white/8 text-text!')}
        >
          <span className="@max-[30rem]:sr-only">Workbench</span>
        </Button>
      </div>
    </header>
  );
}
