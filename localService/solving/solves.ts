import type { SolveState } from '../../bridge/service';
import type { StreetProblem } from '../../solver/street';
import type { State } from '../ground/state';
import type { StoredSolve } from './solveStreet';

export type Solves = ReturnType<typeof openSolves>;

/** A solve that waits. Urgent is what a player looks at. */
export type WaitingSolve = { key: string; problem: StreetProblem; isUrgent: boolean };

type SolveRow = { key: string; status: 'queued' | 'ready' | 'failed'; error: string | null };

/** Every solve that was ever asked for. What is ready stays, and what waits outlives the service. */
export function openSolves(state: State) {
  state.exec(`
    CREATE TABLE IF NOT EXISTS solves (
      key TEXT PRIMARY KEY,
      status TEXT NOT NULL,
      is_urgent INTEGER NOT NULL,
      asked_at_ms INTEGER NOT NULL,
      problem TEXT,        -- only while it waits
      error TEXT,          -- JSON: code and message
      artifact BLOB,       -- zipped JSON text
      artifact_bytes INTEGER
    );
    CREATE INDEX IF NOT EXISTS solves_waiting ON solves (is_urgent DESC, asked_at_ms) WHERE status = 'queued';
    -- A flop can stand in for another one with the same name, when the stacks are near enough.
    CREATE TABLE IF NOT EXISTS solved_flops (
      spot TEXT NOT NULL, stack_chips INTEGER NOT NULL, solve_key TEXT NOT NULL REFERENCES solves,
      PRIMARY KEY (spot, stack_chips, solve_key)
    );
  `);
  const read = state.prepare<[key: string], SolveRow>('SELECT key, status, error FROM solves WHERE key = ?');
  const readArtifact = state.prepare<[key: string], StoredSolve & { artifact: Buffer }>(`
    SELECT artifact, artifact_bytes AS artifactBytes FROM solves WHERE key = ? AND status = 'ready'
  `);
  const readNext = state.prepare<[], { key: string; problem: string; is_urgent: number }>(`
    SELECT key, problem, is_urgent FROM solves WHERE status = 'queued' ORDER BY is_urgent DESC, asked_at_ms LIMIT 1
  `);
  // What failed is tried again when somebody asks again.
  const queue = state.prepare(`
    INSERT INTO solves (key, status, is_urgent, asked_at_ms, problem) VALUES (?, 'queued', ?, ?, ?)
    ON CONFLICT (key) DO UPDATE SET
      status = 'queued', is_urgent = max(is_urgent, excluded.is_urgent), problem = excluded.problem, error = NULL
    WHERE status <> 'ready'
  `);
  const finish = state.prepare(`
    UPDATE solves SET status = 'ready', artifact = ?, artifact_bytes = ?, problem = NULL, error = NULL WHERE key = ?
  `);
  const fail = state.prepare(`
    INSERT INTO solves (key, status, is_urgent, asked_at_ms, error) VALUES (?, 'failed', 0, ?, ?)
    ON CONFLICT (key) DO UPDATE SET status = 'failed', error = excluded.error, problem = NULL
  `);
  const nameFlop = state.prepare('INSERT OR IGNORE INTO solved_flops (spot, stack_chips, solve_key) VALUES (?, ?, ?)');
  const readFlops = state.prepare<[spot: string], { key: string; stackChips: number }>(`
    SELECT solve_key AS key, stack_chips AS stackChips FROM solved_flops JOIN solves ON key = solve_key
    WHERE spot = ? AND status = 'ready'
  `);

  return {
    find(key: string): Omit<SolveState, 'progress'> | null {
      const row = read.get(key);
      return row ? { solve_key: row.key, status: row.status, error: row.error && JSON.parse(row.error) } : null;
    },
    readArtifact: (key: string) => readArtifact.get(key) ?? null,
    nextWaiting(): WaitingSolve | null {
      const row = readNext.get();
      return row ? { key: row.key, problem: JSON.parse(row.problem), isUrgent: row.is_urgent === 1 } : null;
    },
    queue: ({ key, problem, isUrgent }: WaitingSolve) =>
      void queue.run(key, isUrgent ? 1 : 0, Date.now(), JSON.stringify(problem)),
    finish: (key: string, { artifact, artifactBytes }: StoredSolve) => void finish.run(artifact, artifactBytes, key),
    fail: (key: string, error: NonNullable<SolveState['error']>) =>
      void fail.run(key, Date.now(), JSON.stringify(error)),
    nameFlop: (spot: string, stackChips: number, key: string) => void nameFlop.run(spot, stackChips, key),
    solvedFlops: (spot: string) => readFlops.all(spot),
  };
}
