import type { AnalyzeTextRequest, CheckTextRequest } from '../../../bridge/service';
import { splitFix } from '../../../handHistory/told/playersFix';
import { type Endpoints, forUser, refuse } from '../../ground/http';
import type { startAnalysisRequests } from '../analysisRequests';
import type { HandStorage } from '../handStorage';
import { createPictureReader } from './pictures';
import { askWhetherRight, checkOf, readTelling } from './readTelling';
import { createTextReader } from './textReader';

type Parts = { hands: HandStorage; requests: ReturnType<typeof startAnalysisRequests> };

/** Hands that are told in words, pasted as a text, or shown in a picture. */
export function startTelling({ hands, requests }: Parts) {
  const texts = createTextReader();
  const pictures = createPictureReader(texts.read);
  const endpoints: Endpoints = {
    'POST /v1/hands/analyze-text': forUser(async ({ user, body }) => {
      const request = body as Partial<AnalyzeTextRequest | CheckTextRequest>;
      const { description } = request;
      if (typeof description !== 'string' || !description.trim()) return refuse(400, 'There is no text to analyse');
      let telling = await readTelling({ ...request, description }, texts.read);
      if ('parseOnly' in request && request.parseOnly === true) {
        // What is missing is asked for by the analysis.
        if (!telling.isHand) return { status: 'skip_confirmation' };
        const isAwaited = telling.isPasted || pictures.isTextOfLast(description) || splitFix(description).fix !== null;
        if (telling.isSure && !isAwaited) return { status: 'skip_confirmation' };
        return { status: 'confirmation_pending', data: checkOf(telling) };
      }

      const { requestId, embedFullSolver, modelMode, isOneOff, villainProfiles } =
        request as Partial<AnalyzeTextRequest>;
      if (typeof requestId !== 'string' || !requestId) return refuse(400, 'An analysis needs a requestId');
      if (telling.isHand && !telling.isSure) telling = askWhetherRight(telling);
      if (telling.isHand) {
        const { record, parsedHand, openStreet } = telling;
        // A hand of the player's own database was not told by him.
        const handId = isOneOff
          ? hands.addHand(user.id, record)
          : hands.addTold(user.id, record, { parsedHand, openStreet, isBrief: modelMode === 'fast' });
        if (typeof villainProfiles === 'object' && villainProfiles) hands.keepProfiles(handId, villainProfiles);
        requests.request({ requestId, handId, keepsFigures: embedFullSolver === true });
      } else requests.answer(requestId, telling.event, telling.data);
      return { status: 'accepted', requestId };
    }),

    'POST /v1/hands/analyze-image': forUser(async ({ body: { image } }) => {
      if (typeof image !== 'string' || !image) return refuse(400, 'There is no picture');
      return pictures.read(Buffer.from(image, 'base64'));
    }),

    'GET /v1/my-analyzed-hands': forUser(({ user, query }) => {
      const numberOf = (name: string, usual: number) => Math.max(0, Math.floor(Number(query.get(name) ?? usual)) || 0);
      return {
        status: 'success',
        data: { hands: hands.sentSingly(user.id, numberOf('limit', 50), numberOf('offset', 0)) },
      };
    }),
  };
  return {
    endpoints,
    readMessage: texts.readMessage,
    async stop() {
      await Promise.all([pictures.stop(), texts.stop()]);
    },
  };
}
