/*
 * Shows the onboarding step in which the player picks the coach's language. The choice is held by
 * the parent: a click reports an id, and the new `language` that comes back moves the check mark.
 * The list behaves as one radio group, with arrow keys handled on the container and a single tab
 * stop on the chosen entry. `hasOwnService` changes the explanation but not the list.
 */
import { Check } from 'lucide-react';
import { COACH_REPLY_LANGUAGES } from '../coach/coachReplyLanguages';
import { classes } from '../look/classes';
import { chooseByArrows } from '../pieces/chooseByArrows';
import { hasOwnService } from '../service/outside';
import { StepButtons } from './StepButtons';
import { StepHeading } from './StepHeading';

type CoachLanguageStepProps = {
  /**
   * Has to be an id from `COACH_REPLY_LANGUAGES`. With another value no entry is checked and none
   * can be reached by Tab.
   */
  language: string;
  onChoose: (id: string) => void;
  onBack: () => void;
  onContinue: () => void;
};

export const CoachLanguageStep = ({ language, onChoose, onBack, onContinue }: CoachLanguageStepProps) => (
  <>
    <StepHeading mascotSize={52} overline="Coach language" title="How should Tovo talk to you?">
      {hasOwnService
        ? 'Analysis, drills, and coach notes are in English for now. Your choice is kept for later.'
        : 'Analysis, drills, and coach notes appear in your language. App chrome stays English for now.'}
    </StepHeading>
    <div
      role="radiogroup"
      aria-label="Coach language"
      onKeyDown={chooseByArrows}
      className="max-h-[300px] min-h-32 w-full max-w-sm overflow-y-auto rounded-card border border-line bg-card p-1"
    >
      {COACH_REPLY_LANGUAGES.map(({ id, label, native, recommended }) => {
        const isChosen = id === language;
        return (
          // biome-ignore lint/a11y/useSemanticElements: buttons, so that arrow keys choose as in every other group
          <button
            key={id}
            type="button"
            role="radio"
            aria-checked={isChosen}
            tabIndex={isChosen ? 0 : -1}
            ref={isChosen ? scrollIntoList : undefined}
            onClick={() => onChoose(id)}
            className={classes(
              'type-small flex w-full items-center gap-3 rounded-xl px-3 py-2 text-left transition',
              isChosen ? 'bg-white/8' : 'hover:bg-card-hover',
            )}
          >
            <span className="min-w-0 flex-1">
              <span className="flex items-center gap-2 font-medium">
                {label}
                {recommended && <span className="type-caption text-text-2">Default</span>}
              </span>
              <span className="block text-text-2">{native}</span>
            </span>
            {isChosen && <Check size={16} strokeWidth={2.5} className="text-accent" aria-hidden />}
          </button>
        );
      })}
    </div>
    <StepButtons other="Back" onOther={onBack} onClick={onContinue}>
      Continue
    </StepButtons>
  </>
);

/**
 * Kept outside the component so that it is the same function at each render; React then calls it
 * when the chosen button changes, not on every render. It gets null when a button loses the ref.
 * 'nearest' leaves the list still if the button is already in view.
 */
const scrollIntoList = (button: HTMLElement | null) => button?.scrollIntoView({ block: 'nearest' });
