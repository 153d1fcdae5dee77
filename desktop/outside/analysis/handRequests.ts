/*
 * Gets single hands analysed by the service and sends it profiles of the opponents in them. A
 * request is first written down, with its id and the hand's status, and then fired with what was
 * returned. Firing tries the id that the service gave the hand; without one, or when the service
 * no longer knows it, the hand's text goes out instead. That text comes from the stored record or
 * else from the file of the session.
 */
import { existsSync } from 'node:fs';
import type { HandRow } from '../../../bridge/rows';
import { handSourceText, readRecord, villainsOf } from '../../database/uploadTexts';
import { withHandFile } from '../../import/handFile';
import type { AnalysisSource } from './analysisRow';
import type { Containers } from './containers';
import { isUnknown } from './serviceError';
import type { ServiceRequests } from './serviceRequests';
import type { ProfileVillains } from './villainProfiles';

export type HandRequests = ReturnType<typeof createHandRequests>;

/** `analysisSource` changes when the service turns out not to have the hand any more. */
export type HandRequest = { requestId: string; analysisSource: AnalysisSource };

type Parts = { requests: ServiceRequests; containers: Containers; profileVillains: ProfileVillains };

/** Asks for the analysis of single hands: by the service's id, or with the hand's text when the service doesn't know it. */
export function createHandRequests({ requests, containers: { db }, profileVillains }: Parts) {
  function handOf(handId: number): HandRow {
    const hand = db().getHand(handId);
    if (!hand) throw new Error(`Hand not found: ${handId}`);
    return hand;
  }

  async function textOf(hand: HandRow): Promise<string> {
    const stored = handSourceText(readRecord(hand.raw_data));
    // An empty text counts as lost too and leads to the file.
    if (stored) return stored;
    console.log(`[AnalysisService] Hand ${hand.id} has lost its text, which may still be in the file of its session`);
    const text = await extractHandFromSessionFile(hand);
    if (text) return text;
    const reason = 'Could not find original hand history text. The hand may need to be re-imported.';
    throw new Error(`Failed to extract hand history text: ${reason}`);
  }

  async function extractHandFromSessionFile({ id, session_id, hand_id, index_in_session }: HandRow) {
    const path = db().getSession(session_id)?.file_path;
    // A missing session, path or file is an ordinary end of the search; `textOf` then throws.
    if (!path || !existsSync(path)) return null;
    try {
      return await withHandFile(path, async ({ hands, readHands }) => {
        const named = hand_id ? hands.find(({ key }) => key?.handid === hand_id) : undefined;
        // Hands may have gone from the file or come into it: in this one's place may lie another.
        const inPlace = hands[index_in_session ?? 0];
        // The place counts when the row has no id, or when what lies there has no key to compare.
        // Say the row has hand_id '12' and place 0, and the file holds just a hand keyed '11':
        // nothing is found, rather than the text of another hand being sent.
        const found = named ?? (hand_id && inPlace?.key ? undefined : inPlace);
        return found ? ((await readHands([found]))[0]?.text ?? null) : null;
      });
    } catch (error) {
      console.error(`[AnalysisService] Could not read hand ${id} from ${path}:`, error);
      return null;
    }
  }

  async function profilesFor({ id, session_id, raw_data }: HandRow) {
    // Profiles are an extra: when they can't be built, the failure is logged and null lets the
    // hand go out without them.
    try {
      const villains = villainsOf(readRecord(raw_data));
      return await profileVillains(villains, { sessionIds: [session_id], beforeHandId: id });
    } catch (error) {
      console.warn('[AnalysisService] Failed to build villain profiles:', (error as Error).message);
      return null;
    }
  }

  return {
    /** For a hand that came alone, from what is known now. */
    async sendProfilesAgain(handId: number, remoteId: string) {
      const villainProfiles = await profilesFor(handOf(handId));
      if (!villainProfiles) return;
      await requests.ask('PATCH /v1/hands/:id', { path: { id: remoteId }, body: { villainProfiles } });
    },

    /** From now on the hand is being analysed. The request's id names the channel on which everything is told. */
    prepareHandAnalysis(handId: number): HandRequest {
      // Throws for an unknown hand before anything is written.
      const { remote_id } = handOf(handId);
      db().updateHand(handId, { analysis_status: 'analyzing' });
      const requestId = `desktop_${handId}_${Date.now()}`;
      db().addDueAnalysis(requestId, handId);
      const analysisSource = remote_id ? 'synced' : 'one_off';
      console.log(`[AnalysisService] Request ${requestId} (${analysisSource})`);
      return { requestId, analysisSource };
    },

    async fireHandAnalysis(handId: number, request: HandRequest) {
      const { requestId } = request;
      const hand = handOf(handId);
      if (hand.remote_id) {
        try {
          await requests.ask('POST /v1/hands/:id/analyze', { path: { id: hand.remote_id }, body: { requestId } });
          return;
        } catch (error) {
          // Other failures go to the caller, and the id stays for a later attempt.
          if (!isUnknown(error)) throw error;
          db().updateHand(handId, { remote_id: null });
          // The caller's own object is changed, so whoever holds it sees which way the request
          // went.
          request.analysisSource = 'one_off';
        }
      }
      const description = await textOf(hand);
      const profiles = await profilesFor(hand);
      // The text goes under the same `requestId` as a refused attempt by id, so the channel that
      // was prepared stays right.
      await requests.ask('POST /v1/hands/analyze-text', {
        body: {
          description,
          requestId,
          stream: true,
          embedFullSolver: true,
          isOneOff: true,
          ...(profiles && { villainProfiles: profiles }),
        },
      });
    },
  };
}
