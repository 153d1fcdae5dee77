import type { LadderRung, LastCard, LineFilterClass } from '../../readWorker/ranges/line/lineFilter';
import type { StudyStreet } from '../../study/solves';
import { copyText } from '../copy/copy';
import { pluralClassWord } from '../phrases/handNames';
import { isThreatRole } from './lineRungs';

/** What the last card means, where some of his hands are made of it. */
type ScareCard = { kind: 'missed' | 'became_threat' | 'better_customer' | 'rare'; rank: string; text: string };

export function readScareCard(
  classes: readonly LineFilterClass[],
  street: StudyStreet,
  lastCard: LastCard | null,
): ScareCard | null {
  const scared = classes.filter(one => one.scare_card);
  const threat = scared.find(isThreatRole);
  const customer = scared.find(one => isBetterCustomer(one, street));
  const tell = (kind: ScareCard['kind'], one: LineFilterClass): ScareCard => {
    const rank = one.scare_card![0]!;
    const words = { card: rank, word: pluralClassWord(one.word), key: one.key };
    return { kind, rank, text: copyText(`read.line_filter.scare.${kind}`, words) };
  };
  if (!lastCard) return null;
  // It may have made flushes and straights beside the pairs.
  const { helped, overtakes, beatsWithIt } = lastCard;
  if (threat && helped <= 0.05 && hasMissed(threat, street)) return tell('missed', threat);
  const scaring = threat ?? customer;
  if (scaring && overtakes >= 0.03) return tell('became_threat', scaring);
  // His sets and two pairs with it are no customers.
  if (customer && beatsWithIt <= 0.001) return tell('better_customer', customer);
  return threat && helped <= 0.12 && isRare(threat, street) ? tell('rare', threat) : null;
}

const firstOn = ({ ladder }: LineFilterClass, street: StudyStreet) => ladder.find(rung => rung.street === street);
const hisBefore = ({ ladder }: LineFilterClass, street: StudyStreet) =>
  ladder.filter(rung => rung.actor_is_villain && rung.took && rung.street !== street);

/** How much of the class, and of his range, has come as far as this street. */
const survivalOf = (rungs: readonly LadderRung[]) => ({
  own: rungs.reduce((product, { kept }) => product * kept, 1),
  range: rungs.reduce((product, { range_kept }) => product * range_kept, 1),
});

/** The card helps hands that he has given up before it came. */
function hasMissed(one: LineFilterClass, street: StudyStreet): boolean {
  const first = firstOn(one, street);
  if (!first || first.range_mass_before <= 0 || first.mass_before > 0.02 * first.range_mass_before) return false;
  const before = hisBefore(one, street);
  const { own, range } = survivalOf(before);
  return range > 0 && own <= 0.2 && own <= 0.25 * range && before.some(({ was }) => was === 'air' || was === 'draw');
}

const isBetterCustomer = (one: LineFilterClass, street: StudyStreet) =>
  (firstOn(one, street)?.mass_before ?? 0) > 0 && !isThreatRole(one) && one.newly_strong && one.beats_hero === 0;

function isRare(one: LineFilterClass, street: StudyStreet): boolean {
  const before = hisBefore(one, street);
  const { own, range } = survivalOf(before);
  return before.length > 0 && own <= 0.5 && range > 0 && own / range <= 0.5;
}
