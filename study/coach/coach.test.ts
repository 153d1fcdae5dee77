import { expect, test } from 'vitest';
import { crewOfOne } from '../../solver/crew';
import { planStreet, solvePlan } from '../../solver/solve';
import type { StreetArtifact, StreetNode, StreetProblem } from '../../solver/street';
import { writeStreet } from '../../solver/writeStreet';
import { readShortHand } from '../../testing/shortHand';
import { type FlopSpot, flopSpotOf } from '../flopSpot';
import { solvedAnalysis } from '../handAnalysis';
import { type StudiedDecision, studyStreet } from '../studyStreet';
import { answerParts } from './answerParts';
import { answerFromSolve } from './answers';
import { type DecisionSpot, decisionSpotOf } from './decisionSpot';
import { readQuestions } from './question/readQuestions';

/** The hero checks and calls twice, then folds a pair of jacks. */
const hand = readShortHand({
  hero: 'BB',
  cards: 'JhJd',
  board: 'Qs7s2c5h9d',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b1.8, BB c',
  turn: 'BB x, BTN b6, BB c',
  river: 'BB x, BTN b14, BB f',
});
const spot = flopSpotOf(hand) as FlopSpot;

const range = (text: string) => text.split(' ').map((combo): [string, number] => [combo, 1]);
const sizes = { bets: [33, 66], raisePcts: [60] };
const betSizes = { oop: sizes, ip: sizes };
const SUITS = { c: 'c', d: 'd', h: 'h', s: 's' } as const;

/** Each street solved by itself, for a few hands. */
const streets = (['flop', 'turn', 'river'] as const).map((street, i) => {
  const problem: StreetProblem = {
    board: ['Qs', '7s', '2c', '5h', '9d'].slice(0, i + 3),
    positions: { oop: 'BB', ip: 'BTN' },
    profile: 'srp',
    potChips: Math.round(hand.header.pots[street] * 10),
    stackChips: 975 - (hand.header.pots[street] - hand.header.pots.flop) * 5,
    ranges: {
      oop: range('JdJh JcJs QhTh QdTd 9s8s 7c6c 4s3s KsTs TcTd AdKd'),
      ip: range('AcAd QcKh QdAh 7d7h As2s KsJs 8c6c TsJs Ac5c KdJc 6s5s'),
    },
    betSizes: { flop: betSizes, turn: betSizes, river: betSizes },
  };
  const plan = planStreet(problem);
  const artifact = writeStreet(plan, solvePlan(plan, crewOfOne(plan.byteLength)), { solveKey: street, elapsedMs: 1 });
  const link = { solveKey: street, street, suitMap: SUITS, match: 'exact' as const, assumptions: [] };
  return { street, artifact, decisions: studyStreet(hand, spot, artifact, link).decisions };
});
const studied = streets.flatMap(({ decisions }): StudiedDecision[] => decisions);
const analysis = solvedAnalysis(hand, studied);
const artifactOf = (key: string): StreetArtifact => streets.find(({ street }) => street === key)!.artifact;

/** The decisions, preflop first: a call, then a check and an answer to a bet on each street. */
const [FLOP_CALL, TURN_CALL, RIVER_FOLD] = [2, 4, 6] as const;

const ask = (text: string, focusIndex: number | null = FLOP_CALL) =>
  answerParts(readQuestions(text), hand, analysis, focusIndex).map(part => {
    if ('text' in part) return [part.heading, part.text].join(' ').trim();
    const { decision, question, heading } = part;
    const found = decisionSpotOf(artifactOf(decision.ref.solveKey), spot.heroCards, decision)!;
    return `${heading} ${answerFromSolve(found, question)}`;
  });

const nodeOf = (snapshotIndex: number): StreetNode => {
  const { solveKey, nodeIndex } = analysis.snapshots[snapshotIndex]!.solverRef!;
  return artifactOf(solveKey).viewer.nodes[nodeIndex]!;
};
const shareOf = (snapshotIndex: number, handClass: string, code: string) => {
  const node = nodeOf(snapshotIndex);
  const pct = node.classes[handClass]![node.menu.indexOf(code)]! * 100;
  return `${pct >= 0.05 && pct < 1 ? pct.toFixed(1) : Math.round(pct)}%`;
};

