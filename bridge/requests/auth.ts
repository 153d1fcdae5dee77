import { request } from './request';

/** The sign-in. */
export const authRequests = {
  'auth:login': request<(options?: { forceLogin?: boolean }) => LoginAnswer>(),
  'auth:cancelLogin': request<() => { success: boolean; error?: string }>(),
  'auth:logout': request<() => { success: boolean; error?: string }>(),
  'auth:getToken': request<() => TokenAnswer>(),
  'auth:isAuthenticated': request<() => { success: boolean; isAuthenticated: boolean }>(),
  'auth:getUser': request<() => UserAnswer>(),
  'auth:refreshToken': request<() => TokenAnswer>(),
};

export type AuthEvents = {
  /** Told to every page. The one that asked may have been loaded anew meanwhile. */
  'auth:signed-in': [AuthUser];
};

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
