/*
 * Turns the hands of a session or sitting into one text file, registers it with the service, and
 * later reads back what the service made of it. The work has two steps: prepareUpload builds the
 * file and stores the service's id in the container's row, then uploadSessionFile sends the bytes.
 * That stored id ties the later reads to the container, and it is dropped once the service no
 * longer knows it or holds other hands under it. Opponent profiles go separately, and the upload
 * does not depend on them.
 */
import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import type { AnalysisContainer, ContainerOrId } from '../../../bridge/requests/analysis';
import type { SessionRow, SittingRow } from '../../../bridge/rows';
import type { ServerSessionRecord, SessionUploadFile } from '../../../bridge/service';
import { decodeText } from '../../../handHistory/decodeText';
import type { Villain } from '../../../handHistory/villains';
import type { DueStudy } from '../../database/queries/dueResults';
import { readWithQueryWorker } from '../../processes/runWithQueryWorker';
import type { Services } from '../../services';
import { type Containers, toContainer } from './containers';
import { isUnknown, mayWorkLater, ServiceError } from './serviceError';
import { reach, type ServiceRequests } from './serviceRequests';
import type { ProfileVillains } from './villainProfiles';

export type Uploads = ReturnType<typeof createUploads>;

export type PreparedUpload = {
  remoteSessionId: string;
  /** Takes the file, and shall see no token of ours. */
  presignedUrl: string;
  handCount: number;
  /** The hand history, as UTF-8. */
  file: Blob;
};

/**
 * usedHands and skippedHands add up to the number of ids asked for, so skippedHands counts those
 * without usable text.
 */
type RebuiltFile = { file: Blob; usedHands: number; skippedHands: number; villains: Villain[] };

/** So many take the query process some hundredths of a second. Between two of them it answers the screens. */
const HANDS_AT_ONCE = 200;
const UPLOADED_WITHIN_MS = 30 * 60_000;

type Parts = {
  services: Services;
  requests: ServiceRequests;
  containers: Containers;
  profileVillains: ProfileVillains;
};

