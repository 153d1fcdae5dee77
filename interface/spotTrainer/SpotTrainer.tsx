/*
 * Puts the whole drill screen together around one trainer, whose store feeds the header, story,
 * table, answer buttons and analysis. The wishes start it, and its `replay` is passed down through
 * `ReplayScope` to what plays the hand. From 1024 px on there are three columns, and the analysis
 * lies over the last of them; below that the side columns go and the analysis comes as a sheet. A
 * failure takes over the screen only while there is no spot to show.
 */
import { PanelRightOpen } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { useStore } from 'zustand';
import { COMMANDS } from '../../bridge/commands';
import { useCommands } from '../commands/useCommands';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { SpotStory, SpotSummaryBar, SpotSummaryCard } from '../drillSpots';
import { classes } from '../look';
import { useMediaQuery } from '../look/useMediaQuery';
import { Button } from '../pieces';
import { ReplayScope } from '../replay';
import { PokerTable } from '../table';
import { SeatStyleOverride } from '../table/appearance/TableThemeProvider';
import { AnswerArea } from './AnswerArea';
import { ReplaySwitches } from './ReplaySwitches';
import { RevealPanel } from './RevealPanel';
import { RevealSheet } from './RevealSheet';
import { SpotActionHistory } from './SpotActionHistory';
import { SpotTrainerHeader } from './SpotTrainerHeader';
import { TrainerFailure } from './TrainerFailure';
import { canAnswer, createTrainer, type Trainer } from './trainer';
import type { DrillWishes } from './trainerSession';
import './trainer.css';

/** One decision after the other. Story, table and buttons each keep their place, whatever happens in them. */
export function SpotTrainer({ wishes }: { wishes: DrillWishes }) {
  // `createTrainer` is passed, not called: React runs it for the first render and keeps the
  // result, so chat, replay and score outlive later renders.
  const [trainer] = useState(createTrainer);
  // The page builds a new `wishes` object on each render. Comparing its text lets the effect below
  // run again only when a wish has really changed; with the object itself as dependency it would
  // start over on each render of the page.
  const wished = JSON.stringify(wishes);
  // Whatever `start` returns goes to React as the effect's cleanup, which runs before a start with
  // other wishes and on unmount.
  useEffect(() => trainer.start(JSON.parse(wished)), [trainer, wished]);

  const { spot, answer, failure, session } = useStore(trainer.store);
  const isNarrow = useMediaQuery('(max-width: 1023px)');
  // Holds the id of the spot whose panel was folded, not a plain yes or no. Folding spot A thus
  // says nothing about spot B, whose panel opens by itself without any reset.
  const [foldedSpot, setFoldedSpot] = useState<string | null>(null);
  const isPanelOpen = answer !== null && !isNarrow && foldedSpot !== spot?._id;
  const foldPanel = () => setFoldedSpot(spot?._id ?? null);

  const navigate = useNavigate();
  const leave = () => navigate('/drills');
  useGlobalShortcuts();
  // The leave command goes one step at a time: with the panel open it folds it, and the next time
  // it goes back to the drills. In a narrow window `isPanelOpen` is false, so it leaves at once,
  // as the header's arrow does at any width.
  useCommands(COMMANDS.spotTrainer, {
    next: trainer.next,
    replay: trainer.replayAgain,
    leave: isPanelOpen ? foldPanel : leave,
  });

  // One name for the header. "cbet-ip,double-barrel" has a comma and so becomes "random",
  // "cbet-ip" alone stays as it is, and with neither wish given it is "random" too. A single
  // `concept` goes before both.
  const concept = wishes.concept ?? (wishes.concepts?.includes(',') ? 'random' : wishes.concepts) ?? 'random';
  return (
    <ReplayScope replay={trainer.replay}>
      <div className="flex h-full flex-col bg-ground">
        <SpotTrainerHeader concept={concept} session={session} spot={spot} onBack={leave} />
        {failure && !spot ? (
          <TrainerFailure failure={failure} wishes={wishes} onRetry={trainer.retry} />
        ) : (
          // biome-ignore lint/a11y/noStaticElementInteractions: a press on its buttons takes no focus, so that Space still leads on
          <div
            className={classes('relative grid min-h-0 flex-1 overflow-hidden', !isNarrow && COLUMNS)}
            onMouseDown={event => (event.target as Element).closest('button') && event.preventDefault()}
          >
            {!isNarrow && (
              <aside className="flex flex-col overflow-y-auto p-4 xl:p-6">
                <SpotSummaryCard key={spot?._id} spot={spot} />
                <ReplaySwitches trainer={trainer} />
              </aside>
            )}
            {/* In a narrow window the analysis covers all of it. */}
            <main
              inert={answer !== null && isNarrow}
              className="flex min-h-0 min-w-0 flex-col gap-3 px-4 py-4 lg:max-xl:px-2 low:gap-2 low:py-2"
            >
              <Story trainer={trainer} />
              <Table trainer={trainer} isNarrow={isNarrow} />
              <AnswerArea trainer={trainer} />
              {isNarrow && (
                <footer className="flex h-8 items-center gap-4">
                  <ReplaySwitches trainer={trainer} isNarrow />
                  <SpotSummaryBar spot={spot} className="min-w-0 flex-1" />
                </footer>
              )}
            </main>
            {!isNarrow && (
              <aside className="flex max-w-[380px] flex-col gap-6 overflow-y-auto p-4 xl:p-6">
                <SpotActionHistory trainer={trainer} />
                {answer && !isPanelOpen && (
                  <Button icon={PanelRightOpen} onClick={() => setFoldedSpot(null)}>
                    Show analysis
                  </Button>
                )}
              </aside>
            )}
            {isPanelOpen && <RevealPanel key={spot?._id} trainer={trainer} onFold={foldPanel} />}
            {answer && isNarrow && <RevealSheet key={spot?._id} trainer={trainer} />}
          </div>
        )}
      </div>
    </ReplayScope>
  );
}

