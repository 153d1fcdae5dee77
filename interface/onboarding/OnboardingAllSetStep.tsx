/*
 * Closes the first run with a summary and one button. The component decides nothing about the
 * wording: it passes the results to allSetView and lays out the text, tiles and button label that
 * come back. The parts rise one after another from top to bottom, by delays from 0.6 to 1.2
 * seconds.
 */
import { Button } from '../pieces/Button';
import { StatTile } from '../pieces/StatTile';
import { allSetView } from './allSet.view';
import type { ImportResults } from './importRooms';
import { AllSetMark, Halo } from './marks';
import { StepTitle } from './StepHeading';

type OnboardingAllSetStepProps = {
  importResults: ImportResults | null;
  totalFilesFound: number;
  /** A folder will be watched from now on. */
  watching: boolean;
  onComplete: () => void;
};

export function OnboardingAllSetStep({ onComplete, ...found }: OnboardingAllSetStepProps) {
  // The rest of the props is just what allSetView takes. A null failed drops the brackets along
  // with their content, and an empty tile list drops the grid with its margin.
  const { text, failed, tiles, action } = allSetView(found);
  return (
    <div className="flex w-full flex-col items-center text-center">
      <Halo size={148}>
        <AllSetMark />
      </Halo>
      <div className="mt-6 animate-ov-rise" style={{ animationDelay: '0.6s' }}>
        <StepTitle title="You're all set" />
      </div>
      <p className="mt-2 max-w-md animate-ov-rise text-balance text-text-2" style={{ animationDelay: '0.85s' }}>
        {text}
        {failed && (
          <>
            {' '}
            (<span className="text-bad">{failed}</span>)
          </>
        )}
      </p>
      {tiles.length > 0 && (
        <div className="mt-8 grid w-full max-w-sm animate-ov-rise grid-cols-2 gap-4" style={{ animationDelay: '1s' }}>
          {tiles.map(tile => (
            <StatTile key={tile.label} {...tile} />
          ))}
        </div>
      )}
      <div className="mt-8 animate-ov-rise" style={{ animationDelay: '1.2s' }}>
        <Button look="main" className="h-11! px-6!" onClick={onComplete}>
          {action}
        </Button>
      </div>
    </div>
  );
}
