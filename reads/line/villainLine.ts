/*
 * Lists what he did along the ladder of the first class and gives each action the name that
 * players use. actionNoun settles the kind from the steps before it on the same street, and
 * villainLineName then refines bets and all-ins by his earlier actions, the spot and the streets
 * where the player bet. lineRungs uses actionNoun too, so a change to it also reaches the rungs.
 */
import { actionKindOf, isSizedAggression } from '../../poker/actionCodes';
import type { LadderRung, LineFilter } from '../../readWorker/ranges/line/lineFilter';
import type { StudyStreet } from '../../study/solves';
import { type ActionNoun, isAggressiveKind } from '../phrases/actions';

/** How his hands came here, as the steps and the reads of whole ranges have it. */
export type ToldLine = Pick<LineFilter, 'basis' | 'spot' | 'classes' | 'totals' | 'last_card'>;

/** What he has done, with the name that players have for it: "double barrel". */
type VillainAction = { id: string; street: StudyStreet; took: string; noun: ActionNoun; name: string };
type Unnamed = Omit<VillainAction, 'name'>;

export function villainLine({ classes: [first], spot }: Pick<ToldLine, 'classes' | 'spot'>): VillainAction[] {
  const ladder = first?.ladder ?? [];
  // `place` counts the player's steps too, because actionNoun looks back along the full ladder.
  const actions = ladder.flatMap((rung, place): Unnamed[] =>
    rung.took && rung.actor_is_villain
      ? [{ id: rung.node_id, street: rung.street, took: rung.took, noun: actionNoun(ladder, place) }]
      : [],
  );
  const heroBetsOn = new Set(
    ladder
      .filter(({ took, actor_is_villain }) => took && !actor_is_villain && isSizedAggression(took))
      .map(({ street }) => street),
  );
  return actions.map((action, place) => ({
    ...action,
    name: villainLineName(action, actions.slice(0, place), spot, heroBetsOn),
  }));
}

/** A raise after a check of his own is a check-raise. */
export function actionNoun(ladder: readonly LadderRung[], place: number): ActionNoun {
  // `place` must point to a step with an action taken.
  const { street, took } = ladder[place]!;
  const kind = actionKindOf(took!);
  const before = ladder.slice(0, place).findLast(rung => rung.actor_is_villain && rung.took && rung.street === street);
  // Only a check as his last action makes it one: a raise after his own call stays a raise.
  return kind === 'raise' && before?.took === 'X' ? 'check-raise' : kind;
}

const STREETS: readonly StudyStreet[] = ['flop', 'turn', 'river'];

/** The first rule that holds decides. */
function villainLineName(
  { noun, street }: Unnamed,
  before: readonly Unnamed[],
  spot: ToldLine['spot'],
  heroBetsOn: ReadonlySet<StudyStreet>,
): string {
  // A shove after a check keeps the noun all-in, so the check is looked for here.
  if (noun === 'all-in')
    return before.some(one => one.street === street && one.noun === 'check') ? 'check-shove' : 'shove';
  if (noun !== 'bet') return noun;
  // Without a spot both are undefined, which is why "not the raiser" is tested with `=== false`.
  const { villain_pfr: isRaiser, villain_ip: isInPosition } = spot ?? {};
  const earlier = before.filter(one => one.street !== street);
  const last = earlier.at(-1);
  if (!last) {
    if (isRaiser) return 'c-bet';
    return isRaiser === false && spot ? (isInPosition ? 'stab' : 'donk bet') : 'bet';
  }
  // A gap in the streets ends the story: after a last action on the flop, a river bet is just a
  // bet.
  if (last.street !== STREETS[STREETS.indexOf(street) - 1]) return 'bet';
  const barrels = earlier.filter(one => isAggressiveKind(one.noun));
  if (barrels.includes(last)) {
    // Streets are counted, not bets: aggression on flop and turn makes a river bet a triple
    // barrel, on the turn alone a double.
    return new Set(barrels.map(one => one.street)).size >= 2 ? 'triple barrel' : 'double barrel';
  }
  if (last.noun === 'check' && street === 'turn' && !heroBetsOn.has('flop')) {
    if (isRaiser) return 'delayed c-bet';
    return isRaiser === false && isInPosition === false ? 'probe' : 'bet';
  }
  return last.noun === 'call' && isInPosition && !heroBetsOn.has(street) ? 'float' : 'bet';
}
