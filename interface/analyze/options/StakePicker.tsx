/*
 * Lets the player choose the game and stake he plays, or clear them. The chosen stake belongs to
 * the caller, while the local `type` only says which game's stakes are on view. Switching the game
 * therefore changes nothing until a stake is clicked.
 */
import { Coins } from 'lucide-react';
import { useEffect, useState } from 'react';
import type { StakeContext } from '../../../bridge/service';
import { classes } from '../../look';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { STAKE_OPTIONS } from './analysisOptions';
import { OptionPanel } from './OptionPanel';

/**
 * `as const` keeps the values as exact strings, so that the chosen one can serve as a key of
 * `STAKE_OPTIONS`.
 */
const GAME_TYPES = [
  { value: 'cash', label: 'Cash' },
  { value: 'mtt', label: 'MTT' },
] as const;

type StakePickerProps = { stakeContext: StakeContext | null; setStakeContext: (stake: StakeContext | null) => void };

export function StakePicker({ stakeContext, setStakeContext }: StakePickerProps) {
  const [type, setType] = useState(stakeContext?.type ?? 'cash');
  // Follows a stake that is set after the first render, so the panel shows the game it belongs to.
  // Null is passed over: clearing an MTT stake leaves the MTT stakes on view.
  useEffect(() => {
    if (stakeContext) setType(stakeContext.type);
  }, [stakeContext]);
  // Picking and clearing both end here, with null for no stake, and both close the panel.
  const choose = (stake: StakeContext | null, close: () => void) => {
    setStakeContext(stake);
    close();
  };

  return (
    <OptionPanel
      icon={Coins}
      label={stakeContext?.label ?? 'Stake'}
      isDimmed={!stakeContext}
      tooltip="Set your stake for tailored advice"
      title="Your Stake"
      action={close =>
        stakeContext && (
          <button
            type="button"
            onClick={() => choose(null, close)}
            className="type-small -my-1 h-8 rounded-lg px-2 text-text-2 transition hover:bg-card-hover hover:text-text"
          >
            Clear
          </button>
        )
      }
    >
      {close => (
        <>
          <p className="type-small px-1 text-text-2">Tailored to player tendencies at your level</p>
          <SegmentedControl label="Game" value={type} onChange={setType} options={GAME_TYPES} className="my-3" />
          <div className="grid grid-cols-3 gap-1">
            {STAKE_OPTIONS[type].map(label => {
              // Both parts must match. With "NL50" chosen for cash, no button is marked while the
              // MTT stakes are shown, and without a stake none is marked in either game.
              const isCurrent = stakeContext?.type === type && stakeContext.label === label;
              return (
                <button
                  key={label}
                  type="button"
                  aria-pressed={isCurrent}
                  onClick={() => choose({ type, label }, close)}
                  className={classes(
                    'type-small h-8 rounded-lg font-medium transition',
                    isCurrent ? 'bg-accent text-on-accent' : 'text-text-2 hover:bg-card-hover hover:text-text',
                  )}
                >
                  {label}
                </button>
              );
            })}
          </div>
        </>
      )}
    </OptionPanel>
  );
}
