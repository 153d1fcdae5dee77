/*
 * Spreads nine pairs of links, one to a solver term and one to the glossary, over three rows and
 * three columns of the window.
 */
import { CoachMarkdown } from '../../../interface/widgets';
import { useSolvedDecision } from '../examples/solvedDecision';

export const room = 'window';

/**
 * One row for each class. They also serve as keys, so no two may be equal.
 */
const CORNERS = ['items-start', 'items-center', 'items-end'];

/** Words at every edge of the window, whose cards must find room. */
export function Scene() {
  const snapshot = useSolvedDecision();
  return (
    <div className="flex h-full flex-col justify-between">
      {CORNERS.map(corner => (
        <div key={corner} className="flex justify-between">
          {['equity', 'blocker', 'range'].map(type => (
            <div key={type}>
              <CoachMarkdown
                currentSnapshot={snapshot}
              >{`[${type}](solver://${type}) [odds](glossary://pot-odds)`}</CoachMarkdown>
            </div>
          ))}
        </div>
      ))}
    </div>
  );
}