test.each<[string, string, object?]>([
  ['How often do I call with JJ?', 'frequency', { holdings: ['JJ'], actions: ['call'] }],
  ['how often do I bet with aks or 99 on the turn', 'frequency', { holdings: ['AKs', '99'], streets: ['turn'] }],
  ['How often do I bet 33% with KhQh?', 'frequency', { holdings: ['QhKh'] }],
  ['I have pocket jacks on the river. What should I do?', 'choice', { holdings: ['JJ'], streets: ['river'] }],
  ['What should I do at 55bb?', 'choice', { holdings: [] }],
  ['Do I raise a flush draw before the flop?', 'choice', { holdings: ['a flush draw'], streets: ['preflop'] }],
  ['Getting 25% pot odds - is this a profitable call?', 'callWorth', { holdings: [] }],
  ['What are the pot odds?', 'odds'],
  ['QQ on the turn?', 'choice', { holdings: ['QQ'], streets: ['turn'] }],
  ['How often does BTN fold?', 'reply'],
  ['How often do I fold when BTN raises?', 'frequency', { condition: { by: 'opponent', action: 'raise' } }],
  ['Which hands does CO bet here?', 'replyHands', { actions: ['bet'] }],
  ['How often does he bluff?', 'bluffs', { isAboutOpponent: true }],
  ['Which hands do I bluff with?', 'bluffs', { isAboutOpponent: false }],
  ['How does he play KK?', 'reply', { holdings: ['KK'] }],
  ['What does he shove with?', 'replyHands', { actions: ['all-in'] }],
  ['What range do I play here?', 'bettingRange'],
  ['Should I call if he bets pot?', 'choice', { condition: { by: 'opponent', action: 'bet', size: { potShare: 1 } } }],
  ['What if he bets bigger?', 'choice', { condition: { by: 'opponent', action: 'bet', size: { than: 'larger' } } }],
  ['If he jams, do I call with TT?', 'choice', { holdings: ['TT'], condition: { action: 'all-in' } }],
  ['Would he call a shove?', 'reply', { actions: ['call'], condition: { by: 'player', action: 'all-in' } }],
  ['What if the river is an ace?', 'nextCards', { card: 'A' }],
  ['Can I 3-bet AJo here?', 'choice', { holdings: ['AJo'], actions: ['raise'], streets: ['preflop'] }],
  ['What would an all-in cost here?', 'comparison', { actions: ['all-in'] }],
  ['Should I fold if he is a fish?', 'unknown'],
  ['What against a calling station?', 'unknown'],
  ['How do I play this against somebody who never folds?', 'unknown'],
  ['What if he calls too much?', 'unknown'],
  ['My opponent is very tight. Should I fold?', 'unknown'],
  ['Call? He only bets the river with two pair.', 'unknown', { streets: [] }],
  ['I put him on AK. What should I do?', 'unknown'],
  ['What if we were 200bb deep?', 'unknown'],
  ['Should I buy a house with my winnings?', 'unknown', { doubt: { words: ['buy', 'house'] } }],
  ['He is a nit. What are the pot odds?', 'odds'],
  ['Honestly, my kicker is weak. Shoud I cal or flod?', 'choice', { actions: ['call', 'fold'] }],
  ['If I bet and he raises, what should I do?', 'choice', { condition: { action: 'raise', after: { action: 'bet' } } }],
  ['What if he jams over my raise?', 'choice', { condition: { action: 'all-in', after: { action: 'raise' } } }],
  ['He bet 20bb. Call?', 'choice', { condition: { action: 'bet', size: { bb: 20 }, isTold: true } }],
  ["What's the chance he has a set?", 'opponentRange', { holdings: ['three of a kind'] }],
  ['What are my chances of winning?', 'equity'],
  ['How often must he bluff for me to call?', 'neededBluffs'],
  ['How often does he have to fold if I bet pot?', 'neededFolds', { condition: { size: { potShare: 1 } } }],
  ['How much equity do I need to call?', 'odds'],
  ['Do I need to call?', 'choice'],
  ['How often must I bluff?', 'unknown'],
  ['Which worse hands call?', 'standing', { actions: ['call'] }],
  ["What's the SPR?", 'commitment'],
  ['How many outs do I have?', 'nextCards'],
])('%s', (text, subject, rest = {}) => {
  expect(readQuestions(text)).toMatchObject([{ subject, ...rest }]);
});

test('"and on the turn?" asks the same once more, also in the next message', () => {
  const [first] = readQuestions('How often do I call with JJ?');
  const again = { ...first, streets: ['turn'] };
  expect(readQuestions('How often do I call with JJ? And on the turn?')).toEqual([first, again]);
  expect(readQuestions('And on the turn?', first)).toEqual([again]);
  expect(readQuestions('Who wins the world cup?', first)).toEqual([]);
  const [, own] = readQuestions('What does he shove with? And with AQs?');
  expect(own).toMatchObject({ subject: 'choice', holdings: ['AQs'], isAboutOpponent: false });
});

