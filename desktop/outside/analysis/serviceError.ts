import type { ServiceRefusal } from '../askService';

/** The service refused, or could not be reached. Its message is for the player. */
export class ServiceError extends Error {
  readonly code: string | null;
  /** The HTTP status. Null when no answer came. */
  readonly status: number | null;
  constructor(message: string, { status, code }: Partial<ServiceRefusal> = {}, options?: ErrorOptions) {
    super(message, options);
    this.status = status ?? null;
    this.code = code ?? null;
  }
}

/** Nobody is signed in, or no longer. */
export const isSignedOut = (error: unknown) => error instanceof ServiceError && error.status === 401;
/** The service has no such thing, at least not for this user. */
export const isUnknown = (error: unknown) => error instanceof ServiceError && error.status === 404;
/** The service has not refused: it could not be reached, knew no user, or failed. Later it may do the same without a word. */
export const mayWorkLater = (error: unknown) =>
  isSignedOut(error) || (error instanceof ServiceError && (error.status === null || error.status >= 500));
