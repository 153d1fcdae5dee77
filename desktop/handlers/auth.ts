import type { Handlers } from '../../bridge/requests';
import { answering } from './missing';

const error = 'Sign-in service not initialized';

export const authHandlers = {
  'auth:login': answering({ success: false, error }),
  'auth:cancelLogin': answering({ success: false, error }),
  'auth:logout': answering({ success: false, error }),
  'auth:getToken': answering({ success: false, token: null, error }),
  'auth:isAuthenticated': answering({ success: true, isAuthenticated: false }),
  'auth:getUser': answering({ success: false, user: null, error }),
  'auth:refreshToken': answering({ success: false, token: null, error }),
} satisfies Partial<Handlers>;
