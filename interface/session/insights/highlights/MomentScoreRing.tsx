import { ScoreArc } from '../../../pieces/ScoreArc';

/** A score from 0 to 100. */
export const MomentScoreRing = ({ score }: { score: number }) => (
  <span role="img" aria-label={`Score ${score}`} className="flex shrink-0">
    <ScoreArc score={score} size={26} stroke={2} radius={10} className="text-text-2">
      <span className="font-semibold text-[11px] text-text leading-none tracking-[-0.06em]">{score}</span>
    </ScoreArc>
  </span>
);