/** The last column is as wide as the analysis that comes to lie over it, which so covers nothing else. */
const COLUMNS = 'grid-cols-[200px_minmax(0,1fr)_400px] xl:grid-cols-[240px_minmax(0,1fr)_460px]';

/** The spot's story, which would give away what is still being played on the table: it comes when the player can answer. */
function Story({ trainer }: { trainer: Trainer }) {
  // The frame has a fixed height and is drawn even when empty, so the table below doesn't move
  // when the story appears. The answer is asked for besides `canAnswer`, which keeps the story in
  // place after the player has decided.
  const state = useStore(trainer.store);
  return (
    <div className="flex h-24 shrink-0 items-center justify-center low:h-20 max-lg:low:h-[60px]">
      {(state.answer || canAnswer(state)) && (
        <SpotStory
          spot={state.spot}
          animate={state.isAnimated}
          className="max-w-[720px] low:text-[13px] low:leading-5"
        />
      )}
    </div>
  );
}

/**
 * Draws the replayed hand without the table's own controls and marks the player's seat while an
 * answer is awaited.
 */
function Table({ trainer, isNarrow }: { trainer: Trainer; isNarrow: boolean }) {
  const state = useStore(trainer.store);
  // The index is -1 both before a hand is loaded and when no player in it is the hero.
  const hero = useStore(trainer.replay, ({ hand }) => hand?.playerChips?.findIndex(({ hero }) => hero) ?? -1);
  const table = (
    <PokerTable
      showControls={false}
      fitsHeight
      forceHorizontal
      showDecisionBadge={canAnswer(state)}
      decisionPlayerIndex={hero}
      playerScale={isNarrow ? 'compact' : 'large'}
    />
  );
  // The key gives each spot a new element, so the table is mounted afresh and its entrance
  // animation plays again.
  return (
    <div key={state.spot?._id} className="min-h-0 flex-1 animate-[arrive_0.2s_backwards]">
      {isNarrow ? <SeatStyleOverride playerStackStyle="review">{table}</SeatStyleOverride> : table}
    </div>
  );
}
