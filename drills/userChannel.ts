/** Keys and names of channels are joined with these signs, so no part of one may hold them. */
export const sanitizeKeyPart = (value: unknown) => String(value ?? '').replace(/[|\\:#?&]/g, '-');

/** The realtime channel of a user, on which he hears of the hands that he drills. */
export const userChannel = (userId: string) => `user-${sanitizeKeyPart(userId)}`;
