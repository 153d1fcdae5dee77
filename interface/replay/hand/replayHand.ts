import type { HandRow } from '../../../bridge/rows';
import { cardsOn } from '../../../handHistory/board';
import type {
  ActionScriptEntry,
  BettingStreet,
  HandRecord,
  PlayerChipsEntry,
  ScriptAction,
} from '../../../handHistory/handRecord';
import { type Card, type HoleCards, PLAY_MONEY } from '../../../handHistory/parsedHand';
import type { HandAnalysisRecord } from './handAnalysis';
import { hasNotes } from './storedNotes';

/**
 * A hand as every view of the page holds it: its record and what the database knows of it. Hands come from several places,
 * so each part may be missing.
 */
export type ReplayHand = Partial<HandRecord> &
  Partial<Pick<HandRow, 'hand_id' | 'remote_id' | 'session_id' | 'index_in_session' | 'analysis_status'>> & {
    /** The row's id as text. */
    _id?: string;
    id?: number;
    has_notes?: boolean;
    analysis?: HandAnalysisRecord | null;
    /** When a running analysis last replaced `analysis`. */
    analysis_version?: number;
    /** The hand waits for its study. */
    studyPending?: boolean;
    /** "drill-play" for a hand that was played in the trainer. */
    source?: string;
    /** Hands that were told in words may have a title and a date of their own. */
    header?: { title?: string; date?: string };
  };

/** One hand of the database, with its analysis where that is known. */
export function readHandRow(row: HandRow, analysis: HandAnalysisRecord | null = null): ReplayHand {
  const { id, hand_id, remote_id, session_id, index_in_session, analysis_status, notes, raw_data } = row;
  return {
    _id: String(id),
    ...(JSON.parse(raw_data) as HandRecord),
    id,
    hand_id,
    remote_id,
    session_id,
    index_in_session,
    analysis,
    analysis_status,
    has_notes: hasNotes(notes),
  };
}

export const isAction = (entry: ActionScriptEntry | undefined): entry is ScriptAction =>
  entry !== undefined && !entry.isNewStreet;

const DECISIONS = ['fold', 'check', 'call', 'bet', 'raise'];
/** What a player chose, unlike a bet that came back or a pot that he won. */
export const isDecision = ({ action }: ScriptAction) => DECISIONS.includes(action.type);
export const addsChips = ({ action }: ScriptAction) => ['call', 'bet', 'raise'].includes(action.type);

/** The player was dealt no cards, so there is no decision of his to analyse. */
export const isWatched = (hand: ReplayHand | null) => hand?.info?.heroPos === '';

export const BETTING_STREETS: readonly BettingStreet[] = ['preflop', 'flop', 'turn', 'river'];

export const isSmallBlind = (player: PlayerChipsEntry | undefined) => player?.pos.toUpperCase() === 'SB';
export const isBigBlind = (player: PlayerChipsEntry | undefined) => player?.pos.toUpperCase() === 'BB';

/** Tournament chips and play chips are no money. */
export const moneySign = ({ header }: ReplayHand) =>
  header?.gametype === 'tournament' || header?.currency === PLAY_MONEY ? '' : header?.currency || '$';

/** Amounts are divided by it, so it is never 0. */
export const bigBlindOf = (hand: ReplayHand) => Number(hand.header?.bb) || 1;

/** What an amount is divided by before it is shown. */
export const displayUnit = (hand: ReplayHand, displayAsBB: boolean) => (displayAsBB ? bigBlindOf(hand) : 1);

export const cardsOf = (cards: Partial<HoleCards> | undefined): Card[] =>
  [cards?.card1, cards?.card2].filter(card => card !== undefined);

/** All that were dealt, in order. */
export const boardOf = ({ board }: ReplayHand): Card[] => cardsOn(board ?? {});
