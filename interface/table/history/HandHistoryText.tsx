/*
 * Reads the hand from the replay store and the unit of its amounts from the table theme, lets
 * handHistoryTextView turn both into strings, and lays those out as an article. The wording is all
 * settled in the view, so this component only drops empty facts and draws one section for each
 * heading.
 */
import { useReplay } from '../../replay/replayStore';
import { useTableTheme } from '../appearance/TableThemeProvider';
import { handHistoryTextView } from './handHistoryText.view';

/** The hand on the table as a text to read. */
export function HandHistoryText() {
  const hand = useReplay(replay => replay.hand);
  const { displayAsBB } = useTableTheme();
  // This return must stay below both hooks, since React needs them called in the same order
  // whether or not a hand is loaded.
  if (!hand) return null;
  const { title, facts, sections } = handHistoryTextView(hand, displayAsBB);
  return (
    <article className="mx-auto max-w-2xl select-text space-y-5 p-6">
      <header>
        <h2 className="type-title">{title}</h2>
        <p className="type-small flex flex-wrap gap-x-4 text-text-2">
          {facts.filter(Boolean).map(fact => (
            <span key={fact}>{fact}</span>
          ))}
        </p>
      </header>
      {sections.map(({ heading, lines }) => (
        <section key={heading}>
          <h3 className="type-caption mb-1 text-text-2">{heading}</h3>
          {lines.map((line, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the lines of a hand never change their order
            <p key={place} className="type-small">
              {line}
            </p>
          ))}
        </section>
      ))}
    </article>
  );
}
