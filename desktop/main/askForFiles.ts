/*
 * Opens the two database files the application depends on, and turns each failure into a question
 * with choices. The answer comes back as the value of a choice, and the loops here act on it: try
 * again, open all the same, or set the file aside and begin a new one. openHands returns only with
 * an opened database, whereas mendServiceFile may also answer that the player goes on without the
 * file. The question builders hold the texts and decide which answers are possible at all.
 */
import { existsSync } from 'node:fs';
import { SERVICE_FILE_VERSION } from '../../bridge/outside';
import { version } from '../../package.json';
import { bootstrapMainDatabase, type MainDatabase } from '../database/bootstrap';
import { createConnection } from '../database/connection';
import { forgetDamage, hasDamageNote, isDamage, isDiskFull, NewerFileError, setAside } from '../database/fileFailures';
import type { StartQuestion } from '../platform/startQuestion';

/** Answers the value of the choice that was made. */
type Ask = (question: StartQuestion) => Promise<string>;

/**
 * Opens the player's hands, and asks him what to do when that fails. The first run must never begin over hands that are there
 * and only can't be read.
 */
export async function openHands(path: string, ask: Ask): Promise<MainDatabase> {
  // Each round opens the file afresh, so "again" needs no branch of its own: it closes what was
  // opened and starts over. After "new" the next round finds no file in the way.
  for (;;) {
    const opened = bootstrapMainDatabase(path);
    // A file can open without failure and still have a note of damage from before. The player is
    // asked then, too, but may choose to open it.
    const isNoted = hasDamageNote(path);
    if (!opened.failure && !isNoted) return opened;
    const answer = await ask(opened.failure ? questionAfter(opened.failure, path) : damageQuestion(path, true));
    // This choice is offered only when opening has succeeded, so `opened` can be used as it is.
    // Forgetting the note keeps the same question from coming again for it.
    if (answer === 'open') {
      forgetDamage(path);
      return opened;
    }
    // Must come before the file is set aside, since Windows may refuse to move a file that is
    // still open. After a failure either of the two may be missing.
    opened.database?.close();
    opened.connection?.close();
    if (answer === 'new') await beginNew(path, ask);
  }
}

/** The same for the file of the service on this computer. Answers whether it can be used: without it nobody can sign in. */
export async function mendServiceFile(path: string, ask: Ask): Promise<boolean> {
  // A file that doesn't exist yet needs no mending, and it must not be opened here just to find
  // that out.
  const question = existsSync(path) && questionAboutService(path);
  if (!question) return true;
  // Any answer but "new" leaves the file untouched and gives false, so the caller knows to go on
  // without it.
  const isNew = (await ask(question)) === 'new';
  if (isNew) await beginNew(path, ask);
  return isNew;
}

/**
 * Ends only when the file has been set aside. The answer to the question doesn't matter, as its
 * one choice is to try again; waiting for it keeps the loop from spinning.
 */
async function beginNew(path: string, ask: Ask) {
  for (;;) {
    try {
      return setAside(path);
    } catch (error) {
      console.warn('[Main] A damaged file could not be set aside (non-fatal):', error);
      await ask(heldFileQuestion(path));
    }
  }
}

/**
 * Gives null when there is nothing to ask. The connection is closed before the player sees a
 * question, so it can't hold the file when that is set aside.
 */
function questionAboutService(path: string): StartQuestion | null {
  const connection = createConnection(path);
  try {
    connection.open();
    const file = connection.getDb();
    // Checked before the damage, so that a file from a newer version is never offered to be
    // replaced.
    if (Number(file.pragma('user_version', { simple: true })) > SERVICE_FILE_VERSION) return newerServiceQuestion(path);
    return file.pragma('quick_check(1)', { simple: true }) === 'ok' ? null : damagedServiceQuestion(path); // a small file
  } catch (error) {
    // Only real damage leads to a question. Any other error gives null, and mendServiceFile then
    // answers true.
    return isDamage(error) ? damagedServiceQuestion(path) : null;
  } finally {
    connection.close();
  }
}

const TRY_AGAIN = [{ value: 'again', label: 'Try again' }];
const BEGIN_NEW = { value: 'new', label: 'Set it aside and begin a new one' };
const WITHOUT_SERVICE = { value: 'later', label: 'Go on without signing in' };

/**
 * Only damage offers a new file. A full disk or an unknown error leaves nothing but another try,
 * so that readable hands are not set aside for a passing trouble.
 */
function questionAfter(failure: Error, path: string): StartQuestion {
  if (isDamage(failure)) return damageQuestion(path, false);
  if (failure instanceof NewerFileError) return newerFileQuestion(path);
  if (isDiskFull(failure)) {
    return {
      title: 'Your disk is full',
      text: 'Ostelvan needs some free space to open your hands. Nothing is lost: free some space, then try again.',
      path,
      choices: TRY_AGAIN,
    };
  }
  return {
    title: "Your hands can't be opened",
    text: `The file that holds them is there, but it can't be used: ${failure.message}.`,
    path,
    choices: TRY_AGAIN,
  };
}

/**
 * `canBeOpened` is true when the file did open and only a note speaks of damage. After a failure
 * there is nothing to open, so that choice is missing.
 */
const damageQuestion = (path: string, canBeOpened: boolean): StartQuestion => ({
  title: 'The file with your hands is damaged',
  text:
    'Ostelvan can set it aside and begin a new one. Nothing is deleted: the damaged file stays in its folder under another ' +
    'name. The hand histories of your poker rooms are not touched, so you can import them again.',
  path,
  choices: [BEGIN_NEW, ...(canBeOpened ? [{ value: 'open', label: 'Open it all the same' }] : [])],
});

const heldFileQuestion = (path: string): StartQuestion => ({
  title: 'Another program uses the damaged file',
  text:
    'Ostelvan can set it aside as soon as that program lets go of it. It may be a backup or a virus scanner: wait a moment or ' +
    'close it, then try again.',
  path,
  choices: TRY_AGAIN,
});

/** Nothing but the end: set aside, the hands would be missing in the newer version, too. */
const newerFileQuestion = (path: string): StartQuestion => ({
  title: 'Your hands need a newer Ostelvan',
  text:
    `You have opened version ${version}, but a newer one has changed the file with your hands since. Nothing is lost, and nothing ` +
    'was changed now: quit, then open the newest version, or install it again if you no longer have it.',
  path,
  choices: [],
});

const damagedServiceQuestion = (path: string): StartQuestion => ({
  title: 'The file with your account is damaged',
  text:
    'Until there is a new one, nobody can sign in. Ostelvan can set it aside and begin anew: the damaged file stays in its ' +
    'folder under another name. Your hands lie elsewhere and are not touched.',
  path,
  choices: [BEGIN_NEW, WITHOUT_SERVICE],
});

/**
 * There is no choice to begin anew here, since the file is intact and the newer version can still
 * use it.
 */
const newerServiceQuestion = (path: string): StartQuestion => ({
  title: 'Your account needs a newer Ostelvan',
  text:
    `You have opened version ${version}, but a newer one has changed the file with your account and your solved hands since. ` +
    'Nothing was changed now. Quit and open the newest version, or go on without signing in: your hands are all here.',
  path,
  choices: [WITHOUT_SERVICE],
});
