import { apiClient } from '../../../interface/service';

/** Has a hand studied that is told as a text, and gives what the service says of it, up to its end. */
export async function* studyEvents(description: string) {
  const requestId = crypto.randomUUID();
  await apiClient.post('/v1/hands/analyze-text', { description, requestId });
  for (let from = 0; ; ) {
    const { events, next } = (await apiClient.get(`/v1/analysis-requests/${requestId}/events`, { params: { from } }))
      .data.data;
    from = next;
    for (const { event, data } of events) {
      if (event === 'analysis_error') throw new Error(`The service can't study this hand: ${data.message}`);
      yield { event, data, handId: String(data.handId) };
      if (event === 'analysis_complete') return;
    }
    await new Promise(resolve => setTimeout(resolve, 250));
  }
}
