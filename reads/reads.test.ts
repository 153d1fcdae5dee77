import { beforeAll, expect, test } from 'vitest';
import { createLedger } from '../readWorker/ledger';
import type { ReadEnvelope } from '../readWorker/protocol';
import type { SolveGraph } from '../study/solves';
import { solveTree } from '../testing/solvedTree';
import { slotsIn } from '../words/fillText';
import { COPY_DECKS, type CopyKey } from './copy/decks';
import { foldCallRaise } from './decision/readDecision';
import { buildFiredReads, buildReadLedger } from './fired/firedReads';
import { buildReadOutlook } from './outlook/buildReadOutlook';
import { familyInText, shortFamilyName } from './phrases/handNames';
import { classifyReadWord } from './readWord/readWord';

const TURN = 'flop > X,X > 4d';
const RIVER = `${TURN} > X,B 36,C > 2c`;

let graph: SolveGraph;
let answers: ReadEnvelope[] = [];
const ledger = createLedger({ nowMs: () => 0, answer: (_, envelope) => void answers.push(envelope) });

beforeAll(() => {
  const [oop, ip] = ['ATs JTs 99 87s AKs', 'AKs ATs QJs TT 88'];
  graph = solveTree({ board: 'Ks 8s 3d', oop, ip, streets: [TURN, 'flop > X,B 36,C > 4d', RIVER] });
  ledger({ type: 'graph', graph });
});

function readHand(artifactId: string, nodeIndex: number, combo: string) {
  answers = [];
  ledger({ type: 'build', requestId: 1, activeArtifactId: artifactId, nodeIndex, combo });
  const { chain, nextStreet, record } = answers[0]!;
  const node = nodesOf(artifactId)[nodeIndex]!;
  const outlook = buildReadOutlook(chain!, {
    nextStreet,
    record,
    potBB: node.pot / 10,
    positions: { hero: 'BB', villain: 'BTN' },
  });
  const word = classifyReadWord(chain!);
  const reads = buildFiredReads(chain!, { cls: word?.cls, mech: outlook.read.mech, record });
  return { outlook, word, reads, steps: buildReadLedger(chain!), record: record! };
}
const nodesOf = (artifactId: string) => graph.artifacts[artifactId]!.job.result!.viewer.nodes;

/** From the flop to the river, first to act and last, against bets, raises and all-ins: a hand of each starting hand. */
const everyRead = () =>
  Object.keys(graph.artifacts).flatMap(id =>
    nodesOf(id).flatMap(({ node_index, combos, history }) =>
      Object.values(combos)
        .map(([first]) => first!.combo)
        .map(combo => ({ place: `${id} after "${history}" with ${combo}`, ...readHand(id, node_index, combo) })),
    ),
  );

test('no text holds a key or an empty slot, every marked word has its evidence, and no row is wrong about a fold', () => {
  const open: string[] = [];
  globalThis.__copySlotRecorder = (key, slots) => {
    const wanted = COPY_DECKS[key as CopyKey].flatMap(slotsIn);
    open.push(...wanted.filter(slot => slots[slot] == null).map(slot => `${slot} of ${key}`));
  };
  const all = everyRead();
  globalThis.__copySlotRecorder = undefined;
  expect(all.length).toBeGreaterThan(100);
  for (const { place, outlook, word, reads, steps, record } of all) {
    const { evidence, ...shown } = outlook;
    const texts = textsIn([shown, word, reads, steps, [...evidence.values()]]);
    expect(
      texts.filter(text => /[a-z]+_[a-z]+|[{}]|undefined|null|NaN/.test(text)),
      place,
    ).toEqual([]);
    const claims = [...claimsIn([shown, reads]), ...outlook.chips.map(({ claim }) => claim)];
    expect(
      claims.filter(claim => !evidence.has(claim)),
      place,
    ).toEqual([]);

    const bet = [record.traces?.chosen, record.traces?.alternative].find(trace => /^[BRA]/.test(trace?.action ?? ''));
    const [answer] = bet?.points ?? [];
    const families = answer && 'by_bucket' in answer ? Object.entries(answer.by_bucket ?? {}) : [];
    for (const { line1 } of outlook.range?.buckets ?? []) {
      const folding = /expect his (.*) to fold/.exec(line1?.text ?? '')?.[1]?.split(' and ') ?? [];
      for (const name of folding) {
        const named = families.filter(([family]) => familyInText(shortFamilyName(family)) === name);
        const isFolding = named.some(([, { actions }]) => foldCallRaise(actions).fold >= 0.5);
        expect(named.length === 0 || isFolding, `${place}: ${line1?.text}`).toBe(true);
      }
    }
  }
  expect(open).toEqual([]);
});

/** Names, not texts. */
const NAMES = [
  'id',
  'key',
  'kind',
  'icon',
  'claim',
  'mech',
  'field',
  'type',
  'role',
  'word',
  'cls',
  'mode',
  'step',
  'gate',
];

function textsIn(value: unknown): string[] {
  if (typeof value === 'string') return [value.replace(/\]\([^)]*\)/g, ']')];
  return Object.entries(value ?? {}).flatMap(([name, inside]) => (NAMES.includes(name) ? [] : textsIn(inside)));
}

function claimsIn(value: unknown): string[] {
  if (typeof value === 'string') return [...value.matchAll(/\]\(([^)]+)\)/g)].map(([, claim]) => claim!);
  const { s, claim } = (value ?? {}) as { s?: string; claim?: string };
  return [...(s && claim ? [claim] : []), ...Object.values(value ?? {}).flatMap(claimsIn)];
}
