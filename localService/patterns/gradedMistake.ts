import type { GivenVerdict } from '../../bridge/service';
import { drillActionKind } from '../../drills/actionTexts';
import type { MistakeSource } from '../../drills/trainingPlan';
import { type ActionKind, actionKindOf } from '../../poker/actionCodes';
import { kindOfMistake, type MistakeKind } from '../../study/mistakeKind';
import type { HandMistakeRow, SpotMistakeRow } from './patternStorage';

/** A mistake, wherever it was made. */
export type GradedMistake = {
  /** Of a hand, or of a drilled spot. */
  id: string;
  source: MistakeSource;
  /** Where it was made. Null for a hand that was stored alone. */
  session: string | null;
  kind: MistakeKind;
  street: string;
  playedOn: string | null;
  /** "bet", "all_in" */
  played: string;
  best: string;
  heroCards: string;
  board: string;
  /** What it gave up, also in percent of the pot. Charts name no price. */
  lossBb: number | null;
  severity: number | null;
  /** Of a drilled spot. */
  given?: GivenVerdict;
  /** Drilled spots have none. */
  hand?: {
    snapshotIndex: number;
    potType: string;
    line: string;
    isReviewed: boolean;
  };
};

/** Null for the right play in a wrong size. */
export function handMistake(row: HandMistakeRow): GradedMistake | null {
  const { hand_id, street, played, best, faces } = row;
  const [playedKind, bestKind] = [actionKindOf(played), actionKindOf(best)];
  const kind = kindOfMistake(playedKind, bestKind);
  if (!kind) return null;
  return {
    id: String(hand_id),
    source: row.is_drilled ? 'drill' : 'session',
    session: row.session,
    kind,
    street,
    playedOn: row.played_on,
    played: nameOf(playedKind),
    best: nameOf(bestKind),
    heroCards: row.hero_cards,
    board: row.board,
    lossBb: row.loss_bb,
    severity: row.severity,
    hand: {
      snapshotIndex: row.snapshot_index,
      potType: row.pot_type,
      line: faces ? `facing_${faces}` : 'varied',
      isReviewed: row.is_reviewed === 1,
    },
  };
}

/** The same for the answer to a drilled spot. */
export function spotMistake({ spot_id, street, played, best, ...row }: SpotMistakeRow): GradedMistake | null {
  const [answer, choice] = [drillActionKind(played), drillActionKind(best)];
  if (!answer || !choice) return null;
  const [playedKind, bestKind] = [answer, choice].map(kind => (kind === 'allin' ? 'all-in' : kind)) as [
    ActionKind,
    ActionKind,
  ];
  const kind = kindOfMistake(playedKind, bestKind);
  if (!kind) return null;
  return {
    id: spot_id,
    source: 'spot-drill',
    session: row.session,
    kind,
    street,
    playedOn: row.played_on,
    played: nameOf(playedKind),
    best: nameOf(bestKind),
    heroCards: row.hero_cards,
    board: (JSON.parse(row.board) as string[]).join(''),
    lossBb: row.loss_bb,
    severity: row.severity,
    given: JSON.parse(row.given),
  };
}

const nameOf = (kind: ActionKind) => kind.replace('-', '_');
