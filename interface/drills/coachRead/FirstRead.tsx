/*
 * Shows the page of a player who has no read yet, in one of two states set by eligible. While
 * locked it shows his progress and a button back to the drills; once unlocked the same layout
 * offers to generate the read. Generating itself belongs to the parent, which passes in the busy
 * flag, the failure and the callback.
 */
import { ScrollText, Sparkles } from 'lucide-react';
import { motion } from 'motion/react';
import { useNavigate } from 'react-router';
import type { CoachReadReport } from '../../../bridge/service';
import { CoachMascot } from '../../coach';
import { appear } from '../../look';
import { Button } from '../../pieces';
import { ProgressBar } from '../../pieces/ProgressBar';
import { GenerateButton } from './GenerateButton';

type FirstReadProps = {
  /**
   * Tied to the report's own type, so a change to the service's unlock state shows up here when
   * types are checked.
   */
  unlock: CoachReadReport['unlockState'];
  failure: string | null;
  isGenerating: boolean;
  onGenerate: () => void;
};

/** How far it is to the first read, and then the button that has it written. */
export function FirstRead({ unlock, failure, isGenerating, onGenerate }: FirstReadProps) {
  // Needed while the read is locked: the button then leads to the drills, because generating isn't
  // offered yet.
  const navigate = useNavigate();
  // Taken as the service reports it and not worked out from the counts, so two full bars alone
  // don't bring up the generate button. The message shows just while locked, a failure in either
  // state.
  const { eligible, message } = unlock;
  return (
    <motion.section {...appear} className="mx-auto flex max-w-[420px] flex-col items-center py-8 text-center low:py-2">
      {eligible ? (
        <CoachMascot size={56} variant="compact" tone="dark" />
      ) : (
        <span className="grid size-14 place-items-center rounded-card border border-line-strong bg-card text-text-2">
          <ScrollText size={20} strokeWidth={1.75} aria-hidden />
        </span>
      )}
      <h1 className="type-title mt-5">{eligible ? 'Your first coach read is ready' : 'Your first coach read'}</h1>
      <p className="mt-1 text-text-2">
        {eligible
          ? 'A focused report on what’s working, what’s leaking, and where to drill next.'
          : 'A focused read on your strengths, leaks, and where to drill next.'}
      </p>
      <div className="mt-8 w-full space-y-4 low:mt-5">
        <Progress label="Spots played" current={unlock.spotsCurrent} needed={unlock.spotsNeeded} />
        <Progress label="Concepts touched" current={unlock.conceptsCurrent} needed={unlock.conceptsNeeded} />
      </div>
      {!eligible && message && <p className="type-small mt-5 text-text-2">{message}</p>}
      {failure && (
        <p role="alert" className="type-small mt-5 text-bad">
          {failure}
        </p>
      )}
      <div className="mt-8 low:mt-5">
        {eligible ? (
          <GenerateButton
            look="main"
            icon={Sparkles}
            isGenerating={isGenerating}
            label="Generate coach read"
            busyLabel="Reading your last 30 days…"
            onClick={onGenerate}
            className="h-11! px-6!"
          />
        ) : (
          <Button onClick={() => navigate('/drills')}>Continue drilling</Button>
        )}
      </div>
    </motion.section>
  );
}

/**
 * A target of 0 leaves the bar at 0 instead of dividing by zero; 30 of 40 gives 75. The counts
 * above the bar are shown as they come.
 */
const Progress = ({ label, current, needed }: { label: string; current: number; needed: number }) => (
  <div>
    <p className="type-small mb-1.5 flex justify-between">
      <span className="text-text-2">{label}</span>
      <span className="font-medium">
        {current} / {needed}
      </span>
    </p>
    <ProgressBar label={label} pct={needed > 0 ? (current / needed) * 100 : 0} />
  </div>
);
