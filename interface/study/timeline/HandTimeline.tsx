/*
 * Draws the hand as four streets with a dot for each decision, and seeks the replay to a decision
 * when its dot is clicked. The decisions and the current place come from useHandDecisions, and the
 * store is used only to send the seek. Colours compare a dot's place in the whole hand with the
 * current place, so they run on across the streets.
 */
import { classes } from '../../look';
import { useReplayStore } from '../../replay';
import { decisionSentence, useHandDecisions } from './handDecision';

const STREETS = [
  { key: 'preflop', name: 'Preflop' },
  { key: 'flop', name: 'Flop' },
  { key: 'turn', name: 'Turn' },
  { key: 'river', name: 'River' },
] as const;

/** One dot for each decision of the hand, to step to. `unsolved` has the places in the script that no solver data is for. */
export function HandTimeline({ unsolved }: { unsolved?: ReadonlySet<number> }) {
  const replay = useReplayStore();
  const { decisions, at } = useHandDecisions();
  // Where no decision stands at the current place, the last one keeps its street bright. Without
  // any decisions there is nothing to draw.
  const current = decisions[at] ?? decisions.at(-1);
  if (!current) return null;
  return (
    <nav
      aria-label="Hand timeline"
      className="flex min-w-0 shrink-0 items-center gap-x-5 overflow-x-auto [scrollbar-width:none] @max-[1000px]:gap-x-2 @max-[700px]:shrink"
    >
      {STREETS.map(({ key, name }) => {
        // All four streets are drawn, but one without decisions is dimmed and its title says it
        // was not reached.
        const played = decisions.filter(({ street }) => street === key);
        const brightness = current.street === key ? 'text-text' : played.length > 0 ? 'text-text-2' : 'text-text-3';
        return (
          <div key={key} className="flex items-center">
            <span
              className={classes('mr-1 text-[11px] uppercase tracking-wide', brightness)}
              title={played.length > 0 ? name : `${name} · not reached`}
            >
              <span className="@max-[1000px]:hidden">{name}</span>
              <span className="@min-[1000px]:hidden">{name[0]}</span>
            </span>
            {played.map(decision => {
              // filter() keeps the same objects, so indexOf finds the place in the whole hand, not
              // the one within the street.
              const place = decisions.indexOf(decision);
              // `unsolved` holds places in the script, so it is asked with decision.index and not
              // with `place`.
              const isUnsolved = unsolved?.has(decision.index);
              const label = `${name} · ${decisionSentence(decision)}${isUnsolved ? ' · no solver data' : ''}`;
              const color = place === at ? 'text-accent' : place < at ? 'text-text' : 'text-text-3';
              return (
                <button
                  key={decision.index}
                  type="button"
                  title={label}
                  aria-label={label}
                  aria-current={place === at ? 'step' : undefined}
                  onClick={() => place !== at && replay.getState().seekToDecision(decision.index)}
                  className={classes('grid h-8 w-5 place-items-center', color, isUnsolved && 'opacity-40')}
                >
                  <span
                    className={classes(
                      'rounded-full border-[1.5px] border-current transition',
                      place === at ? 'size-2.5' : 'size-2 hover:scale-125',
                      decision.hero && 'bg-current',
                    )}
                  />
                </button>
              );
            })}
          </div>
        );
      })}
    </nav>
  );
}
