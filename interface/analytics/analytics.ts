/*
 * Turns each operation into an event name with its parameters and passes both through `send` to
 * trackEvent, which drops empty values and repeats and gives the rest to both analytics services.
 * The last argument of `send` is the time in which the same name with the same parameters counts
 * as a repeat. Operations that give none get the 750 ms of trackEvent. These times are kept in
 * memory, so a newly loaded page starts afresh.
 */
import { type EventParams, trackEvent } from './trackEvent';

/**
 * In milliseconds, as trackEvent compares them with differences of `Date.now()`: 5 * MINUTES is
 * 300,000.
 */
const SECONDS = 1000;
const MINUTES = 60 * SECONDS;
const HOURS = 60 * MINUTES;

/** One operation for each event of the application, so that its name and parameters are written once. */
export const analytics = {
  importSession: (count = 1, source = 'manual') => send('upload_session', { session_count: count, source }),
  importStarted: (params?: EventParams) => send('import_started', params),
  importCompleted: (params?: EventParams) => send('import_completed', params),
  // The parameters belong to what counts as the same: a second failure with equal parameters
  // within ten seconds is dropped, one with another reason is sent.
  importFailed: (params?: EventParams) => send('import_failed', params, 10 * SECONDS),

  // In the web event this `session_id` takes the place of the page's own, because the parameters
  // are spread last there. A null room is left out.
  viewSession: (sessionId: number, room: string | null) => send('view_session', { session_id: sessionId, room }),
  viewHand: (handId: number | string) => send('view_hand', { hand_id: handId }),
  analyzeSession: (sessionId: number, handCount: number) =>
    send('analyze_session', { session_id: sessionId, hand_count: handCount }),
  // Without parameters every call looks the same, so two within 750 ms count as one.
  analyzeHand: () => send('analyze_hand'),
  nlHandSubmit: (inputLength = 0) => send('nl_hand_submit', { input_length: inputLength }),
  // False is sent as a value; only null, undefined and empty text are left out.
  nlHandAnalysisComplete: (isStreaming = false, hasSolverData = false) =>
    send('nl_analysis_complete', { is_streaming: isStreaming, has_solver_data: hasSolverData }),
  nlHandError: (errorType = 'unknown') => send('nl_analysis_error', { error_type: errorType }),

  login: (method = 'auth0') => send('login', { method }),
  loginStarted: (method = 'auth0') => send('desktop_login_started', { method }),
  // The account store passes the error text itself, so different errors have separate windows.
  loginFailed: (errorType = 'unknown') => send('desktop_login_failed', { error_type: errorType }, 10 * SECONDS),
  authRestored: (method = 'auth0') => send('desktop_auth_restored', { method }, 5 * MINUTES),

  watcherStarted: (room: string) => send('watcher_started', { room }),
  watcherStopped: (room: string) => send('watcher_stopped', { room }),
  folderScanned: (params?: EventParams) => send('folder_scanned', params),

  onboardingStarted: () => send('onboarding_started', {}, 24 * HOURS),
  // The step is part of the comparison: going on to the next one is sent at once, while coming
  // back to the same one within five minutes is not.
  onboardingStepViewed: (step: number | string) => send('onboarding_step_viewed', { step }, 5 * MINUTES),
  onboardingCompleted: (params?: EventParams) => send('onboarding_completed', params, 24 * HOURS),

  pageView: (title: string) => send('page_view', { page_title: title }),
  openLeaks: () => send('open_leaks'),
  openLibrary: () => send('open_library'),
  openSessions: () => send('open_sessions'),
  openPlayers: () => send('open_players'),
  openPlayer: (name: string) => send('open_player', { player_name: name }),
  fieldManualViewed: (params: EventParams) => send('field_manual_viewed', params),
  fieldManualRefineToggled: (params: EventParams) => send('field_manual_refine_toggled', params),
  fieldManualFilterChanged: (params: EventParams) => send('field_manual_filter_changed', params),
  fieldManualFiltersCleared: (params: EventParams) => send('field_manual_filters_cleared', params),
  navClick: (params?: EventParams) => send('nav_click', params),

  drillStarted: (params?: EventParams) => send('drill_started', params),
  drillAnswered: (params?: EventParams) => send('drill_answered', params),
  drillNext: (params?: EventParams) => send('drill_next', params),
  drillChatMessage: (params?: EventParams) => send('drill_chat_message', params),

  coachNudgeShown: (params?: EventParams) => send('coach_nudge_shown', params),
  coachNudgeAsked: (params?: EventParams) => send('coach_nudge_asked', params),
  coachChatMessage: (params?: EventParams) => send('coach_chat_message', params),
  coachReplyFeedback: (params?: EventParams) => send('coach_reply_feedback', params),
  rangesViewOpened: (params?: EventParams) => send('ranges_view_opened', params),
  // Moving the pointer over the same phrase again and again would otherwise send an event every
  // time.
  rangePhraseHovered: (params?: EventParams) => send('range_phrase_hovered', params, 60 * SECONDS),
};

/**
 * An undefined `dedupeMs` lets the default in trackEvent apply, whereas 0 would switch the repeat
 * check off.
 */
function send(name: string, params?: EventParams, dedupeMs?: number) {
  trackEvent(name, params, { dedupeMs });
}
