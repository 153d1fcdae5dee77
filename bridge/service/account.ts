/** What belongs to a user's account, and what he writes to the makers. */
export type AccountService = {
  'GET /v1/my-profile': { answer: { data: UserProfile } };
  'GET /v1/my-preferences': { answer: { preferences: Record<string, unknown> } };
  'PUT /v1/my-preferences': { body: { key: string; value: unknown }; answer: undefined };
  'POST /v1/users': { body: unknown; answer: { data: unknown } };
  'POST /v1/feedback': { body: { subject: string | null; message: string }; answer: undefined };
};

export type UserProfile = {
  user_id?: string;
  name?: string;
  created_at?: string;
  createdAt?: string;
  /** Questions to the coach. */
  chatMessagesThisMonth?: number;
  /** Names what gives the ids. Another service may give the same ids to other sessions and hands. */
  service?: string;
};
