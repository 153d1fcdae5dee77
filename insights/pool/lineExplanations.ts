import fourBetFlop from './data/lineExplanations/fourBetFlop.json';
import fourBetRiver from './data/lineExplanations/fourBetRiver.json';
import fourBetTurn from './data/lineExplanations/fourBetTurn.json';
import limpedFlop from './data/lineExplanations/limpedFlop.json';
import limpedRiver from './data/lineExplanations/limpedRiver.json';
import limpedTurn from './data/lineExplanations/limpedTurn.json';
import singleRaisedFlop from './data/lineExplanations/singleRaisedFlop.json';
import singleRaisedRiver from './data/lineExplanations/singleRaisedRiver.json';
import singleRaisedTurn from './data/lineExplanations/singleRaisedTurn.json';
import threeBetFlop from './data/lineExplanations/threeBetFlop.json';
import threeBetRiver from './data/lineExplanations/threeBetRiver.json';
import threeBetTurn from './data/lineExplanations/threeBetTurn.json';
import type { PoolRead } from './poolRead';

/** Why a line works. "==words==" in its texts stand out. */
export type LineExplanation = {
  name: string;
  context: string;
  /** A reason in each line, behind "- ". */
  why: string;
  /** What to do against kinds of players who differ from the others. */
  exploit: Record<string, string>;
  /** About those who don't. */
  field: string;
};

const LINE_EXPLANATIONS = new Map<string, LineExplanation>(
  [
    singleRaisedFlop,
    singleRaisedTurn,
    singleRaisedRiver,
    threeBetFlop,
    threeBetTurn,
    threeBetRiver,
    fourBetFlop,
    fourBetTurn,
    fourBetRiver,
    limpedFlop,
    limpedTurn,
    limpedRiver,
  ].flatMap(slots => Object.entries<LineExplanation>(slots)),
);

/** Found by what the hero does on each street, never by who bet. */
export const lineExplanationFor = ({ potType, playerLine, street, facing }: PoolRead) =>
  LINE_EXPLANATIONS.get([potType, playerLine, street, facing].join('|')) ?? null;

const HIGHLIGHT = /==([^=]+)==/g;

/** The text in pieces, those that stand out and those between them. */
export const highlightedRuns = (text: string) =>
  text
    .split(HIGHLIGHT)
    .map((run, place) => ({ text: run, isHighlighted: place % 2 === 1 }))
    .filter(run => run.text !== '');

export const stripHighlights = (text: string) => text.replace(HIGHLIGHT, '$1');

/** The points of a text: its lines behind a bullet, or its sentences when it has none. */
export function bulletsOf(text: string): string[] {
  const bullets = text.split('\n').flatMap(line => /^\s*[-•*]\s+(.*\S)/.exec(line)?.[1] ?? []);
  return bullets.length > 0 ? bullets : text.split(/(?<=[.!?])\s+/).filter(Boolean);
}
