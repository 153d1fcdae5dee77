export type AnalysisFailure = {
  type: 'timeout' | 'parse' | 'generic';
  title: string;
  message: string;
  /** Leads back to what the player wrote. */
  buttonText: string;
};

const BUTTON_TEXT = 'Try Again';

/** Why there is no analysis, in words for the player. `code` is the service's, such as "not_a_hand". */
export function classifyAnalysisError(code: string | null, message: string | null): AnalysisFailure {
  if (message?.includes('timed out')) {
    return {
      type: 'timeout',
      title: 'Analysis timed out',
      message: 'This took longer than expected. Complex spots sometimes need another attempt.',
      buttonText: BUTTON_TEXT,
    };
  }
  if (code === 'not_a_hand') {
    return {
      type: 'parse',
      title: "Couldn't parse that",
      message: message || 'Include positions (BTN, BB), actions (raise, call), and sizing (3bb, half pot).',
      buttonText: BUTTON_TEXT,
    };
  }
  return {
    type: 'generic',
    title: 'Something went wrong',
    message: message || 'An unexpected error occurred. Please try again.',
    buttonText: BUTTON_TEXT,
  };
}