test('"Why?" is about what was asked last, and courtesies are nothing to come back to', () => {
  const [asked] = readQuestions('Should I raise AQ on the turn?');
  const reason = { subject: 'comparison', holdings: ['AQ'], streets: ['turn'], actions: [] };
  expect(readQuestions('Why?', asked)).toMatchObject([reason]);
  expect(readQuestions('Are you sure?', asked)).toMatchObject([reason]);
  const [thanks] = readQuestions('ok, thanks coach!');
  expect(readQuestions('And on the turn?', thanks)).toMatchObject([{ subject: 'choice', streets: ['turn'] }]);
});

test.each([
  ['Hi!', /^Hello/],
  ['ok thanks', /^You're welcome/],
  ['What is a c-bet?', /^\*\*Continuation Bet\.\*\* A flop bet/],
  ['What does SPR mean?', /^\*\*SPR\.\*\* Stack-to-pot/],
  ['What are pot odds?', /^\*\*Pot Odds\.\*\*/],
  ['Soll ich callen?', /only English/],
  ['Что делать?', /only English/],
])('what needs no hand is answered without one: %s', (text, reply) => {
  expect(ask(text)).toEqual([expect.stringMatching(reply)]);
});

test('one question about two decisions gets the figures of each', () => {
  const answers = ask('How often do I call with TT on the flop and on the turn?');
  expect(answers).toHaveLength(2);
  expect(answers[0]).toContain("On the flop, against BTN's bet of 1.8bb");
  expect(answers[0]).toContain(`calls **${shareOf(FLOP_CALL, 'TT', 'C')}**`);
  expect(answers[1]).toContain("On the turn, against BTN's bet of 6bb");
  expect(answers[1]).toContain(`calls **${shareOf(TURN_CALL, 'TT', 'C')}**`);
});

test('without a street it is the decision in view, and without a hand the own one', () => {
  for (const place of [FLOP_CALL, TURN_CALL, RIVER_FOLD]) {
    const own = Object.values(nodeOf(place).combos)
      .flat()
      .find(({ combo }) => combo === 'JdJh')!;
    const pct = own.frequencies[1]! * 100;
    expect(ask('How often do I call?', place)[0]).toContain(
      `With JhJd the solver calls **${pct >= 0.05 && pct < 1 ? pct.toFixed(1) : Math.round(pct)}%**`,
    );
  }
});

const QUICK = [
  'Analyze this decision',
  "What's my range advantage?",
  'Should I bet or check?',
  'What are the pot odds?',
  "Show me opponent's range",
  'Any mistakes here?',
  'Best river cards for me?',
  'How should I size this bet?',
];
const ABOUT_THE_SPOT = [
  'Getting 28% pot odds - is this a profitable call?',
  'Facing bet cost you 2.3BB - explore better options?',
  'Facing aggression out of position - range vs range?',
  'Checked to you in position - betting range opportunity?',
  "BB preflop - what's your opening/calling range here?",
  'Low SPR (1.5) - commitment threshold decisions',
  'Deep stacks (SPR 14.2) - implied odds in play',
  'Strong range advantage - value betting opportunity?',
  'Opponent has range advantage - defensive strategy needed?',
  'Flush draw on board - how does this change your strategy?',
];

test('every question that the page suggests has an answer of its own, on each street', () => {
  for (const place of [FLOP_CALL, TURN_CALL, RIVER_FOLD]) {
    const answers = [...QUICK, ...ABOUT_THE_SPOT].map(question => ask(question, place).join('\n'));
    expect(new Set(answers).size).toBe(answers.length);
    for (const answer of answers) expect(answer).not.toMatch(/understand|NaN|undefined|null|Infinity/);
  }
});

const roundPercent = (share: number) => `${Math.round(share * 100)}%`;

test('a question about the opponent is answered from his own decision', () => {
  const { solveKey, nodeIndex } = analysis.snapshots[RIVER_FOLD]!.solverRef!;
  const { nodes } = artifactOf(solveKey).viewer;
  const his = nodes.find(({ edges }) => edges.some(({ child_node_index }) => child_node_index === nodeIndex))!;
  const checked = his.aggregate[his.menu.indexOf('X')]!;
  for (const question of ['Which hands does BTN bet here?', 'How often does he bet?', 'How often does he bluff?']) {
    expect(ask(question, RIVER_FOLD)[0]).toContain(roundPercent(1 - checked));
  }
  // The opponent's answer to a raise lies behind the player's own raise.
  const raise = nodeOf(RIVER_FOLD).edges.find(({ action }) => action.startsWith('R'))!;
  const answer = nodes.find(({ node_index }) => node_index === raise.child_node_index)!;
  expect(ask('Does he fold to a raise?', RIVER_FOLD)[0]).toContain(
    `folds **${roundPercent(answer.aggregate[answer.menu.indexOf('F')]!)}**`,
  );
});

test('another bet than the played one gets the answer to that bet', () => {
  const [answer] = ask('Should I call with JJ if he bets 3.6bb?', FLOP_CALL);
  const his = artifactOf('flop').viewer.nodes.find(({ history }) => history.join() === 'X')!;
  const bet = his.edges.find(({ action }) => action === 'B 36')!;
  const node = artifactOf('flop').viewer.nodes[bet.child_node_index!]!;
  const [fold, call] = ['F', 'C'].map(code => node.classes.JJ![node.menu.indexOf(code)]!) as [number, number];
  expect(answer).toContain(`If BTN bets 3.6bb: **${fold > call ? 'Fold' : 'Call'}.**`);
  // The shove stands in place of his bet, and not over a raise of the player's.
  expect(ask('What if he had shoved?', FLOP_CALL)[0]).toMatch(/If BTN goes all-in: .* needs 48.6% equity/);
  expect(ask('What if I go all-in?', FLOP_CALL)[0]).toContain("more than twice the pot. The solver's choice is");
  expect(ask('What should I do on the river if he checks?')[0]).toContain('nothing to decide');
});

test('a bet against which the answer of the nearest size is wrong has no answer', () => {
  expect(ask('Should I call if he bets 14bb?', RIVER_FOLD)[0]).toContain('**Call.**');
  expect(ask('Should I call if he bets 20bb?', RIVER_FOLD)[0]).toMatch(
    /the nearest that the solve has: .* can be wrong against this one/,
  );
});

test('what a play needs to pay follows from the chips', () => {
  // A bet of 14bb into 21.1bb
  for (const [question, answer] of [
    ['How often must he bluff for me to call?', '**28.5%** of the time'],
    ['How often do I need him to fold if I bet pot?', '**50%** of the time'],
    ['How often must he fold if I raise to 60bb?', '**63.1%** of the time'],
    ['How much equity do I need if he bets pot?', 'needs 33.3% equity'],
    ['How big is the pot?', 'The pot is **35.1bb**'],
    ['How big will the pot be if I call?', '**49.1bb**'],
  ] as const) {
    expect(ask(question, RIVER_FOLD)[0]).toContain(answer);
  }
});

test('who says that he has no answer offers questions that have one', () => {
  for (const place of [0, 1, FLOP_CALL, RIVER_FOLD]) {
    const [refusal] = ask('Should I fold if he is tired?', place) as [string];
    expect(refusal).toContain("can't answer that");
    const offered = [...refusal.matchAll(/"([^"]+)"/g)].map(([, question]) => question!);
    expect(offered).toHaveLength(3);
    for (const question of offered) expect(ask(question, place)[0]).not.toMatch(/can't|no answer|Ask me/);
  }
});

test('what is told of the hand is no other line when it was played', () => {
  const answer = ask('Should I call?', RIVER_FOLD);
  expect(ask('He bet 14bb on the river. Should I call?', RIVER_FOLD)).toEqual(answer);
  expect(ask('He checked the flop. Should I call?', RIVER_FOLD)[0]).toContain("isn't how this hand went");
});

test('a fold that the solver mixes in is no mistake, but worth a little less', () => {
  expect(ask('Should I call?', RIVER_FOLD)[0]).toMatch(/A fold is no mistake either: .* wins [\d.]+bb less/);
});

test('an action that was not played is compared, though no size is named', () => {
  expect(ask('What if I raise?', RIVER_FOLD)[0]).toMatch(
    /never raise to [\d.]+bb .* It loses roughly [\d.]+bb, and a call wins/,
  );
  expect(ask('What if I just raise?', RIVER_FOLD)).toEqual(ask('What if I raise?', RIVER_FOLD));
});

test('what is practically never played has no certain value', () => {
  const answer = ask('What are my options?', FLOP_CALL)[0]!;
  const { menu, aggregate } = nodeOf(FLOP_CALL);
  const isRare = (code: string) => aggregate[menu.indexOf(code)]! < 0.005;
  const raise = menu.find(code => code.startsWith('R'))!;
  expect([isRare(raise), isRare('C')]).toEqual([true, false]);
  expect(answer).toMatch(/Raise [\d.]+bb \| .* roughly /);
  expect(answer).toMatch(/Call \| (?!.*roughly)/);
});

test('before the flop the charts answer at each decision', () => {
  const opened = readShortHand({
    hero: 'CO',
    cards: 'AhQh',
    board: 'Ks7d2c',
    preflop: 'UTG f, MP f, CO r2.5, BTN r8, SB f, BB f, CO c',
    flop: 'CO x, BTN x',
  });
  const tell = (question: string, focusIndex: number) => {
    const [part] = answerParts(readQuestions(question), opened, solvedAnalysis(opened, []), focusIndex);
    return (part as { text: string }).text;
  };
  const offered = [...QUICK.slice(0, 4), ABOUT_THE_SPOT[4]!];
  for (const place of [0, 1]) {
    const answers = offered.map(question => tell(question, place));
    expect(new Set(answers).size).toBe(offered.length);
    for (const answer of answers) expect(answer).not.toMatch(/understand|NaN|undefined|no chart|don't know/);
  }
  expect(tell('What should I do?', 0)).toContain('**Raise.** With AQs from the CO the charts raise 100% of the time.');
  expect(tell('How often do I fold JJ?', 1)).toContain('With JJ the charts fold **0%**');
  expect(tell('Which hands does BTN 3-bet?', 1)).toMatch(/BTN .*3-bets? \*\*/);
  expect(tell('Was that a mistake?', 0)).toContain('With AQs from the CO the charts raise 100%');
});

test('what can not be answered is said', () => {
  expect(ask('Who wins the world cup?')).toEqual([expect.stringContaining("don't understand")]);
  expect(ask('How often do I call with QsQd?')[0]).toContain('never gets here with QdQs');
  expect(ask('How often do I call?', 1)[0]).toContain('There is no call to choose here.');
  expect(ask('Which hands does CO bet here?')[0]).toContain('CO has no part in this decision. Your opponent is BTN.');
  expect(ask('Should I fold if he is tired?')[0]).toContain("can't answer that");
  const folded = { ...hand, actionScript: hand.actionScript.filter(({ street }) => street !== 'river') };
  const parts = answerParts(readQuestions('What are the pot odds on the river?'), folded, analysis, 2);
  expect(parts).toEqual([{ heading: '', text: 'You had nothing to decide on the river.' }]);
});

test('who opens the pot has no raise to answer, but the blinds to pay', () => {
  const opened = readShortHand({ hero: 'CO', cards: 'AsKs', preflop: 'CO r3, BTN f, SB f, BB f' });
  expect(answerParts(readQuestions('What are the pot odds?'), opened, analysis, 0)).toEqual([
    {
      heading: '**Before the flop, with no raise before you**',
      text: 'Nobody has raised, so you pay a big blind at most. The pot is 1.5bb.',
    },
  ]);
});

test('mistakes are those of the grades, also elsewhere in the hand', () => {
  const misplayed = analysis.studyDecisions.map((row, i) =>
    i === TURN_CALL ? { ...row, label: 'mistake' as const, evLossBb: 2.9, bestActionId: 'F' } : row,
  );
  const tell = (focusIndex: number) => {
    const [part] = answerParts(
      readQuestions('Any mistakes here?'),
      hand,
      { ...analysis, studyDecisions: misplayed },
      focusIndex,
    );
    return (part as { text: string }).text;
  };
  expect(tell(TURN_CALL)).toContain('**A mistake.** You called and gave up 2.9bb. The solver would fold.');
  expect(tell(FLOP_CALL)).toContain('Elsewhere in this hand: on the turn you called and gave up 2.9bb');
});

const askOf = (text: string, change: (found: DecisionSpot) => DecisionSpot) => {
  const [part] = answerParts(readQuestions(text), hand, analysis, FLOP_CALL);
  const { decision, question } = part as Extract<typeof part, { decision: object }>;
  return answerFromSolve(
    change(decisionSpotOf(artifactOf(decision.ref.solveKey), spot.heroCards, decision)!),
    question,
  );
};

test.each(['What should I do?', 'What about calling?'])('no price is told of a call that waits: %s', text => {
  const answer = askOf(text, found => ({ ...found, slowPlay: () => 'C' }));
  expect(answer).toContain('A call is no mistake either');
  expect(answer).not.toMatch(/ (?:wins|loses|more) /);
});

test('advice for a hand that nobody expects says why the page has no grade for it', () => {
  const unexpected = (found: DecisionSpot): DecisionSpot => ({
    ...found,
    decision: { ...found.decision, noGrade: 'hand' },
  });
  expect(askOf('What should I do?', unexpected)).toContain("doesn't reckon with it");
  expect(askOf('What should I do with QTs?', unexpected)).not.toContain('reckon');
});
