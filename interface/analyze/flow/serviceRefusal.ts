import { SERVICE_IS_STARTING } from '../../../bridge/outside';
import { isServiceStarting, RequestError } from '../../service/request';

type Refusal = { message?: string; code?: string; error?: { message?: string } };

/** What the service says where it refuses. Without a `status` no answer came. */
export function refusalOf(error: unknown): { status?: number; code?: string; message?: string } {
  if (isServiceStarting(error)) return { code: 'SERVICE_UNAVAILABLE', message: SERVICE_IS_STARTING };
  if (!(error instanceof RequestError)) return {};
  const { error: inner, message, code } = (error.response?.data ?? {}) as Refusal;
  return { status: error.status, code, message: inner?.message ?? message };
}
