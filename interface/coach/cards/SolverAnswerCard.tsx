/*
 * Shows the solver's answer as a sentence about the best action and a table with a row for each
 * action. solverAnswerView does the choosing and formatting, so the markup places finished
 * strings. The footer says what the last two columns mean: how often the solver plays an action,
 * and its EV.
 */
import type { StudyAnswer } from '../../../study/studyAnswer';
import { classes } from '../../look';
import { solverAnswerView } from './solverAnswer.view';

/** Answers the decision with which the player ended his hand: "he jams, should I call?" */
export function SolverAnswerCard({ answer }: { answer: StudyAnswer | null | undefined }) {
  // The view is null for a missing answer, an unanswered one and one without actions, so the card
  // can be placed before there is anything to show. A row's width is a CSS percentage: a frequency
  // of 0.37 fills 37% of the track. The accent colour follows the best action, which need not have
  // the longest bar.
  const view = solverAnswerView(answer);
  if (!view) return null;
  return (
    <section aria-label="The solver's answer" className="rounded-xl border border-line bg-card p-4">
      <h3 className="type-caption text-text-2">Your question</h3>
      <p className="type-small">{view.question}</p>
      <p className="mt-2">
        <strong className="font-semibold text-accent">{view.best}</strong> {view.lead}
      </p>
      <table className="type-small mt-3 w-full border-separate border-spacing-y-1">
        <tbody>
          {view.rows.map(({ id, words, isBest, width, frequency, ev }) => (
            <tr key={id} className={isBest ? 'font-medium' : 'text-text-2'}>
              <td className="whitespace-nowrap pr-3">{words}</td>
              <td className="w-full">
                <div className="h-1.5 overflow-hidden rounded-full bg-white/8">
                  <div
                    className={classes('h-full rounded-full', isBest ? 'bg-accent' : 'bg-white/40')}
                    style={{ width }}
                  />
                </div>
              </td>
              <td className="pl-3 text-right">{frequency}</td>
              <td className="whitespace-nowrap pl-3 text-right">{ev}</td>
            </tr>
          ))}
        </tbody>
        <tfoot className="text-[11px] text-text-2">
          <tr>
            <td colSpan={3} className="text-right">
              Solver mix
            </td>
            <td className="whitespace-nowrap pl-3 text-right">{view.evCaption}</td>
          </tr>
        </tfoot>
      </table>
      {view.note && <p className="type-small mt-2 text-text-2">{view.note}</p>}
    </section>
  );
}
