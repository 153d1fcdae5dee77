/*
 * Shows a training plan in each of its states, chosen by the query. Plans are built once at import
 * from lists of surfaces and citations, the account is set to signed in, and window.fetch is
 * replaced to serve them after a short wait. Starting a drill is answered with an error, whatever
 * the state.
 */
import { HAND_FUNCTION_LABELS, type HandFunction } from '../../../drills/handFunction';
import type { BlockCitation, PlanBlock, TrainingPlan } from '../../../drills/trainingPlan';
import { authStore } from '../../../interface/account/authStore';
import { outside } from '../../../interface/service';

/**
 * A service that has made a training plan. `?plan=next` follows a finished one, `complete` is finished itself, `none` is still to
 * come, `shaping` almost there, and `fails` can't be read. `?start=422` refuses its drills.
 */
const wanted = new URLSearchParams(location.search);

const TURN: BlockCitation = {
  confirmed: [{ title: 'Folding too often on the turn', examples: 14, health: 'chronic', sources: ['session'] }],
};
/**
 * Goes by the place of a block. The second cites the same title from two sources, and the third
 * has only a provisional count.
 */
const citations: BlockCitation[] = [
  TURN,
  { confirmed: [...TURN.confirmed!, { title: 'Folding too often on the turn', examples: 3, sources: ['drill'] }] },
  { provisionalCount: 2 },
  TURN,
  TURN,
];
const blockOf = (handFunction: HandFunction, street: string, place: number, handsPlayed: number): PlanBlock => ({
  key: `overfold|${handFunction}|${street}`,
  order: place + 1,
  handLabel: HAND_FUNCTION_LABELS[handFunction],
  signature: { axis: 'overfold', handFunction, context: { street } },
  handFunction,
  street,
  handsPlayed,
  citation: citations[place]!,
  handsToComplete: 10,
});
const SURFACES = [
  ['stable_bluff_catcher', 'turn'],
  ['weak_top_pair', 'river'],
  ['leveraged_draw', 'flop'],
  ['weak_bluff_catcher', 'turn'],
  ['overpair', 'river'],
] as const;
/**
 * Takes one count of played hands per block. The place also picks the surface and the citation,
 * both lists of five, so more than five counts would fail.
 */
const blocksOf = (played: number[]) =>
  played.map((hands, place) => blockOf(SURFACES[place]![0], SURFACES[place]![1], place, hands));

/**
 * A block needs 10 hands, so the counts 10, 4, 12, 0 and 0 show two finished blocks, one begun and
 * two untouched.
 */
const plan: TrainingPlan = {
  eligible: true,
  title: 'Folding too often',
  axis: 'overfold',
  blocks: blocksOf([10, 4, 12, 0, 0]),
  evidence: { confirmed: 2, provisional: 2 },
  otherThemes: [{ title: 'Missing bets' }, { title: 'Raising too often' }],
};
const lastCompleted = { title: 'Betting too often', blocks: blocksOf([10, 11]) };
/**
 * In complete every count has reached 10. A state that isn't a key here, such as none given, falls
 * back to the plan above.
 */
const PLANS: Record<string, TrainingPlan> = {
  next: { ...plan, blocks: blocksOf([0, 0]), cycle: { lastCompleted } },
  complete: { ...plan, blocks: blocksOf([10, 11, 14]) },
  none: { eligible: false, reason: 'no_drillable_signatures' },
  shaping: { eligible: false, reason: 'not_enough_blocks', bestThemeTitle: 'Missing bets', blocksAvailable: 1 },
};

authStore.setState({ isAuthenticated: true, isLoading: false });
outside.serviceUrl = `${location.origin}/plans`;
Object.assign(window.ostelvan, { auth: { getToken: async () => ({ success: true, token: 'gallery' }) } });
/**
 * Kept before the replacement, which needs it for addresses outside of /plans.
 */
const askOthers = window.fetch;
window.fetch = async (address, options) => {
  const { pathname } = new URL(String(address), location.origin);
  if (!pathname.startsWith('/plans')) return askOthers(address, options);
  await new Promise(resolve => setTimeout(resolve, Number(wanted.get('waitMs') ?? 200)));
  const state = wanted.get('plan') ?? '';
  if (state === 'fails') return Response.json({ message: 'Out of reach' }, { status: 500 });
  if (pathname.endsWith('/training-plan')) return Response.json({ data: PLANS[state] ?? plan });
  if (pathname.endsWith('/leak-patterns')) return Response.json({ data: {} });
  // Whatever else is asked under /plans ends here, with 500 unless the query names another status.
  return Response.json({ message: 'No such hands' }, { status: Number(wanted.get('start') ?? 500) });
};
