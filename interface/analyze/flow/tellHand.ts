import type { HandCorrections, ParsedHandCheck } from '../../../bridge/service';
import { authStore } from '../../account/authStore';
import { analytics } from '../../analytics';
import { apiClient } from '../../service';
import { newStudyProgress, startStudyTiming } from '../../studyRuns';
import { analysisOptions } from '../options/analysisOptions';
import { followAnalysis } from './followAnalysis';
import { beginRun, changeShown, closeOpenedHand, currentRun, handFlow, type Run, shownHand } from './handFlow';
import { readScreenshots } from './screenshots';
import { refusalOf } from './serviceRefusal';
import type { ToldHand } from './toldHand';

/** The launch is shown for this long at most. Nobody waits for it: what the service says comes first. */
const LAUNCH_PAUSE_MS = 1100;

/** Sends what the player wrote and attached. */
export async function submitHand() {
  const { text, screenshots } = shownHand(handFlow.getState());
  if (!text.trim() && screenshots.length === 0) return;
  if (!authStore.getState().isAuthenticated) return handFlow.setState({ isSignInAsked: true });
  analytics.nlHandSubmit(text.trim().length);

  const timingKey = crypto.randomUUID();
  startStudyTiming(timingKey);
  const run = launch({ text, screenshots, timingKey });
  const description = screenshots.length > 0 ? await readScreenshots(run, text, screenshots) : text;
  if (description === null || run.signal.aborted) return;
  const isChecked = analysisOptions.getState().isReviewed || screenshots.length > 0;
  if (isChecked && !(await passesCheck(run, description))) return;
  await followAnalysis(run, 'told', { description });
}

/** For a hand that was told on another screen. */
export function submitText(text: string) {
  changeShown({ text });
  return submitHand();
}

/** Starts the analysis of the hand that the player has looked at, with what he changed. */
export async function confirmCheck(corrections: HandCorrections | null) {
  const { check, text } = handFlow.getState().told;
  if (!check) return; // a second click
  const { parsedHand, isDecisionPoint, decisionStreet } = check;
  const run = currentRun();
  run.change({ phase: 'parsing', check: null, study: isDecisionPoint ? null : newStudyProgress() });
  await followAnalysis(run, 'checked', {
    description: text,
    fullHand: parsedHand,
    ...(corrections && { corrections: JSON.stringify(corrections) }),
    ...(isDecisionPoint && { isDecisionPoint }),
    ...(decisionStreet && { decisionStreet }),
  });
}

/** Has the hand read again with a fix in words, and with all that was mended before. */
export async function applyCorrection(fix: string, corrections: HandCorrections | null) {
  const { check, text } = handFlow.getState().told;
  if (!fix.trim() || !check) return;
  const run = currentRun();
  run.change({ isReparsing: true });
  try {
    const description = `${check.parsedHand.description ?? text}\n\nCorrection: ${fix}`;
    const answer = await askForCheck(description, corrections);
    if (answer.status === 'confirmation_pending') run.change(checked(answer.data));
  } catch (error) {
    console.error('Apply correction error:', error);
  }
  run.change({ isReparsing: false });
}

/** Goes on with what the service wanted to know. */
export async function answerQuestion(answer: string) {
  const { text, timingKey } = handFlow.getState().told;
  const description = `${text}\n\nAdditional info: ${answer}`;
  await followAnalysis(launch({ text: description, timingKey }), 'answered', { description });
}

/** Back to the text and its pictures, to change them and try again. */
export function returnToInput() {
  const { opened, told } = handFlow.getState();
  if (opened) closeOpenedHand();
  else beginRun({ text: told.text, screenshots: told.screenshots });
}

/** An empty input for the next hand. */
export const resetHand = () => void beginRun();

function launch(first: Partial<ToldHand>) {
  const run = beginRun({ ...first, phase: 'rocket' });
  setTimeout(() => run.change(({ phase }) => (phase === 'rocket' ? { phase: 'parsing' } : {})), LAUNCH_PAUSE_MS);
  return run;
}

/** Has the text read only. False when the player must look at it first, or when that failed. */
async function passesCheck(run: Run, description: string): Promise<boolean> {
  try {
    const answer = await askForCheck(description);
    if (answer.status === 'skip_confirmation') return !run.signal.aborted;
    if (answer.status === 'confirmation_pending') run.change({ phase: 'confirm', ...checked(answer.data) });
    else run.change({ phase: 'error', error: 'Could not parse hand description. Try adding more detail.' });
  } catch (error) {
    console.error('ParseOnly error:', error);
    const { code, message } = refusalOf(error);
    const isDown = code === 'SERVICE_UNAVAILABLE' && message;
    run.change({ phase: 'error', error: isDown || 'Failed to parse hand. Please try again.' });
  }
  return false;
}

const checked = (check: ParsedHandCheck) => ({ check, hand: check.virtualHand });

async function askForCheck(description: string, corrections: HandCorrections | null = null) {
  const { modelMode, stakeContext } = analysisOptions.getState();
  const mended = corrections && { corrections: JSON.stringify(corrections) };
  const request = { description, modelMode, stakeContext, parseOnly: true, ...mended } as const;
  return (await apiClient.post('/v1/hands/analyze-text', request)).data;
}
