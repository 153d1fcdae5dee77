/*
 * Draws the preflop ranges of four seats twice, as a list and inline, from the same data and with
 * the hero in the big blind. The seats differ in how much is known: CO has a full range with a
 * summary, BB only its situation, and BTN and SB are unmatched, BTN with a hint and a label.
 */
import { PreflopRangesPanel } from '../../../interface/decisionPanel/preflop/PreflopRangesPanel';
import { handGridNames } from '../../../poker/startingHands';
import type { PlayerRanges } from '../../../reads/preflop/rangeRows';
import { Box } from '../examples/Box';

export const room = 'width';

/**
 * Keeps the first eight of every thirteen names, each at 0.75: places 0 to 7 are in, 8 to 12 are
 * out, and 13 is in again.
 */
const OPENED = Object.fromEntries(handGridNames.filter((_, place) => place % 13 < 8).map(hand => [hand, 0.75]));

/** The hero's decision comes from the charts, the others stand as an analysis gave them. */
const RANGES: PlayerRanges = {
  BB: { position: 'BB', scenario: '3BET_VS_OPEN', versus: 'CO', stackBB: 100, players: 6 },
  CO: {
    position: 'CO',
    scenario: 'RFI',
    label: 'CO open',
    rangeObject: OPENED,
    matchQuality: 'close',
    suggestions: ['shortstack_pivot:from=open->jam'],
    rangeSummary: {
      vpip: 27.4,
      shape: 'linear',
      densities: { pairs: 12, broadway: 20, Axs: 9, Axo: 4, SCs: 6, oneGappers: 2 },
      insights: [
        { type: 'vpip', icon: 'percent', text: 'A wide range', detail: 'More than a quarter of all hands' },
        { type: 'comp', icon: 'crown', text: 'Every pair' },
      ],
    },
  },
  BTN: { position: 'BTN', scenario: 'FLAT_VS_OPEN', versus: 'CO', matched: false, hasHint: true, label: 'Short' },
  SB: { position: 'SB', scenario: 'FLAT_VS_OPEN', versus: 'CO', matched: false },
};

export const Scene = () => (
  <div className="flex flex-wrap items-start gap-6">
    <Box name="list" className="w-[300px]">
      <PreflopRangesPanel playerRanges={RANGES} heroPos="BB" heroHand="AhKd" followReplay={false} />
    </Box>
    <Box name="inline" className="w-[420px]">
      <PreflopRangesPanel playerRanges={RANGES} heroPos="BB" heroHand="AhKd" followReplay={false} inline />
    </Box>
  </div>
);