/** Makes a session of the service out of one of ours, or out of a sitting. */
export function createUploads({ services, requests, containers, profileVillains }: Parts) {
  const { db, getContainerRow, updateContainerRow, getContainerHandsLightweight } = containers;

  /** Everything but the file itself: whoever wants to hear how it is read subscribes before he sends it. */
  async function prepareUpload(container: AnalysisContainer): Promise<PreparedUpload> {
    const { kind, id } = container;
    const row = getContainerRow(container);
    if (!row) throw new Error(`${kind === 'sitting' ? 'Sitting' : 'Session'} not found: ${id}`);
    const hands = await getContainerHandsLightweight(container);
    const rebuilt = await rebuildHandHistoryText(hands.map(hand => hand.id));
    // Only session rows have a filename, which tells the two kinds apart. The file is finished
    // before the service is asked, so a missing text or file throws without leaving an empty
    // session there.
    const file = 'filename' in row ? await fileOfSession(row, rebuilt) : fileOfSitting(row, rebuilt);

    const answer = await requests.ask('POST /v1/sessions', {
      body: { force: true, files: [describe(row, file.size)] },
    });
    // One file was described, so the first entry is the one that belongs to it.
    const created = answer.data?.[0];
    if (!created) throw new Error('No session data returned from server');
    const remoteSessionId = String(created._id);
    // Written before the file is sent; uploadSessionFile takes results_due back if sending fails
    // for good. The count includes hands without text, because findServerSession compares it with
    // the full list. With 500 hands, 3 of them without text, storing 497 would make the session
    // look grown at once.
    updateContainerRow(container, {
      remote_id: remoteSessionId,
      uploaded_hand_count: hands.length,
      results_due: 1,
      sync_status: 'synced',
      synced_at: new Date().toISOString(),
    });

    // The service reads the hands better when it knows who played. It reads them without, too.
    await sendVillainProfiles(container, remoteSessionId, rebuilt.villains).catch(error => {
      console.warn(`[AnalysisService] Failed to send ${kind} villain profiles:`, (error as Error).message);
    });
    // A sitting's file lacks the skipped hands, so they are not counted. A session with skipped
    // hands is sent from its original file instead, and keeps its full count.
    const handCount = kind === 'sitting' ? rebuilt.usedHands : hands.length;
    return { remoteSessionId, presignedUrl: created.url, handCount, file };
  }

  async function rebuildHandHistoryText(handIds: number[]): Promise<RebuiltFile> {
    const pieces: (string | Blob)[] = [];
    const villains = new Map<string, Villain>();
    let usedHands = 0;
    // 450 ids make three reads, of 200, 200 and 50, one after the other, so the text keeps the
    // order of the ids.
    for (let start = 0; start < handIds.length; start += HANDS_AT_ONCE) {
      const ids = handIds.slice(start, start + HANDS_AT_ONCE);
      const part = await readWithQueryWorker(services, 'db', 'readUploadPart', ids);
      usedHands += part.usedHands;
      // An opponent met in several parts stays one entry, with the data of the last part.
      for (const villain of part.villains) villains.set(villain.name, villain);
      // A part without text adds nothing, not even a separator. Texts A, none and C become A, a
      // blank line, C.
      if (part.text) pieces.push(pieces.length > 0 ? '\n\n' : '', new Blob([part.text]));
    }
    if (usedHands > 0) pieces.push('\n');
    const skippedHands = handIds.length - usedHands;
    return { file: new Blob(pieces), usedHands, skippedHands, villains: [...villains.values()] };
  }

  /** Where a hand has lost its text, the whole file serves. */
  async function fileOfSession({ id, file_path: path }: SessionRow, rebuilt: RebuiltFile): Promise<Blob> {
    // Without the first condition a session with no hands at all would count as whole, since
    // nothing was skipped, and an empty file would go out.
    const isWhole = rebuilt.usedHands > 0 && rebuilt.skippedHands === 0;
    console.log(`[AnalysisService] Session ${id} is sent from its ${isWhole ? 'stored hands' : 'file'}`);
    if (isWhole) return rebuilt.file;
    if (!path || !existsSync(path)) {
      throw new Error(`Hand history file not found: ${path}. The file may have been moved or deleted.`);
    }
    // A Blob stores strings as UTF-8, so the size told to the service is that of the decoded text,
    // which can differ from the size on disk.
    return new Blob([decodeText(await readFile(path))]);
  }

  function fileOfSitting({ id }: SittingRow, { file, usedHands, skippedHands }: RebuiltFile): Blob {
    // A sitting has no file of its own to fall back on. Some missing hands are tolerated with a
    // warning, but none left ends the upload.
    if (usedHands === 0) throw new Error(`Sitting ${id} has no rebuildable hand text (skipped ${skippedHands}).`);
    if (skippedHands > 0) {
      console.warn(`[AnalysisService] Sitting ${id}: ${skippedHands} hands had no text and were skipped`);
    }
    return file;
  }

  // Failures are left to the caller: prepareUpload logs them and goes on, sendProfilesAgain passes
  // them up.
  async function sendVillainProfiles({ kind, id }: AnalysisContainer, remoteSessionId: string, villains: Villain[]) {
    const sessionIds = kind === 'sitting' ? db().getSittingSessionIds(id) : [id];
    const profiles = await profileVillains(villains, { sessionIds });
    if (!profiles) return;
    await requests.ask('PATCH /v1/sessions/:id', {
      path: { id: remoteSessionId },
      body: { villainProfiles: profiles },
    });
    console.log(`[AnalysisService] Sent ${Object.keys(profiles).length} villain profiles`);
  }

  async function sendFile({ remoteSessionId, presignedUrl, file }: PreparedUpload) {
    if (await requests.isLocal()) {
      const path = { id: remoteSessionId };
      await requests.ask('PUT /v1/sessions/:id/upload', { path, body: file, timeoutMs: UPLOADED_WITHIN_MS });
      return;
    }
    // A bare fetch instead of requests.ask, so that no Authorization header goes to the presigned
    // address.
    const response = await reach(
      fetch(presignedUrl, {
        method: 'PUT',
        headers: { 'Content-Type': 'text/plain' },
        body: file,
        signal: AbortSignal.timeout(UPLOADED_WITHIN_MS),
      }),
    );
    // fetch does not reject on an HTTP error status, so it has to be checked here. The status goes
    // along for mayWorkLater to judge.
    if (!response.ok) {
      throw new ServiceError(`Failed to upload file to S3: ${response.statusText}`, { status: response.status });
    }
  }

  /** Fails where there is none, and where it is another one. Then nobody asks for it again: the hands can be sent anew. */
  async function readServerSession(study: DueStudy): Promise<ServerSessionRecord | null> {
    const { container, remoteSessionId } = study;
    try {
      const answer = await requests.ask('GET /v1/sessions/:id', { path: { id: remoteSessionId } });
      if (answer.status === 'success' && answer.fileUpload) {
        if (containers.isOurs(container, answer.fileUpload)) return answer.fileUpload;
        // Thrown inside the try with status 404, so it passes through the same catch as an answer
        // from the service that the session is gone.
        throw new ServiceError(`Session ${remoteSessionId} has other hands`, { status: 404 });
      }
      console.warn('[AnalysisService] Unexpected session from server:', answer);
      return null;
    } catch (error) {
      if (isUnknown(error)) forgetServerSession(study);
      throw error;
    }
  }

  function forgetServerSession({ container, remoteSessionId }: DueStudy) {
    // The container may have been sent anew while the request was running. Then the row holds a
    // newer id, which must not be erased because the old one is gone.
    if (getContainerRow(container)?.remote_id !== remoteSessionId) return;
    updateContainerRow(container, { remote_id: null, results_due: 0 });
    services.window?.send('sessions:analysis-changed', container);
  }

  /** Null when there is none, or none that can be read now. */
  async function fetchSessionFromServer(study: DueStudy): Promise<ServerSessionRecord | null> {
    try {
      // The await matters: without it a rejection would leave this function without passing
      // through the catch.
      return await readServerSession(study);
    } catch (error) {
      const { remoteSessionId } = study;
      console.warn(`[AnalysisService] Could not read server session ${remoteSessionId}:`, (error as Error).message);
    }
    return null;
  }

  /** Null for what was never sent. `grown`: hands have come since then. */
  async function findServerSession(containerOrId: ContainerOrId) {
    const container = toContainer(containerOrId);
    const row = getContainerRow(container);
    if (!row?.remote_id) return null;
    const remoteSessionId = String(row.remote_id);
    const session = await readServerSession({ container, remoteSessionId });
    if (!session) return null;

    const uploadedHands = row.uploaded_hand_count ?? session.noHands ?? 0;
    // Old versions did not count what they sent. What they have finished stays finished.
    const isCounted = row.uploaded_hand_count !== null || !row.analysis_complete;
    const isAtRest = session.status === 'processed' && session.study?.status !== 'running';
    const mayHaveGrown = uploadedHands > 0 && isCounted && isAtRest;
    // The hands are loaded only if the earlier conditions hold. 200 sent and 230 now means grown,
    // but not while the service is still processing or a study is running.
    const grown = mayHaveGrown && (await getContainerHandsLightweight(container)).length > uploadedHands;
    return { remoteSessionId, session, grown };
  }

  return {
    prepareUpload,
    readServerSession,
    fetchSessionFromServer,

    /** As with the upload, from what is known now. */
    async sendProfilesAgain(container: AnalysisContainer, remoteSessionId: string) {
      const hands = await getContainerHandsLightweight(container);
      const { villains } = await rebuildHandHistoryText(hands.map(({ id }) => id));
      await sendVillainProfiles(container, remoteSessionId, villains);
    },

    /** The service reads the file as soon as it has it. */
    async uploadSessionFile(container: AnalysisContainer, upload: PreparedUpload) {
      try {
        await sendFile(upload);
      } catch (error) {
        // After a failure that may pass, the row stays as prepareUpload left it, with its results
        // still due. The error goes to the caller either way.
        if (!mayWorkLater(error)) updateContainerRow(container, { sync_status: 'error', results_due: 0 });
        throw error;
      }
    },

    findServerSession,

    /** An earlier upload that still serves. */
    async existingServerSession(containerOrId: ContainerOrId) {
      // The handler returns nothing, so an unreadable upload counts as none and the caller gets
      // null.
      const found = await findServerSession(containerOrId).catch(error => {
        console.warn('[AnalysisService] An earlier upload could not be read:', (error as Error).message);
      });
      return found?.session.status === 'processed' ? found : null;
    },
  };
}

/**
 * A sitting has no file name, so one is made from its id: sitting 12 with 4 tables and no title
 * becomes sitting-12.txt, titled "4 tables". An untitled session is titled by its file name.
 */
function describe(row: SessionRow | SittingRow, fileSize: number): SessionUploadFile {
  const { room, stakes, session_start: playedOn } = row;
  const shared = { fileSize, analyze: false, room, stakes, playedOn };
  return 'filename' in row
    ? { ...shared, fileName: row.filename, gameType: row.game_type, title: row.title || row.filename }
    : {
        ...shared,
        fileName: `sitting-${row.id}.txt`,
        gameType: 'cashgame',
        title: row.title || `${row.table_count} tables`,
      };
}
