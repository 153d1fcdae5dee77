import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { readLocal, writeLocal } from '../kit/localStore';

type HeldPlaceProps = {
  /** Under which its height is kept. */
  name: string;
  /** Before its content was ever there. */
  firstHeightPx: number;
  isReady: boolean;
  children: ReactNode;
};

/** Until its content has come it is as high as that was last time, so that what stands below doesn't move. */
export function HeldPlace({ name, firstHeightPx, isReady, children }: HeldPlaceProps) {
  const key = `ov_height_${name}`;
  const place = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (isReady) writeLocal(key, String(place.current!.offsetHeight));
  }, [isReady, key]);
  return (
    <div
      ref={place}
      className="grid"
      style={{ minHeight: isReady ? undefined : Number(readLocal(key)) || firstHeightPx }}
    >
      {children}
    </div>
  );
}
