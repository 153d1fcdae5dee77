/*
 * Lays out the pieces that belong to a poker table in titled cards: playing cards, odds pills,
 * chips, the action list and the hand's text. The cards and pills take fixed samples, while the
 * first row of hand chips and the action list read the replay. Choosing an action writes its index
 * to the replay store. A hand must be loaded before this renders, because its `info` is read
 * without a check.
 */
import type { ReactNode } from 'react';
import { Card } from '../../interface/pieces/Card';
import { replayStore, useReplay } from '../../interface/replay/replayStore';
import { NeededEquityPill } from '../../interface/table/analysis/NeededEquityPill';
import { MinimumDefensePill, PotOddsPill } from '../../interface/table/analysis/PotOddsReadouts';
import { ComboChip } from '../../interface/table/cards/ComboChip';
import { DotSphereSpinner } from '../../interface/table/cards/DotSphereSpinner';
import { PlayingCard } from '../../interface/table/cards/PlayingCard';
import type { CardSize } from '../../interface/table/cards/playingCard.view';
import { StudyCard } from '../../interface/table/cards/StudyCard';
import { ActionHistoryList } from '../../interface/table/history/ActionHistoryList';
import { HandHistoryText } from '../../interface/table/history/HandHistoryText';
import { HandInfoChips } from '../../interface/table/history/HandInfoChips';

/**
 * Paired by position with `CARDS`, so `xs` shows `Ah` and `immersive` shows `2s`. Both lists have
 * seven entries; a size added here needs a card there.
 */
const SIZES: CardSize[] = ['xs', 'sm', 'md', 'lg', 'xl', '2xl', 'immersive'];
const CARDS = ['Ah', 'Td', '9c', 'Ks', 'Qh', 'Jd', '2s'];
/**
 * The figures for the price agree with each other: 12.5 to win for 4 is about 3.1 to 1, and 4 /
 * (12.5 + 4) is about 24.2 percent. Change them together.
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

const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card className="mb-4 break-inside-avoid space-y-4">
    <h2 className="type-caption text-text-2">{title}</h2>
    {children}
  </Card>
);

/** What stands around a table, for the hand that lies on it. */
export function TablePieces() {
  // Selects the whole state, so any change in the replay renders all the groups again.
  const { hand, currentActionIndex } = useReplay(replay => replay);
  // Each entry becomes a row of cards in all seven sizes, and a hidden row is added below. The
  // entry's JSON text serves as the row's key, so no two entries may be equal. `as const` keeps
  // `'review'` a literal type instead of widening it to `string`.
  const faces = [
    {},
    { fourColorDeck: true },
    { variant: 'review' },
    { variant: 'review', fourColorDeck: true },
  ] as const;
  return (
    <div className="mx-auto mt-8 max-w-[1440px] columns-1 gap-4 md:columns-2 xl:columns-3">
      <Group title="Cards">
        {[...faces, { hidden: true }].map(face => (
          <div key={JSON.stringify(face)} className="flex flex-wrap items-end gap-2">
            {SIZES.map((size, place) => (
              <PlayingCard key={size} card={CARDS[place]} size={size} {...face} />
            ))}
          </div>
        ))}
        <div className="flex flex-wrap items-end gap-2">
          <StudyCard card="Ah" size="sm" />
          <StudyCard card="Td" />
          <StudyCard card="9c" size="lg" />
          <ComboChip combo="KdAh" />
          <ComboChip combo="7c7s" dim />
          <DotSphereSpinner size={20} dots={40} />
          <DotSphereSpinner size={120} />
        </div>
      </Group>
      <Group title="Price of a call">
        <NeededEquityPill potOdds={POT_ODDS} />
        <PotOddsPill potOdds={POT_ODDS} />
        <MinimumDefensePill potOdds={POT_ODDS} />
      </Group>
      <Group title="Hand">
        <HandInfoChips
          handInfo={{ ...hand!.info, potType: '3BP', sb: 0.25, bb: 0.5, isHeroAllIn: true, isHero4B: true }}
        />
        <HandInfoChips handInfo={{ potType: 'weird', sb: 100, bb: 200, isTournament: true }} inline />
      </Group>
      <Group title="Actions">
        <div className="h-96">
          <ActionHistoryList
            currentActionIndex={currentActionIndex}
            onActionSelect={replayStore.getState().setCurrentActionIndex}
          />
        </div>
      </Group>
      <Group title="Text">
        <HandHistoryText />
      </Group>
    </div>
  );
}
