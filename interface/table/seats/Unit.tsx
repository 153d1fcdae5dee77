import { textSize } from '../textSize';

/** Behind an amount in big blinds. At a small table the pot alone says it for all. */
export const Unit = ({ className }: { className: string }) => (
  <span data-spare className={className} style={{ fontSize: textSize(11) }}>
    BB
  </span>
);
