import { type MouseEvent, useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { useCommands } from '../../commands/useCommands';
import { classes } from '../../look';
import { type AnswerButton, type AnswerSituation, answerText, answerView, sizeText } from './answerButtons.view';
import { BetSizeSlider } from './BetSizeSlider';

type DrillActionButtonsProps = AnswerSituation & {
  /** Gets "Call", or "Bet 45" with the size in big blinds. */
  onSelect: (text: string, sizeBB: number | null) => void;
  disabled?: boolean;
  bbSizeChips?: number;
};

/**
 * With these the player answers a decision. The sizes stand above the buttons, whose place is kept where there are none. Tab reaches
 * the buttons first.
 */
export function DrillActionButtons({ onSelect, disabled = false, bbSizeChips, ...situation }: DrillActionButtonsProps) {
  const { buttons, sizes, proposedBB } = answerView(situation);
  const asked = JSON.stringify([buttons, sizes, proposedBB]);
  /** Holds until something else is asked. */
  const [chosen, setChosen] = useState<{ asked: string; sizeBB: number } | null>(null);
  const sizeBB = chosen?.asked === asked ? chosen.sizeBB : proposedBB;
  const answer = (button: AnswerButton) =>
    onSelect(answerText(button, sizeBB, bbSizeChips), button.hasSize ? sizeBB : null);

  const sized = buttons.find(({ hasSize }) => hasSize);
  useCommands(COMMANDS.drillAnswer, { answerWithSize: sized && !disabled ? () => answer(sized) : null });

  return (
    <div
      role="toolbar"
      aria-label="Your answer"
      className="flex flex-col-reverse items-center gap-3"
      onMouseDown={leaveKeysToScreen}
    >
      <div className="flex flex-wrap justify-center gap-2">
        {buttons.map(button => (
          <button
            key={button.id}
            type="button"
            disabled={disabled}
            onClick={() => answer(button)}
            className={classes(
              'h-11 min-w-28 rounded-control px-5 font-semibold text-[15px] transition active:scale-98 disabled:opacity-50',
              LOOKS[button.id],
            )}
          >
            {button.caption}
            {button.hasSize && ` ${sizeText(sizeBB)}`}
          </button>
        ))}
      </div>
      <div className="flex min-h-8 items-center max-sm:min-h-18">
        {sizes && <BetSizeSlider {...sizes} sizeBB={sizeBB} onChange={size => setChosen({ asked, sizeBB: size })} />}
      </div>
    </div>
  );
}

/** A press with the mouse takes no focus, so that Enter still answers afterwards. */
function leaveKeysToScreen(event: MouseEvent<HTMLElement>) {
  if ((event.target as Element).closest('label')) return; // the size is typed there
  event.preventDefault();
  if (event.currentTarget.contains(document.activeElement)) (document.activeElement as HTMLElement).blur();
}

const LIGHT = 'bg-text text-ground hover:bg-white';
const ACCENT = 'bg-accent text-on-accent hover:brightness-110';
const LOOKS: Record<AnswerButton['id'], string> = {
  fold: 'border border-line-strong bg-card text-text-2 hover:bg-card-hover hover:text-text',
  check: LIGHT,
  call: LIGHT,
  bet: ACCENT,
  raise: ACCENT,
  allin: ACCENT,
};
