import { sumOf } from '../../insights/findings/groupBy';
import { handClassPhrase } from '../../poker/handClassWords';
import type { LadderRung, LineFilterClass } from '../../readWorker/ranges/line/lineFilter';
import type { StudyStreet } from '../../study/solves';
import type { ActionNoun } from '../phrases/actions';
import { pluralClassWord } from '../phrases/handNames';
import { type Grade, gradeIndex } from '../phrases/scales';
import { actionNoun } from './villainLine';

/** One thing he did, and the classes of his hands that say something about it. */
export type LineRung = {
  id: string;
  street: StudyStreet;
  took: string;
  noun: ActionNoun;
  /** How much of his range did it. */
  actionMass: number;
  rangeGrade: Grade;
  /** Who does it clearly more often than his range, and who clearly less. */
  doers: RungItem[];
  wouldnt: RungItem[];
  /** He rarely takes this very size, though he often does such a thing. Then all classes are told. */
  isRare: boolean;
  all: RungItem[];
  /** How much it tells. */
  info: number;
};

export type RungItem = {
  key: string;
  word: string;
  isThreat: boolean;
  rung: LadderRung;
  grade: Grade;
  /** How much of it was there, and did it. */
  mass: number;
  tookMass: number;
};

/** What is so many grades apart from his range says something. */
const GRADE_GAP = 2;
const LEAST_KEPT = 0.01;

export const isThreatRole = ({ role }: Pick<LineFilterClass, 'role'>) => role === 'threat' || role === 'top';

export function lineRungs(classes: readonly LineFilterClass[]): LineRung[] {
  const rungs = new Map<string, LineRung>();
  for (const one of classes) {
    for (const [place, rung] of one.ladder.entries()) {
      const { took, actor_is_villain, mass_before, range_mass_before, node_id: id } = rung;
      if (!took || !actor_is_villain || mass_before <= 0 || range_mass_before <= 0) continue;
      const known = rungs.get(id) ?? {
        id,
        street: rung.street,
        took,
        noun: actionNoun(one.ladder, place),
        actionMass: range_mass_before * rung.range_kept,
        rangeGrade: gradeIndex(rung.range_kept),
        doers: [],
        wouldnt: [],
        isRare: gradeIndex(rung.range_kept) <= 1 && gradeIndex(rung.range_kind_kept) >= 2,
        all: [],
        info: 0,
      };
      rungs.set(id, known);
      const word = rungWord(one, rung);
      if (word) addItem(known, itemOf(one, rung, word));
    }
  }
  return [...rungs.values()].filter(({ doers, wouldnt, all }) => doers.length + wouldnt.length + all.length > 0);
}

function addItem(to: LineRung, item: RungItem) {
  const { grade, mass, rung } = item;
  const gap = grade - to.rangeGrade;
  if (to.isRare) to.all.push(item);
  else if (grade >= 3 && gap >= GRADE_GAP) to.doers.push(item);
  else if (grade <= 2 && -gap >= GRADE_GAP) to.wouldnt.push(item);
  else return;
  to.info += mass * Math.abs(Math.log(Math.max(rung.kept, LEAST_KEPT) / Math.max(rung.range_kept, LEAST_KEPT)));
}

const itemOf = (one: LineFilterClass, rung: LadderRung, word: string): RungItem => ({
  key: one.key,
  word,
  isThreat: isThreatRole(one),
  rung,
  grade: gradeIndex(rung.kept),
  mass: rung.mass_before,
  tookMass: rung.mass_before * rung.kept,
});

/**
 * A class is called by what most of it was at the time: sets have not been sets before their card came. Null where it was many
 * things. Names such as "6x" stay.
 */
function rungWord(one: LineFilterClass, { was_class: was, was_class_share: share }: LadderRung): string | null {
  if (!was || was === one.base_key || /^.x$/.test(one.word)) return pluralClassWord(one.word);
  return (share ?? 0) >= 0.6 ? pluralClassWord(handClassPhrase(was)) : null;
}

/** Classes with the same word are told together, the heaviest first, and beside "two pair" no "better two pair". */
export function mergeByWord(items: readonly RungItem[], weight: 'mass' | 'tookMass'): RungItem[] {
  const merged = new Map<string, RungItem>();
  for (const item of items.toSorted((a, b) => b[weight] - a[weight])) {
    const known = merged.get(item.word);
    merged.set(
      item.word,
      known
        ? {
            ...known,
            mass: known.mass + item.mass,
            tookMass: known.tookMass + item.tookMass,
            grade: Math.min(known.grade, item.grade) as Grade,
            isThreat: known.isThreat && item.isThreat,
          }
        : item,
    );
  }
  const words = [...merged.keys()];
  return [...merged.values()].filter(({ word }) => !words.some(other => word.endsWith(` ${other}`)));
}
export const tookMassOf = (items: readonly RungItem[]) => sumOf(items, ({ tookMass }) => tookMass);
