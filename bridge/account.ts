/** The signed-in user, exactly as the identity provider describes him. The page reads these fields. */
export type AuthUser = {
  sub?: string;
  email?: string;
  name?: string;
  given_name?: string;
  nickname?: string;
  picture?: string;
};

export type LoginAnswer = { success: boolean; user?: AuthUser; error?: string };
export type UserAnswer = { success: boolean; user: AuthUser | null; error?: string };
export type TokenAnswer = { success: boolean; token: string | null; error?: string };
