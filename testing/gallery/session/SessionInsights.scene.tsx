/*
 * Shows the insights of a session for three reports: a full one, one with many graded hands and
 * little else, and one that asks for no hands. The data are examples, but they go through the real
 * builders of decision quality, pivotal pots and texture tags, so a change in those shows here.
 * The reports hold just the parts given below and are cast to the report's type, so the compiler
 * won't tell when a part is missing.
 */
import type { LocalIntelReport } from '../../../bridge/requests';
import { buildDecisionQuality } from '../../../insights/sessions/night/decisionQuality';
import type { SessionOpponent } from '../../../insights/sessions/night/opponents';
import { findPivotalPots } from '../../../insights/sessions/night/pivotalPots';
import { textureTagsOf } from '../../../insights/sessions/night/textureTags';
import { SessionInsights } from '../../../interface/session/insights';
import { gradedHands } from '../examples/gradedHands';

export const room = 'width';

/** With all that a night can say, with 500 graded hands and nothing else, and with nothing at all. */
export const Scene = () => (
  <div className="max-w-[1040px] space-y-16">
    {[fullReport(), reportOf(500), reportOf(0)].map((report, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they don't move
      <SessionInsights key={place} data={report} onReviewHand={() => {}} />
    ))}
  </div>
);

/**
 * A night with no tilt, no swing and no opponents. The number of tables is left out, and each
 * report adds its own.
 */
const QUIET = { tiltSignature: false, peakToTrough: 0, threeBetPct: 0, threeBetBaseline: null, opponents: [] };
/**
 * Replaces three of the quiet fields and keeps the rest, such as the missing baseline for 3-bets.
 */
const ON_TILT = {
  ...QUIET,
  tiltSignature: true,
  peakToTrough: 90,
  opponents: [{ archetype: 'TAG' as const, hands: 90 }],
};

/**
 * The number goes to gradedHands and changes the decision quality alone. Opponents and pots stay
 * empty, there is no tilt, and the tags are those of a quiet night at one table.
 */
const reportOf = (graded: number) =>
  ({
    decisionQuality: buildDecisionQuality(gradedHands(graded)),
    opponents: [],
    pivotalPots: [],
    textureTags: textureTagsOf({ ...QUIET, tableCount: 1 }),
    story: { tiltAfterLoss: null },
  }) as unknown as LocalIntelReport;

/**
 * A function, because OPPONENTS is set further down: the scene calls this when it renders, while a
 * constant here would read the list too early and throw. The tilt's numbers agree with each other:
 * 75.3 - 61 = 14.3.
 */
const fullReport = () =>
  ({
    decisionQuality: buildDecisionQuality(gradedHands(30)),
    opponents: OPPONENTS,
    pivotalPots: findPivotalPots(bigPots()),
    textureTags: textureTagsOf({ ...ON_TILT, tableCount: 4 }),
    story: {
      tiltAfterLoss: {
        fired: true,
        triggerCount: 2,
        scoreDrop: 14.3,
        postLossMeanScore: 61,
        baselineMeanScore: 75.3,
        bodyCopy: 'After two lost stacks your decisions were worse for a while.',
      },
    },
  }) as unknown as LocalIntelReport;

/**
 * Each row is name, net result, archetype, narrative and exploit, and the rows go from everything
 * told to nothing told. A tendency tag stands in where there is no exploit, and without a
 * narrative the whole confrontation is null. The arrow points up above 15, so 41.2 gets it, and
 * -0.4 and -1234 get the dot.
 */
const OPPONENTS: SessionOpponent[] = [
  ['Lyra', 41.2, 'Fish', 'You took 3 of 4 big pots from Lyra, two of them at showdown.', 'Value-bet thinner.'],
  ['VegaTheVeryLongNameOfAPlayerWhoLikesNames', -0.4, 'TAG', null, 'Over-folds to 3-bets, so 3-bet him lighter.'],
  ['joe (old account)', -1234, null, null, null],
].map(([name, netBb, archetype, narrative, exploit]) => ({
  ...({ name, netBb, archetype, exploit } as SessionOpponent),
  hands: 40,
  tendencyTag: exploit ? null : 'Calls down wide',
  initial: 'L',
  arrow: Number(netBb) > 15 ? '▲' : '·',
  confrontation: narrative ? ({ narrative } as SessionOpponent['confrontation']) : null,
}));

/**
 * Lays the fields of a big pot over three graded hands, by their place: one win and two losses,
 * the last of them with the low score of 30. The spread comes first, so the scores given here
 * replace those of gradedHands. The short lists hold three values each, so more hands would need
 * longer lists.
 */
const bigPots = () =>
  gradedHands(3).map((hand, place) => ({
    ...hand,
    index: place,
    isShowdown: true,
    isVpip: true,
    position: 'BTN',
    potType: 'srp',
    effectiveStackBb: 100,
    bb: [112.4, -96, -41][place]!,
    score: [90, 88, 30][place]!,
    headline: place === 1 ? 'You called the river bet with top pair, and the solver folds it there' : null,
  }));
