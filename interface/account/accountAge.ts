import { userApiClient } from '../service';

const DAY_MS = 86_400_000;

/** The user whose account was asked about last. */
let account: { userId: string; createdAtMs: number | null; reading: Promise<void> | null } | null = null;

/** Reads once when the user's account was created. */
export function primeAccountAge(userId: string | null | undefined) {
  if (!userId) return;
  if (account?.userId === userId && (account.createdAtMs !== null || account.reading)) return;
  const asked: NonNullable<typeof account> = { userId, createdAtMs: null, reading: null };
  account = asked;
  asked.reading = readCreatedAt()
    .then(createdAtMs => {
      asked.createdAtMs = createdAtMs;
    })
    .catch(() => {}) // the next call asks again
    .finally(() => {
      asked.reading = null;
    });
}

/** Whole days since the account was created. Nothing until that is known. */
export const accountAgeDays = () =>
  account?.createdAtMs ? Math.floor((Date.now() - account.createdAtMs) / DAY_MS) : undefined;

/** Milliseconds. Null when it can't be known, or when another user was asked about meanwhile. */
export async function accountCreatedAt(userId: string | null | undefined): Promise<number | null> {
  if (!userId) return null;
  primeAccountAge(userId);
  const asked = account;
  await asked?.reading;
  return account === asked ? (asked?.createdAtMs ?? null) : null;
}

async function readCreatedAt() {
  const { created_at, createdAt } = await userApiClient.getProfile();
  const ms = Date.parse(created_at ?? createdAt ?? '');
  return Number.isNaN(ms) ? null : ms;
}
