import { SuitSign } from '../../../interface/table/cards/SuitSign';

/** In a text, and drawn. */
export const Scene = () => (
  <p className="flex items-center gap-2 text-[20px]">
    A♠ K♥ Q♦ J♣
    {['s', 'h', 'd', 'c'].map(suit => (
      <SuitSign key={suit} suit={suit} size={20} />
    ))}
  </p>
);
