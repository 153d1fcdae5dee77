/*
 * Tells in one string where a class of his hands went: up to two telling steps of his line, then
 * how the class answers the player's bet. lineRungs picks the steps by the same thresholds as for
 * all his classes, here run on a single one. Where it finds none, his last step with this class is
 * compared with his range instead.
 */
import { actionKindOf } from '../../poker/actionCodes';
import type { LineFilterClass } from '../../readWorker/ranges/line/lineFilter';
import { capitalized } from '../../words/forms';
import { copyText } from '../copy/copy';
import { actionCodeWords, BASE_VERBS, thirdPerson } from '../phrases/actions';
import { isPluralWord, pluralClassWord } from '../phrases/handNames';
import { gradeIndex, gradeWordAt } from '../phrases/scales';
import { lineRungs } from './lineRungs';

/** Where a class of his hands went. `heroFreq` is how often the player makes the bet that it answers. */
export function lineFilterEvidence(one: LineFilterClass, heroFreq: number | null): string {
  const word = pluralClassWord(one.word);
  const isPlural = isPluralWord(word);
  const rungs = lineRungs([one])
    .slice(0, 2)
    .map(({ doers, wouldnt, all, noun, street, rangeGrade, isRare }) => {
      // lineRungs drops rungs whose three lists are all empty, so there is an item here.
      const item = [...doers, ...wouldnt, ...all][0]!;
      const verb = thirdPerson(BASE_VERBS[noun], isPluralWord(item.word));
      // For a rare size rangeGrade is about that very size, so the range's grade for the kind of
      // action stands in.
      const overall = isRare ? gradeIndex(item.rung.range_kind_kept) : rangeGrade;
      const told = { WordCap: capitalized(item.word), verb, street, grade: gradeWordAt(item.grade) };
      return isRare && item.grade < gradeIndex(item.rung.kind_kept)
        ? copyText('evidence.line_filter.rare', { ...told, kindGrade: gradeWordAt(gradeIndex(item.rung.kind_kept)) })
        : copyText('evidence.line_filter.telling', { ...told, rangeGrade: gradeWordAt(overall) });
    });
  return [...(rungs.length > 0 ? rungs : [lastStep(one, word, isPlural)]), responseText(one, heroFreq, isPlural)]
    .filter(Boolean)
    .join(' ');
}

function lastStep({ ladder }: LineFilterClass, word: string, isPlural: boolean): string | null {
  const rung = ladder.findLast(
    ({ actor_is_villain, took, mass_before }) => actor_is_villain && took && mass_before > 0,
  );
  if (!rung) return null;
  const { kept, range_kept, street, took } = rung;
  const ratio = range_kept === 0 ? 1 : kept / range_kept;
  // Difference and ratio must both be small: 0.10 against 0.06 differs by only 0.04, yet the ratio
  // of about 1.67 makes it leans_more.
  const isAlong = Math.abs(kept - range_kept) <= 0.05 && ratio >= 0.8 && ratio <= 1.25;
  return copyText(`evidence.line_filter.${isAlong ? 'along' : kept > range_kept ? 'leans_more' : 'leans_less'}`, {
    WordCap: capitalized(word),
    verb: thirdPerson(BASE_VERBS[actionKindOf(took!)], isPlural),
    street,
  });
}

const ING_FORMS = { call: 'calling', fold: 'folding', raise: 'raising' };
type Answer = keyof typeof ING_FORMS;

function responseText({ response, arrives }: LineFilterClass, heroFreq: number | null, isPlural: boolean) {
  if (!response || arrives <= 0.005) return null;
  // The sort is stable, so equal answers stay in the order call, fold, raise.
  const [first, second] = (['call', 'fold', 'raise'] as Answer[]).sort((a, b) => response[b] - response[a]) as [
    Answer,
    Answer,
  ];
  // A bet that the player hardly makes is told as an "if". An unknown frequency is not.
  const isHypothetical = heroFreq !== null && heroFreq < 0.05;
  const action = actionCodeWords(response.action);
  const does = actionKindOf(response.action) === 'all-in' ? 'move all in' : action;
  const common = {
    responseWords: isHypothetical ? does : action.replace(/^bet (?=\d)/, 'bet of '),
    they: isPlural ? 'they' : 'it',
  };
  // Below 0.65 the two commonest answers are named: with 0.5, 0.3 and 0.2 for call, fold and
  // raise, these are call and fold.
  if (response[first] >= 0.65) {
    return copyText(`evidence.line_filter.response.mostly${isHypothetical ? '_if' : ''}`, {
      ...common,
      action: thirdPerson(first, isPlural),
    });
  }
  return copyText(`evidence.line_filter.response.split${isHypothetical ? '_if' : ''}`, {
    ...common,
    split: isPlural ? 'split' : 'splits',
    a: ING_FORMS[first],
    b: ING_FORMS[second],
  });
}
