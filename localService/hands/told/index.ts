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
      const isOnlyCheck = 'parseOnly' in request && request.parseOnly === true;
      const description = textIn(request);
      if (!description.trim()) return refuse(400, 'There is no text to analyse');
      const isOfPicture = pictures.hasTextOf(description);
      let telling = await readTelling({ ...request, description, isOnlyCheck, staysHere: isOfPicture }, texts.read);
      if (isOnlyCheck) {
        // What is missing is asked for by the analysis.
        if (!telling.isHand) return { status: 'skip_confirmation' };
        const isAwaited = telling.isPasted || isOfPicture || splitFix(description).fix !== null;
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

/**
 * The text of a request. After a check it is the one that was checked: the description lacks what was mended since. Of one that is longer
 * than anybody tells a hand, the beginning has the first of many pasted hands, and the end whatever was mended.
 */
function textIn({ description, fullHand }: Partial<AnalyzeTextRequest>): string {
  const text = typeof fullHand?.description === 'string' ? fullHand.description : description;
  if (typeof text !== 'string') return '';
  return text.length <= LONGEST ? text : `${text.slice(0, LONGEST / 2)}\n${text.slice(-LONGEST / 2)}`;
}
const LONGEST = 50_000;
