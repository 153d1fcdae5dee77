// For `node --import`: runs TypeScript in a process and in all of its threads, which `--import tsx` leaves out.
import { register } from 'tsx/esm/api';

register();
