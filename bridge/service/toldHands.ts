import type { Board } from '../../handHistory/board';
import type { HandRecord, PositionLabel } from '../../handHistory/handRecord';
import type { Card, HoleCards } from '../../handHistory/parsedHand';
import type { ToldAssumption } from '../../handHistory/told';
import type { HandAnalysis } from '../../study/studyRecords';
import type { ServiceHand } from './hands';

/** Hands that a player tells in his own words, or shows in a picture. `POST /v1/hands/analyze-text` takes them too. */
export type ToldHandsService = {
  /** The text of a picture, ready to be analysed. */
  'POST /v1/hands/analyze-image': { body: { image: string; mimeType: string }; answer: ImageReading };
  /** What was sent singly, newest first. */
  'GET /v1/my-analyzed-hands': {
    query: { limit: number; offset: number };
    answer: { status: 'success'; data: { hands: AnalyzedHandEntry[] } };
  };
};

/** Only reads the hand. It answers with what was understood, or leaves questions and refusals to the analysis. */
export type CheckTextRequest = ToldOptions &
  Pick<CheckedHand, 'corrections'> & {
    /** What the player mends in words stands behind it. */
    description: string;
    parseOnly: true;
  };
export type TextCheck = { status: 'confirmation_pending'; data: ParsedHandCheck } | { status: 'skip_confirmation' };

/** What the player chose for all hands that he tells. */
export type ToldOptions = {
  /** "fast" shortens the comments. */
  modelMode?: string;
  stakeContext?: StakeContext | null;
};
/** "NL25", or the price of a tournament, "$25". */
export type StakeContext = { type: 'cash' | 'mtt'; label: string };

/** What comes back from a check. */
export type CheckedHand = {
  /** The player's `HandCorrections` as JSON text. */
  corrections?: string;
  /** The `parsedHand` of the check. It counts more than the description, which lacks what was mended. */
  fullHand?: ParsedToldHand;
  isDecisionPoint?: boolean;
  decisionStreet?: string;
};

/** How a description was read, for the player to look at. */
export type ParsedHandCheck = {
  /** The whole hand, ready to be replayed. It is stored nowhere yet. */
  virtualHand: HandRecord;
  heroCards: Partial<HoleCards>;
  /** "BTN" */
  heroPos: string | null;
  board: Board;
  /** In big blinds, by seat ("BTN"). */
  stacks: Record<string, number>;
  /** In the order in which they act after the flop. */
  positions: ToldSeat[];
  assumptions: ToldAssumption[];
  parsedHand: ParsedToldHand;
  /** The description ends with a question: what to do now. */
  isDecisionPoint: boolean;
  /** "turn" */
  decisionStreet: string | null;
};

/** "BTN" and its stack in big blinds, by either name. */
export type ToldSeat = { pos?: string; position?: string; stackBB?: number; bb?: number };

/** What the player changed in a check. Further members are assumptions by their `field`. */
export type HandCorrections = {
  /** In big blinds, by seat. */
  stacks?: Record<string, number>;
  heroCards?: (Card | '' | null | undefined)[];
  /** From the first card of the flop on. */
  board?: Card[];
  [field: string]: unknown;
};

/** What was understood, in short, with all that is needed to read it in the same way again. */
export type ParsedToldHand = {
  heroCards: Partial<HoleCards>;
  heroPos: string | null;
  /** The fields of all assumptions. */
  missingInfo: string[];
  /** The same with what was taken for them. */
  assumptions?: Pick<ToldAssumption, 'field' | 'label' | 'assumed'>[];
  /** What the player had changed in an earlier check, and still holds. */
  corrections?: HandCorrections;
  /** With all that he has mended in words. */
  description: string;
  stakeContext: StakeContext | null;
};

export type ImageReading =
  | { status: 'success'; data: { extractedDescription: string } }
  | { status: 'not_a_hand'; data: { suggestion: string } };

/** A listed hand, without its decisions. It is asked for again by its id to be shown. */
export type AnalyzedHandEntry = Pick<ServiceHand, '_id' | 'createdAt' | 'preflopSummary' | 'board' | 'isUnderWay'> & {
  analysis: Omit<HandAnalysis, 'snapshots' | 'studyDecisions' | 'decisionPointIndices'> | null;
  info: { heroPos: PositionLabel | ''; potType: string; effStack: number };
  header: { gametype: string };
} & ToldFacts;

/** What the service keeps of the telling, beside the hand. A hand that came as a hand history has none of it. */
export type ToldFacts = { nlInput?: { originalDescription: string }; isDecisionPoint?: boolean };
