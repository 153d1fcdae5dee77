import type { SolveState } from '../../bridge/service';
import type { StreetProblem } from '../../solver/street';
import type { State } from '../ground/state';
import type { StoredSolve } from './solver';

export type Solves = ReturnType<typeof openSolves>;

/** What a solve is for: the highest comes first. The file keeps these numbers. */
export const RANK = {
  /** Somebody practises, and may get there. */
  ahead: 0,
  /** It belongs to a session that is studied. */
  studied: 1,
  /** A player looks at it right now. */
  watched: 2,
  /** He sits at a table, and the opponent can't act without it. */
  played: 3,
} as const;
export type Rank = (typeof RANK)[keyof typeof RANK];

export type WaitingSolve = { key: string; problem: StreetProblem; rank: Rank };

type SolveRow = { key: string; status: 'queued' | 'ready' | 'failed'; error: string | null };

/** Every solve that was ever asked for. What is ready stays, and what waits outlives the service. */
export function openSolves(state: State) {
  const read = state.prepare<[key: string], SolveRow>('SELECT key, status, error FROM solves WHERE key = ?');
  const readArtifact = state.prepare<[key: string], StoredSolve & { artifact: Buffer }>(`
    SELECT artifact, artifact_bytes AS artifactBytes FROM solves WHERE key = ? AND status = 'ready'
  `);
  const readNext = state.prepare<[], { key: string; problem: string; rank: Rank }>(`
    SELECT key, problem, rank FROM solves WHERE status = 'queued' ORDER BY rank DESC, asked_at_ms LIMIT 1
  `);
  // What failed is tried again when somebody asks again, and then only his rank counts.
  const queue = state.prepare(`
    INSERT INTO solves (key, status, rank, asked_at_ms, problem) VALUES (?, 'queued', ?, ?, ?)
    ON CONFLICT (key) DO UPDATE SET
      status = 'queued', rank = iif(status = 'queued', max(rank, excluded.rank), excluded.rank),
      problem = excluded.problem, error = NULL
    WHERE status <> 'ready'
  `);
  const finish = state.prepare(`
    UPDATE solves SET status = 'ready', artifact = ?, artifact_bytes = ?, problem = NULL, error = NULL WHERE key = ?
  `);
  const keep = state.prepare(`
    INSERT INTO solves (key, status, rank, asked_at_ms, artifact, artifact_bytes) VALUES (?, 'ready', 0, ?, ?, ?)
    ON CONFLICT (key) DO UPDATE SET
      status = 'ready', artifact = excluded.artifact, artifact_bytes = excluded.artifact_bytes, problem = NULL, error = NULL
  `);
  const fail = state.prepare(`
    INSERT INTO solves (key, status, rank, asked_at_ms, error) VALUES (?, 'failed', 0, ?, ?)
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
      return row ? { ...row, problem: JSON.parse(row.problem) } : null;
    },
    queue: ({ key, problem, rank }: WaitingSolve) => void queue.run(key, rank, Date.now(), JSON.stringify(problem)),
    finish: (key: string, { artifact, artifactBytes }: StoredSolve) => void finish.run(artifact, artifactBytes, key),
    /** A solve from elsewhere, or the same one in another form. */
    keep: (key: string, { artifact, artifactBytes }: StoredSolve) =>
      void keep.run(key, Date.now(), artifact, artifactBytes),
    fail: (key: string, error: NonNullable<SolveState['error']>) =>
      void fail.run(key, Date.now(), JSON.stringify(error)),
    nameFlop: (spot: string, stackChips: number, key: string) => void nameFlop.run(spot, stackChips, key),
    solvedFlops: (spot: string) => readFlops.all(spot),
  };
}
