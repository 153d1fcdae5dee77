/*
 * Feeds one fixed set of pot odds to the three pills, so that their readings can be compared.
 */
import { NeededEquityPill } from '../../../interface/table/analysis/NeededEquityPill';
import { MinimumDefensePill, PotOddsPill } from '../../../interface/table/analysis/PotOddsReadouts';

/**
 * The price agrees with itself: 12.5 to win for 4 is about 3.1 to 1, and 4 / (12.5 + 4) is 24.2
 * percent.
 */
const POT_ODDS = {
  isFacingBet: true,
  isGoodPotOdds: true,
  potOddsCategory: 'VERY_GOOD',
  winnablePotBB: 12.5,
  betAmountBB: 4,
  potOddsRatio: '3.1:1',
  impliedOddsPercentage: 24.2,
  mdf_if_heads_up: 0.675,
};

export const Scene = () => (
  <>
    <NeededEquityPill potOdds={POT_ODDS} />
    <PotOddsPill potOdds={POT_ODDS} />
    <MinimumDefensePill potOdds={POT_ODDS} />
  </>
);
