/*
 * Shows the arc without a score, at both ends and between. Only null becomes a dash, since `??`
 * lets 0 through.
 */
import { ScoreArc } from '../../../interface/pieces/ScoreArc';

export const Scene = () => (
  <div className="flex items-center gap-4">
    {[null, 0, 4, 50, 100].map(score => (
      <ScoreArc key={score} score={score} size={40} stroke={3} className="text-accent">
        <span className="type-small text-text">{score ?? '–'}</span>
      </ScoreArc>
    ))}
    <ScoreArc score={72} size={84} stroke={5} drawsIn className="text-good" />
  </div>
);
