import { RequestError } from '../../service/request';

type Refusal = { message?: string; code?: string; error?: { message?: string } };

/** What the service says where it refuses. Without a `status` no answer came. */
export function refusalOf(error: unknown): { status?: number; code?: string; message?: string } {
  if (!(error instanceof RequestError)) return {};
  const { error: inner, message, code } = (error.response?.data ?? {}) as Refusal;
  return { status: error.status, code, message: inner?.message ?? message };
}
