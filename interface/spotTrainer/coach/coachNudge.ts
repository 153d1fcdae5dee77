import type { UserProfile } from '../../../bridge/service';
import { readLocal, writeLocal } from '../../kit/localStore';

/** "1" while everybody is nudged in this window, "done" once he has asked. */
const PREVIEW_KEY = 'ov.coachNudgePreview';
const askedKey = (userId: string) => `ov.coachAsked:${userId}`;

const NEW_FOR_MS = 7 * 24 * 60 * 60 * 1000;

/** Whether the player is new here, and hasn't found the coach yet. */
export function isCoachNudgeEligible(profile: UserProfile | null): boolean {
  if (!profile) return false;
  if (isPreview()) return true;
  const ageMs = Date.now() - Date.parse(profile.createdAt ?? profile.created_at ?? '');
  return ageMs <= NEW_FOR_MS && !profile.chatMessagesThisMonth && !hasAskedCoach(profile);
}

const hasAskedCoach = ({ user_id }: UserProfile) => Boolean(user_id && readLocal(askedKey(user_id)) === '1');

export function markCoachAsked(profile: UserProfile | null) {
  if (readPreview()) writePreview('done');
  if (profile?.user_id) writeLocal(askedKey(profile.user_id), '1');
}

/** The address can ask for it: "#/drill?coachNudge=1". */
function isPreview(): boolean {
  const isWanted = [location.search, location.hash.split('?')[1]].some(
    query => new URLSearchParams(query).get('coachNudge') === '1',
  );
  if (isWanted && !readPreview()) writePreview('1');
  return readPreview() === '1';
}

function readPreview(): string | null {
  try {
    return sessionStorage.getItem(PREVIEW_KEY);
  } catch {
    return null; // storage is forbidden
  }
}
function writePreview(value: string) {
  try {
    sessionStorage.setItem(PREVIEW_KEY, value);
  } catch {} // then there is no preview
}
