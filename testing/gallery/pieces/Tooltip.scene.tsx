/*
 * Shows two ways to give a tip: a Tooltip around a single button with a title and text, and a
 * TipArea whose button carries its words in `data-tip`.
 */
import { Button } from '../../../interface/pieces/Button';
import { TipArea } from '../../../interface/pieces/TipArea';
import { Tooltip } from '../../../interface/pieces/Tooltip';

export const Scene = () => (
  <div className="flex flex-wrap gap-2">
    <Tooltip title="Range advantage" text="Who holds the stronger range on this board, before anybody bets.">
      <Button look="quiet">Tooltip</Button>
    </Tooltip>
    <TipArea>
      <Button look="quiet" data-tip="One of many in a list, without listeners of its own.">
        Tip in a list
      </Button>
    </TipArea>
  </div>
);
