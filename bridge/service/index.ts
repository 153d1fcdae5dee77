import type { AccountService } from './account';
import type { ApplicationService } from './application';
import type { ChartsService } from './charts';
import type { CoachService } from './coach';
import type { DrillPlayService } from './drillPlay';
import type { DrillsService } from './drills';
import type { HandsService } from './hands';
import type { PatternsService } from './patterns';
import type { SessionsService } from './sessions';
import type { SolvesService } from './solves';
import type { ToldHandsService } from './toldHands';
import type { TrainingPlanService } from './trainingPlan';

export type * from './account';
export type * from './application';
export type * from './charts';
export type * from './coach';
export type * from './drillPlay';
export type * from './drills';
export type * from './events';
export type * from './hands';
export type * from './patterns';
export type * from './sessions';
export type * from './solves';
export type * from './toldHands';
export type * from './trainingPlan';
export type * from './villainProfiles';

/**
 * Every request to the remote service, joined from one file for each family. A line gives method and path, the query and the
 * body that go with it, and the answer. The page, the main process and the stand-in service all follow from it.
 */
export type ServiceRequests = AccountService &
  ApplicationService &
  ChartsService &
  CoachService &
  DrillPlayService &
  DrillsService &
  HandsService &
  PatternsService &
  SessionsService &
  SolvesService &
  ToldHandsService &
  TrainingPlanService;
export type ServiceLine = keyof ServiceRequests;

export type AnswerOf<Line extends ServiceLine> = ServiceRequests[Line]['answer'];
/** Undefined for a request without one. */
export type BodyOf<Line extends ServiceLine> = Part<Line, 'body'>;
export type QueryOf<Line extends ServiceLine> = Part<Line, 'query'>;
type Part<Line extends ServiceLine, Name extends string> =
  ServiceRequests[Line] extends Record<Name, infer Value> ? Value : undefined;

/** How the service refuses. */
export type Refusal = { message: string; code?: string };

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** The paths that a method can be used with: `/v1/hands/${string}/analyze` for "POST /v1/hands/:id/analyze". */
export type PathOf<Of extends Method> = Filled<PatternOf<Of>> | `${Filled<PatternOf<Of>>}?${string}`;
type PatternOf<Of extends Method> = ServiceLine extends infer Line
  ? Line extends `${Of} ${infer Pattern}`
    ? Pattern
    : never
  : never;
type Filled<Pattern extends string> = Pattern extends `${infer Start}/:${string}/${infer Rest}`
  ? `${Start}/${string}/${Filled<Rest>}`
  : Pattern extends `${infer Start}/:${string}`
    ? `${Start}/${string}`
    : Pattern;

/** The line that a path belongs to. */
export type LineOf<Of extends Method, Path extends string> = {
  [Line in ServiceLine]: Line extends `${Of} ${infer Pattern}`
    ? Fits<Path extends `${infer Own}?${string}` ? Own : Path, Pattern> extends true
      ? Line
      : never
    : never;
}[ServiceLine];
/** Part by part, since "/v1/hands/:id" alone would also take "/v1/hands/7/analyze". */
type Fits<Path extends string, Pattern extends string> = Pattern extends `${infer Part}/${infer Parts}`
  ? Path extends `${infer Own}/${infer Rest}`
    ? Own extends (Part extends `:${string}` ? string : Part)
      ? Fits<Rest, Parts>
      : false
    : false
  : Path extends `${string}/${string}`
    ? false
    : Path extends (Pattern extends `:${string}` ? string : Pattern)
      ? true
      : false;
