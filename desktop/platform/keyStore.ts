import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';

/** Makes texts unreadable for everybody but this user of this computer. */
export type KeyStore = {
  /** False where the system keeps no keys for us, or its store is still locked. */
  isAvailable: () => boolean;
  encrypt: (text: string) => Buffer;
  /** Throws when the bytes were damaged or made with another key. */
  decrypt: (bytes: Buffer) => string;
};

// A locked store asks the player for its password first.
const OPENED_WITHIN_MS = 30_000;

/**
 * Reads our key from the key store of the system, once: from then on nothing waits for it. A store that opens later is still
 * taken up.
 */
export async function openKeyStore(read: () => Promise<Buffer> = readKey): Promise<KeyStore> {
  let key: Buffer | null = null;
  const reading = read().then(
    found => {
      key = found;
    },
    error => console.warn('[Main] The key store of the system is not available (non-fatal):', error.message),
  );
  let timer: NodeJS.Timeout;
  const limit = new Promise<void>(resolve => {
    timer = setTimeout(resolve, OPENED_WITHIN_MS);
  });
  await Promise.race([reading, limit]);
  clearTimeout(timer!);
  return {
    isAvailable: () => key !== null,
    encrypt: text => encrypt(text, key!),
    decrypt: bytes => decrypt(bytes, key!),
  };
}

async function readKey(): Promise<Buffer> {
  // Only here: where its native part is missing, the application still starts.
  const { AsyncEntry } = await import('@napi-rs/keyring');
  // Linux has a second store, which forgets everything at a restart.
  const entry = new AsyncEntry('Ostelvan', 'sign-in', { linux: { store: 'secret-service' } });
  const stored = await entry.getPassword();
  if (stored) return Buffer.from(stored, 'base64');
  const key = randomBytes(KEY_BYTES);
  await entry.setPassword(key.toString('base64'));
  return key;
}

const CIPHER = 'aes-256-gcm';
const KEY_BYTES = 32;
const IV_BYTES = 12;
const TAG_BYTES = 16;

function encrypt(text: string, key: Buffer): Buffer {
  const iv = randomBytes(IV_BYTES);
  const cipher = createCipheriv(CIPHER, key, iv);
  const encrypted = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
  return Buffer.concat([iv, cipher.getAuthTag(), encrypted]);
}

function decrypt(bytes: Buffer, key: Buffer): string {
  const decipher = createDecipheriv(CIPHER, key, bytes.subarray(0, IV_BYTES), { authTagLength: TAG_BYTES });
  decipher.setAuthTag(bytes.subarray(IV_BYTES, IV_BYTES + TAG_BYTES));
  return decipher.update(bytes.subarray(IV_BYTES + TAG_BYTES), undefined, 'utf8') + decipher.final('utf8');
}
