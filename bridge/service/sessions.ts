import type { HandRecord } from '../../handHistory/handRecord';
import type { HandAnalysis } from '../../study/studyRecords';
import type { VillainProfiles } from './villainProfiles';

/** Sessions as the service sees them: an uploaded file, its hands, and the study that grades them. */
export type SessionsService = {
  'POST /v1/sessions/detect-title': {
    body: { rawHand: string; fileName: string };
    answer: { status: 'success'; data: { title: string; confidence: number } };
  };
  /** `url` takes the file by PUT. */
  'POST /v1/sessions': {
    body: { force: boolean; files: SessionUploadFile[] };
    answer: { status: 'success'; data: { _id: string; url: string }[] };
  };
  'GET /v1/sessions/:id': { answer: { status: 'success'; fileUpload: ServerSessionRecord } };
  /** Profiles by the names of the players. */
  'PATCH /v1/sessions/:id': { body: { villainProfiles: VillainProfiles }; answer: { status: 'success' } };
  /** The same as a PUT to the address for the file: it is read as soon as it is there. */
  'PUT /v1/sessions/:id/upload': { body: string; answer: { status: 'success' } };
  'GET /v1/sessions/:id/hands': {
    query: { pageSize: number; pageNumber: number };
    answer: { data: { pageData: ServerHandInShort[]; totalPages: number } };
  };
  /** Starts or goes on. A hand that is done is never solved again. */
  'POST /v1/sessions/:id/study': { body: Record<string, never>; answer: SessionStudy };
  'GET /v1/sessions/:id/study': { answer: SessionStudy };
  /** Ends the work that is left. Hands that are done keep their results. */
  'DELETE /v1/sessions/:id/study': { answer: { status: 'success' } };
};

export type SessionUploadFile = {
  fileName: string;
  /** In bytes. */
  fileSize: number;
  analyze: boolean;
  room: string | null;
  gameType: string | null;
  stakes: string | null;
  playedOn: string | null;
  title: string;
};

export type ServerSessionRecord = {
  _id: string;
  /** Some of its hands, which tell whose session it is: see `playedHandOf`. None before its file is read. */
  playedHands?: string[];
  status: 'uploaded' | 'processing' | 'processed' | 'error';
  /** A sentence for the player. */
  error?: string;
  noHands: number;
  /** Could not be read. */
  skippedHands: number;
  /** Hands in which the hero put money in by choice, and those of them that are studied. */
  totalVpipHands: number;
  vpipHands: number;
  study: Pick<SessionStudy, 'status' | 'counts'> | null;
  analysis: SessionReview | null;
  milestones: SessionMilestone[];
};

/** The review of a whole session, there once its study is done. */
export type SessionReview = {
  /** 0 to 100. Left out when no decision could be graded. */
  sessionScore?: number;
  /** On so many hands the score rests, of those that were studied. */
  gradedHands?: number;
  studiedHands?: number;
  /** The same in decisions, and what they gave up. */
  gradedDecisions?: number;
  lossBb?: number;
  summary: string;
  /** "Topic: sentence" */
  strengths: string[];
  improvements: string[];
};

export type SessionMilestone = {
  /** The service's own. */
  handId: string;
  type: 'win' | 'loss' | 'value' | 'event';
  title: string;
  /** "+12.5 BB" */
  value: string;
  severity: 'critical' | 'warning' | 'info';
  /** "AhKd from BTN, 3-bet pot" */
  details: string;
  time: string | null;
  noSolver: boolean;
};

export type ServerHandInShort = {
  _id: string;
  header: Pick<HandRecord['header'], 'room' | 'gametype' | 'gameno' | 'handid'>;
  indexInCollection: number;
  analysis: HandAnalysis | null;
};

export type SessionStudy = { status: 'running' | 'done'; counts: StudyCounts; hands: StudiedHand[] };
export type StudyCounts = { total: number; ready: number; failed: number; unsupported: number };
export type StudiedHand = {
  handId: string;
  status: 'queued' | 'running' | 'ready' | 'failed' | 'unsupported';
  phase?: StudyPhase;
};
export type StudyPhase = 'prepared' | 'scored' | 'narrating' | 'narrated' | 'narration_failed';
