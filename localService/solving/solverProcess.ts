import { availableParallelism, constants, setPriority } from 'node:os';
import type { SolverNews } from './solver';
import { startSolverCrew } from './solverCrew';

/** Solves streets with all cores, until the service ends it or has gone. */
// The player may be at the tables meanwhile, so everything else goes first. Among many tests that could take forever.
const isTest = process.env.OSTELVAN_SERVICE_TEST === '1';
if (!isTest) setPriority(constants.priority.PRIORITY_LOW); // the threads inherit it
process.once('disconnect', end);
process.on('message', startSolverCrew(availableParallelism(), tell));
if (!process.connected) end(); // the service has gone before we listened

/** News may get lost: when the service has gone, so do we. After a failure nobody can go on here. */
function tell(news: SolverNews) {
  process.send!(news, undefined, undefined, 'error' in news ? end : () => {});
}

/** An orderly exit would wait for the threads, which may wait for each other: now and then such a process stayed forever. */
function end() {
  process.kill(process.pid, 'SIGKILL');
}
