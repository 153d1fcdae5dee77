import { classes } from '../../look/classes';
import { STUDY_FACE, SuitIcon, studyInk } from './StudyCard';
import { comboFaces } from './studyCard.view';

/** Two hole cards in a line of text, such as "AhKd". */
export const ComboChip = ({ combo, dim = false }: { combo: string; dim?: boolean }) => (
  <span
    className={classes(
      'inline-flex h-[22px] items-center gap-1 rounded-[5px] px-1.5 font-semibold text-[13px] leading-none',
      dim && 'opacity-40',
    )}
    style={{ background: STUDY_FACE, boxShadow: '0 1px 2px rgb(0 0 0 / 0.35)' }}
  >
    {comboFaces(combo).map(({ rank, suit, red }) => (
      <span key={rank + suit} className="inline-flex items-center gap-px" style={{ color: studyInk(red) }}>
        {rank}
        <SuitIcon suit={suit} size={11} className="" />
      </span>
    ))}
  </span>
);
