import { sumOf } from '../../figures/sums';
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
  /** How much of his range did it. All sizes of a bet are one thing, unless he seldom takes this one. */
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
/** Nobody thinks of a few combos. */
const LEAST_PART = 0.015;
const LEAST_SAME = 0.9;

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
        ...takenBy(rung),
        doers: [],
        wouldnt: [],
        all: [],
        info: 0,
      };
      rungs.set(id, known);
      const isFew = mass_before < LEAST_PART * range_mass_before;
      const word = isFew ? null : rungWord(one, rung);
      if (word) addItem(known, itemOf(one, rung, word));
    }
  }
  return [...rungs.values()].filter(({ doers, wouldnt, all }) => doers.length + wouldnt.length + all.length > 0);
}

/** He has moved all in, or taken a size that he seldom takes: then it is the very action that says something. */
const isExact = ({ took, range_kept, range_kind_kept }: LadderRung) =>
  took![0] === 'A' || (gradeIndex(range_kept) <= 1 && gradeIndex(range_kind_kept) >= 2);

const ownShare = (rung: LadderRung) => (isExact(rung) ? rung.kept : rung.kind_kept);
const rangeShare = (rung: LadderRung) => (isExact(rung) ? rung.range_kept : rung.range_kind_kept);

const takenBy = (rung: LadderRung): Pick<LineRung, 'actionMass' | 'rangeGrade' | 'isRare'> => ({
  actionMass: rung.range_mass_before * rangeShare(rung),
  rangeGrade: gradeIndex(rangeShare(rung)),
  isRare: isExact(rung) && rung.took![0] !== 'A',
});

function addItem(to: LineRung, item: RungItem) {
  const { grade, mass, rung } = item;
  const gap = grade - to.rangeGrade;
  if (to.isRare) to.all.push(item);
  else if (grade >= 3 && gap >= GRADE_GAP) to.doers.push(item);
  else if (grade <= 2 && -gap >= GRADE_GAP) to.wouldnt.push(item);
  else return;
  to.info += mass * Math.abs(Math.log(Math.max(ownShare(rung), LEAST_KEPT) / Math.max(rangeShare(rung), LEAST_KEPT)));
}

const itemOf = (one: LineFilterClass, rung: LadderRung, word: string): RungItem => ({
  key: one.key,
  word,
  isThreat: isThreatRole(one),
  rung,
  grade: gradeIndex(ownShare(rung)),
  mass: rung.mass_before,
  tookMass: rung.mass_before * ownShare(rung),
});

/** Null for hands that became what they are only later, and where others have left the class: sets were once pocket pairs. */
const rungWord = ({ word }: LineFilterClass, { same }: LadderRung): string | null =>
  same >= LEAST_SAME ? pluralClassWord(word) : null;

/** Classes with the same word are told together, the heaviest first. Beside "two pair" stands no "better two pair", nor beside "weaker two pair". */
export function mergeByWord(items: readonly RungItem[], weight: 'mass' | 'tookMass'): RungItem[] {
  const merged = new Map<string, RungItem>();
  for (const item of items.toSorted((a, b) => b[weight] - a[weight])) {
    const known = merged.get(item.word);
    merged.set(item.word, known ? together(known, item) : item);
  }
  const told = [...merged.values()];
  const shownFor = (plain: string) => merged.get(plain) ?? told.find(({ word }) => plainWord(word) === plain);
  return told.filter(item => item === shownFor(plainWord(item.word)));
}

const plainWord = (word: string) => word.replace(/^(better|weaker|higher|lower) /, '');

const together = (one: RungItem, other: RungItem): RungItem => ({
  ...one,
  mass: one.mass + other.mass,
  tookMass: one.tookMass + other.tookMass,
  grade: Math.min(one.grade, other.grade) as Grade,
  isThreat: one.isThreat && other.isThreat,
  rung: {
    ...one.rung,
    class_top_kind: one.rung.class_top_kind === other.rung.class_top_kind ? one.rung.class_top_kind : null,
    class_top_kind_share: Math.min(one.rung.class_top_kind_share ?? 0, other.rung.class_top_kind_share ?? 0),
  },
});

export const tookMassOf = (items: readonly RungItem[]) => sumOf(items, ({ tookMass }) => tookMass);
