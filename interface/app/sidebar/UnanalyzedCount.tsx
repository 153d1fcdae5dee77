/*
 * Draws a count badge from the store of unanalyzed sessions and, while that store has its popup
 * open, a floating note beside it. A click opens the note, reports itself and leads to the
 * sessions screen. Escape or a mouse press outside the note closes it again. All of them just
 * write popupOpen, and the note is drawn from that.
 */
import { autoUpdate, FloatingPortal, offset, useFloating } from '@floating-ui/react';
import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { countOf } from '../../../words/forms';
import { useKeyLayer } from '../../kit/keys';
import { classes } from '../../look/classes';
import { unanalyzedSessionsStore, useUnanalyzedSessions } from '../../sessions/unanalyzedSessionsStore';
import { useNavClick } from './useNavClick';

/** How many recent sessions wait for their analysis, on the entry of the sessions. A click also explains the number. */
export function UnanalyzedCount({ isNarrow }: { isNarrow: boolean }) {
  const count = useUnanalyzedSessions(state => state.ids.length);
  // With a count of 0 the popup is treated as closed even if the store says open, so the key layer
  // and the press listener end together with the badge.
  const isExplained = useUnanalyzedSessions(state => state.popupOpen) && count > 0;
  const { setPopupOpen } = unanalyzedSessionsStore.getState();
  const navigate = useNavigate();
  const navClick = useNavClick();
  const { refs, floatingStyles } = useFloating({
    placement: 'right-start',
    middleware: [offset({ mainAxis: 12, crossAxis: -6 })],
    whileElementsMounted: autoUpdate,
  });

  // This hook and the effect below stand before the early return for 0, since hooks must run in
  // the same order on each render.
  useKeyLayer(isExplained, { Escape: () => setPopupOpen(false) });
  useEffect(() => {
    if (!isExplained) return;
    // A press on the badge is outside the note too and closes it, but the click that follows opens
    // it again.
    const onPress = ({ target }: MouseEvent) => {
      if (!refs.floating.current?.contains(target as Node)) setPopupOpen(false);
    };
    addEventListener('mousedown', onPress);
    return () => removeEventListener('mousedown', onPress);
  }, [isExplained, refs, setPopupOpen]);

  if (count === 0) return null;
  const sessions = countOf(count, 'unanalyzed session');
  const explain = () => {
    setPopupOpen(true);
    // The reporter holds the pathname of this render, so the report names the screen that the
    // player is leaving.
    navClick('sessions-unanalyzed-badge');
    navigate('/sessions');
  };

  return (
    <>
      <button
        ref={refs.setReference}
        type="button"
        aria-label={sessions}
        title={isNarrow ? undefined : 'Unanalyzed sessions from the last 7 days'}
        onClick={explain}
        className={classes(
          'absolute grid place-items-center rounded-full bg-accent font-semibold text-on-accent leading-none',
          isNarrow
            ? '-top-0.5 -right-0.5 h-4! min-w-4 px-1 text-[11px]'
            : 'top-2 right-2.5 h-5! min-w-5 px-1.5 text-[12px] before:absolute before:-inset-1.5',
        )}
      >
        {count > 9 ? '9+' : count}
      </button>
      {isExplained && (
        <FloatingPortal>
          <div
            ref={refs.setFloating}
            style={floatingStyles}
            role="status"
            className="type-small z-20 w-60 rounded-card border border-line-strong bg-raised p-4 shadow-xl"
          >
            <p className="font-medium">You have {sessions}</p>
            <p className="text-text-2">From the last 7 days.</p>
          </div>
        </FloatingPortal>
      )}
    </>
  );
}
