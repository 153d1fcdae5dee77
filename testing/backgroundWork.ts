/*
 * Lets tests compare the hand totals that the page reads in different ways, and kill a child
 * process of the application, found by its command line.
 */
import { execFileSync } from 'node:child_process';
import { expect, vi } from 'vitest';
import type { RunningApplication } from './application';

/** What the page can read of the hands. */
export const readTotals = ({ page }: RunningApplication) =>
  page.evaluate(async () => {
    const { getSessions, getSittings, getDashboardStats } = window.ostelvan.db;
    const count = (rows: { hand_count: number }[]) => rows.reduce((total, row) => total + row.hand_count, 0);
    const sessions = await getSessions();
    const { totalHands } = await getDashboardStats();
    return {
      hands: count(sessions),
      cashHands: count(sessions.filter(session => session.game_type === 'cashgame')),
      inSittings: count(await getSittings()),
      totalHands,
    };
  });

/** Ends a background process of the application from outside, as soon as there is one. */
export async function killProcess(app: RunningApplication, name: string) {
  const pid = await vi.waitFor(() => pidOf(app, name));
  process.kill(pid, 'SIGKILL');
  // Signal 0 only asks whether the process exists. ESRCH says that it is gone, so the caller goes
  // on after its end.
  await vi.waitFor(() => expect(() => process.kill(pid, 0)).toThrow('ESRCH'));
}

/**
 * Looks at direct children only, and the first match wins. It throws when there is none, which
 * makes `killProcess` try again.
 */
export function pidOf(app: RunningApplication, name: string): number {
  const children = execFileSync('ps', ['-o', 'pid=,args=', '--ppid', String(app.process.pid)], { encoding: 'utf8' });
  const child = children.split('\n').find(line => line.includes(name));
  if (!child) throw new Error(`There is no process "${name}"`);
  // Reads past the padding before the pid and stops at the blank after it.
  return Number.parseInt(child, 10);
}
